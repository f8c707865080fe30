#pragma once

#include "text/InlineImageSet.h"
#include "text/bidi/BidiContext.h"
#include "text/layout/SmartTextStyles.h"

#include <string>
#include <vector>

/// A text, and all that its layout depends on.
struct SmartTextSource
{
    std::u16string text;
    SmartTextGenerationSettings settings;
    const AInlineImageSet* imageSet = nullptr;
    std::vector<SmartTextParser::Tag> tags; // of the text
    std::u16string plainText;               // without them
    std::vector<size_t> tagPlaces;          // where each takes effect in that
    BidiContext context;                    // the plain text as it is drawn
};

/// A letter, or a picture between them, and the room that it takes in its line.
struct SmartTextCharacter
{
    const engine::Font::Glyph* glyph = nullptr; // none for a picture
    const InlineImageInfo* image = nullptr;
    char16_t unit = 0;
    int32_t position = 0; // in what is drawn
    float advance = 0.0f;
    int fontSize = 0;
    uint32_t colour = 0;
};

/// Goes through the characters of a text, and through the styles of its tags with them. The font must have the
/// characters ready.
class SmartTextReader
{
public:
    enum class Found
    {
        Character,
        LineEnd,
        Nothing, // a tag, a letter that the font lacks, an unknown picture
        End,
    };

    SmartTextReader(const SmartTextSource& source, int baseSize);

    /// Fills `character` when it finds one.
    Found Read(SmartTextCharacter& character);
    /// False when the text ends with this line. Tags that are passed still open and close their styles.
    bool SkipLine();
    /// Whether a line may end with this character, which is then not drawn.
    static constexpr bool MayBreakAt(char16_t unit) { return unit == u' ' || unit == u'\t' || unit == 0x200B; }
    /// What stands in place of a tag; empty for most.
    static std::u16string_view CharacterOf(SmartTextParser::TagType tag);
    /// Of letters as they come next.
    int FontSize() { return m_styles.Top().FontSize; }

private:
    bool IsAtTag() const;
    const SmartTextParser::Tag& PassTag();
    Found ReadTag(SmartTextCharacter& character);
    Found MeasureLetter(char16_t unit, SmartTextCharacter& character);
    Found MeasureImage(const SmartTextParser::Tag& tag, SmartTextCharacter& character);

    const SmartTextSource& m_source;
    SmartTextStyles m_styles;
    size_t m_next = 0; // character
    size_t m_nextTag = 0;
};
