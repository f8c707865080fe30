/*
 * Checks how the XML of the credits becomes a list of text entries, with nothing read from disk.
 * The text is packed into a bundle in memory that bears the name of the built-in one, a
 * TextDataLoader reads it from there, and the bundle is unloaded before the entries are examined.
 * Faults in the text are looked for in m_errors, and not as exceptions.
 */
#include "engine/Probe.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/ZipBundle.h"
#include "ui/widgets/texts/TextDataLoader.h"

#include <span>

using engine::test::Lines;

namespace
{

class CreditsText : public engine::test::EngineTest
{
protected:
    // The text goes in as it is, so a caller has to escape it for XML. The tags come as a whole
    // element, which lets a test tell a missing element from an empty one.
    static std::string Entry(const std::string& text, const std::string& colour, const std::string& tags)
    {
        return "<entry><text_string>" + text + "</text_string><font_name>Main</font_name><font_size>40</font_size>" +
               "<colour>" + colour + "</colour><spacing_prefix_hd>1.5</spacing_prefix_hd>" +
               "<spacing_suffix_hd>2</spacing_suffix_hd><icon_pre_fix_name/>" + tags + "</entry>";
    }
    static TextDataLoader Load(const std::string& text)
    {
        // The loader is given no text, so the bundle has to be loaded before it is constructed.
        // The name of the asset is put together from "Test", the language and "Credits".
        engine::BundleWriter writer(std::string(engine::AssetBundle::BuiltIn), {});
        const auto bytes = std::as_bytes(std::span(text));
        writer.Add("Test_english_Credits.xml", {bytes.begin(), bytes.end()});
        engine::AssetBundle* bundle = engine::AssetBundle::LoadFromMemory(writer.Finish());
        TextDataLoader loader("Test", "Credits", false);
        bundle->Unload(true);
        return loader;
    }
    static Lines Texts(const std::string& text)
    {
        Lines texts;
        // Binding to a data member keeps the temporary loader alive for the whole loop. A getter
        // that returns a reference would not do so before C++23.
        for (const TextDataLoader::TextEntry& entry : Load(text).TextEntries)
            texts.push_back(entry.m_textString);
        return texts;
    }
};

TEST_F(CreditsText, ShowsWhatIsForThisShop)
{
    const std::string white = "1,1,1,1";
    // Tags are compared as whole words: GOOGLE does not pass for GOOGLE_PLAY, so "other" is left
    // out. An entry without tags, or with an empty element, is shown.
    EXPECT_EQ(Texts("<data><credits_text_data_entries>" + Entry("all &amp; everyone", white, "") +
                    Entry("other", white, "<tags>APP_STORE GOOGLE</tags>") +
                    Entry("ours", white, "<tags>APP_STORE GOOGLE_PLAY</tags>") +
                    Entry("empty", white, "<tags></tags>") + "</credits_text_data_entries></data>"),
              (Lines{"all & everyone", "ours", "empty"}));
    EXPECT_EQ(m_errors, Lines{});
}

TEST_F(CreditsText, ReadsTheLookOfALine)
{
    const TextDataLoader loader =
        Load("<credits_text_data_entries>" + Entry("line", "1,,0.5,1", "") + "</credits_text_data_entries>");
    ASSERT_EQ(loader.TextEntries.size(), 1u);
    const TextDataLoader::TextEntry& entry = loader.TextEntries[0];
    EXPECT_EQ(entry.m_fontSize, 40);
    EXPECT_EQ(entry.m_spacingPrefix, 1.5f);
    EXPECT_EQ(entry.m_colour, engine::Colour(1, 0, 0.5f, 1)) << "an empty part is 0";
    // French has a file of its own, while Korean falls back to the English one.
    EXPECT_EQ(loader.GetTextDataFileName(TextDataLoader::SystemLanguage::French), "Test_french_Credits");
    EXPECT_EQ(loader.GetTextDataFileName(TextDataLoader::SystemLanguage::Korean), "Test_english_Credits");
}

TEST_F(CreditsText, KeepsWhatItReadBeforeAFault)
{
    // The colour of the bad entry has three parts and not four. Reading stops there, so the good
    // entry after it is lost as well, and the list holds one "good" and not two.
    const std::string good = Entry("good", "1,1,1,1", "");
    EXPECT_EQ(
        Texts("<credits_text_data_entries>" + good + Entry("bad", "1,1,1", "") + good + "</credits_text_data_entries>"),
        Lines{"good"});
    // Without its closing tag the document gives nothing, not even the complete entry. Each of the
    // three texts in this test adds one error.
    EXPECT_EQ(Texts("<credits_text_data_entries>" + good), Lines{});
    EXPECT_EQ(Texts("<nothing/>"), Lines{});
    EXPECT_EQ(m_errors.size(), 3u);
}

} // namespace
