// A manager's answers to the press.
#include "engine/report.h"
#include "game/database/person_names.h"
#include "game/media/media.h"
#include "game/media/press_news.h"
#include "game/screens/popups.h"

#include <algorithm>

namespace {

struct LABELS {
    int first, last; ///< press codes
    const char *backing, *criticising;
};
/// In this table and the next one, the first row that has the code counts. So a single code stands above a range that contains
/// it, and the last row is for all codes that have no row of their own.
constexpr LABELS ANSWERS[] = {
    {OUT_OF_FAVOUR, OUT_OF_FAVOUR, "He will feature in my plans", "He is surplus to requirements"},
    {ANGRY_AT_LEAVING_PITCH, ANGRY_AT_LEAVING_PITCH, "Deny rift", "Admit rift"},
    {RIFT_REPORTED, RIFT_ADMITTED, "Deny rift", "Admit rift"},
    {MAY_BE_LEAVING, MAY_BE_LEAVING, "Deny rumour", "Confirm rumour"},
    {NEAR_FIRST_CAP, STARRED_AT_TOURNAMENT, "Build up praise", "Play down praise"},
    {SUPPORTERS_COMPLAIN, SUPPORTERS_LOSE_PATIENCE, "Defend Team", "Criticise Team"},
    {TIPPED_FOR_THE_DROP, TIPPED_FOR_THE_DROP, "We will survive", "We live in hope"},
    {PROMOTION_WRITTEN_OFF, TITLE_WRITTEN_OFF, "We are challengers", "We were never challengers"},
    {SILVERWARE_WRITTEN_OFF, SILVERWARE_WRITTEN_OFF, "We will be challenging", "We have no expectation anyway"},
    {CALLED_BORING, CALLED_BORING, "We are building for the future", "We need to improve"},
    {NATION_WRITTEN_OFF, NATION_WRITTEN_OFF, "We will be in the final reckoning", "We have no expectation anyway"},
    {STARVED_OF_CHANCES, STARVED_OF_CHANCES, "Blame team", "Blame player"},
    {NATION_TIPPED, NATION_TIPPED, "We are challengers", "We have no expectation"},
    {SPENDING_SPREE, SPENDING_SPREE, "We will be challengers", "We need time to gel"},
    {CONTINENT_WITHIN_REACH, CONTINENT_WITHIN_REACH, "We can conquer", "We are not yet good enough"},
    {TITLE_FAVOURITES, TITLE_FAVOURITES, "We are challengers", "Play down talk of winning it"},
    {TIPPED_FOR_PROMOTION, TIPPED_FOR_PROMOTION, "We are challengers", "Play down talk of going up"},
    {TIPPED_TO_ESCAPE, TIPPED_TO_ESCAPE, "We will stay up", "We are still in trouble"},
    {TITLE_FOR_THE_LEADERS, TITLE_FOR_THE_LEADERS, "We are challengers", "Play down talk of winning it"},
    {TITLE_FOR_AN_OUTSIDER, TITLE_FOR_A_CHALLENGER, "We are challengers", "Deny ambition for title"},
    {0, UINT8_MAX, "Defend Player", "Criticise Player"},
};

#define TO_THEM "\n\nChoose your response to them"
#define TO_HIM "\n\nChoose your response to him"
#define PLAYER "<%s - Player Name (eg. Varzetti)>"
#define SOMEBODY "<%s - staff name eg Alex Kinnaird>"
// The brace stays open. The sentence closes it, in the genitive with "s}".
#define THE_NATION "{}<%s - Nation eg England>{"
#define THE_CONTINENT "{}<%s continent eg Africa>{}"

enum SUBJECT { NO_NAME, THE_PLAYER, THE_SIDE, ITS_CONTINENT };
struct ASKED {
    int first, last; ///< press codes
    SUBJECT subject;
    const char *by_press;
    const char *by_person = nullptr; ///< used instead if a person is quoted
};
constexpr ASKED QUESTIONS[] = {
    {LOYALTY_QUESTIONED, LOYALTY_QUESTIONED, THE_PLAYER, "The media have questioned " PLAYER "{s} loyalty to the club." TO_THEM},
    {OUT_OF_FAVOUR, OUT_OF_FAVOUR, THE_PLAYER, "The media have suggested that " PLAYER " is out of favour." TO_THEM},
    {TOO_INDISCIPLINED, TOO_INDISCIPLINED, THE_PLAYER,
     "The media have speculated that " PLAYER " is too indisciplined for first team football." TO_THEM},
    {NOT_READY, NOT_READY, THE_PLAYER, "The media have questioned whether " PLAYER " is ready for first team football." TO_THEM},
    {LAX_IN_TRAINING, LAX_IN_TRAINING, THE_PLAYER,
     "The media have questioned the effect of " PLAYER "{s} lax attitude towards training." TO_THEM},
    {POOR_BUY, POOR_BUY, THE_PLAYER, "The media have questioned the wisdom of signing " PLAYER "." TO_THEM},
    {ANGRY_AT_LEAVING_PITCH, ANGRY_AT_LEAVING_PITCH, THE_PLAYER,
     "The media have indicated that " PLAYER " was unhappy at being substituted." TO_THEM},
    {NOT_GIVING_HIS_ALL, NOT_GIVING_HIS_ALL, THE_PLAYER,
     "The media have questioned whether " PLAYER " is giving his all during matches since deciding to leave the club." TO_THEM},
    {COMPLACENT, COMPLACENT, THE_PLAYER, "The media have accused " PLAYER " of complacency." TO_THEM},
    {UNDER_ACHIEVING, UNDER_ACHIEVING, THE_PLAYER, "The media have accused " PLAYER " of under-achieving this season." TO_THEM},
    {BLAMES_TEAM_MATES, BLAMES_TEAM_MATES, THE_PLAYER,
     "The media quoted " PLAYER " as questioning his team-mates' ability." TO_THEM},
    {MAY_BE_LEAVING, MAY_BE_LEAVING, THE_PLAYER,
     "The media have speculated that " PLAYER " may be leaving the club in the near future." TO_THEM},
    {INSULTED_FANS, INSULTED_FANS, THE_PLAYER, "The media quoted " PLAYER " as insulting the club's fans." TO_THEM},
    {RIFT_REPORTED, RIFT_REPORTED, THE_PLAYER,
     "The media have indicated that there is a rift between yourself and " PLAYER "." TO_THEM},
    {RIFT_ADMITTED, RIFT_ADMITTED, THE_PLAYER, "The media have quoted " PLAYER " as saying there is a rift between you." TO_THEM},
    {LEFT_OUT, LEFT_OUT, THE_PLAYER,
     PLAYER " has gone public and complained of being left out of your squad.\n\nChoose your response to the press"},
    {NEAR_FIRST_CAP, STARRED_AT_TOURNAMENT, THE_PLAYER,
     "The media have been praising <%s - Player Name (eg. Ronan Keddie)>{s} ability." TO_THEM},
    {SUPPORTERS_COMPLAIN, SUPPORTERS_COMPLAIN, NO_NAME,
     "The club's supporters have been complaining about the club's recent performances." TO_THEM},
    {SUPPORTERS_LOSE_PATIENCE, SUPPORTERS_LOSE_PATIENCE, NO_NAME,
     "Your supporters are reported to have lost patience with the team after the last result." TO_THEM},
    {TIPPED_FOR_THE_DROP, TIPPED_FOR_THE_DROP, NO_NAME, "The media have tipped your team for the drop." TO_THEM,
     SOMEBODY " has tipped your team for the drop." TO_HIM},
    {PROMOTION_WRITTEN_OFF, PROMOTION_WRITTEN_OFF, NO_NAME, "The media have been writing off your chances of promotion." TO_THEM,
     SOMEBODY " has written off your chances of promotion." TO_HIM},
    {TITLE_WRITTEN_OFF, TITLE_WRITTEN_OFF, NO_NAME, "The media have been writing off your chances of winning the title." TO_THEM,
     SOMEBODY " has written off your chances of winning the title." TO_HIM},
    {SILVERWARE_WRITTEN_OFF, SILVERWARE_WRITTEN_OFF, NO_NAME,
     "The media have written off your chances of silverware this season." TO_THEM,
     SOMEBODY " has written off your chances of silverware this season." TO_HIM},
    {CALLED_BORING, CALLED_BORING, NO_NAME, "The media have labelled your team 'boring'." TO_THEM,
     SOMEBODY " has labelled your team 'boring'." TO_HIM},
    {NATION_WRITTEN_OFF, NATION_WRITTEN_OFF, THE_SIDE, "The media have written off " THE_NATION "s} chances." TO_THEM,
     SOMEBODY " has written off " THE_NATION "s} chances." TO_HIM},
    {STARVED_OF_CHANCES, STARVED_OF_CHANCES, THE_PLAYER,
     "The media have accused your team of failing to provide chances for <%s - Player Name (eg. Danny Pellow)>." TO_THEM},
    {NATION_TIPPED, NATION_TIPPED, THE_SIDE, "The media are tipping " THE_NATION "} for glory." TO_THEM,
     SOMEBODY " has tipped " THE_NATION "} for glory." TO_HIM},
    {SPENDING_SPREE, SPENDING_SPREE, NO_NAME, "The media expect your purchases to bring immediate results." TO_THEM},
    {CONTINENT_WITHIN_REACH, CONTINENT_WITHIN_REACH, ITS_CONTINENT,
     "The media have tipped your team to conquer " THE_CONTINENT "." TO_THEM,
     SOMEBODY " has tipped your team to conquer " THE_CONTINENT "." TO_HIM},
    {TIPPED_FOR_PROMOTION, TIPPED_FOR_PROMOTION, NO_NAME, "The media have tipped your team for promotion." TO_THEM,
     SOMEBODY " has tipped your team for promotion." TO_HIM},
    {TIPPED_TO_ESCAPE, TIPPED_TO_ESCAPE, NO_NAME, "The media have tipped your team to escape the drop." TO_THEM,
     SOMEBODY " has tipped your team to escape the drop." TO_HIM},
    {TITLE_FAVOURITES, TITLE_FOR_A_CHALLENGER, NO_NAME,
     "The media have been discussing your chances of winning the title." TO_THEM,
     SOMEBODY " has been discussing your chances of winning the title." TO_HIM},
    {0, UINT8_MAX, THE_PLAYER, "The media have questioned " PLAYER "{s} ability." TO_THEM},
};

#undef TO_THEM
#undef TO_HIM
#undef PLAYER
#undef SOMEBODY
#undef THE_NATION
#undef THE_CONTINENT

/// Returns the first row whose range has the code. The last row has all codes.
template <class ROW, size_t COUNT> const ROW &row_of(const ROW (&rows)[COUNT], int code)
{
    return *std::ranges::find_if(rows, [code](const ROW &row) { return code >= row.first && code <= row.last; });
}

COMP_TEXT ask_about(const PRESS_SUBJECT &subject)
{
    const ASKED &asked = row_of(QUESTIONS, subject.code);
    const bool quotes = asked.by_person && subject.person.staff;
    std::vector<ARGUMENT> names;
    if (quotes || asked.subject == THE_PLAYER) names.push_back(full(subject.person));
    if (asked.subject == THE_SIDE) names.push_back(brief(subject.club));
    if (asked.subject == ITS_CONTINENT) names.push_back(continent_of(subject.club->nation));
    COMP_TEXT text;
    text.add(quotes ? asked.by_person : asked.by_press, names);
    return text;
}

class RESPONSE_DIALOG : public POPUP_SCREEN
{
public:
    RESPONSE_DIALOG(STAFF &manager, int32_t news_item) : POPUP_SCREEN(&manager), human(manager), item(news_item) {}

private:
    /// Each story has a dialog of its own.
    bool is_same_popup(const SCREEN &other) const override
    {
        return POPUP_SCREEN::is_same_popup(other) && static_cast<const RESPONSE_DIALOG &>(other).item == item;
    }

    /// Returns the story, or null if the news item is gone.
    static ANSWERABLE_NEWS *as_story(const std::unique_ptr<ANY_NEWS> &piece)
    {
        return dynamic_cast<ANSWERABLE_NEWS *>(piece.get());
    }

    void build_page() override
    {
        const NEWS_ITEM *stored = news->find_item(human, item);
        const std::unique_ptr<ANY_NEWS> piece = stored ? read_any_news(*stored) : nullptr;
        const ANSWERABLE_NEWS *story = as_story(piece);
        if (!story) return add_answers({go_back()});
        const PRESS_SUBJECT subject = story->subject();
        add_club_frame(subject.club, format_staff_name(&human), format_message("Select Media Response"));
        const int area = add_area(CONTENT_RECT, {.rows = 14, .box = BOX_SHADED});
        int row = add_wrapped_text(area, CONTENT_RECT.x1 + 10, CONTENT_RECT.x2 - 10, 0, ask_about(subject), {.font = 3}) + 3;
        const LABELS &labels = row_of(ANSWERS, subject.code);
        const std::pair<PRESS_ANSWER, const char *> offered[] = {
            {BACKS_HIM, labels.backing}, {CRITICISES_HIM, labels.criticising}, {NO_COMMENT, "No Comment"}};
        for (const auto &[choice, label] : offered)
            add_option_button(in_cell(area, 0, row++), translate(label), choice == answer,
                              on_click([this, choice] { answer = choice; }));
        add_answers({closing_answer(format_message("Cancel")), {format_message("Ok"), [this] { return give_answer(); }}});
    }

    CODE give_answer() const
    {
        NEWS_ITEM *stored = news->find_item(human, item);
        const std::unique_ptr<ANY_NEWS> piece = stored ? read_any_news(*stored) : nullptr;
        ANSWERABLE_NEWS *story = as_story(piece);
        if (!story || story->answer != NO_ANSWER_YET) return CLOSE_POPUP;
        story->answer = answer;
        write_news(*piece, *stored);
        const PRESS_SUBJECT subject = story->subject();
        STAFF *person = subject.person.find();
        media->note_answer(person, subject.club, PRESS_TYPE(piece->type()), subject.code, answer);
        if (piece->type() == CLUB_STORY_TYPE) media->respond_to_club_story(subject.club, subject.code, answer, person);
        else media->respond_to_player_story(person, subject.club, subject.code, answer);
        return CLOSE_POPUP;
    }

    STAFF &human;
    const int32_t item;
    PRESS_ANSWER answer = NO_COMMENT;
};

} // namespace

void open_response_dialog(STAFF &human, int32_t item)
{
    if (news->find_item(human, item)) screen_manager.open<RESPONSE_DIALOG>(human, item);
    else report_error("no such story");
}
