#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

#include <string>

/// Lies over the whole screen and keeps touches from what is below. It blocks nothing yet, but keeps its state.
STAND_IN class InputShieldScreen : public engine::Component
{
    ENGINE_TYPE_PLAIN(InputShieldScreen, engine::Component)

public:
    /// While it is locked, nothing happens.
    void EnableInputShield(bool enable, bool lockShield)
    {
        if (m_shieldLocked)
            return;
        m_enabled = enable;
        m_shieldLocked = lockShield;
    }
    bool IsInputShieldEnabled() const { return m_enabled; }
    void EnableNUFUI(const std::string&, bool) {}

    bool m_shieldLocked = false;

private:
    bool m_enabled = false;
};
