// The screens with which a manager arranges friendlies, and what the club screen shows of them. Only the fixtures of a club have
// the menu that leads here: national sides arrange nothing.
#pragma once

#include "game/comp/friendly/friendly_news.h"
#include "game/screens/popups.h"

void open_arrange_friendly_screen(const CLUB *club, bool at_home);
void open_tour_nation_screen(const CLUB *club);
void open_tour_dates_screen(const CLUB *club, const NATION *nation);
void open_tour_club_screen(const TOUR &tour);
/// Asks for the rules, then the dates, then the guests.
void open_arrange_tournament_screen(const CLUB *club);
void open_configure_tournament_dialog(const CLUB *host, const TOURNAMENT_RULES &rules,
                                      std::function<void(const TOURNAMENT_RULES &)> keep);

/// The row of a day in a list of fixtures, if a friendly, a tour or a tournament is planned for it but has no fixture yet. Else
/// empty.
std::vector<CELL> make_arrangement_row(const CLUB *club, DATE day, const FRIENDLY_DAY &plans);

// These ask for confirmation first.

void ask_to_cancel(const CLUB *club, const FIXTURE &fixture);
void ask_to_cancel(const CLUB *club, const FRIENDLY_REQUEST &request);
void ask_to_cancel(const CLUB *club, const TOUR &tour);
void ask_to_cancel(const CLUB *club, const FRIENDLY_TOURNAMENT &tournament);

/// A screen from which the manager goes to look for an opponent. While it is open, the screens of other clubs have a button for
/// its offer.
class INVITING_SCREEN : public POPUP_SCREEN
{
public:
    struct OFFER {
        std::string label;
        std::function<void()> click;
    };
    /// Called only for clubs that the manager doesn't run, and never for a national side.
    virtual std::optional<OFFER> get_offer(const CLUB *guest) const = 0;

protected:
    explicit INVITING_SCREEN(const CLUB *own_club) : POPUP_SCREEN(own_club), club(own_club) {}

    enum PLACE { AT_OUR_GROUND, AT_THEIR_GROUND, ON_OUR_TOUR };
    /// When clicked, the offer asks for confirmation, or says that the guest has no time. After `invite` this screen closes.
    OFFER offer_match(const CLUB *guest, DATE day, PLACE place, std::function<void()> invite) const;

    const CLUB *club;
};
/// Adds the button of the open INVITING_SCREEN to the club's title. Returns false if there is nothing to offer.
bool add_invitation_button(const CLUB *club);

void tell_unavailable(const CLUB *club, const std::string &title, const COMP_TEXT &text);
