#include "game/media/player_story_teller.h"

#include "game/people/player_description.h"

PLAYER_STORY_TELLER::PLAYER_STORY_TELLER(const PLAYER_STORY &its_story, NEWS_TEXT &its_text) : story(its_story), text(its_text)
{
    note(AT_HOME, is_home_reader(text.reader, story.club->nation));
    note(TO_MANAGER, story.manager.find() == &text.reader);
}

void PLAYER_STORY_TELLER::tell(std::span<const STORY_TEXT> rows, int code, int choice) const
{
    const auto row = std::ranges::find_if(rows, [&](const STORY_TEXT &each) { return each.suits(code, choice, met); });
    if (row != rows.end()) tell(row->text);
}

void PLAYER_STORY_TELLER::tell(const TABLE_TEXT &words) const
{
    text.add(words.english, words.find_arguments([this](TEXT_ARGUMENT name) { return find_argument(name); }));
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

ARGUMENT PLAYER_STORY_TELLER::find_argument(TEXT_ARGUMENT name) const
{
    using enum TEXT_ARGUMENT;
    const NATION *nation = story.club->nation;
    switch (name) {
    case PLAYER_NAME: return full(story.player);
    case PLAYER_SURNAME: return brief(story.player);
    case PLAYER_NATION: return full(story.nation);
    case PLAYER_TYPE: return kind_of_player();
    case MANAGER_NAME: return full(story.manager);
    case MANAGER_SURNAME: return brief(story.manager);
    case CLUB_NAME: return brief(story.club);
    case FULL_CLUB_NAME: return full(story.club);
    case NATION_NAME: return brief(nation);
    case FULL_OPPONENT_NAME: return full(story.match.result.opponent);
    case MATCH_SCORE: return score(story.match.result);
    case MATCH_TITLE: return title(story.match.result);
    case OUTLET_NAME: return story.outlet.name(text.reader, nation);
    case MATCH_RESULT: return story.match.outcome();
    default: return find_own_argument(name);
    }
}
