#pragma once

#include <cstdint>
#include <string>

namespace Utils
{

/// The support page, told who asks and from which device. Of the player's secret it gets a hash only.
std::string GetCustomerSupportURL(int64_t orbaltID);

} // namespace Utils
