/*
 * Builds content definitions from short JSON texts and checks what their lookups, fallbacks and
 * price sums give back. Most objects come from Make, which overwrites a default object with the
 * given fields and then runs OnCreate where the type has one; data in the form that the web sends
 * goes through LoadFromDictionary or Import instead. Many lookups return pointers into the vectors
 * of the definition that was asked, so the tests compare addresses, and that definition has to
 * stay alive and unchanged meanwhile.
 */
#include "Make.h"
#include "base/Errors.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/challenges/ChallengeRewardDefinition.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/economy/GachaDefinitions.h"
#include "content/economy/RewardsDatabase.h"
#include "core/json/JSON.h"
#include "profile/RecommendedWeaponLevelDefinitions.h"
#include "support/ScriptedRandom.h"

using namespace testing;
using Brenzo::Core::JSON;
using Brenzo::Core::JsonMap;

namespace
{

// Two boxes without a name stand before Large, which puts it at place 2. Its first slot names a
// table that exists, its second one that does not.
const char* const Crates = R"({
    "m_definitions": [{"m_gachaName": "Parts", "m_options": [{"m_minQuantity": 5}, {"m_minQuantity": 2}]}],
    "m_boxDefinitions": [{}, {}, {"m_gachaBoxName": "Large", "m_slots": [{"gacha": "Parts", "quantity": 3}, {"gacha": "Lost", "quantity": 2}]}]
})";

TEST(GachaDefinitions, FindCratesByNameOrPlace)
{
    const auto crates = Make<GachaDefinitions>(Crates);
    EXPECT_EQ(crates->FindGachaBox("Large"), &crates->m_boxDefinitions[2]);
    // Text that is no name but a number is taken as a place counted from 0, so "2" reaches the
    // third box, while "-1" and "3" lie just outside the list.
    EXPECT_EQ(crates->FindGachaBox("2"), &crates->m_boxDefinitions[2]);
    for (const char* unknown : {"-1", "3", "large", ""})
        EXPECT_EQ(crates->FindGachaBox(unknown), nullptr) << unknown;
}

TEST(GachaBox, KnowsItsTablesAndWhatItGivesAtLeast)
{
    const auto crates = Make<GachaDefinitions>(Crates);
    const GachaBox& box = crates->m_boxDefinitions[2];
    EXPECT_EQ(box.Gachas()[0], &crates->m_definitions[0]);
    // A slot whose table is unknown keeps its place as a null pointer, so Gachas() stays in step
    // with m_slots and callers have to check each entry.
    EXPECT_EQ(box.Gachas()[1], nullptr);
    // Quantities are added up whether or not the table exists: 3 of Parts and 2 of Lost.
    EXPECT_EQ(box.TotalStacks(), 5);
    // The smallest option of Parts gives 2, so its three draws give at least 6. Times 1.25 that is
    // 7.5, of which 7 is left, and the unknown table adds nothing.
    EXPECT_EQ(box.GetMinRewardCount(1.25f), 7);

    // Slots weigh as much as their quantity. Of the five stacks 0 to 2 belong to Parts, so a draw
    // of 2 still gives Parts and 3 is the first that gives Lost.
    ScriptedRandom random({2.0f, 3.0f});
    EXPECT_EQ(box.GetWeightedOption(), crates->FindGachaDefinition("Parts"));
    EXPECT_EQ(box.GetWeightedOption(), crates->FindGachaDefinition("Lost"));
    EXPECT_THAT(random.TakeDraws(), Each("int 0 5"));
}

TEST(GachaBox, ComesFromTheWebWithTablesOfItsOwn)
{
    const auto remote =
        JSON::Deserialise(R"({"gacha01": "Parts", "gachaQuantity01": 5000000, "gachaQuantity02": "many"})");
    GachaBox box;
    box.LoadFromDictionary("Gift", *remote.As<JsonMap>());
    EXPECT_EQ(box.m_gachaBoxName, "Gift");
    // Five million draws are cut to the upper limit, and a quantity that is no number becomes -1.
    EXPECT_EQ(box.m_slots[0].quantity, GachaBox::MostDraws);
    EXPECT_EQ(box.m_slots[1].quantity, -1);
    // The prefab is named after the table in the first slot, not after the box, which is called
    // Gift.
    EXPECT_EQ(box.m_boxPrefabName, "Lockbox_Parts");

    std::vector<GachaDefinition> shipped(1);
    std::deque<GachaDefinition> ofTheWeb(1);
    shipped[0].m_gachaName = ofTheWeb[0].m_gachaName = "Parts";
    // Where both lists have a table of the same name, the one of the web wins. The box keeps
    // addresses into these containers, so they must outlive its use of them.
    box.ProcessLoadedData(shipped, ofTheWeb);
    EXPECT_EQ(box.Gachas()[0], &ofTheWeb[0]);
}

TEST(GachaDefinition, PassesOverOptionsThatNobodyKnows)
{
    const auto remote = JSON::Deserialise(R"({"options": [
        {"item": "PREMIUM_CURRENCY", "weight": 2, "min": 10.9, "data01": "x"}, {"item": "CAR"}, 7, {}]})");
    GachaDefinition table;
    // Four options are there beforehand, and two are left afterwards: loading replaces the old
    // list instead of adding to it.
    table.m_options.resize(4);
    table.LoadFromDictionary("Gold", *remote.As<JsonMap>());
    ASSERT_EQ(table.m_options.size(), 2u);
    EXPECT_EQ(table.m_options[0].m_item, GachaItem::PREMIUM_CURRENCY);
    EXPECT_EQ(table.m_options[0].m_selectionWeight, 2);
    // A minimum of 10.9 is rounded to 11, not cut to 10, and data that is no number becomes -1.
    EXPECT_EQ(table.m_options[0].m_minQuantity, 11);
    EXPECT_EQ(table.m_options[0].m_data01, -1);
    EXPECT_EQ(table.m_options[1].m_item, GachaItem::NOTHING);
}

TEST(GachaOption, IsListedByItsChance)
{
    const auto table = engine::FromJson<GachaDefinition>(R"({"m_options": [
        {"m_item": "SHANK", "m_selectionWeight": 0.25}, {"m_item": "GRENADE", "m_selectionWeight": 0.25},
        {"m_item": "SOFT_CURRENCY", "m_selectionWeight": 0.375}, {"m_item": "SHANK", "m_selectionWeight": 0.125}]})");
    // Each item is listed once, at the place where it first appears, although SHANK has two
    // options.
    EXPECT_THAT(table.GetItemList(), ElementsAre(GachaItem::SHANK, GachaItem::GRENADE, GachaItem::SOFT_CURRENCY));
    std::vector<GachaOption> options = table.m_options;
    // Sorting is not stable, so DisplaySort has to settle ties itself: GRENADE comes before SHANK
    // at 25% each, though the table has them the other way round.
    std::ranges::sort(options, [](const GachaOption& a, const GachaOption& b) { return a.DisplaySort(b); });
    std::vector<std::string> lines;
    for (const GachaOption& option : options)
        lines.push_back(option.Description());
    EXPECT_THAT(lines, ElementsAre("#GENERAL_COINS 37.50%", "#GACHA_GRENADE 25.00%", "#GACHA_SHANK 25.00%",
                                   "#GACHA_SHANK 12.50%"));
}

TEST(LootBagDrawOrder, FallsBackWhenItIsNoOrder)
{
    // An order has to hold each of 1, 2 and 3 once. A repeated number or counting from 0 gives 3,
    // 2, 1 instead.
    const auto orderOf = [](const char* numbers) {
        return engine::FromJson<LootBagDrawOrder>(std::string(R"({"m_drawOrder": )") + numbers + "}").m_drawOrder;
    };
    EXPECT_THAT(orderOf("[2, 3, 1]"), ElementsAre(2, 3, 1));
    EXPECT_THAT(orderOf("[2, 2, 3]"), ElementsAre(3, 2, 1));
    EXPECT_THAT(orderOf("[0, 1, 2]"), ElementsAre(3, 2, 1));
}

TEST(DailyModeDefinitions, PlaysTheDaysThatItsRotationNames)
{
    const auto rotation = Make<DailyModeRotationDefinition>(R"({"m_dailyModeOrder": ["B", "Off", "A", "None", "B"]})");
    const auto newUsers = Make<DailyModeRotationDefinition>(R"({"m_dailyModeOrder": ["A"]})");
    const auto days = Make<DailyModeDefinitions>(R"({"m_definitions": [
        {"m_Index": 4, "m_stageName": "A"}, {"m_Index": 5, "m_stageName": "B"},
        {"m_Index": 6, "m_stageName": "Off", "m_enabled": false}]})");
    days->m_ordering = rotation.get();
    days->m_newUserLevelOverride = newUsers.get();
    const auto numbers = [](const DailyModeDefinitions::Days& missions) {
        std::vector<int> found;
        for (const DailyModeDefinition* day : missions)
            found.push_back(day->m_Index);
        return found;
    };
    // The rotation decides the order and may repeat a day, hence 5, 4, 5. The day that is switched
    // off and the name without a definition drop out.
    EXPECT_THAT(numbers(days->ActiveDailyMissions()), ElementsAre(5, 4, 5));
    // Looking up a day goes by m_Index and also finds one that is switched off.
    EXPECT_EQ(days->GetDay(6)->m_stageName, "Off");
    EXPECT_EQ(days->GetDay(7), nullptr);

    const auto remote = Make<DailyModeRotationDefinition>("{}");
    // Import wants a list. An object gives an empty rotation, and the update then keeps the one in
    // use.
    remote->Import(R"({"A": 1})");
    days->ForceUpdateRotationDefinitions(remote.get(), nullptr);
    EXPECT_THAT(numbers(days->ActiveDailyMissions()), ElementsAre(5, 4, 5)) << "an empty rotation changes nothing";
    // The entry that is no text is passed over, which leaves A and B.
    remote->Import(R"(["A", 3, "B"])");
    days->ForceUpdateRotationDefinitions(remote.get(), nullptr);
    EXPECT_THAT(numbers(days->ActiveDailyMissions()), ElementsAre(4, 5));
    // A null rotation for new users leaves their earlier override in place.
    EXPECT_THAT(numbers(days->NewUserActiveDailyMissions()), ElementsAre(4));
}

TEST(DailyModeDefinitions, PricesWhatIsMissing)
{
    const auto days = Make<DailyModeDefinitions>(R"({"m_upsellData": {"m_rounding": 5, "m_costPerSoftCurrency": 0.5},
        "m_costPerPartDefinitions": [{"WeaponCostTier": "Tier1", "CostPerPart": 10}]})");
    // Three parts at 10 and five coins at 0.5 make 32.5, which becomes 35 in steps of 5.
    EXPECT_EQ(days->GetUpsellCost(3, 5, WeaponPartCostTier::Tier1), 35); // 32.5
    EXPECT_EQ(days->GetUpsellCost(3, 0, WeaponPartCostTier::Tier1), 30);
    EXPECT_EQ(days->GetUpsellCost(3, 0, WeaponPartCostTier::Tier3), 30)
        << "tiers without a price cost as much as the first";
    // A step of zero or less switches rounding off, and 32.5 only loses its fraction.
    for (const int unchanged : {-1, 0})
    {
        days->m_upsellData.m_rounding = unchanged;
        EXPECT_EQ(days->GetUpsellCost(3, 5, WeaponPartCostTier::Tier1), 32);
    }
    // Without prices there is no first tier to fall back on, so the call throws.
    days->m_costPerPartDefinitions.clear();
    EXPECT_THROW(days->GetUpsellCost(3, 5, WeaponPartCostTier::Tier1), base::InvalidOperationError);
}

TEST(ChallengeDefinitions, AreKnownByNumber)
{
    const auto challenges = Make<ChallengeDefinitions>(R"({"m_challenges": [
        {"m_index": 8, "m_weaponClass": "NUM_CLASSES"}, {"m_index": 3, "m_weaponClass": "SMG"}]})");
    // The number asked for is m_index, not the place in the list: 1 finds nothing although there
    // are two entries.
    EXPECT_EQ(challenges->GetChallenge(3)->m_weaponClass, WeaponClass::SMG);
    EXPECT_EQ(challenges->GetChallenge(8)->m_weaponClass, WeaponClass::NONE);
    EXPECT_EQ(challenges->GetChallenge(1), nullptr);
}

TEST(ChallengeRewardDefinition, PaysByStage)
{
    const auto rewards = Make<ChallengeRewardDefinition>(R"({"m_stageRewards": [
        {"RegularGoldReward": 1, "EliteGoldReward": 2}, {"RegularGoldReward": 3}]})");
    // Stages outside the list take the nearest entry: -1 the first with its elite 2, and 45 the
    // last with its regular 3.
    EXPECT_EQ(rewards->GetStoryChallengeReward(-1, true), 2);
    EXPECT_EQ(rewards->GetStoryChallengeReward(45, false), 3);
}

TEST(RewardsDatabase, GivesTheFirstOfAName)
{
    const auto rewards = Make<RewardsDatabase>(R"({"m_rewardDefinitions": [
        {"m_rewardID": "Start", "m_prizes": [{"m_type": "Weapon", "m_prizeData": 4}]}, {"m_rewardID": "Start"}]})");
    const RewardDefinition* reward = rewards->GetRewardDefinition("Start");
    ASSERT_NE(reward, nullptr);
    // Only the first Start has a prize, so finding one shows which of the two was returned.
    ASSERT_NE(reward->GetPrize(PrizeType::Weapon), nullptr);
    EXPECT_EQ(reward->GetPrize(PrizeType::Weapon)->m_prizeData, 4);
    EXPECT_EQ(reward->GetPrize(PrizeType::Companion), nullptr);
    EXPECT_EQ(rewards->GetRewardDefinition("start"), nullptr);
}

TEST(RecommendedWeaponLevelDefinitions, HoldFromRowToRow)
{
    // The rows are out of order on purpose, and a row without indices holds from the beginning.
    // Rows count chapters and stages from 1 but callers from 0, so the row for chapter 2, stage 6
    // begins at (1, 5), and (1, 4) still gets 5.
    const auto levels = Make<RecommendedWeaponLevelDefinitions>(R"({"m_recommendedWeaponLevels": [
        {"m_startingChapterIndex": 2, "m_startingStageIndex": 6, "m_normalRecommendedWeaponLevel": 7},
        {"m_normalRecommendedWeaponLevel": 1, "m_eliteRecommendedWeaponLevel": 3},
        {"m_startingChapterIndex": 2, "m_normalRecommendedWeaponLevel": 5}]})");
    EXPECT_EQ(levels->GetRecommendedWeaponLevelForStage(0, 9, false), 1);
    EXPECT_EQ(levels->GetRecommendedWeaponLevelForStage(0, 9, true), 3);
    EXPECT_EQ(levels->GetRecommendedWeaponLevelForStage(1, 4, false), 5);
    EXPECT_EQ(levels->GetRecommendedWeaponLevelForStage(1, 5, false), 7);
    EXPECT_EQ(levels->GetRecommendedWeaponLevelForStage(4, 0, false), 7);
}

} // namespace
