#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Layout.h"
#include "text/BidiMode.h"
#include "text/layout/SmartTextGenerator.h"

#include <string>

/// How the letters of a text look and where they go.
struct FontData
{
    std::string m_GlobalFont;         // key in the global font list, which follows the language
    engine::Ref<engine::Font> m_Font; // where that has none
    int m_FontSize = 14;
    engine::FontStyle m_FontStyle = engine::FontStyle::Normal;
    bool m_BestFit = false; // the largest size between these two that fits
    int m_MinSize = 10;
    int m_MaxSize = 40;
    bool m_AlignByGeometry = false;
    engine::TextAnchor m_Alignment = engine::TextAnchor::UpperLeft;
    bool m_RichText = true;
    HorizontalWrapMode m_HorizontalOverflow = HorizontalWrapMode::Wrap;
    VerticalWrapMode m_VerticalOverflow = VerticalWrapMode::Truncate;
    float m_LineSpacing = 1.0f;
    float m_CharacterSpacing = 0.0f;
    bool m_UnruntWordFit = false;
    float m_UnruntRatio = 0.2f;
};

/// The text of every screen: with markup ("<b>", "<c=#ffb347>", "<img=coin/>"; see SmartTextParser), pictures between
/// the letters, fonts that follow the language, and lines that run from right to left where people read that way.
///
/// In content: { "type": "SmartText", "text": "Run", "globalFont": "Main", "fontSize": 32, "style": "Bold" }. For a
/// text in the player's language put a `LocaliseText` beside it.
class SmartText : public engine::Graphic, public engine::LayoutSource
{
    ENGINE_TYPE(SmartText, engine::Graphic)

public:
    /// Which direction this text takes.
    enum class BidiSetting : uint8_t
    {
        Off = 0,
        UseGlobalFlag = 2, // that of the player's language
        DetectFromText = 3,
        LeftToRight = 4,
        RightToLeft = 5,
    };
    ENUM_NAMES_IN_CLASS(BidiSetting, Off, UseGlobalFlag, DetectFromText, LeftToRight, RightToLeft)

    const std::string& GetText() const { return m_text; }
    void SetText(std::string text);

    const std::string& GlobalFont() const { return m_fontData.m_GlobalFont; }
    void SetGlobalFont(std::string key);
    engine::Font* GetFont() const { return m_fontData.m_Font.get(); }
    void SetFont(engine::Font* font);
    /// The one that is drawn with: that of the global list where it has one.
    engine::Font* ActiveFont() const { return m_activeFont.get(); }
    AInlineImageSet* ImageSet() const { return m_imageSet.get(); }
    void SetImageSet(AInlineImageSet* imageSet);

    int FontSize() const { return m_fontData.m_FontSize; }
    void SetFontSize(int size) { Change(m_fontData.m_FontSize, size); }
    engine::FontStyle GetFontStyle() const { return m_fontData.m_FontStyle; }
    void SetFontStyle(engine::FontStyle style) { Change(m_fontData.m_FontStyle, style); }
    engine::TextAnchor Alignment() const { return m_fontData.m_Alignment; }
    void SetAlignment(engine::TextAnchor alignment) { Change(m_fontData.m_Alignment, alignment); }
    bool AlignByGeometry() const { return m_fontData.m_AlignByGeometry; }
    void SetAlignByGeometry(bool align) { Change(m_fontData.m_AlignByGeometry, align); }
    float LineSpacing() const { return m_fontData.m_LineSpacing; }
    void SetLineSpacing(float spacing) { Change(m_fontData.m_LineSpacing, spacing); }
    HorizontalWrapMode HorizontalOverflow() const { return m_fontData.m_HorizontalOverflow; }
    void SetHorizontalOverflow(HorizontalWrapMode mode) { Change(m_fontData.m_HorizontalOverflow, mode); }
    VerticalWrapMode VerticalOverflow() const { return m_fontData.m_VerticalOverflow; }
    void SetVerticalOverflow(VerticalWrapMode mode) { Change(m_fontData.m_VerticalOverflow, mode); }
    bool ResizeTextForBestFit() const { return m_fontData.m_BestFit; }
    void SetResizeTextForBestFit(bool resize) { Change(m_fontData.m_BestFit, resize); }
    int ResizeTextMinSize() const { return m_fontData.m_MinSize; }
    void SetResizeTextMinSize(int size) { Change(m_fontData.m_MinSize, size); }
    int ResizeTextMaxSize() const { return m_fontData.m_MaxSize; }
    void SetResizeTextMaxSize(int size) { Change(m_fontData.m_MaxSize, size); }
    bool SupportRichText() const { return m_fontData.m_RichText; }
    void SetSupportRichText(bool support) { Change(m_fontData.m_RichText, support); }
    BidiSetting GetBidiSetting() const { return m_bidiSetting; }
    void SetBidiSetting(BidiSetting setting) { Change(m_bidiSetting, setting); }

    engine::LayoutSize GetLayoutSize(engine::Axis axis) const override;
    float Baseline() const override;
    /// Pixels that letters are laid out in, for one unit of the canvas.
    float PixelsPerUnit() const;
    /// For a box of this size, in units.
    SmartTextGenerationSettings GetGenerationSettings(engine::Vector2 extents) const;
    /// What was drawn last, for effects.
    const SmartTextGenerator& CachedSmartTextGenerator() const { return m_textCache; }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Build(engine::ControlMesh& mesh) override;

private:
    template <typename T>
    void Change(T& field, const T& value)
    {
        if (field == value)
            return;
        field = value;
        MarkAll();
    }
    BidiMode GetBidiMode() const;
    void RefreshActiveFont();
    void FontTextureChanged(engine::Font* font);
    void LayOutAnew();
    engine::Vector2 ToWholePixels() const;

    FontData m_fontData;
    std::string m_text;
    BidiSetting m_bidiSetting = BidiSetting::Off;
    engine::Ref<AInlineImageSet> m_imageSet;

    engine::Ref<engine::Font> m_activeFont;
    SmartTextGenerator m_textCache;
    mutable SmartTextGenerator m_textCacheForLayout; // asking for sizes leaves alone what is drawn
    bool m_isBuilding = false;
};
