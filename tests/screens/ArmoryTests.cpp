#include "content/weapons/WeaponDefinition.h"
#include "engine/input/InputEvents.h"
#include "player/PlayerAttack.h"
#include "profile/CurrencyHandler.h"
#include "profile/WeaponSkinsManager.h"
#include "screens/HubFixture.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/ArmoryWeaponDetailsScreen.h"
#include "screens/armory/ArmoryWeaponSelectScreen.h"
#include "ui/Popups.h"
#include "weapons/WeaponBehaviour.h"

using engine::Key;
using testing::ElementsAre;

namespace
{

class Armory : public AtTheHub
{
protected:
    static constexpr int Postman = 1;     // a new player can upgrade it
    static constexpr int Gatekeeper = 13; // and build this one

    static CurrencyHandler& Purse() { return *GameContext::Instance()->CurrencyHandler; }
    static int Gold() { return Purse().Get(CurrencyType::Premium); }
    static int LevelOf(int weapon) { return Profile().GetValue(ProfileKeys::WeaponLevel(weapon)); }
    static const WeaponDefinition& Weapon(int index) { return *Utils::GetWeaponDefinition(index); }
    static int PriceOf(int weapon, int level) { return Weapon(weapon).GetWeaponLevel(level).m_unlockCost.Cost(); }
    static ArmoryWeaponDetailsScreen& Details() { return *ArmoryWeaponDetailsScreen::Loaded(); }

    void OpenList()
    {
        Click("Frame/Weapons");
        WaitForScreen("ArmoryWeaponSelect");
        Step(80); // it scrolls to the first badge
    }
    void Open(int weapon)
    {
        OpenList();
        for (ArmoryWeaponItemUI* card : engine::FindComponents<ArmoryWeaponItemUI>())
            if (card->Weapon()->m_weaponIndex == weapon)
                card->ButtonOnClick();
        WaitForScreen("ArmoryWeaponDetails");
        Step(20);
    }
};

TEST_F(Armory, ScrollsToAWeaponThatWaitsAndBuildsItOnce)
{
    const int gold = Gold();
    OpenList();
    Click("Cards/Shotgun01");
    WaitForScreen("ArmoryWeaponDetails");
    EXPECT_EQ(TextOf("Damage/Value"), "-");
    Profile().SetValue(ProfileKeys::StatZombiesKilledBy(Gatekeeper), 900); // while it was lent
    Click("OnStats/Upgrade");
    Details().UpgradeOnClick();
    WaitForScreen("WeaponBuildPopup");
    EXPECT_FALSE(CanClick("Buttons/Continue"));
    Step(170);
    EXPECT_EQ(TextOf("Words/Name"), "Gatekeeper");
    Click("Buttons/Share");
    WaitForScreen("WeaponSharePopup");
    Click("WeaponSharePopup/Back");
    Click("Buttons/Continue");
    WaitForScreen("ArmoryWeaponDetails");
    Step(20);
    EXPECT_NE(TextOf("Damage/Value"), "-");
    EXPECT_FALSE(CanClick("OnStats/Upgrade"));
    EXPECT_EQ(LevelOf(Gatekeeper), 0);
    EXPECT_EQ(Gold(), gold - std::max(PriceOf(Gatekeeper, 0), 0));
}

TEST_F(Armory, AnUpgradeIsFeltInTheNextRun)
{
    Purse().Set(CurrencyType::Premium, PriceOf(Postman, 1), true);
    Open(Postman);
    const std::string before = TextOf("Damage/Value");
    EXPECT_TRUE(IsShown("Damage/Next"));
    Click("OnStats/Upgrade");
    Step(350);
    const std::vector promised{TextOf("Damage/Value"), TextOf("Magazine/Value"), TextOf("Reload/Value")};
    EXPECT_NE(promised[0], before);
    EXPECT_EQ(Gold(), 0);

    EnterRun("Level01", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Pistol01")); });
    const WeaponLevelDefinition& held = GameContext::Instance()->PlayerAttack->PrimaryWeapon()->LevelDefinition();
    EXPECT_THAT(
        promised,
        ElementsAre(ArmoryParts::StatText(static_cast<float>(held.m_componentLoader.m_targetDamageData.m_damage)),
                    std::to_string(held.AmmoPerClip()), ArmoryParts::StatText(600 / held.m_reloadTime)));
}

TEST_F(Armory, TwoPressesAndAnEarlyLeaveBuyOneLevel)
{
    Purse().Set(CurrencyType::Premium, 1000, true);
    Profile().SetValue(ProfileKeys::StatZombiesKilledBy(Postman), 5000);
    Open(Postman);
    Utils::SetInputShieldLock(false);
    Click("OnStats/Upgrade");
    Details().UpgradeOnClick();
    Step(70);
    EXPECT_TRUE(Utils::IsInputShieldEnabled());
    UI().CloseAllPopups(false);
    Step(5);
    EXPECT_FALSE(Utils::IsInputShieldEnabled());
    Restart();
    EXPECT_EQ(LevelOf(Postman), 1);
    EXPECT_EQ(Gold(), 1000 - PriceOf(Postman, 1));
}

TEST_F(Armory, TooLittleGoldChangesNothing)
{
    Purse().Set(CurrencyType::Premium, PriceOf(Postman, 1) - 1, true);
    Open(Postman);
    Click("OnStats/Upgrade");
    WaitForScreen("NotEnoughPremiumCurrencyPopup");
    EXPECT_EQ(LevelOf(Postman), 0);
    EXPECT_EQ(Gold(), PriceOf(Postman, 1) - 1);
    Click("Buttons/First");
    Click("Arrows/Previous");
    EXPECT_THAT(TextOf("Switcher/Heading"), testing::EndsWith("3/3")) << "paging is back, and goes round";
}

TEST_F(Armory, TakesTheBadgeOnlyFromUpgradesThatWereInSight)
{
    const auto viewed = [](int weapon) -> int {
        return Profile().GetValue(ProfileKeys::NotificationWeaponLastUpgradableLevelViewed(weapon));
    };
    const int unseen = viewed(Postman);
    OpenList();
    Click("Frame/Boosts");
    EXPECT_EQ(viewed(Postman), unseen) << "the list stood at the shotguns";
    Profile().SetValue(ProfileKeys::WeaponLevel(Gatekeeper), 0);
    OpenList();
    Click("Frame/Boosts");
    EXPECT_EQ(viewed(Postman), 0);
    EXPECT_EQ(viewed(Gatekeeper), unseen);
}

TEST_F(Armory, LowersTheShieldWhenItClosesWhileScrolling)
{
    Click("Frame/Weapons");
    ASSERT_TRUE(StepUntil(&Utils::IsInputShieldLocked));
    UI().CloseAllPopups(false);
    Step(5);
    EXPECT_FALSE(Utils::IsInputShieldLocked());
    EXPECT_FALSE(Utils::IsInputShieldEnabled());
}

TEST_F(Armory, GrantsAnEarnedSkinAndKeepsItOn)
{
    CompleteStages(8);
    Open(Postman);
    Click("Panel/SkinsTab");
    Click("Rows/Airmail"); // it needs a higher level
    EXPECT_TRUE(IsShown("Skins/Mission"));
    EXPECT_FALSE(CanClick("Skins/Equip"));
    Click("Rows/Pillar Box");
    EXPECT_FALSE(IsShown("Skins/Mission"));
    Click("Skins/Equip");
    EXPECT_FALSE(IsShown("Skins/Equip"));
    Restart();
    const WeaponSkinsManager& skins = *GameContext::Instance()->WeaponSkinsManager;
    EXPECT_THAT(skins.GetOwnedSkinsForWeapon(Weapon(Postman)), ElementsAre(0));
    EXPECT_EQ(skins.GetEquippedWeaponSkin(Weapon(Postman)), 0);
}

TEST_F(Armory, ZoomTurnsTheModelUntilItIsTakenInHand)
{
    Open(Postman);
    Click("Content/Zoom");
    WaitForScreen("ArmoryWeaponZoom");
    Step(40);
    const auto turnsIn = [&](int frames) {
        const engine::Vector3 before = Details().ModelView().WeaponModel()->Transform().Forward();
        Step(frames);
        return (Details().ModelView().WeaponModel()->Transform().Forward() - before).Length() > 0.05f;
    };
    EXPECT_TRUE(turnsIn(20));
    engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Began, {600, 360}});
    Step();
    engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Moved, {700, 360}});
    EXPECT_TRUE(turnsIn(2));
    engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Ended, {700, 360}});
    EXPECT_FALSE(turnsIn(20));
    Hit({Key::Escape});
    EXPECT_EQ(Details().ModelView().CurrentState(), ArmoryModelView::ViewState::Details);
}

TEST_F(Armory, EveryListedWeaponHasItsModelsAndSkins)
{
    Open(Postman);
    for (const auto& weapon : Utils::GetWeaponListForSelection())
    {
        Profile().SetValue(ProfileKeys::UIArmorySelectedWeapon, weapon->m_weaponIndex);
        Details().OnPopupEnter();
        ASSERT_TRUE(Details().ModelView().WeaponModel()) << weapon->Name();
        for (const WeaponSkinData* skin : GameContext::Instance()->WeaponSkinsManager->GetSkinsForWeapon(*weapon))
            ArmoryParts::Dress(*Details().ModelView().WeaponModel(), skin);
        Step();
        UI().Trigger("WeaponBuild");
        WaitForScreen("WeaponBuildPopup");
        EXPECT_FALSE(CanClick("Buttons/Continue")) << weapon->Name() << " has nothing to build";
        UI().ClosePopup(false, true);
        Step(2);
    }
}

TEST_F(Armory, BarsCountLevelsForDamageAndRatesForTimes)
{
    const WeaponDefinition& weapon = Weapon(Postman);
    const StatsHolder damage(weapon, 1, StatsValueType::Damage);
    EXPECT_EQ(damage.CurrentBar, 2);
    EXPECT_EQ(damage.UpgradeBar, 3);
    EXPECT_EQ(damage.MaxBar, weapon.NumWeaponLevels());
    EXPECT_LT(StatsHolder(weapon, -1, StatsValueType::Reload).CurrentStat, 0);

    WeaponLevelDefinition level;
    level.m_reloadTime = 2;
    level.m_cooldownLength = 0;
    EXPECT_EQ(StatsHolder::GetDisplayValue(level, StatsValueType::Reload), 300);
    EXPECT_EQ(StatsHolder::GetDisplayValue(level, StatsValueType::FireRate), 0);
}

} // namespace
