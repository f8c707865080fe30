/*
 * Writes the high four bits of each byte before the low four, so 0x1F becomes "1f" and no bytes an
 * empty text.
 */
#include "base/Hex.h"

std::string base::ToHex(std::span<const uint8_t> bytes)
{
    constexpr char Digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(2 * bytes.size());
    for (const uint8_t byte : bytes)
    {
        text += Digits[byte >> 4];
        text += Digits[byte & 15];
    }
    return text;
}
