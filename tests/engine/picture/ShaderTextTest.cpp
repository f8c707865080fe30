/*
 * Checks how the text of a shader is split into settings, passes and stages, and what is reported
 * when that fails. A stage's text is put together from what stands before the first pass, what
 * stands before the pass's stages, and the stage's own lines, in that order.
 */
#include "engine/picture/drawing/ShaderText.h"

#include "base/Errors.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

TEST(ShaderText, SharesWhatStandsBeforePassesAndStages)
{
    // Leaves a line with the file's name in place of its contents, so the results below show where
    // a file went in and how often.
    const auto include = [](std::string_view file) { return "// from " + std::string(file) + "\n"; };
    const ShaderText text = ShaderText::Parse(R"(#keywords SNOW RAIN
#order Transparent
#tag Kind Glass
#default _Color 1 0.5
#include "All"
#pass First blend=Add depthWrite=off
first();
#include "Both"
#vertex
#include "All"
#include "Own"
firstVertex();
#fragment
#include "Both"
#include "Own"
firstFragment();
#pass Second cull=None lod=400
#vertex
secondVertex();
#fragment
#if SNOW
secondFragment();
#endif
)",
                                              include);

    EXPECT_EQ(text.order, ShaderText::Transparent);
    EXPECT_EQ(text.keywords, (std::vector<std::string>{"SNOW", "RAIN"}));
    // Two numbers were given; the missing ones become 0.
    EXPECT_EQ(text.defaults[0].value, Vector4(1, 0.5f, 0, 0));
    ASSERT_EQ(text.passes.size(), 2u);
    const ShaderText::Pass& first = text.passes[0];
    EXPECT_EQ(first.state.blend, PassState::Blend::Add);
    EXPECT_FALSE(first.state.depthWrite);
    // Within one stage a file goes in once: "All" and "Both" are not repeated, as the shared parts
    // already brought them. "Own" is in both stages, because each is a text of its own.
    EXPECT_EQ(first.vertex, "// from All\nfirst();\n// from Both\n// from Own\nfirstVertex();\n");
    EXPECT_EQ(first.fragment, "// from All\nfirst();\n// from Both\n// from Own\nfirstFragment();\n");
    EXPECT_EQ(first.keywords, 0u);
    // One bit for each keyword in the order of the list, set if the pass mentions it. SNOW is the
    // first, so 1; RAIN occurs in no pass.
    EXPECT_EQ(text.passes[1].keywords, 1u);
    EXPECT_EQ(text.passes[1].lod, 400);
    EXPECT_EQ(text.passes[1].fragment, "// from All\n#if SNOW\nsecondFragment();\n#endif\n");
}

TEST(ShaderText, NamesTheLineAtFault)
{
    // Returns the message of the error, or an empty text if there was none, which then fails the
    // check. No include function is needed, as these texts include nothing.
    const auto parse = [](const std::string& text) -> std::string {
        try
        {
            ShaderText::Parse(text, {});
            return "";
        }
        catch (const base::FormatError& error)
        {
            return error.what();
        }
    };
    EXPECT_THAT(parse("#keywords A\n#pass Colour blend=Plaid"), HasSubstr("line 2: \"Plaid\""));
    EXPECT_THAT(parse("#pass Colour\n#vertex\nvoid main() {}"), HasSubstr("needs #vertex and #fragment"));
    EXPECT_THAT(parse("void main() {}"), HasSubstr("no #pass"));
}
