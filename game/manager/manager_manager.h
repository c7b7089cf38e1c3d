// Boards and managers: what a board or an association expects, what it thinks of its manager, who goes and who follows him.
//
// A "club" may be a national side; its board is then the association. Beside the rules, which stand in this folder, a file a
// subject, stand what managers may ask for (board_requests.h), what boards say (board_texts.h), and the news (*_news.h).
#pragma once

#include "game/manager/club_job_record.h"

#include <vector>

class SAVED_GAME;
class SECTION;
struct FIXTURE;
struct MATCH_STATS_RECORD;
struct TRANSFER_OFFER;

enum DEPARTURE_KIND : uint8_t { MANAGER_SACKED = 1, MANAGER_RESIGNED = 2, MANAGER_LEAVES_SILENTLY = 3 };
/// What the board says when it parts with its manager.
enum DEPARTURE_REASON : uint8_t {
    NO_STATED_REASON = 0,
    BAD_RESULTS = 2,
    BAD_FINANCES = 4,
    SUPPORTERS_PRESSURE = 8,
    BAD_DEALINGS = 16, ///< in the transfer market
    FEAR_OF_RELEGATION = 20,
    TIME_FOR_A_CHANGE = 32,
    POOR_LEAGUE_POSITION = 64,
    POOR_STAFF_RELATIONS = 65,
    EXPENSIVE_FAILURE = 72, ///< he has spent a lot and won little
};
/// How the board's confidence stands when its manager has gone.
enum BOARD_AFTER_DEPARTURE { BOARD_IS_IMPATIENT, BOARD_KEEPS_ITS_TRUST };

/// A manager who has been dismissed or gives up, until the evening of the next day's round.
struct [[gnu::packed]] DEPARTURE {
    DEPARTURE_KIND kind = MANAGER_SACKED;
    DEPARTURE_REASON reason = NO_STATED_REASON;
    ref<CLUB> club;
    bool sound() const;
};
static_assert(sizeof(DEPARTURE) == 6);

/// A free post and who is to get it. A club has at most one.
struct [[gnu::packed]] JOB_VACANCY {
    bool rumour_pending = false, rumour_sent = false;
    ref<STAFF> rumoured_person, candidate;
    ref<CLUB> club;
    int32_t score = 0; ///< what a human who applies must beat
    DATE appointment_date, rumour_date;
    bool sound() const;
};
static_assert(sizeof(JOB_VACANCY) == 34);

/// The league matches that a club has just played.
enum RUN_KIND { WINNING_RUN = 1, UNBEATEN_RUN, LOSING_RUN, WINLESS_RUN, NO_RUN };
struct LEAGUE_RUN {
    RUN_KIND kind = NO_RUN;
    int length = 0;
};

/// What a board has against a deal.
enum BOARD_OBJECTION { SQUAD_TOO_SMALL = 0x200, WRONG_PRICE = 0x800, FAILED_MEDICAL = 0x2000 };
enum DEAL_SIDE { AS_SELLER, AS_BUYER };

class MANAGER_MANAGER
{
public:
    explicit MANAGER_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Every evening: the weekly judgement, the departures, the appointments that are due.
    void process_day();
    /// His record is about to be somebody else's.
    void forget_person(const STAFF *person);

    // ---- What a club thinks of its manager

    CLUB_JOB_RECORD &get_job_record(const CLUB *club) { return records[size_t(club->id)]; }
    const CLUB_JOB_RECORD &get_job_record(const CLUB *club) const { return records[size_t(club->id)]; }
    /// Writes one value into all four confidences.
    void set_confidences(const CLUB *club, int value);
    /// 0 worst .. 6 best: how safe his job is, and how the results have been since the last review.
    int job_security_band(const CLUB *club) const;
    int results_trend_band(const CLUB *club) const;
    LEAGUE_RUN current_run_category(const CLUB *club) const;
    /// The supporters have lost faith and the bank balance is negative.
    bool is_club_in_crisis(const CLUB *club) const;

    // ---- When it judges him

    /// Sets the aims of a season, or of a national side's next competition, and tells him.
    void review_manager_job(CLUB *club);
    /// After every match.
    void process_match_result(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// The association judges its manager by how far the side has come.
    void update_national_manager_security(const NATION *nation, const COMP_RECORD *comp);
    /// May put his departure on the list, give him a reprieve or pass a vote.
    void consider_sacking(CLUB *club);
    DEPARTURE_REASON departure_reason(const CLUB *club) const;
    /// The board parts with him: he goes the next evening.
    void decide_dismissal(const CLUB *club, DEPARTURE_REASON reason);

    // ---- Vacancies, and who could fill them

    /// Looks for a successor and dates his appointment. It takes the place of an older entry of the club.
    void add_job_vacancy(CLUB *club, const STAFF *excluded = nullptr);
    const std::vector<JOB_VACANCY> &get_vacancies() const { return vacancies; }
    /// None when the club is not looking for a manager.
    const JOB_VACANCY *find_vacancy(const CLUB *club) const;
    /// The human hears at once that his application has arrived, or that he is not forgiven.
    void apply_for_job(CLUB *club, STAFF *human);
    bool is_pending_candidate(const STAFF *person) const;
    /// How good he would be in this job, on the scale of reputations; -10000 when he can't do it. No judge: the chairman.
    int rate_candidate(const STAFF *person, const CLUB *club, const STAFF *judge, JOB job) const;
    /// `least`: how willing he must be to come (SHORTLIST_MANAGER::evaluate_staff_for_club).
    bool is_suitable_candidate(const STAFF *person, const CLUB *club, double least) const;
    /// Of the people who could succeed him.
    int best_available_score(const CLUB *club, const STAFF *excluded) const;

    // ---- The change of jobs

    /// He leaves his old post and takes the vacant one, with a contract when it is a club's.
    void appoint_manager(CLUB *club, STAFF *person);
    /// The vacancy is the caller's to open.
    void remove_manager_from_club(CLUB *club, DEPARTURE_KIND kind, DEPARTURE_REASON reason = NO_STATED_REASON,
                                  BOARD_AFTER_DEPARTURE board = BOARD_IS_IMPATIENT);
    /// He leaves the squad, and the club too unless he has a second job there.
    void stop_playing_for_club(STAFF *person, CLUB *club);
    /// He gives up his job beside the pitch, and the club too unless he plays for it.
    void leave_staff_role(STAFF *person, CLUB *club);
    /// The club starts afresh with the manager who has just been installed.
    void settle_new_manager(CLUB *club);

    // ---- Deals. The player is still at his old club when they are judged.

    /// What the board has against a deal, or against tearing up a contract: BOARD_OBJECTION bits. It trusts him less for each.
    int rate_player_sale(const STAFF *player, const CLUB *club, int32_t fee, DEAL_SIDE side);
    int rate_contract_release(const STAFF *player, const CLUB *club);
    /// What boards and supporters make of a move, or of a release.
    void apply_transfer_reactions(const TRANSFER_OFFER &offer);
    void apply_player_departure(const STAFF *player, const CLUB *club);

private:
    void initialise_new_game();
    void begin_month();
    void fix_missing_jobs();
    void weekly_review();
    void set_national_aim(const CLUB *side);
    void queue_departure(const CLUB *club, DEPARTURE_KIND kind, DEPARTURE_REASON reason);
    void process_departures();
    void close_vacancy(const CLUB *club);
    void fill_vacancy(const JOB_VACANCY &vacancy);
    void process_vacancies();
    void notice_application(CLUB *club, STAFF *human);

    std::vector<CLUB_JOB_RECORD> records; ///< by club number
    std::vector<JOB_VACANCY> vacancies;
    std::vector<DEPARTURE> departures;
};

inline MANAGER_MANAGER *manager_manager = nullptr; ///< none until a game runs
