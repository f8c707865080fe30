/*
 * Turns a marked-up string into quads for the letters and the pictures between them. Setters only
 * store a value and mark the graphic; the work happens later, when `GetLayoutSize` measures or
 * `Build` draws. Both get their settings from `GetGenerationSettings`, which converts canvas units
 * to pixels, and both convert the results back. Each has its own generator, so measuring does not
 * disturb what is drawn. While enabled, the text also listens for changes of the font list, the
 * font atlas and the image set.
 */
#include "text/SmartText.h"

#include "engine/controls/Canvas.h"
#include "engine/types/TypeBuilder.h"
#include "text/GlobalFontList.h"
#include "text/mesh/MaterialPool.h"
#include "text/mesh/SubmeshVertexHelper.h"

#include <cmath>

using engine::Axis;
using engine::ControlMesh;
using engine::Font;
using engine::Vector2;

namespace
{

/// The pictures between the letters, in one part for each texture.
void AddInlineImages(ControlMesh& mesh, const SmartText& text, float units, Vector2 offset)
{
    // Each texture once, in order of first use. Its position in this list is also the number of
    // its part in the mesh.
    Brenzo::Core::ListPoolScope<const engine::Texture*> scratch;
    std::vector<const engine::Texture*>& textures = scratch.List();
    for (const SmartTextGenerator::ImageRect& image : text.CachedSmartTextGenerator().Images())
        if (std::ranges::count(textures, image.image.get()) == 0)
            textures.push_back(image.image.get());

    // The builder is shared, so it is cleared of earlier content before use, with one part for
    // each texture.
    SubmeshVertexHelper& builder = SubmeshVertexHelper::SharedInstance();
    builder.Clear(textures.size());
    for (const SmartTextGenerator::ImageRect& image : text.CachedSmartTextGenerator().Images())
    {
        // `right` and `up` are 0 or 1 and choose the corner, and also serve as texture
        // coordinates, so the quad shows the whole picture. With x 10, width 20 and half a unit to
        // the pixel, the right edge lies at (10 + 20) * 0.5 = 15, plus the offset.
        const auto corner = [&](float right, float up) {
            const Vector2 place(image.place.x + image.place.width * right, image.place.y + image.place.height * up);
            return engine::CanvasVertex{engine::Vector3(place * units + offset),
                                        image.imageColour,
                                        {right, up},
                                        {static_cast<float>(image.charIndex), 0, 0}};
        };
        builder.AddUIVertexQuad({corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)},
                                static_cast<size_t>(std::ranges::find(textures, image.image.get()) - textures.begin()));
    }

    ControlMesh images;
    builder.FillMesh(images);
    for (size_t index = 0; index < textures.size(); ++index)
    {
        // Appended behind the parts of the letters. Part and texture belong together by index, so
        // the order of `textures` must not change after the quads were added.
        ControlMesh::Part& part = mesh.Parts().emplace_back(std::move(images.Parts()[index]));
        part.paint.texture = textures[index];
        if (text.GetMaterial() && textures[index])
            part.paint.material = &SharedMaterial::Get(*text.GetMaterial(), *textures[index]);
    }
}

} // namespace

void SmartText::Describe(engine::TypeBuilder<SmartText>& type)
{
    // Fields with two member pointers reach into `FontData`, so content writes them flat beside
    // "text". The fields name the members directly; the two methods at the end go through the
    // setters and so mark the graphic.
    type.Field("text", &SmartText::m_text)
        .Field("globalFont", &SmartText::m_fontData, &FontData::m_GlobalFont)
        .Field("font", &SmartText::m_fontData, &FontData::m_Font)
        .Field("fontSize", &SmartText::m_fontData, &FontData::m_FontSize)
        .Field("style", &SmartText::m_fontData, &FontData::m_FontStyle)
        .Field("bestFit", &SmartText::m_fontData, &FontData::m_BestFit)
        .Field("minSize", &SmartText::m_fontData, &FontData::m_MinSize)
        .Field("maxSize", &SmartText::m_fontData, &FontData::m_MaxSize)
        .Field("alignByGeometry", &SmartText::m_fontData, &FontData::m_AlignByGeometry)
        .Field("alignment", &SmartText::m_fontData, &FontData::m_Alignment)
        .Field("richText", &SmartText::m_fontData, &FontData::m_RichText)
        .Field("horizontalOverflow", &SmartText::m_fontData, &FontData::m_HorizontalOverflow)
        .Field("verticalOverflow", &SmartText::m_fontData, &FontData::m_VerticalOverflow)
        .Field("lineSpacing", &SmartText::m_fontData, &FontData::m_LineSpacing)
        .Field("characterSpacing", &SmartText::m_fontData, &FontData::m_CharacterSpacing)
        .Field("unruntWordFit", &SmartText::m_fontData, &FontData::m_UnruntWordFit)
        .Field("unruntRatio", &SmartText::m_fontData, &FontData::m_UnruntRatio)
        .Field("bidiSetting", &SmartText::m_bidiSetting)
        .Field("imageSet", &SmartText::m_imageSet)
        .Method("set_text", &SmartText::SetText)
        .Method("set_fontSize", &SmartText::SetFontSize);
}

// Properties

void SmartText::SetText(std::string text)
{
    if (text == m_text)
        return;
    m_text = std::move(text);
    MarkAll();
}

void SmartText::SetGlobalFont(std::string key)
{
    if (key == m_fontData.m_GlobalFont)
        return;
    m_fontData.m_GlobalFont = std::move(key);
    RefreshActiveFont();
}

void SmartText::SetFont(Font* font)
{
    if (m_fontData.m_Font == font)
        return;
    m_fontData.m_Font = font;
    RefreshActiveFont();
}

void SmartText::SetImageSet(AInlineImageSet* imageSet)
{
    if (m_imageSet == imageSet)
        return;
    // A disabled text has no subscription: `OnEnable` adds it for whichever set is there by then.
    if (m_imageSet)
        m_imageSet->OnImageSetChanged.Remove(this, &SmartText::LayOutAnew);
    m_imageSet = imageSet;
    if (m_imageSet && ActiveAndEnabled())
        m_imageSet->OnImageSetChanged.Add(this, &SmartText::LayOutAnew);
    MarkAll();
}

// Fonts

void SmartText::OnEnable()
{
    // A font without a key lends its name as the key, so that the global list can replace it by
    // language. The key stays: a later `SetFont` then changes only the fallback for when the list
    // has no font under that key.
    if (m_fontData.m_GlobalFont.empty() && m_fontData.m_Font)
        m_fontData.m_GlobalFont = m_fontData.m_Font->Name();
    if (GlobalFontList* fonts = GlobalFontList::Instance())
        fonts->OverrideSetChanged.Add(this, &SmartText::RefreshActiveFont);
    if (m_imageSet)
        m_imageSet->OnImageSetChanged.Add(this, &SmartText::LayOutAnew);
    Font::OnRebuilt().Add(this, &SmartText::FontTextureChanged);
    // Nothing was heard while the text was disabled, so the atlas and the font for the key may
    // have changed since.
    m_textCache.Invalidate();
    RefreshActiveFont();
    Graphic::OnEnable();
}

// Must take back each subscription made in `OnEnable`.
void SmartText::OnDisable()
{
    Font::OnRebuilt().Remove(this, &SmartText::FontTextureChanged);
    if (m_imageSet)
        m_imageSet->OnImageSetChanged.Remove(this, &SmartText::LayOutAnew);
    if (GlobalFontList* fonts = GlobalFontList::Instance())
        fonts->OverrideSetChanged.Remove(this, &SmartText::RefreshActiveFont);
    Graphic::OnDisable();
}

// An empty key, a missing list or a key that the list does not know all lead to the text's own
// font. That may be null too; then `Build` draws nothing and `Baseline` is 0.
void SmartText::RefreshActiveFont()
{
    const GlobalFontList* fonts = m_fontData.m_GlobalFont.empty() ? nullptr : GlobalFontList::Instance();
    Font* font = fonts ? fonts->GetFont(m_fontData.m_GlobalFont) : nullptr;
    m_activeFont = font ? font : m_fontData.m_Font.get();
    MarkAll();
}

// Heard for other fonts as well, hence the comparison. A rebuild caused by this text's own
// `Populate` is ignored, because it would invalidate the cache that is just being filled.
void SmartText::FontTextureChanged(Font* font)
{
    if (font == m_activeFont && !m_isBuilding)
        LayOutAnew();
}

// For changes that show neither in the text nor in its settings, such as letters that moved in the
// atlas. Marking alone would leave the caches with their old results.
void SmartText::LayOutAnew()
{
    m_textCache.Invalidate();
    m_textCacheForLayout.Invalidate();
    MarkAll();
}

// Layout

float SmartText::PixelsPerUnit() const
{
    // Without a canvas, or in the world, one unit counts as one pixel. Callers divide by this
    // value, so the scale must not be 0.
    const engine::Canvas* canvas = GetCanvas();
    return canvas && canvas->Root().Place() != engine::CanvasPlace::World ? canvas->ScaleFactor() : 1.0f;
}

SmartTextGenerationSettings SmartText::GetGenerationSettings(Vector2 extents) const
{
    const float pixels = PixelsPerUnit();
    // Fractions are cut off: size 15 at a scale of 1.5 is 22.5 and becomes 22.
    const auto toPixels = [&](int size) { return static_cast<int>(static_cast<float>(size) * pixels); };
    // The names must stay in the order in which the struct declares them, or this does not
    // compile. Line and character spacing go in unscaled, unlike the sizes and extents.
    return {
        .font = m_activeFont.get(),
        .pivot = Rect().Pivot(),
        .generationExtents = extents * pixels,
        .horizontalOverflow = m_fontData.m_HorizontalOverflow,
        .verticalOverflow = m_fontData.m_VerticalOverflow,
        .resizeTextForBestFit = m_fontData.m_BestFit,
        .resizeTextMinSize = toPixels(m_fontData.m_MinSize),
        .resizeTextMaxSize = toPixels(m_fontData.m_MaxSize),
        .textAnchor = m_fontData.m_Alignment,
        .fontStyle = m_fontData.m_FontStyle,
        .richText = m_fontData.m_RichText,
        .lineSpacing = m_fontData.m_LineSpacing,
        .characterSpacing = m_fontData.m_CharacterSpacing,
        .fontSize = toPixels(m_fontData.m_FontSize),
        .color = GetColour(),
        .alignByGeometry = m_fontData.m_AlignByGeometry,
        .bidiMode = GetBidiMode(),
        .unruntWordFit = m_fontData.m_UnruntWordFit,
        .unruntRatio = m_fontData.m_UnruntRatio,
    };
}

BidiMode SmartText::GetBidiMode() const
{
    switch (m_bidiSetting)
    {
    case BidiSetting::UseGlobalFlag:
        return s_globalBidiMode;
    case BidiSetting::DetectFromText:
        return BidiMode::DetectFromText;
    case BidiSetting::LeftToRight:
        return BidiMode::LeftToRight;
    case BidiSetting::RightToLeft:
        return BidiMode::RightToLeft;
    // `Off` ends here, and so does a number without a name, such as 1.
    default:
        return BidiMode::Off;
    }
}

// The height is measured for the present width of the box, so the width must be settled before the
// height is asked for.
engine::LayoutSize SmartText::GetLayoutSize(Axis axis) const
{
    const float pixels = PixelsPerUnit();
    // Only the height depends on the box. With the same one for both axes the text is laid out once.
    const SmartTextGenerationSettings settings = GetGenerationSettings({Rect().Size().x, 0});
    if (axis == Axis::Horizontal)
    {
        // Rounded up, so that the box is not a fraction too narrow for the line: 101 pixels at a
        // scale of 2 are 50.5 units and become 51.
        const float width = m_textCacheForLayout.GetPreferredWidth(m_text, settings, m_imageSet.get());
        return {0, std::ceil(width / pixels), -1};
    }
    constexpr float slack = 0.00001f; // so that rounding never drops the last line
    const float height = m_textCacheForLayout.GetPreferredHeight(m_text, settings, m_imageSet.get());
    return {0, height / pixels + slack, -1};
}

float SmartText::Baseline() const
{
    if (!m_activeFont)
        return 0.0f;
    // The space under the baseline, in units: a line height of 20 with an ascent of 15 gives 5.
    // The set size counts, even where best fit draws with another.
    const int size = m_fontData.m_FontSize;
    return m_activeFont->LineHeight(size) - m_activeFont->Ascent(size);
}

// Picture

void SmartText::Build(ControlMesh& mesh)
{
    if (!m_activeFont)
        return;
    m_isBuilding = true; // the atlas may be rebuilt for what is laid out now
    m_textCache.Populate(m_text, GetGenerationSettings(Rect().Size()), m_imageSet.get());
    m_isBuilding = false;

    const float units = 1.0f / PixelsPerUnit();
    const Vector2 offset = ToWholePixels();
    const std::vector<engine::CanvasVertex>& corners = m_textCache.Verts();
    // Must be a multiple of 4, or a quad would be split between two parts. 100000 corners make one
    // part of 60000 and one of 40000.
    constexpr size_t cornersInPart = 60000; // a part counts them in 16 bits
    for (size_t start = 0; start < corners.size(); start += cornersInPart)
    {
        ControlMesh::Part& part = mesh.Add(&m_activeFont->Atlas());
        for (size_t i = start; i < std::min(corners.size(), start + cornersInPart); i += 4)
        {
            // A copy, since the cached corners stay in pixels for the next build. The offset is
            // already in units and so is added after the scaling.
            std::array<engine::CanvasVertex, 4> quad{corners[i], corners[i + 1], corners[i + 2], corners[i + 3]};
            for (engine::CanvasVertex& corner : quad)
                corner.position = corner.position * units + engine::Vector3(offset.x, offset.y, 0);
            part.AddQuad(quad);
        }
    }
    // Reads the pictures from the same cache, so it has to follow `Populate`.
    if (!m_textCache.Images().empty())
        AddInlineImages(mesh, *this, units, offset);
}

/// From the pivot, around which letters are placed, to the next corner of a pixel.
Vector2 SmartText::ToWholePixels() const
{
    const engine::Canvas* canvas = GetCanvas();
    // In the world there is no fixed grid of screen pixels to align with.
    if (!canvas || canvas->Root().Place() == engine::CanvasPlace::World)
        return {};
    const engine::RectTransform& screen = canvas->Root().Rect();
    const engine::Vector3 pivot = screen.Transform().InverseTransformPoint(Transform().Position());
    const float pixels = PixelsPerUnit();
    // Counted in pixels from the corner of the root canvas, where the grid begins, not from its
    // pivot.
    const Vector2 place((pivot.x - screen.GetRect().x) * pixels, (pivot.y - screen.GetRect().y) * pixels);
    // Moves by half a pixel at most, either way. At 2 pixels to the unit, a pivot 10.3 units in
    // lies at 20.6; it rounds to 21, and the missing 0.4 pixels are 0.2 units.
    return {(std::round(place.x) - place.x) / pixels, (std::round(place.y) - place.y) / pixels};
}
