/*
 * Keeps the arrows on the bow in step with its ammunition. Equipping takes the count from the
 * stored ammo, a finished reload takes one off, and SetCount passes the result to both the model
 * and the player's animation. The arrow on the string is handled apart, in each late update.
 */
#include "weapons/rounds/QuiverComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"

#include <algorithm>
#include <utility>

using engine::Vector3;

void QuiverComponent::Describe(engine::TypeBuilder<QuiverComponent>& type)
{
    type.Field("m_quiverTotal", &QuiverComponent::m_quiverTotal)
        .Field("m_arrowObjects", &QuiverComponent::m_arrowObjects)
        .Field("m_arrowOnString", &QuiverComponent::m_arrowOnString);
}

void QuiverComponent::OnEquip()
{
    SetCount(m_weapon->AmmoStored());
}

/// After the animation, which lays one there whenever the bow is at rest.
void QuiverComponent::OnLateUpdate()
{
    if (!m_weapon || !m_arrowOnString)
        return;
    // The last state is kept so that the first frame with ammo again still writes the scale, back
    // to one; after that the animation has it.
    const bool wasEmpty = std::exchange(m_isEmpty, m_weapon->AmmoComponent()->OutOfAmmo());
    if (m_isEmpty || wasEmpty)
        m_arrowOnString->Transform().SetLocalScale(m_isEmpty ? Vector3() : Vector3(1.0f, 1.0f, 1.0f));
}

void QuiverComponent::SetCount(int count)
{
    m_currentQuiverCount = std::max(0, std::min(count, m_quiverTotal));
    if (const auto animation = GameContext::Instance()->PlayerAnimation)
        animation->SetParameter(PlayerAnimation::PARAM_QUIVER_COUNT, m_currentQuiverCount);
    for (int index = 0; const auto& arrow : m_arrowObjects)
        arrow->SetActive(index++ < count);
}
