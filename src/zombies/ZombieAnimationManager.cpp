/*
 * Loads the animation sets that the selected kinds of zombies need and finds the set for a given
 * kind. On creation it subscribes to the spawner's selection, which hands the definitions to Init.
 * Init loads the matching mappings and settles the default; GetAnimationSet then searches what was
 * loaded, so it has to come after Init.
 */
#include "zombies/ZombieAnimationManager.h"

#include "content/zombies/ZombieDefinition.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/spawning/ZombieSpawner.h"

#include <algorithm>

void ZombieAnimationManager::AnimationSetMapping::Describe(engine::TypeBuilder<AnimationSetMapping>& type)
{
    type.Field("m_animationSet", &AnimationSetMapping::m_animationSet)
        .Field("AssociatedZombieIds", &AnimationSetMapping::AssociatedZombieIds);
}

void ZombieAnimationManager::Describe(engine::TypeBuilder<ZombieAnimationManager>& type)
{
    type.Field("m_bundledDefaultSetReference", &ZombieAnimationManager::m_bundledDefaultSetReference)
        .Field("m_animationSetMapping", &ZombieAnimationManager::m_animationSetMapping);
}

void ZombieAnimationManager::OnCreate()
{
    ZombieSpawner::OnZombieDefsSelected.Add(this, &ZombieAnimationManager::Init);
}

void ZombieAnimationManager::OnDestroy()
{
    for (AnimationSetMapping& mapping : m_animationSetMapping)
        mapping.m_animationSet.Unload();
    m_bundledDefaultSetReference.Unload();
}

void ZombieAnimationManager::Init(const std::vector<const ZombieDefinition*>& definitions)
{
    std::vector<const ZombieDefinition*> unmatched = definitions;
    for (AnimationSetMapping& mapping : m_animationSetMapping)
    {
        // Kinds are matched by name. Each mapping strikes its kinds off the unmatched list, so
        // when two mappings name the same kind, the earlier one claims it.
        const auto isMapped = [&mapping](const ZombieDefinition* definition) {
            return std::ranges::find(mapping.AssociatedZombieIds, definition->Name()) !=
                   mapping.AssociatedZombieIds.end();
        };
        if (std::erase_if(unmatched, isMapped) == 0)
            continue;
        ZombieAnimationSet* set = mapping.m_animationSet.Load(true);
        if (!set)
            continue;
        engine::Log::Plain("Loaded AnimationSet: " + set->Name());
        m_animationSets.push_back({mapping.AssociatedZombieIds, set});
    }
    const bool isAllMapped = unmatched.empty() && !m_animationSets.empty();
    // With every kind mapped, the bundled default needn't be loaded, and the first loaded set
    // stands in for it. One unmatched kind is enough to load it.
    m_defaultSet = isAllMapped ? m_animationSets.front().AnimationSet : m_bundledDefaultSetReference.Load(true);
}

ZombieAnimationSet* ZombieAnimationManager::GetAnimationSet(const ZombieDefinition& definition) const
{
    for (const LoadedAnimationSet& loaded : m_animationSets)
        if (std::ranges::find(loaded.AssociatedZombieIds, definition.Name()) != loaded.AssociatedZombieIds.end())
            return loaded.AnimationSet.get();
    return m_defaultSet.get();
}
