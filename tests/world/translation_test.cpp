// A translator's tables, through the builder and into the game.
#include "engine/files/file.h"
#include "engine/language/language.h"
#include "engine/language/text.h"
#include "game/database/database.h"
#include "game/database/name_language.h"
#include "game/database/place_names.h"
#include "tests/support/reports.h"
#include "tests/support/world.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

std::string program_of(const char *name) { return "'" + program_folder() + "/" + name + "'"; }

bool build(const std::string &arguments)
{
    return std::system((program_of("build_world") + " --small " + arguments + " 2> errors").c_str()) == 0;
}
void copy_tables()
{
    ASSERT_EQ(std::system(("cp -r '" + program_folder() + "/../../world' tables && mkdir -p tables/languages").c_str()), 0);
}

struct SENTENCE {
    language::ID language;
    const char *table;
    const char *translation; ///< of "{}<%s - club>{s} news", each time with another number
    const char *name;
    int8_t code;
    const char *expected;
};

constexpr SENTENCE SENTENCES[] = {
    {language::FRENCH, "french", "Le match {de la}<1>", "Olympique lyonnais", 5, "Le match de l'Olympique lyonnais"},
    {language::FRENCH, "french", "Le président {de la}<1>", "Bordeaux", 0, "Le président de Bordeaux"},
    {language::FRENCH, "french", "Le président {de la}<1>", "Auxerre", 0, "Le président d'Auxerre"},
    {language::FRENCH, "french", "L'équipe {de nation}<1>", "France", 1, "L'équipe de France"},
    {language::FRENCH, "french", "L'équipe {de nation}<1>", "Portugal", 2, "L'équipe du Portugal"},
    {language::FRENCH, "french", "{La}<1>{est qualifié}", "Coupe de France", 1, "La Coupe de France s'est qualifiée"},
    {language::FRENCH, "french", "<1>{a gagné} en mai", "Girondins", 3, "Girondins ont gagné en mai"},
    {language::FRENCH, "french", "Samedi {STAD}<1>", "le Vélodrome", 0, "Samedi au Vélodrome"},
    {language::FRENCH, "french", "Samedi {STAD}<1>", "Stade de France", 0, "Samedi au Stade de France"},
    {language::GERMAN, "german", "Ein Sieg {im}<1>", "Pokal", 1, "Ein Sieg im Pokal"},
    {language::GERMAN, "german", "{Der}<1>{steht} im Finale", "Hertha", 2, "Die Hertha steht im Finale"},
    {language::GERMAN, "german", "<1>{s} Trainer", "Bayern", 0, "Bayerns Trainer"},
    {language::GERMAN, "german", "<1>{gewinnt}", "Young Boys", 4, "Young Boys gewinnen"},
    {language::ITALIAN, "italian", "La vittoria {della}<1>", "Juventus", 3, "La vittoria della Juventus"},
    {language::ITALIAN, "italian", "La vittoria {della}<1>", "Udinese", 8, "La vittoria dell'Udinese"},
    {language::ITALIAN, "italian", "{La}<1>{è retrocessa}", "Milan", 1, "Il Milan è retrocesso"},
    {language::SPANISH, "spanish", "El portero {del}<1>", "Betis", 1, "El portero del Betis"},
    {language::SPANISH, "spanish", "{El}<1>{gana}", "Palmas", 4, "Las Palmas ganan"},
    {language::PORTUGUESE, "portuguese", "A vitória {do}<1>", "Académica", 1, "A vitória da Académica"},
    {language::PORTUGUESE, "portuguese", "Jogo {no}<1>", "Antas", 3, "Jogo nas Antas"},
    {language::SWEDISH, "swedish", "<1>{s} tränare", "Malmö FF B", 0, "Malmö FFs B tränare"},
    {language::SWEDISH, "swedish", "Han är {the 2}<1>", "snabb mittfältare", 0, "Han är den snabbe mittfältaren"},
    {language::NORWEGIAN, "norwegian", "<1>{s} trener", "Brann", 0, "Branns trener"},
    {language::NORWEGIAN, "norwegian", "<1>{ens} finale", "Norgesmesterskapet Cup", 0, "Norgesmesterskapet Cupens finale"},
};

std::string english_of(size_t index) { return "{}<%s - club>{s} news " + std::to_string(index); }

} // namespace

TEST(Translation, SentencesComeOutAsTheirLanguageWritesThem)
{
    copy_tables();
    std::map<std::string, std::string> tables;
    for (size_t i = 0; i < std::size(SENTENCES); i++) {
        std::string &table = tables[SENTENCES[i].table];
        if (table.empty()) table = "english\ttranslation\tcode\n";
        table += english_of(i) + "\t" + SENTENCES[i].translation + "\t\n";
    }
    for (const auto &[name, table] : tables) ASSERT_TRUE(write_file("tables/languages/" + name + ".tsv", table));
    ASSERT_TRUE(write_file("tables/languages/german-names.tsv", "english\tname\tshort\tadjective\tcode\n"
                                                                "Germany\tDeutschland\tDeutschland\tdeutsch\t0\n"));
    ASSERT_TRUE(build("tables out")) << read_file("errors").value_or("");
    ASSERT_TRUE(setup_language_database("out/data/language.ldb"));
    for (size_t i = 0; i < std::size(SENTENCES); i++) {
        const SENTENCE &sentence = SENTENCES[i];
        set_language(sentence.language);
        const std::string english = english_of(i);
        EXPECT_EQ(to_utf8(format_text(english, {WORD{from_utf8(sentence.name), sentence.code}})), sentence.expected);
    }

    // The names follow the language, and come back.
    load_small_world();
    use_world_folder("out");
    const NATION &germany = *named<NATION>(key::GERMANY);
    EXPECT_TRUE(reload_database_language(language::GERMAN));
    EXPECT_EQ(std::string(germany.name) + get_english_nation_name(&germany), "DeutschlandGermany");
    EXPECT_TRUE(reload_database_language(language::FRENCH));
    EXPECT_EQ(std::string(germany.name), "Germany");
    ASSERT_TRUE(write_file("out/data/ger.lng", read_file("out/data/ger.lng")->substr(0, 5000)));
    EXPECT_FALSE(reload_database_language(language::GERMAN));
    EXPECT_EQ(take_error_reports(), 1);
    EXPECT_EQ(get_database_language(), language::ENGLISH);
    close_language_database();
}

TEST(Translation, ALineThatDoesNotFitIsNamed)
{
    copy_tables();
    const std::pair<const char *, const char *> FAULTS[] = {
        {"<2> a gagné", "the English text has no argument <2>"},
        {"{dem}<1>", "the language has no instruction \"dem\" before a word"},
        {"<1>{ganz}", "the language has no instruction \"ganz\" behind a word"},
    };
    for (const auto &[translation, fault] : FAULTS) {
        ASSERT_TRUE(write_file("tables/languages/french.tsv",
                               "english\ttranslation\tcode\n<%s - club> won\t" + std::string(translation) + "\t\n"));
        EXPECT_FALSE(build("tables out"));
        EXPECT_EQ(read_file("errors"), "build_world: tables/languages/french.tsv:2: " + std::string(fault) + "\n");
    }
}
