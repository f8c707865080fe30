/*
 * Converts colours between text, bytes, HSV, sRGB and linear light. Text takes one path whether it
 * holds hex digits or a name: it becomes a 0xRRGGBBAA number, which FromRgba splits into channels
 * from 0 to 1. On the way out, channels are held within 0 and 1 before they turn into bytes, so
 * brighter values are cut off there and nowhere earlier. The functions keep no state between
 * calls.
 */
#include "engine/maths/Colour.h"

#include "base/Math.h"
#include "base/Text.h"
#include "engine/maths/Numbers.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <utility>

namespace engine
{

namespace
{

// Values are 0xRRGGBBAA, as FromRgba reads them. "lime" is full green, while "green" is the
// half-bright one.
constexpr std::pair<std::string_view, uint32_t> NamedColours[] = {
    {"red", 0xFF0000FF},       {"cyan", 0x00FFFFFF},    {"blue", 0x0000FFFF},   {"darkblue", 0x0000A0FF},
    {"lightblue", 0xADD8E6FF}, {"purple", 0x800080FF},  {"yellow", 0xFFFF00FF}, {"lime", 0x00FF00FF},
    {"fuchsia", 0xFF00FFFF},   {"magenta", 0xFF00FFFF}, {"white", 0xFFFFFFFF},  {"silver", 0xC0C0C0FF},
    {"grey", 0x808080FF},      {"gray", 0x808080FF},    {"black", 0x000000FF},  {"orange", 0xFFA500FF},
    {"brown", 0xA52A2AFF},     {"maroon", 0x800000FF},  {"green", 0x008000FF},  {"olive", 0x808000FF},
    {"navy", 0x000080FF},      {"teal", 0x008080FF},    {"aqua", 0x00FFFFFF}};

Colour FromRgba(uint32_t rgba)
{
    return Colour::FromBytes(static_cast<uint8_t>(rgba >> 24), static_cast<uint8_t>(rgba >> 16),
                             static_cast<uint8_t>(rgba >> 8), static_cast<uint8_t>(rgba));
}

/// "rgb", "rgba", "rrggbb" or "rrggbbaa".
bool TryParseHex(std::string_view digits, Colour& result)
{
    const bool isShort = digits.size() == 3 || digits.size() == 4;
    // Besides refusing odd lengths, this keeps the digits within the 32 bits of `rgba`.
    if (!isShort && digits.size() != 6 && digits.size() != 8)
        return false;
    uint32_t rgba = 0;
    for (const char c : digits)
    {
        const int digit = base::HexDigit(c);
        if (digit < 0)
            return false;
        // A short digit stands for a doubled one, and times 17 doubles it: a is 10, 10 * 17 = 170
        // = 0xAA. So "f80" gives 0xFF8800.
        rgba = isShort ? (rgba << 8 | static_cast<uint32_t>(digit * 17)) : (rgba << 4 | static_cast<uint32_t>(digit));
    }
    const bool hasOpacity = digits.size() == 4 || digits.size() == 8;
    // Without opacity digits the colour sits one byte too low; the shift makes room for a full
    // opacity: 0xFF8800 becomes 0xFF8800FF.
    result = FromRgba(hasOpacity ? rgba : rgba << 8 | 0xFF);
    return true;
}

float ToLinear(float value)
{
    // Negative values take the straight part too, so Pow never gets a negative base.
    return value <= 0.04045f ? value / 12.92f : base::Pow((value + 0.055f) / 1.055f, 2.4f);
}

float ToSrgb(float value)
{
    return value <= 0.0031308f ? value * 12.92f : 1.055f * base::Pow(value, 1.0f / 2.4f) - 0.055f;
}

int ToByte(float value)
{
    return base::RoundToInt(Clamp01(value) * 255.0f);
}

} // namespace

// Hue is in turns, not degrees, and wraps. Each channel is the same trapezoid, shifted around the
// six sectors. Hue 1/3 gives sector 2: k is 1 for red, 5 for green and 3 for blue, so at full
// saturation only green keeps `value`.
Colour Colour::FromHsv(float hue, float saturation, float value)
{
    const float sector = Repeat(hue, 1.0f) * 6.0f;
    const auto channel = [&](float offset) {
        const float k = std::fmod(offset + sector, 6.0f);
        return value - value * saturation * Clamp01(std::min(k, 4.0f - k));
    };
    return {channel(5.0f), channel(3.0f), channel(1.0f)};
}

// Hex needs the leading '#'; names match in either case. On failure `result` is left as it was.
bool Colour::TryParseHtml(std::string_view text, Colour& result)
{
    if (text.starts_with('#'))
        return TryParseHex(text.substr(1), result);
    for (const auto& [name, rgba] : NamedColours)
    {
        if (base::EqualsIgnoreCase(text, name))
        {
            result = FromRgba(rgba);
            return true;
        }
    }
    return false;
}

std::string Colour::ToHtmlRgba() const
{
    // Eight digits and the closing zero. ToByte stays within 0 to 255, so no channel needs a third
    // digit.
    std::array<char, 9> text{};
    std::snprintf(text.data(), text.size(), "%02X%02X%02X%02X", ToByte(r), ToByte(g), ToByte(b), ToByte(a));
    return text.data();
}

void Colour::ToHsv(float& hue, float& saturation, float& value) const
{
    value = std::max({r, g, b});
    const float range = value - std::min({r, g, b});
    saturation = value > 0.0f ? range / value : 0.0f;
    // Grey has no hue and would divide by zero below.
    if (range <= 0.0f)
        hue = 0.0f;
    else if (value == r)
        hue = Repeat((g - b) / range / 6.0f, 1.0f);
    else if (value == g)
        hue = ((b - r) / range + 2.0f) / 6.0f;
    else
        hue = ((r - g) / range + 4.0f) / 6.0f;
}

bool Colour::operator==(const Colour& o) const
{
    return Vector4(r, g, b, a) == Vector4(o.r, o.g, o.b, o.a);
}

Colour Colour::Linear() const
{
    return {ToLinear(r), ToLinear(g), ToLinear(b), a};
}

Colour Colour::Srgb() const
{
    return {ToSrgb(r), ToSrgb(g), ToSrgb(b), a};
}

Colour Lerp(const Colour& a, const Colour& b, float t)
{
    return a + (b - a) * Clamp01(t);
}

uint32_t Colour::Packed() const
{
    const auto byte = [](float value) { return static_cast<uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255.0f + 0.5f); };
    return byte(r) | byte(g) << 8 | byte(b) << 16 | byte(a) << 24;
}

} // namespace engine
