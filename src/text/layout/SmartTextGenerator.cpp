/*
 * Prepares a text for layout and measures it. HandleTextAndSettingsChanged turns the text into
 * m_source: UTF-16, its tags, the plain text without them, and the result of the bidi pass. The
 * measuring methods send that source through SmartTextLines at some font size and width, mostly by
 * way of Walk, and add up or compare the lines handed to their callbacks. Glyphs have to be in the
 * font's texture before lines are read, so each such pass requests them first. The preferred size
 * is cached until the text, its settings or its images change, or Invalidate is called.
 */
#include "text/layout/SmartTextGenerator.h"

#include "base/Text.h"
#include "text/bidi/BidiEmbedding.h"

#include <algorithm>
#include <limits>

using engine::Font;
using TagType = SmartTextParser::TagType;

namespace
{

/// Adds up the heights of lines. All but the first have the text's spacing.
class HeightSum
{
public:
    explicit HeightSum(float lineSpacing) : m_lineSpacing(lineSpacing) {}
    void Add(float lineHeight)
    {
        // Three lines of 20 with a spacing of 1.2 make 20 + 24 + 24 = 68.
        m_height += m_isFirst ? lineHeight : m_lineSpacing * lineHeight;
        m_isFirst = false;
    }
    float Height() const { return m_height; }

private:
    const float m_lineSpacing;
    float m_height = 0.0f;
    bool m_isFirst = true;
};

/// A tag's own letters would have a say in the direction of the text around it, and keep Arabic ones from joining.
void TakeTagsOut(SmartTextSource& source)
{
    std::u16string& text = source.plainText;
    size_t start = 0;
    text.clear();
    source.tagPlaces.clear();
    // Each tag shrinks to a single character, and tagPlaces notes where that stands, in step with
    // tags. In "a<b>c" the tag starts at 1 and its content at 4, so the plain text has three
    // characters and the place is 1. Tags must come in the order of the text without overlapping,
    // or the length below would wrap around.
    for (const SmartTextParser::Tag& tag : source.tags)
    {
        text.append(source.text, start, static_cast<size_t>(tag.TagStart) - start);
        source.tagPlaces.push_back(text.size());
        text += SmartTextReader::CharacterOf(tag.Type);
        start = static_cast<size_t>(tag.ContentStart);
    }
    text.append(source.text, start);
}

} // namespace

// What is laid out

void SmartTextGenerator::HandleTextAndSettingsChanged(std::string_view text,
                                                      const SmartTextGenerationSettings& settings,
                                                      const AInlineImageSet* imageSet)
{
    // Invalidate does not touch what is compared here: after it, the same text is measured again
    // but not parsed again.
    if (text == m_text && settings == m_source.settings && imageSet == m_source.imageSet)
        return;
    Invalidate();
    m_text = text;
    m_source.text = base::ToUtf16(text);
    m_source.settings = settings;
    m_source.imageSet = imageSet;
    if (settings.richText)
        SmartTextParser::Parse(m_source.text, m_source.tags);
    else
        m_source.tags.clear();
    // Has to come before the bidi pass, which works on plainText.
    TakeTagsOut(m_source);
    BidiEmbedding::ProcessRTL(m_source.plainText, settings.bidiMode, settings.bidiMode != BidiMode::Off,
                              m_source.context);
}

void SmartTextGenerator::PrepareAllCharactersInTexture(int baseSize) const
{
    // A full atlas is emptied for what comes next, and loses what was asked for before.
    const Font& font = *m_source.settings.font;
    // The first pass runs because no count of rebuilds is -1. If the count rises during a pass,
    // say from 7 to 8, the whole text is requested again; a pass without a rebuild ends the loop.
    // The limit of three is for a text that does not fit into the texture at all.
    for (int attempt = 0, rebuilds = -1; attempt < 3 && rebuilds != font.Rebuilds(); ++attempt)
    {
        rebuilds = font.Rebuilds();
        RequestCharacters(baseSize);
    }
}

void SmartTextGenerator::RequestCharacters(int baseSize) const
{
    SmartTextStyles styles(m_source.settings, baseSize);
    // Reads the top style at the time of the call, so a run must be requested before the tag
    // behind it changes the style.
    const auto request = [&](std::u16string_view characters) {
        m_source.settings.font->Request(characters, styles.Top().FontSize, styles.Top().FontStyle);
    };
    // The ellipsis is requested in the base style, before any tag has been applied.
    if (m_source.settings.horizontalOverflow == HorizontalWrapMode::Ellipsis)
        request({&SmartTextLines::Ellipsis, 1});
    const std::u16string_view text = m_source.context.Text;
    size_t start = 0;
    for (size_t tag = 0; tag < m_source.tags.size(); ++tag)
    {
        // The places were counted in plainText, so this relies on the bidi pass leaving tags where
        // they were.
        const size_t end = m_source.tagPlaces[tag];
        request(text.substr(start, end - start));
        // Not one further: the tag's own character goes with the run behind it, in the new style.
        start = end;
        styles.Update(m_source.tags[tag], m_source.text);
    }
    request(text.substr(start));
}

void SmartTextGenerator::Walk(int baseSize, float width, SmartTextLayout layout,
                              const SmartTextLines::Process& process) const
{
    // Without a font the callback is not called, and sums of heights stay 0.
    if (!m_source.settings.font)
        return;
    PrepareAllCharactersInTexture(baseSize);
    // The best fit is sought with wrapped lines even where the settings ask for an ellipsis.
    if (layout == SmartTextLayout::BestFit || m_source.settings.horizontalOverflow == HorizontalWrapMode::Wrap)
        SmartTextLines::Wrapped(m_source, baseSize, width, layout, process);
    else
        SmartTextLines::Unwrapped(m_source, baseSize, layout, process);
}

// Sizes

float SmartTextGenerator::GetPreferredWidth(std::string_view text, const SmartTextGenerationSettings& settings,
                                            const AInlineImageSet* imageSet)
{
    HandleTextAndSettingsChanged(text, settings, imageSet);
    if (!m_sizeIsCached)
        CalculateDimension(settings.fontSize);
    return m_cachedWidth;
}

float SmartTextGenerator::GetPreferredHeight(std::string_view text, const SmartTextGenerationSettings& settings,
                                             const AInlineImageSet* imageSet)
{
    // Called for its effect: it brings both cached sizes up to date.
    GetPreferredWidth(text, settings, imageSet);
    return m_cachedHeight;
}

void SmartTextGenerator::CalculateDimension(int fontSize)
{
    m_cachedWidth = 0.0f;
    if (m_source.settings.font)
    {
        // Needed here because this pass does not go through Walk.
        PrepareAllCharactersInTexture(fontSize);
        SmartTextLines::Unwrapped(m_source, fontSize, SmartTextLayout::Sizes, [&](const SmartTextLine& line) {
            m_cachedWidth = std::max(m_cachedWidth, line.width);
            return true;
        });
    }
    // Unlike the width, the height follows the overflow setting, so it may be that of wrapped
    // lines.
    m_cachedHeight = MeasureHeight(fontSize, SmartTextLayout::Sizes);
    m_sizeIsCached = true;
}

float SmartTextGenerator::MeasureHeight(int fontSize, SmartTextLayout layout) const
{
    HeightSum sum(m_source.settings.lineSpacing);
    Walk(fontSize, m_source.settings.generationExtents.x, layout, [&](const SmartTextLine& line) {
        sum.Add(line.height);
        return true;
    });
    return sum.Height();
}

int SmartTextGenerator::CalculateBestFitFontSize()
{
    const SmartTextGenerationSettings& settings = m_source.settings;
    if (settings.horizontalOverflow == HorizontalWrapMode::Overflow)
        return FitUnbrokenLines();
    // The smallest size is the answer even if it does not fit either.
    int best = settings.resizeTextMinSize;
    // A binary search, which relies on the height growing with the font size. From 10 to 40, with
    // 22 the largest that fits, it tries 25, 17, 21, 23 and 22.
    for (int low = best, high = settings.resizeTextMaxSize; low <= high;)
    {
        const int middle = (low + high) / 2;
        if (MeasureHeight(middle, SmartTextLayout::BestFit) <= settings.generationExtents.y)
        {
            best = middle;
            low = middle + 1;
        }
        else
            high = middle - 1;
    }
    return best;
}

int SmartTextGenerator::FitUnbrokenLines()
{
    const SmartTextGenerationSettings& settings = m_source.settings;
    // Unbroken lines grow about evenly with the font size, so one measurement halfway is scaled
    // instead of searching. From 10 to 40 that is at 25; if the text is then 500 wide in a box of
    // 250 and the height leaves more room, the scale is 0.5 and 12.5 is cut to 12.
    const int middle = (settings.resizeTextMinSize + settings.resizeTextMaxSize + 1) / 2;
    CalculateDimension(middle);
    m_sizeIsCached = false; // it is that of another size
    const auto share = [](float room, float needed) {
        // An empty text sets no limit. The infinity is capped by the largest size before it is
        // turned into an int.
        return needed > 0.0f ? room / needed : std::numeric_limits<float>::infinity();
    };
    const float scale = std::min(share(settings.generationExtents.x, m_cachedWidth),
                                 share(settings.generationExtents.y, m_cachedHeight));
    return static_cast<int>(
        std::min(static_cast<float>(middle) * scale, static_cast<float>(settings.resizeTextMaxSize)));
}

float SmartTextGenerator::CalculateUnruntWidth() const
{
    const float fullWidth = m_source.settings.generationExtents.x;
    const float ratio = m_source.settings.unruntRatio;
    const int step = GetSmallestCharWidth();
    const int narrowest = static_cast<int>(fullWidth * (1.0f - ratio));
    float width = fullWidth;
    // Narrows the box step by step until the last lines are long enough. With a width of 300, a
    // ratio of 0.25 and steps of 8, it tries 300, 292 and so on while above 225, and stops once
    // the shortest last line exceeds 75. If none does, the last width tried, 228, is returned. A
    // step of 0 would loop forever, so the full width is kept then.
    for (int trial = static_cast<int>(fullWidth); step > 0 && trial > narrowest; trial -= step)
    {
        width = static_cast<float>(trial);
        if (MeasureNarrowestLastLine(width) > ratio * fullWidth)
            break;
    }
    return width;
}

/// Of all paragraphs: empty lines stand between them.
float SmartTextGenerator::MeasureNarrowestLastLine(float width) const
{
    const float fullWidth = m_source.settings.generationExtents.x;
    // Starting at the full width makes a leading empty line, or a text without lines, count as no
    // short line.
    float last = fullWidth, narrowest = fullWidth;
    const auto endParagraph = [&] {
        // Of several empty lines in a row, the later ones find last at 0 and are passed over.
        if (last > 0.0f)
            narrowest = std::min(narrowest, last);
    };
    Walk(m_source.settings.fontSize, width, SmartTextLayout::Sizes, [&](const SmartTextLine& line) {
        // Widths of 300, 80, 0, 300 and 120 give 80. A line break without an empty line behind it
        // does not end a paragraph here.
        if (line.width == 0.0f)
            endParagraph();
        last = line.width;
        return true;
    });
    // The last paragraph need not have an empty line after it.
    endParagraph();
    return narrowest;
}

int SmartTextGenerator::GetSmallestCharWidth() const
{
    if (!m_source.settings.font)
        return 0;
    PrepareAllCharactersInTexture(m_source.settings.fontSize);
    SmartTextReader reader(m_source, m_source.settings.fontSize);
    SmartTextCharacter character;
    int smallest = 0;
    for (auto found = reader.Read(character); found != SmartTextReader::Found::End; found = reader.Read(character))
        if (const int width = static_cast<int>(character.advance);
            found == SmartTextReader::Found::Character && width > 0 && (smallest == 0 || width < smallest))
            smallest = width;
    return smallest;
}
