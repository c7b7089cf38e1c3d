// The people who have joined or left in a season, and the deals that are not completed yet.
#include "game/database/game_state.h"
#include "game/news/words.h"
#include "game/screens/club/club_views.h"
#include "game/transfer/transfer_manager.h"

#include <algorithm>

using CATEGORY = TRANSFERS_VIEW::CATEGORY;
const std::vector<int> COLUMNS{5, 13, 10, 5};

std::string get_transfer_category_name(CATEGORY category)
{
    constexpr const char *NAMES[] = {"Players In", "Players Out", "Future Transfers", "Loans In",
                                     "Loans Out",  "Staff In",    "Staff Out"};
    return translate(NAMES[category]);
}

static CATEGORY get_category(const PAST_TRANSFER &move, bool arrives)
{
    if (move.kind == PAST_TRANSFER::JOB_MOVE) return arrives ? CATEGORY::STAFF_IN : CATEGORY::STAFF_OUT;
    if (move.kind == PAST_TRANSFER::LOAN) return arrives ? CATEGORY::LOANS_IN : CATEGORY::LOANS_OUT;
    return arrives ? CATEGORY::PLAYERS_IN : CATEGORY::PLAYERS_OUT;
}

std::vector<PAST_TRANSFER> list_past_transfers(CLUB_SEASON season, CATEGORY category)
{
    const DATE first = season.first_day(), last = season.last_day();
    std::vector<PAST_TRANSFER> moves;
    for (const PAST_TRANSFER &move : transfer_manager->get_past_transfers(month_number(first), month_number(last))) {
        const bool arrives = move.to == season.club;
        if ((arrives || move.from == season.club) && get_category(move, arrives) == category && move.date >= first &&
            move.date <= last)
            moves.push_back(move);
    }
    return moves;
}

/// "p/x" means part exchange. "Bos" marks a player who left for nothing because his contract had ended.
std::string format_transfer_fee(int32_t fee, int kind)
{
    const std::string amount = CASH(fee).format(CASH_COARSE);
    if (kind == PAST_TRANSFER::WITH_EXCHANGE)
        return fee ? format_message("<%s - cash e.g. £1.2M> p/x", amount) : format_message("Exch");
    if (fee) return amount;
    if (kind == PAST_TRANSFER::END_OF_CONTRACT) return format_message("Bos");
    return kind == PAST_TRANSFER::LOAN ? format_message("Loan") : format_message("Free");
}

static void add_balance(LISTING &list, int64_t balance)
{
    CELL sum = result_cell((balance < 0 ? "-" : "") + format_pounds(std::abs(balance), CASH_COARSE));
    sum.look.colour = colour_cyan;
    list.add_row({{}, {}, text_cell(format_message("Total"), colour_cyan), sum});
}

static void add_past_transfers(const RECT &rect, int &top_row, CLUB_SEASON season, CATEGORY category)
{
    const std::vector<PAST_TRANSFER> moves = list_past_transfers(season, category);
    if (moves.empty()) return add_message(rect, format_message("There have been no such moves."));
    LISTING list(rect, COLUMNS, 3, &top_row);
    int64_t total = 0;
    for (const PAST_TRANSFER &move : moves) {
        const CLUB *other = move.to == season.club ? move.from : move.to;
        list.add_row({index_cell(move.date.format_short()),
                      text_cell(full(move.person).text, colour_light_grey, link_to(move.person.find())),
                      text_cell(other ? brief(other).text : format_message("Free Transfer"), colour_yellow, link_to(other)),
                      result_cell(format_transfer_fee(move.fee, move.kind))});
        total += move.fee;
    }
    add_balance(list, total);
}

/// The game's rule: if there is no other club, its place says "Free Transfer".
static std::string describe_other_club(const FUTURE_TRANSFER_ROW &deal)
{
    if (!deal.other_club) return deal.leaves ? format_message("Free Transfer") : format_message("from Free Transfer");
    return format_message("[from|to] {}<%s - Club Name(e.g.Liverpool)>{}", deal.leaves, brief(deal.other_club));
}

static void add_future_transfers(const RECT &rect, int &top_row, const CLUB *club)
{
    constexpr const char *STAGES[] = {"Offer", "Negotiation", "Contract", "Work Permit", "Confirmation", "Delayed"};
    std::vector<FUTURE_TRANSFER_ROW> deals = transfer_manager->get_club_future_transfer_list(club);
    std::erase_if(deals, [club](const FUTURE_TRANSFER_ROW &deal) {
        const bool takes_part =
            is_club_run_by_current_human(club) || (deal.other_club && is_club_run_by_current_human(deal.other_club));
        return !deal.is_public && deal.stage != FUTURE_TRANSFER_ROW::AGREED && !takes_part;
    });
    if (deals.empty()) return add_message(rect, format_message("No transfers are under way."));
    LISTING list(rect, COLUMNS, 3, &top_row);
    int64_t balance = 0;
    for (const FUTURE_TRANSFER_ROW &deal : deals) {
        CELL name = person_cell(deal.person);
        name.hot_spot.command = LINK_PERSON_OTHER;
        list.add_row({index_cell(deal.stage < std::size(STAGES) ? translate(STAGES[deal.stage]) : deal.date.format_short()), name,
                      text_cell(describe_other_club(deal), colour_yellow, link_to(deal.other_club)),
                      result_cell(format_transfer_fee(deal.fee, deal.kind))});
        // Several clubs may have made a bid for him, but he is sold only once.
        if (!deal.leaves) balance -= deal.fee;
        else if (&*std::ranges::find(deals, deal.person, &FUTURE_TRANSFER_ROW::person) == &deal) balance += deal.fee;
    }
    add_balance(list, balance);
}

void TRANSFERS_VIEW::build(const CLUB *club, VIEW_FRAME frame)
{
    const int menu = add_menu(frame.right_control(), format_message("View"));
    for (CATEGORY other = PLAYERS_IN; other <= STAFF_OUT; other = CATEGORY(other + 1))
        add_entry(menu, get_transfer_category_name(other), on_click([this, other] { category = other; }), other == category);
    if (category == FUTURE_TRANSFERS) {
        frame.add_title(get_transfer_category_name(category));
        return add_future_transfers(frame.content(), top_row, club);
    }
    const CLUB_SEASON season{club, CLUB_SEASON::current(club).year - seasons_back};
    const auto step = [this](int back, bool possible) { return on_click_if(possible, [this, back] { seasons_back += back; }); };
    const std::string unit = format_message("Season");
    frame.add_steps(unit, step(1, season.first_day() > game_start_date), unit, step(-1, seasons_back > 0));
    frame.add_title(format_message("<%s - Title(e.g.Players In)> - Season <%s - season e.g. 1998/9>",
                                   get_transfer_category_name(category), season.name()));
    add_past_transfers(frame.content(), top_row, season, category);
}
