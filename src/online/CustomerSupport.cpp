/*
 * Builds the web address of the support page from the player's ID, the device's advertising ID
 * and, when signed in, the sign-in type and the token's SHA-256.
 */
#include "online/CustomerSupport.h"

#include "core/config/Links.h"
#include "core/device/Parameters.h"
#include "core/text/StringUtils.h"
#include "engine/web/Web.h"
#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"

#include <array>
#include <openssl/sha.h>

namespace
{

// Two digits for each byte, leading zero included: a byte of 10 becomes "0a", and the whole hash
// 64 characters.
std::string HexadecimalSha256(std::string_view text)
{
    std::array<uint8_t, SHA256_DIGEST_LENGTH> hash;
    SHA256(reinterpret_cast<const uint8_t*>(text.data()), text.size(), hash.data());
    std::string digits;
    for (const uint8_t byte : hash)
        digits += StringUtils::Format("{0:x2}", byte);
    return digits;
}

} // namespace

std::string Utils::GetCustomerSupportURL(int64_t orbaltID)
{
    using namespace Brenzo::Core;
    std::string address = Links::CustomerSupport(orbaltID);
    address += "&advertisingid=" + engine::Web::Escape(Parameters::AdvertisingID());

    const auto game = GameContext::Instance();
    const auto user = game && game->OnlineServiceManager ? game->OnlineServiceManager->User() : nullptr;
    // Without a signed-in user or a primary sign-in the address is still usable, just without type
    // and hash.
    if (!user || !user->PrimaryAuthService())
        return address;
    address += "&type=" + engine::Web::Escape(user->PrimaryAuthService()->Type);
    address += "&hashedid=" + HexadecimalSha256(user->PrimaryAuthService()->Token);
    return address;
}
