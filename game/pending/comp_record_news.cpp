#include "game/comp/comp_records.h"

void send_record_news(const COMP_RECORD *, RECORD_KIND, const RECORD_ENTRY &) {}
