#pragma once

#include "text/layout/SmartTextReader.h"

#include <functional>
#include <vector>

/// Characters that stand beside each other, in the order of reading.
struct SmartTextLine
{
    std::vector<SmartTextCharacter> characters;
    float width = 0.0f;
    float height = 0.0f;
};

enum class SmartTextLayout : uint8_t
{
    Sizes,   // lines may become longer than their box
    BestFit, // a word that has to be broken makes an endlessly high line
    Drawing,
};

/// Breaks a text into lines and hands them over one by one, the last one also when it is empty. `process` gives false
/// to end it there.
class SmartTextLines
{
public:
    using Process = std::function<bool(const SmartTextLine&)>;

    static constexpr char16_t Ellipsis = u'\u2026'; // must be in the font's atlas where lines may end with it

    /// Only where the text has line ends. When drawn, lines that are too long for the box may be cut.
    static void Unwrapped(const SmartTextSource& source, int baseSize, SmartTextLayout layout, const Process& process);
    /// No wider than this: at blanks, and where there are none within words.
    static void Wrapped(const SmartTextSource& source, int baseSize, float width, SmartTextLayout layout,
                        const Process& process);
};
