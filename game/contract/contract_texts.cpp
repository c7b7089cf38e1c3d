// The texts that describe a contract.
#include "engine/language/text.h"
#include "game/contract/contract_manager.h"
#include "game/contract/wage_format.h"
#include "game/database/cash.h"
#include "game/finance/economy.h"

#include <algorithm>

/// The game's rule: a month counts as four weeks.
WAGE_FORMAT get_wage_format()
{
    switch (wage_period) {
    case MONTHLY_WAGES: return {4, CASH_FINE};
    case YEARLY_WAGES: return {52, CASH_COARSE};
    default: return {1, CASH_FINE};
    }
}

std::string format_weekly_wage(int32_t wage, WAGE_TEXT length)
{
    const auto [weeks, rounding] = get_wage_format();
    const std::string amount =
        CASH(saturated(int64_t(std::max(wage, 0)) * weeks)).format(length == SHORT_FIGURE ? rounding : rounding | CASH_FULL);
    switch (wage_period) {
    case MONTHLY_WAGES: return format_message("<%s - wage amount> p/m", amount);
    case YEARLY_WAGES: return format_message("<%s - wage amount> p/a", amount);
    default: return format_message("<%s - wage amount> p/w", amount);
    }
}

std::string STAFF_CONTRACT::format_wage(WAGE_TEXT length) const { return format_weekly_wage(wage, length); }

std::string STAFF_CONTRACT::get_expiry_text() const
{
    if (is_rolling()) return translate("Monthly<%s - COMMENT - contract>");
    return is_expired() ? translate("Expired<%s - COMMENT - contract>") : expiry.format_short();
}

std::string STAFF_CONTRACT::get_squad_status_text() const
{
    static constexpr const char *WORDS[] = {
        "Undefined<%s - COMMENT - squad status>",  "Key<%s - COMMENT - squad status>",
        "First Team<%s - COMMENT - squad status>", "Rotation<%s - COMMENT - squad status>",
        "Backup<%s - COMMENT - squad status>",     "Prospect<%s - COMMENT - squad status>",
        "Youngster<%s - COMMENT - squad status>",  "Not Needed<%s - COMMENT - squad status>",
        "On Trial<%s - COMMENT - squad status>",
    };
    return translate(WORDS[squad_status <= STATUS_ON_TRIAL ? squad_status : 0]);
}

std::string STAFF_CONTRACT::get_clause_short_text() const
{
    if (non_promotion_clause && relegation_clause)
        return translate("NP & Rlg<%s - COMMENT, Non Promotion and Relegation release clauses, max 8 characters>");
    if (non_promotion_clause) return translate("Non Pro.<%s - COMMENT, Non Promotion release clause, max 8 characters>");
    if (relegation_clause) return translate("Rlg.<%s - COMMENT, Relegation release clause, max 8 characters>");
    if (minimum_fee > 0) return translate("Min.Fee<%s - COMMENT, Minimum fee release clause, max 8 characters>");
    return manager_job_clause ? translate("Man.<%s - COMMENT, Manager Job release clause, max 8 characters>") : "";
}

int CONTRACT_MANAGER::get_staff_morale(const STAFF *person) { return person && person->player ? person->player->morale : 10; }

std::string CONTRACT_MANAGER::get_staff_morale_text(const STAFF *person)
{
    static constexpr struct {
        int from;
        const char *word;
    } WORDS[] = {
        {17, "Superb<%s - COMMENT - morale>"},   {14, "Very Good<%s - COMMENT - morale>"}, {12, "Good<%s - COMMENT - morale>"},
        {10, "Okay<%s - COMMENT - morale>"},     {8, "Fairly Low<%s - COMMENT - morale>"}, {6, "Poor<%s - COMMENT - morale>"},
        {3, "Very Poor<%s - COMMENT - morale>"},
    };
    for (const auto &step : WORDS)
        if (get_staff_morale(person) >= step.from) return translate(step.word);
    return translate("Abysmal<%s - COMMENT - morale>");
}
