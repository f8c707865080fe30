// Texts come from the web too. Whatever is in them: tags lie in the text, and all of its characters get a place.

#include "base/Text.h"
#include "text/bidi/BidiEmbedding.h"
#include "text/bidi/BidiLineReordering.h"
#include "text/layout/SmartTextParser.h"

#include <algorithm>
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

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const std::u16string text = base::ToUtf16({reinterpret_cast<const char*>(data), size});
    CheckTags(text);
    for (const BidiMode mode : {BidiMode::DetectFromText, BidiMode::LeftToRight, BidiMode::RightToLeft})
        CheckOrder(text, mode);
    return 0;
}
