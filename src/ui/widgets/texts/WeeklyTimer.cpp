#include "ui/widgets/texts/WeeklyTimer.h"

#include "engine/controls/TextLabel.h"
#include "engine/types/TypeBuilder.h"
#include "online/GameClock.h"
#include "text/LocaliseText.h"
#include "text/TextKeys.h"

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
        m_timerText->SetText(Utils::ClockSign);
        return;
    }
    const float seconds = Utils::GetTimeUntilNextWeek();
    m_TitleText->SetKey("STORE_SALVAGE_TIMER");
    m_timerText->SetText(Utils::ClockSign + Utils::GetTimeString(seconds));
    if (seconds <= 0.0f)
        OnTimerExpired.Raise();
}

void WeeklyTimer::DisableTimerText()
{
    m_suffix->SetActive(false);
    m_timerText->SetText(Utils::ClockSign);
}
