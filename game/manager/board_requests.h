// Requests that a manager can make to his board or to his country's association. The answer comes as news.
#pragma once

#include <string>

struct CLUB;

enum BOARD_REQUEST { EXPAND_STADIUM = 1, INVEST_IN_YOUTH, MORE_TRANSFER_FUNDS, MORE_WAGE_FUNDS, TIME_TO_REBUILD };
std::string get_board_request_name(BOARD_REQUEST request);
/// If the club's division isn't played, the board has no table to judge by. It then answers only if it refuses at once.
void process_board_request(CLUB *club, BOARD_REQUEST request);

enum FA_REQUEST { COMPLAIN_ABOUT_REFEREE = 1, POSTPONE_MATCH };
std::string get_fa_request_name(FA_REQUEST request);
/// Sends the association's answer as news. If the first team has had no match for eight weeks, a complaint gets no answer. Nor does
/// a request to postpone a match if no match is due within eight weeks.
void process_fa_request(CLUB *club, FA_REQUEST request);
