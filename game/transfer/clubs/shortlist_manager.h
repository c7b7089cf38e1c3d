// The plans of the computer's clubs: the squad that each wants, whom it is after, and how people think of a move.
#pragma once

#include "game/contract/contract.h"

#include <algorithm>
#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

class CANDIDATE_LISTS;
class SECTION;
struct DECISIONS;
struct TRANSFER_OFFER;

/// Scores of willingness.
constexpr double REFUSES_BELOW = 0.75, WORTH_AN_APPROACH = 2.75, WORTH_TARGETING = 3.15, CONTENT_TO_STAY = 3.5;
/// How much more than the usual wage he asks: the less keen he is, the more.
inline double get_demand_factor(double keenness) { return std::max(CONTENT_TO_STAY / std::max(keenness, 0.1), 0.9); }
/// What somebody is asked: to come on loan, or for good; and then, whatever he earns, or for what the club would pay him.
enum PROPOSAL { ON_LOAN, WAGE_ASIDE, AT_ITS_WAGE };
/// No more computer clubs than these are after one person.
constexpr int MOST_PURSUERS = 10;

/// What went into a score of willingness.
enum MOVE_REASON : uint32_t {
    MOVE_CONTRACT_ENDS = 0x1,
    MOVE_DISLIKES_CLUB = 0x2, ///< or a political bar
    MOVE_DISLIKES_OWN_CLUB = 0x4,
    MOVE_FAVOURS_OWN_CLUB = 0x8,
    MOVE_FAVOURS_CLUB = 0x10,
    MOVE_TO_RIVAL = 0x20,
    MOVE_LIKES_MANAGER = 0x40,
    MOVE_DISLIKES_MANAGER = 0x80,
    MOVE_DISLIKES_OWN_MANAGER = 0x100,
    MOVE_LIKES_OWN_MANAGER = 0x200,
    MOVE_LOW_MOOD = 0x400, ///< at his own club
    MOVE_HIGH_MOOD = 0x800,
    MOVE_LOSES_PLACE = 0x1000,
    MOVE_WANTS_TO_PLAY = 0x2000,
    MOVE_ROLE_TEMPTS = 0x4000,
    MOVE_ROLE_TOO_SMALL = 0x8000,
    MOVE_STRANGE_COUNTRY = 0x10000,
    MOVE_CLOSE_TO_HOME = 0x20000,
    MOVE_LOAN_TERMS = 0x40000,
    MOVE_ROLE_TOO_SMALL_ABROAD = 0x80000,
    MOVE_JUST_SETTLED = 0x100000,
    MOVE_STEP_UP = 0x200000,
    MOVE_LOSES_CONTINENTAL_PLACE = 0x400000,
    MOVE_STEP_DOWN = 0x800000,
    MOVE_WEAKER_LEAGUE = 0x1000000,
    MOVE_WRONG_CONTINENT = 0x2000000,
    MOVE_IS_A_MANAGER = 0x4000000,
    MOVE_UNUSUAL_JOB = 0x8000000,
    MOVE_ALREADY_AGREED = 0x10000000,
    MOVE_DOUBTS_HUMAN_MANAGER = 0x20000000,
    MOVE_OWN_CLUB_BROKE = 0x40000000,
    MOVE_YOUNG_TALENT_STAYS = 0x80000000,
};

/// A place in the squad or the backroom that a club wants to have well filled.
struct [[gnu::packed]] SHORTLIST_ENTRY {
    JOB kind = JOB_PLAYER;
    uint16_t positions = 0; ///< a position word; without a lane, any lane
    int32_t budget = 0;     ///< the rating that the place calls for
    int32_t allocation = 0; ///< money set aside
    int32_t priority = 0;
    ref<STAFF> target; ///< whom the club is after; the holder when the place is well filled
    ref<STAFF> holder;
    DATE not_before = DATE(1, 1997); ///< no new target until then
    SQUAD_STATUS importance = STATUS_UNSET;
    uint8_t by_loan = 0;
    uint8_t rival_alert = 0; ///< another club's bid is getting on
    ref<STAFF> missed;       ///< whom the club has failed to get: next morning it looks for somebody else

    bool is_for_player() const { return kind == JOB_PLAYER; }
    /// The target, unless he holds the place already.
    STAFF *pursued() const { return target == holder ? nullptr : target.get(); }
    bool sound() const;
};

struct CLUB_SHORTLIST {
    enum STATE : uint8_t { NOT_PLANNING, PLANNING, TO_BE_REBUILT };
    static constexpr int PLAYER_SLOTS = 25, SLOTS = 40;
    static constexpr int PAUSED = 100, MOST_DAYS = 200;

    std::array<SHORTLIST_ENTRY, SLOTS> entries;
    STATE state = NOT_PLANNING;
    int16_t level = 0; ///< its standing in the eyes of players, 0..10000
    uint8_t days = 0;  ///< since the last assessment; from PAUSED on it makes no approach

    std::span<SHORTLIST_ENTRY> player_slots() { return std::span(entries).first(PLAYER_SLOTS); }
    std::span<SHORTLIST_ENTRY> job_slots() { return std::span(entries).subspan(PLAYER_SLOTS); }
    bool is_active() const { return state == PLANNING && days < PAUSED; }
    void fields(SECTION &section);
};

/// Whether a valuation heeds the money that the club has set aside for the place.
enum MEANS { WITHIN_ITS_MEANS, WHATEVER_IT_COSTS };
enum BID_VERDICT { BID_ACCEPT, BID_NEGOTIATE, BID_REFUSE };
enum DROP_KIND { DROP_BID_FAILED = 1, DROP_SIGNED, DROP_UNWANTED, DROP_GONE, DROP_SIGNED_ON_LOAN };
enum SLOT_FILTER { PLAYER_SLOTS_ONLY, JOB_SLOTS_ONLY, ALL_SLOTS };
inline SLOT_FILTER slots_for(JOB job) { return job == JOB_PLAYER ? PLAYER_SLOTS_ONLY : JOB_SLOTS_ONLY; }
/// The periodic assessment goes on from the last; the other starts from scratch, without news.
enum ASSESSMENT_KIND { PERIODIC_ASSESSMENT, FIRST_ASSESSMENT };
/// Whether a club that is asked about a player only answers, or also goes after him.
enum COMMITMENT { ONLY_ANSWERS, GOES_AFTER_HIM };
enum INTEREST_MODE { EVERY_CLUB = 1, ALL_BUT_CURRENT_HUMAN, COMPUTER_CLUBS_ONLY };

/// What a club makes of a player for one of its places.
struct PLAYER_WORTH {
    int32_t fee = 0;
    int rating = 0;
};

class SHORTLIST_MANAGER
{
public:
    /// Empty plans; a loaded game then reads its `fields`.
    SHORTLIST_MANAGER();
    ~SHORTLIST_MANAGER();
    void fields(SECTION &section);

    // ---- The runs

    /// On the first day of the humans: plans, first wages, values and targets.
    void assess_all_clubs();
    /// Every evening: who plays where, and what he costs.
    void refresh_candidate_lists();
    /// Every morning: the clubs, in an order shuffled each day, reassess their squads, choose their targets and make their bids.
    void process_computer_clubs();
    /// From scratch: for a new manager, or a human who goes on holiday.
    void reassess_club_shortlist(CLUB *club);
    void assess_club_squad(CLUB *club, ASSESSMENT_KIND kind);
    /// Clubs that have just assessed their squads, or have missed a target, choose new ones.
    void decide_side_by_side(std::span<CLUB *const> in_turn);
    void make_bids(CLUB *club);
    /// The job market sets its state to TO_BE_REBUILT when a new manager arrives.
    CLUB_SHORTLIST &get_club_shortlist(const CLUB *club) { return clubs[size_t(club->id)]; }

    // ---- Willingness. 0 is never; `reasons` gets MOVE_REASON bits.

    /// `status`: the SQUAD_STATUS that the club has in mind.
    double rate_player_for_club(const STAFF *player, const CLUB *club, PROPOSAL proposal, int status,
                                uint32_t *reasons = nullptr) const;
    double evaluate_staff_for_club(const STAFF *person, const CLUB *club, PROPOSAL proposal, JOB job,
                                   uint32_t *reasons = nullptr) const;

    // ---- Searching and valuing

    PLAYER_WORTH estimate_player_worth(const CLUB *club, const STAFF *player, const SHORTLIST_ENTRY &entry, int wanted_rating,
                                       MEANS means) const;
    /// How the holder would answer. Without an asking price that is worked out.
    static BID_VERDICT judge_bid(const CLUB *seller, const STAFF *player, int64_t fee, const CLUB *buyer,
                                 std::optional<int32_t> asking_price = {});
    static BID_VERDICT judge_loan_offer(const CLUB *lender, const STAFF *player, const CLUB *borrower);
    static bool work_permit_likely(const STAFF *player, const CLUB *buyer);
    /// -1: no limit.
    static int32_t get_fee_limit(const CLUB *club, int status);
    /// The club would rather go to the player himself, and pay `payoff` for his contract, than bid for him.
    static bool contract_payoff_test(const SHORTLIST_ENTRY *entry, const STAFF_CONTRACT *contract, const CLUB *buyer,
                                     int32_t *payoff = nullptr);

    // ---- Who is after whom

    /// Without a club: anybody is.
    bool has_interest(const STAFF *player, const CLUB *club = nullptr) const;
    int count_interested_computer_clubs(const STAFF *player) const;
    /// The same for a search that goes through thousands: it does not touch the person's record.
    int count_pursuers(ref<STAFF> person) const { return pursuer_counts[size_t(person.number())]; }
    std::vector<CLUB *> find_clubs_shortlisting_player(const STAFF *player, INTEREST_MODE mode) const;
    /// Whose target he is.
    SHORTLIST_ENTRY *find_shortlist_entry(const CLUB *club, const STAFF *person, SLOT_FILTER slots = PLAYER_SLOTS_ONLY);
    /// Entries whose target the club has an open bid for; without a kind, all.
    int count_active_bids(const CLUB *club, JOB kind = JOB_UNEMPLOYED) const;

    /// The status that the club gives him or has in mind for him, and the job that goes with it.
    SQUAD_STATUS get_squad_importance(const STAFF *person, const CLUB *club, JOB *job = nullptr);
    /// From reputations and age alone.
    static SQUAD_STATUS estimate_squad_importance(const STAFF *person, const CLUB *club);
    static std::string get_squad_importance_text(int status);
    static bool squad_importance_allowed(const STAFF *person, int status);

    // ---- What happens to a player

    /// Shows him to the clubs until five are after him.
    void offer_player_to_clubs(STAFF *player);
    /// Nobody would look at any other.
    void offer_well_known_player_to_clubs(STAFF *player);
    /// Whether the club would buy him at this price.
    bool club_wants_player(STAFF *player, CLUB *club, int32_t fee, COMMITMENT commitment);
    /// DROP_GONE for his own club, or for none, also ends every other club's pursuit. Who loses him looks for somebody else next
    /// morning.
    void drop_player(const STAFF *player, CLUB *club, DROP_KIND kind, SLOT_FILTER filter = ALL_SLOTS);
    /// The club, or every club that is after the player, makes no approach until it has assessed its squad again.
    void suspend_club_approaches(const CLUB *club);
    void suspend_interest_in_player(const STAFF *player);
    /// The clubs that are after the player and have not bid yet hurry up.
    void mark_rival_interest(const TRANSFER_OFFER &bid);

    /// The clubs hear of it, and the papers.
    void transfer_list_player(STAFF *player);
    bool transfer_list_player_quietly(STAFF *player); ///< false when he is on the list already
    // False when he has no contract.
    static bool remove_from_transfer_list(const STAFF *person);
    static bool list_for_loan(const STAFF *person);
    static bool remove_from_loan_list(const STAFF *person);

    /// The only way to change these two links of an entry: it keeps track of who is after whom.
    void set_target(const CLUB *club, SHORTLIST_ENTRY &entry, const STAFF *target, const STAFF *holder);
    /// What must hold every evening, in words; empty when all is well.
    std::vector<std::string> check_interests() const;

    // ---- Nobody asks this yet

    std::vector<STAFF *> collect_club_interests(const CLUB *club) const;

private:
    // Many clubs decide at the same time, each only in its own DECISIONS; one at a time carries them out.
    void decide(DECISIONS &decisions) const;
    void distribute_budget(DECISIONS &decisions) const;
    void find_target(DECISIONS &decisions, SHORTLIST_ENTRY &entry) const;
    void carry_out(DECISIONS &decisions);

    void release_lost_targets(CLUB *club);
    std::vector<std::vector<int32_t>> find_pursuers() const;
    void count_pursuers_again(const STAFF *person);

    std::vector<CLUB_SHORTLIST> clubs;          ///< by club number
    std::vector<std::vector<int32_t>> pursuers; ///< by person: a club number for each entry that pursues him, in order
    std::vector<uint8_t> pursuer_counts;        ///< by person
    std::unique_ptr<CANDIDATE_LISTS> candidates;
};

inline SHORTLIST_MANAGER *shortlist_manager = nullptr; ///< part of the market: none until a game runs

/// The club has a bid open for the target of this place.
bool has_live_offer(const CLUB *club, const SHORTLIST_ENTRY &entry);
