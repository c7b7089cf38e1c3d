// The two lists that a manager fills in: the squad numbers, and the squad for a European cup.
#include "game/comp/squad_manager.h"
#include "game/comp/squad_news.h"
#include "game/database/database.h"
#include "game/news/news_questions.h"
#include "game/screens/club/club_views.h"
#include "game/screens/club/player_list.h"
#include "game/screens/match/match_screens.h"
#include "game/screens/openers.h"
#include "game/screens/popups.h"
#include "game/tactics/tactics.h"

#include <algorithm>

namespace {

constexpr LOOK BOX{.box = BOX_BUTTON, .fill = colour_navy};

/// A list of the club's players. The manager fills in its first column.
class FORM_SCREEN : public POPUP_SCREEN
{
protected:
    FORM_SCREEN(const CLUB *own_club, std::string its_title, std::string its_heading, uint32_t key)
        : POPUP_SCREEN(own_club), club(own_club), title(std::move(its_title)), heading(std::move(its_heading)), sort_key(key)
    {
    }

    virtual std::vector<STAFF *> list_players() const = 0;
    virtual CELL make_cell(const STAFF *player) const = 0;
    /// Adds objects at the edges of `room`, and takes their space from it.
    virtual void add_margins(RECT &room) const = 0;
    virtual void fill_in() = 0;
    virtual void clear() = 0;
    virtual void submit() = 0;
    virtual void leave_unfinished() {}

    void tell_incomplete(const std::string &dialog_title, const std::string &text) const
    {
        show_notice(format_message("Incomplete"), text, club, dialog_title);
    }

    const CLUB *club;

private:
    void build_page() override
    {
        add_club_frame(club, title, format_message("Please Select"));
        const VIEW_FRAME frame{CONTENT_RECT.y1, CONTENT_RECT.y2};
        add_button(frame.right_control(1), format_message("Auto<%s - COMMENT - set squad numbers>"),
                   on_click([this] { fill_in(); }));
        add_button(frame.right_control(0), format_message("Clear<%s - COMMENT - clear squad numbers>"),
                   on_click([this] { clear(); }));
        RECT room = frame.content();
        add_margins(room);
        squad.build_list(frame, room,
                         {.team = {club},
                          .heading = heading,
                          .sort_key = sort_key,
                          .filters = SQUAD_LISTING::NO_FILTERS,
                          .complete = [this](const STAFF *player, SQUAD_ROW &row) { complete_row(player, row); },
                          .players = list_players()});
        const auto give_up = [this] {
            leave_unfinished();
            return CLOSE_POPUP;
        };
        add_answers({{format_message("Back"), give_up}, {format_message("Submit"), [this] { submit(); }}});
    }

    /// Unlike in the squad view, key players don't stand out, players on loan have one colour wherever they are, and nobody is
    /// marked as absent without leave.
    void complete_row(const STAFF *player, SQUAD_ROW &row) const
    {
        row.first = make_cell(player);
        if (row.status == MARK_ABSENT) row.status_cell = {};
        PIXEL &colour = row.name.look.colour;
        if (colour == colour_white) colour = colour_light_grey;
        if (colour == colour_sky_blue) colour = colour_cyan;
    }

    const std::string title, heading;
    const uint32_t sort_key; ///< a PLAYER_SORT: sorts by the first column
    SQUAD_VIEW squad;
};

/// Lists the club's own players whom the manager has picked for the match.
std::vector<STAFF *> list_match_squad(const CLUB *club, const FIXTURE &match)
{
    std::vector<STAFF *> players;
    const std::vector<STAFF *> squad = SQUAD_MANAGER::list_players(club);
    for (int slot = 0; slot < 11 + match.subs_named(); slot++)
        if (STAFF *player = tactics->get_squad_player(club, slot); std::ranges::count(squad, player)) players.push_back(player);
    return players;
}

/// The numbers for the coming season. Before a match, only for picked players who have no registered number yet.
class SQUAD_NUMBERS_SCREEN : public FORM_SCREEN
{
public:
    SQUAD_NUMBERS_SCREEN(const CLUB *own_club, std::optional<FIXTURE> coming_match, std::function<CODE()> when_submitted)
        : FORM_SCREEN(own_club, format_message("{}<%s - club>{} Squad Numbers", full(own_club)), format_message("Sqn"),
                      SORT_SQUAD_NUMBER),
          match(coming_match), submitted(std::move(when_submitted))
    {
    }

private:
    enum COMMAND { NUMBER = 1, WITHOUT_NUMBER };

    /// The numbers for a season and those before a match are two different popups.
    bool is_same_popup(const SCREEN &other) const override
    {
        return POPUP_SCREEN::is_same_popup(other) &&
               static_cast<const SQUAD_NUMBERS_SCREEN &>(other).match.has_value() == match.has_value();
    }

    static constexpr int DRAGGED = GUIO::DRAGGABLE | GUIO::STAYS_RAISED;

    /// Returns the player's number, 0 for a player without one. A registered number is negative.
    int number_of(const STAFF *player) const { return squad_manager->get_squad_number(player, club); }
    STAFF *holder_of(int number) const { return squad_manager->find_holder(club, number); }
    void give(const STAFF *player, int number) const { squad_manager->set_squad_number(player, club, number); }

    std::vector<STAFF *> list_players() const override
    {
        if (!match) return SQUAD_MANAGER::list_players(club);
        std::vector<STAFF *> players = list_match_squad(club, *match);
        std::erase_if(players, [this](const STAFF *player) { return number_of(player) < 0; });
        return players;
    }

    CELL make_cell(const STAFF *player) const override
    {
        const int number = number_of(player);
        if (number == 0) return {"", BOX, {WITHOUT_NUMBER, player->id}};
        if (number < 0) return {std::to_string(-number), BOX.with_colour(colour_grey)};
        return {std::to_string(number), BOX.with_flags(DRAGGED), {NUMBER, number}};
    }

    /// The numbers, half of them above the list and half below it. Free ones are green, provisional ones yellow, and registered
    /// ones can't be clicked.
    void add_margins(RECT &room) const override
    {
        constexpr int IN_A_ROW = SQUAD_MANAGER::HIGHEST_NUMBER / 2, HEIGHT = 20, ROOM = 25;
        constexpr LOOK FREE = BOX.with_fill(colour_dark_green), TAKEN = FREE.with_box(BOX_SUNKEN).with_colour(colour_yellow);
        for (int number = 1; const int top : {room.y1, room.y2 - HEIGHT}) {
            const int strip = add_area({room.x1, top, room.x2, top + HEIGHT}, {.columns = IN_A_ROW});
            for (int column = 0; column < IN_A_ROW; column++, number++) {
                const int held = number_of(holder_of(number));
                if (held < 0) add_label(in_cell(strip, column, 0), std::to_string(number), TAKEN.with_colour(colour_grey));
                else
                    add_button(in_cell(strip, column, 0), std::to_string(number), {NUMBER, number},
                               (held ? TAKEN : FREE).with_flags(DRAGGED));
            }
        }
        room.y1 += ROOM;
        room.y2 -= ROOM;
    }

    /// Dropped on another number, the two swap their players. Dropped on itself, as by a plain click, the number becomes free.
    /// Dropped on a player, it becomes his, or free if it was his already.
    void move_number(int number, const SCREEN_EVENT::DROP &target) const
    {
        STAFF *holder = holder_of(number);
        if (target.command == NUMBER) {
            const int other = int(target.data);
            give(holder_of(other), number);
            give(holder, other == number ? 0 : other);
        } else if (target.command == WITHOUT_NUMBER || target.command == LINK_PERSON) {
            const STAFF *player = &db_staff[target.data];
            if (number_of(player) < 0) return;
            give(player, number);
            give(holder, 0);
        }
    }

    void give_lowest_free_number(const STAFF *player) const
    {
        for (int number = 1; number <= SQUAD_MANAGER::HIGHEST_NUMBER; number++)
            if (!holder_of(number)) return give(player, number);
    }

    CODE own_action(const SCREEN_EVENT &event) override
    {
        if (event.command == NUMBER) move_number(int(event.data), event.dropped_on);
        else if (event.command == WITHOUT_NUMBER) give_lowest_free_number(&db_staff[event.data]);
        else return STAY;
        return REBUILD;
    }

    void fill_in() override
    {
        if (!match) return squad_manager->assign_squad_numbers(club);
        for (const STAFF *player : list_players()) squad_manager->give_free_squad_number(club, player);
    }

    void clear() override
    {
        for (const STAFF *player : SQUAD_MANAGER::list_players(club))
            if (number_of(player) > 0) give(player, 0);
    }

    void submit() override
    {
        const std::string dialog_title = format_message("Submit Squad Numbers");
        if (match && std::ranges::any_of(list_players(), [this](const STAFF *player) { return number_of(player) == 0; }))
            return tell_incomplete(dialog_title, format_message("Not all players have been assigned a squad number."));
        const auto hand_in = [this] {
            squad_manager->submit_squad_numbers(club);
            return submitted();
        };
        ask_to_confirm(match ? format_message("Submit new squad number changes ?")
                             : format_message("Submit the current set of squad numbers for the forthcoming season ?"),
                       hand_in, club, dialog_title);
    }

    std::optional<FIXTURE> match;
    std::function<CODE()> submitted;
};

class EUROPEAN_SQUAD_SCREEN : public FORM_SCREEN
{
public:
    EUROPEAN_SQUAD_SCREEN(STAFF &manager, int32_t its_item, const EUROPEAN_SQUAD_NEWS &its_request)
        : FORM_SCREEN(its_request.club, format_message("{}<%s - club>{} European Squad", full(its_request.club)),
                      format_message("Eur"), SORT_REGISTRATION),
          human(manager), item(its_item), request(its_request)
    {
    }

private:
    std::vector<STAFF *> list_players() const override { return SQUAD_MANAGER::list_registrable_players(club); }
    int count(EUROPEAN_REGISTRATION state) const { return SQUAD_MANAGER::count_registrations(club, state); }
    int count_selected() const { return count(REGISTERED) + count(PROPOSED); }

    CELL make_cell(const STAFF *player) const override
    {
        const auto toggle = [player](bool possible, EUROPEAN_REGISTRATION next) {
            return possible ? on_click([player, next] { writable(player).european_registration = next; }) : HOT_SPOT();
        };
        const std::string in = format_message("In<%s - COMMENT - added to european squad>");
        const bool has_room = count_selected() < request.limit;
        switch (player->european_registration) {
        case PROPOSED: return {in, BOX.with_colour(colour_yellow), toggle(true, UNREGISTERED)};
        case REGISTERED:
            return {in, BOX,
                    toggle(request.phase == FOR_LATER_STAGES && count(TO_BE_WITHDRAWN) < SQUAD_MANAGER::LATE_REPLACEMENTS,
                           TO_BE_WITHDRAWN)};
        case TO_BE_WITHDRAWN:
            return {format_message("Out<%s - COMMENT - removed from european squad>"), BOX.with_colour(colour_grey),
                    toggle(has_room, REGISTERED)};
        default: return {"", BOX, toggle(has_room, PROPOSED)};
        }
    }

    void add_margins(RECT &room) const override
    {
        const int selected = count_selected();
        const std::string text = selected > 1 ? format_message("<%d - number> Players Selected", selected)
                                              : format_message("[No Players|1 Player] Selected", selected);
        add_label({room.x1, room.y2 - 35, room.x2, room.y2}, text, {.box = BOX_SHADED, .font = 3, .colour = colour_yellow});
        room.y2 -= 40;
    }

    void fill_in() override { squad_manager->propose_european_squad(club, request.phase, request.limit); }
    void clear() override { squad_manager->settle_european_squad(club, SQUAD_MANAGER::TAKEN_BACK); }
    void leave_unfinished() override { clear(); }

    void submit() override
    {
        const std::string dialog_title = format_message("Submit European Squad");
        const int players = int(list_players().size());
        const bool is_first_list = request.phase == FOR_QUALIFYING || request.registered == 0;
        if (is_first_list && count_selected() < std::min(players, SQUAD_MANAGER::USUAL_EUROPEAN_SQUAD))
            return tell_incomplete(
                dialog_title, players < SQUAD_MANAGER::USUAL_EUROPEAN_SQUAD
                                  ? format_message("Not all players have been registered.")
                                  : format_message("Not enough players have been registered - you must register at least 20."));
        const auto hand_in = [this] {
            request.done = true;
            request.added = count(PROPOSED); // they are no longer PROPOSED when the squad has been settled
            store_answer(request, human, item);
            squad_manager->settle_european_squad(club, SQUAD_MANAGER::CARRIED_OUT);
            return CLOSE_POPUP;
        };
        ask_to_confirm(format_message("Submit the current European squad ?"), hand_in, club, dialog_title);
    }

    STAFF &human;
    int32_t item;
    EUROPEAN_SQUAD_NEWS request;
};

} // namespace

bool check_squad_numbers_before_match(const CLUB *club, const FIXTURE &fixture, const std::function<SCREEN::CODE()> &go_on)
{
    if (fixture.team_of(club) != FIXTURE::FIRST_TEAM || !squad_manager->uses_squad_numbers(club)) return false;
    const auto is_registered = [club](const STAFF *player) { return squad_manager->get_squad_number(player, club) < 0; };
    if (std::ranges::all_of(list_match_squad(club, fixture), is_registered)) return false;
    screen_manager.open<SQUAD_NUMBERS_SCREEN>(club, fixture, [go_on] { return close_popup_then(go_on); });
    return true;
}

void open_squad_numbers_from_news(STAFF &human, int32_t item)
{
    std::optional<SQUAD_NUMBERS_NEWS> request = read_open_news<SQUAD_NUMBERS_NEWS>(human, item);
    if (!request) return;
    screen_manager.open<SQUAD_NUMBERS_SCREEN>(request->club, std::nullopt, [&human, item, answered = *request]() mutable {
        answered.done = true;
        store_answer(answered, human, item);
        return SCREEN::CLOSE_POPUP;
    });
}

void open_european_squad_from_news(STAFF &human, int32_t item)
{
    if (const auto request = read_open_news<EUROPEAN_SQUAD_NEWS>(human, item))
        screen_manager.open<EUROPEAN_SQUAD_SCREEN>(human, item, *request);
}
