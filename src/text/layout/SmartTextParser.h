#pragma once

#include "base/Enum.h"

#include <string>
#include <string_view>
#include <vector>

/// Finds the tags in a text:
///
///     <b>bold</b>  <i>slanted</i>  <s=1.5>larger</s>  <c=#ffb347>coloured</c>  <cs=Warning>in a style of its own</cs>
///     <img=coin/> a picture  <lt/> <gt/> the signs themselves  <zwsp/> a place to break a line  <nbsp/> none
///
/// Names may be written in any case. Tags that are not nested properly make the whole text a plain one, so that the
/// mistake shows. Positions count UTF-16 code units.
class SmartTextParser
{
public:
    enum class TagType : int32_t
    {
        Bold,
        Italic,
        Scale,
        Color,
        Image,
        CustomStyle,
        LessThan,
        GreaterThan,
        ZeroWidthSpace,
        NonBreakingSpace,
    };
    ENUM_NAMES_IN_CLASS(TagType, Bold, Italic, Scale, Color, Image, CustomStyle, LessThan, GreaterThan, ZeroWidthSpace,
                        NonBreakingSpace)

    enum class TagMode : int32_t
    {
        Opening,
        Closing,
        SelfClosing,
    };
    ENUM_NAMES_IN_CLASS(TagMode, Opening, Closing, SelfClosing)

    struct Tag
    {
        TagType Type;
        TagMode Mode;
        int32_t TagStart;       // of its "<"
        int32_t AttributeStart; // behind the name: the "=", if it has one
        int32_t ContentStart;   // behind its ">"

        std::string ToString() const;
    };

    /// Replaces what the list held.
    static void Parse(std::u16string_view text, std::vector<Tag>& tags);
    /// What follows the "=" at this place, up to a blank, "/" or ">"; empty when there is no "=".
    static std::u16string_view GetAttributeValue(std::u16string_view text, int32_t index);
};
