// What the files of the contracts share.
#pragma once

#include "game/contract/contract.h"
#include "game/transfer/clubs/shortlist_manager.h"

constexpr int HALF_A_YEAR = 180;
constexpr int RENEWAL_DAYS = 550; ///< before it expires, a contract counts as running out

/// How a person thinks of working for a club in this job; 3.5 is as good as staying where he is.
double rate_willingness(const STAFF *person, const CLUB *club, PROPOSAL proposal, int status, JOB job,
                        uint32_t *reasons = nullptr);
/// The squad status and the job that a club has in mind for him.
std::pair<int, JOB> get_intended_role(const STAFF *person, const CLUB *club);
/// The share of the wage that he asks for which he will take as a signing-on fee instead.
constexpr double MOST_WAGE_BY_SIGNING_FEE = 0.2;
/// When a contract that he signed there today should end.
DATE get_wanted_expiry(const STAFF *person, const CLUB *club);

/// A club and its reserve side are one employer.
bool is_same_employer(const CLUB *a, const CLUB *b);
/// He has announced his retirement, or has agreed to move.
bool is_on_his_way_out(const STAFF *person);
/// A player who can brood on his club: he is neither on his way out nor lent, and has been there for so many days.
bool is_settled_player(const STAFF_CONTRACT &contract, int days);
void update_nation_years(STAFF_CONTRACT &contract);

/// Once a week for every main contract: moods, wishes, and what its end means.
void keep_up_contract(STAFF_CONTRACT &contract);
/// A full contract whose last day has passed.
void let_contract_run_out(STAFF_CONTRACT &contract);
