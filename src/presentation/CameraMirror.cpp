/*
 * Lays this object on the tagged locator whenever ApplyPose is called, and shows m_hands only if
 * the locator has the same parent as this object. Without a locator the hands are shown and the
 * pose stays as it was.
 */
#include "presentation/CameraMirror.h"

#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/types/TypeBuilder.h"

void CameraMirror::Describe(engine::TypeBuilder<CameraMirror>& type)
{
    type.Field("m_hands", &CameraMirror::m_hands)
        .Field("m_locatorTag", &CameraMirror::m_locatorTag)
        .Field("m_rotateBy180", &CameraMirror::m_rotateBy180);
}

void CameraMirror::OnDisable()
{
    if (m_hands)
        m_hands->SetEnabled(false);
}

void CameraMirror::ShowHands(bool show)
{
    // Hands already shown are left alone, so a torch switched off meanwhile stays off. Hiding goes
    // through even if they are hidden.
    if (!m_hands || (show && m_hands->Enabled()))
        return;
    m_hands->SetEnabled(show);
    for (engine::Light* light : m_hands->GetObject()->GetComponentsInChildren<engine::Light>())
        if (light->Kind() == engine::LightKind::Torch)
            light->SetEnabled(show);
}

void CameraMirror::ApplyPose()
{
    const engine::SceneObject* locator = engine::FindByTag(m_locatorTag);
    ShowHands(!locator || locator->Parent() == GetObject()->Parent());
    if (!locator)
        return;
    const engine::Quaternion halfTurn = engine::Quaternion::Euler(0.0f, 180.0f, 0.0f);
    const engine::Quaternion rotation = locator->Transform().Rotation();
    // Multiplied on this side, the half turn goes about the locator's own vertical axis, not the
    // world's.
    Transform().SetPositionAndRotation(locator->Transform().Position(), m_rotateBy180 ? rotation * halfTurn : rotation);
}
