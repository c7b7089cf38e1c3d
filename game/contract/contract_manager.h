// Everybody's contracts, the offers of new ones, and what players are worth.
// A missing person or club gives the neutral answer. Fill-in players have neither contracts nor offers.
#pragma once

#include "game/contract/contract.h"

#include <map>
#include <optional>
#include <vector>

class SAVED_GAME;
class SECTION;
struct FIXTURE;
struct MATCH_STATS_RECORD;
struct TRANSFER_OFFER;

/// Why a club asks for more than a player's value.
enum PRICE_REASON : uint32_t {
    PRICE_RECENTLY_BOUGHT = 0x100,
    PRICE_INDISPENSABLE = 0x200,
    PRICE_VALUABLE = 0x400,
    PRICE_RIVAL = 0x800,
    PRICE_SAME_DIVISION = 0x1000,
    PRICE_FOR_THE_FUTURE = 0x2000,
};

/// What a valuation overlooks.
struct VALUATION {
    bool whole = false;     ///< that his contract may end soon
    bool human_run = false; ///< that he is left out: a human could lower a value by that
};

/// What a club is to a person.
enum CONTRACT_RELATION {
    NOT_HIS_CLUB,
    IN_ITS_RESERVES,
    IN_ITS_FIRST_SQUAD,
    HIS_SENIOR_CLUB,  ///< he plays for its reserve side
    HIS_RESERVE_SIDE, ///< he plays for its senior club
};

class CONTRACT_MANAGER
{
public:
    explicit CONTRACT_MANAGER(SAVED_GAME *save);
    void save_to_disk(SAVED_GAME &save);
    void fields(SECTION &section);

    /// Mornings end what has run out, offers are decided at any time of day, evenings look after moods and renewals.
    void process_day(DATE today, int time_of_day);

    // ---- Look-ups. A contract keeps its address until it ends.

    /// His main contract, his loan contract, and whichever is with this club or its senior club. Each may be none.
    STAFF_CONTRACT *get_staff_contract(const STAFF *person);
    STAFF_CONTRACT *get_second_staff_contract(const STAFF *person);
    STAFF_CONTRACT *get_staff_contract_for_club(const STAFF *person, const CLUB *club);
    int32_t get_staff_wage(const STAFF *person);
    static int get_staff_morale(const STAFF *person); ///< 0..20
    static std::string get_staff_morale_text(const STAFF *person);
    /// The month in which the club's contracts end, 0 = January.
    static int get_season_start_month(const CLUB *club);
    /// The `STAFF::FLAG` of the club squad in which the club lists him, also while he is out on loan.
    int get_away_loan_kind(const STAFF *person, const CLUB *club);
    CONTRACT_RELATION get_contract_relation(const STAFF *person, const CLUB *club);

    // ---- The life of a contract

    /// Gives him the contract that his own record describes, in place of any that he has.
    STAFF_CONTRACT *add_staff_contract(STAFF *person);
    /// These touch no squad, job or statistics.
    void end_staff_contract(const STAFF *person);
    void end_second_staff_contract(const STAFF *person);
    /// Puts an offer into force and deletes it; gives him his place at the club unless he has it. False when there is no place.
    /// The caller books the signing amount.
    bool sign_contract(CONTRACT_OFFER offer, JOB job);
    /// Ends the job that he holds now: his loan, his trial, else his contract.
    void release_staff(STAFF *person);

    /// He joins the borrowing club and keeps his place in his own. False when the borrower has no place.
    bool start_loan(STAFF_CONTRACT loan);
    /// The loan ends tomorrow morning; `club`, the lender or the borrower, has asked for it.
    void end_loan(const STAFF *person, const CLUB *club);
    /// Between a club and its reserves. False when he was not moved.
    bool send_to_reserve_side(STAFF *person, const CLUB *club);
    bool promote_from_reserve_side(STAFF *person, const CLUB *club);

    // ---- Offers. An offer keeps its address until it is deleted.

    CONTRACT_OFFER *find_offer(const STAFF *person, const CLUB *club);
    /// His live offer that belongs to a bid, the accepted one first.
    CONTRACT_OFFER *find_transfer_offer(const STAFF *person);
    std::vector<CONTRACT_OFFER *> get_offers_to(const STAFF *person);                ///< the live ones
    std::vector<CONTRACT_OFFER> get_current_contract_offers(const CLUB *club) const; ///< the live ones

    /// Registers an offer, or replaces the club's offer to him, and tells the market when it belongs to a bid.
    /// Only one that is WAITING, not INACTIVE, gets a decision date. False when he needs non-playing data and none is to be had.
    bool make_contract_offer(STAFF_CONTRACT terms, JOB job, int offer_index = -1, int32_t transfer_id = -1,
                             CONTRACT_OFFER::STATE state = CONTRACT_OFFER::WAITING);
    /// The lending club has agreed: now it is up to him. True when he refuses at once.
    bool activate_loan_offer(const STAFF *player, const CLUB *borrower);
    /// A computer club (none: his own) offers him a contract, up to `wage_factor` times his demand; with a bid, as part of that
    /// deal. False when he does not want to, or asks for too much.
    bool offer_new_contract(STAFF *person, const CLUB *club = nullptr, double wage_factor = 1,
                            const TRANSFER_OFFER *bid = nullptr);
    /// What it would offer him; its club is none when it would not.
    STAFF_CONTRACT draft_new_contract(STAFF *person, const CLUB *club);

    // These four leave the bids behind the offers alone.
    void withdraw_offer(const STAFF *person, const CLUB *club);
    void withdraw_offer_by_key(const STAFF *person, int offer_index);
    void remove_offers_for_club(const STAFF *person, const CLUB *club = nullptr); ///< none: of every club
    void discard_set_aside_offers(const STAFF *person);
    /// Also those put aside; humans are told, and the bids behind the offers are answered as refused.
    void withdraw_all_offers(STAFF *person);
    /// The deal that he had chosen is off: the offers that he passed over for it are made again. Returns their number.
    int restore_set_aside_offers(STAFF *person);
    /// He judges all offers that wait for him.
    void decide_on_offers(STAFF *person);

    // ---- Values

    int32_t calculate_player_value(const STAFF *player, const CLUB *club, VALUATION valuation = {});
    int32_t calculate_player_value(const STAFF *player); ///< for his own club
    /// What a computer club asks of this buyer; seller and buyer may be the same. `reasons` gets PRICE_REASON bits.
    enum LONG_CONTRACT { IS_NO_MATTER, RAISES_PRICE };
    int32_t calculate_transfer_value(const CLUB *seller, const CLUB *buyer, const STAFF *player,
                                     LONG_CONTRACT long_contract = IS_NO_MATTER, uint32_t *reasons = nullptr);
    /// What a human has set, or the release fee.
    int32_t get_asking_price(const STAFF *player);

    // ---- Moods

    /// The squad status that he feels he has there.
    SQUAD_STATUS get_squad_status_happiness(const STAFF *person, const CLUB *club);
    /// A good player of a human's club who is left out may seek assurances.
    void review_playing_time(STAFF *player, const CLUB *club);
    void create_unhappy_player_news(const STAFF *player, const CLUB *club);
    bool computer_grants_transfer_request(const STAFF *player);
    void answer_transfer_request(STAFF *player, bool granted);

    // ---- Clauses and matches

    /// After every match: bonuses, and what being picked or left out does to a player.
    void pay_match_contract_bonuses(const FIXTURE &fixture, const MATCH_STATS_RECORD &match);
    /// The club is certain to go down; a second call changes nothing.
    void trigger_relegation_clauses(const CLUB *club, const COMP_RECORD *division);
    /// The club stays in a division from which it could have gone up.
    void trigger_non_promotion_clauses(const CLUB *club, const COMP_RECORD *division);
    /// The club has gone up. `newly_registered`: its players need squad numbers from now on.
    void reset_division_clauses(const CLUB *club, bool newly_registered);

private:
    using OFFER_KEY = std::pair<int32_t, int32_t>; ///< person, club

    STAFF_CONTRACT &fill_free_slot(const STAFF_CONTRACT &contract);
    void free_slot(const STAFF *person, bool second);
    void finish_loan(STAFF *person);
    void finish_trial(STAFF *person);
    void end_what_has_run_out(DATE today);

    std::optional<CONTRACT_OFFER> draft_offer(STAFF *person, const CLUB *club, double wage_factor);
    void delete_offer(OFFER_KEY key);
    std::vector<CONTRACT_OFFER> take_set_aside_offers(const STAFF *person);
    void refuse_offer(OFFER_KEY key, REFUSAL refusal);
    void accept_deal(STAFF *person, OFFER_KEY key);
    void decide_due_offers(DATE today, int time_of_day);
    void close_stale_offers(DATE today);

    std::vector<STAFF_CONTRACT> contracts; ///< main and loan contracts; a free slot has no club. Never moves in memory
    size_t first_free_slot = 0;            ///< none before it is free
    std::map<OFFER_KEY, CONTRACT_OFFER> offers;
    std::vector<CONTRACT_OFFER> set_aside;
};

inline CONTRACT_MANAGER *contract_manager = nullptr; ///< none until a game runs

/// How far he is from being at home in the club's nation, -10..0: the nation years of his contract less 10; 0 without one.
int get_staff_squad_status(const STAFF *person, const CLUB *club);
// Without a club these ask his primary contract.
bool is_staff_transfer_listed(const STAFF *person, const CLUB *club = nullptr); ///< by the club
bool is_staff_contract_flag8(const STAFF *person, const CLUB *club = nullptr);  ///< at his own request: LISTED_BY_REQUEST
bool is_staff_listed(const STAFF *person, const CLUB *club = nullptr);          ///< either way
bool is_staff_listed_for_loan(const STAFF *person, const CLUB *club = nullptr);

/// Moves morale by the step, or by a part of it near the ends of the scale. True when it changed.
enum MORALE_RULE { ANY_CHANGE, NO_RISE_WHILE_UNHAPPY }; ///< at his club
bool adjust_player_morale(STAFF *person, int step, MORALE_RULE rule = ANY_CHANGE);
