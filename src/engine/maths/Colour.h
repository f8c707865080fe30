#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine
{

/// Red, green, blue and opacity from 0 to 1, in sRGB as content writes them.
struct Colour
{
    float r = 1.0f;
    float g = 1.0f;
    float b = 1.0f;
    float a = 1.0f;

    constexpr Colour() = default;
    constexpr Colour(float r_, float g_, float b_, float a_ = 1.0f) : r(r_), g(g_), b(b_), a(a_) {}

    static constexpr Colour White() { return {1, 1, 1, 1}; }
    static constexpr Colour Black() { return {0, 0, 0, 1}; }
    static constexpr Colour Clear() { return {0, 0, 0, 0}; }
    static constexpr Colour FromBytes(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255)
    {
        return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
    }
    /// Eight bits for each, red in the lowest byte, as vertices hold it.
    uint32_t Packed() const;
    static Colour FromHsv(float hue, float saturation, float value);

    /// "#rgb", "#rrggbb", "#rrggbbaa" and the common names ("red", "white", …).
    static bool TryParseHtml(std::string_view text, Colour& result);
    std::string ToHtmlRgba() const; // "RRGGBBAA"
    void ToHsv(float& hue, float& saturation, float& value) const;

    constexpr Colour operator*(const Colour& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Colour operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr Colour operator+(const Colour& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Colour operator-(const Colour& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    bool operator==(const Colour& o) const;

    /// For lighting: sRGB to linear and back, opacity untouched.
    Colour Linear() const;
    Colour Srgb() const;
};

Colour Lerp(const Colour& a, const Colour& b, float t);

} // namespace engine
