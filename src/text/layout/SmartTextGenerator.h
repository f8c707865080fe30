#pragma once

#include "engine/maths/Geometry.h"
#include "engine/picture/CanvasPicture.h"
#include "text/layout/SmartTextLines.h"

#include <string_view>
#include <vector>

/// Lays out a text: breaks it into lines, finds the font size that fits, and places letters and pictures. Lengths are
/// in pixels, and places are seen from the box's pivot. An unchanged text is not laid out again.
///
/// For the main thread only: all generators share their scratch memory.
class SmartTextGenerator
{
public:
    /// A picture between the letters.
    struct ImageRect
    {
        engine::Ref<const engine::Sprite> image;
        engine::Rect place;
        int charIndex;        // see Verts
        uint32_t imageColour; // white unless it takes that of the text
    };

    // Of the unbroken lines, and of all lines in a box of the width given in the settings.
    float GetPreferredWidth(std::string_view text, const SmartTextGenerationSettings& settings,
                            const AInlineImageSet* imageSet);
    float GetPreferredHeight(std::string_view text, const SmartTextGenerationSettings& settings,
                             const AInlineImageSet* imageSet);

    void Populate(std::string_view text, const SmartTextGenerationSettings& settings, const AInlineImageSet* imageSet);
    /// Four corners for each letter, from the bottom left, clockwise. `extra.x` is its number in the order of reading,
    /// which counts blanks and pictures too.
    const std::vector<engine::CanvasVertex>& Verts() const { return m_verts; }
    const std::vector<ImageRect>& Images() const { return m_images; }
    int CharacterCount() const { return m_charCount; }

    /// The same text will be laid out anew.
    void Invalidate() { m_sizeIsCached = m_geometryIsCached = false; }

private:
    void HandleTextAndSettingsChanged(std::string_view text, const SmartTextGenerationSettings& settings,
                                      const AInlineImageSet* imageSet);
    void PrepareAllCharactersInTexture(int baseSize) const;
    void RequestCharacters(int baseSize) const;
    void Walk(int baseSize, float width, SmartTextLayout layout, const SmartTextLines::Process& process) const;

    // Sizes
    void CalculateDimension(int fontSize);
    float MeasureHeight(int fontSize, SmartTextLayout layout) const;
    int CalculateBestFitFontSize();
    int FitUnbrokenLines();
    float CalculateUnruntWidth() const;
    float MeasureNarrowestLastLine(float width) const;
    int GetSmallestCharWidth() const;

    // Places
    bool PlaceLine(const SmartTextLine& line);
    float PenStart(const SmartTextLine& line) const;
    void DrawLine(const SmartTextLine& line, engine::Vector2 pen);
    void DrawLetter(const SmartTextCharacter& letter, engine::Vector2 pen, int number);
    void DrawImage(const SmartTextCharacter& image, engine::Vector2 pen, int number);
    void AlignVertically();

    SmartTextSource m_source;
    std::string m_text; // as it was given

    bool m_sizeIsCached = false;
    float m_cachedWidth = 0.0f;
    float m_cachedHeight = 0.0f;

    bool m_geometryIsCached = false;
    std::vector<engine::CanvasVertex> m_verts;
    std::vector<ImageRect> m_images;
    int m_charCount = 0;
    float m_totalHeight = 0.0f; // of the lines placed so far
    int m_lineCount = 0;
    float m_penY = 0.0f;
};
