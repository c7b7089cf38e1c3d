// The effects of a manager's answers to stories about a player.
#include "engine/random.h"
#include "game/contract/contract_manager.h"
#include "game/database/attributes.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/jobs.h"
#include "game/database/likes.h"
#include "game/manager/job_rules.h"
#include "game/media/answer_effects.h"

namespace {

/// A change of confidence that is not reported in the news. It depends on whether the player is favoured or disliked.
struct QUIET_CHANGE {
    int favoured, disliked;
    int for_liking(LIKING liking) const { return by_liking(liking, favoured, disliked); }
};

/// `board` depends on whether the club likes the player, `boards_of_chairman` on whether its chairman does. The game's rule: if the
/// player's departure is confirmed, a chairman who dislikes him is less pleased than one who favours him is angry.
struct RUMOUR_ANSWER {
    QUIET_CHANGE supporters, board, boards_of_chairman;
};
constexpr RUMOUR_ANSWER DENIED_RUMOUR = {{200, -100}, {100, -100}, {250, -250}},
                        CONFIRMED_RUMOUR = {{-500, 500}, {-200, 200}, {-500, 200}};

void take_against_manager(STAFF *player, const STAFF *manager) { set_staff_disliked_staff(player, manager, REPLACE_ONE); }

void lose_loyalty(STAFF *player)
{
    if (player->loyalty > 1 && random(player->loyalty) == 0) player->loyalty--;
}

/// The player may be leaving, and the manager has confirmed it, denied it or said nothing.
class RUMOUR
{
public:
    RUMOUR(STAFF *about, CLUB *his_club, PRESS_ANSWER managers_answer) : player(about), club(his_club), answer(managers_answer) {}

    void spread()
    {
        if (answer == NO_COMMENT) adjust_player_morale(player, differ(8), NO_RISE_WHILE_UNHAPPY);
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
                adjust_player_morale(member, step_of(member), NO_RISE_WHILE_UNHAPPY);
    }

private:
    /// A random change up or down, usually a small one.
    static int differ(int range)
    {
        const int up = random(range);
        return up - random(range);
    }
    /// A content player is hurt to hear that he may go. The morale of an unhappy one can only rise while he is out on loan: see
    /// NO_RISE_WHILE_UNHAPPY.
    void hear_it_confirmed(bool content)
    {
        adjust_player_morale(player, content ? -10 : 10, NO_RISE_WHILE_UNHAPPY);
        if (!content) return;
        const int loyalty = random(player->loyalty);
        if (loyalty >= random(25)) return;
        lose_loyalty(player);
        take_against_manager(player, club->manager);
    }
    /// A content player is glad that he stays. An unhappy one blames the manager who keeps him.
    void hear_it_denied(bool content, STAFF_CONTRACT &contract)
    {
        adjust_player_morale(player, content ? 10 : -10, NO_RISE_WHILE_UNHAPPY);
        if (content) return;
        const int loyalty = random(player->loyalty);
        if (loyalty < random(25)) lose_loyalty(player);
        take_against_manager(player, club->manager);
        contract.add_unhappiness_reason(UNHAPPY_WITH_PRESS_REMARKS);
        if (random(player->pressure) == 0) contract.add_unhappiness_reason(UNHAPPY_WITH_MANAGER);
    }
    /// The change of a team-mate's morale. His friends want the player to stay, those who dislike him want him to go.
    int step_of(const STAFF *member) const
    {
        if (answer == NO_COMMENT) return differ(5);
        const bool friendly = staff_favours_staff(player, member), hostile = staff_dislikes_staff(player, member);
        if (answer == BACKS_HIM) {
            if (friendly) return 10;
            return hostile ? -5 : differ(5);
        }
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

void MEDIA::respond_to_player_story(STAFF *player, CLUB *club, PRESS_CODE press_code, PRESS_ANSWER answer)
{
    if (answer == NO_ANSWER_YET || !player || !has_manager_and_table(club) || !contract_manager->get_staff_contract(player))
        return;
    if (press_code == MAY_BE_LEAVING) {
        RUMOUR(player, club, answer).spread();
        return;
    }
    if (press_code != INSULTED_FANS) {
        // Indexed by PRESS_ANSWER.
        static constexpr uint32_t HEARD_IN[] = {0, DEFENCE_OF_PLAYER, CRITICISM_OF_PLAYER, LEAVES_SQUAD_DIVIDED};
        apply_squad_reaction(club, press_code, answer, JUDGED_BY_HIS_FOOTBALL | HEARD_IN[answer], player);
        return;
    }

    // To defend a player who has insulted the fans costs the board's trust, and the supporters' too unless he is their favourite.
    // To criticise him pleases only those who dislike him.
    const LIKING by_club = liking_of_club(player, club), by_chairman = liking_of_chairman(player, club);
    const double weight = influence_of_ambition(club, 0.5);
    if (answer == BACKS_HIM) {
        const int supporters = by_liking(by_club, 500, -1500, -500);
        const double chairman = by_liking(by_chairman, 1000, -1000);
        change_supporters_confidence(club, player, press_code, supporters, answer);
        change_board_confidence(club, player, press_code, as_change(weight * chairman - 2000), answer);
        apply_squad_reaction(club, press_code, answer, DEFENCE_OF_PLAYER, player);
    } else if (answer == CRITICISES_HIM) {
        if (by_club == LIKING::DISLIKED) change_supporters_confidence(club, player, press_code, 3000, answer);
        if (by_chairman == LIKING::DISLIKED) change_board_confidence(club, player, press_code, as_change(weight * 3000), answer);
        apply_squad_reaction(club, press_code, answer, CRITICISM_OF_PLAYER, player);
    }
}
