#include "support/GameFixture.h"

#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class WeaponSkinTest : public GameTest
{
protected:
    WeaponSkinTest()
    {
        engine::OverwriteFromJson(R"({"m_skins": [
            {"m_id": 0, "m_ammoType": "INCENDIARY", "m_unlockCondition": {"m_type": "UpgradeWeaponToLevelY", "m_paramY": 2}},
            {"m_id": 1, "m_unlockCondition": {"m_type": "UpgradeWeaponToLevelY", "m_paramY": 2, "m_isRetro": true}},
            {"m_id": 2, "m_unlockCondition": {"m_type": "GetYKillsByWeapon", "m_paramY": 100}},
            {"m_id": 3, "m_unlockCondition": {"m_type": "CompleteYChapters"}},
            {"m_id": 4, "m_unlockCondition": {"m_type": "UnlockYSkins", "m_paramY": 2}},
            {"m_id": 5, "m_version": "99.0", "m_unlockCondition": {"m_paramY": -5}}]})",
                                  m_definition);
        AddWeapon("Rifle", R"({"m_weaponIndex": 7, "m_initialOwnState": "OWNED", "m_weaponPowerLevelOffset": 1,
                               "m_weaponLevels": [{}, {}, {}, {}]})")
            .m_skinsDefinition = &m_definition;
    }

    /// As the game starts, with so many stages of the story done.
    void Start(int stages)
    {
        MakeProfile();
        m_profile = m_game->PlayerProfile.get();
        m_profile->ChapterProgress()[0].SetHighestStageCompleted(stages - 1);
        m_skins = AddPart<WeaponSkinsManager>("WeaponSkinsManager");
        m_skins->OnSkinUnlocked.Add(
            m_skins, [this](const WeaponDefinition&, const WeaponSkinData& skin) { m_unlocked.push_back(skin.m_id); });
        Step();
        m_rifle = Utils::GetWeaponDefinition(7);
    }
    WeaponSkinData& Skin(size_t index) { return m_definition.m_skins[index]; }
    std::string Owned() { return m_profile->GetValue(ProfileKeys::WeaponSkins(7)); }

    WeaponSkinsDefinition m_definition;
    PlayerProfile* m_profile = nullptr;
    WeaponSkinsManager* m_skins = nullptr;
    WeaponDefinition* m_rifle = nullptr;
    std::vector<int> m_unlocked;
};

TEST_F(WeaponSkinTest, HasNoMissionsEarlyInTheStory)
{
    Start(5);
    m_profile->SetValue(ProfileKeys::WeaponLevel(7), 3);
    m_skins->UpdateUnlockMissions();
    EXPECT_THAT(m_unlocked, IsEmpty());
    m_profile->ChapterProgress()[0].SetHighestStageCompleted(5);
    m_skins->UpdateUnlockMissions();
    EXPECT_THAT(m_unlocked, ElementsAre(1));
}

TEST_F(WeaponSkinTest, CountsFromTheBeginningOfTheMissionOrOfTheGame)
{
    Start(6);
    m_profile->SetValue(ProfileKeys::WeaponLevel(7), 1);
    ArmoryWeaponDetailsScreen::OnWeaponUpgraded.Raise(*m_rifle, nullptr, 1);
    EXPECT_THAT(m_unlocked, ElementsAre(1)) << "a power of 2 in all";
    m_profile->SetValue(ProfileKeys::WeaponLevel(7), 2);
    m_profile->SetValue(ProfileKeys::StatZombiesKilledBy(7), 100);
    m_profile->ChapterProgress()[0].SetHighestStageCompleted(9);
    m_game->InGameEventHub.InvokeRunExit();
    EXPECT_THAT(m_unlocked, ElementsAre(1, 0, 2, 3));
    EXPECT_EQ(Owned(), "") << "the player has to take them";

    m_skins->BuySkin(*m_rifle, Skin(1));
    m_skins->BuySkin(*m_rifle, Skin(0));
    EXPECT_THAT(m_unlocked, ElementsAre(1, 0, 2, 3, 4));
    EXPECT_EQ(Owned(), "1,0");
}

TEST_F(WeaponSkinTest, GoesOnWithMissionsAtTheNextStartButNotForTheNextPlayer)
{
    Start(6);
    m_profile->SetValue(ProfileKeys::WeaponLevel(7), 2);
    m_skins->UpdateUnlockMissions();
    EXPECT_TRUE(Skin(0).m_unlockCondition.Completed);

    m_profile->PauseProfileWrites(true);
    m_save.Clear();
    m_profile->ResetDefaults();
    m_profile->PauseProfileWrites(false);
    EXPECT_FALSE(Skin(0).m_unlockCondition.Completed);
    m_profile->SetValue(ProfileKeys::WeaponSkinUnlockProgress(7, 0), 1); // begun at a power of 1
    m_profile->SetValue(ProfileKeys::WeaponLevel(7), 1);
    m_profile->ChapterProgress()[0].SetHighestStageCompleted(5);
    m_skins->UpdateUnlockMissions();
    EXPECT_FALSE(Skin(0).m_unlockCondition.Completed);
    m_profile->SetValue(ProfileKeys::WeaponLevel(7), 2);
    m_skins->UpdateUnlockMissions();
    EXPECT_TRUE(Skin(0).m_unlockCondition.Completed);
}

TEST_F(WeaponSkinTest, TakesTheNextThatIsUnlocked)
{
    Start(6);
    Skin(1).m_unlockCondition.Completed = Skin(3).m_unlockCondition.Completed = true;
    for (const std::string_view owned : {"1", "1,3", "1,3,4", "1,3,4"}) // the last of them for having two
    {
        m_skins->BuyNext();
        EXPECT_EQ(Owned(), owned);
    }
}

TEST_F(WeaponSkinTest, ReadsAnOwnedListThatWasDamaged)
{
    Start(0);
    m_profile->SetValue(ProfileKeys::WeaponSkins(7), "3,x,-2,4");
    EXPECT_THAT(m_skins->GetOwnedSkinsForWeapon(*m_rifle), ElementsAre(3, 4));
    m_skins->AddSkinToOwned(*m_rifle, Skin(4));
    EXPECT_EQ(Owned(), "3,x,-2,4");
    m_skins->AddSkinToOwned(*m_rifle, Skin(0));
    EXPECT_EQ(Owned(), "3,4,0");
    EXPECT_EQ(m_skins->GetOwnedSkinsAmount(), 3);
    EXPECT_THAT(m_skins->GetOwnedSkins(), SizeIs(3));
    EXPECT_THAT(m_skins->GetAllSkins(), SizeIs(5)) << "one is for a later version";
}

TEST_F(WeaponSkinTest, BringsItsOwnAmmunition)
{
    Start(0);
    for (const auto& [chosen, left] :
         {std::pair(AmmoType::PIERCING, AmmoType::PIERCING), std::pair(AmmoType::INCENDIARY, AmmoType::STANDARD)})
    {
        for (const bool forRun : {false, true})
            SpecialAmmoHelpers::SetSelectedAmmo(m_rifle->m_class, 7, chosen, forRun);
        m_skins->EquipSkin(*m_rifle, &Skin(0));
        EXPECT_EQ(SpecialAmmoHelpers::GetSelectedAmmo(7, false), left);
        EXPECT_EQ(SpecialAmmoHelpers::GetSelectedAmmo(7, true), left);
    }
    EXPECT_EQ(m_rifle->CurrentSkin(), &Skin(0));
    EXPECT_EQ(m_rifle->GetSkinAmmoBoost(), AmmoType::INCENDIARY);
    m_skins->EquipSkin(*m_rifle, nullptr);
    EXPECT_EQ(m_rifle->CurrentSkin(), nullptr);
}

TEST_F(WeaponSkinTest, IsNewUntilThePlayerLooks)
{
    Start(6);
    const auto status = [&] {
        const auto [isNew, seen, unlockedSeen] = m_skins->GetSkinSeenStatus(*m_rifle, Skin(1));
        return std::string(seen ? "seen " : "") + (unlockedSeen ? "unlocked" : "");
    };
    EXPECT_EQ(status(), "");
    m_skins->SetSkinSeenStatus(*m_rifle, Skin(1));
    EXPECT_EQ(status(), "seen ");
    m_profile->SetValue(ProfileKeys::WeaponLevel(7), 3);
    m_skins->UpdateUnlockMissions();
    m_skins->SetSkinSeenStatus(*m_rifle, Skin(1));
    EXPECT_EQ(status(), "seen unlocked");
}

TEST_F(WeaponSkinTest, LoadsOnlyAmmunitionThatFits)
{
    SetCrates(R"({"m_AmmoDefinitions": [
        {"m_ammoType": "EXPLOSIVE", "m_weaponClass": "SHOTGUN", "m_unlockData": {"ProgressionType": "ChapterComplete"}},
        {"m_ammoType": "PIERCING", "m_weaponClass": "SHOTGUN", "m_unlockData": {"ProgressionType": "ChapterComplete"}}]})");
    Start(0);
    const auto selected = [](WeaponClass weaponClass, AmmoType ammo, bool ignoreCount) {
        SpecialAmmoHelpers::SetSelectedAmmo(weaponClass, 7, AmmoType::STANDARD, false);
        SpecialAmmoHelpers::SetSelectedAmmo(weaponClass, 7, ammo, false, ignoreCount);
        return SpecialAmmoHelpers::GetSelectedAmmo(7, false) == ammo;
    };
    EXPECT_FALSE(selected(WeaponClass::SHOTGUN, AmmoType::EXPLOSIVE, false));
    EXPECT_TRUE(selected(WeaponClass::SHOTGUN, AmmoType::EXPLOSIVE, true));
    EXPECT_TRUE(selected(WeaponClass::SHOTGUN, AmmoType::EXPLOSIVE_SHOTGUN, false));
    EXPECT_FALSE(selected(WeaponClass::PISTOL, AmmoType::EXPLOSIVE_SHOTGUN, false));

    EXPECT_EQ(SpecialAmmoHelpers::GetNumberOfSpecialAmmoOwned(WeaponClass::SHOTGUN), 2);
    EXPECT_EQ(SpecialAmmoHelpers::GetTotalNumberOfSpecialAmmoOwned(WeaponClass::SHOTGUN), 1);
    EXPECT_FALSE(SpecialAmmoHelpers::IsAmmoUnlocked(AmmoType::PIERCING, WeaponClass::BOW));
}

} // namespace
