/*
 * Writes the time left to a text on every update and raises OnTimerExpired when the expiry passes.
 * The event hangs on the change from m_lastHasExpired to the present state, so it comes once for
 * each expiry set.
 */
#include "ui/widgets/texts/TimerTextUpdater.h"

#include "engine/types/TypeBuilder.h"
#include "online/GameClock.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextExtensions.h"

void TimerTextUpdater::Describe(engine::TypeBuilder<TimerTextUpdater>& type)
{
    type.Field("m_text", &TimerTextUpdater::m_text);
}

void TimerTextUpdater::SetExpiry(std::optional<base::DateTime> expiry)
{
    m_timerExpiry = expiry;
    m_lastHasExpired = HasExpired();
}

base::TimeSpan TimerTextUpdater::Remaining() const
{
    // Without an expiry this counts from a default DateTime, so ask m_timerExpiry first, as the
    // callers here do.
    return m_timerExpiry.value_or(base::DateTime()) - TimeService::Current().ComputedCurrentServerTime();
}

bool TimerTextUpdater::HasExpired() const
{
    return m_timerExpiry && Remaining().TotalSeconds() < 0.0;
}

void TimerTextUpdater::OnUpdate()
{
    if (m_text)
        LocaliseTextExtensions::SetText(m_text, m_timerExpiry ? ExtensionMethods::GetTimeRemaining(Remaining()) : "-");
    const bool expired = HasExpired();
    const bool justExpired = expired && !m_lastHasExpired;
    // Stored before the event, so that a listener can call SetExpiry without its state being
    // overwritten.
    m_lastHasExpired = expired;
    if (justExpired)
        OnTimerExpired.Raise();
}
