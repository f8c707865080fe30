// Which clips the zombies of a run need.

#include "companions/CompanionQueries.h"
#include "content/AssetNames.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "core/text/StringUtils.h"
#include "engine/animation/AnimationClip.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/Assets.h"
#include "game/RunState.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "weapons/WeaponQueries.h"
#include "weapons/damage/ZombieDeathAnimComponent.h"

#include <algorithm>

namespace
{

/// Adds the clips of a CustomAnimationSet, each once. Not every weapon has one.
void AddSet(ZombieAnimationSet::Clips& clips, const std::string& name)
{
    const auto* set = engine::Assets::Find<CustomAnimationSet>(name);
    if (!set)
        return;
    // The search covers everything collected so far, so a clip that an earlier set brought in is
    // not added again.
    for (const auto& clip : set->m_animations)
        if (std::ranges::find(clips, clip) == clips.end())
            clips.push_back(clip);
}

void AddNamedSet(ZombieAnimationSet::Clips& clips, std::string_view name)
{
    AddSet(clips, StringUtils::Format("level_zombies:ZombieAnimationSets/Animations_{0}", name));
}

bool IsFor(const ParametrizedAnimationSet& set, CompanionName companion)
{
    return set.m_companionIds.empty() || std::ranges::find(set.m_companionIds, companion) != set.m_companionIds.end();
}

/// Tells whether zombies always die as the skin says, never as the weapon does.
bool AddSkinClips(ZombieAnimationSet::Clips& clips, const WeaponDefinition& weapon)
{
    bool replacesOwn = false;
    // A weapon without a skin adds nothing and returns false, which leaves its own animation in
    // use.
    if (WeaponSkinData* skin = weapon.CurrentSkin())
        for (ComponentModification& modification : skin->m_modificationElement)
            if (const engine::SceneObject* components = modification.Prefab())
                for (const ZombieDeathAnimComponent* death : components->GetComponents<ZombieDeathAnimComponent>())
                {
                    AddNamedSet(clips, death->m_deathAnim);
                    // One component without conditions is enough to replace the weapon's own
                    // animation. If all have conditions, hits that do not meet them still need the
                    // weapon's own clips, so both sets are loaded.
                    replacesOwn |= !death->m_damageInfoConditionData.HasConditions();
                }
    return replacesOwn;
}

void AddWeaponClips(ZombieAnimationSet::Clips& clips)
{
    const auto addOwn = [&clips](const std::string& set) {
        // An empty name stands for no set, and "Default" is added once below for all weapons.
        if (!set.empty() && set != "Default")
            AddNamedSet(clips, set);
    };
    AddNamedSet(clips, "Default");
    for (const std::string& name : Utils::GetWeaponsUsedByLevel())
        if (const WeaponDefinition* weapon = Utils::GetWeaponDefinitionFromName(name))
        {
            if (!AddSkinClips(clips, *weapon))
                addOwn(weapon->GetZombieDeathAnimation());
            // Added whatever the skin says, since only the death animation can be replaced by it.
            addOwn(weapon->m_additionalAnimationPath);
        }
}

} // namespace

const ZombieAnimationSet::Clips& ZombieAnimationSet::GetFilteredAnimationList()
{
    // The first result is kept, and the get-up selection below is skipped as well. A change of
    // companions, weapons or skin shows only after the cache has been emptied.
    if (m_cachedFilteredAnimList)
        return *m_cachedFilteredAnimList;
    Clips clips;
    // Without companions nothing from m_animationLists is added, not even a set meant for all.
    // With three companions such a set is visited three times, and AddSet keeps its clips single.
    for (const engine::Ref<CompanionDefinition>& companion : Utils::GetAllCompanionsForLevel())
        for (const ParametrizedAnimationSet& set : m_animationLists)
            if (IsFor(set, companion->m_id))
                AddSet(clips, StringUtils::Format(Constants::ResourceAssetFilePath, Constants::LevelZombiesAssetBundle,
                                                  set.m_animationSetPath));
    AddWeaponClips(clips);

    const ZombieAnimationOverrides standUp = Utils::GetZombieStandUpOverride();
    SelectGetUpAnims(standUp);
    // Default needs no further set here, because AddWeaponClips has already added the one of that
    // name.
    if (standUp != ZombieAnimationOverrides::Default)
        AddNamedSet(clips, base::EnumToText(standUp));

    // The set's own clips go in last, whatever the companions and weapons are, and without the
    // duplicate check of AddSet.
    clips.insert(clips.end(), m_animationClips.begin(), m_animationClips.end());
    return m_cachedFilteredAnimList.emplace(std::move(clips));
}

// Stores a pointer to one of the lists and not a copy, so that list must stay in place while the
// selection is used. A value outside the three cases would leave the earlier selection standing.
void ZombieAnimationSet::SelectGetUpAnims(ZombieAnimationOverrides standUp)
{
    switch (standUp)
    {
    case ZombieAnimationOverrides::Default:
        m_selectedGetupAnims = &m_getUpAnims;
        break;
    case ZombieAnimationOverrides::Thawing:
        m_selectedGetupAnims = &m_thawingAnims;
        break;
    case ZombieAnimationOverrides::Falling:
        m_selectedGetupAnims = &m_fallingAnims;
        break;
    }
}
