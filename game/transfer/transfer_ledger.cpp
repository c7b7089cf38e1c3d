#include "game/transfer/transfer_ledger.h"

#include "engine/files/section.h"
#include "engine/steps.h"
#include "game/contract/contract_manager.h"
#include "game/database/clubs.h"
#include "game/database/database.h"
#include "game/database/jobs.h"
#include "game/database/orderings.h"
#include "game/finance/finance.h"
#include "game/records/club_records.h"
#include "game/transfer/deal_steps.h"
#include "game/transfer/news/transfer_news.h"
#include "game/transfer/person_questions.h"

#include <algorithm>

bool PAST_TRANSFER::sound() const
{
    return person.sound() && to.sound() && from.sound() && fee >= 0 && kind <= JOB_MOVE && date.sound();
}

TRANSFER_LEDGER::TRANSFER_LEDGER() : caps_at_last_move(size_t(db_staff_count)) {}

void TRANSFER_LEDGER::fields(SECTION &section)
{
    section(past_transfers, installments, clauses, caps_at_last_move);
    section.require(caps_at_last_move.size() == size_t(db_staff_count));
    for (const auto &[person, owed] : clauses)
        for (const TRANSFER_CLAUSE &clause : owed) section.require(clause.staff.number() == person);
}

// ---- Past and future moves

std::span<const PAST_TRANSFER> TRANSFER_LEDGER::get_past_transfers(int first_month, int last_month) const
{
    const auto month_of = [](const PAST_TRANSFER &move) { return month_number(move.date); };
    const auto first = std::ranges::lower_bound(past_transfers, first_month, {}, month_of);
    return {first, std::ranges::upper_bound(first, past_transfers.end(), last_month, {}, month_of)};
}

bool TRANSFER_LEDGER::has_sold_lately(const CLUB *club, const STAFF *player) const
{
    constexpr int TWO_YEARS = 24; // in months
    const int now = month_number(game_date);
    if (month_number(player->club_joined) < now - TWO_YEARS) return false; // saves the search
    return std::ranges::any_of(get_past_transfers(now - TWO_YEARS, now), [&](const PAST_TRANSFER &move) {
        return move.from == club && move.kind <= PAST_TRANSFER::WITH_EXCHANGE && move.person.find() == player;
    });
}

static FUTURE_TRANSFER_ROW::STAGE get_stage(OFFER_STATE state)
{
    if (state == OFFER_NEGOTIATING) return FUTURE_TRANSFER_ROW::NEGOTIATING;
    if (state >= OFFER_ACCEPTED && state <= OFFER_ALL_OFFERED) return FUTURE_TRANSFER_ROW::CONTRACT_TALKS;
    if (state == OFFER_AWAITING_PERMIT) return FUTURE_TRANSFER_ROW::WORK_PERMIT_PENDING;
    if (state >= OFFER_READY && state <= OFFER_BUYER_CONFIRMED) return FUTURE_TRANSFER_ROW::TO_BE_CONFIRMED;
    if (state == OFFER_SELLER_DELAYS || state == OFFER_BUYER_DELAYS) return FUTURE_TRANSFER_ROW::DELAYED;
    // The game's rule: while a human has yet to offer the player a contract, the deal is listed as a bid again.
    return state == OFFER_CONFIRMED || state == OFFER_AGREED ? FUTURE_TRANSFER_ROW::AGREED : FUTURE_TRANSFER_ROW::BID_MADE;
}

std::vector<FUTURE_TRANSFER_ROW> TRANSFER_LEDGER::get_club_future_transfer_list(const CLUB *club)
{
    std::vector<FUTURE_TRANSFER_ROW> rows;
    for (const std::vector<TRANSFER_OFFER *> &deals :
         {transfer_manager->get_bids_by_club(club), transfer_manager->get_bids_for_club_players(club)})
        for (const TRANSFER_OFFER *deal : deals) {
            if (deal->loan) continue;
            const bool sells = deal->buying_club != club;
            FUTURE_TRANSFER_ROW row = {deal->state == OFFER_AGREED ? deal->move_date : deal->decision_date,
                                       deal->player,
                                       sells ? deal->buying_club.get() : deal->selling_club(),
                                       sells,
                                       deal->fee,
                                       get_move_kind(*deal),
                                       get_stage(deal->state),
                                       deal->publicity != TRANSFER_OFFER::PRIVATE,
                                       deal->get_add_on_total()};
            rows.push_back(row);
            row.leaves = !sells;
            row.fee = row.appearance_money = 0;
            for (const EXCHANGE_ITEM &item : deal->exchange) {
                row.person = item.staff;
                rows.push_back(row);
            }
        }
    std::ranges::stable_sort(rows, [](const FUTURE_TRANSFER_ROW &a, const FUTURE_TRANSFER_ROW &b) {
        if (a.stage != b.stage) return a.stage < b.stage;
        return a.date != b.date ? a.date < b.date : compare_by_surname_and_initial(a.person, b.person);
    });
    return rows;
}

// ---- Fees and instalments

static void pay(const CLUB *payer, const CLUB *payee, int32_t amount)
{
    finance->add_expenditure(payer, amount);
    finance->add_income(payee, amount);
}

/// Adds what an instalment is in pounds a week to the receiver's `installment_balance`, and takes it from the payer's. The clubs'
/// transfer budgets count these balances for some months ahead, so `share` is less than 1 for an instalment that ends soon.
static void count_in_balances(const MONTHLY_INSTALLMENT &installment, double share)
{
    constexpr double WEEKS_IN_A_MONTH = 4.2;
    const int32_t weekly = int32_t(installment.amount / WEEKS_IN_A_MONTH * share);
    finance->get_club_finance(installment.payer).installment_balance -= weekly;
    finance->get_club_finance(installment.payee).installment_balance += weekly;
}

int64_t TRANSFER_LEDGER::get_instalments_due(const CLUB *club, int months) const
{
    int64_t due = 0;
    for (const MONTHLY_INSTALLMENT &installment : installments) {
        const int64_t sum = int64_t(installment.amount) * std::min<int>(installment.payments_left, months);
        if (installment.payer == club) due += sum;
        if (installment.payee == club) due -= sum;
    }
    return std::max<int64_t>(due, 0);
}

/// In pounds. Less than that is not owed, because the news would round it to nothing.
constexpr int32_t SMALLEST_CLAUSE_PAYMENT = 1000;

void TRANSFER_LEDGER::settle_transfer_fee(const TRANSFER_OFFER &offer, const CLUB *seller)
{
    const int months = std::max<int>(offer.installment_months, 1);
    const MONTHLY_INSTALLMENT installment = {offer.fee / months, offer.buying_club, ref<CLUB>(seller), int8_t(months - 1)};
    club_records->record_transfer_fee(offer.fee, offer.buying_club, seller);
    finance->use_granted_funds(offer.buying_club, offer.player, offer.fee);
    pay(offer.buying_club, seller, installment.amount);
    if (installment.payments_left > 0) {
        installments.push_back(installment);
        count_in_balances(installment, 1);
    }

    const auto add_clause = [&](TRANSFER_CLAUSE::KIND kind, int32_t amount, int8_t appearances) {
        const int32_t least = kind == TRANSFER_CLAUSE::NEXT_SALE ? 1 : SMALLEST_CLAUSE_PAYMENT; // a share is in percent
        if (amount >= least) clauses[offer.player->id].push_back({offer.player, kind, ref<CLUB>(seller), amount, appearances});
    };
    add_clause(TRANSFER_CLAUSE::NEXT_SALE, offer.sell_on_percentage, 0);
    add_clause(TRANSFER_CLAUSE::LEAGUE_APPEARANCES, offer.league_appearance_fee, offer.league_appearances);
    add_clause(TRANSFER_CLAUSE::INTERNATIONAL_APPEARANCES, offer.international_appearance_fee, offer.international_appearances);
}

void TRANSFER_LEDGER::process_monthly_instalments()
{
    for (MONTHLY_INSTALLMENT &installment : installments) {
        pay(installment.payer, installment.payee, installment.amount);
        installment.payments_left--;
    }
    std::erase_if(installments, [](const MONTHLY_INSTALLMENT &installment) { return installment.payments_left == 0; });

    constexpr double COUNTED_IN_FULL = 8; // payments
    for (const CLUB &club : ordinary_clubs()) finance->get_club_finance(&club).installment_balance = 0;
    for (const MONTHLY_INSTALLMENT &installment : installments)
        count_in_balances(installment, std::min(installment.payments_left / COUNTED_IN_FULL, 1.0));
}

// ---- Clauses

const TRANSFER_CLAUSE *TRANSFER_LEDGER::find_clause(const STAFF *player, TRANSFER_CLAUSE::KIND kind) const
{
    const auto found = clauses.find(player->id);
    if (found != clauses.end())
        for (const TRANSFER_CLAUSE &clause : found->second)
            if (clause.kind == kind) return &clause;
    return nullptr;
}

int64_t TRANSFER_LEDGER::get_outstanding_appearance_money(const CLUB *club) const
{
    int64_t sum = 0;
    for (const auto &[person, owed] : clauses)
        for (const TRANSFER_CLAUSE &clause : owed)
            if (clause.kind != TRANSFER_CLAUSE::NEXT_SALE && get_contract_club(clause.staff) == club) sum += clause.amount;
    return sum;
}

void TRANSFER_LEDGER::remove_clauses(const STAFF *person) { clauses.erase(person->id); }

static void pay_clause(const TRANSFER_CLAUSE &clause, const CLUB *payer, int32_t amount)
{
    club_records->record_transfer_fee(amount, payer, clause.payee);
    pay(payer, clause.payee, amount);
}

/// Pays a former club its share of the price, and the money for league appearances that the player hasn't made yet, as far as the
/// price covers it. Otherwise a club could buy players for such money and sell them before it falls due. Money for caps is lost,
/// because they don't depend on the club.
void TRANSFER_LEDGER::settle_clauses_on_sale(const TRANSFER_OFFER &offer, const STAFF *person)
{
    const CLUB *club = get_contract_club(person);
    if (!club) return remove_clauses(person);
    const int32_t price = offer.player == person ? offer.get_total_value(WITHOUT_ADD_ONS) : value_at(person, club);
    int32_t left = price; // the club pays no more than it gets
    if (const TRANSFER_CLAUSE *clause = find_clause(person, TRANSFER_CLAUSE::LEAGUE_APPEARANCES); clause && price > 0) {
        const int32_t due = std::min(clause->amount, price);
        left -= due;
        post_clause_payment_news(*clause, due, 0);
        pay_clause(*clause, club, due);
    }
    // A club that buys him back gets no share of its own price.
    const CLUB *new_club = offer.player == person ? offer.buying_club.get() : offer.selling_club();
    if (const TRANSFER_CLAUSE *clause = find_clause(person, TRANSFER_CLAUSE::NEXT_SALE); clause && clause->payee != new_club) {
        const int32_t share = std::min(to_amount(double(price) * clause->amount / 100), left);
        if (share >= SMALLEST_CLAUSE_PAYMENT) {
            post_sell_on_payment_news(*clause, share, offer);
            pay_clause(*clause, club, share);
        }
    }
    remove_clauses(person);
}

void TRANSFER_LEDGER::set_caps_at_last_move(const STAFF *person, int caps)
{
    caps_at_last_move[size_t(person->id)] = uint8_t(caps);
}

int TRANSFER_LEDGER::appearances_since_transfer(const STAFF *player, TRANSFER_CLAUSE::KIND kind) const
{
    if (!is_real_person(player)) return 0;
    if (kind == TRANSFER_CLAUSE::INTERNATIONAL_APPEARANCES)
        return player->international_caps - caps_at_last_move[size_t(player->id)];
    return contract_of(player) ? contract_of(player)->league_appearances : 0;
}

void TRANSFER_LEDGER::pay_appearance_money(const STAFF *player, TRANSFER_CLAUSE::KIND kind)
{
    const TRANSFER_CLAUSE *clause = find_clause(player, kind);
    if (!clause || !get_contract_club(player) || appearances_since_transfer(player, kind) < clause->appearances) return;
    post_clause_payment_news(*clause, clause->amount, clause->appearances);
    pay_clause(*clause, get_contract_club(player), clause->amount);
    std::erase_if(clauses[player->id], [kind](const TRANSFER_CLAUSE &other) { return other.kind == kind; });
}
