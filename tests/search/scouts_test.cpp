// Scouts on their tasks, and what they and the coaches write.
#include "game/database/database.h"
#include "game/database/game_state.h"
#include "game/database/jobs.h"
#include "game/news/news.h"
#include "game/people/player_qualities.h"
#include "game/search/scout_manager.h"
#include "game/search/scout_news.h"
#include "tests/support/game.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

namespace {

struct Scouts : testing::Test {
    Scouts()
    {
        start_small_game();
        club = &find_club("Arsenal");
        human = &add_human_at(*club);
    }

    PLAYER_SEARCH &search(int slot) const { return scout_manager->get_searches(*human)[size_t(slot)]; }

    /// What has been written since the last look, by type. The texts are printed for who wants to read them.
    void read_news()
    {
        for (NEWS_ITEM item : news->get_human_items(*human)) {
            if (item.type < 5001 || item.type > 5009 || !seen.insert(item.id).second) continue;
            const std::string headline = to_utf8(build_news_text(item, *human, false).text),
                              body = to_utf8(build_news_text(item, *human, true).text);
            texts[item.type].push_back(body);
            if (getenv("SHOW_NEWS")) std::cout << item.date.format_short() << " [" << headline << "] " << body << "\n\n";
            if (item.type == 5003) recommended.push_back(read_news_of(item));
        }
    }
    static std::pair<int, int> read_news_of(const NEWS_ITEM &item)
    {
        const auto piece = ::read_news<RECOMMENDATION_NEWS>(item);
        return {piece.report.assignment, piece.report.player.staff.number()};
    }

    CLUB *club;
    STAFF *human;
    std::set<int32_t> seen;
    std::map<int, std::vector<std::string>> texts;
    std::vector<std::pair<int, int>> recommended; ///< by whom, whom
};

} // namespace

TEST_F(Scouts, FindPlayersReportThemOnceAndAreFreeAgain)
{
    const SCOUT_TARGET tasks[] = {{.nation = ref<NATION>(key::DENMARK)}, {.region = REGION_BRITISH_ISLES}, {.youth = true}};
    for (int slot = PLAYER_SEARCH::FIRST_SCOUT_SLOT; const SCOUT_TARGET &task : tasks) {
        ASSERT_TRUE(search(slot).get_search_subject()) << "the club has a scout for each";
        search(slot).assign_scout(task);
        EXPECT_FALSE(search(slot).get_list().empty()) << search(slot).title;
        EXPECT_TRUE(std::ranges::all_of(search(slot++).get_list(), &SEARCH_ENTRY::is_hidden));
    }
    for (DATE day = game_date; day < DATE::from_day_month_year(1, SEPTEMBER, 2000); day = day.add_days(1)) {
        play_until(day);
        read_news();
    }
    for (int slot = PLAYER_SEARCH::FIRST_SCOUT_SLOT; slot < PLAYER_SEARCH::FIRST_SCOUT_SLOT + 3; slot++) {
        EXPECT_FALSE(search(slot).is_assigned()) << search(slot).title;
        EXPECT_TRUE(std::ranges::none_of(search(slot).get_list(), &SEARCH_ENTRY::is_hidden)) << search(slot).title;
    }
    EXPECT_EQ(texts[5001].size(), 3u);
    EXPECT_EQ(texts[5002].size(), 6u) << "half-way, and at the end";
    const std::set<std::pair<int, int>> different(recommended.begin(), recommended.end());
    EXPECT_EQ(different.size(), recommended.size()) << "nobody is recommended twice";
}
