/*
 * Counts down the time for the fight, shows it on the HUD and triggers voice lines at set times.
 * OnStart picks the limit by difficulty and sorts a copy of the alarms, so that OnUpdate need only
 * compare the clock with the next one. When the clock runs out, TimeOut despawns the boss and
 * tells the game mode manager.
 */
#include "zombies/boss/BossTimeLimit.h"

#include "base/Sort.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunState.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "ui/hud/UIHUD.h"
#include "utils/timing/Timers.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossFightAudio.h"
#include "zombies/boss/BossHealth.h"

#include <algorithm>
#include <functional>

void BossTimeLimit::Describe(engine::TypeBuilder<BossTimeLimit>& type)
{
    type.Field("m_boss", &BossTimeLimit::m_boss)
        .Field("m_timerValues", &BossTimeLimit::m_timerValues)
        .Field("m_alarmTimeValues", &BossTimeLimit::m_alarmTimeValues)
        .Field("m_timesupCutsceneContainer", &BossTimeLimit::m_timesupCutsceneContainer);
}

void BossTimeLimit::OnStart()
{
    // A limit of 3 minutes becomes 180 seconds.
    m_currentTime = static_cast<float>(Boss::ValueOfDifficulty(m_timerValues)) * 60.0f;
    m_alarmsOrdered = m_alarmTimeValues;
    // Only the copy is sorted, from most time left to least; SoundNextAlarm still needs the
    // authored order.
    base::StableSort(m_alarmsOrdered, std::greater());
    if (UIHUD* display = GameContext::Instance()->HUD.get())
        display->SetProgressMetricType(UIHUD::MetricType::TimeRemaining);
}

void BossTimeLimit::OnUpdate()
{
    if (!Utils::IsPlayerActive())
        return;
    if (Utils::UpdateTimer(m_currentTime, engine::Time::Delta()))
        TimeOut();
    SoundNextAlarm();
    if (UIHUD* display = GameContext::Instance()->HUD.get())
        display->SetTimeRemaining(std::max(m_currentTime, 0.0f));
}

void BossTimeLimit::SoundNextAlarm()
{
    const auto next = static_cast<size_t>(m_lastAlarmIndex + 1);
    // An alarm is due once the clock is at or below it. At most one sounds per frame, so alarms
    // that fall due together follow each other frame by frame.
    if (next >= m_alarmsOrdered.size() || m_alarmsOrdered[next] < m_currentTime)
        return;
    ++m_lastAlarmIndex;
    // The authored position picks the voice line, not the sounding order: with 10, 60, 30 the
    // alarm at 60 sounds first but uses TimeLeft_1 + 1. Comparing floats exactly works because
    // both lists hold the same values.
    const auto authored = std::ranges::find(m_alarmTimeValues, m_alarmsOrdered[next]);
    const auto index = static_cast<int>(authored - m_alarmTimeValues.begin());
    using Trigger = BossFightAudio::BossFightAudioTrigger;
    m_boss->DialogueAudio()->TriggerAudio(static_cast<Trigger>(static_cast<int>(Trigger::TimeLeft_1) + index));
}

void BossTimeLimit::TimeOut()
{
    // Set before the game mode manager is told, so that the override is already in place then.
    if (m_timesupCutsceneContainer.IsValid())
        GameContext::Instance()->CutsceneManager->SetCutsceneOverride(m_timesupCutsceneContainer);
    m_boss->Health()->DespawnBoss(false);
    GameContext::Instance()->GameModeManager->PlayerRanOutOfTime();
}
