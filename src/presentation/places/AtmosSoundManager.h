#pragma once

#include "engine/objects/Component.h"
#include "presentation/places/AtmosSound.h"

#include <string>
#include <string_view>
#include <vector>

/// Rations the sounds that places make by chance, so that a level has only a few of them, neither too early nor too
/// close together. One for each level.
class AtmosSoundManager : public engine::Component
{
    ENGINE_TYPE(AtmosSoundManager, engine::Component)

public:
    struct AtmosSoundConfig
    {
        ENGINE_RECORD(AtmosSoundConfig)

        std::string m_name;
        AtmosSound m_sound = AtmosSound::BirdsFlyingAway;
        float m_triggerChance = 0.02f;             // of each place that the player comes to
        int m_maxTriggersPerLevel = 2;             // of all kinds together
        float m_retriggerCooldownDelay = 15.0f;    // seconds
        float m_minTimeBeforeFirstTrigger = 10.0f; // seconds
    };

    static engine::Ref<AtmosSoundManager> Instance() { return s_instance; }
    /// Empty for none.
    static std::string_view GetSoundEvent(AtmosSound sound);
    /// If chance and ration allow it.
    static void TriggerAtmos(AtmosSound sound, const engine::SceneObject* object);

    const AtmosSoundConfig* GetConfigFromSound(AtmosSound sound) const;

protected:
    void OnCreate() override;

private:
    AtmosSoundConfig DefaultConfig(AtmosSound sound) const;
    void Trigger(AtmosSound sound, const engine::SceneObject* object);
    bool IsDue(const AtmosSoundConfig& config) const;

    static inline engine::Ref<AtmosSoundManager> s_instance;

    // For kinds without a config
    float m_triggerChance = 0.02f;
    int m_maxTriggersPerLevel = 2;
    float m_retriggerCooldownDelay = 15.0f;    // seconds
    float m_minTimeBeforeFristTrigger = 10.0f; // seconds

    std::vector<AtmosSoundConfig> m_atmosSoundConfigs; // in the order of AtmosSound
    float m_lastPlayTime = 0.0f;
    float m_startTime = 0.0f;
    int m_triggerCount = 0;
};
