/*
 * Redraws two kinds of beam in the late update. The one along bones asks its BeamGrowth which run
 * of bones is visible and gives each strand those points. The other starts at an origin and goes
 * to a target, or straight ahead without one, until a timer ends, the target falls behind the
 * player or it is deactivated. Both draw by writing points into line renderers.
 */
#include "weapons/beams/SimpleBeams.h"

#include "engine/picture/LineRenderer.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"
#include "zombies/ZombieBehaviour.h"

using engine::Time;
using engine::Vector3;

void BeamEffectControlled::Describe(engine::TypeBuilder<BeamEffectControlled>& type)
{
    using Self = BeamEffectControlled;
    type.Field("m_beams", &Self::m_beams)
        .Field("m_beamGrowthTime", &Self::m_beamGrowthTime)
        .Field("m_bones", &Self::m_bones)
        .Method("SetBeamActive", &Self::SetBeamActive);
}

void BeamEffectControlled::SetBeamActive(bool active)
{
    // Only a change may pass: Grow and Retreat both reset the progress to 0, so a clip that
    // repeats the same value each frame would hold the beam at its start.
    if (active && !m_growth.IsOn())
        m_growth.Grow();
    else if (!active && m_growth.IsOn())
        m_growth.Retreat();
}

void BeamEffectControlled::OnDisable()
{
    m_growth.Vanish();
    Draw(); // or the last line would be back with the object
}

void BeamEffectControlled::OnLateUpdate()
{
    if (m_growth.IsGone())
        return;
    // A growth time of 0 finishes in one step instead of dividing by zero. At 0.6 seconds, a frame
    // of 0.03 is a share of 0.05.
    m_growth.Advance(m_beamGrowthTime > 0.0f ? Time::Delta() / m_beamGrowthTime : 1.0f);
    Draw();
}

void BeamEffectControlled::Draw() const
{
    // Halfway through, 10 bones give points 0 to 4 while growing and 5 to 9 while retreating.
    const BeamGrowth::Stretch shown = m_growth.Shown(static_cast<int>(m_bones.size()));
    for (const BeamEffect::BeamData& strand : m_beams)
        if (engine::LineRenderer* line = strand.LineRenderer.get())
        {
            line->SetPointCount(shown.count);
            for (int index = 0; index < shown.count; ++index)
                line->SetPoint(index, m_bones[static_cast<size_t>(shown.first + index)]->Transform().Position());
        }
}

void BeamEffectsTemp::Describe(engine::TypeBuilder<BeamEffectsTemp>& type)
{
    using Self = BeamEffectsTemp;
    // For content, ActiveateBeam means ActivateFrom, which takes no duration and sets no time
    // limit.
    type.Field("m_line", &Self::m_line)
        .Field("m_deathTimeLimit", &Self::m_deathTimeLimit)
        .Method("ActiveateBeam", &Self::ActivateFrom)
        .Method("SetBeamTarget", &Self::SetBeamTarget)
        .Method("DeactivateBeam", &Self::DeactivateBeam);
}

void BeamEffectsTemp::ActiveateBeam(engine::SceneObject* origin, float duration)
{
    m_line->SetEnabled(true);
    m_origin = origin;
    m_currentBeamTime = duration;
}

void BeamEffectsTemp::DeactivateBeam()
{
    if (m_line)
        m_line->SetEnabled(false);
    // The death timer may stay as it is: it counts only with a zombie as target, and SetBeamTarget
    // rearms it then.
    m_origin = m_target = nullptr;
    m_targetZombieBehaviour = nullptr;
    m_currentBeamTime = Utils::NoTimerRunning;
}

void BeamEffectsTemp::SetBeamTarget(engine::SceneObject* target)
{
    if (!target || m_target == target)
        return;
    m_targetZombieBehaviour = target->GetComponent<ZombieBehaviour>();
    m_target = m_targetZombieBehaviour ? m_targetZombieBehaviour->BloodSplatterLocator() : target;
    m_currentDeathTime = m_deathTimeLimit;
    Draw();
}

void BeamEffectsTemp::OnLateUpdate()
{
    if (IsOver())
        DeactivateBeam();
    else if (m_line->Enabled())
        Draw();
}

bool BeamEffectsTemp::IsOver()
{
    if (m_target &&
        m_target->Transform().Position().z < GameContext::Instance()->PlayerMovement->Transform().Position().z)
        return true;
    // The death timer is touched only while the zombie cannot be interacted with. Both timers
    // advance in here, so ask once a frame.
    const bool onTheDead = m_targetZombieBehaviour && !m_targetZombieBehaviour->CanInteractWith();
    return (onTheDead && Utils::UpdateTimer(m_currentDeathTime, Time::Delta())) ||
           Utils::UpdateTimer(m_currentBeamTime, Time::Delta());
}

void BeamEffectsTemp::Draw() const
{
    constexpr float Reach = 45.0f; // metres, without a target
    if (!m_origin)
        return;
    const Vector3 from = m_origin->Transform().Position();
    const Vector3 way = m_target ? m_target->Transform().Position() - from : m_origin->Transform().Forward() * Reach;
    for (int index = 0; index < m_line->PointCount(); ++index)
    {
        // Sideways the line advances evenly, in height and depth by the square: at u = 0.5 it has
        // covered half of x but a quarter of y and z, which bends it.
        const float u = static_cast<float>(index) / static_cast<float>(m_line->PointCount());
        m_line->SetPoint(index, m_target ? from + way * Vector3(u, u * u, u * u) : index > 0 ? from + way : from);
    }
}
