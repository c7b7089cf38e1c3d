#include "game/comp/seeding/uefa_seeding_news.h"

#include "game/comp/seeding/seeding_list.h"
#include "game/comp/seeding/uefa_seeding.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/names.h"
#include "game/news/news_actions.h"
#include "game/news/news_questions.h"

namespace {

constexpr NAME EUROPEAN_CUPS[] = {key::EUROPEAN_CHAMPIONS_CUP, key::UEFA_CUP, key::INTER_TOTO_CUP};

ref<COMP_RECORD> intertoto_cup() { return key::INTER_TOTO_CUP; }

struct INVITATION_NEWS : NEWS_OF<22> {
    bool answered = false;
    ref<CLUB> club;
    int32_t year = 0; ///< in which the places had last been given out
    bool applied = false;

    void slots(SLOTS &slot) override { slot(answered, club, year, applied); }
    HUMANS readers() const override { return manager_of(club); }
    void headline(NEWS_TEXT &text) const override { text.say("Invitation to the {}<%s - Intertoto cup>{}", intertoto_cup()); }
    void body(NEWS_TEXT &text) const override
    {
        text.say("{}<%s - Team(e.g.Liverpool)>{} have been invited to apply for the one English place in the "
                 "{}<%s - Inter Toto cup>{}.",
                 full(club), full(intertoto_cup()));
        if (answered) text.say("\n\nThe [invitation has been declined|application has been made].", applied);
    }
    ACTION action(const STAFF &human) const override
    {
        if (answered || !manages(human, club) || year != uefa_seeding->get_last_year()) return {};
        return {ACTION::MUST, "Respond", summer_cup_invitation_news_action};
    }
    void answer_for(STAFF &) override { answered = true; } // the club does not apply
};

struct CHOSEN_NEWS : NEWS_OF<23> {
    ref<CLUB> club;

    void slots(SLOTS &slot) override { slot(club); }
    HUMANS readers() const override { return humans_in(ref<COMP_RECORD>(key::ENGLISH_PREMIER_DIVISION)); }
    void headline(NEWS_TEXT &text) const override
    {
        text.say("{}<%s - Team(e.g.Chelsea)>{} to play in the {}<%s - Intertoto cup>{}", club, intertoto_cup());
    }
    void body(NEWS_TEXT &text) const override
    {
        text.say("{}<%s - Team(e.g.Liverpool)>{} have been chosen to play in the {}<%s - Inter Toto cup>{} this year as the "
                 "best placed team of all applicants.",
                 full(club), full(intertoto_cup()));
    }
};

struct QUALIFIERS_NEWS : NEWS_OF<46> {
    static constexpr size_t MOST_CLUBS = 10; ///< of each cup; an item has room for 15
    std::array<std::vector<ref<CLUB>>, std::size(EUROPEAN_CUPS)> clubs;
    int32_t year = 0;
    ref<NATION> nation;

    void slots(SLOTS &slot) override { slot(clubs, year, nation); }
    HUMANS readers() const override { return club_humans_of(nation); }
    void headline(NEWS_TEXT &text) const override
    {
        text.say("<%d - Start year>/<%02d - End year> European qualifiers decided", year, (year + 1) % 100);
    }
    void body(NEWS_TEXT &text) const override
    {
        text.say("The following teams have qualified for European competitions next season.\n\n");
        for (size_t cup = 0; cup < clubs.size(); cup++) {
            if (!clubs[cup].empty()) text.say("{}<%s - Competition Name>{}:  ", ref<COMP_RECORD>(EUROPEAN_CUPS[cup]));
            for (const ref<CLUB> &club : clubs[cup]) text.say("{}<%s - Club Name>{}[, |.\n]", club, &club == &clubs[cup].back());
        }
    }
};

const NEWS_TYPES<INVITATION_NEWS, CHOSEN_NEWS, QUALIFIERS_NEWS> types;

} // namespace

void send_european_qualifiers_news()
{
    for (const UEFA_NATION_ENTRY &entry : uefa_seeding->get_entries()) {
        QUALIFIERS_NEWS list;
        list.year = game_date.year;
        list.nation = entry.nation;
        if (!entry.nation->league_status || list.readers().none()) continue;
        for (size_t cup = 0; cup < list.clubs.size(); cup++) {
            std::vector<ref<CLUB>> &clubs = list.clubs[cup];
            for (const CLUB &club : ordinary_clubs())
                if (club.continental_comp == ref<COMP_RECORD>(EUROPEAN_CUPS[cup]).number() &&
                    entry.nation == seeding_nation(&club))
                    clubs.emplace_back(&club);
            std::ranges::sort(clubs, [](const CLUB *a, const CLUB *b) {
                if (a->continental_entry_stage != b->continental_entry_stage)
                    return a->continental_entry_stage < b->continental_entry_stage;
                return compare_text_language(a->short_name, b->short_name) < 0;
            });
            clubs.resize(std::min(clubs.size(), QUALIFIERS_NEWS::MOST_CLUBS));
        }
        news->send(list);
    }
}

void send_intertoto_invitation(const CLUB *club)
{
    INVITATION_NEWS invitation;
    invitation.club = club;
    invitation.year = uefa_seeding->get_last_year();
    news->send(invitation);
}

void answer_intertoto_invitation(STAFF &human, int32_t item, bool apply)
{
    std::optional<INVITATION_NEWS> invitation = read_open_news<INVITATION_NEWS>(human, item);
    if (!invitation) return;
    invitation->answered = true;
    invitation->applied = apply;
    store_answer(*invitation, human, item);
    if (apply) uefa_seeding->add_intertoto_applicant(invitation->club);
}

void send_intertoto_choice_news(const CLUB *club)
{
    CHOSEN_NEWS chosen;
    chosen.club = club;
    news->send(chosen);
}
