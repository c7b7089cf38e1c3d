// The money of a transfer: the fee, its instalments, and the clauses that fall due later.
#include "game/records/club_records.h"
#include "game/transfer/market.h"
#include "game/transfer/news/transfer_news.h"

constexpr int32_t SMALLEST_SELL_ON_PAYMENT = 1000;

static void pay(const CLUB *payer, const CLUB *payee, int32_t amount)
{
    finance->add_expenditure(payer, amount);
    finance->add_income(payee, amount);
}

/// Instalments under way count for and against the wages that the two clubs can afford.
static void shift_installment_balances(const MONTHLY_INSTALLMENT &installment, int32_t towards_payee)
{
    finance->get_club_finance(installment.payer).installment_balance -= towards_payee;
    finance->get_club_finance(installment.payee).installment_balance += towards_payee;
}

void TRANSFER_MANAGER::settle_transfer_fee(const TRANSFER_OFFER &offer, const CLUB *seller)
{
    const int months = std::max<int>(offer.installment_months, 1);
    const MONTHLY_INSTALLMENT installment = {offer.fee / months, offer.buying_club, ref<CLUB>(seller), int8_t(months - 1)};
    club_records->record_transfer_fee(offer.fee, offer.buying_club, seller);
    pay(offer.buying_club, seller, installment.amount);
    if (installment.payments_left > 0) {
        installments.push_back(installment);
        shift_installment_balances(installment, int32_t(installment.amount / 4.2));
    }

    const auto add_clause = [&](TRANSFER_CLAUSE::KIND kind, int32_t amount, int8_t appearances) {
        if (amount > 0) clauses[offer.player->id].push_back({offer.player, kind, ref<CLUB>(seller), amount, appearances});
    };
    add_clause(TRANSFER_CLAUSE::NEXT_SALE, offer.sell_on_percentage, 0);
    add_clause(TRANSFER_CLAUSE::LEAGUE_APPEARANCES, offer.league_appearance_fee, offer.league_appearances);
    add_clause(TRANSFER_CLAUSE::INTERNATIONAL_APPEARANCES, offer.international_appearance_fee, offer.international_appearances);
}

void TRANSFER_MANAGER::process_monthly_instalments()
{
    for (MONTHLY_INSTALLMENT &installment : installments) {
        pay(installment.payer, installment.payee, installment.amount);
        installment.payments_left--;
        const double released = installment.payments_left < 4 ? 0.2 : installment.payments_left < 8 ? 0.1 : 0;
        shift_installment_balances(installment, -int32_t(installment.amount * released));
    }
    std::erase_if(installments, [](const MONTHLY_INSTALLMENT &installment) { return installment.payments_left == 0; });

    std::vector<bool> pays(size_t(db_club_count), false), receives = pays;
    for (const MONTHLY_INSTALLMENT &installment : installments) {
        pays[size_t(senior_club_of(installment.payer)->id)] = true;
        receives[size_t(senior_club_of(installment.payee)->id)] = true;
    }
    for (const CLUB &club : ordinary_clubs()) {
        if (is_reserve_side(&club)) continue;
        CLUB_FINANCE &account = finance->get_club_finance(&club);
        if (!(account.installment_balance < 0 ? pays : receives)[size_t(club.id)]) account.installment_balance = 0;
    }
}

const TRANSFER_CLAUSE *TRANSFER_MANAGER::find_clause(const STAFF *player, TRANSFER_CLAUSE::KIND kind) const
{
    const auto found = clauses.find(player->id);
    if (found != clauses.end())
        for (const TRANSFER_CLAUSE &clause : found->second)
            if (clause.kind == kind) return &clause;
    return nullptr;
}

void TRANSFER_MANAGER::remove_clauses(const STAFF *person) { clauses.erase(person->id); }

static void pay_clause(const TRANSFER_CLAUSE &clause, const CLUB *payer, int32_t amount)
{
    club_records->record_transfer_fee(amount, payer, clause.payee);
    pay(payer, clause.payee, amount);
}

/// His last club gets its share; appearance money that has not fallen due is lost.
void TRANSFER_MANAGER::settle_clauses_on_sale(const TRANSFER_OFFER &offer, const STAFF *person)
{
    const CLUB *club = get_current_club(person);
    if (const TRANSFER_CLAUSE *clause = club ? find_clause(person, TRANSFER_CLAUSE::NEXT_SALE) : nullptr) {
        const int32_t price = offer.player == person ? offer.get_total_value(WITHOUT_ADD_ONS) : value_at(person, club);
        const int32_t share = to_amount(double(price) * clause->amount / 100);
        if (share >= SMALLEST_SELL_ON_PAYMENT) {
            post_sell_on_payment_news(*clause, share, offer);
            pay_clause(*clause, club, share);
        }
    }
    remove_clauses(person);
}

int TRANSFER_MANAGER::appearances_since_transfer(const STAFF *player, bool international) const
{
    if (!is_real_person(player)) return 0;
    if (international) return player->international_caps - staff_info[size_t(player->id)].caps_at_last_move;
    return contract_of(player) ? contract_of(player)->league_appearances : 0;
}

void TRANSFER_MANAGER::pay_appearance_money(const STAFF *player, bool international)
{
    const TRANSFER_CLAUSE *clause =
        find_clause(player, international ? TRANSFER_CLAUSE::INTERNATIONAL_APPEARANCES : TRANSFER_CLAUSE::LEAGUE_APPEARANCES);
    if (!clause || !get_current_club(player) || appearances_since_transfer(player, international) < clause->appearances) return;
    post_clause_payment_news(*clause);
    pay_clause(*clause, get_current_club(player), clause->amount);
    std::erase_if(clauses[player->id], [kind = clause->kind](const TRANSFER_CLAUSE &other) { return other.kind == kind; });
}
