#pragma once

#include "base/DateTime.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <optional>

namespace engine
{
class Graphic;
}

/// Shows beside a clock how long something is still there, by the backend's clock, and tells when its time is up.
class TimerTextUpdater : public engine::Component
{
    ENGINE_TYPE(TimerTextUpdater, engine::Component)

public:
    engine::Event<> OnTimerExpired;

    /// One that is past already tells nothing. None: there is no end.
    void SetExpiry(std::optional<base::DateTime> expiry);
    base::TimeSpan Remaining() const;
    bool HasExpired() const;

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::Graphic> m_text;
    std::optional<base::DateTime> m_timerExpiry;
    bool m_lastHasExpired = false;
};
