// The screens that the buttons of news items open. Each is given the human and the id of the item.
#pragma once

#include <cstdint>

struct STAFF;

// National squads: see national/national_news.h
void national_squad_news_action(STAFF &human, int32_t item);
void national_replacement_news_action(STAFF &human, int32_t item);

/// A job offer: see manager/job_offer_news.h
void show_accept_job_confirmation(STAFF &human, int32_t item);

// Contracts: see contract_news.h
void negotiate_contract_news_action(STAFF &human, int32_t item);
void offer_contract_news_action(STAFF &human, int32_t item);
void transfer_request_news_action(STAFF &human, int32_t item);
void assurances_news_action(STAFF &human, int32_t item);

/// The nominees of an award: see award/award_news.cpp
void nominations_news_action(STAFF &human, int32_t item);
