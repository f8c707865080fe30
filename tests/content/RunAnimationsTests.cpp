/*
 * Checks which animation clips a zombie family asks for, given the weapon, companion, skin and
 * level of a run. The test writes a small asset bundle in memory, sets up the run through profile
 * and level header, and compares the names in the filtered list. It then puts on a weapon skin,
 * first without and then with a condition on its death animation, and compares again.
 */
#include "support/GameFixture.h"

#include "content/levels/LevelDefinitionHeader.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "engine/animation/AnimationClip.h"
#include "engine/assets/Assets.h"
#include "game/WorldManager.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/damage/ZombieDeathAnimComponent.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

/// A run with a saw and a dog, on a level where zombies thaw; later the saw freezes them.
TEST_F(GameTest, ZombiesGetTheClipsThatARunNeeds)
{
    engine::BundleWriter writer("level_zombies", {});
    // The name given here is what a death animation refers to: Split leads to the set
    // Animations_Split.
    const auto addSet = [&](const std::string& name, const std::string& clips) {
        writer.Add("ZombieAnimationSets/Animations_" + name + ".asset",
                   engine::ParseJson(R"({"type": "CustomAnimationSet", "m_animations": [)" + clips + "]}", name));
    };
    // There is no clip for "rise", which the family names for getting up. The level's override
    // makes thaw take its place.
    for (const char* clip : {"walk", "fall", "split", "maul", "thaw", "frostbite"})
        writer.Add(std::string(clip) + ".clip", engine::ParseJson(R"({"length": 1})", clip));
    addSet("Common", R"("fall")");
    addSet("Split", R"("split", "fall")");
    addSet("Thawing", R"("thaw")");
    addSet("Falling", R"("frostbite")");
    addSet("Maul", R"("maul")");
    writer.Add("Family.asset", engine::ParseJson(R"({"type": "ZombieAnimationSet", "m_animationClips": ["walk"],
        "m_getUpAnims": ["rise"], "m_thawingAnims": ["thaw"], "m_animationLists": [
            {"m_companionIds": ["Bear"], "m_animationSetPath": "ZombieAnimationSets/Animations_Common"},
            {"m_companionIds": ["Rusty"], "m_animationSetPath": "ZombieAnimationSets/Animations_Maul"}]})",
                                                 "Family"));
    engine::AssetBundle* bundle = engine::AssetBundle::LoadFromMemory(writer.Finish());
    ASSERT_NE(bundle, nullptr);

    // The skin swaps the death animation through a component on a prefab, so the test needs a real
    // object to carry it.
    auto* frost = engine::SceneObject::Create("FrostSkin")->AddComponent<ZombieDeathAnimComponent>();
    frost->m_deathAnim = "Falling";
    WeaponSkinsDefinition skins;
    skins.m_skins.resize(1);
    skins.m_skins[0].m_id = 4;
    skins.m_skins[0].m_modificationElement.resize(1);
    skins.m_skins[0].m_modificationElement[0].m_prefab = frost->GetObject();
    AddWeapon("Saw", R"({"m_weaponIndex": 7, "m_weaponLevels": [
        {"m_componentLoader": {"m_targetDamageData": {"m_zombieDeathAnim": "Split"}}}]})")
        .m_skinsDefinition = &skins;
    AddCompanion("Rusty", R"({"m_companionIndex": 2, "m_id": "Rusty", "m_companionLevels": [{}]})");
    PlayerProfile& profile = MakeProfile();
    // The weapon is stored by its name but the companion by its index, 2.
    profile.SetValue(ProfileKeys::RunWeaponSlotContents(0), "Saw");
    profile.SetValue(ProfileKeys::RunCompanion, 2);
    LevelDefinitionHeader header;
    header.m_weaponSlotsPlayersChoice = {true, true, false};
    header.m_zombieStandUpOverride = ZombieAnimationOverrides::Thawing;
    m_game->WorldManager = AddPart<WorldManager>("World");
    m_game->WorldManager->m_levelDefinitionHeader = &header;

    auto* family = bundle->Load<ZombieAnimationSet>("Family");
    const auto clips = [](ZombieAnimationSet& set) {
        std::vector<std::string> names;
        for (const auto& clip : set.GetFilteredAnimationList())
            names.push_back(clip->Name());
        return names;
    };
    // Rusty brings maul, the saw's set split and fall, the override thaw, and the family its own
    // walk. The set for Bear is left out, because that companion is not in the run.
    EXPECT_THAT(clips(*family), ElementsAre("maul", "split", "fall", "thaw", "walk"));
    EXPECT_EQ(family->GetGetUpAnim(), "thaw");

    // The skin takes effect only from here, with its manager added and skin 4 chosen for weapon 7.
    AddPart<WeaponSkinsManager>("WeaponSkinsManager");
    profile.SetValue(ProfileKeys::RunWeaponSkin(7), 4);
    // The skin's set replaces that of the saw, so split and fall disappear. A clone is asked, not
    // the family that has already answered.
    EXPECT_THAT(clips(*engine::Assets::Clone(*family)), ElementsAre("maul", "frostbite", "thaw", "walk"));
    // With a condition the skin's animation may not fit each hit, so the saw's own clips are
    // needed beside it.
    frost->m_damageInfoConditionData.m_damageInfoConditions.emplace_back();
    EXPECT_THAT(clips(*engine::Assets::Clone(*family)),
                ElementsAre("maul", "frostbite", "split", "fall", "thaw", "walk"));
    bundle->Unload(true);
}

} // namespace
