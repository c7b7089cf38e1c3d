// What a manager's answers to the press bring him: with the supporters, with the board, and with the press itself.
#include "game/media/answer_effects.h"

#include "engine/random.h"
#include "game/contract/contract_manager.h"
#include "game/database/attributes.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/manager/job_rules.h"
#include "game/manager/press_views.h"
#include "game/media/press_news.h"
#include "game/national/national_teams.h"
#include "game/people/player_stats.h"

#include <algorithm>
#include <optional>

LIKING liking_of_club(const STAFF *person, const CLUB *club)
{
    if (!person) return LIKING::NEITHER;
    return club_favours_staff(person, club)    ? LIKING::FAVOURED
           : club_dislikes_staff(person, club) ? LIKING::DISLIKED
                                               : LIKING::NEITHER;
}

LIKING liking_of_chairman(const STAFF *person, const CLUB *club)
{
    const STAFF *chairman = club->chairman;
    if (!person || !chairman) return LIKING::NEITHER;
    return staff_favours_staff(person, chairman)    ? LIKING::FAVOURED
           : staff_dislikes_staff(person, chairman) ? LIKING::DISLIKED
                                                    : LIKING::NEITHER;
}

double chairmans_weight(const CLUB *club, double without_one)
{
    return club->chairman ? 1 + (club->chairman->ambition - 10) * 0.05 : without_one;
}

double get_club_form(const CLUB *club)
{
    const LEAGUE *league = league_of(club);
    return league && league->stats ? league->stats->get_team_stat(club, TEAM_STAT::FORM) : 0;
}

int as_change(double change) { return int(std::clamp<double>(change, INT16_MIN, INT16_MAX)); }

namespace {

constexpr int WORTH_TELLING = 500, LARGE = 750;

/// A friend is forgiven much, a foe nothing; beyond a thousand points only a fifth counts.
int weigh(double change, LIKING liking)
{
    constexpr int FULLY = 1000;
    int weighed = as_change(0.75 * as_change(change));
    if (liking != LIKING::NEITHER) weighed = (weighed < 0) == (liking == LIKING::FAVOURED) ? weighed / 2 : weighed * 2;
    const int beyond = std::abs(weighed) - FULLY;
    if (beyond <= 0) return weighed;
    const int damped = FULLY + beyond / 5;
    return weighed < 0 ? -damped : damped;
}

ANSWER_REACTION_NEWS start_reaction(int who, const CLUB *club, const STAFF *person, int press_code, PRESS_ANSWER answer)
{
    ANSWER_REACTION_NEWS piece;
    piece.who = who;
    piece.code = press_code;
    piece.answer = answer;
    piece.variant = random(4);
    piece.club = ref(club);
    piece.manager = club->manager;
    if (person) piece.person = person;
    return piece;
}

int32_t told(LIKING liking)
{
    return liking == LIKING::FAVOURED   ? ANSWER_REACTION_NEWS::FAVOURS_HIM
           : liking == LIKING::DISLIKED ? ANSWER_REACTION_NEWS::DISLIKES_HIM
                                        : ANSWER_REACTION_NEWS::NEITHER;
}

uint32_t merits_of(const STAFF *person)
{
    if (!person || !person->player) return 0;
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract(person);
    const bool regular = contract && (contract->squad_status == STATUS_KEY || contract->squad_status == STATUS_FIRST_TEAM);
    uint32_t merits = 0;
    const auto note = [&](bool applies, ANSWER_REACTION_NEWS::MERIT merit) {
        if (applies) merits |= merit;
    };
    note(person->age > 25 && regular, ANSWER_REACTION_NEWS::REGULAR);
    note(player_stats->get_recent_form(person->player) > 5 * player_stats->get_mean_rating(), ANSWER_REACTION_NEWS::IN_FORM);
    note(person->loyalty > 14, ANSWER_REACTION_NEWS::LOYAL);
    note(person->professionalism > 14, ANSWER_REACTION_NEWS::PROFESSIONAL);
    note(game_date.days_between(person->club_joined) > 1500, ANSWER_REACTION_NEWS::LONG_SERVING);
    note(contract_manager->calculate_player_value(person) > 4'500'000, ANSWER_REACTION_NEWS::VALUABLE);
    note(person->player->current_ability > 140, ANSWER_REACTION_NEWS::ABLE);
    return merits;
}

} // namespace

void MEDIA::change_supporters_confidence(CLUB *club, STAFF *person, int press_code, int change, PRESS_ANSWER answer)
{
    CLUB_JOB_RECORD &job = manager_manager->get_job_record(club);
    const int moved = weigh(change + int(0.05 * (job.supporter_confidence - 5000)), liking_of_club(club->manager, club));
    job.supporter_confidence = as_confidence(job.supporter_confidence + moved);
    if (std::abs(moved) <= WORTH_TELLING) return;

    ANSWER_REACTION_NEWS piece = start_reaction(ANSWER_REACTION_NEWS::SUPPORTERS, club, person, press_code, answer);
    if (moved < 0) piece.level = moved < -LARGE ? ANSWER_REACTION_NEWS::ANGRY : ANSWER_REACTION_NEWS::UNHAPPY;
    else piece.level = moved > LARGE ? ANSWER_REACTION_NEWS::DELIGHTED : ANSWER_REACTION_NEWS::PLEASED;
    piece.liking = told(liking_of_club(person, club));
    piece.confidence = job.supporter_confidence;
    news->send(piece);
}

void MEDIA::change_board_confidence(CLUB *club, STAFF *person, int press_code, int change, PRESS_ANSWER answer, bool praised)
{
    constexpr int TRUSTED = 6250, DOUBTED = 4500;
    CLUB_JOB_RECORD &job = manager_manager->get_job_record(club);
    const int moved = weigh(change + (job.board_confidence - 6000) / 20, liking_of_chairman(club->manager, club));
    const int confidence = job.board_confidence = as_confidence(job.board_confidence + moved);
    if (std::abs(moved) <= WORTH_TELLING) return;

    ANSWER_REACTION_NEWS piece = start_reaction(ANSWER_REACTION_NEWS::BOARD, club, person, press_code, answer);
    if (moved < -LARGE && confidence < DOUBTED) piece.level = ANSWER_REACTION_NEWS::ANGRY;
    else if (moved < 0) piece.level = confidence > TRUSTED ? ANSWER_REACTION_NEWS::RELUCTANT : ANSWER_REACTION_NEWS::UNHAPPY;
    else piece.level = moved > LARGE && confidence > TRUSTED ? ANSWER_REACTION_NEWS::DELIGHTED : ANSWER_REACTION_NEWS::PLEASED;
    piece.liking = told(liking_of_chairman(person, club));
    piece.chairman = club->chairman;
    piece.confidence = confidence;
    piece.praised = praised;
    piece.expectation = praised ? job.expectation : 0;
    piece.merits = merits_of(person);
    news->send(piece);
}

// ---- Stories about players

namespace {

bool can_be_judged(const CLUB *club)
{
    return club && club->manager && club->manager->non_player &&
           (is_national_team(club) || (league_of(club) && league_of(club)->stats));
}

/// What a man's liking adds to a confidence, without a word in the news.
struct QUIET_CHANGE {
    int favoured, disliked;
    int for_liking(LIKING liking) const
    {
        return liking == LIKING::FAVOURED ? favoured : liking == LIKING::DISLIKED ? disliked : 0;
    }
};

struct RUMOUR_ANSWER {
    QUIET_CHANGE supporters, board, boards_of_chairman;
};
constexpr RUMOUR_ANSWER DENIED_RUMOUR = {{200, -100}, {100, -100}, {250, -250}},
                        CONFIRMED_RUMOUR = {{-500, 500}, {-200, 200}, {-500, 200}};

void take_against_manager(STAFF *player, const STAFF *manager) { set_staff_disliked_staff(player, manager, true); }

void lose_loyalty(STAFF *player)
{
    if (player->loyalty > 1 && random(player->loyalty) == 0) player->loyalty--;
}

/// He may be leaving, and the manager has confirmed it, denied it or said nothing.
class RUMOUR
{
public:
    RUMOUR(STAFF *about, CLUB *his_club, PRESS_ANSWER managers_answer) : player(about), club(his_club), answer(managers_answer) {}

    void spread()
    {
        if (answer == NO_COMMENT) adjust_player_morale(player, differ(8), true);
        else {
            const RUMOUR_ANSWER &effect = answer == BACKS_HIM ? DENIED_RUMOUR : CONFIRMED_RUMOUR;
            CLUB_JOB_RECORD &job = manager_manager->get_job_record(club);
            const LIKING liking = liking_of_club(player, club);
            job.supporter_confidence = as_confidence(job.supporter_confidence + effect.supporters.for_liking(liking));
            job.board_confidence = as_confidence(job.board_confidence + effect.board.for_liking(liking) +
                                                 effect.boards_of_chairman.for_liking(liking_of_chairman(player, club)));
            STAFF_CONTRACT *contract = contract_manager->get_staff_contract(player);
            const bool content = contract->get_unhappiness_level() == 0;
            if (answer == CRITICISES_HIM) hear_it_confirmed(content);
            else hear_it_denied(content, *contract);
        }
        for (STAFF *member : copy_club_squad(club))
            if (member && member != player && member->player && !is_human_staff(member))
                adjust_player_morale(member, step_of(member), true);
    }

private:
    static int differ(int range)
    {
        const int up = random(range);
        return up - random(range);
    }
    void hear_it_confirmed(bool content)
    {
        adjust_player_morale(player, content ? -10 : 10, true);
        if (!content) return;
        const int loyalty = random(player->loyalty);
        if (loyalty >= random(25)) return;
        lose_loyalty(player);
        take_against_manager(player, club->manager);
    }
    void hear_it_denied(bool content, STAFF_CONTRACT &contract)
    {
        adjust_player_morale(player, content ? 10 : -10, true);
        if (content) return;
        const int loyalty = random(player->loyalty);
        if (loyalty < random(25)) lose_loyalty(player);
        take_against_manager(player, club->manager);
        contract.add_unhappiness_reason(UNHAPPY_WITH_PRESS_REMARKS);
        if (random(player->pressure) == 0) contract.add_unhappiness_reason(UNHAPPY_WITH_MANAGER);
    }
    int step_of(const STAFF *member) const
    {
        if (answer == NO_COMMENT) return differ(5);
        const bool friendly = staff_favours_staff(player, member), hostile = staff_dislikes_staff(player, member);
        if (answer == BACKS_HIM) return friendly ? 10 : hostile ? -5 : differ(5);
        if (friendly) return member->professionalism / 2 - 15;
        if (hostile) return 10;
        const int ambition = random(member->ambition);
        if (ambition <= random(20)) return 0;
        const int manners = random(member->professionalism);
        return manners < random(20) ? -5 : 0;
    }

    STAFF *player;
    CLUB *club;
    PRESS_ANSWER answer;
};

} // namespace

void MEDIA::respond_to_player_story(STAFF *player, CLUB *club, int press_code, PRESS_ANSWER answer)
{
    if (answer == NO_ANSWER_YET || !player || !can_be_judged(club) || !contract_manager->get_staff_contract(player)) return;
    if (press_code == MAY_BE_LEAVING) {
        RUMOUR(player, club, answer).spread();
        return;
    }
    SQUAD_REACTION squad(*this, club, press_code, answer);
    if (press_code != INSULTED_FANS) {
        static constexpr uint32_t HEARD_IN[] = {0, DEFENCE_OF_PLAYER, CRITICISM_OF_PLAYER, LEAVES_SQUAD_DIVIDED};
        squad.apply(JUDGED_BY_HIS_FOOTBALL | HEARD_IN[answer], 0, player);
        return;
    }

    const LIKING by_club = liking_of_club(player, club), by_chairman = liking_of_chairman(player, club);
    const double weight = chairmans_weight(club, 0.5);
    if (answer == BACKS_HIM) {
        const int supporters = by_club == LIKING::FAVOURED ? 500 : by_club == LIKING::DISLIKED ? -1500 : -500;
        const double chairman = by_chairman == LIKING::FAVOURED ? 1000 : by_chairman == LIKING::DISLIKED ? -1000 : 0;
        change_supporters_confidence(club, player, press_code, supporters, answer);
        change_board_confidence(club, player, press_code, as_change(weight * chairman - 2000), answer);
        squad.apply(DEFENCE_OF_PLAYER, 0, player);
    } else if (answer == CRITICISES_HIM) {
        if (by_club == LIKING::DISLIKED) change_supporters_confidence(club, player, press_code, 3000, answer);
        if (by_chairman == LIKING::DISLIKED) change_board_confidence(club, player, press_code, as_change(weight * 3000), answer);
        squad.apply(CRITICISM_OF_PLAYER, 0, player);
    }
}

// ---- Stories about clubs

namespace {

/// What an answer changes. Whom it leaves cold has no change at all.
struct EFFECT {
    std::optional<double> supporters = {}, board = {};
    double press = 0;
    uint32_t heard = 0; ///< HEARD bits; 0: the squad does not care
    bool praised = false;
};

/// A manager speaks about his club.
class CLUB_ANSWER
{
public:
    CLUB_ANSWER(const CLUB *his_club, int press_code)
        : club(his_club), code(press_code), job(manager_manager->get_job_record(his_club)), row(league_row_of(his_club)),
          form(get_club_form(his_club)), merit(as_change(67 * form)), weight(chairmans_weight(his_club, 0.25))
    {
    }

    EFFECT effect_of(PRESS_ANSWER answer);

private:
    bool aims_at(int expectations) const { return job.expectation & expectations; }
    void replace_aim(int old_aims, int new_aim) { job.expectation = int16_t((job.expectation & ~old_aims) | new_aim); }
    bool is_early() const { return row && row->played < 25; }
    /// The better the form, the likelier.
    bool dares(double confidence, int range) const { return confidence > random(range); }
    EFFECT even(double change, double press, uint32_t heard) const { return {change, weight * change, press, heard}; }

    EFFECT on_complaints(PRESS_ANSWER answer);
    EFFECT on_struggle(PRESS_ANSWER answer);
    EFFECT on_being_written_off(PRESS_ANSWER answer);
    EFFECT on_silverware(PRESS_ANSWER answer) const;
    EFFECT on_boredom(PRESS_ANSWER answer);
    EFFECT on_being_tipped(PRESS_ANSWER answer);
    bool promise_more();
    /// The more was promised, the heavier the answer weighs.
    double weigh_promises(double to_struggle, double to_stay_up, double a_good_place) const
    {
        if (aims_at(EXPECT_RELEGATION_FIGHT)) return to_struggle;
        if (aims_at(EXPECT_TO_STAY_UP)) return to_stay_up;
        if (aims_at(EXPECT_EUROPEAN_PLACE | EXPECT_PLAYOFF_PLACE)) return a_good_place;
        return aims_at(EXPECT_TITLE | EXPECT_PROMOTION) ? 3 : 1;
    }

    const CLUB *club;
    int code;
    CLUB_JOB_RECORD &job;
    const TEAM_STATS *row;
    double form, merit, weight;
};

EFFECT CLUB_ANSWER::on_complaints(PRESS_ANSWER answer)
{
    constexpr int AMBITIOUS = EXPECT_EUROPEAN_PLACE | EXPECT_TITLE | EXPECT_PROMOTION | EXPECT_PLAYOFF_PLACE | HOPE_FOR_EUROPE |
                              EXPECT_CONTINENTAL_GLORY;
    const bool ambitious = aims_at(AMBITIOUS), modest = aims_at(EXPECT_TO_STAY_UP | EXPECT_RELEGATION_FIGHT);
    if (answer == BACKS_HIM)
        return even(merit * (ambitious ? 1.5 : modest ? 0.65 : 1), -1.5 * merit, PLEASES_SQUAD | UNSETTLES_SQUAD);
    if (answer == CRITICISES_HIM) {
        const double blame = merit * (ambitious ? 0.5 : 1);
        return {-blame, random(int(-weight * blame)), merit + 100, LETS_SQUAD_DOWN};
    }
    if (form < 0 && ambitious) return even(merit * 0.65, 0, LEAVES_SQUAD_DIVIDED | UNSETTLES_SQUAD);
    const int up = random(20);
    return {form * (up - random(20)), {}, 0, LEAVES_SQUAD_DIVIDED | UNSETTLES_SQUAD};
}

/// The confession that the press was right.
EFFECT confess(double merit, double burden, double weight, double press_share)
{
    const double admission = -merit - 1000, change = admission * burden;
    return {std::min(change, 0.0), std::min(weight * change, 0.0), std::min(admission * press_share, 0.0), OWNS_UP_TO_FAILURE};
}

EFFECT CLUB_ANSWER::on_struggle(PRESS_ANSWER answer)
{
    constexpr int MOST = 500;
    const double burden = weigh_promises(0.5, 0.75, 1.5);
    if (answer == CRITICISES_HIM) return confess(merit, burden, weight, 0.5);
    if (answer == NO_COMMENT)
        return dares(form + 5, 100) ? confess(merit, burden, weight, 1) : EFFECT{.heard = LEAVES_SQUAD_DIVIDED};
    const double defiance = std::min(-merit / burden, double(MOST));
    const double change = code == TIPPED_TO_ESCAPE ? std::min(merit / burden, double(MOST)) : defiance;
    EFFECT effect = even(change, defiance, SPEAKS_UP_FOR_SQUAD | UNSETTLES_SQUAD);
    if (dares(form + 5, 100) && is_early() && aims_at(EXPECT_RELEGATION_FIGHT)) {
        replace_aim(EXPECT_RELEGATION_FIGHT, EXPECT_TO_STAY_UP);
        *effect.board += 250;
        effect.praised = true;
    }
    return effect;
}

/// Early in a season that goes well he may set the club a higher aim.
bool CLUB_ANSWER::promise_more()
{
    if (!is_early()) return false;
    const auto raise = [&](int from, int to) {
        if (!dares(form + 5, 100) || !aims_at(from)) return false;
        replace_aim(from, to);
        return true;
    };
    if (raise(EXPECT_PLAYOFF_PLACE, EXPECT_PROMOTION) || raise(EXPECT_EUROPEAN_PLACE, EXPECT_TITLE)) return true;
    const LEAGUE &division = *league_of(club);
    const bool has_division_above = division.link_above != nullptr;
    if (has_division_above && DIVISION_PLACES(division).playoff && raise(EXPECT_TOP_HALF, EXPECT_PLAYOFF_PLACE)) return true;
    return !has_division_above && raise(EXPECT_TOP_HALF, EXPECT_EUROPEAN_PLACE);
}

EFFECT CLUB_ANSWER::on_being_written_off(PRESS_ANSWER answer)
{
    constexpr double MOST = 500;
    const double burden = weigh_promises(0.1, 0.2, 1.75);
    if (answer == CRITICISES_HIM) return confess(merit, burden, weight, 0.5);
    if (answer == NO_COMMENT)
        return random(-100) > form - 5 ? confess(merit, burden, weight, 1) : EFFECT{.heard = LEAVES_SQUAD_DIVIDED};
    const double change = std::min(-merit / burden, MOST);
    EFFECT effect = even(change, change, SPEAKS_UP_FOR_SQUAD | UNSETTLES_SQUAD);
    if (promise_more()) {
        *effect.board += 250;
        effect.praised = true;
    }
    return effect;
}

EFFECT CLUB_ANSWER::on_silverware(PRESS_ANSWER answer) const
{
    const double burden = aims_at(EXPECT_TITLE | EXPECT_PROMOTION) ? 1.5 : 1;
    if (answer == BACKS_HIM) return even(500 / burden, 500 / burden, SPEAKS_UP_FOR_SQUAD | UNSETTLES_SQUAD);
    if (answer == CRITICISES_HIM) return even(-500 * burden, -250 * burden, OWNS_UP_TO_FAILURE);
    return {.heard = LEAVES_SQUAD_DIVIDED};
}

/// A modest club may build for the future, and a good start lets it aim higher.
EFFECT CLUB_ANSWER::on_boredom(PRESS_ANSWER answer)
{
    const bool fights_relegation = aims_at(EXPECT_RELEGATION_FIGHT), stays_up = aims_at(EXPECT_TO_STAY_UP);
    const bool hopeful = aims_at(EXPECT_EUROPEAN_PLACE | EXPECT_PLAYOFF_PLACE),
               demanding = aims_at(EXPECT_TITLE | EXPECT_PROMOTION);
    const double press = std::min(-30 * form, 0.0);
    if (answer == NO_COMMENT) return {.heard = LEAVES_SQUAD_DIVIDED};
    if (answer == CRITICISES_HIM) {
        if (fights_relegation) return {.heard = LEAVES_SQUAD_DIVIDED};
        if (stays_up) return {.press = press, .heard = LEAVES_SQUAD_DIVIDED};
        if (!hopeful && !demanding) return {.heard = OWNS_UP_TO_FAILURE};
        const double change = std::min(hopeful ? -500 - 30 * form : -1500 - 40 * form, 0.0);
        return {change, change, 0, OWNS_UP_TO_FAILURE};
    }
    constexpr uint32_t HEARD_IN_IT = SPEAKS_UP_FOR_SQUAD | UNSETTLES_SQUAD;
    if (fights_relegation || stays_up) {
        const double by_form = (fights_relegation ? 20 : 30) * form;
        EFFECT effect{by_form + 200, by_form + 200, press, HEARD_IN_IT};
        if (dares(form + 5, 100) && is_early()) {
            replace_aim(fights_relegation ? EXPECT_RELEGATION_FIGHT : EXPECT_TO_STAY_UP,
                        fights_relegation ? EXPECT_TO_STAY_UP : EXPECT_TOP_HALF);
            effect.board = by_form + 400;
        }
        return effect;
    }
    if (!hopeful && !demanding) return {.heard = HEARD_IN_IT};
    const double change = 20 * form - (hopeful ? 0 : 150);
    return {change, change, change, HEARD_IN_IT};
}

/// The press sees a club at the top. Whoever has promised as much already is judged by more.
struct TIP {
    int code;
    int first_aim;
    double first_burden;
    int second_aim;
    double second_burden;
    int nerve; ///< the range that his form must beat before he promises it himself
    int bonus; ///< with the board, when he does
    int promised, given_up;
    uint32_t heard;
};
constexpr int LESSER_AIMS = EXPECT_TO_STAY_UP | EXPECT_RELEGATION_FIGHT | EXPECT_TOP_HALF,
              BELOW_TITLE = LESSER_AIMS | EXPECT_EUROPEAN_PLACE;
constexpr uint32_t STIRRING = SPEAKS_UP_FOR_SQUAD | UNSETTLES_SQUAD;
constexpr TIP TIPS[] = {
    {SPENDING_SPREE, EXPECT_TITLE, 1.5, EXPECT_EUROPEAN_PLACE, 1.1, 100, 500, EXPECT_TITLE, BELOW_TITLE, SPEAKS_UP_FOR_SQUAD},
    {TITLE_FOR_AN_OUTSIDER, EXPECT_TITLE, 1.5, EXPECT_EUROPEAN_PLACE, 1.1, 100, 500, EXPECT_TITLE, BELOW_TITLE,
     SPEAKS_UP_FOR_SQUAD},
    {TITLE_FOR_A_CHALLENGER, EXPECT_TITLE, 1.5, EXPECT_EUROPEAN_PLACE, 1.1, 100, 500, EXPECT_TITLE, BELOW_TITLE,
     SPEAKS_UP_FOR_SQUAD},
    {CONTINENT_WITHIN_REACH, EXPECT_CONTINENTAL_GLORY, 1.5, 0, 1, 100, 500, EXPECT_CONTINENTAL_GLORY, 0, STIRRING},
    {TITLE_FAVOURITES, EXPECT_TITLE, 1.75, EXPECT_EUROPEAN_PLACE, 1.3, 20, 200, EXPECT_TITLE, BELOW_TITLE, STIRRING},
    {TITLE_FOR_THE_LEADERS, EXPECT_TITLE, 1.75, EXPECT_EUROPEAN_PLACE, 1.3, 20, 200, EXPECT_TITLE, BELOW_TITLE, STIRRING},
    {TIPPED_FOR_PROMOTION, EXPECT_PROMOTION, 1.5, EXPECT_PLAYOFF_PLACE, 1.1, 100, 500, EXPECT_PROMOTION,
     LESSER_AIMS | EXPECT_PLAYOFF_PLACE, STIRRING},
};

EFFECT CLUB_ANSWER::on_being_tipped(PRESS_ANSWER answer)
{
    const auto tip = std::ranges::find(TIPS, code, &TIP::code);
    if (tip == std::end(TIPS)) return {};
    const double change = merit * (aims_at(tip->first_aim)    ? tip->first_burden
                                   : aims_at(tip->second_aim) ? tip->second_burden
                                                              : 1);
    if (answer == CRITICISES_HIM)
        return {std::min(-change, 0.0), std::min(-weight * change, 0.0), std::min(-0.25 * merit, 0.0), OWNS_UP_TO_FAILURE};
    if (answer == NO_COMMENT)
        return random(-100) > form - 5 ? even(change, 0, LEAVES_SQUAD_DIVIDED) : EFFECT{.heard = LEAVES_SQUAD_DIVIDED};
    EFFECT effect = even(change, 0.25 * merit, tip->heard);
    if (dares(form, tip->nerve) && (is_early() || code == CONTINENT_WITHIN_REACH)) {
        replace_aim(tip->given_up, tip->promised);
        *effect.board += tip->bonus;
        effect.praised = true;
    }
    return effect;
}

EFFECT CLUB_ANSWER::effect_of(PRESS_ANSWER answer)
{
    switch (code) {
    case SUPPORTERS_COMPLAIN:
    case SUPPORTERS_LOSE_PATIENCE: return on_complaints(answer);
    case TIPPED_FOR_THE_DROP:
    case TIPPED_TO_ESCAPE: return on_struggle(answer);
    case PROMOTION_WRITTEN_OFF:
    case TITLE_WRITTEN_OFF: return on_being_written_off(answer);
    case SILVERWARE_WRITTEN_OFF: return on_silverware(answer);
    case CALLED_BORING: return on_boredom(answer);
    case NATION_WRITTEN_OFF:
    case NATION_TIPPED:
        if (answer == NO_COMMENT) return {};
        return {.supporters = random(answer == BACKS_HIM ? 200 : -200)};
    default: return on_being_tipped(answer);
    }
}

/// The striker gets no chances: is it his fault or that of his team mates? Those who like him know the answer.
struct BLAME {
    int change;
    uint32_t heard;
};
constexpr BLAME BLAMES[] = {
    {0, 0}, {1000, BLAMES_HIS_TEAM_MATES | DEFENCE_OF_PLAYER}, {-1000, CRITICISM_OF_PLAYER}, {-200, LEAVES_SQUAD_DIVIDED}};

} // namespace

void MEDIA::respond_to_club_story(CLUB *club, int press_code, PRESS_ANSWER answer, STAFF *person)
{
    if (answer == NO_ANSWER_YET || !can_be_judged(club)) return;
    SQUAD_REACTION squad(*this, club, press_code, answer);
    if (press_code == STARVED_OF_CHANCES) {
        const BLAME &blame = BLAMES[answer];
        const auto change = [&](LIKING liking) { return liking == LIKING::FAVOURED ? blame.change : -blame.change; };
        const LIKING by_club = liking_of_club(person, club), by_chairman = liking_of_chairman(person, club);
        if (by_club != LIKING::NEITHER) change_supporters_confidence(club, person, press_code, change(by_club), answer);
        if (by_chairman != LIKING::NEITHER)
            change_board_confidence(club, person, press_code, as_change(chairmans_weight(club, 0.25) * change(by_chairman)),
                                    answer);
        squad.apply(blame.heard, 0, person);
        return;
    }
    const EFFECT effect = CLUB_ANSWER(club, press_code).effect_of(answer);
    if (effect.supporters) change_supporters_confidence(club, nullptr, press_code, as_change(*effect.supporters), answer);
    if (effect.board) change_board_confidence(club, nullptr, press_code, as_change(*effect.board), answer, effect.praised);
    if (effect.heard) squad.apply(effect.heard, effect.press);
}
