#include "engine/controls/TextLabel.h"

#include "base/Text.h"
#include "engine/controls/Canvas.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

void TextLabel::Describe(TypeBuilder<TextLabel>& type)
{
    type.Field("text", &TextLabel::m_text)
        .Field("font", &TextLabel::m_font)
        .Field("fontSize", &TextLabel::m_fontSize)
        .Field("style", &TextLabel::m_style)
        .Field("alignment", &TextLabel::m_alignment)
        .Field("wrap", &TextLabel::m_wrap)
        .Field("lineSpacing", &TextLabel::m_lineSpacing)
        .Field("shrink", &TextLabel::m_shrink)
        .Method("set_text", &TextLabel::SetText);
}

void TextLabel::OnEnable()
{
    Font::OnRebuilt().Remove(this, &TextLabel::FontRebuilt);
    Font::OnRebuilt().Add(this, &TextLabel::FontRebuilt);
    Graphic::OnEnable();
}

void TextLabel::FontRebuilt(engine::Font* font)
{
    if (m_font == font && ActiveAndEnabled())
        MarkGeometry();
}

void TextLabel::SetText(std::string text)
{
    if (text == m_text)
        return;
    m_text = std::move(text);
    MarkAll();
}

void TextLabel::SetFont(engine::Font* font)
{
    m_font = font;
    MarkAll();
}

void TextLabel::SetFontSize(int size)
{
    if (m_fontSize == size)
        return;
    m_fontSize = size;
    MarkAll();
}

int TextLabel::PixelSize(float size) const
{
    // Drawn at the size that it has on the screen, so it is sharp at every scale.
    const engine::Canvas* canvas = GetCanvas();
    const float scale = canvas && canvas->Root().Place() != CanvasPlace::World ? canvas->ScaleFactor() : 1.0f;
    return std::max(1, static_cast<int>(std::lround(size * scale)));
}

float TextLabel::LineHeight(float size) const
{
    return size * m_lineSpacing;
}

float TextLabel::WidthOf(std::u16string_view text, float size) const
{
    if (!m_font)
        return 0.0f;
    const int pixels = PixelSize(size);
    m_font->Request(text, pixels, m_style);
    float width = 0.0f;
    for (const char16_t character : text)
        if (const Font::Glyph* glyph = m_font->Find(character, pixels, m_style))
            width += glyph->advance;
    return width * size / static_cast<float>(pixels);
}

std::vector<TextLabel::Line> TextLabel::BreakLines(float size, float width) const
{
    std::vector<Line> lines;
    const std::u16string text = base::ToUtf16(m_text);
    for (size_t start = 0; start <= text.size();)
    {
        const size_t end = std::min(text.find(u'\n', start), text.size());
        const auto add = [&](size_t lineEnd) {
            std::u16string line = text.substr(start, lineEnd - start);
            const float lineWidth = WidthOf(line, size);
            lines.push_back({std::move(line), lineWidth});
            start = lineEnd + 1; // the blank or line break at the end takes no room
        };
        size_t blank = start; // the last one where the line may end
        for (size_t word = start; m_wrap && word < end;)
        {
            const size_t wordEnd = std::min(text.find(u' ', word), end);
            if (blank > start &&
                WidthOf(std::u16string_view(text).substr(start, wordEnd - start), size) > width + 0.01f)
                add(blank);
            blank = wordEnd;
            word = wordEnd + 1;
        }
        add(end);
    }
    return lines;
}

LayoutSize TextLabel::GetLayoutSize(Axis axis) const
{
    if (axis == Axis::Horizontal)
        return {-1, std::ceil(WidthUnbroken()), -1};
    const float size = FittingSize(Rect().GetRect());
    return {-1, static_cast<float>(BreakLines(size, Rect().Size().x).size()) * LineHeight(size), -1};
}

float TextLabel::WidthUnbroken() const
{
    float width = 0.0f;
    for (const Line& line : BreakLines(static_cast<float>(m_fontSize), 1e9f))
        width = std::max(width, line.width);
    return width;
}

float TextLabel::FittingSize(const engine::Rect& place) const
{
    const auto size = static_cast<float>(m_fontSize);
    if (m_shrink >= 1.0f)
        return size;
    const float widest = WidthUnbroken();
    return size * std::clamp(widest > 0.0f ? place.width / widest : 1.0f, m_shrink, 1.0f);
}

Vector2 TextLabel::LineStart(const engine::Rect& place, const Line& line, size_t index, size_t lineCount,
                             float size) const
{
    const Vector2 share = ShareOf(m_alignment);
    const float height = LineHeight(size);
    const float top = place.MaxY() - (place.height - height * static_cast<float>(lineCount)) * share.y;
    // Letters stand in the middle of their line.
    const float baseLine = top - height * static_cast<float>(index) - height / 2 - size * 0.355f;
    return {place.x + (place.width - line.width) * share.x, baseLine};
}

void TextLabel::Build(ControlMesh& mesh)
{
    if (!m_font || m_text.empty())
        return;
    const engine::Rect place = Rect().GetRect();
    const float size = FittingSize(place);
    const int pixels = PixelSize(size);
    const float scale = size / static_cast<float>(pixels);
    const std::vector<Line> lines = BreakLines(size, place.width);
    constexpr size_t cornersInPart = 60000; // a part counts them in 16 bits
    ControlMesh::Part* part = &mesh.Add(&m_font->Atlas());
    for (size_t i = 0; i < lines.size(); ++i)
    {
        Vector2 pen = LineStart(place, lines[i], i, lines.size(), size);
        for (const char16_t character : lines[i].text)
        {
            const Font::Glyph* glyph = m_font->Find(character, pixels, m_style);
            if (!glyph)
                continue;
            if (part->corners.size() >= cornersInPart)
                part = &mesh.Add(&m_font->Atlas());
            if (glyph->box.width > 0.0f)
                part->AddQuad({pen.x + glyph->box.x * scale, pen.y + glyph->box.y * scale, glyph->box.width * scale,
                               glyph->box.height * scale},
                              glyph->texture, VertexColour());
            pen.x += glyph->advance * scale;
        }
    }
}

Vector2 TextLabel::PenAt(size_t character) const
{
    const engine::Rect place = Rect().GetRect();
    const float size = FittingSize(place);
    const std::vector<Line> lines = BreakLines(size, place.width);
    for (size_t i = 0; i < lines.size(); ++i)
    {
        if (character <= lines[i].text.size() || i + 1 == lines.size())
            return LineStart(place, lines[i], i, lines.size(), size) +
                   Vector2(WidthOf(std::u16string_view(lines[i].text).substr(0, character), size), 0.0f);
        character -= lines[i].text.size() + 1;
    }
    return {};
}

} // namespace engine
