#pragma once

#include "base/StandIn.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "engine/objects/Component.h"

class ZombieDefinition;

/// Knows how each kind of zombie moves. All move alike yet.
STAND_IN class ZombieAnimationManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(ZombieAnimationManager, engine::Component)

public:
    ZombieAnimationSet* DefaultAnimationSet() const { return m_defaultSet.get(); }
    ZombieAnimationSet* GetAnimationSet(const ZombieDefinition&) const { return m_defaultSet.get(); }

    engine::Ref<ZombieAnimationSet> m_defaultSet;
};
