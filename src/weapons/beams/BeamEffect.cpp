/*
 * Moves the end of a beam toward a target or an aim point and draws each strand as a wavering line
 * from its own origin to that shared end. ActivateBeam and SetBeamTarget set the state; each late
 * update then checks the target, counts down the beam's time and, unless the growth is gone, lets
 * UpdateBeam grow, move and draw. One BeamGrowth decides for all strands which stretch of the line
 * shows. A beam that is switched off therefore goes on being drawn while it retreats.
 */
#include "weapons/beams/BeamEffect.h"

#include "engine/objects/Objects.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/picture/LineRenderer.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/props/DestructibleProp.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>
#include <cmath>

using engine::SceneObject;
using engine::Time;
using engine::Vector3;

void BeamEffect::BeamData::Describe(engine::TypeBuilder<BeamData>& type)
{
    using Self = BeamData;
    type.Field("LineRenderer", &Self::LineRenderer)
        .Field("Origin", &Self::Origin)
        .Field("AmplifyNoiseByCurve", &Self::AmplifyNoiseByCurve)
        .Field("NoiseAmplification", &Self::NoiseAmplification)
        .Field("NoiseAmplificationCurve", &Self::NoiseAmplificationCurve);
}

float BeamEffect::BeamData::AmplitudeAt(float t) const
{
    // The distance from the middle, 1 at either end, is squared so that the waves swell mostly
    // near the ends: with an amplification of 2, t = 0.75 gives 0.5 and t = 1 gives 2.
    const float fromMiddle = std::min(2.0f * std::abs(t - 0.5f), 1.0f);
    return AmplifyNoiseByCurve ? NoiseAmplificationCurve.Evaluate(t) : fromMiddle * fromMiddle * NoiseAmplification;
}

void BeamEffect::Describe(engine::TypeBuilder<BeamEffect>& type)
{
    using Self = BeamEffect;
    type.Field("m_beams", &Self::m_beams)
        .Field("m_deathTimeLimit", &Self::m_deathTimeLimit)
        .Field("m_beamGrowthTime", &Self::m_beamGrowthTime)
        .Field("m_beamTransitionSpeed", &Self::m_beamTransitionSpeed)
        .Field("m_noTargetAimPoint", &Self::m_noTargetAimPoint)
        .Field("m_noTargetPositionVariance", &Self::m_noTargetPositionVariance)
        .Field("m_targetedPositionVariance", &Self::m_targetedPositionVariance)
        .Field("m_verifyTargetValid", &Self::m_verifyTargetValid)
        .Field("m_groundContactEffect", &Self::m_groundContactEffect);
}

void BeamEffect::OnCreate()
{
    for (const BeamData& strand : m_beams)
        strand.LineRenderer->SetPointCount(0);
    // No instance is made without an aim point, because ShowGroundContact reads the aim point's
    // height without testing for it.
    if (!m_noTargetAimPoint || !m_groundContactEffect)
        return;
    m_groundContactEffectInstance = engine::Instantiate(*m_groundContactEffect, m_noTargetAimPoint->GetObject());
    m_groundContactEffectInstance->SetActive(false);
}

void BeamEffect::OnDisable()
{
    // DeactivateBeam only begins a retreat, which would need further updates to play out. Growth,
    // target and lines are therefore cleared here at once.
    DeactivateBeam();
    m_growth.Vanish();
    DropTarget();
    for (const BeamData& strand : m_beams)
        if (strand.LineRenderer)
            strand.LineRenderer->SetPointCount(0);
    if (m_groundContactEffectInstance)
        m_groundContactEffectInstance->SetActive(false);
}

void BeamEffect::ActivateBeam(SceneObject* origin, float duration)
{
    constexpr float BlindReach = 15.0f; // metres
    // A beam that is on keeps its end where it has travelled, so quick shots in a row don't make
    // it jump.
    if (!BeamsActive())
    {
        m_growth.Grow();
        // With neither target nor aim point UpdateBeam draws nothing; the point ahead is then just
        // where the end sets out from once a target is given.
        m_currentTargetPoint = m_target             ? m_target->Transform().Position()
                               : m_noTargetAimPoint ? m_noTargetAimPoint->Transform().Position()
                                                    : Transform().Position() + Transform().Forward() * BlindReach;
    }
    m_origin = origin;
    m_currentBeamTime = duration < 0.0f ? Utils::NoTimerRunning : duration;
}

void BeamEffect::DeactivateBeam()
{
    if (!BeamsActive())
        return;
    // Clears the countdown, so that time left from this shot cannot end a later one.
    m_currentBeamTime = Utils::NoTimerRunning;
    m_growth.Retreat();
}

// The target

ZombieBehaviour* BeamEffect::TargetBehaviour() const
{
    return m_targetZombieBehaviour.get();
}

void BeamEffect::SetBeamTarget(SceneObject* target)
{
    if (!target || m_target == target)
        return;
    m_targetZombieBehaviour = target->GetComponent<ZombieBehaviour>();
    // Two objects are kept: the point where the beam ends, and the target itself, which
    // CheckTarget looks for among the weapon's targets.
    m_target = &GetTargetPoint(*target);
    m_targetRootGO = target;
    m_currentDeathTime = m_deathTimeLimit;
    // Takes a step at once instead of waiting for the next late update. If the growth is gone,
    // that step drops the target again, so the beam has to be activated before it is given a
    // target.
    UpdateBeam();
}

SceneObject& BeamEffect::GetTargetPoint(SceneObject& target)
{
    const auto* zombie = target.GetComponent<ZombieBehaviour>();
    const auto* prop = target.GetComponent<DestructibleProp>();
    // A zombie goes before a prop. Where neither offers a point, the beam ends at the object's own
    // position.
    SceneObject* point = zombie ? zombie->BloodSplatterLocator() : prop ? prop->TargetSpot() : nullptr;
    return point ? *point : target;
}

void BeamEffect::CheckTarget()
{
    // While this countdown runs, the weapon's targets are not consulted, so the beam can stay on a
    // body that the weapon no longer aims at.
    if (m_targetZombieBehaviour && !m_targetZombieBehaviour->CanInteractWith())
    {
        if (Utils::UpdateTimer(m_currentDeathTime, Time::Delta()))
            DropTarget();
    }
    else if (m_verifyTargetValid && m_targetRootGO)
    {
        const WeaponBehaviour* weapon = GameContext::Instance()->PlayerAttack->EquippedWeapon();
        // Having no weapon equipped counts as no longer aiming at the target.
        if (!weapon || std::ranges::count(weapon->CurrentTargets(), m_targetRootGO) == 0)
            DropTarget();
    }
}

void BeamEffect::DropTarget()
{
    m_targetZombieBehaviour = nullptr;
    m_target = m_targetRootGO = nullptr;
}

// Each frame

void BeamEffect::OnLateUpdate()
{
    // The target is checked before drawing, so one that is dropped no longer pulls the beam in
    // this frame.
    CheckTarget();
    if (Utils::UpdateTimer(m_currentBeamTime, Time::Delta()))
        DeactivateBeam();
    if (!m_growth.IsGone())
        UpdateBeam();
}

void BeamEffect::UpdateBeam()
{
    // Growth advances by a fraction of the whole: at 0.6 seconds, a frame of 0.03 adds 0.05. A
    // growth time of 0 passes 1 instead of dividing by zero.
    m_growth.Advance(m_beamGrowthTime > 0.0f ? Time::Delta() / m_beamGrowthTime : 1.0f);
    // MoveEndPoint needs one of the two, so without them the lines are emptied and the end stays
    // put.
    if (!m_target && !m_noTargetAimPoint)
    {
        for (const BeamData& strand : m_beams)
            strand.LineRenderer->SetPointCount(0);
        return;
    }
    MoveEndPoint();
    // The target is kept during the retreat, so that the end goes on following it, and is let go
    // here when nothing is left to show.
    if (m_growth.IsGone())
    {
        DropTarget();
        m_origin = nullptr;
    }
    for (const BeamData& strand : m_beams)
        Draw(strand);
    if (m_groundContactEffectInstance && !m_beams.empty())
        ShowGroundContact(*m_beams.back().LineRenderer);
}

void BeamEffect::MoveEndPoint()
{
    constexpr float Steady = 0.15f;  // metres aside of a target within which the end wanders only in depth
    constexpr float Wildest = 1.5f;  // and from which it wanders twice as far
    constexpr float Attached = 0.5f; // metres
    const float time = Time::Level();
    // Taking off a half centres noise of 0 to 1 on zero, so the end strays to both sides. The
    // height also depends on the beam's own z, which lets beams at different depths waver
    // differently.
    const Vector3 jitter =
        Vector3(engine::PerlinNoise(2.0f * time, 0.0f), engine::PerlinNoise(2.0f * Transform().Position().z, time),
                engine::PerlinNoise(2.0f * time, 1.0f)) -
        Vector3::One() * 0.5f;
    Vector3 heading;
    if (m_target)
    {
        const Vector3 target = m_target->Transform().Position();
        // The wandering calms as the end closes in sideways: a gap of 1.5 metres gives 2, 0.825
        // gives 1, and 0.15 gives 0.
        const float wander = 2.0f * engine::InverseLerp(Steady, Wildest, std::abs(target.x - m_currentTargetPoint.x));
        heading = target + jitter * Vector3(wander, wander, 1.0f) * m_targetedPositionVariance;
    }
    else
    {
        DropAimPoint();
        heading = m_noTargetAimPoint->Transform().Position() + jitter * m_noTargetPositionVariance;
    }
    const float speed = m_beamTransitionSpeed * (m_target ? 1.0f : 2.0f);
    m_currentTargetPoint = engine::MoveTowards(m_currentTargetPoint, heading, speed * Time::Delta());
    // Measured to the wandering point rather than to the target itself. BeamImpactEffect waits for
    // this unless it is instant.
    m_isAttachedToTarget = m_target && engine::Distance(m_currentTargetPoint, heading) < Attached;
}

void BeamEffect::DropAimPoint() const
{
    constexpr float Fall = 9.0f; // metres a second
    // The fall has a constant speed and stops at height 0: from 0.1 metres, a free fall of 0.05
    // seconds would reach −0.35, and the point is put back to 0.
    m_noTargetAimPoint->Move({0.0f, -Fall * Time::Delta(), 0.0f});
    if (const Vector3 place = m_noTargetAimPoint->Transform().Position(); place.y < 0.0f)
        m_noTargetAimPoint->Transform().SetPosition({place.x, 0.0f, place.z});
}

void BeamEffect::Draw(const BeamData& strand) const
{
    const WaveringLine::Span span(strand, Transform(), strand.Origin->Transform().Position(), m_currentTargetPoint);
    const BeamGrowth::Stretch shown = m_growth.Shown(span.PointCount());
    strand.LineRenderer->SetPointCount(shown.count);
    for (int index = 0; index < shown.count; ++index)
    {
        // The place is counted along the whole line, not the stretch shown, so the waves don't
        // shift as the beam grows. With 20 points, of which 5 show from number 10, t runs from 0.5
        // to 0.7.
        const float t = static_cast<float>(shown.first + index) / static_cast<float>(span.PointCount());
        strand.LineRenderer->SetPoint(index, span.PointAt(t, strand.AmplitudeAt(t)));
    }
}

void BeamEffect::ShowGroundContact(const engine::LineRenderer& line) const
{
    constexpr float Touching = 0.5f; // metres
    const Vector3 end = line.PointCount() > 0 ? line.Point(line.PointCount() - 1) : Vector3::Zero();
    // While the beam grows, its last point is still on the way and does not count as contact. Only
    // heights are compared.
    const bool touches = !m_target && !m_growth.IsGrowing() && !m_growth.IsGone() &&
                         std::abs(m_noTargetAimPoint->Transform().Position().y - end.y) < Touching;
    // Moved before it is switched on, so that it doesn't appear at its former place.
    if (touches)
        m_groundContactEffectInstance->Transform().SetPosition(end);
    m_groundContactEffectInstance->SetActive(touches);
}
