#include "engine/controls/TextLabel.h"

#include "base/Text.h"
#include "engine/controls/Canvas.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

ENUM_NAMES(FontStyle, Normal, Bold)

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

void TextLabel::SetAlignment(TextAnchor alignment)
{
    m_alignment = alignment;
    MarkGeometry();
}

int TextLabel::PixelSize(float size) const
{
    // Drawn at the size that it has on the screen, so it is sharp at every scale.
    const engine::Canvas* canvas = GetCanvas();
    const float scale = canvas && canvas->Place() != CanvasPlace::World ? canvas->ScaleFactor() : 1.0f;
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
        std::u16string line;
        for (size_t word = start; word < end;)
        {
            const size_t blank = std::min(text.find(u' ', word), end);
            const std::u16string longer = line + (line.empty() ? u"" : u" ") + text.substr(word, blank - word);
            if (m_wrap && !line.empty() && WidthOf(longer, size) > width + 0.01f)
            {
                lines.push_back({line, WidthOf(line, size)});
                line = text.substr(word, blank - word);
            }
            else
                line = longer;
            word = blank + 1;
        }
        lines.push_back({line, WidthOf(line, size)});
        start = end + 1;
    }
    return lines;
}

LayoutSize TextLabel::GetLayoutSize(Axis axis) const
{
    const auto size = static_cast<float>(m_fontSize);
    if (axis == Axis::Vertical)
        return {-1, static_cast<float>(BreakLines(size, Rect().Size().x).size()) * LineHeight(size), -1};
    float width = 0.0f;
    for (const Line& line : BreakLines(size, 1e9f))
        width = std::max(width, line.width);
    return {-1, std::ceil(width), -1};
}

float TextLabel::FittingSize(const engine::Rect& place) const
{
    const auto size = static_cast<float>(m_fontSize);
    if (m_shrink >= 1.0f)
        return size;
    float widest = 0.0f;
    for (const Line& line : BreakLines(size, 1e9f))
        widest = std::max(widest, line.width);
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
    ControlMesh::Part& part = mesh.Add(&m_font->Atlas());
    for (size_t i = 0; i < lines.size(); ++i)
    {
        Vector2 pen = LineStart(place, lines[i], i, lines.size(), size);
        for (const char16_t character : lines[i].text)
        {
            const Font::Glyph* glyph = m_font->Find(character, pixels, m_style);
            if (!glyph)
                continue;
            if (glyph->box.width > 0.0f)
                part.AddQuad({pen.x + glyph->box.x * scale, pen.y + glyph->box.y * scale, glyph->box.width * scale,
                              glyph->box.height * scale},
                             glyph->texture, VertexColour());
            pen.x += glyph->advance * scale;
        }
    }
}

Vector2 TextLabel::PenAt(size_t character) const
{
    const engine::Rect place = Rect().GetRect();
    const auto size = static_cast<float>(m_fontSize);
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
