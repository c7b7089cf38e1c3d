// The menus for a competition's stages, groups and rounds.
#include "game/comp/cups/cup.h"
#include "game/comp/round_names.h"
#include "game/news/words.h"
#include "game/screens/competition/competition_views.h"

#include <algorithm>

namespace {

struct STAGE_CHOICE {
    int stage_code, round_code, stage, round;
    bool is_shown;
};

struct CHOOSER {
    std::string label;
    std::vector<STAGE_CHOICE> choices = {};
};

/// Lists the rounds that have been drawn. The match for third place comes before the final.
std::vector<STAGE_CHOICE> list_rounds(const CUP &tree, int stage_code, const COMP_CHOICES &shown)
{
    std::vector<STAGE_CHOICE> rounds;
    for (int round = 0; round < std::ssize(tree.rounds); round++)
        if (is_round_drawn(tree, round))
            rounds.push_back({stage_code, tree.rounds[size_t(round)].round_code, tree.stage_index, round,
                              shown.stage == tree.stage_index && shown.round == round});
    if (rounds.size() > 1 && rounds.back().round_code == THIRD_PLACE) std::swap(rounds.back(), rounds[rounds.size() - 2]);
    return rounds;
}

/// The menus of a competition. `main` lists its stages, and all groups of one phase count as one stage. `second` lists the
/// groups or rounds of the stage that is shown. If there is only one stage or phase, its groups or rounds are in `main`. So are
/// the rounds of a knock-out stage that has no name, or of which only one round has been drawn.
struct STAGE_MENUS {
    const COMP &comp;
    const COMP_CHOICES &shown;
    std::vector<COMP *> stages = comp.all_stages();
    CHOOSER main{format_message("Stage")}, second{};

    STAGE_CHOICE whole_stage(const COMP &stage) const
    {
        return {stage.stage_code, 0, stage.stage_index, COMP_CHOICES::UNDER_WAY, shown.stage == stage.stage_index};
    }

    void add_groups(std::span<COMP *> groups)
    {
        CHOOSER chooser{format_message("Group")};
        for (const COMP *group : groups) chooser.choices.push_back(whole_stage(*group));
        if (has_runners_up_table(comp))
            chooser.choices.push_back({SECOND_PLACED_TEAMS, 0, COMP_CHOICES::RUNNERS_UP, COMP_CHOICES::UNDER_WAY,
                                       shown.stage == COMP_CHOICES::RUNNERS_UP});
        if (groups.size() == stages.size()) {
            main = chooser;
            return;
        }
        STAGE_CHOICE phase = whole_stage(*groups.front());
        phase.stage_code = map_stage_code(phase.stage_code);
        phase.is_shown = std::ranges::any_of(chooser.choices, &STAGE_CHOICE::is_shown);
        main.choices.push_back(phase);
        if (phase.is_shown) second = chooser;
    }

    void add_tree(const CUP &tree)
    {
        const std::vector<STAGE_CHOICE> rounds = list_rounds(tree, tree.stage_code, shown);
        if (stages.size() == 1) main.label = format_message("Round");
        if (stages.size() == 1 || tree.stage_code == 0 || rounds.size() == 1) {
            main.choices.insert(main.choices.end(), rounds.begin(), rounds.end());
            return;
        }
        main.choices.push_back(whole_stage(tree));
        if (shown.stage == tree.stage_index) second = {format_message("Round"), list_rounds(tree, 0, shown)};
    }

    void collect()
    {
        constexpr int NO_GROUP = -1; // from `map_stage_code`, for a stage that belongs to no phase of groups
        size_t next = 0;
        while (next < stages.size()) {
            const size_t first = next++;
            const int phase = map_stage_code(stages[first]->stage_code);
            if (phase != NO_GROUP) { // its other groups follow directly
                while (next < stages.size() && map_stage_code(stages[next]->stage_code) == phase) next++;
                add_groups(std::span(stages).subspan(first, next - first));
            } else if (const CUP *tree = comp.get_tree(stages[first]->stage_index)) add_tree(*tree);
            else main.choices.push_back(whole_stage(*stages[first]));
        }
    }
};

} // namespace

int add_stage_round_selectors(const COMP_PAGE &page)
{
    STAGE_MENUS menus{page.comp, page.choices};
    menus.collect();
    const CUP *tree = page.comp.get_tree(-1);
    if (menus.stages.size() == 1 && (!tree || tree->rounds.size() == 1)) return 0; // nothing to choose, now or later
    int count = 0;
    for (const CHOOSER &chooser : {menus.main, menus.second}) {
        if (chooser.choices.empty()) continue;
        const int menu = add_menu(page.frame.right_control(count++), chooser.label);
        for (const STAGE_CHOICE &choice : chooser.choices) {
            const std::string name = format_stage_round(choice.stage_code, choice.round_code);
            add_entry(menu, name.empty() ? format_message("League") : name, page.stage_link(choice.stage, choice.round));
        }
    }
    return count;
}

void add_draw_notice(const RECT &rect, std::optional<DATE> date)
{
    if (date)
        add_message(rect,
                    format_message("The draw will be made on {}<%s - date >.", WORD{date->format_long(), weekday(*date).code}));
    else add_message(rect, format_message("The draw has not yet been made."));
}
