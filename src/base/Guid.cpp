#include "base/Guid.h"

#include <cstdint>
#include <random>

namespace base
{

std::string NewGuid()
{
    // "4" says that it is made by chance, and "y" begins with the bits 10.
    constexpr std::string_view Pattern = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    std::random_device chance;
    std::string guid;
    for (const char place : Pattern)
    {
        const uint32_t digit = place == 'y' ? 8 | (chance() & 3) : chance() & 15;
        guid += place == 'x' || place == 'y' ? "0123456789abcdef"[digit] : place;
    }
    return guid;
}

} // namespace base
