/*
 * Turns bytes into padded Base64 text and back. Both directions shift their input into a 32-bit
 * accumulator and take finished groups off its upper end, six bits at a time when writing and
 * eight when reading. They share one digit table, in which a digit's index is its value.
 */
#include "base/Base64.h"

#include "base/Errors.h"

namespace base
{

namespace
{

constexpr std::string_view Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

} // namespace

std::string ToBase64(std::span<const uint8_t> bytes)
{
    std::string text;
    uint32_t bits = 0;
    int bitCount = 0;
    const auto write = [&](int count) {
        bitCount -= count;
        text += Digits[bits >> bitCount & 63];
    };
    for (const uint8_t byte : bytes)
    {
        bits = bits << 8 | byte;
        bitCount += 8;
        while (bitCount >= 6)
            write(6);
    }
    if (bitCount > 0)
    {
        // Zero bits fill up the last digit: a single byte leaves 2 bits over, which move up by 4.
        bits <<= 6 - bitCount;
        bitCount = 6;
        write(6);
    }
    return text.append((4 - text.size() % 4) % 4, '=');
}

std::vector<uint8_t> FromBase64(std::string_view text)
{
    // A text of nothing but padding gives npos + 1, which is 0, and so no data.
    const std::string_view data = text.substr(0, text.find_last_not_of('=') + 1);
    if (text.size() % 4 != 0 || text.size() - data.size() > 2)
        throw FormatError("This is no Base64 text.");

    std::vector<uint8_t> bytes;
    uint32_t bits = 0;
    int bitCount = 0;
    for (const char letter : data)
    {
        const size_t digit = Digits.find(letter);
        if (digit == std::string_view::npos)
            throw FormatError("This is no Base64 text.");
        bits = bits << 6 | static_cast<uint32_t>(digit);
        bitCount += 6;
        if (bitCount < 8)
            continue;
        bitCount -= 8;
        bytes.push_back(static_cast<uint8_t>(bits >> bitCount));
    }
    return bytes;
}

} // namespace base
