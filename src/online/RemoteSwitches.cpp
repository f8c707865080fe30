/*
 * Answers yes-or-no questions from the shared key-value table. Each goes through GetConfigValue()
 * and counts text that is no number as off.
 */
#include "online/RemoteSwitches.h"

#include "base/Parse.h"
#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/RemoteKeyValueConfig.h"

#include <cstdint>

namespace
{

/// 0 to 99; −1 without one.
int64_t PlaceOfPlayer()
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    const auto user = online && online->Ready() ? online->User() : nullptr;
    // The last two digits: 1234 gives 34.
    return user ? user->OrbaltID % 100 : -1;
}

} // namespace

std::optional<std::string> Utils::GetConfigValue(std::string_view key)
{
    const auto game = GameContext::Instance();
    return game && game->RemoteKeyValueConfig ? game->RemoteKeyValueConfig->GetValue(key) : std::string();
}

bool Utils::GetConfigValueEnabled(std::string_view key)
{
    int32_t value = 0;
    // Only the number 1 switches on; 2 does not.
    return base::TryParse(GetConfigValue(key).value_or(""), value) && value == 1;
}

bool Utils::GetABTestSegment(std::string_view percentKey, bool useTopPercentage)
{
    int32_t percent = 0;
    if (!base::TryParse(GetConfigValue(percentKey).value_or(""), percent) || percent == 0)
        return false;
    // With 10 percent, the top share is 90 to 99 and the bottom one 0 to 9. The -1 of an unknown
    // player passes only the second test. The subtraction is done in 64 bits so that an extreme
    // percent cannot overflow.
    return useTopPercentage ? PlaceOfPlayer() >= 100 - int64_t(percent) : PlaceOfPlayer() < percent;
}
