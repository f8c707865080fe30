#include "support/GameFixture.h"

#include "content/challenges/ChallengeRewardDefinition.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class CurrencyTest : public GameTest
{
protected:
    CurrencyTest() : m_currency(*AddPart<CurrencyHandler>("CurrencyHandler")), m_profile(MakeProfile()) {}

    CurrencyHandler& m_currency;
    PlayerProfile& m_profile;
};

TEST_F(CurrencyTest, GivesNewPlayersSomeGoldOnly)
{
    EXPECT_EQ(m_game->CurrencyHandler.get(), &m_currency);
    for (const CurrencyType type : {CurrencyType::Soft, CurrencyType::Premium, CurrencyType::ModPoints})
    {
        const int expected = type == CurrencyType::Premium ? 100 : 0;
        EXPECT_EQ(m_currency.Get(type), expected) << base::EnumToText(type);
        EXPECT_EQ(m_currency.GetMax(type), expected) << base::EnumToText(type);
    }
}

TEST_F(CurrencyTest, NeverOwesAndRemembersTheMostEverHeld)
{
    std::vector<std::string> told;
    const auto listener = m_currency.OnCurrencyIncremented.Add(
        [&](CurrencyType type, int increment, IncrementContext context, const std::vector<std::string>& parameters) {
            told.push_back(base::EnumToText(type) + " " + std::to_string(increment) + " " + base::EnumToText(context) +
                           " " + (parameters.empty() ? "" : parameters.front()));
        });
    m_currency.Increment(CurrencyType::Premium, -150, IncrementContext::Skin, false, {"Rifle"});
    EXPECT_EQ(m_currency.Get(CurrencyType::Premium), 0);
    EXPECT_EQ(m_currency.GetMax(CurrencyType::Premium), 100);
    m_currency.Increment(CurrencyType::Premium, 0, IncrementContext::Skin, false);
    m_currency.Increment(CurrencyType::Soft, 50, IncrementContext::Results, true);
    EXPECT_EQ(m_currency.GetMax(CurrencyType::Soft), 50);
    EXPECT_THAT(told, ElementsAre("Premium -150 Skin Rifle"));

    m_currency.Set(CurrencyType::Soft, 70, false);
    EXPECT_EQ(m_currency.GetMax(CurrencyType::Soft), 50);
}

TEST_F(CurrencyTest, FinishesAPurchaseOnceThePlayerHasTheCoins)
{
    std::vector<int> told;
    const auto begin = [&] {
        m_currency.StashSoftCurrencyCommonData(CurrencyType::Soft, 30, IncrementContext::ShopConversion, false);
        m_currency.m_insufficientSoftCurrencyData.finalise = [&] {
            told.push_back(m_currency.Get(CurrencyType::Soft));
        };
        m_currency.m_insufficientSoftCurrencyData.finaliseWithParameter = [&](int item) { told.push_back(item); };
        m_currency.m_insufficientSoftCurrencyData.finaliseParameter = 7;
    };
    begin();
    m_currency.IncrementAndFinalise();
    m_currency.IncrementAndFinalise(); // it was one purchase
    begin();
    m_currency.IncrementAndFinaliseWithParameter();
    begin();
    m_currency.OnUnsuccessfulConversion();
    m_currency.IncrementAndFinaliseWithParameter();
    EXPECT_THAT(told, ElementsAre(30, 7));
    EXPECT_EQ(m_currency.Get(CurrencyType::Soft), 60);
}

TEST_F(CurrencyTest, PaysForEachChallengeOfTheStory)
{
    ChallengeRewardDefinition rewards;
    rewards.m_stageRewards = {{.RegularGoldReward = 1, .EliteGoldReward = 2},
                              {.RegularGoldReward = 5, .EliteGoldReward = 8}};
    rewards.ApplySingleReward(1, 0, false);
    rewards.ApplySingleReward(45, 4, true); // beyond the table
    EXPECT_EQ(m_currency.Get(CurrencyType::Premium), 113);
    EXPECT_EQ(m_profile.GetValue(ProfileKeys::RunGoldEarnt), 13);
    rewards.ApplyRewards(0, 3, true);
    EXPECT_EQ(m_currency.Get(CurrencyType::Premium), 119);
    EXPECT_EQ(m_profile.GetValue(ProfileKeys::RunGoldEarnt), 6);
}

TEST(Currency, ReadsAtAGlance)
{
    const struct
    {
        int amount;
        std::string_view full;
        std::string_view brief;
    } cases[] = {
        {-5, "-5", "-5"},
        {999, "999", "999"},
        {1234, "1,234", "1,234"},
        {999'999, "999,999", "999,999"},
        {1'234'567, "1,234,567", "1.23m"},
        {25'000'000, "25,000,000", "25m"},
        {99'960'000, "99,960,000", "100m"},
        {100'999'999, "100m", "100m"},
        {2'000'000'000, "999m", "999m"},
    };
    for (const auto& test : cases)
    {
        EXPECT_EQ(CurrencyHandler::GetCurrencyString(test.amount, false), test.full);
        EXPECT_EQ(CurrencyHandler::GetCurrencyString(test.amount, true), test.brief);
    }
}

} // namespace
