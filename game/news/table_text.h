// Texts that stand in the rows of a table, such as the stories of the press and the lines of the records.
//
//     {{CLUB_NAME, MATCH_RESULT, OPPONENT_NAME}, "{}<%s - club>{} [beat|drew with|lost to] {}<%s - club>{}."}
//
// A row names the argument of each placeholder and choice, in their order. The code that uses the table returns the words or the
// number for each name. A row does not compile if its names don't fit its text.
#pragma once

#include "game/news/words.h"

#include <algorithm>
#include <array>
#include <initializer_list>

/// The arguments that a text can take. A club's name is its short one, unless the argument begins with FULL_. A
/// person's name is the whole name.
enum class TEXT_ARGUMENT : uint8_t {
    // ---- Words: people
    PLAYER_NAME, ///< the player, or another person whom the text is about
    PLAYER_SURNAME,
    PLAYER_SHORT_NAME,  ///< J. Smith
    PLAYER_AGE,         ///< on the day of the match
    PLAYER_TYPE,        ///< such as "pacey hitman"; his position if no quality stands out
    PLAYER_POSITION,    ///< such as "midfielder"
    PLAYER_NATION,      ///< Italy
    PLAYER_NATIONALITY, ///< Italian, for clubs of his nation
    MANAGER_NAME,
    MANAGER_SURNAME,
    ASSISTANT_NAME, ///< the assistant manager
    CHAIRMAN_NAME,
    SPEAKER_NAME, ///< the person whom the press quotes
    SPEAKER_SURNAME,
    SPEAKER_TEAM, ///< his club, national side or nation
    SPEAKER_JOB,  ///< his job there

    // ---- Words: clubs and nations
    CLUB_NAME,
    FULL_CLUB_NAME,
    NEXT_CLUB_NAME, ///< the club of a player who is praised for his national side, or the one that he will join
    FULL_NEXT_CLUB_NAME,
    NEXT_CLUB_NATION,
    MOVE_DATE,        ///< the day on which he joins it
    FULL_SUITOR_NAME, ///< the club that is said to want the player
    OTHER_SUITORS,    ///< a list of full names
    SIDE_NAME,        ///< a national side, such as "England Under 21"
    SIDE_NATIONALITY, ///< the adjective of a player's national side, for the player
    CITY_NAME,
    NATION_NAME,
    CONTINENT_NAME,

    // ---- Words: competitions and matches
    COMPETITION_NAME,
    FULL_COMPETITION_NAME,
    HOST_NATION, ///< of the tournament
    CO_HOST_NATION,
    OPPONENT_NAME,
    FULL_OPPONENT_NAME,
    HOME_TEAM_NAME,
    AWAY_TEAM_NAME,
    MATCH_TITLE,     ///< the competition and the round
    ROUND_TITLE,     ///< the round alone; empty for a league match
    MATCH_SCORE,     ///< in the order that suits the text
    WINNERS_SCORE,   ///< the winners' goals first
    HOME_TEAM_SCORE, ///< the home team's goals first
    VENUE_LETTER,    ///< H, A or N
    DAY_OF_MATCH,    ///< also the last day of a run of matches, or the day of a transfer
    START_OF_RUN,    ///< the first day of a run of matches
    SEASON_NAME,     ///< 1998/99
    LEAGUE_PLACE,    ///< 3rd

    // ---- Words: others
    MONEY_AMOUNT, ///< rounded
    EXACT_AMOUNT,
    FANS_AWARD,  ///< the name of the supporters' award
    OUTLET_NAME, ///< the newspaper or station that prints the story
    // The adjective of the nation whose press is quoted. Other languages inflect it for the noun.
    NATIONALITY_OF_NEWSPAPER,
    NATIONALITY_OF_LOCAL_PAPER,
    NATIONALITY_OF_RADIO_STATION,
    NATIONALITY_OF_NEWSPAPERS,
    NATIONALITY_OF_MEDIA,
    NATIONALITY_OF_WRITER,
    NATIONALITY_OF_ARTICLE,
    NATIONALITY_OF_PUNDIT,

    // ---- Numbers, which are printed or choose in "[a|b]". Names with IS, HAS and the like are 0 or 1.
    MATCH_RESULT,      ///< 0 won, 1 drawn, 2 lost
    MATCH_VENUE,       ///< 0 at home, 1 away, 2 on neutral ground
    MATCH_MARGIN,      ///< 0 a heavy defeat for one side, 1 many goals, 2 neither
    LOST_OR_DRAWN,     ///< 0 lost, 1 lost in a named round, 2 drawn
    CAPTAIN_OR_RESULT, ///< 0 won or lost, 1 drawn, 2 the player was the captain
    HOST_CHOICE,       ///< the tournament is held: 0 at home, 1 in another nation, 2 in two other nations, 3 not known
    WAS_DRAWN,
    HAS_ROUND, ///< the match belongs to a named round
    IS_LEAGUE,
    IS_HOLDER, ///< the club won the competition last time
    IS_CAPTAIN,
    IS_ABOUT_INCIDENT,  ///< about a single incident
    IS_ABOUT_ACTIONS,   ///< about something that the player did, not about how he played
    HAS_SHORT_CONTRACT, ///< signed for less than two years
    SQUAD_STANDING,     ///< the player's standing in the squad
    CHAIRMAN_SPEAKS,
    FANS_SPOKESMAN, ///< the kind of person who speaks for the supporters
    SHARE_OF_FANS,  ///< in percent
    MATCHES_IN_RUN,
    RECORD_VALUE,
    SECOND_VALUE, ///< see RECORD_ENTRY::second
    IS_PLURAL,    ///< the record's value is greater than 1
    MEAN_RATING,
    HAS_SEASON, ///< the record names its season
    SEASON_YEAR,
};

constexpr bool is_number(TEXT_ARGUMENT argument) { return argument >= TEXT_ARGUMENT::MATCH_RESULT; }

/// An English text and the names of its arguments.
class TABLE_TEXT
{
public:
    std::string_view english;

    consteval TABLE_TEXT(std::initializer_list<TEXT_ARGUMENT> argument_names, std::string_view text)
        : english(text), count(argument_names.size())
    {
        if (count > names.size()) throw "too many arguments";
        std::ranges::copy(argument_names, names.begin());
        std::array<bool, MOST + 1> number{};
        std::ranges::transform(argument_names, number.begin(), is_number);
        if (source_text::taken(english, number.data(), count) != int(count)) throw "the arguments do not fit the text";
    }
    /// `find` returns the word or number for a TEXT_ARGUMENT.
    template <class FINDER> std::vector<ARGUMENT> find_arguments(const FINDER &find) const
    {
        std::vector<ARGUMENT> arguments;
        for (size_t i = 0; i < count; i++) arguments.push_back(find(names[i]));
        return arguments;
    }

private:
    static constexpr size_t MOST = 15;
    std::array<TEXT_ARGUMENT, MOST> names{};
    size_t count;
};
