#pragma once

#include <string>

namespace Utils
{

// The shield that keeps touches from the screen, and carries what the tutorial points at. A locked one stays as it is.
// Without an interface the first two do nothing.

void EnableInputShield(bool enable, bool lockShield);
void SetInputShieldLock(bool locked);
bool IsInputShieldEnabled();
bool IsInputShieldLocked();
/// Sets a flag of the tutorial's animator.
void EnableNUFUI(const std::string& animatorFlag, bool enable);

} // namespace Utils
