/*
 * Gives the weapon model or the player's physics object one instance of a prefab. Init makes it
 * once, the start of the player's death hides it, and OnDestroy destroys it together with this
 * component.
 */
#include "weapons/models/AttachPrefabComponent.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/dying/PlayerDeath.h"
#include "weapons/WeaponBehaviour.h"

void AttachPrefabComponent::Describe(engine::TypeBuilder<AttachPrefabComponent>& type)
{
    type.Field("m_prefab", &AttachPrefabComponent::m_prefab).Field("m_attachTo", &AttachPrefabComponent::m_attachTo);
}

void AttachPrefabComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData*)
{
    if (m_instance) // the model served another weapon before
        return;
    const auto& holder = m_attachTo == AttachTarget::WeaponModel ? weapon->WeaponModel : weapon->PlayerPhysics;
    m_instance = engine::Instantiate(*m_prefab, holder.get());
    // Looks at m_instance when the death begins, for the object may be gone by then.
    GameContext::Instance()->PlayerDeath->OnPlayerBeginDeath.Add(this, [this](auto&&...) {
        if (m_instance)
            m_instance->SetActive(false);
    });
}

void AttachPrefabComponent::OnDestroy()
{
    engine::Destroy(m_instance.get());
}
