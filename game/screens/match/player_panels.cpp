// The players of a match: one side with all that is counted, or both with their ratings.
#include "game/screens/match/match_panels.h"

namespace {

using STATS = MATCH_PLAYER_STATS;
constexpr int STARTERS = MATCH_TEAM_STATS::STARTERS, ROWS = MATCH_TEAM_STATS::PLAYERS;

struct COUNT_COLUMN {
    const char *heading;
    uint8_t STATS::*count;
    PIXEL colour;
};
/// The record has other names for some of these: key passes are `chances_created`, key tackles `blocks_in_area`, and
/// interceptions `blocks`.
constexpr COUNT_COLUMN COUNTS[] = {
    {"Pas", &STATS::passes_tried, colour_yellow},
    {"Cmp", &STATS::passes_completed, colour_yellow},
    {"Key<%s - COMMENT - key passes>", &STATS::chances_created, colour_yellow},
    {"Tck", &STATS::tackles_tried, colour_orange},
    {"Won<%s - COMMENT - tackles won>", &STATS::tackles_won, colour_orange},
    {"Key<%s - COMMENT - key tackles>", &STATS::blocks_in_area, colour_orange},
    {"Hea", &STATS::headers_tried, colour_yellow},
    {"Won<%s - COMMENT - headers won>", &STATS::headers_won, colour_yellow},
    {"Key<%s - COMMENT - key headers>", &STATS::key_headers, colour_yellow},
    {"Ast", &STATS::assists, colour_orange},
    {"Sho<%s - COMMENT - shots>", &STATS::shots, colour_orange},
    {"On<%s - COMMENT - shots on target>", &STATS::shots_on_target, colour_orange},
    {"Int<%s - COMMENT - interceptions>", &STATS::blocks, colour_yellow},
    {"Run", &STATS::dribbles, colour_yellow},
    {"Off<%s - COMMENT - offsides>", &STATS::offsides, colour_yellow},
    {"Fou", &STATS::fouls_committed, colour_orange},
    {"Fld", &STATS::fouls_suffered, colour_orange},
};
constexpr size_t COUNTS_ON_A_PAGE = 12; ///< the first and the last twelve: both pages have those in the middle

/// Writes one player's row in an area, from left to right.
class PLAYER_ROW
{
public:
    /// The widths of the cells that `add_identity` fills, in relation to each other.
    static std::vector<int> identity_columns(int name_weight) { return {14, 1, 3, 3, 1, name_weight, 21}; }

    PLAYER_ROW(const MATCH_PICTURE &of_match, int of_side, int place, int in_area, int first_column, int at_row)
        : match(of_match), side(of_side), index(place), player(match.record.teams[side].players[index]), area(in_area),
          column(first_column), row(at_row)
    {
    }

    bool played() const { return match.record.teams[side].took_part(index); }
    void add_figure(const std::string &text, PIXEL colour, int font = 1)
    {
        add_label(next_cell(), text, {.font = font, .colour = colour});
    }

    /// Adds number, cards, name, and how the player's match began or ended.
    void add_identity(int name_width)
    {
        const bool named = index < STARTERS + match.fixture.subs_named() && player.person_id >= 0;
        const int number = player.shirt_number ? player.shirt_number : index + 1;
        add_label(next_cell(), named ? std::to_string(number) : "",
                  {.box = BOX_BUTTON, .fill = index < STARTERS ? colour_navy : make_colour(0, 0, 64)});
        const int name_column = column + 4; // after two cards and a gap on each side
        column++;
        if (player.bookings) add_card(colour_yellow);
        if (player.sent_off) add_card(colour_red);
        column = name_column;
        std::string name = name_as(FULL_NAME);
        if (get_text_width(2, name) > name_width) name = name_as(INITIAL_AND_SURNAME);
        add_link(next_cell(), name, match.player_link(side, index),
                 {.format = TEXT_LEFT, .font = fitting_font(name, name_width, 2), .colour = name_colour()});
        add_figure(format_mark(), has_left() ? colour_silver : colour_orange);
    }

    void add_rating_and_goals()
    {
        if (!played()) return;
        add_figure(std::to_string(player.rating), colour_light_cyan, 2);
        if (player.goals) add_figure(std::to_string(player.goals), colour_yellow, 2);
    }

private:
    PLACEMENT next_cell() { return in_cell(area, column++, row); }
    bool has_left() const
    {
        return player.minute_injured_off >= 0 || player.minute_sent_off >= 0 || player.minute_subbed_off >= 0;
    }

    void add_card(PIXEL colour) { add_label(next_cell(), "", {.box = BOX_FILLED, .fill = colour}); }

    std::string name_as(NAME_STYLE style) const
    {
        const std::string name = match.player_name(side, index, style);
        return " " +
               (index == match.record.teams[side].captain && !name.empty() ? format_message("<%s - player> (c)", name) : name);
    }

    PIXEL name_colour() const
    {
        if (player.player_id >= 0 && player.player_id == match.record.man_of_the_match) return colour_light_cyan;
        return has_left() || !played() ? colour_grey : colour_light_grey;
    }

    std::string format_mark() const
    {
        if (player.minute_injured_off >= 0) return format_message("inj <%d - minute>", player.minute_injured_off + 1);
        if (player.minute_sent_off >= 0) return format_message("off <%d - minute>", player.minute_sent_off + 1);
        if (player.minute_subbed_off >= 0) return format_message("sub <%d - minute>", player.minute_subbed_off + 1);
        return index >= STARTERS && played() ? format_message("on <%d - minute>", player.entry_minute + 1) : "";
    }

    const MATCH_PICTURE &match;
    const int side, index;
    const STATS &player;
    int area, column, row;
};

void add_page_arrow(int left, int top, const char *symbol, const char *plain, int to_page, int &page)
{
    add_button_or_dead({left, top, left + 20, top + 18}, truetype_fonts ? symbol : plain,
                       on_click_if(to_page != page, [&page, to_page] { page = to_page; }),
                       BUTTON_LOOK.with_font(truetype_fonts ? SYMBOL_FONT : 1));
}

} // namespace

void draw_team_stats_panel(const MATCH_PICTURE &match, const RECT &band, int side, int &page)
{
    if (match.record.quick_result) return add_message(band, format_message("There are no team stats available."));
    const auto counts = page == 0 ? std::span(COUNTS).first(COUNTS_ON_A_PAGE) : std::span(COUNTS).last(COUNTS_ON_A_PAGE);
    std::vector<int> weights = PLAYER_ROW::identity_columns(53);
    int column = int(weights.size());
    weights.insert(weights.end(), counts.size() + 1, 11);
    weights.insert(weights.end(), {7, 7});
    const int table = add_area(band, {.columns = weights, .rows = ROWS + 1, .box = BOX_SHADED});

    add_page_arrow(band.x1 + 203, band.y1 + 8, "*", "<<", 0, page);
    add_page_arrow(band.x1 + 225, band.y1 + 8, "+", ">>", 1, page);
    for (const COUNT_COLUMN &count : counts) add_label(in_cell(table, column++, 0), translate(count.heading), BUTTON_LOOK);
    add_label(in_cell(table, column, 0), format_message("Con<%s - COMMENT - condition>"), BUTTON_LOOK);
    for (int index = 0; index < ROWS; index++) {
        const STATS &player = match.record.teams[side].players[index];
        PLAYER_ROW row(match, side, index, table, 0, index + 1);
        row.add_identity(130);
        if (!row.played()) continue;
        for (const COUNT_COLUMN &count : counts) row.add_figure(std::to_string(player.*count.count), count.colour);
        row.add_figure(std::to_string(player.condition_percent), colour_sky_blue);
        row.add_rating_and_goals();
    }
}

void draw_player_ratings_panel(const MATCH_PICTURE &match, const RECT &band)
{
    std::vector<int> weights = PLAYER_ROW::identity_columns(70);
    weights.insert(weights.end(), {7, 7});
    const int middle = (band.x1 + band.x2) / 2;
    for (const int side : {HOME_SIDE, AWAY_SIDE}) {
        const RECT half =
            side == HOME_SIDE ? RECT{band.x1, band.y1, middle - 2, band.y2} : RECT{middle + 2, band.y1, band.x2, band.y2};
        const int table = add_area(half, {.columns = weights, .rows = ROWS, .box = BOX_SHADED});
        for (int index = 0; index < ROWS; index++) {
            PLAYER_ROW row(match, side, index, table, 0, index);
            row.add_identity(175);
            row.add_rating_and_goals();
        }
    }
}
