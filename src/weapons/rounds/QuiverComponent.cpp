#include "weapons/rounds/QuiverComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"

#include <algorithm>

void QuiverComponent::Describe(engine::TypeBuilder<QuiverComponent>& type)
{
    type.Field("m_quiverTotal", &QuiverComponent::m_quiverTotal)
        .Field("m_arrowObjects", &QuiverComponent::m_arrowObjects);
}

void QuiverComponent::OnEquip()
{
    SetCount(m_weapon->AmmoStored());
}

void QuiverComponent::SetCount(int count)
{
    m_currentQuiverCount = std::max(0, std::min(count, m_quiverTotal));
    if (const auto animation = GameContext::Instance()->PlayerAnimation)
        animation->SetParameter(PlayerAnimation::PARAM_QUIVER_COUNT, m_currentQuiverCount);
    for (int index = 0; const auto& arrow : m_arrowObjects)
        arrow->SetActive(index++ < count);
}
