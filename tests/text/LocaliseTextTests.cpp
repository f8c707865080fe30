/*
 * Checks the components that keep objects on the screen in step with the language: translated
 * labels, alignment, mirroring and visibility. A test adds a component, writes its settings over
 * it from JSON, switches the language and reads the label or the transform. LocaliseText keeps the
 * key and its parameters, so it can build the text again after each switch, while the static
 * helpers reach it through the label they are given.
 */
#include "engine/controls/TextLabel.h"
#include "text/JustifyByLanguageDirection.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/MirrorForRtl.h"
#include "text/ShowForSpecificLanguage.h"
#include "text/TextFixture.h"

#include "core/storage/SaveFolder.h"
#include "engine/data/ObjectJson.h"

#include <gtest/gtest.h>

using engine::TextAnchor;

namespace
{

class LocaliseTextTest : public TextTest
{
protected:
    // Does not save the language, and drops the result: a language without a table would silently
    // leave the old one.
    static void Speak(std::string_view language) { Localisation::Instance()->SwitchLanguage(language, false); }

    LocaliseText& MakeLocalised(SmartText& text, std::string_view json = "{}")
    {
        auto* localise = text.GetObject()->AddComponent<LocaliseText>();
        engine::OverwriteFromJson(json, *localise);
        return *localise;
    }

    Brenzo::Core::Storage::SaveFolder m_save;
};

TEST_F(LocaliseTextTest, FollowsTheLanguage)
{
    SmartText& text = MakeText("");
    Speak("english");
    LocaliseTextExtensions::SetText(&text, "COMPANION_LEVEL", {7});
    EXPECT_EQ(text.GetText(), "COMPANION_LEVEL") << "there is nobody to translate it";
    LocaliseText& localise = MakeLocalised(text);
    {
        // The string is gone before the switch to german, which needs the parameter again, so the
        // component must hold a copy of it.
        const std::string temporary = "seven";
        LocaliseTextExtensions::SetText(&text, "COMPANION_LEVEL", {temporary});
    }
    EXPECT_EQ(text.GetText(), "Level seven");
    EXPECT_EQ(LocaliseTextExtensions::GetText(&text), "COMPANION_LEVEL");
    Speak("german");
    EXPECT_EQ(text.GetText(), "Stufe seven");
    // A disabled component misses the switch and keeps its German text; enabling it catches up at
    // once.
    localise.SetEnabled(false);
    Speak("english");
    EXPECT_EQ(text.GetText(), "Stufe seven");
    localise.SetEnabled(true);
    EXPECT_EQ(text.GetText(), "Level seven");
    LocaliseTextExtensions::SetParameters(&text, {8});
    EXPECT_EQ(text.GetText(), "Level 8");
    LocaliseTextExtensions::SetText(nullptr, "COMPANION_LEVEL");
}

TEST_F(LocaliseTextTest, TranslatesWhatAPlainLabelSays)
{
    engine::SceneObject* object = engine::SceneObject::Create("Label", m_canvas->GetObject());
    auto* label = object->AddComponent<engine::TextLabel>();
    label->SetText("QUIT_RUN");
    Speak("german");
    // The component comes after the text and the language, so it has to take what the label
    // already says as its key.
    object->AddComponent<LocaliseText>();
    EXPECT_EQ(label->GetText(), "Lauf abbrechen");
}

TEST_F(LocaliseTextTest, ChangesMarkupOnTheWay)
{
    SmartText& text = MakeText("");
    // Sizes are measured against 20, so 30 becomes 30 / 20 = 1.50, while a word such as "large"
    // stays. Capitals leave the tag names alone and turn ß into SS. Removing the formatting also
    // makes blanks of line breaks, real or written as \n, but a lone < is text and stays.
    const struct
    {
        const char* settings;
        const char* value;
        const char* shown;
    } cases[] = {
        {"{}", "a <size=30>b</size> <color=red>c</color>", "a <s=1.50>b</s> <c=red>c</c>"},
        {"{}", "<size=20>a</size><size=10>b</size>", "<s=1.00>a</s><s=10>b</s>"},
        {"{}", "<size=large>a</size><b", "<s=large>a</s><b"},
        {"{}", "", "<s=large>a</s><b"}, // nothing new
        {R"({"ForceCaps": true})", "größer <size=30>b</size>", "GRÖSSER <s=1.50>B</s>"},
        {R"({"ForceCaps": false, "RemoveFormatting": true})", "one\n<b>two</b>\\nthree", "one two three"},
        {"{}", "a <b>b</b> < c", "a b < c"},
    };
    LocaliseText& localise = MakeLocalised(text);
    for (const auto& test : cases)
    {
        // All cases share one component, and fields that the JSON does not name keep their values.
        // So RemoveFormatting still holds in the last case, though its settings are empty.
        engine::OverwriteFromJson(test.settings, localise);
        localise.SetValue(test.value);
        EXPECT_EQ(text.GetText(), test.shown);
    }
}

TEST_F(LocaliseTextTest, KeepsTagsInTurkishCapitals)
{
    Localisation::Instance()->SetCurrentLanguage("turkish");
    SmartText& text = MakeText("");
    // Turkish makes İ of i, which is right for the words but would turn the tag <i> into something
    // the parser does not know.
    MakeLocalised(text, R"({"ForceCaps": true})").SetValue("<i>ilk</i> <size=30>iki</size> < son");
    EXPECT_EQ(text.GetText(), "<I>İLK</I> <s=1.50>İKİ</s> < SON");
}

TEST_F(LocaliseTextTest, MovesToTheOtherSideInArabic)
{
    // The mode alone decides the side, so a centred label moves to the left in English. Only the
    // horizontal half changes: Middle stays Middle and Lower stays Lower.
    const struct
    {
        const char* mode;
        TextAnchor before, english, arabic;
    } cases[] = {
        {"LeftAlignedInEnglish", TextAnchor::MiddleCenter, TextAnchor::MiddleLeft, TextAnchor::MiddleRight},
        {"RightAlignedInEnglish", TextAnchor::LowerRight, TextAnchor::LowerRight, TextAnchor::LowerLeft},
    };
    for (const auto& test : cases)
    {
        Speak("english");
        SmartText& text = MakeText("");
        text.SetAlignment(test.before);
        auto* justify = text.GetObject()->AddComponent<JustifyByLanguageDirection>();
        engine::OverwriteFromJson(std::string(R"({"m_justifyMode": ")") + test.mode + "\"}", *justify);
        // The mode was written after the component had been added, so it is told by hand to align
        // again.
        justify->OnLanguageChanged();
        EXPECT_EQ(text.Alignment(), test.english);
        Speak("arabic");
        EXPECT_EQ(text.Alignment(), test.arabic);
    }
}

TEST_F(LocaliseTextTest, MirrorsAndHidesObjects)
{
    Speak("english");
    engine::SceneObject* arrow = engine::SceneObject::Create("Arrow");
    arrow->Transform().SetLocalScale({2, 3, 4});
    arrow->AddComponent<MirrorForRtl>();
    engine::SceneObject* page = engine::SceneObject::Create("Page");
    // Kept inactive while the settings are written, so that the component wakes up with its
    // languages already known.
    page->SetActive(false);
    engine::OverwriteFromJson(R"({"m_whichLanguages": ["arabic", "thai"]})",
                              *page->AddComponent<ShowForSpecificLanguage>());
    page->SetActive(true);
    EXPECT_FALSE(page->ActiveSelf());
    // The page is hidden when arabic comes, so the component has to hear of the switch even while
    // its object is inactive.
    for (const auto& [language, width, shows] : {std::tuple("arabic", -2.0f, true), {"english", 2.0f, false}})
    {
        Speak(language);
        EXPECT_EQ(arrow->Transform().LocalScale(), engine::Vector3(width, 3, 4));
        EXPECT_EQ(page->ActiveSelf(), shows);
    }
}

} // namespace
