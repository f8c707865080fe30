/*
 * Looks for pairs of "<" and ">" from left to right, keeps those with a known name as tags, and
 * leaves the others as text. Parse lets ParseTag judge each pair and tell where to go on, then has
 * AreNested check the whole list, which is emptied if it fails. Tags hold positions instead of
 * text, so GetAttributeValue needs the same text again.
 */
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

constexpr size_t s_longestTagName =
    std::ranges::max(s_tagNames, {}, [](const TagName& tag) { return tag.name.size(); }).name.size();

constexpr char16_t ToLower(char16_t unit)
{
    return unit >= u'A' && unit <= u'Z' ? static_cast<char16_t>(unit + (u'a' - u'A')) : unit;
}

const TagName* FindTagName(std::u16string_view name, TagMode mode)
{
    // Only the name from the text is lowered, so names in the table must be lower case. Those that
    // stand for a character count only when they close themselves: "<lt/>" is a tag, "<lt>" stays
    // text.
    const auto found = std::ranges::find_if(s_tagNames, [&](const TagName& tag) {
        return (!tag.standsForCharacter || mode == TagMode::SelfClosing) &&
               std::ranges::equal(tag.name, name, {}, {}, ToLower);
    });
    return found == s_tagNames.end() ? nullptr : &*found;
}

/// What stands between a "<" and a ">" is a tag if its name is one. Tells where to look for the next.
size_t ParseTag(std::u16string_view text, size_t start, size_t end, std::vector<Tag>& tags)
{
    size_t name = start + 1;
    TagMode mode = TagMode::Opening;
    if (text[end - 1] == u'/')
        mode = TagMode::SelfClosing;
    else if (text[name] == u'/')
    {
        mode = TagMode::Closing;
        ++name;
    }
    // One unit more than the longest name is taken, so that "zwspx" does not pass for "zwsp".
    const std::u16string_view begin = text.substr(name, s_longestTagName + 1);
    const TagName* found = FindTagName(begin.substr(0, begin.find_first_of(s_delimiters)), mode);
    // The search goes on where the name would begin, so "<<b>" still yields the tag that starts at
    // 1.
    if (!found)
        return name;
    // "<s=1.5>" at the start of a text gives the positions 0, 2 and 7.
    tags.push_back({found->type, mode, static_cast<int32_t>(start), static_cast<int32_t>(name + found->name.size()),
                    static_cast<int32_t>(end + 1)});
    return end + 1;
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
            // In "<b><i></b></i>" this fails at "</b>", because the italic tag is the innermost
            // one open. SmartTextStyles relies on it, as it takes off one style for each closing
            // tag without a look at its type.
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
    for (size_t start = text.find(u'<'), end = 0; start != text.npos;)
    {
        // The same ">" serves until the search has passed it, which saves looking through the text
        // again for each "<".
        if (end <= start) // many a "<" may stand before one ">"
            end = text.find(u'>', start);
        if (end == text.npos)
            break;
        start = text.find(u'<', ParseTag(text, start, end, tags));
    }
    if (!AreNested(tags))
        tags.clear();
}

std::u16string_view SmartTextParser::GetAttributeValue(std::u16string_view text, int32_t index)
{
    const auto start = static_cast<size_t>(index);
    if (start >= text.size() || text[start] != u'=')
        return {};
    // Without a delimiter the count is huge, and substr stops at the end of the text.
    return text.substr(start + 1, text.find_first_of(s_delimiters, start + 1) - (start + 1));
}
