/*
 * Follows prizes from the moment they are won to the moment they are seen: loot bags after a
 * victory, crates, prizes without a crate, and the popups that reveal them. Goods are booked
 * before they are shown, so the balance and the amount on the screen may differ for a while. The
 * tests for power cuts keep a copy of the journal, put it back during a restart and compare the
 * gold, which must be neither lost nor given twice. The last test opens crates in bulk and
 * compares the results with their tables.
 */
#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "engine/device/Device.h"
#include "engine/maths/Random.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/prizes/GachaManager.h"
#include "profile/prizes/Prize.h"
#include "profile/prizes/UnopenedCrates.h"
#include "screens/rewards/GenericRewardRevealPopup.h"
#include "screens/rewards/LootBagsScreen.h"
#include "screens/story/unlocks/LadderRewards.h"
#include "support/MenuTour.h"
#include "support/StartedGame.h"
#include "tutorial/NUFManager.h"
#include "ui/background/SoftFocus.h"

#include <gmock/gmock.h>

#include <cmath>
#include <map>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

class RewardTest : public StartedGameTest
{
protected:
    static constexpr int StartGold = 100;

    RewardTest()
    {
        engine::Device::SetInternet(engine::Reachability::None); // else the backend is waited for
        StartMenus();
    }
    ~RewardTest() override
    {
        // The setting belongs to the device and not to the fixture, so it would otherwise carry
        // over into the next test.
        engine::Device::SetInternet(std::nullopt);
        EXPECT_THAT(m_errors, IsEmpty());
    }

    static GachaManager& Gacha() { return *GameContext::Instance()->GachaManager; }
    static int Gold() { return GameContext::Instance()->CurrencyHandler->Get(CurrencyType::Premium); }
    // Flushes at once, so that the journal holds this sum too and Save or GoldAfter can start from
    // it.
    static void SetGold(int gold)
    {
        Profile().SetValue(ProfileKeys::PremiumCurrency, gold);
        Profile().Flush();
    }

    /// The gold comes out of the second, whichever bag that is.
    void GoToBags(int gold = StartGold)
    {
        EnterRun("Level01");
        UI().Trigger("ExitGameWin");
        WaitForScreen("StageChallengeResults");
        // Set after the results screen has come, so that whatever the run paid is overwritten and
        // the test counts from a known sum.
        SetGold(gold);
        // Loads the screen ahead of its turn, because the draw order has to be in place before
        // ExitOnClick brings it up.
        UI().LoadFlowNode("LootBags");
        StepUntil([] { return UI().GetUIScreen("LootBags"); });
        dynamic_cast<LootBagsScreen&>(*UI().GetUIScreen("LootBags")).SetLootBagDrawOrderOverride({2, 1, 3});
        UI().Trigger("ExitOnClick");
        WaitForScreen("LootBags");
    }
    // An empty list adds nothing and opens the screen for whatever is already waiting, even if
    // that is nothing.
    void OpenCrate(std::initializer_list<const char*> crates)
    {
        for (const char* crate : crates)
            Gacha().AddPendingGachaBox(crate, IncrementContext::EventMilestone, false);
        UI().Trigger("LaunchGachaRewards");
        WaitForScreen("GachaRewards");
    }

    static std::shared_ptr<Prize> PrizeOf(int gold)
    {
        auto prize = std::make_shared<Prize>();
        prize->m_type = PrizeType::PremiumCurrency;
        prize->m_quantity = gold;
        return prize;
    }

    /// What is on the disk now.
    std::string Save() const { return Brenzo::Core::Storage::ReadFile(m_save.Journal()); }
    /// What a player finds whose machine stopped with that on the disk.
    int GoldAfter(const std::string& save)
    {
        // The old storage is closed before the journal is replaced, so that the new game loads the
        // given save and not the state of the old one. The test carries on in the restarted game
        // afterwards.
        Restart([&] {
            Brenzo::Core::Storage::KeyValueStorage::Dispose();
            Brenzo::Core::Storage::WriteFile(m_save.Journal(), save);
        });
        return Gold();
    }
};

TEST_F(RewardTest, OneBagIsFreeAndTheOthersHaveTheirPrice)
{
    GoToBags();
    Click("Signs/Third");
    ASSERT_TRUE(StepUntil([] { return CanClick("Choice/Another"); }));
    EXPECT_THAT(TextsOf("Choice/Another"), testing::Contains("ANOTHER BAG"));
    Click("Choice/Another");
    EXPECT_EQ(Gold(), StartGold - 5);
    // The sign does not decide what is inside: the order set in GoToBags puts the gold into the
    // second bag opened, whichever sign is clicked. The same sign can be chosen again in the next
    // round.
    Click("Signs/First");
    ASSERT_TRUE(StepUntil([] { return CanClick("Choice/Another"); }));
    EXPECT_EQ(Gold(), StartGold - 5 + 20);
    EXPECT_EQ(TextOf("LootBags/Gold/Amount"), std::to_string(Gold()));
    EXPECT_THAT(TextsOf("Choice/Another"), testing::Contains("A KEEPSAKE")) << "no gold is left";
    Click("Choice/Another");
    Click("Signs/First");
    ASSERT_TRUE(StepUntil([] { return CanClick("Choice/Done"); }));
    EXPECT_FALSE(CanClick("Choice/Another")) << "there are three";
    Click("Choice/Done");
    WaitForScreen("StageSelect");
    // Both further bags cost 5: 100 - 10 + 20 = 110.
    EXPECT_EQ(Gold(), StartGold - 10 + 20);
}

TEST_F(RewardTest, HastyHandsGetOneBagForOnePrice)
{
    GoToBags();
    Step(30);
    TapAtOnce({"Signs/First", "Signs/Third"});
    Step(2);
    ASSERT_TRUE(StepUntil([] { return CanClick("Choice/Another"); }));
    EXPECT_EQ(Gold(), StartGold) << "a second bag would have held the gold";
    TapAtOnce({"Choice/Another", "Choice/Another"});
    Step(2);
    // Taking the price for both taps would leave 90 instead of 95.
    EXPECT_EQ(Gold(), StartGold - 5);
    Step(60);
    TapAtOnce({"Signs/First", "Signs/Second"});
    Step(2);
    ASSERT_TRUE(StepUntil([] { return CanClick("Choice/Another"); }));
    EXPECT_EQ(Gold(), StartGold - 5 + 20);
    // Whichever of the two taps wins, the third bag is never opened. Leaving for the hub must
    // therefore keep the balance at 115.
    TapAtOnce({"Choice/Another", "Choice/Done"});
    Step(2);
    UI().Trigger("FramePlayerHubOnClick"); // a message that the player followed
    WaitForScreen("Hub");
    Step(30);
    EXPECT_EQ(Gold(), StartGold - 5 + 20) << "nothing is paid for a bag that stays closed";
}

TEST_F(RewardTest, WhoeverCannotPayKeepsTheirGold)
{
    GoToBags(4);
    Click("Signs/First");
    ASSERT_TRUE(StepUntil([] { return CanClick("Choice/Done"); }));
    EXPECT_FALSE(CanClick("Choice/Another"));
    // The button is not offered with 4 gold, so the payment is called directly to show that the
    // manager refuses it as well, opens the popup and takes nothing.
    EXPECT_FALSE(Gacha().PayForLootBag(5));
    WaitForScreen("NotEnoughPremiumCurrencyPopup");
    EXPECT_EQ(Gold(), 4);
}

TEST_F(RewardTest, APowerCutLeavesPriceAndGoodsOrNeither)
{
    GoToBags();
    std::vector<std::string> saves{Save()};
    const auto watch = [&](std::string_view control, int frames) {
        Click(control);
        // Flushing after every frame puts each state that a power cut could leave on the disk.
        // Only saves that differ from the one before are kept, as each of them costs a restart
        // later.
        for (int frame = 0; frame < frames; ++frame)
        {
            Step();
            Profile().Flush(); // as when the player looks at another window
            if (std::string now = Save(); now != saves.back())
                saves.push_back(std::move(now));
        }
    };
    watch("Signs/First", 90);
    watch("Choice/Another", 60);
    watch("Signs/First", 90);
    // Guards the test against passing emptily: with fewer saves the steps in between would not
    // have been caught.
    ASSERT_GE(saves.size(), 4u);
    std::vector<int> found;
    for (const std::string& save : saves)
        if (const int gold = GoldAfter(save); found.empty() || found.back() != gold)
            found.push_back(gold);
    // Each save is replayed and equal neighbours are merged. A 95 in the list would be a price
    // without its bag, and a 120 would be gold from a bag that was not paid for.
    EXPECT_THAT(found, ElementsAre(StartGold, StartGold - 5 + 20));
}

TEST_F(RewardTest, TheFreeBagIsThePlayersWheneverTheGameEnds)
{
    // The first bags of all hold nothing but gold. The tutorial chooses them, and may be about to go on.
    const auto fromOneBag = testing::AnyOf(10, 15, 20, 30);
    for (const auto& [step, level] : {std::pair(NUFStep::Complete, "Level01"), {NUFStep::PlaySecondStage, "Level02"}})
    {
        SCOPED_TRACE(level);
        // Written and flushed before the restart, so that the game comes up with this tutorial
        // step already in place.
        Profile().SetValue(ProfileKeys::NUFVersion, NUFManager::NUFVersion);
        Profile().SetValue(ProfileKeys::NUFStep, static_cast<int>(step));
        Profile().Flush();
        HaveTutorial(true);
        Restart();
        EnterRun(level);
        MenuTour::Arrive();
        Step(2);
        const int won = Gold(); // with the stars
        // Taken at the end of the level, before the results screen is there. The bag must already
        // be safe in this save.
        const std::string atTheLine = Save();
        WaitForScreen("StageChallengeResults");
        Click("Skip");
        Click("Next");
        Click("Next");
        WaitForScreen("LootBags");
        Click("Signs/First");
        Step(2);
        // Taken two steps after the click, when the bag is chosen but its gold is not yet in the
        // balance, as the next check shows.
        const std::string atTheBag = Save();
        EXPECT_EQ(Gold(), won);

        ASSERT_TRUE(StepUntil([] { return CanClick("Choice/Done"); }));
        const int opened = Gold();
        EXPECT_THAT(opened - won, fromOneBag);
        // This bag was already paid out when the save was made, so the restart must add nothing.
        EXPECT_EQ(GoldAfter(Save()), opened);
        // A restart gives out the bag that was still unopened. The draw may turn out differently
        // from the one seen above, so any amount that a single bag can hold is accepted.
        EXPECT_THAT(GoldAfter(atTheLine) - won, fromOneBag);
        EXPECT_THAT(GoldAfter(atTheBag) - won, fromOneBag);
        // Read from the game that the last GoldAfter restarted, in which the bag has just been
        // given. Restarting from its save must not give it again.
        const int given = Gold();
        EXPECT_EQ(GoldAfter(Save()), given) << "only once";
    }
}

TEST_F(RewardTest, AVictoryPaysForItsOwnBagOnly)
{
    const auto win = [this] {
        EnterRun("Level01");
        MenuTour::Arrive();
        WaitForScreen("StageChallengeResults");
    };
    win();
    UI().Trigger("FramePlayerHubOnClick"); // a message that the player followed
    WaitForScreen("Hub");
    Step(30);
    win();
    Hit({engine::Key::Escape, engine::Key::Escape});
    WaitForScreen("LootBags");
    // The first victory was left without opening its bag, so that one still waits beside the new
    // one.
    EXPECT_EQ(UnopenedCrates::LootBags().size(), 2);
    Click("Signs/First");
    ASSERT_TRUE(StepUntil([] { return CanClick("Choice/Another"); }));
    EXPECT_EQ(UnopenedCrates::LootBags().size(), 1);
    Click("Choice/Another");
    Click("Signs/First");
    ASSERT_TRUE(StepUntil([] { return CanClick("Choice/Another"); }));
    // Opening the free bag took one off the list. The second was bought, so it must not use up the
    // bag that the other victory left.
    EXPECT_EQ(UnopenedCrates::LootBags().size(), 1) << "gold paid for the second";
    Restart();
    // The bag left over does not wait for another visit: the restart settles it and clears the
    // list.
    EXPECT_THAT(UnopenedCrates::LootBags(), IsEmpty());
}

TEST_F(RewardTest, ACrateIsThePlayersBeforeItOpens)
{
    SetGold(StartGold);
    OpenCrate({"ChapterLockbox", "SuperLockbox"});
    const int first = Gold();
    EXPECT_THAT(first, testing::AnyOf(StartGold + 20, StartGold + 30));
    EXPECT_EQ(TextOf("GachaRewards/Gold/Amount"), std::to_string(StartGold)) << "it is not to be seen yet";
    // Kept while the gold of the first crate is booked and the second crate is still closed; the
    // last check goes back to this point.
    const std::string save = Save();

    Click("GachaRewards/Open");
    Click("GachaRewards/Skip");
    EXPECT_EQ(TextOf("GachaRewards/Gold/Amount"), std::to_string(first));
    // The second tap must not reach the next crate, which has to be there unopened afterwards.
    TapAtOnce({"GachaRewards/Collect", "GachaRewards/Collect"});
    Step(2);
    Step(30);
    EXPECT_TRUE(CanClick("GachaRewards/Open")) << "the next crate";
    const int both = Gold();
    EXPECT_THAT(both - first, testing::AnyOf(40, 50));
    Click("GachaRewards/Open");
    Click("GachaRewards/Skip");
    Click("GachaRewards/Collect");
    WaitForScreen("Hub");
    EXPECT_EQ(Gold(), both);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::StatCratesOpened).ToInt32(), 2);
    // The restart opens the crate that was left. Its draw is made anew, so the gain is compared
    // with the possible 40 or 50 and not with the result above.
    EXPECT_THAT(GoldAfter(save) - first, testing::AnyOf(40, 50)) << "the other crate was the player's too";
}

TEST_F(RewardTest, WhatLiesBehindPrizesIsOutOfFocus)
{
    // The background counts as blurred as long as a SoftFocus component exists in the scene.
    const auto isSoft = [] { return engine::FindComponent<SoftFocus>() != nullptr; };
    OpenCrate({"ChapterLockbox", "SuperLockbox"});
    for (int crate = 0; crate < 2; ++crate)
    {
        EXPECT_FALSE(isSoft()) << "a closed crate is what there is to see";
        Click("GachaRewards/Open");
        Click("GachaRewards/Skip");
        EXPECT_TRUE(isSoft());
        Click("GachaRewards/Collect");
        // Gives the next crate time to appear. The blur has to be gone by then, which is checked
        // at the start of the next pass and once more after the loop.
        Step(30);
    }
    EXPECT_FALSE(isSoft());
}

TEST_F(RewardTest, WhatWasGivenIsThereAfterAPowerCut)
{
    SetGold(StartGold);
    // A box limited to no draws must stay empty when it is opened after the restart. Only the
    // prize of 50 and the 20 or 30 of the ChapterLockbox may arrive.
    Gacha().AddPendingGachaBox("EventMilestoneBox", IncrementContext::EventMilestone, false,
                               {.m_availableWeapons = {1}, .m_numGachaDraws = 0});
    Gacha().AddPendingGachaBox("ChapterLockbox", IncrementContext::EventMilestone, false);
    Gacha().AddPendingPrize(PrizeOf(50));
    Profile().Flush();
    const int gold = GoldAfter(Save());
    EXPECT_THAT(gold - StartGold, testing::AnyOf(50 + 20, 50 + 30)) << "the first was to be empty";
    EXPECT_EQ(GoldAfter(Save()), gold) << "only once";
}

TEST_F(RewardTest, PrizesWithoutACrateAreCountedWhenTheyAreSeen)
{
    SetGold(StartGold);
    Gacha().AddPendingPrize(PrizeOf(50));
    // The prize alone gives the screen something to show. Its 50 are booked as soon as the screen
    // is open, while the label stays at 100 until the reveal.
    OpenCrate({});
    EXPECT_EQ(Gold(), StartGold + 50);
    EXPECT_EQ(TextOf("GachaRewards/Gold/Amount"), std::to_string(StartGold));
    Click("GachaRewards/Open");
    Click("GachaRewards/Skip");
    EXPECT_EQ(TextOf("GachaRewards/Gold/Amount"), std::to_string(StartGold + 50));
    Click("GachaRewards/Collect");
    WaitForScreen("Hub");

    OpenCrate({}); // by mistake: nothing waits any more
    // With nothing to reveal, Collect follows Open directly and no Skip is needed.
    Click("GachaRewards/Open");
    Click("GachaRewards/Collect");
    WaitForScreen("Hub");
    EXPECT_EQ(GoldAfter(Save()), StartGold + 50);
}

TEST_F(RewardTest, TheMenusMayComeAnewWhileABagIsOpened)
{
    GoToBags();
    Click("Signs/First");
    UI().StartRoutine(UI().Reload("Hub")); // as when another player takes over
    // The reload runs into the opening of the bag. Besides reaching the hub, the test relies on
    // the fixture's destructor, which fails it if errors were gathered.
    Step(5);
    WaitForScreen("Hub");
}

TEST_F(RewardTest, WhoeverIsCalledAwayGetsTheOtherCratesToo)
{
    SetGold(0);
    OpenCrate({"ChapterLockbox", "ChapterLockbox"});
    const int first = Gold();
    // Closes the screen with the second crate unopened. That crate must be paid out all the same,
    // and a ChapterLockbox holds at least 20, hence the lower bound.
    UI().CloseAllPopups(false);
    Step(5);
    EXPECT_GE(Gold(), first + 20);
    EXPECT_TRUE(CanClick("Hub/Play"));
    EXPECT_THAT(Gacha().PendingGachaBoxes(), IsEmpty());
}

TEST_F(RewardTest, APrizeIsShownAndNotGivenAgain)
{
    SetGold(StartGold);
    GenericRewardRevealPopup::LaunchPrizeFlow(PrizeType::PremiumCurrency, 50, IncrementContext::NotRelevant);
    WaitForScreen("GenericRewardPopup");
    // The popup takes the prize as already booked: it starts at 100 - 50 = 50 and counts up to
    // 100, while the balance itself does not change.
    EXPECT_EQ(TextOf("Gold/Amount"), std::to_string(StartGold - 50));
    Click("GenericRewardPopup/Skip");
    EXPECT_EQ(TextOf("Gold/Amount"), std::to_string(StartGold));
    Click("GenericRewardPopup/Done");
    WaitForScreen("Hub");
    EXPECT_EQ(Gold(), StartGold);

    GenericRewardRevealPopup::LaunchPrizeFlow(PrizeType::PremiumCurrency, 50, IncrementContext::NotRelevant);
    WaitForScreen("GenericRewardPopup");
    // This time nothing is skipped, so the count has to have finished by itself before Done is
    // offered.
    ASSERT_TRUE(StepUntil([] { return CanClick("GenericRewardPopup/Done"); }));
    EXPECT_EQ(TextOf("Gold/Amount"), std::to_string(StartGold)) << "the coins have arrived";
}

TEST_F(RewardTest, AllAmmunitionOfTheLaddersIsShownByName)
{
    const auto& ammunition = Gacha().GetGachaAmmoDefinitions();
    for (size_t kind = 0; kind < ammunition.size(); ++kind)
    {
        // The place in the list serves as the index for ShowAmmo, so the name shown must belong to
        // the definition at the same place.
        LadderRewards::ShowAmmo(static_cast<int>(kind));
        WaitForScreen("GenericRewardPopup");
        EXPECT_THAT(TextsOf("GenericRewardPopup"), Contains(ammunition[kind].GetName(true)));
        Click("GenericRewardPopup/Skip");
        Click("GenericRewardPopup/Done");
        WaitForScreen("Hub");
    }
}

TEST_F(RewardTest, PartsLeadOnToWhatTheyBuild)
{
    const struct
    {
        PrizeType parts;
        int index; // of the weapon or dog
        const char* reveal;
    } prizes[] = {{PrizeType::WeaponPart, 13, "WeaponBuildPopup"}, {PrizeType::CompanionPart, 2, "CompanionReveal"}};
    for (const auto& [parts, index, reveal] : prizes)
    {
        SCOPED_TRACE(reveal);
        const std::string level =
            parts == PrizeType::WeaponPart ? ProfileKeys::WeaponLevel(index) : ProfileKeys::CompanionLevel(index);
        // Level -1 means not built yet; building raises it to 0, which is checked once the reveal
        // has come.
        Profile().SetValue(level, -1);
        Prize prize;
        prize.m_type = parts;
        prize.m_prizeData = index;
        prize.m_quantity = 10;
        GenericRewardRevealPopup::LaunchPrizeFlow(prize, true, IncrementContext::NotRelevant);
        WaitForScreen("GenericRewardPopup");
        Click("GenericRewardPopup/Build");
        WaitForScreen(reveal);
        EXPECT_EQ(Profile().GetValue(level).ToInt32(), 0);
        // Agrees to whatever lies on top until the hub is reached, as the screens after a reveal
        // need not be the same for both prizes. The limit of 50 rounds turns an endless wait into
        // a failure that names the screen.
        for (int wait = 0; TopScreen() != "Hub"; ++wait)
        {
            ASSERT_LT(wait, 50) << "stuck on " << TopScreen();
            Agree();
            Step(20);
        }
    }
}

TEST_F(RewardTest, AChapterBringsACrate)
{
    SetGold(StartGold);
    UI().Trigger("LaunchChapterUnlockFreeLockbox");
    WaitForScreen("ChapterUnlockFreeLockboxPopup");
    Click("ChapterUnlockFreeLockboxPopup/Content/Panel/Buttons/First");
    WaitForScreen("GachaRewards");
    Click("GachaRewards/Open");
    Click("GachaRewards/Skip");
    Click("GachaRewards/Collect");
    WaitForScreen("Hub");
    // The test adds no crate itself, so the 20 or 30 gold can only come from the one that the
    // popup brought.
    EXPECT_THAT(Gold(), testing::AnyOf(StartGold + 20, StartGold + 30));
}

/// How often each option comes in an opening.
using Frequencies = std::map<std::pair<GachaItem, int>, double>; // by what it is and its least quantity

TEST_F(RewardTest, CratesKeepWhatTheirTablesPromise)
{
    constexpr int openings = 100'000;
    // The promised rates count every option in the tables, so the profile should leave none of
    // them locked.
    MenuTour::OwnEverything();
    Profile().SetValue(ProfileKeys::CompanionsUnlocked, true);
    // A fixed seed gives the same draws on each run, so a result near the tolerance does not pass
    // one time and fail the next.
    engine::Random::Seed(1609);
    const GachaDefinitions& shipped = *GameContext::Instance()->BalancingManager->GachaDefinitions();
    for (const GachaBox& box : shipped.m_boxDefinitions)
    {
        SCOPED_TRACE(box.m_gachaBoxName);
        Frequencies promised, found;
        // Slots without a table promise nothing and are passed over.
        for (size_t slot = 0; slot < box.m_slots.size(); ++slot)
            if (const GachaDefinition* table = box.Gachas()[slot])
            {
                double total = 0;
                for (const GachaOption& option : table->m_options)
                    total += option.m_selectionWeight;
                // Yields the expected number per opening: a weight of 1 out of 4 in a slot with
                // quantity 2 gives 0.5. Options with the same item and least quantity are added
                // up, because the draws cannot tell them apart either.
                for (const GachaOption& option : table->m_options)
                    promised[{option.m_item, option.m_minQuantity}] +=
                        box.m_slots[slot].quantity * option.m_selectionWeight / total;
            }
        for (int opening = 0; opening < openings; ++opening)
            for (const auto& item : Gacha().OpenGachaBox(box.m_gachaBoxName, IncrementContext::Results, false, false))
                found[{item.m_drawnItem.m_item, item.m_drawnItem.m_gachaOption.m_minQuantity}] += 1.0 / openings;
        // Catches an option that never comes and one that no table names. It also has to precede
        // the loop, where found[option] would quietly insert a missing entry as 0.
        ASSERT_EQ(found.size(), promised.size());
        // The tolerance is about five standard deviations of the measured rate. For a frequency of
        // 0.5 over 100,000 openings that is 5 * sqrt(0.000005), or roughly 0.011.
        for (const auto& [option, frequency] : promised)
            EXPECT_NEAR(found[option], frequency, 5 * std::sqrt(frequency / openings))
                << base::EnumToText(option.first) << " from " << option.second;
    }
}

} // namespace
