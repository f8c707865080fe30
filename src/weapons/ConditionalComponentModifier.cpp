/*
 * Lets a template change a weapon when a condition about that weapon holds. ApplyAll goes through
 * the template's modifiers; each tests its own condition and applies its own list, and one that
 * fails does not stop the next.
 */
#include "weapons/ConditionalComponentModifier.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"

void ConditionalComponentModifier::Describe(engine::TypeBuilder<ConditionalComponentModifier>& type)
{
    type.Field("m_condition", &ConditionalComponentModifier::m_condition)
        .Field("m_modificationElements", &ConditionalComponentModifier::m_modificationElements);
}

void ConditionalComponentModifier::ApplyAll(const engine::SceneObject* modifiers, WeaponBehaviour& weapon)
{
    if (modifiers)
        for (ConditionalComponentModifier* modifier : modifiers->GetComponents<ConditionalComponentModifier>())
            modifier->TryInsertComponents(weapon);
}

bool ConditionalComponentModifier::TryInsertComponents(WeaponBehaviour& weapon)
{
    if (!m_condition.ConditionMet(&weapon))
        return false;
    // Order counts: Remove followed by InsertIfDoesntExist of the same type puts the new one in.
    for (ComponentModification& modification : m_modificationElements)
        modification.AddExternalComponents(weapon);
    return true;
}
