// The network game: opening this game to others, and finding and joining another one.
#include "engine/graphics/input.h"
#include "engine/network/network.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"
#include "game/screens/shell/shell.h"
#include "game/shell/game.h"

#include <optional>

namespace {

constexpr int FONT = 3;
constexpr LOOK ROW_LOOK{.format = TEXT_LEFT, .font = FONT};

class HOST_NETWORK_SCREEN : public GAME_SCREEN
{
    void build_page() override
    {
        const bool open = screen_manager.is_hosting();
        const int players = screen_manager.count_players();
        shown_players = players;
        set_random_background();
        add_title(get_game_title());
        add_subtitle(format_message("Host Network Game"));
        add_area(CONTENT_RECT, {.box = BOX_SHADED});
        add_label({130, 170, 760, 200},
                  open ? format_message("Other players can join this game now. <%d - players> [has|have] joined.", players,
                                        players != 1)
                       : format_message("Other players on your network can join this game once you start it."),
                  ROW_LOOK);
        add_label({130, 230, 300, 260}, format_message("Name of the Game"), ROW_LOOK);
        const RECT field{310, 230, 760, 260};
        if (open) add_label(field, name, ROW_LOOK.with_colour(colour_yellow));
        else add_edit_field(field, name, NETWORK::LONGEST_NAME, {}, FIELD_LOOK.with_font(FONT));
        add_label({130, 290, 300, 320}, format_message("Your Address"), ROW_LOOK);
        for (int y = 290; const std::string &address : NETWORK().get_local_addresses()) {
            if (y < CONTENT_RECT.y2 - 30) add_label({310, y, 760, y + 30}, address, ROW_LOOK.with_colour(colour_yellow));
            y += 30;
        }
        add_bottom_buttons({{format_message("Start"), task_if(!open, [this] { open_network(); })},
                            {format_message("Stop"), task_if(open, stop)}});
    }

    static void stop()
    {
        const auto close = [] {
            screen_manager.close_network();
            return REBUILD;
        };
        if (screen_manager.count_players() > 0) ask_before_others_leave(close);
        else close();
    }

    void add_history_buttons() override {}

    void open_network() const
    {
        if (!screen_manager.open_network(name))
            show_notice(format_message("Network Error"),
                        said("The game cannot be opened to others: port <%d - port> is in use by another program.",
                             network_settings.port));
    }

    CODE own_action(const SCREEN_EVENT &) override
    {
        return screen_manager.display().is_in_use() || screen_manager.count_players() == shown_players ? STAY : REBUILD;
    }

    /// Shared by all visits to this page, because the open game keeps its name.
    static inline std::string name = get_game_title();
    int shown_players = 0;
};

class JOIN_NETWORK_SCREEN : public GAME_SCREEN
{
public:
    JOIN_NETWORK_SCREEN() { look_for_games(); }

private:
    static constexpr uint32_t TIME_TO_ANSWER = 300, TIME_BETWEEN_QUESTIONS = 5000; ///< in milliseconds

    void look_for_games()
    {
        if (!network) network.emplace();
        network->look_for_games();
        asked_at = network_clock();
    }

    void build_column() override {}
    void add_history_buttons() override {}

    void build_page() override
    {
        set_random_background();
        add_title(get_game_title());
        add_subtitle(format_message("Join Network Game"));
        const int list = add_area({110, 145, 780, 480}, {.columns = {3, 1}, .rows = NETWORK::MAX_GAMES + 1, .box = BOX_SHADED});
        for (int row = 0; const NETWORK::GAME &game : games) {
            const LOOK look = ROW_LOOK.with_box(game.address == address ? BOX_FILLED : 0).with_fill(colour_navy);
            const HOT_SPOT choose = on_click([this, chosen = game.address] { address = chosen; });
            add_link(in_cell(list, 0, row), "  " + game.name, choose, look);
            add_link(in_cell(list, 1, row), game.address, choose, look.with_colour(colour_yellow));
            row++;
        }
        if (games.empty())
            add_label(in_cell(list, 0, 0), "  " + format_message("No games found"), ROW_LOOK.with_colour(colour_grey));
        add_label({110, 495, 300, 530}, format_message("Address"), {.box = BOX_SHADED, .font = FONT});
        constexpr int LONGEST_ADDRESS = 15; // as in 192.168.100.200
        add_edit_field({302, 495, 780, 530}, address, LONGEST_ADDRESS, {}, FIELD_LOOK.with_font(FONT));
        can_join = !address.empty();
        add_form_answers({{format_message("Cancel"), [] { return BACK; }},
                          {format_message("Refresh"), [this] { look_for_games(); }},
                          {format_message("Join"), task_if(can_join, [this] { join(); })}});
    }

    void join()
    {
        screen_manager.show_progress(format_message("Contacting Server..."));
        std::string outcome = format_message("No game answers at this address.");
        if (network->start(NETWORK::JOIN, address, [] { pump_messages(); })) outcome = screen_manager.run_client(*network);
        network.reset();
        look_for_games();
        if (!outcome.empty()) show_notice(format_message("Network Game"), COMP_TEXT(outcome));
    }

    CODE own_action(const SCREEN_EVENT &event) override
    {
        if (screen_manager.is_guest()) return STAY; // a guest who closes his preferences goes back to his host's game, not here
        network->poll();
        if (network_clock() - asked_at > TIME_BETWEEN_QUESTIONS) look_for_games();
        // Each question empties the network's list. The list on the screen stays until the answers are in, unless it can grow.
        const bool answered = network->games().size() > games.size() || network_clock() - asked_at > TIME_TO_ANSWER;
        const bool list_has_changed = answered && games != network->games();
        if (list_has_changed) games = network->games();
        const bool join_button_is_outdated = can_join == address.empty();
        return list_has_changed || (join_button_is_outdated && !event.is_input()) ? REBUILD : STAY;
    }

    std::optional<NETWORK> network;
    std::vector<NETWORK::GAME> games;
    std::string address;
    uint32_t asked_at = 0;
    bool can_join = false;
};

} // namespace

void open_host_network_screen() { screen_manager.open<HOST_NETWORK_SCREEN>(); }
void open_join_network_screen() { screen_manager.open<JOIN_NETWORK_SCREEN>(); }
