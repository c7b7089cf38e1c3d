// An answer to the press changes the confidence of the supporters and the board. After a large change they comment on it.
#include "game/media/answer_effects.h"

#include "engine/random.h"
#include "game/contract/contract_manager.h"
#include "game/database/clubs.h"
#include "game/database/game_state.h"
#include "game/database/likes.h"
#include "game/manager/job_rules.h"
#include "game/media/press_news.h"
#include "game/national/national_teams.h"
#include "game/people/player_stats.h"

#include <algorithm>

LIKING liking_of_club(const STAFF *person, const CLUB *club)
{
    if (!person) return LIKING::NEITHER;
    if (club_favours_staff(person, club)) return LIKING::FAVOURED;
    return club_dislikes_staff(person, club) ? LIKING::DISLIKED : LIKING::NEITHER;
}

LIKING liking_of_chairman(const STAFF *person, const CLUB *club)
{
    const STAFF *chairman = club->chairman;
    if (!person || !chairman) return LIKING::NEITHER;
    if (staff_favours_staff(person, chairman)) return LIKING::FAVOURED;
    return staff_dislikes_staff(person, chairman) ? LIKING::DISLIKED : LIKING::NEITHER;
}

double influence_of_ambition(const CLUB *club, double without_one)
{
    return club->chairman ? 1 + (club->chairman->ambition - 10) * 0.05 : without_one;
}

double get_club_form(const CLUB *club)
{
    const LEAGUE *league = league_of(club);
    return league && league->stats ? league->stats->get_team_stat(club, TEAM_STAT::FORM) : 0;
}

bool has_manager_and_table(const CLUB *club)
{
    return club && club->manager && club->manager->non_player &&
           (is_national_team(club) || (league_of(club) && league_of(club)->stats));
}

int as_change(double change) { return int(std::clamp<double>(change, INT16_MIN, INT16_MAX)); }

namespace {

constexpr int WORTH_TELLING = 500, LARGE = 750;

/// Weighs a change of confidence, of which three quarters count. A favoured person loses only half as much and gains twice as much,
/// a disliked one the reverse. Of what exceeds 1000 points only a fifth counts.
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

ANSWER_REACTION_NEWS start_reaction(int who, const CLUB *club, const STAFF *person, PRESS_CODE press_code, PRESS_ANSWER answer)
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
    return by_liking(liking, ANSWER_REACTION_NEWS::FAVOURS_HIM, ANSWER_REACTION_NEWS::DISLIKES_HIM,
                     ANSWER_REACTION_NEWS::NEITHER);
}

/// Returns the person's merits as bits of ANSWER_REACTION_NEWS::MERIT. Qualities go up to 20, ability to 200.
uint32_t merits_of(const STAFF *person)
{
    if (!person || !person->player) return 0;
    const STAFF_CONTRACT *contract = contract_manager->get_staff_contract(person);
    const bool regular = contract && contract->is_regular();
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

void MEDIA::change_supporters_confidence(CLUB *club, STAFF *person, PRESS_CODE press_code, int change, PRESS_ANSWER answer)
{
    CLUB_JOB_RECORD &job = manager_manager->get_job_record(club);
    // Those who trust the manager take the same answer better than those who don't. The board does so too.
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

void MEDIA::change_board_confidence(CLUB *club, STAFF *person, PRESS_CODE press_code, int change, PRESS_ANSWER answer,
                                    bool praised)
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
