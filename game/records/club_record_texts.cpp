// The texts of the clubs' records, in the news and on the screens.
#include "engine/files/section.h"
#include "game/database/clubs.h"
#include "game/news/news.h"
#include "game/records/club_record_rules.h"

namespace {

struct CLUB_RECORD_NEWS : NEWS_OF<1000> {
    ref<CLUB> club;
    int32_t kind = 1;
    RECORD_ENTRY record;

    void slots(SLOTS &slot) override
    {
        slot(club);
        slot.limited(kind, 1, CLUB_RECORDS::LAST_KIND);
        slot(record);
        slot.require(club);
    }
    HUMANS readers() const override { return is_national_team(club) ? humans_of(club->nation) : manager_of(club); }
    void headline(NEWS_TEXT &text) const override
    {
        const WORD award{format_message("Fans Player of the Year"), NO_GRAMMAR_CODE, LINK_CLUB_HISTORY, club->id};
        if (kind == CLUB_RECORDS::FANS_PLAYER)
            text.say("{}<%s - Club Name(e.g.Falkirk)>{} <%s - Fans Player of the Year award name)> decided", club, award);
        else text.say("New {}<%s - club name>{} [club |]record", club, is_national_team(club));
    }
    void body(NEWS_TEXT &text) const override
    {
        const TABLE_TEXT &sentence = rules_of_club_record(kind).news;
        text.add(sentence.english, record_words(sentence, {.record = record, .club = club, .in_news = true}));
    }
};

const NEWS_TYPES<CLUB_RECORD_NEWS> types;

} // namespace

/// Reduces the record to what a saved game stores, so that the news reads the same after loading.
static RECORD_ENTRY as_stored(RECORD_ENTRY record, const CLUB_RECORD_RULES &rules)
{
    SECTION written;
    rules.store(written, record);
    const std::string bytes = written.take_data();
    SECTION section(bytes);
    RECORD_ENTRY stored;
    rules.store(section, stored);
    return stored;
}

void send_club_record_news(const CLUB *club, int kind, const RECORD_ENTRY &record)
{
    CLUB_RECORD_NEWS piece;
    piece.club = club;
    piece.kind = kind;
    piece.record = as_stored(record, rules_of_club_record(kind));
    news->send(piece);
}

std::string CLUB_RECORDS::get_set_name(VIEW view) { return translate(view == MODERN_DAY ? "Modern Day" : "This Season"); }
std::string CLUB_RECORDS::get_record_name(int kind) { return translate(rules_of_club_record(kind).name); }

bool CLUB_RECORDS::is_record_applicable(int kind, const CLUB *club, VIEW view)
{
    if (kind == FANS_PLAYER && view == MODERN_DAY) return false;
    const KEPT_BY kept_by = rules_of_club_record(kind).kept_by;
    return kept_by == ALL_TEAMS || (kept_by == NATIONAL_SIDES_ONLY) == is_national_team(club);
}

COMP_TEXT CLUB_RECORDS::format_record_text(const CLUB *club, int kind, const RECORD_ENTRY &record) const
{
    const auto runs_on = [&] {
        if (kind < MOST_WON_IN_ROW || kind > MOST_WITHOUT_WINNING) return false;
        const RESULT_RUN &run = book_of(club).runs[size_t(kind - MOST_WON_IN_ROW)];
        return run.count == record.value && run.first_date == record.since;
    };
    return format_record_line(rules_of_club_record(kind).line, {.record = record, .club = club, .runs_on = runs_on()});
}
