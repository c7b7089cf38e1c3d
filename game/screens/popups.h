// Popups: questions and notices, and the base for popups with a page of their own.
//
//     show_notice(format_message("Unable To Save"), reason, club);
//     ask_to_confirm(said("Release <%s - player> ?", full(PERSON(player))), [player] { release(player); }, club);
//     ask({.club = club, .heading = said("Invitation"), .text = question, .answers = {go_back(), {format_message("Yes"), accept}}});
#pragma once

#include "game/news/words.h"
#include "game/screens/browsing.h"

/// Formats a sentence in which the names are links.
template <class... ARGS> COMP_TEXT said(SOURCE_TEXT<std::type_identity_t<ARGS>...> english, const ARGS &...args)
{
    COMP_TEXT text;
    text.add(english.english, {ARGUMENT(args)...});
    return text;
}

/// An answer that only closes its popup.
ANSWER closing_answer(std::string text);
ANSWER go_back();
/// "Next": leads to the screen that the manager has left with Back.
ANSWER go_forward();
/// Adds the buttons with `add_bottom_buttons`, and keys for them: Escape presses the first, and Return the last if there are no
/// more than two. `by_letters` adds Y and N for the same two answers.
void add_answers(const std::vector<ANSWER> &answers, bool by_letters = false);
/// The same with Escape alone, for a page with text fields, in which Return goes to the next field.
void add_form_answers(const std::vector<ANSWER> &answers);

/// Adds the system's reason to a message that a file operation has failed.
COMP_TEXT with_file_error(COMP_TEXT message);

struct QUESTION {
    const CLUB *club = nullptr; ///< for the title bar; null: the current human's name
    COMP_TEXT heading, text;
    std::vector<ANSWER> answers = {};          ///< if empty, there is only "Back", and the game may go on without an answer
    std::string title = {};                    ///< instead of the club's name
    std::optional<TITLE_COLOURS> colours = {}; ///< instead of the club's
    std::function<void()> set_picture = {};    ///< unset: the picture of the screen below
    bool can_be_left = false;                  ///< true if the game may go on without an answer
    const void *subject = nullptr;             ///< tells questions apart that have the same words
};
/// For `set_picture`: the picture of the club or, without one, any picture.
std::function<void()> picture_of(const CLUB *club);
void ask(QUESTION question);
/// The answers "No" and "Yes". After `work` the question closes; with CLOSE_ALL_POPUPS also the screen that has asked it.
std::vector<ANSWER> no_or_yes(std::function<void()> work, SCREEN::CODE closing = SCREEN::CLOSE_POPUP);
/// The same, but the task runs after the question has closed, and the screen below gets its CODE.
std::vector<ANSWER> no_or_yes_then(TASK on_yes);
/// Asks "Please Confirm" with the answers of `no_or_yes_then`.
void ask_to_confirm(const COMP_TEXT &question, TASK on_yes, const CLUB *club = nullptr, const std::string &title = {},
                    std::function<void()> set_picture = {});
void show_notice(const std::string &heading, const COMP_TEXT &text, const CLUB *club = nullptr, const std::string &title = {});

/// A popup with a page of its own. `build_page` ends with `add_answers`. A class can have one open popup for each `its_subject`.
class POPUP_SCREEN : public GAME_SCREEN
{
public:
    explicit POPUP_SCREEN(const void *its_subject) : GAME_SCREEN(POPUP), subject(its_subject) {}
    bool is_same_popup(const SCREEN &other) const override;

private:
    void add_history_buttons() final {}

    const void *subject; ///< the record that the popup is about
};

// The frame of a popup

/// Sets the club's picture, and adds the title in its colours and the subtitle.
void add_club_frame(const CLUB *club, const std::string &title, const std::string &subtitle);
void add_club_title(const CLUB *club);
void add_linked_subtitle(const COMP_TEXT &text);
/// Adds a shaded box with a few centred lines.
void add_remarks(const RECT &rect, const COMP_TEXT &text, int rows);
