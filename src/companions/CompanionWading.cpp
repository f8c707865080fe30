/*
 * Raises or lowers a companion's model, not the companion itself, so that it appears to wade at a
 * set depth. Each late update works out the wanted lift from the water at its place, moves the
 * current lift towards it and passes the change to the model and its contact shade.
 */
#include "companions/CompanionWading.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "content/levels/LevelDefinition.h"
#include "engine/maths/Numbers.h"
#include "engine/picture/ContactShade.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Raycasts.h"

#include <array>
#include <utility>

using engine::Vector3;

void CompanionWading::Describe(engine::TypeBuilder<CompanionWading>& type)
{
    type.Field("m_depth", &CompanionWading::m_depth);
}

void CompanionWading::OnLateUpdate()
{
    constexpr float Haste = 3.0f; // metres per second
    const float lift = engine::MoveTowards(m_lift, WantedLift(), Haste * engine::Time::Delta());
    if (lift == m_lift)
        return;
    engine::Transform& model = GetComponent<CompanionBehaviour>()->ModelNode()->Transform();
    // Only the difference is added, so an offset that the model has for other reasons survives.
    // The exchange yields the old lift while storing the new one.
    model.SetLocalPosition(model.LocalPosition() + Vector3::Up() * (lift - std::exchange(m_lift, lift)));
    if (auto* shade = GetComponent<engine::ContactShade>())
        shade->SetGroundLift(lift);
}

float CompanionWading::WantedLift() const
{
    constexpr float FromAbove = 2.0f; // metres
    const auto& level = GameContext::Instance()->WorldManager->m_levelDefinition;
    const auto* companion = GetComponent<CompanionBehaviour>();
    const Vector3 place = Transform().Position();
    if (!level || !level->m_containsWater || companion->State() == CompanionState::LastChanceAttacking ||
        !Utils::IsGroundUnderwater(place))
        return 0.0f;
    std::array<engine::PhysicsHit, 1> buffer;
    bool isOverWater = false;
    const Vector3 water = Utils::RaycastToWaterNonAlloc(buffer, place + FromAbove * Vector3::Up(), true, isOverWater);
    // With water at 2.0, a depth of 0.5 and the companion at 1.2, the model rises by 0.3; at 1.8
    // it sinks by 0.3.
    return isOverWater ? water.y - m_depth - place.y : 0.0f;
}
