#include "game/day_loop.h"
#include "game/news.h"
#include "game/save_game.h"
#include "game/transfer/market.h"
#include "tests/support/game.h"

#include <functional>
#include <gtest/gtest.h>

namespace {

DATE on(int day, MONTH month, int year) { return DATE::from_day_month_year(day, month, year); }

/// A countryman in his best years who is not needed, and would gladly go.
STAFF &spare_player_of(CLUB &club)
{
    for (STAFF *player : list_squad(&club)) {
        if (player->club_job != JOB_PLAYER || player->age < 25 || player->age > 30 || player->nation != club.nation) continue;
        STAFF_CONTRACT &contract = *contract_of(player);
        contract.squad_status = STATUS_NOT_NEEDED;
        contract.status_flags |= STAFF_CONTRACT::TRANSFER_LISTED;
        contract.expiry = on(28, JUNE, 2004);
        player->preferences = nullptr;
        player->value = value_at(player, &club);
        return *player;
    }
    throw std::logic_error("no such player");
}

/// A human's bid for a player of a computer club. Nothing else happens in the world.
struct DEAL {
    CLUB &buyer = find_club("Arsenal"), &seller = find_club("Everton");
    STAFF &human = add_human_at(buyer), &player = spare_player_of(seller), &makeweight = spare_player_of(buyer);
    int32_t asking = contract_manager->calculate_transfer_value(&seller, &buyer, &player, nullptr, true), wage = 0;
    TRANSFER_OFFER *offer = nullptr;

    void tick()
    {
        transfer_manager->process_time_of_day(game_date, game_time_of_day);
        contract_manager->process_day(game_date, game_time_of_day);
        game_time_of_day = (game_time_of_day + 1) % 3;
        if (game_time_of_day == MORNING) game_date = game_date.add_days(1);
    }
    void wait_for_change()
    {
        const OFFER_STATE state = offer->state;
        for (int ticks = 0; ticks < 90 && offer->state == state; ticks++) tick();
    }
    void bid(
        double share, const std::function<void(TRANSFER_OFFER &)> &amend = [](TRANSFER_OFFER &) {})
    {
        TRANSFER_OFFER terms;
        terms.init_bid(&player, &buyer, int32_t(asking * share) / 12 * 12);
        amend(terms);
        offer = &transfer_manager->add_transfer_offer(terms);
        wait_for_change();
    }
    void offer_contract(double share_of_demand = 1.1)
    {
        ASSERT_EQ(offer->state, OFFER_ACCEPTED);
        STAFF_CONTRACT terms;
        wage = terms.wage = int32_t(terms.set_to_desired_contract(&player, &buyer, STATUS_FIRST_TEAM) * share_of_demand);
        terms.signing_amount = 0;
        ASSERT_TRUE(contract_manager->make_contract_offer(terms, offer->index, offer->transfer_id, JOB_PLAYER));
        wait_for_change();
    }
    void confirm()
    {
        ASSERT_EQ(offer->state, OFFER_SELLER_CONFIRMED);
        transfer_manager->confirm_deal(*offer, &buyer);
        wait_for_change();
    }
    void go_through() { offer_contract(), confirm(); }
};

} // namespace

TEST(Market, ABidEndsInOneOfTheseWays)
{
    const struct {
        const char *name;
        void (*play)(DEAL &);
        OFFER_STATE end;
        int twelfths_paid;
        int news_type; ///< of an item that the buyer gets
    } CASES[] = {
        {"accepted", [](DEAL &deal) { deal.bid(1), deal.go_through(); }, OFFER_COMPLETED, 12, 4008},
        {"countered and raised",
         [](DEAL &deal) {
             deal.bid(0.8);
             ASSERT_EQ(deal.offer->state, OFFER_NEGOTIATING);
             deal.bid(1), deal.go_through();
         },
         OFFER_COMPLETED, 12, 4008},
        {"countered and left lying", [](DEAL &deal) { deal.bid(0.8), deal.wait_for_change(); }, OFFER_LAPSED, 0, 4002},
        {"refused", [](DEAL &deal) { deal.bid(0.3); }, OFFER_REJECTED, 0, 4001},
        {"withdrawn", [](DEAL &deal) { deal.bid(1), transfer_manager->withdraw_bid(*deal.offer, false, NO_OBJECTION); },
         OFFER_WITHDRAWN, 0, 4003},
        {"the player refuses", [](DEAL &deal) { deal.bid(1), deal.offer_contract(0.3); }, OFFER_PLAYER_REFUSED, 0, 4004},
        {"the exchange player gets no contract, and is paid for once",
         [](DEAL &deal) {
             deal.bid(1);
             const int32_t cash = deal.offer->fee;
             deal.offer->exchange.push_back({ref(&deal.makeweight), NO_ANSWER, STATUS_FIRST_TEAM});
             transfer_manager->remove_from_exchange_deal(*deal.offer, &deal.makeweight, REASON_NO_CONTRACT);
             EXPECT_EQ(deal.offer->fee, cash + contract_manager->calculate_player_value(&deal.makeweight));
             deal.go_through();
         },
         OFFER_COMPLETED, 12, 4013},
        {"the window shuts before it is confirmed",
         [](DEAL &deal) {
             game_date = on(21, MARCH, 2001);
             deal.bid(1), deal.offer_contract(), deal.wait_for_change();
             EXPECT_EQ(deal.offer->completion, TRANSFER_OFFER::WHEN_WINDOW_OPENS);
         },
         OFFER_NEGOTIATING, 0, 4020},
        {"agreed for when the window opens",
         [](DEAL &deal) {
             game_date = on(1, MAY, 2001);
             deal.bid(1, [](TRANSFER_OFFER &terms) { terms.completion = TRANSFER_OFFER::WHEN_WINDOW_OPENS; });
             deal.go_through();
             if (deal.offer->state == OFFER_AGREED) deal.wait_for_change();
             EXPECT_EQ(deal.player.club_joined, on(5, JUNE, 2001));
         },
         OFFER_COMPLETED, 12, 4019},
        {"the buyer cannot pay",
         [](DEAL &deal) { deal.bid(1, [](TRANSFER_OFFER &terms) { terms.fee = 400'000'000; }), deal.go_through(); },
         OFFER_CANCELLED, 0, 4016},
        {"the first of twelve instalments",
         [](DEAL &deal) { deal.bid(3, [](TRANSFER_OFFER &terms) { terms.installment_months = 12; }), deal.go_through(); },
         OFFER_COMPLETED, 1, 4008},
    };
    for (const auto &row : CASES) {
        SCOPED_TRACE(row.name);
        start_small_game();
        game_date = on(1, AUGUST, 2000);
        DEAL deal;
        const int64_t buyer_had = finance->get_club_finance(&deal.buyer).balance = 80'000'000;
        const int64_t seller_had = finance->get_club_finance(&deal.seller).balance = 80'000'000;
        row.play(deal);

        ASSERT_EQ(deal.offer->state, row.end);
        EXPECT_TRUE(
            std::ranges::any_of(news->get_human_items(deal.human), [&](auto &item) { return item.type == row.news_type; }));
        const int64_t paid = int64_t(deal.offer->fee) * row.twelfths_paid / 12;
        EXPECT_EQ(finance->get_balance(&deal.buyer), buyer_had - paid);
        EXPECT_EQ(finance->get_balance(&deal.seller), seller_had + paid);
        const bool moved = row.end == OFFER_COMPLETED;
        EXPECT_EQ(std::ranges::count(list_squad(&deal.buyer), &deal.player), moved);
        EXPECT_EQ(std::ranges::count(list_squad(&deal.seller), &deal.player), !moved);
        EXPECT_TRUE(contract_of(&deal.player)->club == (moved ? &deal.buyer : &deal.seller));
        EXPECT_EQ(contract_of(&deal.player)->wage == deal.wage, moved);
        EXPECT_TRUE(deal.makeweight.club == &deal.buyer);
        EXPECT_FALSE(contract_manager->find_offer(&deal.player, &deal.buyer));
        EXPECT_EQ(transfer_manager->get_installments().size(), row.twelfths_paid == 1);
        EXPECT_EQ(check_market(), std::vector<std::string>());
    }
}

TEST(Market, WindowsAndQuotasGoByNationAndDate)
{
    start_small_game();
    const struct {
        NAME nation;
        DATE date;
        bool foreigner;
        TRANSFER_REASON answer;
    } CASES[] = {
        {key::ENGLAND, on(23, MARCH, 2001), false, NO_OBJECTION},
        {key::ENGLAND, on(24, MARCH, 2001), false, REASON_WINDOW_SHUT},
        {key::ENGLAND, on(4, JUNE, 2001), false, REASON_WINDOW_SHUT},
        {key::ENGLAND, on(5, JUNE, 2001), true, NO_OBJECTION},
        {key::ARGENTINA, on(20, JANUARY, 2001), false, NO_OBJECTION},
        {key::ARGENTINA, on(2, MARCH, 2001), false, REASON_WINDOW_SHUT},
        {key::NORWAY, on(31, AUGUST, 2001), false, NO_OBJECTION},
        {key::NORWAY, on(1, SEPTEMBER, 2001), false, NO_OBJECTION},
        {key::DENMARK, on(1, APRIL, 2001), true, NO_OBJECTION},
        {key::FINLAND, on(16, AUGUST, 2001), false, REASON_WINDOW_SHUT},
        {key::ITALY, on(15, FEBRUARY, 2001), false, REASON_WINDOW_SHUT},
        {key::BELGIUM, on(15, FEBRUARY, 2001), false, REASON_WINDOW_SHUT},
        {key::PORTUGAL, on(1, OCTOBER, 2000), false, NO_OBJECTION},
        {key::PORTUGAL, on(1, APRIL, 2001), false, REASON_WINDOW_SHUT},
        {key::TURKEY, on(31, JANUARY, 2001), false, NO_OBJECTION},
        {key::TURKEY, on(31, JANUARY, 2001), true, REASON_FOREIGN_QUOTA},
        {key::UNITED_STATES, on(3, JANUARY, 2001), false, REASON_WINDOW_SHUT},
        {key::UNITED_STATES, on(4, JANUARY, 2001), false, NO_OBJECTION},
    };
    // A club below its nation's top divisions, without players.
    CLUB &buyer = find_club("Arsenal"), &seller = find_club("Everton");
    STAFF &player = spare_player_of(seller);
    std::ranges::fill(buyer.squad, ref<STAFF>());
    player.second_nation = nullptr;
    for (const auto &row : CASES) {
        buyer.nation = row.nation;
        player.nation = row.foreigner ? key::BRAZIL : row.nation;
        ASSERT_TRUE(buyer.nation && player.nation);
        EXPECT_EQ(TRANSFER_MANAGER::check_rules_allow_signing(&buyer, row.date, &player, &seller), row.answer)
            << buyer.nation->name << " " << row.date.format_medium();
    }
}

TEST(Market, ALoadedGameMakesTheSameDeals)
{
    start_small_game();
    play_until(on(20, JUNE, 2000));
    ASSERT_FALSE(transfer_manager->all_offers().empty());
    const size_t moves_before = transfer_manager->get_past_transfers().size();
    ASSERT_TRUE(save_game_data("game.sav"));
    play_until(on(20, JULY, 2000));
    EXPECT_GT(transfer_manager->get_past_transfers().size(), moves_before + 10);
    EXPECT_EQ(check_market(), std::vector<std::string>());
    const SAVED_GAME never_saved = make_saved_game();

    ASSERT_TRUE(load_game_data("game.sav"));
    play_until(on(20, JULY, 2000));
    for (const auto &[name, bytes] : make_saved_game().sections) EXPECT_TRUE(never_saved.sections.at(name) == bytes) << name;
}

TEST(Market, AClubWithoutPlayersSignsATeamButAHumanIsLeftToHimself)
{
    start_small_game();
    CLUB &bare = find_club("Barnet"), &his = find_club("Carlisle");
    add_human_at(his);
    for (CLUB *club : {&bare, &his})
        for (STAFF *player : list_squad(club)) transfer_manager->free_transfer_staff(player, club, true, 0);
    play_until(game_date.add_days(1));
    EXPECT_GE(count_club_squad_players(&bare), 11);
    EXPECT_EQ(count_club_squad_players(&his), 0);
    EXPECT_EQ(check_world(), std::vector<std::string>());
    EXPECT_EQ(check_market(), std::vector<std::string>());
}
