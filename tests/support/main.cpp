// Runs every test in an empty folder of its own, headless, with seed 1 and the built world at hand.
#include "engine/files/file.h"
#include "engine/platform/platform.h"
#include "engine/random.h"
#include "engine/report.h"
#include "tests/support/reports.h"

#include <filesystem>
#include <gtest/gtest.h>

static int reports_taken = 0; ///< error reports that no longer fail the test

int take_error_reports() { return error_report_count() - std::exchange(reports_taken, error_report_count()); }

std::string last_box_text() { return platform::headless::boxes().empty() ? "" : platform::headless::boxes().back(); }

class SURROUNDINGS : public testing::EmptyTestEventListener
{
    void OnTestStart(const testing::TestInfo &) override
    {
        const std::string folder = make_path(FBK_TEMP, "test " + std::to_string(tests++));
        std::filesystem::create_directory(folder);
        std::filesystem::current_path(folder);
        use_world_folder(join_path(program_folder(), "world"));
        platform::headless::start();
        platform::headless::boxes().clear();
        seed_random(1);
    }
    void OnTestEnd(const testing::TestInfo &) override
    {
        EXPECT_EQ(take_error_reports(), 0) << "error reports: " << last_box_text();
    }

    int tests = 0;
};

int main(int count, char **arguments)
{
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new SURROUNDINGS);
    return RUN_ALL_TESTS();
}
