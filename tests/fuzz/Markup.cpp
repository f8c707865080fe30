// Texts come from the web too. Whatever is in them: tags lie in the text, all of its characters get a place, and it can
// be laid out in any kind of box.

#include "base/Text.h"
#include "core/RegisterTypes.h"
#include "engine/assets/Assets.h"
#include "support/Folders.h"
#include "text/RegisterTypes.h"
#include "text/bidi/BidiEmbedding.h"
#include "text/bidi/BidiLineReordering.h"
#include "text/layout/SmartTextGenerator.h"
#include "text/layout/SmartTextParser.h"

#include "Quiet.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numeric>

namespace
{

void Check(bool holds)
{
    if (!holds)
        std::abort();
}

void CheckTags(const std::u16string& text)
{
    std::vector<SmartTextParser::Tag> tags;
    SmartTextParser::Parse(text, tags);
    int32_t end = 0;
    for (const SmartTextParser::Tag& tag : tags)
    {
        Check(tag.TagStart >= end && tag.AttributeStart > tag.TagStart && tag.ContentStart > tag.AttributeStart);
        end = tag.ContentStart;
        SmartTextParser::GetAttributeValue(text, tag.AttributeStart);
    }
    Check(end <= static_cast<int32_t>(text.size()));
}

void CheckOrder(const std::u16string& text, BidiMode mode)
{
    BidiContext context;
    BidiEmbedding::ProcessRTL(text, mode, true, context);
    Check(context.Text.size() == text.size());
    for (const BidiContext::Paragraph& paragraph : context.Paragraphs)
    {
        std::vector<int32_t> positions(static_cast<size_t>(paragraph.End - paragraph.Start)), order;
        std::iota(positions.begin(), positions.end(), paragraph.Start);
        BidiLineReordering::ResolveDisplayOrder(context, positions, paragraph.ParagraphLevel, order);
        std::ranges::sort(order);
        for (size_t i = 0; i < positions.size(); ++i)
            Check(order[i] == static_cast<int32_t>(i));
    }
}

/// The game's font and one picture, "coin".
class Typesetter
{
public:
    Typesetter()
    {
        RegisterTextTypes();
        Brenzo::Core::RegisterTypes();
        fuzz::QuietEngine((BuildRoot() / "content").string());
        m_font = engine::Resources::Load<engine::Font>("Fonts/Main");
        Check(m_font != nullptr);
        InlineImageInfo coin;
        coin.Key = "coin";
        coin.Image = new engine::Sprite(engine::Image(8, 8));
        m_images = new InlineImageSet({coin});
    }

    /// Each bit of `choice` decides something of the box.
    void CheckLayout(std::string_view text, HorizontalWrapMode overflow, uint32_t choice)
    {
        const SmartTextGenerationSettings settings{.font = m_font,
                                                   .pivot = {0.5f, 0.5f},
                                                   .generationExtents = {choice & 1 ? 70.0f : 5.0f, 300.0f},
                                                   .horizontalOverflow = overflow,
                                                   .verticalOverflow = choice & 2 ? VerticalWrapMode::Overflow
                                                                                  : VerticalWrapMode::Truncate,
                                                   .resizeTextForBestFit = (choice & 4) != 0,
                                                   .resizeTextMinSize = 8,
                                                   .resizeTextMaxSize = 12,
                                                   .textAnchor = engine::TextAnchor::MiddleCenter,
                                                   .richText = true,
                                                   .fontSize = 12,
                                                   .color = {},
                                                   .alignByGeometry = (choice & 8) != 0,
                                                   .bidiMode = choice & 16 ? BidiMode::DetectFromText : BidiMode::Off,
                                                   .unruntWordFit = (choice & 32) != 0,
                                                   .unruntRatio = 0.2f};
        Check(std::isfinite(m_generator.GetPreferredHeight(text, settings, m_images)));
        m_generator.Populate(text, settings, m_images);
        const auto characters = static_cast<size_t>(m_generator.CharacterCount());
        Check(m_generator.Verts().size() / 4 + m_generator.Images().size() <= characters && characters <= text.size());
        for (const engine::CanvasVertex& corner : m_generator.Verts())
            Check(std::isfinite(corner.position.x) && std::isfinite(corner.position.y));
    }

private:
    engine::Font* m_font;
    const InlineImageSet* m_images;
    SmartTextGenerator m_generator;
};

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Typesetter& typesetter = *new Typesetter();
    const std::string_view written(reinterpret_cast<const char*>(data), size);
    const std::u16string text = base::ToUtf16(written);
    CheckTags(text);
    for (const BidiMode mode : {BidiMode::DetectFromText, BidiMode::LeftToRight, BidiMode::RightToLeft})
        CheckOrder(text, mode);
    using enum HorizontalWrapMode;
    for (const HorizontalWrapMode overflow : {Wrap, Overflow, Clip, Ellipsis})
        typesetter.CheckLayout(written, overflow, base::HashText(written) >> 8);
    return 0;
}
