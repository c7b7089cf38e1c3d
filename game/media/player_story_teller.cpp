#include "game/media/player_story_teller.h"

#include "game/people/player_description.h"

PLAYER_STORY_TELLER::PLAYER_STORY_TELLER(const PLAYER_STORY &its_story, DATE day_of_story, NEWS_TEXT &its_text)
    : story(its_story), sent(day_of_story), text(its_text)
{
    note(AT_HOME, is_home_reader(text.reader, story.club->nation));
    note(TO_MANAGER, story.manager.find() == &text.reader);
}

void PLAYER_STORY_TELLER::tell(std::span<const STORY_TEXT> rows, int code, int choice) const
{
    const auto row = std::ranges::find_if(rows, [&](const STORY_TEXT &each) { return each.suits(code, choice, met); });
    if (row != rows.end()) tell(row->text);
}

void PLAYER_STORY_TELLER::tell(const LETTERED_TEXT &words) const
{
    words.tell(text, [this](char letter) { return find_argument(letter); });
}

WORD PLAYER_STORY_TELLER::position_of_player() const
{
    if (story.player.staff == story.manager.staff) return {translate("player-manager"), 0};
    return format_position_description(uint16_t(story.positions));
}

WORD PLAYER_STORY_TELLER::kind_of_player() const
{
    const WORD style = format_player_style_description(story.player.find(), uint16_t(story.positions), story.qualities);
    return style.text.empty() ? position_of_player() : style;
}

ARGUMENT PLAYER_STORY_TELLER::find_argument(char letter) const
{
    const NATION *nation = story.club->nation;
    if (letter >= '0' && letter <= '9') return adjective_by_digit(nation, letter);
    switch (letter) {
    case 'P': return full(story.player);
    case 'Q': return brief(story.player);
    case 'Y': return full(story.nation);
    case 'D': return kind_of_player();
    case 'M': return full(story.manager);
    case 'L': return brief(story.manager);
    case 'C': return brief(story.club);
    case 'F': return full(story.club);
    case 'N': return brief(nation);
    case 'O': return full(story.match.result.opponent);
    case 'S': return score(story.match.result);
    case 'T': return title(story.match.result);
    case 'W': return story.outlet.name(text.reader, nation);
    case 'r': return story.match.outcome();
    case 'v': return turn_of_wording(story.player, sent);
    default: return find_own_argument(letter);
    }
}
