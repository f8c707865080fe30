/*
 * Follows a weapon and a companion from locked to their last level, and checks when their parts
 * may be bought and what gold is taken. The fixture defines both before it makes the profile, then
 * looks them up by index, so tests can change the definitions in place. PartPurchaseManager works
 * through static calls on the profile and the CurrencyHandler, which is why the results are read
 * there.
 */
#include "support/GameFixture.h"

#include "companions/CompanionQueries.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/money/PartPurchaseManager.h"
#include "screens/armory/companions/ArmoryCompanionDetailsScreen.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "ui/UIManager.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class PartPurchaseTest : public GameTest
{
protected:
    PartPurchaseTest()
    {
        AddPart<CurrencyHandler>("CurrencyHandler");
        AddWeapon("Rifle", R"({"m_weaponIndex": 7, "m_initialOwnState": "LOCKED", "m_weaponLevels": [{}, {}, {}]})");
        AddCompanion("Rex", R"({"m_companionIndex": 0, "m_equippable": true, "m_initialState": "LOCKED",
                                "m_companionLevels": [{}, {}]})");
        m_profile = &MakeProfile();
        m_rifle = Utils::GetWeaponDefinition(7);
        m_rex = Utils::GetCompanionDefinition(0);
    }

    // A level of 0 or more means built, -1 unlocked and -2 locked.
    int RifleLevel() const { return m_profile->GetValue(ProfileKeys::WeaponLevel(7)); }

    // The game owns these three; the fixture merely points at them.
    PlayerProfile* m_profile;
    WeaponDefinition* m_rifle;
    CompanionDefinition* m_rex;
};

TEST_F(PartPurchaseTest, UnlocksForNothing)
{
    // With an empty purse a price of any size would be refused, so the unlocking below has to be
    // free.
    m_game->CurrencyHandler->Set(CurrencyType::Premium, 0, false);
    std::vector<int> bought;
    const auto listener =
        PartPurchaseManager::OnWeaponPartsBought.Add([&](bool, int index) { bought.push_back(index); });
    PartPurchaseManager::BuyWeaponParts(*m_rifle);
    EXPECT_EQ(RifleLevel(), -1);
    m_profile->SetValue(ProfileKeys::WeaponLevel(7), 1);
    // A weapon that is already built keeps its level, for unlocking never lowers it to -1.
    // Listeners are told all the same.
    PartPurchaseManager::BuyWeaponParts(*m_rifle);
    EXPECT_EQ(RifleLevel(), 1);
    EXPECT_THAT(bought, ElementsAre(7, 7));
    PartPurchaseManager::BuyCompanionParts(*m_rex);
    EXPECT_EQ(Stored("CompanionLevel_00"), -1);
    EXPECT_EQ(m_game->CurrencyHandler->Get(CurrencyType::Premium), 0);
}

TEST_F(PartPurchaseTest, SellsNothingThatThePlayerCannotPay)
{
    m_game->UIManager = AddPart<UIManager>("UIManager");
    // The purse holds 100 at the start, so 101 is just too much. A refused purchase must leave the
    // balance alone.
    EXPECT_FALSE(PartPurchaseManager::TryPurchase(101, IncrementContext::PC_weapon, "Rifle", 0));
    EXPECT_EQ(m_game->CurrencyHandler->Get(CurrencyType::Premium), 100);
    EXPECT_TRUE(PartPurchaseManager::TryPurchase(40, IncrementContext::PC_weapon, "Rifle", 0));
    EXPECT_EQ(m_game->CurrencyHandler->Get(CurrencyType::Premium), 60);
}

TEST_F(PartPurchaseTest, BuildsUpToTheLastLevel)
{
    std::vector<int> told;
    const auto weapons = ArmoryWeaponDetailsScreen::OnWeaponUpgraded.Add(
        [&](const WeaponDefinition&, const WeaponLevelDefinition*, int level) { told.push_back(level); });
    // Three levels are numbered 0 to 2, so the fourth build finds nothing higher. It leaves the
    // weapon at 2 but still reports that level, hence the repeated 2.
    m_profile->SetValue(ProfileKeys::WeaponLevel(7), -1);
    for (int i = 0; i < 4; ++i)
        PartPurchaseManager::BuildWeapon(7);
    EXPECT_EQ(Stored("WeaponLevel_07"), 2);
    EXPECT_THAT(told, ElementsAre(0, 1, 2, 2));
    EXPECT_FALSE(PartPurchaseManager::CanPurchaseWeaponParts(*m_rifle));

    for (int i = 0; i < 4; ++i)
        PartPurchaseManager::BuildCompanion(0);
    EXPECT_EQ(Stored("CompanionLevel_00"), 1);
    // Building the companion also leaves its index behind as the one to be named.
    EXPECT_EQ(m_profile->GetValue(ProfileKeys::UIRenamingCompanionID), 0);
}

TEST_F(PartPurchaseTest, SellsPartsOfWhatIsUnlocked)
{
    EXPECT_FALSE(PartPurchaseManager::CanPurchaseWeaponParts(*m_rifle));
    // The flag alone makes the difference here: the rifle is still locked at -2.
    m_rifle->m_canPurchaseWithGold = true;
    EXPECT_TRUE(PartPurchaseManager::CanPurchaseWeaponParts(*m_rifle));

    // A companion needs both the flag and some progress in the story, so each is tested while the
    // other is given.
    m_rex->m_canPurchaseWithGold = true;
    EXPECT_FALSE(PartPurchaseManager::CanPurchaseCompanionParts(*m_rex)) << "too early in the story";
    m_profile->ChapterProgress()[0].SetHighestStageCompleted(5);
    EXPECT_TRUE(PartPurchaseManager::CanPurchaseCompanionParts(*m_rex));
    m_rex->m_canPurchaseWithGold = false;
    EXPECT_FALSE(PartPurchaseManager::CanPurchaseCompanionParts(*m_rex));
}

} // namespace
