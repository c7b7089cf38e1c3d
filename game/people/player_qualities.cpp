#include "game/people/player_qualities.h"

#include "engine/language/text.h"
#include "game/database/attributes.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/database/position.h"
#include "game/database/runtime_data.h"

#include <algorithm>
#include <vector>

// ---- Noticing qualities

/// True if the judge notices a quality. Judges who are good with people notice more, and everybody notices more about famous
/// players and about those with whom he works.
///
/// The numbers of the two records stand in for chance, so that a judge never changes his mind. Insight and difficulty are scores
/// without a unit: only their balance matters. The game's rule: the higher `value` (1 to 20) is, the easier it is to notice, even when a
/// low value is the weakness that he looks for. So the worst weaknesses are the hardest to see.
static bool notices_quality(const STAFF &judge, const STAFF &player, int value)
{
    constexpr int GROWN_UP = 22, DAYS_TO_KNOW_HIM = 150, KNOWN = 5000;
    constexpr int HARDEST = 35, KINDS_OF_LUCK = 17;
    if (!judge.non_player) return false;
    int difficulty = HARDEST - value + 2 * std::max(GROWN_UP - player.age, 0);

    int reputation = get_reputation_seen_by(&player, &judge);
    const int days = game_date.days_between(player.club_joined);
    if (judge.club == player.club && days > DAYS_TO_KNOW_HIM && game_date.days_between(judge.club_joined) > DAYS_TO_KNOW_HIM) {
        // After some months at the same club, the judge knows the player as well as a famous one, and every day a little better.
        constexpr int FAMILIAR_AT_FIRST = 6500, FAMILIAR_EACH_DAY = 5, HIGHEST = 32767;
        reputation = std::min(std::max(3 * reputation / 2, FAMILIAR_AT_FIRST + FAMILIAR_EACH_DAY * days), HIGHEST);
    }
    if (reputation > KNOWN) difficulty -= (reputation - KNOWN) / 1000;

    const int insight = 2 * ability_to_rating(judge.non_player, judge.non_player->man_management) - 4;
    const int luck = (judge.id + player.id) % KINDS_OF_LUCK;
    return luck + insight > difficulty;
}

/// Returns by how many points the judge underrates the player; below 0 if he overrates him. The better the judge, the fewer players
/// he misjudges. Here too, the numbers of the records stand in for chance.
static int get_judgement_error(const STAFF &judge, const STAFF &player)
{
    const int weakness =
        30 - get_non_player_attribute(&judge, COACHING_JUDGING_ABILITY); // 10 for the best judge, 29 for the worst
    if (weakness < player.id % 30) return 0;
    const int error = weakness % 8 + player.id % 7 - 3;
    // The profile shows many of these values. With greater errors, a coach praises the free kicks of a player whose set pieces are 9.
    constexpr int GREATEST = 2;
    // Odd errors change their sign. Otherwise he would underrate nearly everybody.
    return std::clamp(error % 2 ? -error : error, -GREATEST, GREATEST);
}

/// A player who loves his club, or has been there for years, isn't called disloyal.
static bool has_proved_loyal(const STAFF &player)
{
    constexpr int DAYS_OF_PROOF = 7 * 365;
    return player.club &&
           (staff_favours_club(&player, player.club) || game_date.days_between(player.club_joined) > DAYS_OF_PROOF);
}

NOTICED_QUALITIES judge_player_qualities(const STAFF *player, const STAFF *judge)
{
    NOTICED_QUALITIES noticed;
    if (!judge || !judge->club || !player || !player->player) return noticed;
    const PLAYER &skills = *player->player;
    const int error = get_judgement_error(*judge, *player);
    const struct {
        int value;
        int good, bad; ///< the PLAYER_TRAIT bits for a high and a low value
        int least = 14;
    } TRAITS[] = {{skills.influence, TRAIT_INFLUENCE, 0},
                  {skills.reliability, TRAIT_CONSISTENCY, TRAIT_INCONSISTENCY, 15},
                  {player->loyalty, TRAIT_LOYALTY, TRAIT_LOYALTY},
                  {player->pressure, TRAIT_PRESSURE, TRAIT_PRESSURE},
                  {player->determination, TRAIT_DETERMINATION, TRAIT_DETERMINATION},
                  {skills.work_rate, TRAIT_WORK_RATE, TRAIT_WORK_RATE},
                  {player->professionalism, TRAIT_PROFESSIONALISM, TRAIT_PROFESSIONALISM},
                  {player->temperament, TRAIT_MATURITY, TRAIT_MATURITY},
                  {skills.bravery, TRAIT_BRAVERY, TRAIT_BRAVERY},
                  {skills.corners, TRAIT_CORNERS, 0},
                  {skills.set_pieces, TRAIT_FREE_KICKS, 0},
                  {rating_from_player_ability(&skills, skills.penalties), TRAIT_PENALTIES, 0}};
    constexpr int SET_PIECES = TRAIT_CORNERS | TRAIT_FREE_KICKS | TRAIT_PENALTIES, BIG_CLUB = 4750, POOR = 6;
    const bool is_goalkeeper = skills.goalkeeper == NATURAL;
    for (const auto &trait : TRAITS) {
        if (trait.value > trait.least + error && !(is_goalkeeper && trait.good & SET_PIECES) &&
            notices_quality(*judge, *player, trait.value))
            noticed.good |= trait.good;
        // At a big club, a lack of loyalty is no weakness: he would only leave for a club like this.
        const bool counts = trait.bad != TRAIT_LOYALTY || (judge->club->reputation < BIG_CLUB && !has_proved_loyal(*player));
        if (counts && trait.value < POOR + error && notices_quality(*judge, *player, trait.value)) noticed.bad |= trait.bad;
    }
    return noticed;
}

// ---- Describing them

namespace {

/// Keeps the first two phrases and ignores the rest.
struct PHRASES {
    std::vector<std::string> words;

    bool empty() const { return words.empty(); }
    void add(bool applies, const std::string &text)
    {
        if (applies && words.size() < 2) words.push_back(text);
    }
    std::string first() const { return words.empty() ? "" : words[0]; }
    std::string second() const { return words.size() < 2 ? "" : words[1]; }
};

PHRASES list_specialities(int good)
{
    const bool corners = good & TRAIT_CORNERS, free_kicks = good & TRAIT_FREE_KICKS;
    PHRASES phrases;
    phrases.add(corners && free_kicks, format_message("is an expert in dead-ball situations"));
    phrases.add(corners && !free_kicks, format_message("is an excellent corner taker"));
    phrases.add(!corners && free_kicks, format_message("is a free-kick specialist"));
    phrases.add(good & TRAIT_PENALTIES,
                format_message("[takes an excellent penalty|has an iron nerve when it comes to taking penalties]",
                               (good & TRAIT_PRESSURE) != 0));
    return phrases;
}

PHRASES list_strengths(int good)
{
    const bool consistent = good & TRAIT_CONSISTENCY, professional = good & TRAIT_PROFESSIONALISM;
    PHRASES phrases;
    phrases.add(consistent, format_message("[consistency|reliability]", professional));
    phrases.add(!consistent && professional, format_message("professional approach"));
    phrases.add(good & TRAIT_LOYALTY, format_message("loyalty"));
    phrases.add(good & TRAIT_INFLUENCE, format_message("leadership"));
    phrases.add(good & TRAIT_PRESSURE, format_message("ability to handle pressure"));
    phrases.add(good & TRAIT_DETERMINATION, format_message("determination"));
    phrases.add(good & TRAIT_WORK_RATE, format_message("high work-rate"));
    phrases.add(good & TRAIT_MATURITY, format_message("maturity"));
    phrases.add(good & TRAIT_BRAVERY, format_message("bravery"));
    return phrases;
}

/// A player without loyalty may just be hungry for success, which counts as a strength.
PHRASES list_weaknesses(int bad, int club_reputation, int age, PHRASES &strengths)
{
    PHRASES phrases;
    if (bad & TRAIT_LOYALTY) {
        const bool is_young = age < 23;
        // The game's rule: at a small club he is called less ambitious.
        if (is_young && club_reputation < 6250)
            phrases.add(true, format_message("[|very ]ambitious and [may|will probably] want to move to a bigger club at some "
                                             "point in his career",
                                             club_reputation >= 3250, club_reputation >= 3250));
        else if (age > 25) phrases.add(true, format_message("loyal only to the highest paying club"));
        else strengths.add(true, format_message("hunger for success"));
    }
    phrases.add(phrases.empty() && bad & TRAIT_WORK_RATE, format_message("lazy"));
    phrases.add(phrases.empty() && bad & TRAIT_INCONSISTENCY, format_message("inconsistent"));
    phrases.add(phrases.empty() && bad & TRAIT_PROFESSIONALISM, format_message("unprofessional"));
    phrases.add(bad & TRAIT_MATURITY, format_message("highly strung"));
    phrases.add(phrases.empty() && bad & TRAIT_PRESSURE,
                format_message("[unable to handle pressure|too young to handle first-team football]", age < 21));
    phrases.add(bad & TRAIT_DETERMINATION,
                format_message("[lacking in determination|also lacks determination]", !phrases.empty()));
    return phrases;
}

} // namespace

#define ON_HIS_STRENGTHS                                                                                                         \
    "report also reflects favourably on <%s - Player Name eg Tarrino>{s} <%s - Favourable points (eg. Loyalty>"

std::string format_quality_phrases(const NOTICED_QUALITIES &noticed, int club_reputation, int age, const std::string &scout,
                                   const std::string &player)
{
    const PHRASES specialities = list_specialities(noticed.good);
    PHRASES strengths = list_strengths(noticed.good);
    const PHRASES weaknesses = list_weaknesses(noticed.bad, club_reputation, age, strengths);

    const std::string good = format_message(
        "<%s - Positive Characteristic (eg. Loyalty)>[| and his <%s - Positive Characteristic (eg. Determination)>]",
        strengths.first(), !strengths.second().empty(), strengths.second());
    const std::string bad =
        format_message("<%s - Negative Characteristic (eg. Loyalty)>[| and <%s - Negative Characteristic (eg. Determination)>]",
                       weaknesses.first(), !weaknesses.second().empty(), weaknesses.second());
    const auto special_of = [&](const std::string &who) {
        return format_message("<%s - Player Name eg Tarrino> <%s - Corner Speciality>[| and <%s - Penalty Speciality>]", who,
                              specialities.first(), !specialities.second().empty(), specialities.second());
    };
    const std::string he_is = special_of(player), the_player_is = special_of(format_message("the player"));

    if (!strengths.empty() && weaknesses.empty())
        return specialities.empty()
                   ? format_message("The " ON_HIS_STRENGTHS ".", player, good)
                   : format_message("<%s - Scout Name eg Pellow>{s} " ON_HIS_STRENGTHS
                                    " while pointing out that <%s - Speciality Skills report (eg. the he is good at corners)>.",
                                    scout, player, good, the_player_is);
    if (!strengths.empty())
        return specialities.empty()
                   ? format_message("<%s - Scout Name eg Pellow>{s} " ON_HIS_STRENGTHS
                                    ", but warns that he is also considered to be <%s - Negative points (eg. Lazy)>.",
                                    scout, player, good, bad)
                   : format_message(
                         "The " ON_HIS_STRENGTHS
                         ", but mentions that he is also considered to be <%s - Negative points (eg. Lazy)>.\n\n"
                         "<%s - Scout Name eg Pellow> also points out that <%s - Speciality Skills report (eg. he is good "
                         "at corners)>.",
                         player, good, bad, scout, the_player_is);
    if (!weaknesses.empty())
        return specialities.empty()
                   ? format_message(
                         "<%s - Scout Name eg Pellow> warns that the player is considered to be <%s - Negative points (eg. "
                         "Lazy)>.",
                         scout, bad)
                   : format_message(
                         "The report adds that <%s - Speciality Skills report (eg. Tarrino is good at corners)> but warns "
                         "that he is considered to be <%s - Negative points (eg. Lazy)>.",
                         he_is, bad);
    return specialities.empty()
               ? ""
               : format_message("The report adds that <%s - Special Skills reported (eg. Tarrino is good at penalty taking)>.",
                                he_is);
}
