/*
 * Turns a text into the corners of its letters and the places of its pictures, in coordinates
 * around the pivot of the box with y going up. Populate does this once and keeps the result: it
 * settles size and width, puts the pen on the first baseline and has Walk hand each line to
 * PlaceLine. Lines are laid out from the top down, because their total height is known only at the
 * end; AlignVertically then moves all that was added.
 */
#include "text/bidi/BidiLineReordering.h"
#include "text/layout/SmartTextGenerator.h"

#include <cmath>

using engine::Rect;
using engine::Vector2;

namespace
{

/// Where a picture lies when the pen stands at the origin.
Rect PlaceOf(const SmartTextCharacter& image)
{
    // A size of 20 by 20 with a pivot of (0, 0.25) gives a lower edge of -5, so the picture
    // reaches 5 below the baseline.
    const Vector2 size = image.image->GetSpriteSize(static_cast<float>(image.fontSize));
    const Vector2 pivot = image.image->Pivot;
    return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y};
}

/// From the pen to the edges of what is seen.
Rect InkOf(const SmartTextCharacter& character)
{
    return character.image ? PlaceOf(character) : character.glyph ? character.glyph->box : Rect();
}

} // namespace

void SmartTextGenerator::Populate(std::string_view text, const SmartTextGenerationSettings& settings,
                                  const AInlineImageSet* imageSet)
{
    HandleTextAndSettingsChanged(text, settings, imageSet);
    if (m_geometryIsCached)
        return;
    m_geometryIsCached = true;
    m_verts.clear();
    m_images.clear();
    m_charCount = m_lineCount = 0;
    m_totalHeight = 0.0f;
    if (!settings.font)
        return;

    float width = settings.generationExtents.x;
    int fontSize = settings.fontSize;
    // Best fit goes before the unrunt width: with both set, only the size is searched for and
    // lines keep the full box.
    if (settings.resizeTextForBestFit)
        fontSize = CalculateBestFitFontSize();
    else if (settings.unruntWordFit && settings.horizontalOverflow == HorizontalWrapMode::Wrap)
        width = CalculateUnruntWidth();
    // A box 100 high with pivot 0.5 has its top at 50; an ascent of 20 puts the first baseline at
    // 30.
    m_penY = settings.generationExtents.y * (1.0f - settings.pivot.y) - settings.font->Ascent(fontSize);
    Walk(fontSize, width, SmartTextLayout::Drawing, [this](const SmartTextLine& line) { return PlaceLine(line); });
    AlignVertically();
}

bool SmartTextGenerator::PlaceLine(const SmartTextLine& line)
{
    const SmartTextGenerationSettings& settings = m_source.settings;
    const float height = settings.lineSpacing * line.height;
    if (settings.verticalOverflow == VerticalWrapMode::Truncate &&
        settings.generationExtents.y < m_totalHeight + height)
        return false;
    // The pen already stands on the first baseline, so spacing counts from the second line on: two
    // lines of 20 with a spacing of 1.5 make 20 + 30 = 50.
    m_totalHeight += m_lineCount == 0 ? line.height : height;
    m_penY -= m_lineCount == 0 ? 0.0f : height;
    ++m_lineCount;
    if (!line.characters.empty())
        DrawLine(line, {PenStart(line), std::round(m_penY)}); // letters are sharp on whole pixels
    return true;
}

float SmartTextGenerator::PenStart(const SmartTextLine& line) const
{
    const SmartTextGenerationSettings& settings = m_source.settings;
    const float boxWidth = settings.generationExtents.x;
    const float boxStart = -settings.pivot.x * boxWidth;
    const float share = ShareOf(settings.textAnchor).x;
    if (!settings.alignByGeometry)
        return std::floor(boxStart + (boxWidth - line.width) * share);
    // Room without ink at both ends is left out. Take a line of 80 with 2 before its ink and 3
    // behind, a box of 200, pivot 0.5 and share 0.5: the ink of 75 starts at floor(-37.5) = -38,
    // so the pen starts at -40.
    const float left = InkOf(line.characters.front()).x;
    const float behind = line.characters.back().advance - InkOf(line.characters.back()).MaxX();
    return std::floor(boxStart + (boxWidth - (line.width - left - behind)) * share) - left;
}

void SmartTextGenerator::DrawLine(const SmartTextLine& line, Vector2 pen)
{
    static std::vector<int32_t> positions, displayOrder;
    positions.clear();
    for (const SmartTextCharacter& character : line.characters)
        positions.push_back(character.position);
    BidiLineReordering::ResolveDisplayOrder(m_source.context, positions,
                                            m_source.context.GetParagraphLevel(positions.front()), displayOrder);
    // The pen follows the display order, while the number of a character comes from its index in
    // reading order, counted on from the lines before.
    for (const int32_t index : displayOrder)
    {
        const SmartTextCharacter& character = line.characters[static_cast<size_t>(index)];
        if (character.image)
            DrawImage(character, pen, m_charCount + index);
        else if (character.glyph && character.glyph->box.width > 0.0f)
            DrawLetter(character, pen, m_charCount + index);
        pen.x += character.advance;
    }
    m_charCount += static_cast<int>(line.characters.size());
}

void SmartTextGenerator::DrawLetter(const SmartTextCharacter& letter, Vector2 pen, int number)
{
    const Rect& box = letter.glyph->box;
    const Rect& texture = letter.glyph->texture;
    const auto add = [&](float x, float y, float u, float v) {
        m_verts.push_back({{pen.x + x, pen.y + y, 0}, letter.colour, {u, v}, {static_cast<float>(number), 0, 0}});
    };
    add(box.x, box.y, texture.x, texture.y);
    add(box.x, box.MaxY(), texture.x, texture.MaxY());
    add(box.MaxX(), box.MaxY(), texture.MaxX(), texture.MaxY());
    add(box.MaxX(), box.y, texture.MaxX(), texture.y);
}

void SmartTextGenerator::DrawImage(const SmartTextCharacter& image, Vector2 pen, int number)
{
    Rect place = PlaceOf(image);
    place.x += pen.x;
    place.y += pen.y;
    constexpr uint32_t white = 0xffffffff;
    m_images.push_back({image.image->Image, place, number, image.image->InheritColour ? image.colour : white});
}

void SmartTextGenerator::AlignVertically()
{
    const float share = ShareOf(m_source.settings.textAnchor).y;
    if (share == 0.0f)
        return;
    // With a box of 100, a text of 50 and a share of 1, all goes down by 50. A text higher than
    // its box gives a negative shift and goes up.
    const float shift = std::floor(share * (m_source.settings.generationExtents.y - m_totalHeight));
    for (engine::CanvasVertex& corner : m_verts)
        corner.position.y -= shift;
    for (ImageRect& image : m_images)
        image.place.y -= shift;
}
