// The rules of a friendly tournament, and who is invited to it.
#include "game/comp/leagues/league.h"
#include "game/manager/human_manager.h"
#include "game/screens/friendly/arranging.h"
#include "game/screens/openers.h"
#include "game/screens/tactics/pitch_view.h"

namespace {

const char USUAL_NAME[] = "FBR Cup";

class CONFIGURE_TOURNAMENT_DIALOG : public BROWSING_SCREEN
{
public:
    CONFIGURE_TOURNAMENT_DIALOG(const CLUB *its_host, const TOURNAMENT_RULES &present,
                                std::function<void(const TOURNAMENT_RULES &)> on_ok)
        : host(its_host), rules(present), keep(std::move(on_ok))
    {
        kind = POPUP;
        if (rules.name.empty()) rules.name = USUAL_NAME;
    }

private:
    enum COMMAND { CANCEL = 1, OK };
    static constexpr int LONGEST_NAME = 15;

    struct CHOICE {
        const char *text;
        int value;
        bool possible = true;
    };

    void build_page() override
    {
        const bool league = rules.format == FRIENDLY_LEAGUE;
        if (!league) rules.decider = PENALTIES, rules.teams = 4;
        add_club_frame(host, full(host).text, format_message("Configure Tournament"));
        draw_pitch(CONTENT_RECT, true, 5, add_area(CONTENT_RECT));
        table = add_area({175, 205, 715, 475}, {.columns = {4, 3, 3, 3}, .rows = 7, .box = BOX_SHADED});
        row = 0;
        add_row_label("Name");
        add_edit_field(in_cell(table, 1, row++, {343, 0, 711, 0}), rules.name, LONGEST_NAME);
        add_choices("Type<%s - COMMENT - competition type>", rules.format, {{"League", FRIENDLY_LEAGUE}, {"Cup", FRIENDLY_CUP}});
        add_choices("Points For Win", rules.win_points,
                    {{"Three<%s - COMMENT - points for a win>", 3, league}, {"Two<%s - COMMENT - points for a win>", 2, league}});
        add_choices("Separator", rules.separator,
                    {{"Goal Diff.", LEAGUE::GOAL_DIFFERENCE, league},
                     {"Goals For", LEAGUE::GOALS_SCORED, league},
                     {"Games Won", LEAGUE::WINS, league}});
        add_choices("Extra Time", rules.extra_time,
                    {{"None<%s - COMMENT - no extra time>", 0}, {"30 Mins", EXTRA_TIME}, {"Golden Goal", GOLDEN_GOAL}});
        add_choices("Decider", rules.decider, {{"None<%s - COMMENT - no decider>", 0, league}, {"Pens", PENALTIES}});
        add_choices("Teams", rules.teams,
                    {{"Four<%s - COMMENT - number of teams>", 4}, {"Three<%s - COMMENT - number of teams>", 3, league}});
    }

    void add_row_label(const char *text) const
    {
        add_label(in_cell(table, 0, row), "  " + translate(text), {.format = TEXT_LEFT, .font = 3});
    }

    template <class VALUE> void add_choices(const char *label, VALUE &value, std::initializer_list<CHOICE> choices)
    {
        constexpr LOOK CHOICE_LOOK = BUTTON_LOOK.with_font(2),
                       CHOSEN_LOOK = CHOICE_LOOK.with_fill(colour_navy).with_colour(colour_yellow);
        add_row_label(label);
        for (int column = 1; const CHOICE &choice : choices) {
            const PLACEMENT cell = in_cell(table, column++, row);
            if (!choice.possible) add_button_or_dead(cell, translate(choice.text), {}, CHOICE_LOOK);
            else if (choice.value == value) add_label(cell, translate(choice.text), CHOSEN_LOOK);
            else
                add_button(cell, translate(choice.text), on_click([&value, choice] { value = VALUE(choice.value); }),
                           CHOICE_LOOK);
        }
        row++;
    }

    void add_history_buttons() override { add_popup_buttons({{format_message("Cancel"), CANCEL}, {format_message("Ok"), OK}}); }

    CODE own_action(const SCREEN_EVENT &event) override
    {
        if (event.command != OK) return event.command == CANCEL ? CLOSE_POPUP : STAY;
        if (rules.name.empty()) rules.name = USUAL_NAME;
        return close_popup_then([keep = keep, rules = rules] { return keep(rules), REBUILD; });
    }

    const CLUB *host;
    TOURNAMENT_RULES rules;
    std::function<void(const TOURNAMENT_RULES &)> keep;
    int table = 0, row = 0;
};

/// For the host's manager the place from which he invites; anybody else only looks.
class TOURNAMENT_INVITATIONS_SCREEN : public INVITING_SCREEN
{
public:
    explicit TOURNAMENT_INVITATIONS_SCREEN(const FRIENDLY_TOURNAMENT &shown)
        : INVITING_SCREEN(shown.organiser()), slot(shown.slot), start(shown.start), name(shown.rules.name)
    {
        if (shown.comp || !is_club_run_by_current_human(club)) kind = PAGE;
    }

private:
    enum COMMAND { LEAVE = 1 };

    void build_page() override
    {
        add_club_frame(club, name, format_message("Invited Clubs"));
        const FRIENDLY_TOURNAMENT *tournament = friendly->get_tournament(slot, start);
        if (!tournament) return add_message(CONTENT_RECT, format_message("This competition has been cancelled"));
        RECT room = CONTENT_RECT;
        if (is_popup()) {
            const auto find = [club = club] { open_find_screen(FIND_MAJOR_CLUBS, club->nation->continent, club->nation); };
            add_button_or_dead({655, 145, 780, 165}, format_message("Invite Another"),
                               tournament->has_club(nullptr) ? on_click(find) : HOT_SPOT());
            room.y1 = 170;
        }
        LISTING list(room, {5, 1, 5, 5}, 3);
        for (const FRIENDLY_TOURNAMENT::PLACE &place : tournament->places) {
            if (!place.club) continue;
            const COMP_RECORD *division = place.club->current_division;
            const int state = place.club == club ? 0 : place.state == INVITATION_ACCEPTED ? 1 : 2;
            list.add_row({club_cell(place.club), nation_cell(place.club->nation),
                          text_cell(brief(division).text, colour_light_cyan, link_to(division)),
                          text_cell(format_message("[Hosts|Accepted Invitation|Waiting For Reply]", state), colour_yellow)});
        }
    }

    void add_history_buttons() override
    {
        if (!is_popup()) return add_back_next_buttons();
        add_popup_buttons(
            {{format_message("Back"), LEAVE}, {format_message("Next"), screen_manager.is_newest_screen() ? 0 : FORWARD}});
    }

    CODE own_action(const SCREEN_EVENT &event) override { return event.command == LEAVE ? CLOSE_POPUP : STAY; }

    /// Makes the change, and shows this screen anew without those that led to the guest.
    AFTERWARDS change(const CLUB *guest, bool invite) const
    {
        return [guest, invite, slot = slot, start = start] {
            if (FRIENDLY_TOURNAMENT *tournament = friendly->get_tournament(slot, start))
                invite ? void(friendly->invite_club(*tournament, guest)) : friendly->uninvite_club(*tournament, guest);
            return close_popup_then([slot] { return open_tournament_invitations_screen(slot), REBUILD; });
        };
    }

    std::optional<OFFER> get_offer(const CLUB *guest) const override
    {
        const FRIENDLY_TOURNAMENT *tournament = friendly->get_tournament(slot, start);
        if (!is_popup() || !tournament || tournament->comp) return {};
        if (tournament->has_club(guest)) return OFFER{format_message("Uninvite Club"), [=, this] { ask_to_uninvite(guest); }};
        if (!tournament->has_club(nullptr)) return {};
        return OFFER{format_message("Invite Club"),
                     [=, this, format = tournament->rules.format] { ask_to_invite(guest, format); }};
    }

    void ask_to_uninvite(const CLUB *guest) const
    {
        confirm_for_club(
            club, format_message("Uninvite To Tournament"),
            phrase("Withdraw {}<%s - club>{s} invitation to the <%s - competition> tournament starting on {}<%s - date> ?",
                   brief(guest), name, long_date(start)),
            change(guest, false));
    }

    void ask_to_invite(const CLUB *guest, FRIENDLY_EVENT format) const
    {
        const std::string title = format_message("Invite To Tournament");
        if (friendly->get_club_day_status(guest, start, format).status != FRIENDLY_DAY::AVAILABLE)
            return tell_unavailable(
                club, title,
                phrase("{}<%s - club>{} are unavailable for the <%s - competition> tournament starting on {}<%s - date>.",
                       brief(guest), name, long_date(start)));
        confirm_for_club(club, title,
                         phrase("Invite {}<%s - club>{} to the <%s - competition> tournament starting on {}<%s - date> ?",
                                brief(guest), name, long_date(start)),
                         change(guest, true));
    }

    int slot;
    DATE start;
    std::string name;
};

} // namespace

void open_configure_tournament_dialog(const CLUB *host, const TOURNAMENT_RULES &rules,
                                      std::function<void(const TOURNAMENT_RULES &)> keep)
{
    screen_manager.open<CONFIGURE_TOURNAMENT_DIALOG>(host, rules, std::move(keep));
}

void open_tournament_invitations_screen(int slot)
{
    if (const FRIENDLY_TOURNAMENT *tournament = friendly->get_tournament(slot))
        screen_manager.open<TOURNAMENT_INVITATIONS_SCREEN>(*tournament);
}
