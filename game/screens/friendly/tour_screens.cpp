// The nation that is toured, and the opponents there.
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/orderings.h"
#include "game/screens/friendly/arranging.h"

#include <algorithm>

namespace {

constexpr int FONT = 3;

/// Clubs in the highest band of reputation can tour any nation, those in the second their own continent, and all others their own
/// region. The game's rule: a computer's club in the third band may tour its continent, too.
bool can_tour(const CLUB *club, const NATION *nation)
{
    constexpr int HIGHEST = 5, SECOND = 4;
    const int band = FRIENDLY::reputation_band(club);
    if (band == HIGHEST) return true;
    if (nation->continent != club->nation->continent) return false;
    return band == SECOND || nation->region == club->nation->region;
}

class TOUR_NATION_SCREEN : public POPUP_SCREEN
{
public:
    explicit TOUR_NATION_SCREEN(const CLUB *own_club) : POPUP_SCREEN(own_club), club(own_club) {}

private:
    std::vector<const NATION *> list_nations() const
    {
        constexpr int WELL_DEVELOPED = 2; // a development grade, of which 1 is the best
        std::vector<const NATION *> nations;
        for (const NATION &nation : all_nations())
            if (nation.continent && nation.development_grade <= WELL_DEVELOPED && nation.club_count && &nation != club->nation &&
                (!only_available || can_tour(club, &nation)))
                nations.push_back(&nation);
        std::ranges::stable_sort(
            nations, [](const NATION *a, const NATION *b) { return compare_text_language(a->short_name, b->short_name) < 0; });
        return nations;
    }

    void build_page() override
    {
        add_club_frame(club, format_message("Arrange Friendly Tour"), format_message("Select Nation"));
        const int menu = add_menu({655, 145, 780, 165}, format_message("Filter"));
        add_choices(menu, only_available, {{format_message("Available Only"), true}, {format_message("All Nations"), false}});
        LISTING list({110, 170, 780, 535}, {8, 7, 8, 7}, FONT, &top_row);
        for (int index = 0; const NATION *nation : list_nations()) {
            const int column = index % 2 * 2;
            list.row = index++ / 2;
            const std::string name = full(nation).text;
            if (!can_tour(club, nation)) list.put(column, text_cell(name, colour_grey));
            else
                list.put(column, text_cell(name, nation == chosen ? colour_yellow : colour_light_grey,
                                           on_click([this, nation] { chosen = nation; })));
            list.put(column + 1, text_cell(continent_of(nation).text, colour_light_cyan));
        }
        const auto go_on = [this] { open_tour_dates_screen(club, chosen); };
        add_answers({closing_answer(format_message("Cancel")), {format_message("Next"), task_if(chosen != nullptr, go_on)}});
    }

    const CLUB *club;
    const NATION *chosen = nullptr;
    bool only_available = true;
    int top_row = 0;
};

class TOUR_CLUB_SCREEN : public INVITING_SCREEN
{
public:
    explicit TOUR_CLUB_SCREEN(const TOUR &tour) : INVITING_SCREEN(tour.club), nation(tour.nation), start(tour.start()) {}

    /// If the tour is cancelled, it needs no opponents. The popup becomes a page, so that the game can go on without an answer.
    void let_go(DATE cancelled)
    {
        if (start == cancelled) kind = PAGE;
    }

private:
    bool is_same_popup(const SCREEN &other) const override
    {
        return POPUP_SCREEN::is_same_popup(other) && static_cast<const TOUR_CLUB_SCREEN &>(other).start == start;
    }

    void build_page() override
    {
        add_club_frame(club, format_message("Arrange Tour Of {}<%s - nation>{}", full(nation)), format_message("Select Club"));
        std::vector<const CLUB *> clubs;
        for (const CLUB &other : ordinary_clubs())
            if (other.nation == nation) clubs.push_back(&other);
        std::ranges::sort(clubs, compare_clubs_by_short_name);
        LISTING list(CONTENT_RECT, {8, 2, 6, 8, 2, 6}, FONT, &top_row);
        for (int index = 0; const CLUB *other : clubs) {
            const int column = index % 2 * 3;
            list.row = index++ / 2;
            list.put(column, club_cell(other));
            list.put(column + 1, nation_cell(nation));
            if (const COMP_RECORD *division = other->current_division)
                list.put(column + 2, in_small_print(text_cell(division->short_name, colour_light_cyan, link_to(division))));
        }
        if (is_popup()) add_answers({closing_answer(format_message("Cancel")), go_forward()});
        else add_back_next_buttons();
    }

    std::optional<OFFER> get_offer(const CLUB *guest) const override
    {
        TOUR *tour = friendly->find_tour(club, start);
        const TOUR::MATCH *match = tour ? tour->find_free_match() : nullptr;
        if (!match || guest->nation != nation) return {};
        return offer_match(guest, match->date, ON_OUR_TOUR, [guest, club = club, start = start] {
            if (TOUR *found = friendly->find_tour(club, start)) friendly->add_tour_opponent(*found, guest);
        });
    }

    const NATION *nation;
    DATE start;
    int top_row = 0;
};

} // namespace

void open_tour_nation_screen(const CLUB *club) { screen_manager.open<TOUR_NATION_SCREEN>(club); }
void open_tour_club_screen(const TOUR &tour) { screen_manager.open<TOUR_CLUB_SCREEN>(tour); }

void ask_to_cancel(const CLUB *club, const TOUR &tour)
{
    const COMP_TEXT question = said("Cancel the tour of {}<%s - nation>{} which [starts|started] on {}<%s - date> ?",
                                    full(tour.nation), game_date > tour.start(), long_date(tour.start()));
    const auto cancel = [club, start = tour.start()] {
        if (const TOUR *found = friendly->find_tour(club, start)) friendly->cancel_tour(*found);
        if (auto *screen = screen_manager.find_screen<TOUR_CLUB_SCREEN>()) screen->let_go(start);
    };
    ask_to_confirm(question, cancel, club, format_message("Cancel Tour"));
}
