/*
 * Checks weapon and ammunition definitions on their own, then the GameBalancingManager that copies
 * them out of a catalogue. The weapon tests share one JSON rifle with two levels and follow its
 * index into unlock criteria and asset paths. The last test applies two catalogues in turn,
 * because what the second one lacks has to survive from the first.
 */
#include "Make.h"
#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSkills.h"
#include "content/weapons/AmmoDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/assets/Assets.h"
#include "weapons/WeaponLevelDefinition.h"

using namespace testing;

namespace
{

const char* const Rifle = R"({
    "m_weaponIndex": 7, "m_prefabName": "Rifle", "m_class": "RIFLE",
    "m_weaponLevels": [
        { "m_name": "first", "m_unlockData": { "ProgressionType": "StoryChallenges", "ProgressionTarget": 30 } },
        { "m_name": "last", "m_unlockData": { "ProgressionType": "None" } }
    ]
})";

TEST(WeaponDefinition, GivesTheNearestLevelThatItHas)
{
    const auto weapon = Make<WeaponDefinition>(Rifle);
    // The level is brought into the range 0 to 1, so -5 gives the first and 9 the last.
    EXPECT_EQ(weapon->GetWeaponLevel(-5).m_name, "first");
    EXPECT_EQ(weapon->GetWeaponLevel(1).m_name, "last");
    EXPECT_EQ(weapon->GetWeaponLevel(9).m_name, "last");
}

TEST(WeaponDefinition, UnlocksItsLevelsByItsOwnProgress)
{
    const auto weapon = Make<WeaponDefinition>(Rifle);
    const WeaponLevelDefinition& first = weapon->GetWeaponLevel(0);
    ASSERT_NE(first.UnlockCriteria(), nullptr);
    // Asking twice gives the same object, so callers may compare or keep the pointer.
    EXPECT_EQ(first.UnlockCriteria(), first.UnlockCriteria());
    // The criteria get the weapon's index as their context, and a level of type None has no
    // criteria at all.
    EXPECT_EQ(first.UnlockCriteria()->Context(), 7);
    EXPECT_EQ(first.UnlockCriteria()->Target, 30);
    EXPECT_EQ(weapon->GetWeaponLevel(1).UnlockCriteria(), nullptr);
}

TEST(WeaponDefinition, NamesItsPathsAndTexts)
{
    const auto weapon = Make<WeaponDefinition>(Rifle);
    EXPECT_EQ(weapon->PrefabPath(), "level_weapons:Weapons/Prefabs/Rifle");
    // The index is padded to two digits: 7 becomes 07.
    EXPECT_EQ(weapon->UIStaticPrefabPath(), "menu_weapons:UI/Weapons/UI_weapon_model_07");
    EXPECT_EQ(WeaponDefinition::GetClassString(WeaponClass::SMG), "WEAPON_CLASS_SMG");
    EXPECT_EQ(WeaponDefinition::GetPluralisedClassString(WeaponClass::MOTORIZED), "WEAPON_CLASS_07");
    EXPECT_EQ(WeaponDefinition::GetPluralisedClassString(WeaponClass::BOW), "WEAPON_CLASS_08");
}

TEST(WeaponDefinition, IsMountedWhereAimingStopsThePlayer)
{
    const auto mounted = [](const char* freeAim) {
        return Make<WeaponDefinition>(std::string(R"({"m_weaponLevels": [{"m_componentLoader": {"m_freeAimData": )") +
                                      freeAim + "}}]}")
            ->IsMounted();
    };
    // Movement counts as stopped unless the data says otherwise, so active alone is enough.
    EXPECT_TRUE(mounted(R"({"m_active": true})"));
    EXPECT_FALSE(mounted(R"({"m_active": true, "m_disableMovement": false})"));
    EXPECT_FALSE(mounted("{}"));
}

TEST(AmmoDefinitionList, TakesTheFirstThatFitsNotTheClosest)
{
    const auto forAll = Make<AmmoDefinition>(R"({"m_type": "INCENDIARY"})");
    const auto forShotguns = Make<AmmoDefinition>(R"({"m_type": "INCENDIARY", "m_classRestriction": "SHOTGUN"})");
    const auto forOne = Make<AmmoDefinition>(R"({"m_type": "PIERCING", "m_weaponRestriction": 12})");
    AmmoDefinitionList list;
    // The unrestricted entry comes first and therefore wins for shotguns too. A more special
    // definition has to be listed before a general one to be found.
    list.m_definitions = {forAll.get(), forShotguns.get(), forOne.get()};

    EXPECT_EQ(list.GetAmmoDefinition(AmmoType::INCENDIARY, WeaponClass::SHOTGUN, 3), forAll.get());
    EXPECT_EQ(list.GetAmmoDefinition(AmmoType::PIERCING, WeaponClass::SMG, 13), nullptr);
    // Without a weapon index the weapon restriction is not applied, whereas 13 fails against 12.
    EXPECT_EQ(list.GetAmmoDefinition(AmmoType::PIERCING, WeaponClass::SMG), forOne.get());
    EXPECT_EQ(list.GetAmmoDefinition(AmmoType::CRITICAL, WeaponClass::SMG), nullptr);
}

TEST(GameBalancingManager, CopiesWhatACatalogueBringsAndKeepsTheRest)
{
    const auto rifle = Make<WeaponDefinition>(Rifle);
    rifle->SetName("Rifle");
    const auto skills = Make<CompanionSkills>(R"({"m_skills": [{"m_id": 4, "m_type": "FIND_AMMO"}]})");
    GameBalanceCatalogue shipped;
    // The empty entry is skipped, so one weapon remains.
    shipped.m_weaponDefinitions = {nullptr, rifle.get()};
    shipped.m_companionSkills = skills.get();

    GameBalancingManager manager;
    manager.ApplyNewConfig(shipped);
    ASSERT_EQ(manager.WeaponDefinitions().size(), 1u);
    const engine::Ref<WeaponDefinition> copy = manager.WeaponDefinitions().front();
    // The manager holds a copy that has its own address but keeps the name and the unlock context.
    EXPECT_NE(copy.get(), rifle.get());
    EXPECT_EQ(copy->Name(), "Rifle");
    EXPECT_EQ(copy->GetWeaponLevel(0).UnlockCriteria()->Context(), 7);

    // This catalogue has no companion skills, so the earlier ones stay, while its weapons replace
    // the old list with new copies.
    GameBalanceCatalogue remote;
    remote.m_weaponDefinitions = {rifle.get()};
    manager.ApplyNewConfig(remote);
    EXPECT_NE(manager.WeaponDefinitions().front(), copy);
    EXPECT_TRUE(copy) << "who holds an old part goes on with it";
    ASSERT_NE(manager.CompanionSkills(), nullptr);
    EXPECT_NE(manager.CompanionSkills()->GetSkill(4), nullptr);
}

} // namespace
