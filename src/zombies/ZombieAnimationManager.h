#pragma once

#include "content/bundles/BundledObject.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

class ZombieDefinition;

/// Knows which kind of zombie moves how, and loads what the kinds of this level need.
class ZombieAnimationManager : public engine::Component
{
    ENGINE_TYPE(ZombieAnimationManager, engine::Component)

public:
    using ZombieAnimationSetResource = BundledObjectOf<ZombieAnimationSet>;
    struct AnimationSetMapping
    {
        ENGINE_RECORD(AnimationSetMapping)

        ZombieAnimationSetResource m_animationSet;
        std::vector<std::string> AssociatedZombieIds; // names of definitions
    };

    void Init(const std::vector<const ZombieDefinition*>& definitions);
    ZombieAnimationSet* GetAnimationSet(const ZombieDefinition& definition) const;
    /// Of all kinds that have none of their own.
    ZombieAnimationSet* DefaultAnimationSet() const { return m_defaultSet.get(); }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    struct LoadedAnimationSet
    {
        std::vector<std::string> AssociatedZombieIds;
        engine::Ref<ZombieAnimationSet> AnimationSet;
    };

    ZombieAnimationSetResource m_bundledDefaultSetReference;
    std::vector<AnimationSetMapping> m_animationSetMapping;
    std::vector<LoadedAnimationSet> m_animationSets; // of this level
    engine::Ref<ZombieAnimationSet> m_defaultSet;
};
