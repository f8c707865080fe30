#pragma once

#include "ui/shield/InputShield.h"

namespace Utils
{

/// Keeps touches from the screen as long as it lives. A routine that holds one may end in any way, also with its
/// screen: the player gets the interface back.
class RaisedShield
{
public:
    /// A locked one withstands others who would lower it.
    explicit RaisedShield(bool isLocked) : m_isLocked(isLocked) { EnableInputShield(true, isLocked); }
    RaisedShield(const RaisedShield&) = delete;
    RaisedShield& operator=(const RaisedShield&) = delete;
    ~RaisedShield()
    {
        if (m_isLocked)
            SetInputShieldLock(false);
        EnableInputShield(false, false);
    }

private:
    const bool m_isLocked;
};

} // namespace Utils
