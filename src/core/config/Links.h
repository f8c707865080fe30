#pragma once

#include "base/Enum.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace Brenzo::Core
{

/// Addresses of the maker's pages outside the game.
class Links
{
public:
    enum class ExternalPageKey : int32_t
    {
        Campaign = 0,
    };
    ENUM_NAMES_IN_CLASS(ExternalPageKey, Campaign)

    // Under these names the remote configuration holds the promotions, {0} being a promotion's number.
    static constexpr std::string_view ExternalPromoStartDateKeyFormat = "ExternalPromo{0}StartDate";
    static constexpr std::string_view ExternalPromoEndDateKeyFormat = "ExternalPromo{0}EndDate";
    static constexpr std::string_view ExternalPromoURLKeyFormat = "ExternalPromo{0}URL";

    static std::string MoreGames();
    static std::string RateGame();
    /// Whether this build was given its address.
    static bool HasCustomerSupport();
    /// Tells support of the device and, unless the number is negative, who asks.
    static std::string CustomerSupport(int64_t orbaltID);
    /// Empty for a page that there is not.
    static std::string GetExternalPageAddress(ExternalPageKey pageKey);
};

} // namespace Brenzo::Core
