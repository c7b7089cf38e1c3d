// The past and future moves of players, and the money that clubs still owe each other for them.
#pragma once

#include "game/news/result_records.h"
#include "game/transfer/transfer_offer.h"

#include <map>
#include <span>

struct [[gnu::packed]] PAST_TRANSFER {
    enum KIND : uint8_t { FOR_FEE, WITH_EXCHANGE, LOAN, RELEASED, END_OF_CONTRACT, JOB_MOVE };

    PERSON person;
    ref<CLUB> to, from; ///< either may be null
    int32_t fee = 0;
    KIND kind = FOR_FEE;
    DATE date;

    bool sound() const;
};
static_assert(sizeof(PAST_TRANSFER) == 37);

/// An arrival or a departure of a club that isn't completed yet.
struct FUTURE_TRANSFER_ROW {
    enum STAGE : uint8_t { BID_MADE, NEGOTIATING, CONTRACT_TALKS, WORK_PERMIT_PENDING, TO_BE_CONFIRMED, DELAYED, AGREED };

    DATE date;
    STAFF *person = nullptr;
    CLUB *other_club = nullptr;
    bool leaves = false;
    int32_t fee = 0;
    PAST_TRANSFER::KIND kind = PAST_TRANSFER::FOR_FEE;
    STAGE stage = BID_MADE;
    bool is_public = false;
    int32_t appearance_money = 0; ///< what may fall due later
};

struct [[gnu::packed]] MONTHLY_INSTALLMENT {
    int32_t amount = 0;
    ref<CLUB> payer, payee;
    int8_t payments_left = 0;

    bool sound() const { return amount >= 0 && payer.sound() && payer && payee.sound() && payee && payments_left > 0; }
};

/// A sum that the club that has bought a player will owe the club that sold him, if he is sold again or plays often enough.
struct [[gnu::packed]] TRANSFER_CLAUSE {
    enum KIND : uint8_t { NEXT_SALE, LEAGUE_APPEARANCES, INTERNATIONAL_APPEARANCES };

    ref<STAFF> staff;
    KIND kind = NEXT_SALE;
    ref<CLUB> payee;
    int32_t amount = 0;     ///< in pounds; for NEXT_SALE in percent of the price
    int8_t appearances = 0; ///< appearances after which the sum is paid

    bool sound() const
    {
        return staff.sound() && staff && kind <= INTERNATIONAL_APPEARANCES && payee.sound() && payee && amount > 0;
    }
};

/// A base of `transfer_manager`.
class TRANSFER_LEDGER
{
public:
    void add_past_transfer(const PAST_TRANSFER &move) { past_transfers.push_back(move); }
    /// Returns the moves from `first_month` to `last_month` (see `month_number`), sorted by date. Valid until the next move.
    std::span<const PAST_TRANSFER> get_past_transfers(int first_month, int last_month) const;
    std::span<const PAST_TRANSFER> get_past_transfers() const { return past_transfers; }
    /// True if the club has sold the player in the last two years.
    bool has_sold_lately(const CLUB *club, const STAFF *player) const;
    /// Lists the open deals of the club, without loans, sorted by stage, date and name.
    static std::vector<FUTURE_TRANSFER_ROW> get_club_future_transfer_list(const CLUB *club);

    /// Returns what the club has to pay in the next `months` months for players whom it has bought, less what it will receive for
    /// others. At least 0.
    int64_t get_instalments_due(const CLUB *club, int months) const;
    /// Returns what the club will owe if its present players play often enough.
    int64_t get_outstanding_appearance_money(const CLUB *club) const;
    /// For tests.
    std::span<const MONTHLY_INSTALLMENT> get_installments() const { return installments; }
    const TRANSFER_CLAUSE *find_clause(const STAFF *player, TRANSFER_CLAUSE::KIND kind) const;
    /// Returns how many matches of the clause's kind the player has played since his last transfer.
    int appearances_since_transfer(const STAFF *player, TRANSFER_CLAUSE::KIND kind) const;

protected:
    TRANSFER_LEDGER();
    void fields(SECTION &section);
    void settle_transfer_fee(const TRANSFER_OFFER &offer, const CLUB *seller);
    void process_monthly_instalments();
    /// Pays the clause of this kind if the match that the player has just played makes it due.
    void pay_appearance_money(const STAFF *player, TRANSFER_CLAUSE::KIND kind);
    void settle_clauses_on_sale(const TRANSFER_OFFER &offer, const STAFF *person);
    void remove_clauses(const STAFF *person);
    void set_caps_at_last_move(const STAFF *person, int caps);

private:
    std::vector<PAST_TRANSFER> past_transfers;
    std::vector<MONTHLY_INSTALLMENT> installments;
    std::map<int32_t, std::vector<TRANSFER_CLAUSE>> clauses; ///< by person
    std::vector<uint8_t> caps_at_last_move;                  ///< by person
};
