/*
 * Checks which tags the markup parser finds in a text and where it says they are. TagsOf turns the
 * parser's list into one short line, so a case can be written as a text and the tags expected from
 * it. Two further tests look at the exact positions and at a very long input.
 */
#include "base/Text.h"
#include "text/layout/SmartTextParser.h"

#include <gtest/gtest.h>

namespace
{

using Tag = SmartTextParser::Tag;

/// The tags as "b", "/b" or "b/", with their attributes.
std::string TagsOf(const std::u16string& text)
{
    std::vector<Tag> tags;
    SmartTextParser::Parse(text, tags);
    std::string found;
    for (const Tag& tag : tags)
    {
        const std::string attribute = base::ToUtf8(SmartTextParser::GetAttributeValue(text, tag.AttributeStart));
        found += (found.empty() ? "" : " ") + base::EnumToText(tag.Type);
        found += tag.Mode == SmartTextParser::TagMode::Closing       ? "-"
                 : tag.Mode == SmartTextParser::TagMode::SelfClosing ? "."
                                                                     : "+";
        found += attribute;
    }
    return found;
}

TEST(Markup, IsFoundWhereItIsWellFormed)
{
    // An opening tag counts only with its closing tag, and pairs must not cross: "<b><i>x</b></i>"
    // gives nothing at all. Tags that stand alone need their slash, so <lt> is plain text. Case is
    // ignored, and a < that starts no tag does no harm to the tags around it.
    const std::pair<const char16_t*, const char*> cases[] = {
        {u"", ""},
        {u"plain", ""},
        {u"<B>x</b>", "Bold+ Bold-"},
        {u"<b><i>x</i></b>", "Bold+ Italic+ Italic- Bold-"},
        {u"<b>unclosed", ""},
        {u"<b><i>x</b></i>", ""},
        {u"x</b>", ""},
        {u"<c=#FF0000>red</c>", "Color+#FF0000 Color-"},
        {u"<s=1.5>a</s><cs=Warning>b</cs>", "Scale+1.5 Scale- CustomStyle+Warning CustomStyle-"},
        {u"<s>big</s>", "Scale+ Scale-"},
        {u"<img=coin/><img=coin />", "Image.coin Image.coin"},
        {u"<img=coin><lt>", ""},
        {u"<lt/><gt/><zwsp/><nbsp/>", "LessThan. GreaterThan. ZeroWidthSpace. NonBreakingSpace."},
        {u"a<b/>b", "Bold."},
        {u"a < b and c > d", ""},
        {u"<b>x</b> x < y", "Bold+ Bold-"},
        {u"<</>", ""},
        {u"<<b>x</b>", "Bold+ Bold-"},
    };
    for (const auto& [text, tags] : cases)
        EXPECT_EQ(TagsOf(text), tags) << base::ToUtf8(text);
}

TEST(Markup, PointsIntoTheText)
{
    std::vector<Tag> tags;
    SmartTextParser::Parse(u"<b>bold</b> plain", tags);
    ASSERT_EQ(tags.size(), 2u);
    // Without an attribute, attributeStart is the place of the closing bracket: 2 in "<b>", and 10
    // for "</b>", which starts at 7.
    EXPECT_EQ(tags[0].ToString(), "[Tag type=Bold mode=Opening tagStart=0 attributeStart=2 contentStart=3]");
    EXPECT_EQ(tags[1].ToString(), "[Tag type=Bold mode=Closing tagStart=7 attributeStart=10 contentStart=11]");
}

TEST(Markup, FindsATagBehindAnEndlessRowOfOpeningSigns)
{
    std::vector<SmartTextParser::Tag> tags;
    // Only the last sign begins a tag. Reading on to the end from each of the two million signs
    // would take about 2,000,000² / 2 steps, so the parser must not do that.
    SmartTextParser::Parse(std::u16string(2'000'000, u'<') + u"lt/>", tags);
    EXPECT_EQ(tags.size(), 1u);
}

} // namespace
