/*
 * Plays the sounds of a companion's beam by watching the beam each frame. StartBeam and StopBeam
 * are called again and again, and m_beamAudioActive lets only a change of state through. Init has
 * to run first, since it puts together the event names from the companion's id.
 */
#include "companions/CompanionBeamAudio.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"
#include "weapons/beams/BeamComponent.h"

void CompanionBeamAudioData::Describe(engine::TypeBuilder<CompanionBeamAudioData>&) {}

const engine::Type& CompanionBeamAudioData::GetComponentType() const
{
    return CompanionBeamAudio::StaticType();
}

void CompanionBeamAudio::Describe(engine::TypeBuilder<CompanionBeamAudio>& type)
{
    type.Field("m_beamComponent", &CompanionBeamAudio::m_beamComponent);
}

void CompanionBeamAudio::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    WeaponComponent::Init(weapon, data);
    // The companion and its definition must be set by now, as both are followed unchecked. An id
    // of "wolf" would give "SFX/Weapon/wolf/FireStart".
    const std::string prefix =
        StringUtils::Format("SFX/Weapon/{0}/", DataAs<CompanionBeamAudioData>().m_companion->Definition()->m_id);
    m_fireStartEvent = prefix + "FireStart";
    m_fireStopEvent = prefix + "FireStop";
    m_beamLoopEvent = prefix + "FireLoop";
}

const engine::SceneObject* CompanionBeamAudio::Source() const
{
    const auto& companion = DataAs<CompanionBeamAudioData>().m_companion;
    return companion ? companion->GetObject() : nullptr;
}

void CompanionBeamAudio::OnUpdate()
{
    if (m_beamComponent->BeamActive())
        StartBeam();
    else
        StopBeam();
}

void CompanionBeamAudio::StartBeam()
{
    if (m_beamAudioActive)
        return;
    Audio::PlaySoundEvent(m_fireStartEvent, Source());
    m_beamAudioActive = true;
}

// Also runs when the component is disabled; if no beam was sounding, it leaves without playing the
// stop sound.
void CompanionBeamAudio::StopBeam()
{
    if (!m_beamAudioActive)
        return;
    Audio::StopSoundEvent(m_fireStartEvent, Source());
    // The loop is never played by name here, but it is stopped by its own name besides the start
    // event, before the stop sound is played.
    Audio::StopSoundEvent(m_beamLoopEvent, Source());
    Audio::PlaySoundEvent(m_fireStopEvent, Source());
    m_beamAudioActive = false;
}
