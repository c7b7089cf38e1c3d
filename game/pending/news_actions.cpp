#include "game/screens/news_actions.h"

void negotiate_contract_news_action(STAFF &, int32_t) {}
void offer_contract_news_action(STAFF &, int32_t) {}
void transfer_request_news_action(STAFF &, int32_t) {}
void assurances_news_action(STAFF &, int32_t) {}
