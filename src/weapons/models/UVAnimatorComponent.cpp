/*
 * Scrolls a texture along its second axis by adding speed times frame time to an offset. The
 * weapon's events and the described method just choose the speed; the update does the moving.
 */
#include "weapons/models/UVAnimatorComponent.h"

#include "engine/picture/Material.h"
#include "engine/picture/Renderer.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <cmath>

void UVAnimatorComponent::Describe(engine::TypeBuilder<UVAnimatorComponent>& type)
{
    type.Field("m_render", &UVAnimatorComponent::m_render)
        .Field("m_idleSpeed", &UVAnimatorComponent::m_idleSpeed)
        .Field("m_fireSpeed", &UVAnimatorComponent::m_fireSpeed)
        .Field("m_dropSpeed", &UVAnimatorComponent::m_dropSpeed)
        .Method("SetCurrentSpeed", &UVAnimatorComponent::SetCurrentSpeed);
}

void UVAnimatorComponent::OnUpdate()
{
    m_currentValue += m_currentSpeed * engine::Time::Delta();
    // Wraps in both directions, since floor rounds down: 1.25 becomes 0.25, and -0.25 becomes
    // 0.75.
    if (m_currentValue < 0.0f || m_currentValue > 1.0f)
        m_currentValue -= std::floor(m_currentValue);
    m_render->OwnMaterial().SetTextureOffset("_MainTex", {0.0f, m_currentValue});
}
