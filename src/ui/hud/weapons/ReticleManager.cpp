/*
 * Keeps one reticle object per target of the equipped weapon and moves it over that target on each
 * update. OnUpdate() finds the weapon through PlayerAttack, hands the targets to Place(), then
 * destroys reticles beyond the number wanted. Place() creates a missing reticle and converts the
 * target's world position to a screen pixel and then to a point in this object's rectangle.
 */
#include "ui/hud/weapons/ReticleManager.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/RectTransform.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/Tags.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"

using engine::SceneObject;

void ReticleManager::Describe(engine::TypeBuilder<ReticleManager>& type)
{
    type.Field("m_playerAttack", &ReticleManager::m_playerAttack)
        .Field("m_reticlePrefab", &ReticleManager::m_reticlePrefab)
        .Field("m_reticlesEnabled", &ReticleManager::m_reticlesEnabled)
        .Method("ToggleReticleManagerActive", &ReticleManager::ToggleReticleManagerActive);
}

void ReticleManager::ToggleReticleManagerActive()
{
    GetObject()->SetActive(!GetObject()->ActiveSelf());
}

void ReticleManager::OnUpdate()
{
    if (!m_playerAttack)
        m_playerAttack = GameContext::Instance()->PlayerAttack; // none in the menus
    const WeaponBehaviour* weapon = m_playerAttack ? m_playerAttack->EquippedWeapon() : nullptr;
    if (!weapon)
        return;
    // Stays 0 when reticles are off or there is no main camera, so the loop at the end then
    // removes them all.
    size_t wanted = 0;
    if (m_reticlesEnabled && engine::Camera::Main())
    {
        wanted = weapon->CurrentTargets().size();
        size_t placed = 0;
        // The index advances only for a target that exists, because Place() needs indexes without
        // gaps.
        for (const auto& target : weapon->CurrentTargets())
            if (target)
                Place(placed++, *target);
    }
    while (m_reticles.size() > wanted)
    {
        engine::Destroy(m_reticles.back().get());
        m_reticles.pop_back();
    }
}

void ReticleManager::Place(size_t index, const SceneObject& target)
{
    // Appends at most one reticle, so index must not exceed the current size.
    if (index == m_reticles.size())
        m_reticles.emplace_back(engine::Instantiate(*m_reticlePrefab, GetObject()));
    SceneObject* chest = const_cast<SceneObject&>(target).FindBelowByTag(Constants::TagLocatorTargetChest);
    const engine::Vector3 aim = (chest ? *chest : target).Transform().Position();
    const engine::Vector3 pixel = engine::Camera::Main()->WorldToScreen(aim);
    // A reticle keeps its last position if this object has no rectangle or the pixel has no point
    // in it.
    if (const auto* here = GetComponent<engine::RectTransform>())
        if (const auto place = engine::Canvas::PointIn(*here, {pixel.x, pixel.y}))
            m_reticles[index]->Transform().SetLocalPosition({place->x, place->y, 0.0f});
}
