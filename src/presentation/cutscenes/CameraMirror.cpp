#include "presentation/cutscenes/CameraMirror.h"

#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"

#include <utility>

void CameraMirror::Describe(engine::TypeBuilder<CameraMirror>& type)
{
    type.Field("m_hands", &CameraMirror::m_hands)
        .Field("m_locatorTag", &CameraMirror::m_locatorTag)
        .Field("m_rotateBy180", &CameraMirror::m_rotateBy180);
}

void CameraMirror::OnStart()
{
    if (const auto& attack = GameContext::Instance()->PlayerAttack)
        attack->OnWeaponEquipEvent.Add(this, &CameraMirror::OnWeaponEquip);
}

void CameraMirror::OnDisable()
{
    if (m_hands)
        m_hands->SetEnabled(false);
}

void CameraMirror::ShowHands(bool show)
{
    if (!m_hands)
        return;
    m_hands->SetEnabled(show);
    if (std::exchange(m_areHandsHidden, !show) == !show)
        return;
    if (!show)
        return PutOutTorches(*m_hands->GetObject());
    for (const auto& torch : std::exchange(m_darkTorches, {}))
        if (torch)
            torch->SetEnabled(true);
}

void CameraMirror::OnWeaponEquip(WeaponBehaviour*, engine::SceneObject* model)
{
    if (m_areHandsHidden)
        PutOutTorches(*model);
}

void CameraMirror::PutOutTorches(const engine::SceneObject& holder)
{
    for (engine::Light* light : holder.GetComponentsInChildren<engine::Light>())
        if (light->Kind() == engine::LightKind::Torch && light->Enabled())
        {
            light->SetEnabled(false);
            m_darkTorches.emplace_back(light);
        }
}

void CameraMirror::ApplyPose()
{
    const engine::SceneObject* locator = engine::FindByTag(m_locatorTag);
    ShowHands(!locator || locator->Parent() == GetObject()->Parent());
    if (!locator)
        return;
    const engine::Quaternion halfTurn = engine::Quaternion::Euler(0.0f, 180.0f, 0.0f);
    const engine::Quaternion rotation = locator->Transform().Rotation();
    Transform().SetPositionAndRotation(locator->Transform().Position(), m_rotateBy180 ? rotation * halfTurn : rotation);
}
