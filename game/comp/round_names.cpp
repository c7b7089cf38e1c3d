#include "game/comp/round_names.h"

#include "engine/language/grammar.h"
#include "engine/language/language.h"
#include "engine/language/text.h"
#include "game/comp/stage_codes.h"

namespace {

/// The names with codes from `first` to `last` have this grammar code, which says their gender and number. The translations
/// of a language use the same codes, whose meaning grammar_tables.cpp shows. Of ranges that overlap, the first one counts. A name
/// in no range, such as the final, has code 0, which stands for a name without an article. Plain numbers are round codes with
/// their match number (fixture.h), so 3 is "First Leg".
struct GRAMMAR_RANGE {
    int first, last, grammar_class;
};

constexpr GRAMMAR_RANGE FRENCH_CLASSES[] = {
    {3, 3, 5},
    {1, 94, 2},
    {SECOND_PLACED_TEAMS, SECOND_PLACED_TEAMS, 3},
    {GROUP_1, SECOND_ROUND_GROUP_5, 2},
    {PREMIER_AND_FIRST_SOUTH, PREMIER_AND_FIRST_NORTH, 0},
    {EASTERN_CONFERENCE_PLAY_OFF, WESTERN_CONFERENCE_PLAY_OFF, 3},
    {PLAY_OFF_GROUP_1, PLAY_OFF_GROUP_2, 2},
    {GROUP_STAGE, GROUP_STAGE, 3},
    {SEMI_FINAL_GROUP_1, SOUTHERN_SECTION, 1},
};
constexpr GRAMMAR_RANGE GERMAN_CLASSES[] = {
    {1, 5, 3},
    {120, 135, 3},
    {SECOND_PLACED_TEAMS, SECOND_PLACED_TEAMS, 0},
    {MLS_CUP, MLS_CUP, 1},
    {GROUP_STAGE, GROUP_STAGE, 4},
    {FIRST_SOUTH_AND_SECOND, FIRST_NORTH_AND_SECOND, 0},
    {PROMOTION_STAGE, PROMOTION_STAGE, 1},
    {PHASE_1_GROUPS, PHASE_2_GROUPS, 4},
    {PROMOTION_GROUPS, PROMOTION_GROUPS, 4},
    {THE_NORTH, THE_CENTRE, 0},
    {FIRST_PROMOTION, FOURTH_PROMOTION, 1},
    {NORTH_SWEDEN, SOUTH_GOTALAND, 0},
    {CLASSIFICATION_GROUPS, CLASSIFICATION_GROUPS, 4},
    {GROUP_1, SOUTHERN_RELEGATION_SECTION, 2},
};

int class_in(std::span<const GRAMMAR_RANGE> ranges, int code)
{
    for (const GRAMMAR_RANGE &range : ranges)
        if (code >= range.first && code <= range.last) return range.grammar_class;
    return 0;
}

WORD name_of(int code, NAME_FORM form) { return {get_round_name(code, form), int8_t(get_name_grammar_class(code, form))}; }

WORD name_of(const COMP_RECORD &comp, TITLE_FORM form)
{
    return form == LONG_TITLE ? WORD{comp.name, comp.name_code} : WORD{comp.short_name, comp.short_name_code};
}

} // namespace

/// Returns the grammar code that the name has in the best known translations.
static int usual_grammar_class(int code)
{
    if (get_language() == language::FRENCH) return class_in(FRENCH_CLASSES, code);
    if (get_language() != language::GERMAN) return 0;
    // In German a round is feminine (2), its legs and replays are neuter (3).
    if (code >= ROUND_1 && code < QUARTER_FINAL) return round_code_leg(code) == SINGLE_MATCH ? 2 : 3;
    return class_in(GERMAN_CLASSES, code);
}

int get_name_grammar_class(int code, NAME_FORM form)
{
    return get_translation_code(get_english_round_name(code, form), usual_grammar_class(code));
}

int get_title_grammar_class(const COMP_RECORD *comp, int stage_code, int round_code, TITLE_FORM form)
{
    if (round_code || stage_code) return get_name_grammar_class(round_code ? round_code : stage_code);
    return comp ? name_of(*comp, form).code : 1; // without a competition the title is empty, so any code will do
}

std::string format_stage_round(int stage_code, int round_code, NAME_FORM form)
{
    if (stage_code <= 0 || round_code <= 0) return get_round_name(std::max(stage_code, round_code), form);
    return format_message("{}<%s - stage name>{} {}<%s - round name>{}", name_of(stage_code, form), name_of(round_code, form));
}

std::string format_comp_stage_round(const COMP_RECORD *comp, int stage_code, int round_code, TITLE_FORM form)
{
    const NAME_FORM name_form = form == NARROW_TITLE ? SHORT_NAME : LONG_NAME;
    const bool has_stage = stage_code > 0, has_round = round_code > 0;
    WORD stage = name_of(stage_code, name_form), round = name_of(round_code, name_form);
    if (!comp) {
        if (has_stage && has_round) return format_message("{}<%s - stage>{} {}<%s - round>{}", stage, round);
        return has_round ? round.text : stage.text;
    }
    WORD name = name_of(*comp, form);
    if (!has_stage && !has_round) return name.text;
    // Avoids "National Championship Championship Final".
    if (has_stage && has_round && name.text.ends_with(stage.text)) return format_comp_stage_round(comp, 0, round_code, form);
    // The competition's name gets the genitive, and the others are no longer the first word.
    if (get_language() == language::NORWEGIAN) {
        name.text = get_argument_string(name.text, "", "s");
        stage.text = to_lower_text(stage.text);
        round.text = to_lower_text(round.text);
    }
    if (!has_round) return format_message("{}<%s - competition >{} {}<%s - stage>{}", name, stage);
    if (!has_stage) return format_message("{}<%s - competition >{} {}<%s - round>{}", name, round);
    return format_message("{}<%s - competition >{} {}<%s - stage>{} {}<%s - round>{}", name, stage, round);
}

std::string format_fixture_title(const FIXTURE &fixture, TITLE_FORM form)
{
    return format_comp_stage_round(fixture.comp, fixture.stage_code, fixture.round_code, form);
}
