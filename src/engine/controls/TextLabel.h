#pragma once

#include "engine/controls/Font.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Layout.h"

#include <string>

namespace engine
{

/// Plain text in one typeface, size and colour.
class TextLabel : public Graphic, public LayoutSource
{
    ENGINE_TYPE(TextLabel, Graphic)

public:
    const std::string& GetText() const { return m_text; }
    void SetText(std::string text);
    void SetFont(engine::Font* font);
    void SetFontSize(int size);

    LayoutSize GetLayoutSize(Axis axis) const override;
    /// Where the pen stands before a character (a UTF-16 code unit) of the text, in the control's space.
    Vector2 PenAt(size_t character) const;

protected:
    void OnEnable() override;
    void Build(ControlMesh& mesh) override;

private:
    struct Line
    {
        std::u16string text;
        float width = 0.0f;
    };
    std::vector<Line> BreakLines(float size, float width) const;
    float WidthUnbroken() const; // at the wished size
    float WidthOf(std::u16string_view text, float size) const;
    float LineHeight(float size) const;
    /// The size that fits, between the wished one and its smallest share.
    float FittingSize(const engine::Rect& place) const;
    Vector2 LineStart(const engine::Rect& place, const Line& line, size_t index, size_t lineCount, float size) const;
    void FontRebuilt(engine::Font* font);
    int PixelSize(float size) const;

    std::string m_text;
    Ref<engine::Font> m_font;
    int m_fontSize = 24;
    FontStyle m_style = FontStyle::Normal;
    TextAnchor m_alignment = TextAnchor::UpperLeft;
    bool m_wrap = true;
    float m_lineSpacing = 1.15f; // of the font size
    float m_shrink = 1.0f;       // long texts become smaller down to this share before they wrap
};

} // namespace engine
