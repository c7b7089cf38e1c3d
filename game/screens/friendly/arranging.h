// The screens with which a manager arranges friendlies, and what the club screen shows of them.
#pragma once

#include "game/comp/friendly/friendly_news.h"
#include "game/screens/popups.h"

void open_arrange_friendly_screen(const CLUB *club, bool at_home);
void open_tour_nation_screen(const CLUB *club);
void open_tour_dates_screen(const CLUB *club, const NATION *nation);
void open_tour_club_screen(const TOUR &tour);
/// First its rules, then its dates, then its invitations.
void open_arrange_tournament_screen(const CLUB *club);
void open_configure_tournament_dialog(const CLUB *host, const TOURNAMENT_RULES &rules,
                                      std::function<void(const TOURNAMENT_RULES &)> keep);

/// The row of a list of fixtures for a day with a request, a tour or a tournament that has no fixture yet; else none.
std::vector<CELL> make_arrangement_row(const CLUB *club, DATE day, const FRIENDLY_DAY &plans);

// Each asks first.

void ask_to_cancel(const CLUB *club, const FIXTURE &fixture);
void ask_to_cancel(const CLUB *club, const FRIENDLY_REQUEST &request);
void ask_to_cancel(const CLUB *club, const TOUR &tour);
void ask_to_cancel(const CLUB *club, const FRIENDLY_TOURNAMENT &tournament);

/// A screen from which the manager goes looking for an opponent. While it is open, the club screens offer its invitation.
class INVITING_SCREEN : public POPUP_SCREEN
{
public:
    struct OFFER {
        std::string label;
        std::function<void()> click;
    };
    /// For a club other than the manager's own.
    virtual std::optional<OFFER> get_offer(const CLUB *guest) const = 0;

protected:
    explicit INVITING_SCREEN(const CLUB *own_club) : POPUP_SCREEN(own_club), club(own_club) {}

    /// Asks to confirm, or says that the guest is not free. After `invite` this screen closes.
    enum PLACE { AT_OUR_GROUND, AT_THEIR_GROUND, ON_OUR_TOUR };
    OFFER offer_match(const CLUB *guest, DATE day, PLACE place, std::function<void()> invite) const;

    const CLUB *club;
};
/// In the corner of a club's title. False when there is nothing to invite it to.
bool add_invitation_button(const CLUB *club);

/// With its weekday.
WORD long_date(DATE day);
void tell_unavailable(const CLUB *club, const std::string &title, const COMP_TEXT &text);
