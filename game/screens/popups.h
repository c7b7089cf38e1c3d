// Popups: the one way to ask a question, and what a popup with a page of its own is made of.
//
//     show_notice(format_message("Unable To Save"), reason, club);
//     ask_to_confirm(said("Release <%s - player> ?", full(PERSON(player))), [player] { release(player); }, club);
//     ask({.club = club, .heading = said("Invitation"), .text = question, .answers = {go_back(), {format_message("Yes"), accept}}});
#pragma once

#include "game/news/words.h"
#include "game/screens/browsing.h"

/// A sentence whose names are links.
template <class... ARGS> COMP_TEXT said(SOURCE_TEXT<std::type_identity_t<ARGS>...> english, const ARGS &...args)
{
    COMP_TEXT text;
    text.add(english.english, {ARGUMENT(args)...});
    return text;
}

/// One that only closes its popup.
ANSWER leave(std::string text);
ANSWER go_back();
/// "Next", to the screen that was left with Back.
ANSWER go_forward();
/// `add_bottom_buttons` with keys: Escape presses the first, and Return the second of two.
void add_answers(const std::vector<ANSWER> &answers);
/// With Escape alone: in a form Return goes on to the next field.
void add_form_answers(const std::vector<ANSWER> &answers);

/// A message that a file operation has failed, with the system's reason.
COMP_TEXT with_file_error(COMP_TEXT message);

struct QUESTION {
    const CLUB *club = nullptr; ///< for the title bar; none: the current human's own name stands there
    COMP_TEXT heading, text;
    std::vector<ANSWER> answers = {go_back()};
    std::string title = {};                    ///< instead of the club's name
    std::optional<TITLE_COLOURS> colours = {}; ///< instead of the club's
    bool can_be_left = false;                  ///< the game goes on without an answer
};
void ask(QUESTION question);
/// "No" and "Yes". After the work the question closes, and with CLOSE_ALL_POPUPS the screen that asked it too.
std::vector<ANSWER> no_or_yes(std::function<void()> work, SCREEN::CODE closing = SCREEN::CLOSE_POPUP);
/// The same, but the task runs when the question has closed, and its CODE is for the screen below.
std::vector<ANSWER> no_or_yes_then(TASK on_yes);
/// "Please Confirm", with `no_or_yes_then`.
void ask_to_confirm(const COMP_TEXT &question, TASK on_yes, const CLUB *club = nullptr, const std::string &title = {});
void show_notice(const std::string &heading, const COMP_TEXT &text, const CLUB *club = nullptr, const std::string &title = {});

/// A popup with a page of its own, which ends with `add_answers`. One of a class can be left open for each subject.
class POPUP_SCREEN : public GAME_SCREEN
{
public:
    explicit POPUP_SCREEN(const void *its_subject) : GAME_SCREEN(POPUP), subject(its_subject) {}
    bool is_same_popup(const SCREEN &other) const override;

private:
    void add_history_buttons() final {}

    const void *subject; ///< the record that it is about
};

// What the frame of a popup may show

/// The club's picture and colours.
void add_club_frame(const CLUB *club, const std::string &title, const std::string &subtitle);
void add_club_title(const CLUB *club);
void add_linked_subtitle(const COMP_TEXT &text);
/// A shaded box with a few lines, each in the middle.
void add_remarks(const RECT &rect, const COMP_TEXT &text, int rows);
