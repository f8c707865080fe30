/*
 * Places, scales and switches off scene objects, each component by itself and from its own engine
 * callbacks. MoveToSurface works in every frame, ScaleOverTime until its timer has run out, after
 * which it removes itself, and RemoveUndergroundTerrain just once at the start. LODFadeIn moves
 * its object away on enabling and brings it back through a routine.
 */
#include "game/behaviours/PlacingBehaviours.h"

#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/routines/Routine.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Tags.h"
#include "utils/timing/Timers.h"

using engine::Vector3;

void MoveToSurface::Describe(engine::TypeBuilder<MoveToSurface>& type)
{
    type.Field("m_objectToMove", &MoveToSurface::m_objectToMove)
        .Field("m_raycastDistance", &MoveToSurface::m_raycastDistance)
        .Field("m_distanceFromSurface", &MoveToSurface::m_distanceFromSurface)
        .Field("m_offset", &MoveToSurface::m_offset)
        .Field("m_validLayers", &MoveToSurface::m_validLayers);
}

void MoveToSurface::OnUpdate()
{
    const Vector3 position = Transform().Position();
    const auto surface = engine::Physics::CastRay(position, Transform().Forward(), m_raycastDistance, m_validLayers);
    // The point is drawn back from the surface towards this object, then shifted: with a surface
    // 10 m ahead and a distance of 0.5 the object sits at 9.5 m, plus m_offset. It is placed
    // before it is switched on, so it doesn't show up at an old spot.
    m_objectToMove->Transform().SetPosition(
        surface ? MoveTowards(surface->point, position, m_distanceFromSurface) + m_offset : position);
    m_objectToMove->SetActive(surface.has_value());
}

void ScaleOverTime::Describe(engine::TypeBuilder<ScaleOverTime>& type)
{
    type.Field("m_initialScaleMultiplier", &ScaleOverTime::m_initialScaleMultiplier)
        .Field("m_targetScaleMultiplier", &ScaleOverTime::m_targetScaleMultiplier)
        .Field("m_scaleDuration", &ScaleOverTime::m_scaleDuration)
        .Field("m_scaleYOnly", &ScaleOverTime::m_scaleYOnly);
}

void ScaleOverTime::OnStart()
{
    m_originalScale = Transform().LocalScale();
    Transform().SetLocalScale(m_originalScale * m_initialScaleMultiplier);
    m_timer = m_scaleDuration;
}

void ScaleOverTime::OnUpdate()
{
    Utils::UpdateTimer(m_timer, engine::Time::Delta());
    const bool isRunning = Utils::IsTimerRunning(m_timer);
    // Falls from 1 to 0, so the multiplier runs from the initial to the target one: going from 0
    // to 1 over 2 s, with 0.5 s left, it is 1 - 0.25 = 0.75. Zero at the end makes the last scale
    // exactly the target.
    const float left = isRunning ? engine::Clamp01(m_timer / m_scaleDuration) : 0.0f;
    Scale(m_targetScaleMultiplier + (m_initialScaleMultiplier - m_targetScaleMultiplier) * left);
    if (!isRunning)
        engine::Destroy(this);
}

void ScaleOverTime::Scale(float multiplier)
{
    Vector3 scale = m_originalScale * multiplier;
    if (m_scaleYOnly)
        scale = {m_originalScale.x, scale.y, m_originalScale.z};
    Transform().SetLocalScale(scale);
}

void RemoveUndergroundTerrain::OnStart()
{
    const auto isBelowTerrain = [](const Vector3& point) {
        // The first thing hit above must be the terrain; with anything else in between, the point
        // doesn't count as buried.
        const auto above = engine::Physics::CastRay(point, Vector3::Up());
        return above && above->Object() && above->Object()->HasTag(Constants::TagTerrain);
    };
    const float length = GetComponentInChildren<engine::MeshRenderer>()->WorldBounds().Size().z;
    const Vector3 position = Transform().Position();
    // Both ends must be buried, so a piece that sticks out at one end stays. The far end is
    // measured along the world's z axis, whichever way the object is turned.
    if (isBelowTerrain(position + Vector3::Forward() * length) && isBelowTerrain(position))
        GetObject()->SetActive(false);
}

void LODFadeIn::OnEnable()
{
    constexpr Vector3 OutOfSight{0, 0, 1000};
    Transform().SetLocalPosition(OutOfSight);
    StartRoutine(ComeBack());
}

engine::Routine LODFadeIn::ComeBack()
{
    co_await engine::EndOfFrame();
    // The resting place is the parent's origin: any other local position the object had is lost.
    Transform().SetLocalPosition(Vector3::Zero());
}

void ResetTrailNode::Describe(engine::TypeBuilder<ResetTrailNode>& type)
{
    type.Method("ResetNode", &ResetTrailNode::ResetNode);
}

void ResetTrailNode::ResetNode()
{
    GetObject()->SetActive(false);
}
