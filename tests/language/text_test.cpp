// Texts with the grammar of English, in translation, and with links.
#include "engine/files/bytes.h"
#include "engine/files/file.h"
#include "engine/language/comp_text.h"
#include "engine/language/language.h"
#include "engine/platform/platform.h"
#include "engine/random.h"
#include "tests/support/reports.h"

#include <gtest/gtest.h>

namespace {

#define RECORD_TEXT "{}<%s - team>{s} <%d - wins> titles is a new record."

/// A language file with English and French. The French texts change the order of their arguments and use grammar instructions.
/// "\b" marks the place of an argument. The file begins with its format, the number of texts and the number of languages.
/// `second` replaces French by another language with the same texts.
std::string small_language_file(bool swapped = false, language::ID second = language::FRENCH)
{
    const struct {
        const char *english, *french;
        int order[10];
    } texts[] = {{RECORD_TEXT, "\b titres, 100%% record: {upper}\b{s}", {1, 0}},
                 {"Fee:\\n<%s - Cash(e.g.£4)>"_w, "Prix \b", {0}},
                 {"at {}<%s - ground>", "{lower}\b", {0}},
                 {"Empty", "", {}}};
    BYTE_WRITER file;
    const auto number = [&](uint32_t value) { file.u32(swapped ? __builtin_bswap32(value) : value); };
    for (const int value : {1, int(std::size(texts)), 2, int(language::ENGLISH), int(second)}) number(value);
    for (const auto &text : texts) {
        file.text(text.english, 550);
        file.text("%n%n%s%s", 30);
        file.text(text.french, 550);
        for (const int argument : text.order) number(argument);
    }
    file.u32(swapped ? FILE_TAG_SWAPPED : FILE_TAG_NATIVE);
    return file.data;
}

class Language : public testing::Test
{
protected:
    bool open(const std::string &bytes) { return write_file("language.ldb", bytes) && setup_language_database("language.ldb"); }
    void TearDown() override { close_language_database(); }
};

int ten_pixels_each(std::string_view text) { return 10 * int(text.size()); }

} // namespace

TEST(Text, IsFilledInWithEnglishGrammar)
{
    const std::pair<std::string, std::string> cases[] = {
        {format_message(RECORD_TEXT, "Leeds", 3), "Leeds' 3 titles is a new record."},
        {format_message(RECORD_TEXT, WORD{"Aston Villa", 2}, 7), "Aston Villa's 7 titles is a new record."},
        {format_message("{An}<%s - paper>{} and {an}<%s - paper>", "Italian", "yellow"), "An Italian and a yellow"},
        {format_message("{an}<%s - fee>, {an}<%s - fee>, {an}<%s - fee>, {an}<%s - paper>", "£8M"_w, "£11,500"_w, "£1.1M"_w,
                        "Uruguayan"),
         "an £8M, an £11,500, a £1.1M, a Uruguayan"_w},
        {format_message("  {upper}<%s - word>: <%02d - year>, <%4.2f - mean>, <%ld - n>%%, <%c - letter>", "é"_w, 1, 6.456, -5,
                        'B'),
         "  é: 01, 6.46, -5%, B"_w},
        {format_message("{upper}<%s - word> costs £1", "it"), "It costs £1"_w},
        {format_message("[a|{}<%s - club>{s}|no] bid of <%d - n>", 1, "Hull", 4), "Hull's bid of 4"},
        {format_message("{}<%s - club>{s} bid", "Newell's"), "Newell's bid"},
        {format_message("a defeat by {}<%s - club>{}.", "Real Madrid C.F."), "a defeat by Real Madrid C.F."},
        {format_message("<%s - club>...", "Madrid C.F."), "Madrid C.F...."},
        {format_message("[a|{}<%s - club>{s}|no] bid of <%d - n>", 2, "Hull", 4), "no bid of 4"},
        {format_message("<%s - typed> <%s - typed>", "{s}[a|b]", "<%s - x>%%"), "{s}[a|b] <%s - x>%%"},
        {format_message("GK<%s - COMMENT - goalkeeper>") + format_message("<< [x] >>"), "GK<< [x] >>"},
        {format_ordinal(1) + format_ordinal(12) + format_ordinal(22) + format_ordinal(103) + format_ordinal(111),
         "1st12th22nd103rd111th"},
        {format_number_words(3, LOWER_CASE) + format_number_words(20, CAPITALISED) + format_number_words(21, CAPITALISED),
         "threeTwenty21"}};
    for (const auto &[result, expected] : cases) EXPECT_EQ(result, expected);
    // -1 means that the arguments do not fit the text. The compiler then refuses it.
    static_assert(taken<int, const char *>(RECORD_TEXT) == -1 && taken<WORD>(RECORD_TEXT) == -1);
}

TEST(Text, SortsAndConvertsAccentedLetters)
{
    EXPECT_EQ(compare_text_language("Århus"_w, "arhus"), 0);
    EXPECT_EQ(compare_text_language("abc", "abd", SAME_CASE, 2), 0);
    EXPECT_EQ(compare_text_language("ab", "abc"), -1);
    EXPECT_EQ(to_utf8(to_lower_text("BRØNDBY ŠŸ€"_w)), "brøndby šÿ€");
    EXPECT_EQ(from_utf8("é中\xC3"), "\xE9?\xC3");
    std::string text = "ab cd ef";
    EXPECT_TRUE(split_text_in_two(text));
    EXPECT_EQ(text, "ab cd\nef");
}

TEST_F(Language, TranslatesWithReorderedArgumentsInEitherByteOrder)
{
    for (const bool swapped : {false, true}) {
        ASSERT_TRUE(open(small_language_file(swapped)));
        EXPECT_FALSE(is_language_available(language::GERMAN));
        ASSERT_TRUE(set_language(language::FRENCH));
        EXPECT_EQ(format_message(RECORD_TEXT, WORD{"lens", 1}, 3), "3 titres, 100% record: Lens");
        EXPECT_EQ(format_message(" Fee:\n<%s - Cash(e.g.£4)>", "5"), " Prix 5");
        EXPECT_EQ(format_message("at {}<%s - ground>", "Stade de Le Havre"), "stade du havre");
        EXPECT_EQ(format_message("Empty"), "Empty");
        EXPECT_EQ(format_message("{}<%s - club>{s} lost text", "Metz"), "Metz's lost text");
        EXPECT_EQ(format_ordinal(22) + format_ordinal(22, ORDINAL_DAY), "22ème22"_w);
        EXPECT_TRUE(set_language(language::GERMAN));
        EXPECT_EQ(get_language(), language::ENGLISH);
    }
}

TEST_F(Language, TheSwedishAlphabetEndsWithItsOwnLetters)
{
    ASSERT_TRUE(open(small_language_file(false, language::SWEDISH)));
    ASSERT_TRUE(set_language(language::SWEDISH));
    const std::string_view sorted[] = {"Zinkgruvan", "Åtvidaberg"_w, "Ängelholm"_w, "Örebro"_w};
    for (const std::string_view *town = sorted; town != std::end(sorted) - 1; town++) {
        EXPECT_EQ(compare_text_language(town[0], town[1]), -1) << to_utf8(town[1]);
        EXPECT_EQ(compare_text_language(town[1], town[0], SAME_CASE), 1) << to_utf8(town[1]);
    }
}

TEST_F(Language, AMissingOrCutFileLeavesEnglishAndOneMessage)
{
    EXPECT_FALSE(setup_language_database("language.ldb"));
    EXPECT_TRUE(last_box_text().ends_with("(Unable to open database file)")) << last_box_text();
    EXPECT_FALSE(open(small_language_file().substr(0, 2000)));
    EXPECT_EQ(take_error_reports(), 2);
    EXPECT_EQ(format_message(RECORD_TEXT, "Leeds", 3), "Leeds' 3 titles is a new record.");
}

TEST_F(Language, WhateverStandsInTheFileTextsStayInBounds)
{
    int translated = 0;
    for (int round = 0; round < 200; round++) {
        std::string bytes = small_language_file();
        const std::string_view nasty = "\b\b{}%\377x";
        // Overwrites the first translation, with the zero that ends it, and some of the order of its arguments. The file begins with
        // 20 bytes. The English text takes 550 and 30 more, the translation 550, and the order 40.
        for (size_t at = 20 + 580; at < 20 + 1170; at++)
            if (at < 20 + 1130 || random(4) == 0) bytes[at] = nasty[random(int(nasty.size()))];
        if (round % 4 == 0) bytes[random(20)] = char(random(256));
        if (!open(bytes) || !set_language(language::FRENCH)) continue;
        const std::string result = format_message(RECORD_TEXT, "Lens", 3);
        EXPECT_LT(result.size(), 550u + 10 * 4);
        translated += !result.starts_with("Lens' 3");
    }
    EXPECT_GT(translated, 100);
    take_error_reports(); // about instructions that no language has
}

TEST(CompText, WrapsAndLaysLinksOverEveryOccurrence)
{
    COMP_TEXT text;
    const WORD villa{"Aston Villa", 0, 2005, 7};
    text.say("Can {}<%s - club>{} win ?\n[{}<%s - club>{}|<%s - club>]", villa, 1, WORD{"Unused", 0, 2005, 8}, villa);
    EXPECT_FALSE(text.add_item("Aston Villa", 2005, 9));
    ASSERT_EQ(text.items.size(), 1u);

    std::string lines, links;
    const COMP_TEXT::LAYOUT layout = text.lay_out(100, 209, ten_pixels_each);
    for (const auto &line : layout.lines) lines += line.text + "/";
    for (const auto &link : layout.links)
        links += std::to_string(link.row) + ":" + std::to_string(link.left) + "-" + std::to_string(link.right) + " ";
    EXPECT_EQ(lines, "Can Aston /Villa win ? /Aston Villa/");
    EXPECT_EQ(links, "0:140-209 1:100-150 2:100-210 ");
    EXPECT_EQ(text.lay_out(100, 209, ten_pixels_each, 0, 2).lines[0].right, 187);
    EXPECT_EQ(text.lay_out(100, 209, ten_pixels_each, COMP_TEXT::FIRST_LINE_ONLY).links.size(), 1u);
    EXPECT_EQ(COMP_TEXT("wide").lay_out(0, 4, ten_pixels_each).lines.size(), 4u);
}

TEST(CompText, ANameThatIsPartOfALongerOneHasNoLinkThere)
{
    COMP_TEXT text("4,000 p/w or 4,000");
    text.add_item("4,000 p/w", 1, 0);
    text.add_item("4,000", 2, 0);
    std::string links;
    for (const auto &link : text.lay_out(0, 999, ten_pixels_each).links)
        links += std::to_string(link.kind) + ":" + std::to_string(link.left) + " ";
    EXPECT_EQ(links, "1:0 2:130 ");
}
