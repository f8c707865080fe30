#pragma once

#include "content/bundles/ResourcesObject.h"
#include "engine/objects/Component.h"

#include <vector>

class Boss;

/// The player has so much time to beat the boss. Voices tell how little is left.
class BossTimeLimit : public engine::Component
{
    ENGINE_TYPE(BossTimeLimit, engine::Component)

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void SoundNextAlarm();
    void TimeOut();

    engine::Ref<Boss> m_boss;
    std::vector<int> m_timerValues;             // minutes, for each difficulty of the event
    std::vector<float> m_alarmTimeValues;       // seconds that are left
    ResourcesObject m_timesupCutsceneContainer; // shown when time is up
    std::vector<float> m_alarmsOrdered;         // the first to sound first
    int m_lastAlarmIndex = -1;
    float m_currentTime = 0.0f; // seconds
};
