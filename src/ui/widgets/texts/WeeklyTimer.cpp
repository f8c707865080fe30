/*
 * Writes the time until the next week behind a clock sign, whenever Utils::CanUpdateTimers lets
 * OnUpdate through. Offline, the title asks the player to go online and no time is shown.
 */
#include "ui/widgets/texts/WeeklyTimer.h"

#include "engine/controls/Graphic.h"
#include "engine/types/TypeBuilder.h"
#include "online/GameClock.h"
#include "text/LocaliseText.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"

using LocaliseTextExtensions::SetText;

void WeeklyTimer::Describe(engine::TypeBuilder<WeeklyTimer>& type)
{
    type.Field("m_timerText", &WeeklyTimer::m_timerText)
        .Field("m_TitleText", &WeeklyTimer::m_TitleText)
        .Field("m_suffix", &WeeklyTimer::m_suffix);
}

void WeeklyTimer::OnUpdate()
{
    if (Utils::CanUpdateTimers(m_lastSecondChecked))
        UpdateTimer();
}

void WeeklyTimer::UpdateTimer()
{
    m_suffix->SetActive(true);
    if (Utils::IsOffline())
    {
        m_TitleText->SetKey(Constants::GeneralGoOnlineKey);
        SetText(m_timerText, Utils::ClockSign);
        // Leaves before the time is read, so the timer never expires offline.
        return;
    }
    const float seconds = Utils::GetTimeUntilNextWeek();
    m_TitleText->SetKey("STORE_SALVAGE_TIMER");
    SetText(m_timerText, Utils::ClockSign + Utils::GetTimeString(seconds));
    if (seconds <= 0.0f)
        OnTimerExpired.Raise();
}

// Lasts only until the next UpdateTimer, which turns the suffix on again.
void WeeklyTimer::DisableTimerText()
{
    m_suffix->SetActive(false);
    SetText(m_timerText, Utils::ClockSign);
}
