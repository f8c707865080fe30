#pragma once

#include "content/conditions/MultipleConditions.h"
#include "engine/objects/Component.h"
#include "weapons/ComponentModification.h"

#include <vector>

/// Changes the components of a weapon when it is of the right kind.
class ConditionalComponentModifier : public engine::Component
{
    ENGINE_TYPE(ConditionalComponentModifier, engine::Component)

public:
    /// All that a template carries; nothing without one.
    static void ApplyAll(const engine::SceneObject* modifiers, WeaponBehaviour& weapon);
    /// Tells whether the condition holds.
    bool TryInsertComponents(WeaponBehaviour& weapon);

private:
    MultipleConditions m_condition;
    std::vector<ComponentModification> m_modificationElements;
};
