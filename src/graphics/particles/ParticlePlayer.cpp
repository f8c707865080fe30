/*
 * Keeps a single instance of an effect prefab and replays it at the play points instead of making
 * a new one for each shot. Init makes the instance, and each of the play methods ends in PlayAt,
 * which places it, puts it under m_particleParent and resets it. PlayAt also notes the point, the
 * angle and the frame, from which OnLateUpdate repeats the placing later in that frame. Without an
 * instance the play methods do nothing.
 */
#include "graphics/particles/ParticlePlayer.h"

#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/particles/ParticleGroup.h"

using engine::Keep;
using engine::SceneObject;
using engine::Vector3;

void ParticlePlayer::Describe(engine::TypeBuilder<ParticlePlayer>& type)
{
    type.Field("m_particlePrefab", &ParticlePlayer::m_particlePrefab)
        .Field("m_playPoints", &ParticlePlayer::m_playPoints)
        .Field("m_particleParent", &ParticlePlayer::m_particleParent)
        .Field("m_simulationSpace", &ParticlePlayer::m_simulationSpace)
        .Method("PlayParticleEffect", &ParticlePlayer::PlayParticleEffect)
        .Method("PlayParticleEffectIndexed", &ParticlePlayer::PlayParticleEffectIndexed)
        .Method("SetEmissionRate", &ParticlePlayer::SetEmissionRate)
        .Method("Stop", &ParticlePlayer::Stop);
}

void ParticlePlayer::OnStart()
{
    if (!m_particlesGroup)
        Init();
}

void ParticlePlayer::DestroyGroup()
{
    if (m_particlesGroup)
        engine::Destroy(m_particlesGroup->GetObject());
    m_particlesGroup = nullptr;
}

void ParticlePlayer::Init()
{
    DestroyGroup();
    // The old effect is gone by now, so without a prefab m_particlesGroup stays null.
    if (!m_particlePrefab)
        return;
    if (!m_particleParent)
        m_particleParent = GetObject()->Parent();
    SceneObject* effect = engine::Instantiate(*m_particlePrefab, Vector3::Zero(), engine::Quaternion::Identity());
    effect->SetParent(GetObject());
    m_particlesGroup = effect->GetComponent<ParticleGroup>();
    Stop();
}

SceneObject* ParticlePlayer::PlayPoint() const
{
    return m_currentIndex < m_playPoints.size() ? m_playPoints[m_currentIndex].get() : nullptr;
}

void ParticlePlayer::SetPlayPoint(SceneObject* point)
{
    m_playPoints = {point};
    m_currentIndex = 0;
}

SceneObject* ParticlePlayer::GetNextPlayPoint()
{
    SceneObject* point = PlayPoint();
    // With three points the index runs 0, 1, 2, 0. An empty list is handled apart, because % 0 is
    // undefined.
    m_currentIndex = m_playPoints.empty() ? 0 : (m_currentIndex + 1) % m_playPoints.size();
    return point;
}

void ParticlePlayer::PlayParticleEffect()
{
    if (m_particlesGroup)
        PlayParticleEffectAtPoint(GetNextPlayPoint());
}

void ParticlePlayer::PlayParticleEffectIndexed(int index)
{
    // Leaves m_currentIndex alone, so the points' turn goes on as before. at() throws for an index
    // outside the list; a negative one becomes a huge size_t and throws too.
    if (m_particlesGroup)
        PlayParticleEffectAtPoint(m_playPoints.at(static_cast<size_t>(index)).get());
}

void ParticlePlayer::PlayParticleEffectRotated(float yAngle)
{
    if (m_particlesGroup)
        PlayAt(GetNextPlayPoint(), yAngle);
}

void ParticlePlayer::PlayParticleEffectAtPoint(SceneObject* playPoint)
{
    if (m_particlesGroup)
        PlayAt(playPoint, std::nullopt);
}

void ParticlePlayer::PlayAt(SceneObject* playPoint, std::optional<float> yAngle)
{
    m_presentPoint = playPoint;
    m_yAngle = yAngle;
    m_playedInFrame = engine::Time::Frame();
    SceneObject& effect = *m_particlesGroup->GetObject();
    // Kept because the local scale is set to one below, and put back once the effect has its final
    // parent.
    const Vector3 scale = effect.Transform().LocalScale();
    // A zeroed local place below the point puts the effect exactly there. Without a point it is
    // zeroed relative to the parent it already has.
    if (playPoint)
        effect.SetParent(playPoint, Keep::Local);
    effect.Transform().SetLocalPosition(Vector3::Zero());
    effect.Transform().SetLocalRotation(engine::Quaternion::Identity());
    effect.Transform().SetLocalScale(Vector3::One());
    effect.SetParent(m_particleParent.get());
    effect.Transform().SetLocalScale(scale);
    if (m_simulationSpace)
        for (const auto& system : m_particlesGroup->Particles())
            system->SetSpace(engine::ParticleSpace::Object, m_simulationSpace.get());
    Turn();
    m_particlesGroup->Reset();
}

void ParticlePlayer::Turn()
{
    UpdateRotation();
    // Comes after UpdateRotation, so that an angle given for this play wins over a subclass's
    // rotation.
    if (m_yAngle)
        m_particlesGroup->Transform().SetRotation(engine::Quaternion::Euler(0.0f, *m_yAngle, 0.0f));
}

void ParticlePlayer::OnLateUpdate()
{
    // Only in the frame of the play; afterwards the effect no longer follows its point.
    if (m_playedInFrame != engine::Time::Frame() || !m_particlesGroup || !m_presentPoint)
        return;
    const engine::Transform& point = m_presentPoint->Transform();
    m_particlesGroup->Transform().SetPosition(point.Position());
    m_particlesGroup->Transform().SetRotation(point.Rotation());
    // Has to come after the point's rotation is set, which would otherwise wipe out the turn.
    Turn();
}

void ParticlePlayer::SetEmissionRate(float rate)
{
    if (m_particlesGroup)
        m_particlesGroup->SetEmissionRate(rate);
}

void ParticlePlayer::Stop()
{
    if (m_particlesGroup)
        m_particlesGroup->Stop();
}
