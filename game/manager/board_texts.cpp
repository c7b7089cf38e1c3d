// The board's remarks on the squad, and its expectations of a season, in words.
#include "game/manager/board_texts.h"
#include "game/comp/comp.h"
#include "game/comp/leagues/league.h"
#include "game/contract/contract_manager.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/database/names.h"
#include "game/database/place_names.h"
#include "game/finance/finance.h"
#include "game/manager/manager_manager.h"
#include "game/transfer/transfer_manager.h"

#include <algorithm>
#include <climits>

namespace {

// ---- Remarks on the squad

#define NAME "<%s - Staff Name (eg. Joe Bloggs)>"
#define TWO_NAMES NAME " and <%s - Staff Name (eg. Fred Bloggs)>"
#define THREE_NAMES NAME ", <%s - Staff Name (eg. Fred Bloggs)> and <%s - Staff Name (eg. Tom Bloggs)>"
#define ON_ONE "<%s - reason for liking / disliking player 1>"
#define ON_ANOTHER "<%s - reason for liking / disliking player 2>"
#define ON_A_THIRD "<%s - reason for liking / disliking player 3>"

constexpr int MOST_NAMED = 3;
using PEOPLE = std::vector<const STAFF *>;
using REMARK = ROW_TEXT<WORD, WORD, WORD>;

/// Players whom the chairman likes or dislikes, and whom the board mentions.
struct OPINIONS {
    PEOPLE wanted, valued, unwanted;
};

/// The board's worries about the size of the squad.
struct SQUAD_WORRIES {
    bool small = false, large = false, costly = false;
};

bool is_under_contract(const STAFF *player, const CLUB *club)
{
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract(player);
    return contract && contract->club == club;
}

bool is_unwanted(const STAFF *player, const CLUB *club)
{
    return is_under_contract(player, club) && !contract_manager->get_staff_contract(player)->leaving &&
           player->player->current_reputation < club->reputation && !transfer_manager->is_transfer_agreed(player) &&
           !is_staff_listed(player, club);
}

/// True if he is neither about to leave nor left out in match after match while he could play.
bool belongs_to_team(const STAFF *player)
{
    constexpr int MATCHES_LEFT_OUT = 10;
    return !transfer_manager->is_transfer_agreed(player) &&
           contract_manager->get_staff_contract(player)->left_out_run < MATCHES_LEFT_OUT;
}

OPINIONS form_opinions(const CLUB *club)
{
    constexpr int WITHIN = 750, KNOWN = 4500;         // reputations
    constexpr int VETERAN = 36, TOO_OLD_TO_SIGN = 35; // ages
    OPINIONS opinions;
    const auto is_player = [](const STAFF *person) { return person->club_job == JOB_PLAYER && person->player; };
    for (const STAFF *person : list_disliked_staff(club->chairman))
        if (is_player(person) && is_unwanted(person, club)) opinions.unwanted.push_back(person);
    for (const STAFF *person : list_favoured_staff(club->chairman)) {
        if (!is_player(person)) continue;
        const int standing = person->player->current_reputation;
        if (standing <= club->reputation - WITHIN) continue;
        if (is_under_contract(person, club)) {
            if (person->age < VETERAN && belongs_to_team(person)) opinions.valued.push_back(person);
        } else if (standing > KNOWN && standing < club->reputation + WITHIN && person->age < TOO_OLD_TO_SIGN)
            opinions.wanted.push_back(person);
    }
    return opinions;
}

SQUAD_WORRIES judge_squad_size(const CLUB *club)
{
    const int players = count_club_squad_players(club), standing = club->reputation;
    const FINANCIAL_STATE state = finance->get_club_financial_state(club);
    SQUAD_WORRIES worries;
    worries.small = players < 15;
    worries.costly = state < FINANCES_OKAY;
    worries.large = worries.costly && ((standing < 2000 && players > 30) || (standing < 3250 && players > 45) ||
                                       (state == FINANCES_BROKE && standing < 3500 && players > 40));
    return worries;
}

/// Returns the sentence for this number of people, or an empty one if there are none.
WORD remark_on(const PEOPLE &people, const REMARK (&texts)[MOST_NAMED])
{
    if (people.empty()) return {};
    std::vector<ARGUMENT> names;
    for (const STAFF *person : people) names.push_back(full(PERSON(person)));
    return make_phrase(texts[std::min<size_t>(people.size(), MOST_NAMED) - 1].english, names);
}

WORD remark_on_wanted(const PEOPLE &people)
{
    static constexpr REMARK TEXTS[MOST_NAMED] = {
        NAME " would be a useful addition to the squad",
        "signing " TWO_NAMES " would enhance our team",
        THREE_NAMES " would make the basis of a successful team",
    };
    return remark_on(people, TEXTS);
}

WORD remark_on_valued(const PEOPLE &people)
{
    constexpr int NEW_HERE = 30;
    static constexpr REMARK TEXTS[MOST_NAMED] = {
        NAME " is an invaluable member of the team",
        TWO_NAMES " are valuable members of the squad",
        THREE_NAMES " are valuable members of the squad",
    };
    if (people.size() == 1 && game_date.days_between(people[0]->club_joined) < NEW_HERE)
        return phrase(NAME " will achieve great things at the club", full(PERSON(people[0])));
    return remark_on(people, TEXTS);
}

WORD remark_on_unwanted(const PEOPLE &people, const SQUAD_WORRIES &worries)
{
#define NO_MEMBER NAME " shouldn't be a member of our squad"
#define NOT_IN_OUR_COLOURS TWO_NAMES " don't deserve to wear the club colours"
#define NOT_AT_THE_CLUB THREE_NAMES " don't deserve to be at the club"
#define DRAIN                                                                                                                    \
    ", considering the drain that your oversized squad is placing on the club these players should be released immediately"
    static constexpr REMARK PLAIN[MOST_NAMED] = {NO_MEMBER, NOT_IN_OUR_COLOURS, NOT_AT_THE_CLUB};
    static constexpr REMARK IN_A_COSTLY_SQUAD[MOST_NAMED] = {
        NO_MEMBER ", considering the drain that your large squad is placing on club resources we feel that he should be "
                  "released as soon as possible",
        NOT_IN_OUR_COLOURS DRAIN,
        NOT_AT_THE_CLUB DRAIN,
    };
    static constexpr REMARK IN_A_SMALL_SQUAD[MOST_NAMED] = {
        NO_MEMBER ", however considering how few players are currently in the squad we can understand your reluctance to "
                  "release him",
        NOT_IN_OUR_COLOURS ", however considering the shortage of players at the club we can understand your retaining their "
                           "services",
        NOT_AT_THE_CLUB ", however considering how few players are in the squad it isn't feasible to release them",
    };
    if (worries.large) return remark_on(people, IN_A_COSTLY_SQUAD);
    return remark_on(people, worries.small ? IN_A_SMALL_SQUAD : PLAIN);
}

WORD join_remarks(const std::vector<WORD> &remarks, const SQUAD_WORRIES &worries, bool names_unwanted)
{
#define BELIEVE_ONE "The board believe that " ON_ONE "."
#define BELIEVE_TWO "The board believe " ON_ONE ", it is also considered that " ON_ANOTHER "."
    static constexpr REMARK PLAIN[] = {
        "",
        BELIEVE_ONE,
        BELIEVE_TWO,
        "The board believe " ON_ONE " and " ON_ANOTHER ", it is also considered that " ON_A_THIRD ".",
    };
    static constexpr REMARK ON_A_LARGE_SQUAD[] = {
        "The board is concerned about a club of our stature supporting such a large squad.",
        BELIEVE_ONE "\n\nWe feel that the club cannot sustain such a large squad of players and the dead-wood should be removed "
                    "from the squad list.",
        BELIEVE_TWO "\n\nThere also are concerns about a club of our stature supporting such a large squad.",
    };
#define MORE_DEPTH " feels that the club requires a greater squad depth to achieve success."
    static constexpr REMARK ON_A_SMALL_SQUAD[] = {
        "The board" MORE_DEPTH,
        BELIEVE_ONE "\n\nWe feel that the club requires a greater squad depth to achieve success.",
        BELIEVE_TWO "\n\nWe feel that the club requires a greater squad depth to achieve success.",
    };
    // The last two lists need no fourth text: without unwanted players there are two remarks at most.
    const REMARK *texts = PLAIN;
    if (!names_unwanted && worries.large) texts = ON_A_LARGE_SQUAD;
    else if (!names_unwanted && worries.small && !worries.costly) texts = ON_A_SMALL_SQUAD;
    return make_phrase(texts[remarks.size()].english, {remarks.begin(), remarks.end()});
}

// ---- Expectations of a season

#define EXPECT "The {}<%s - Club name(e.g.Juventus)>{} directors expect "

struct AIM {
    int league, cups; ///< one of these EXPECTATION bits must be set in each; with `cups` 0 only `league` matters
    ROW_TEXT<WORD, int> text;
};

/// The first row that fits is used. Where a text has two variants, the second is for clubs outside Europe, or in the title row
/// for a top division. The game's rule: only the second of the chairman's hopes for a cup is told.
constexpr AIM AIMS[] = {
    {EXPECT_EUROPEAN_PLACE, EXPECT_CONTINENTAL_GLORY,
     EXPECT "success in [Europe|Continental competition] and an excellent league position at the end of the season."},
    {EXPECT_EUROPEAN_PLACE, HOPE_FOR_SOME_OF_EUROPE, EXPECT "success both domestically and [in Europe|on the Continent]."},
    {EXPECT_EUROPEAN_PLACE, 0, EXPECT "[European|Continental] qualification."},
    {EXPECT_TITLE, EXPECT_CONTINENTAL_GLORY | HOPE_FOR_SOME_OF_EUROPE, EXPECT "great success in every area this season."},
    {EXPECT_TITLE, 0, EXPECT "the club to mount a serious [promotion|Championship] challenge this season."},
    {EXPECT_PROMOTION, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the team to achieve promotion and achieve European success this season."},
    {EXPECT_PROMOTION, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the team to achieve promotion and enjoy a successful cup run this season."},
    {EXPECT_PROMOTION, 0, EXPECT "the team to achieve promotion this season."},
    {EXPECT_PLAYOFF_PLACE, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the club to reach the playoffs and achieve European success this season."},
    {EXPECT_PLAYOFF_PLACE, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the club to reach the playoffs and enjoy a successful cup run this season."},
    {EXPECT_PLAYOFF_PLACE, 0, EXPECT "the club to reach the playoffs this season."},
    {EXPECT_TOP_HALF, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the club to achieve European success and attain a respectable league position this season."},
    {EXPECT_TOP_HALF, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the club to achieve cup success and attain a respectable league position this season."},
    {EXPECT_TOP_HALF, 0, EXPECT "the club to attain a respectable league position this season."},
    {EXPECT_TO_STAY_UP, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the club to achieve European success and stay clear of relegation this season."},
    {EXPECT_TO_STAY_UP, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the club to achieve cup success and stay clear of relegation this season."},
    {EXPECT_TO_STAY_UP, 0, EXPECT "the club to stay clear of relegation this season."},
    {EXPECT_RELEGATION_FIGHT, EXPECT_CONTINENTAL_GLORY,
     EXPECT "the club to achieve European success and battle bravely against relegation this season."},
    {EXPECT_RELEGATION_FIGHT, HOPE_FOR_SOME_OF_EUROPE,
     EXPECT "the club to achieve cup success and battle bravely against relegation this season."},
    {EXPECT_RELEGATION_FIGHT, 0, EXPECT "the club to battle bravely against relegation this season."},
};

} // namespace

WORD association_of(const CLUB *side)
{
    constexpr int FORM = 9; // the grammar code of "Football Association"
    return {format_nationality_adjective(side->nation, FORM), NO_GRAMMAR_CODE, LINK_CLUB, side->id};
}

WORD board_staff_text(const CLUB *club)
{
    if (is_national_team(club) || !club->chairman || !club->chairman->non_player) return {};
    const OPINIONS opinions = form_opinions(club);
    const SQUAD_WORRIES worries = judge_squad_size(club);
    std::vector<WORD> remarks{remark_on_wanted(opinions.wanted), remark_on_valued(opinions.valued),
                              remark_on_unwanted(opinions.unwanted, worries)};
    std::erase_if(remarks, [](const WORD &remark) { return remark.text.empty(); });
    return join_remarks(remarks, worries, !opinions.unwanted.empty());
}

WORD board_expectation_text(const CLUB *club, int expectation)
{
    const AIM *aim = std::ranges::find_if(
        AIMS, [=](const AIM &row) { return (expectation & row.league) && (!row.cups || (expectation & row.cups)); });
    if (aim == std::end(AIMS)) return phrase(EXPECT "you to improve the club's squad during this season.", full(club));

    const COMP *comp = get_comp(club->current_division);
    const LEAGUE *division = comp ? comp->get_table(-1) : nullptr;
    const bool outside_europe = club->nation && club->nation->continent && club->nation->continent != key::EUROPE;
    const bool is_the_best = !division || !division->has_promotion();
    const bool second_wording = aim->league == EXPECT_TITLE ? is_the_best : outside_europe;
    return make_phrase(aim->text.english, {full(club), second_wording});
}
