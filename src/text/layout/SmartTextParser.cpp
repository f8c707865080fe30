#include "text/layout/SmartTextParser.h"

#include "base/Format.h"

#include <algorithm>
#include <array>

namespace
{

using TagType = SmartTextParser::TagType;
using TagMode = SmartTextParser::TagMode;
using Tag = SmartTextParser::Tag;

constexpr std::u16string_view s_delimiters = u" />=\n\r\t";

struct TagName
{
    std::u16string_view name;
    TagType type;
    bool standsForCharacter; // and therefore closes itself
};

constexpr auto s_tagNames = std::to_array<TagName>({
    {u"b", TagType::Bold, false},
    {u"i", TagType::Italic, false},
    {u"s", TagType::Scale, false},
    {u"c", TagType::Color, false},
    {u"img", TagType::Image, true},
    {u"lt", TagType::LessThan, true},
    {u"gt", TagType::GreaterThan, true},
    {u"zwsp", TagType::ZeroWidthSpace, true},
    {u"nbsp", TagType::NonBreakingSpace, true},
    {u"cs", TagType::CustomStyle, false},
});

constexpr char16_t ToLower(char16_t unit)
{
    return unit >= u'A' && unit <= u'Z' ? static_cast<char16_t>(unit + (u'a' - u'A')) : unit;
}

const TagName* FindTagName(std::u16string_view name, TagMode mode)
{
    const auto found = std::ranges::find_if(s_tagNames, [&](const TagName& tag) {
        return (!tag.standsForCharacter || mode == TagMode::SelfClosing) &&
               std::ranges::equal(tag.name, name, {}, {}, ToLower);
    });
    return found == s_tagNames.end() ? nullptr : &*found;
}

/// The next "<" with a ">" behind it, which is a tag if its name is one. Moves on behind what it has looked at.
bool ParseTag(std::u16string_view text, size_t& position, std::vector<Tag>& tags)
{
    const size_t start = text.find(u'<', position);
    const size_t end = start == text.npos ? text.npos : text.find(u'>', start);
    if (end == text.npos)
        return false;
    size_t name = start + 1;
    TagMode mode = TagMode::Opening;
    if (text[end - 1] == u'/')
        mode = TagMode::SelfClosing;
    else if (text[name] == u'/')
    {
        mode = TagMode::Closing;
        ++name;
    }
    const size_t nameEnd = text.find_first_of(s_delimiters, name);
    if (const TagName* found = FindTagName(text.substr(name, nameEnd - name), mode))
    {
        tags.push_back({found->type, mode, static_cast<int32_t>(start), static_cast<int32_t>(nameEnd),
                        static_cast<int32_t>(end + 1)});
        position = end + 1;
    }
    else
        position = name;
    return true;
}

bool AreNested(const std::vector<Tag>& tags)
{
    static std::vector<TagType> open;
    open.clear();
    for (const Tag& tag : tags)
        if (tag.Mode == TagMode::Opening)
            open.push_back(tag.Type);
        else if (tag.Mode == TagMode::Closing)
        {
            if (open.empty() || open.back() != tag.Type)
                return false;
            open.pop_back();
        }
    return open.empty();
}

} // namespace

std::string SmartTextParser::Tag::ToString() const
{
    return base::Format("[Tag type={0} mode={1} tagStart={2} attributeStart={3} contentStart={4}]", Type, Mode,
                        TagStart, AttributeStart, ContentStart);
}

void SmartTextParser::Parse(std::u16string_view text, std::vector<Tag>& tags)
{
    tags.clear();
    for (size_t position = 0; position < text.size() && ParseTag(text, position, tags);)
        continue;
    if (!AreNested(tags))
        tags.clear();
}

std::u16string_view SmartTextParser::GetAttributeValue(std::u16string_view text, int32_t index)
{
    const auto start = static_cast<size_t>(index);
    if (start >= text.size() || text[start] != u'=')
        return {};
    return text.substr(start + 1, text.find_first_of(s_delimiters, start + 1) - (start + 1));
}
