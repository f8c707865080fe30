#pragma once

#include "base/Enum.h"
#include "engine/controls/Font.h"
#include "engine/controls/Layout.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Vector.h"
#include "text/BidiMode.h"

/// What happens to a line that is longer than its box.
enum class HorizontalWrapMode : uint8_t
{
    Wrap,     // goes on in the next line
    Overflow, // leaves the box
    Clip,     // ends where the box does
    Ellipsis, // ends with "…"
};
ENUM_NAMES(HorizontalWrapMode, Wrap, Overflow, Clip, Ellipsis)

/// What happens to lines below the box.
enum class VerticalWrapMode : uint8_t
{
    Truncate,
    Overflow,
};
ENUM_NAMES(VerticalWrapMode, Truncate, Overflow)

/// All that decides where the letters of a text go. Lengths are in pixels.
struct SmartTextGenerationSettings
{
    engine::Font* font = nullptr;
    engine::Vector2 pivot;             // of the box, as a share of it; letters are placed around it
    engine::Vector2 generationExtents; // the box
    HorizontalWrapMode horizontalOverflow = HorizontalWrapMode::Wrap;
    VerticalWrapMode verticalOverflow = VerticalWrapMode::Truncate;
    bool resizeTextForBestFit = false; // the largest size that fits, between these two
    int resizeTextMinSize = 0;
    int resizeTextMaxSize = 0;
    engine::TextAnchor textAnchor = engine::TextAnchor::UpperLeft;
    engine::FontStyle fontStyle = engine::FontStyle::Normal;
    bool richText = false;         // whether there may be tags
    float lineSpacing = 1.0f;      // of the font's own
    float characterSpacing = 0.0f; // added to each letter, as a share of its size
    int fontSize = 0;
    engine::Colour color;
    bool alignByGeometry = false; // by the ink of the outer letters, not by their room
    BidiMode bidiMode = BidiMode::Off;
    bool unruntWordFit = false; // lines become shorter until the last one has at least this share of the width
    float unruntRatio = 0.0f;

    bool operator==(const SmartTextGenerationSettings& other) const = default;
};
