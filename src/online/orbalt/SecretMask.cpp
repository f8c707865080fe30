/*
 * Masks a secret by XOR with a fixed table. XOR undoes itself, so Hide and Reveal share
 * c_controlBytes, and changing the table makes values that were hidden earlier reveal another
 * text.
 */
#include "online/orbalt/SecretMask.h"

#include "base/Errors.h"
#include "base/Hex.h"

#include <algorithm>
#include <array>
#include <charconv>

namespace Brenzo::Orbalt
{

namespace
{

constexpr std::array<uint8_t, 16> c_controlBytes = {0x4d, 0x1b, 0xe6, 0x90, 0x37, 0xc8, 0x5f, 0xa2,
                                                    0x0e, 0x73, 0xd9, 0x64, 0xbc, 0x28, 0xf1, 0x85};

} // namespace

std::string SecretMask::Reveal(const std::vector<uint8_t>& maskedBytes)
{
    std::vector<uint8_t> bytes(maskedBytes.size());
    for (size_t i = 0; i < std::min(bytes.size(), c_controlBytes.size()); ++i)
        bytes[i] = maskedBytes[i] ^ c_controlBytes[i];
    return base::ToHex(bytes);
}

std::vector<uint8_t> SecretMask::Hide(std::string_view hexDigits)
{
    std::vector<uint8_t> masked(hexDigits.size() / 2);
    for (size_t i = 0; i < masked.size(); ++i)
    {
        const char* digits = hexDigits.data() + 2 * i;
        // The length test comes first and keeps the index inside the table. Both characters must
        // be read as one number: "4g" stops after the 4 and is refused.
        if (i >= c_controlBytes.size() || std::from_chars(digits, digits + 2, masked[i], 16).ptr != digits + 2)
            throw base::FormatError("The secret of the backend needs up to 32 hex digits");
        masked[i] ^= c_controlBytes[i];
    }
    return masked;
}

} // namespace Brenzo::Orbalt
