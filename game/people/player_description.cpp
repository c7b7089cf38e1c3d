#include "game/people/player_description.h"

#include "engine/language/language.h"
#include "engine/random.h"
#include "game/database/attributes.h"
#include "game/database/position.h"
#include "game/injury/injury.h"
#include "game/people/player_stats.h"
#include "game/people/ratings.h"
#include "game/tactics/tactics.h"
#include "game/transfer/clubs/shortlist_manager.h"
#include "game/transfer/transfer_manager.h"

#include <span>

static uint32_t get_natural_roles(const PLAYER &player)
{
    const bool central = player.right_side < PLAYABLE && player.left_side < PLAYABLE;
    const int all_ratings = player.sweeper + player.defender + player.defensive_midfielder + player.midfielder +
                            player.attacking_midfielder + player.forward + player.wing_back + player.right_side +
                            player.left_side + player.centre;
    uint32_t roles = 0;
    if (player.goalkeeper == NATURAL) roles |= QUALITY_GOALKEEPER;
    if (player.defender == NATURAL && (player.right_side == NATURAL || player.left_side == NATURAL)) roles |= QUALITY_FULL_BACK;
    if (player.defender == NATURAL && player.centre == NATURAL) roles |= QUALITY_CENTRE_BACK;
    if (player.defensive_midfielder == NATURAL && central) roles |= QUALITY_HOLDING_MIDFIELDER;
    if (player.midfielder == NATURAL && central) roles |= QUALITY_CENTRAL_MIDFIELDER;
    if (player.attacking_midfielder == NATURAL) roles |= QUALITY_ATTACKING_MIDFIELDER;
    if (player.forward == NATURAL) roles |= QUALITY_FORWARD;
    if (all_ratings > 110) roles |= QUALITY_VERSATILE; // ten ratings from 1 to 20
    return roles;
}

uint32_t get_player_quality_bits(const STAFF *person)
{
    const PLAYER *player = person ? person->player.get() : nullptr;
    if (!player) return 0;
    // Tackles, dribbles and shots are per 90 minutes, good passes and shots on target in percent.
    const auto league = [&](STAT_TYPE type) { return player_stats->get_player_stat(player, LEAGUE_STATS, type); };
    const auto senior = [&](STAT_TYPE type) { return player_stats->get_player_stat(player, SENIOR_CLUB_STATS, type); };
    const auto excels = [&](PLAYER_ATTRIBUTE attribute, int spread = 5, int least = 15) {
        return get_player_attribute(person, attribute) > random(spread) + least;
    };
    uint32_t qualities = get_natural_roles(*player);
    const auto note = [&](PLAYER_QUALITY quality, bool shown) { qualities |= shown ? uint32_t(quality) : 0; };

    if (const int admirers = shortlist_manager->count_interested_computer_clubs(person))
        note(QUALITY_SOUGHT_AFTER, random(3) < admirers && !transfer_manager->is_transfer_agreed(person));
    int passes_seen = 0; // points for more than 65 per cent of good passes, and for assists
    if (league(STAT_MINUTES) > 180)
        passes_seen = (league(STAT_PASS_SHARE) > 10 ? int(league(STAT_PASS_SHARE)) - 65 : 0) +
                      int(50 * league(STAT_ASSISTS) / std::max(league(STAT_APPEARANCES), 1.0));
    // `passing`, `positioning` and `tackling` are used as they are stored: relative to his ability, from -125 to 125.
    note(QUALITY_STAMINA, excels(ATTRIBUTE_STAMINA, 3));
    note(QUALITY_PASSING, player->passing + passes_seen > random(50));
    note(QUALITY_BALL_WINNING, league(STAT_TACKLES) > 8);
    note(QUALITY_DEFENDING,
         player->positioning > random(50) && player->tackling > random(50) &&
             (int(league(STAT_TACKLES)) > random(10) + 5 ||
              (excels(ATTRIBUTE_POSITIONING) && league(STAT_MINUTES) > 150 * league(STAT_TEAM_GOALS_CONCEDED))));
    note(QUALITY_JUMPING, excels(ATTRIBUTE_JUMPING));
    note(QUALITY_TECHNIQUE, excels(ATTRIBUTE_TECHNIQUE));
    note(QUALITY_WORK_RATE, excels(ATTRIBUTE_WORK_RATE));
    note(QUALITY_ANTICIPATION, excels(ATTRIBUTE_ANTICIPATION));
    note(QUALITY_FLAIR, excels(ATTRIBUTE_FLAIR));
    note(QUALITY_OFF_THE_BALL, excels(ATTRIBUTE_OFF_THE_BALL));
    note(QUALITY_PACE, excels(ATTRIBUTE_PACE));
    note(QUALITY_ACCELERATION, excels(ATTRIBUTE_ACCELERATION));
    note(QUALITY_RELIABLE, player->reliability > random(3) + 16);
    note(QUALITY_DRIBBLING, excels(ATTRIBUTE_DRIBBLING, 4, 14) && league(STAT_DRIBBLES) > 7.5 + 0.1 * random(20));
    // A famous player needs about 400 minutes to be called a goalscorer, an unknown one 1,400.
    note(QUALITY_GOALS, league(STAT_MINUTES) > 1400 - player->current_reputation / 10 &&
                            senior(STAT_GOALS) > (0.5 + 0.1 * random(3)) * senior(STAT_APPEARANCES));
    // Only a player with less than one goal in three league matches has this. So he has QUALITY_GOALS as well only if he
    // scores elsewhere, as in cups.
    note(QUALITY_ACCURATE_SHOTS,
         league(STAT_SHOTS) < 3 && league(STAT_SHOTS_ON_TARGET) > 50 && league(STAT_APPEARANCES) > 3 * league(STAT_GOALS));
    return qualities;
}

/// Returns the position in which the club picks him, if it does.
static std::optional<uint16_t> find_place_in_team(const STAFF *person, const CLUB *club)
{
    const int slot = tactics->find_squad_slot(club, person);
    if (slot < 0 || slot >= FORMATION::SLOTS) return {};
    return tactics->get_club_formation(club)->get_position(slot);
}

uint32_t get_player_weakness_bits(const STAFF *person, const CLUB *club)
{
    const PLAYER *player = person && club ? person->player.get() : nullptr;
    if (!player) return 0;
    const auto league = [&](STAT_TYPE type) { return player_stats->get_player_stat(player, LEAGUE_STATS, type); };
    const auto value = [&](PLAYER_ATTRIBUTE attribute) { return get_player_attribute(person, attribute); };
    uint32_t weaknesses = 0;
    const auto note = [&](PLAYER_WEAKNESS weakness, bool shown) { weaknesses |= shown ? uint32_t(weakness) : 0; };

    const uint32_t roles = get_natural_roles(*player);
    static constexpr std::pair<PLAYER_QUALITY, PLAYER_WEAKNESS> ROLES[] = {
        {QUALITY_FULL_BACK, WEAK_FULL_BACK},
        {QUALITY_CENTRE_BACK, WEAK_CENTRE_BACK},
        {QUALITY_HOLDING_MIDFIELDER, WEAK_HOLDING_MIDFIELDER},
        {QUALITY_CENTRAL_MIDFIELDER, WEAK_CENTRAL_MIDFIELDER},
        {QUALITY_ATTACKING_MIDFIELDER, WEAK_ATTACKING_MIDFIELDER},
        {QUALITY_FORWARD, WEAK_FORWARD},
        {QUALITY_VERSATILE, WEAK_UTILITY_PLAYER},
    };
    for (const auto &[role, mark] : ROLES) note(mark, roles & role);
    const bool keeper = roles & QUALITY_GOALKEEPER;

    const double cards = 3 * league(STAT_RED_CARDS) + league(STAT_YELLOW_CARDS);
    // The game's rule: here a low volatility counts against him; for WEAKNESS_DISCIPLINE, below, a high one does.
    note(WEAKNESS_HOT_HEAD, person->temperament < random(4) + 5 && (value(ATTRIBUTE_AGGRESSION) > 15 || player->volatility < 6) &&
                                cards > league(STAT_APPEARANCES) / 2);
    const int tiredness = injury->get_fitness_points(person);
    int range = tiredness > random(1000) + 500 ? 8 : 4;
    if (player->recovery < random(12)) range += 3;
    note(WEAKNESS_STAMINA, !keeper && value(ATTRIBUTE_STAMINA) < random(range) + 8);
    if (const std::optional<uint16_t> place = find_place_in_team(person, club)) // a natural has 200
        note(WEAKNESS_OUT_OF_PLACE, rate_player(person, *place, RATE_IGNORE_FITNESS) < random(40) + 150);

    // Attributes that are relative to his ability are negative if they are weak, and so is `random` of a negative number.
    int passes_missed = 0; // points for less than 70 per cent of good passes; assists make up for them
    if (league(STAT_MINUTES) > 180)
        passes_missed = (league(STAT_PASS_SHARE) > 10 ? 70 - int(league(STAT_PASS_SHARE)) : 0) -
                        int(50 * league(STAT_ASSISTS) / std::max(league(STAT_APPEARANCES), 1.0));
    note(WEAKNESS_PASSING, player->passing < random(-50) + passes_missed);
    note(WEAKNESS_DEFENDING, player->positioning < random(-50) && player->tackling < random(-50) && league(STAT_TACKLES) > 0 &&
                                 int(league(STAT_TACKLES)) < random(10));
    note(WEAKNESS_TIRED, tiredness > random(500) + 750);
    note(WEAKNESS_JUMPING, value(ATTRIBUTE_JUMPING) < random(15));
    note(WEAKNESS_TECHNIQUE, !keeper && value(ATTRIBUTE_TECHNIQUE) < random(10));
    note(WEAKNESS_WORK_RATE, !keeper && value(ATTRIBUTE_WORK_RATE) < random(12));
    note(WEAKNESS_ANTICIPATION, player->anticipation < random(-50));
    note(WEAKNESS_DISCIPLINE, !keeper && player->volatility + value(ATTRIBUTE_AGGRESSION) > random(20) + 25);
    note(WEAKNESS_UNRELIABLE, player->reliability < 12 - random(10));
    note(WEAKNESS_DRIBBLES_TOO_LITTLE, value(ATTRIBUTE_DRIBBLING) > random(4) + 14 && league(STAT_DRIBBLES) > 0 &&
                                           0.28 * value(ATTRIBUTE_DRIBBLING) > league(STAT_DRIBBLES));
    note(WEAKNESS_SHOWY, value(ATTRIBUTE_FLAIR) > random(5) + 13);
    note(WEAKNESS_FINISHING, league(STAT_MINUTES) > 180 &&
                                 league(STAT_SHOTS_ON_TARGET) + value(ATTRIBUTE_FINISHING) - 10 < random(20) + 20 &&
                                 0.35 * player_stats->get_player_stat(player, SENIOR_CLUB_STATS, STAT_APPEARANCES) >
                                     player_stats->get_player_stat(player, SENIOR_CLUB_STATS, STAT_GOALS));
    note(WEAKNESS_SHOOTS_TOO_LITTLE, league(STAT_SHOTS) < 3 && league(STAT_SHOTS_ON_TARGET) > 50);
    note(WEAKNESS_OFF_THE_BALL,
         value(ATTRIBUTE_OFF_THE_BALL) < 7 || value(ATTRIBUTE_OFF_THE_BALL) < player->current_ability / 15);
    return weaknesses;
}

WORD format_position_description(uint16_t positions)
{
    const bool centre = positions & LANE_CENTRE, left = positions & LANE_LEFT, right = positions & LANE_RIGHT;
    std::string_view noun = "player";
    int count = 0;
    const auto plays = [&](std::string_view position) {
        noun = position;
        count++;
    };
    if (positions & ROLE_GOALKEEPER) plays("goalkeeper");
    if (positions & ROLE_SWEEPER) plays("sweeper");
    if (positions & ROLE_DEFENDER) {
        if (!centre) plays("full back");
        else plays(left || right ? "defender" : "central defender");
    }
    if (positions & ROLE_DEFENSIVE_MIDFIELDER) {
        if (centre) plays("defensive midfielder");
        else plays(positions & ROLE_DEFENDER ? noun : "attacking full back");
    }
    if (positions & ROLE_MIDFIELDER) plays("midfielder");
    if (positions & ROLE_ATTACKING_MIDFIELDER && count == 0) {
        if (centre) plays("attacking midfielder");
        else if (left && right) plays("winger");
        else plays(left ? "left winger" : "right winger");
    }
    if (positions & ROLE_FORWARD && centre) plays("forward");
    if (count > 3) noun = "utility player";

    const bool attacker = noun.ends_with("winger") || noun == "forward";
    // The codes choose the article: in French 2 for "le" and 5 for "l'", in Italian 1 for "il" and 4 for "l'", in Spanish 1 for "el".
    int8_t code = 0; // for a translation that has no grammar code of its own
    if (get_language() == language::FRENCH) code = attacker || noun.ends_with("full back") ? 5 : 2;
    else if (get_language() == language::ITALIAN) code = attacker ? 4 : 1;
    else if (get_language() == language::SPANISH) code = 1;
    return {translate(noun), int8_t(get_translation_code(noun, code))};
}

namespace {

/// Words for players with certain qualities. The first row of a list that fits is used.
struct STYLE {
    uint32_t qualities;
    const char *words;
    int one_in = 1; ///< only one in this many players with the qualities gets the words
};

const STYLE FORWARDS[] = {{QUALITY_PACE | QUALITY_ACCURATE_SHOTS | QUALITY_GOALS, "deadly attacker"},
                          {QUALITY_PACE | QUALITY_GOALS, "pacey hitman", 3},
                          {QUALITY_PACE | QUALITY_GOALS, "pacey goalscorer"},
                          {QUALITY_ACCURATE_SHOTS | QUALITY_GOALS, "goalpoacher"},
                          {QUALITY_GOALS, "hitman", 4},
                          {QUALITY_GOALS, "prolific striker"},
                          {QUALITY_OFF_THE_BALL | QUALITY_WORK_RATE, "dynamic forward"},
                          {QUALITY_PACE | QUALITY_JUMPING, "powerhouse forward"},
                          {QUALITY_JUMPING, "powerful forward"},
                          {QUALITY_TECHNIQUE | QUALITY_PASSING, "creative forward"},
                          {QUALITY_DRIBBLING, "exciting forward"},
                          {QUALITY_TECHNIQUE, "skilful attacker"}};
const STYLE SCORING_MIDFIELDERS[] = {{QUALITY_BALL_WINNING | QUALITY_PASSING, "inspirational midfielder"},
                                     {0, "free-scoring midfielder"}};
const STYLE MIDFIELDERS[] = {{QUALITY_BALL_WINNING, "ball-winner"},
                             {QUALITY_OFF_THE_BALL | QUALITY_WORK_RATE | QUALITY_STAMINA, "dynamic midfielder"},
                             {QUALITY_WORK_RATE, "hard working midfielder"},
                             {QUALITY_RELIABLE, "reliable midfielder"},
                             {QUALITY_PACE, "pacey midfielder"}};
const STYLE CENTRE_BACKS[] = {{QUALITY_PACE, "pacey defender"}, {QUALITY_TECHNIQUE | QUALITY_PASSING, "cultured defender"}};
const STYLE FULL_BACKS[] = {{QUALITY_PACE, "pacey full-back"}, {QUALITY_DRIBBLING, "exciting full-back"}};

const char *find_style(const STAFF *person, uint16_t positions, uint32_t qualities)
{
    const uint32_t lot = qualities + uint32_t(person ? person->id : 0); // in place of chance, so that the words stay the same
    const auto first_of = [&](std::span<const STYLE> styles) {
        for (const STYLE &style : styles)
            if ((qualities & style.qualities) == style.qualities && (style.one_in == 1 || lot % style.one_in == 1))
                return style.words;
        return "";
    };
    if (qualities & QUALITY_FORWARD) return first_of(FORWARDS);
    if (positions & ROLE_MIDFIELDER) {
        if (qualities & QUALITY_GOALS) return first_of(SCORING_MIDFIELDERS);
        return qualities & QUALITY_PASSING && !(positions & WING_LANES) ? "playmaker" : first_of(MIDFIELDERS);
    }
    if (qualities & QUALITY_CENTRE_BACK) return first_of(CENTRE_BACKS);
    if (qualities & QUALITY_FULL_BACK) return first_of(FULL_BACKS);
    if (!person || qualities & QUALITY_GOALKEEPER) return "";
    if (person->age > 33 + person->id % 3) return "veteran";
    return lot % 3 == 0 && person->age < 18 + person->id % 3 && person->international_caps == 0 ? "rookie" : "";
}

} // namespace

WORD format_player_style_description(const STAFF *person, uint16_t positions, uint32_t qualities)
{
    const std::string_view words = find_style(person, positions, qualities);
    return words.empty() ? WORD() : WORD{translate(words), int8_t(get_translation_code(words, 0))};
}
