/*
 * Walks through the drawn text and the list of tags side by side and gives back one finding per
 * call of Read. A tag is due when `m_next` reaches its place, and it changes the styles before the
 * character there is measured. Letters come from the drawn text, while attributes are read from
 * the source text, where the tags still stand.
 */
#include "text/layout/SmartTextReader.h"

#include "base/Text.h"
#include "text/bidi/UnicodeData.h"

#include <cmath>

using TagType = SmartTextParser::TagType;

SmartTextReader::SmartTextReader(const SmartTextSource& source, int baseSize)
    : m_source(source), m_styles(source.settings, baseSize)
{}

bool SmartTextReader::IsAtTag() const
{
    // Places are compared for equality, so they must ascend and no step may jump over one; the
    // tags behind it would never be reached.
    return m_nextTag < m_source.tagPlaces.size() && m_source.tagPlaces[m_nextTag] == m_next;
}

SmartTextReader::Found SmartTextReader::Read(SmartTextCharacter& character)
{
    const std::u16string& text = m_source.context.Text;
    // Comes before the test for the end, so that tags placed behind the last character are still
    // passed.
    if (IsAtTag())
        return ReadTag(character);
    if (m_next >= text.size())
        return Found::End;
    return MeasureLetter(text[m_next++], character);
}

std::u16string_view SmartTextReader::CharacterOf(TagType tag)
{
    switch (tag)
    {
    case TagType::Image:
        // Must be a single unit, since ReadTag steps over exactly one for a picture.
        return u"\ufffc";
    case TagType::LessThan:
        return u"<";
    case TagType::GreaterThan:
        return u">";
    case TagType::ZeroWidthSpace:
        return u"\u200b";
    case TagType::NonBreakingSpace:
        return u"\u00a0";
    default:
        return {};
    }
}

const SmartTextParser::Tag& SmartTextReader::PassTag()
{
    const SmartTextParser::Tag& tag = m_source.tags[m_nextTag++];
    m_styles.Update(tag, m_source.text);
    return tag;
}

SmartTextReader::Found SmartTextReader::ReadTag(SmartTextCharacter& character)
{
    const SmartTextParser::Tag& tag = PassTag();
    // The other tags leave `m_next` alone: a sign such as "<" stands in the drawn text and is
    // measured as a letter by a later call.
    if (tag.Type != TagType::Image)
        return Found::Nothing;
    ++m_next; // behind the character that keeps its place
    return MeasureImage(tag, character);
}

bool SmartTextReader::SkipLine()
{
    const std::u16string& text = m_source.context.Text;
    while (m_next < text.size())
        if (IsAtTag())
            PassTag();
        else if (text[m_next++] == u'\n')
            return true;
    return false;
}

SmartTextReader::Found SmartTextReader::MeasureLetter(char16_t unit, SmartTextCharacter& character)
{
    if (unit == u'\n')
        return Found::LineEnd;
    // These take no room and are not drawn. Skipping the carriage return also makes "\r\n" a
    // single line end.
    if (unit == u'\r' || unit == UnicodeData::ZWJ || unit == UnicodeData::ZWNJ || unit == UnicodeData::NonChar)
        return Found::Nothing;
    const SmartTextStyle& style = m_styles.Top();
    const engine::Font::Glyph* glyph = m_source.settings.font->Find(unit, style.FontSize, style.FontStyle);
    if (!glyph && !MayBreakAt(unit)) // few fonts have a blank without width, but lines break there all the same
        return Found::Nothing;
    // Read has already stepped on, hence the position one back. A glyph of 9 with a spacing of 2
    // takes 11; a break without a glyph takes nothing, not even the spacing.
    character = {.glyph = glyph,
                 .unit = unit,
                 .position = static_cast<int32_t>(m_next) - 1,
                 .advance = glyph ? glyph->advance + static_cast<float>(style.CharacterSpacing) : 0.0f,
                 .fontSize = style.FontSize,
                 .colour = style.Color.Packed()};
    return Found::Character;
}

SmartTextReader::Found SmartTextReader::MeasureImage(const SmartTextParser::Tag& tag, SmartTextCharacter& character)
{
    const std::u16string_view key = SmartTextParser::GetAttributeValue(m_source.text, tag.AttributeStart);
    const InlineImageInfo* image = m_source.imageSet ? m_source.imageSet->GetByKey(base::ToUtf8(key)) : nullptr;
    if (!image || !image->Image)
        return Found::Nothing;
    const SmartTextStyle& style = m_styles.Top();
    // Pictures take whole pixels: a width of 17.8 becomes 17, and with a spacing of 2 the advance
    // is 19.
    const float width = std::trunc(image->GetSpriteWidth(static_cast<float>(style.FontSize)));
    // The unit stays 0, so MayBreakAt does not take a picture for a blank.
    character = {.image = image,
                 .position = static_cast<int32_t>(m_next) - 1,
                 .advance = width + static_cast<float>(style.CharacterSpacing),
                 .fontSize = style.FontSize,
                 .colour = style.Color.Packed()};
    return Found::Character;
}
