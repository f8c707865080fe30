/*
 * Plays a place's sound only if a random roll, a cooldown, an initial wait and a limit on the
 * number of plays permit it. TriggerAtmos is the way in: it passes the request to the current
 * instance, which looks up the config of the kind, asks IsDue and then plays the event. The time
 * of the last play and the count are shared by the kinds, so one sound uses up the ration of
 * another.
 */
#include "presentation/places/AtmosSoundManager.h"

#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"
#include "utils/random/RNGUtils.h"

#include <algorithm>
#include <array>

namespace
{

constexpr auto AtmosKinds = static_cast<size_t>(AtmosSound::Max);

// Looked up by the value of AtmosSound, so the order must be the same as in the enum. An entry
// forgotten at the end would still compile and leave an empty name, which TriggerAtmos ignores.
constexpr std::array<std::string_view, AtmosKinds> AtmosEvents{
    Audio::BirdsFlyingAwayAtmos,
    Audio::BuildingAlarmLoopAtmos,
    Audio::BuildingAlarmMilitaryAtmos,
    Audio::CarAlarmLoopAtmos,
    Audio::CarRadioAtmos,
    Audio::DistantChurchbellAtmos,
    Audio::DistantFightAtmos,
    Audio::DistantSirenAtmos,
    Audio::CarHornHeldAtmos,
    Audio::ElectricalHumAtmos,
    Audio::FireBurningAtmos,
    Audio::StreamAtmos,
    Audio::WindMillAtmos,
    Audio::OilPumpJackAtmos,
    Audio::FireCracklingAtmos,
    Audio::DistantSingleEnginePlaneAtmos,
    Audio::DistantHelicopterAtmos,
    Audio::PoliceRadioAtmos,
    Audio::HercFlyoverAtmos,
    Audio::JeepEscapeAtmos,
    Audio::CowMooAtmos,
    Audio::FlareAtmos,
    Audio::LightFlickAtmos,
    Audio::LightRainOnMetalAtmos,
    Audio::HeavyRainOnMetalAtmos,
    Audio::BarnDoorOpensAtmos,
    Audio::JeepFiringAtmos,
};

} // namespace

void AtmosSoundManager::AtmosSoundConfig::Describe(engine::TypeBuilder<AtmosSoundConfig>& type)
{
    type.Field("m_name", &AtmosSoundConfig::m_name)
        .Field("m_sound", &AtmosSoundConfig::m_sound)
        .Field("m_triggerChance", &AtmosSoundConfig::m_triggerChance)
        .Field("m_maxTriggersPerLevel", &AtmosSoundConfig::m_maxTriggersPerLevel)
        .Field("m_retriggerCooldownDelay", &AtmosSoundConfig::m_retriggerCooldownDelay)
        .Field("m_minTimeBeforeFirstTrigger", &AtmosSoundConfig::m_minTimeBeforeFirstTrigger);
}

void AtmosSoundManager::Describe(engine::TypeBuilder<AtmosSoundManager>& type)
{
    type.Field("m_triggerChance", &AtmosSoundManager::m_triggerChance)
        .Field("m_maxTriggersPerLevel", &AtmosSoundManager::m_maxTriggersPerLevel)
        .Field("m_retriggerCooldownDelay", &AtmosSoundManager::m_retriggerCooldownDelay)
        .Field("m_minTimeBeforeFristTrigger", &AtmosSoundManager::m_minTimeBeforeFristTrigger)
        .Field("m_atmosSoundConfigs", &AtmosSoundManager::m_atmosSoundConfigs);
}

std::string_view AtmosSoundManager::GetSoundEvent(AtmosSound sound)
{
    const auto kind = static_cast<size_t>(sound);
    // Max itself gives an empty name, and so does a negative value, which turns into a huge
    // size_t.
    return kind < AtmosKinds ? AtmosEvents[kind] : std::string_view();
}

void AtmosSoundManager::OnCreate()
{
    s_instance = this;
    m_startTime = engine::Time::Game();
    // Fills up a short list by position: with 3 configs given, the next one is made for kind 3,
    // CarAlarmLoop.
    while (m_atmosSoundConfigs.size() < AtmosKinds)
        m_atmosSoundConfigs.push_back(DefaultConfig(static_cast<AtmosSound>(m_atmosSoundConfigs.size())));
    // Has an effect only on a list that was too long, which it cuts to one config for each kind.
    m_atmosSoundConfigs.resize(AtmosKinds);
}

AtmosSoundManager::AtmosSoundConfig AtmosSoundManager::DefaultConfig(AtmosSound sound) const
{
    return {base::EnumToText(sound),    sound, m_triggerChance, m_maxTriggersPerLevel, m_retriggerCooldownDelay,
            m_minTimeBeforeFristTrigger};
}

const AtmosSoundManager::AtmosSoundConfig* AtmosSoundManager::GetConfigFromSound(AtmosSound sound) const
{
    // Searches by kind, not by position, and the first match wins. If CowMoo is the only config
    // given, filling starts at kind 1, so BirdsFlyingAway has none and this returns null.
    const auto found = std::ranges::find(m_atmosSoundConfigs, sound, &AtmosSoundConfig::m_sound);
    return found == m_atmosSoundConfigs.end() ? nullptr : &*found;
}

void AtmosSoundManager::TriggerAtmos(AtmosSound sound, const engine::SceneObject* object)
{
    if (s_instance && !GetSoundEvent(sound).empty())
        s_instance->Trigger(sound, object);
}

void AtmosSoundManager::Trigger(AtmosSound sound, const engine::SceneObject* object)
{
    const AtmosSoundConfig* const config = GetConfigFromSound(sound);
    if (!config)
        engine::Log::Error("Could not find config for AtmosSound " + base::EnumToText(sound) +
                           ". Using default values.");
    // A missing config is logged but does not silence the sound; the manager's own defaults decide
    // instead.
    if (!IsDue(config ? *config : DefaultConfig(sound)))
        return;
    Audio::PlaySoundEvent(GetSoundEvent(sound), object);
    // Recorded only for sounds that were let through, so a refused request neither restarts the
    // cooldown nor uses up the ration.
    m_lastPlayTime = engine::Time::Game();
    ++m_triggerCount;
}

bool AtmosSoundManager::IsDue(const AtmosSoundConfig& config) const
{
    const bool isChosen = RNGUtils::RandomValue() < config.m_triggerChance;
    const float now = engine::Time::Game();
    // The cooldown is skipped before the first play, when m_lastPlayTime holds no real time yet.
    // After a play at 40 seconds, a delay of 15 refuses up to and including 55. The shared count
    // is held against this kind's own limit: after two plays, a kind with a limit of 2 is refused
    // while one with 3 may still play.
    return isChosen && (m_triggerCount == 0 || now - m_lastPlayTime > config.m_retriggerCooldownDelay) &&
           now - m_startTime > config.m_minTimeBeforeFirstTrigger && m_triggerCount < config.m_maxTriggersPerLevel;
}
