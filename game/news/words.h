// Names and amounts as a text needs them. A WORD holds the text, its grammar code and the link that a click on it opens. A null
// argument gives an empty word.
//
// `full` gives the whole name and `brief` the short one.
#pragma once

#include "engine/language/text.h"
#include "game/database/cash.h"
#include "game/news/links.h"
#include "game/news/result_records.h"

WORD full(const CLUB *club);
WORD brief(const CLUB *club);
WORD full(const CLUB *club, const COMP_RECORD *comp); ///< as the club is called in that competition
WORD brief(const CLUB *club, const COMP_RECORD *comp);
WORD full(const COMP_RECORD *comp);
WORD brief(const COMP_RECORD *comp);
WORD full(const NATION *nation); ///< links to the national side
WORD brief(const NATION *nation);
WORD full(const CITY *city);
WORD full(const STADIUM *stadium);
/// The word has a link only while the record still belongs to this person.
WORD full(const PERSON &person);
WORD brief(const PERSON &person); ///< the surname
inline WORD full(const STAFF_REF &person) { return full(person.person()); }
inline WORD brief(const STAFF_REF &person) { return brief(person.person()); }

/// "English" or "French". `form` is the grammar code of the noun that follows.
WORD adjective(const NATION *nation, int form = 0);
WORD continent_of(const NATION *nation);
WORD ground(const STADIUM *stadium); ///< the ground and its city, for a sentence
WORD venue(const STADIUM *stadium);  ///< the same for a page, "Anfield, Liverpool" in every language
WORD job_title(int job);

/// The names of the competition, its stage and the round.
WORD title(const COMP_RECORD *comp, int stage_code, int round_code);
WORD title(const FIXTURE &match);
WORD title(const RESULT_RECORD &match);
WORD round_name(int round_code);
WORD group_name(const COMP_RECORD *comp, int stage_code);
/// The score with the higher number first. Links to the match report.
WORD score(const RESULT_RECORD &match);
WORD score(const FIXTURE &match);

WORD money(CASH amount, int flags = CASH_COARSE);
WORD date(DATE day);      ///< 10th February 1972
WORD long_date(DATE day); ///< Thursday 10th February 1972
WORD weekday(DATE day);
WORD month_name(int month);
WORD time_span(int days); ///< a few days, about 3 weeks

/// Joins words: "a, b and c".
WORD list(const std::vector<WORD> &words);
/// Joins the names of players in a message about the team: "a, b, and c". There must be at least one.
WORD list_players(const std::vector<WORD> &names);
WORD unlinked(WORD word);
/// Returns a text that can be used within another text. The names in it keep their links.
WORD make_phrase(std::string_view english, std::vector<ARGUMENT> arguments);
template <class... ARGS> WORD phrase(SOURCE_TEXT<std::type_identity_t<ARGS>...> english, const ARGS &...args)
{
    return make_phrase(english.english, {ARGUMENT(args)...});
}
