#include "tutorial/NUFKillSwitches.h"

#include "base/Parse.h"
#include "online/RemoteSwitches.h"

bool NUFKillSwitches::IsFeatureEnabled(std::string_view key)
{
    bool enabled = true;
    return !base::TryParse(Utils::GetConfigValue(key).value_or(""), enabled) || enabled;
}
