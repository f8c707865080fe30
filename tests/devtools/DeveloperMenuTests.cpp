/*
 * Works the developer menu by clicks and keys, as someone at the device would, and checks what its
 * pages do to the game, the save and the settings. The fixture starts a game that is online, and
 * its helpers build on each other: OpenMenu comes before OpenPage, and PressAllBelow is given the
 * way to bring back a page that one of its controls has closed. Errors gather in m_errors, which
 * most of the broader tests expect to be empty at the end.
 */
#include "content/ProfilePreset.h"
#include "core/config/ConfigManager.h"
#include "core/storage/KeyValueStorage.h"
#include "devtools/settings/FeatureSettingsDebugHandler.h"
#include "devtools/soak/SoakManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Folders.h"
#include "engine/assets/Preferences.h"
#include "engine/controls/Aim.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScreenBox.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextField.h"
#include "engine/device/Device.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/web/LocalServer.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"
#include "online/promotion/CrossPromoConfig.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileEditingDebug.h"
#include "support/StartedGame.h"
#include "telemetry/TrackingStorage.h"
#include "text/LocaliseText.h"
#include "text/SmartText.h"
#include "zombies/ZombieBehaviour.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <string>

using Brenzo::Core::ConfigManager;
using Brenzo::Core::CrossPromoConfig;
using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Core::Storage::Value;
using Brenzo::Orbalt::Services::UserService;
using engine::Key;
using engine::SceneObject;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace
{

class DeveloperMenu : public StartedGameTest
{
protected:
    // At 0.04 seconds a frame the game runs at 25 frames a second, a number that the page about
    // the soak has to show.
    DeveloperMenu() : StartedGameTest({.frame = 0.04f, .online = true}) { StartMenus(); }

    void OpenMenu()
    {
        UI().Trigger("LaunchMenuDebug");
        WaitForScreen("MenuDebug");
        Step(10);
    }
    void OpenPage(const std::string& name)
    {
        Click("Tools/" + name);
        Step(5);
    }
    /// By keys, so that lists scroll to it.
    void Press(SceneObject& control)
    {
        // The keys below go to whatever is selected, so the selection comes first and gets a frame
        // to take effect. A drop-down is opened, moved down one option and confirmed; a text field
        // gets a 7; anything else gets Return and then two arrows in opposite directions.
        engine::EventSystem::Current()->Select(&control);
        Step();
        if (control.GetComponent<engine::DropDown>())
            Hit({Key::Return, Key::DownArrow, Key::Return});
        else if (control.GetComponent<engine::TextField>())
            Write("7");
        else
            Hit({Key::Return, Key::RightArrow, Key::LeftArrow});
    }
    /// Into the field that has the focus, in place of its last character.
    void Write(const std::string& text)
    {
        // Return starts the editing and a second one confirms it. One Backspace takes away one
        // character, so longer content keeps its beginning: 12 becomes 17 when a 7 is written.
        Hit({Key::Return, Key::Backspace});
        engine::InputQueue::Add(engine::TextEvent{text});
        Step();
        Hit({Key::Return});
    }
    /// Whatever opens over the menu closes again, and what closes opens.
    void PressAllBelow(const SceneObject& page, const std::function<void()>& open)
    {
        const auto found = page.GetComponentsInChildren<engine::Selectable>();
        // Kept as references that can notice the end of their object, because pressing one control
        // may destroy others further down the list.
        const std::vector<engine::Ref<engine::Selectable>> controls(found.begin(), found.end());
        for (const auto& control : controls)
        {
            // The control before this one may have closed the page, or the whole menu with it.
            if (!page.ActiveInHierarchy())
                open();
            // Checked after the page is open again, since controls on a closed page would look
            // inactive and be left out.
            if (!control || !control->ActiveAndEnabled())
                continue;
            SCOPED_TRACE(control->GetObject()->Path());
            Press(*control->GetObject());
            UI().CloseAllPopups(false);
            Step(2);
            // Press types a 7 into text fields, and where the field expects the name of a link,
            // this error is the right answer.
            std::erase_if(m_errors,
                          [](const std::string& error) { return error.ends_with("not defined: 7"); }); // a link
            // The exchange empties the list, so an error is reported for the control that caused
            // it and not again for those after it.
            EXPECT_THAT(std::exchange(m_errors, {}), IsEmpty());
        }
    }
};

TEST_F(DeveloperMenu, EveryControlOfEveryPageCanBePressed)
{
    OpenMenu();
    const SceneObject* pages = engine::FindAllByPath("MenuDebug/Content/Pages").at(0);
    int pressed = 0;
    // The first child is left out. The others are copied into a vector of their own, so that the
    // loop does not depend on the list of children while controls are pressed.
    for (const SceneObject* page : std::vector<SceneObject*>(pages->Children().begin() + 1, pages->Children().end()))
    {
        OpenPage(page->Name());
        EXPECT_TRUE(page->ActiveInHierarchy()) << page->Name();
        PressAllBelow(*page, [&] {
            OpenMenu();
            OpenPage(page->Name());
        });
        ++pressed;
        // The first Escape closes the page and leaves the menu open for the next one; the one
        // after the loop leaves the menu for the hub.
        Hit({Key::Escape});
        EXPECT_FALSE(page->ActiveInHierarchy()) << page->Name();
    }
    // Without a lower limit, a loop that found no pages would pass.
    EXPECT_GT(pressed, 10);
    Hit({Key::Escape});
    WaitForScreen("Hub");
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(DeveloperMenu, TheDeadCanBeTriedOutWithoutARun)
{
    OpenMenu();
    // Counted by height and not by existence: a zombie that is put far below the ground still
    // exists but does not count as standing.
    const auto standing = [] {
        return std::ranges::count_if(engine::FindComponents<ZombieBehaviour>(),
                                     [](auto* zombie) { return zombie->Transform().Position().y > -1100.0f; });
    };
    OpenPage("Trials");
    ASSERT_TRUE(StepUntil([&] { return standing() == 1; })) << "who walks in front";
    Click("Rows/All");
    // The walker in front stays in both counts; the button adds 60 others and the next one takes
    // just those away.
    EXPECT_EQ(standing(), 1 + 60);
    Click("Rows/None");
    EXPECT_EQ(standing(), 1);
    // The pointer is used again after the next click, so the walker has to change its clip without
    // being replaced by a new object.
    const auto* clips = engine::FindAllByPath("Walker/Model").at(0)->GetComponent<engine::ClipPlayer>();
    EXPECT_TRUE(clips->IsPlaying("walk02"));
    Click("Rows/Slice");
    EXPECT_TRUE(clips->IsPlaying("walk01")) << "the blade reaches them";
    Hit({Key::Escape});
    EXPECT_EQ(standing(), 0);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(DeveloperMenu, ThePanelsOfALiveStreamCanBeDraggedUntilItEnds)
{
    OpenMenu();
    OpenPage("Phone");
    Click("Rows/Stream");
    Step(2);
    const auto face = [] { return engine::FindAllByPath("LiveStream/Face").at(0); };
    EXPECT_FALSE(face()->ActiveInHierarchy()) << "a new player's camera is off";
    Click("Controls/Camera");
    ASSERT_TRUE(face()->ActiveInHierarchy());
    const auto place = [&] { return face()->GetComponent<engine::RectTransform>()->AnchoredPosition(); };
    Step(20);
    const engine::Vector2 before = place();
    // The touch begins in the middle of the panel, so that the panel is what it takes hold of.
    const engine::Vector2 hand = engine::ScreenBox(*face()).Middle();
    const auto touch = [&](engine::TouchPhase phase, float way) {
        engine::InputQueue::Add(engine::TouchEvent{0, phase, {hand.x - way, hand.y}});
        Step();
    };
    touch(engine::TouchPhase::Began, 0);
    for (const float way : {20, 60, 100})
        touch(engine::TouchPhase::Moved, way);
    touch(engine::TouchPhase::Ended, 100);
    // The finger moves 100 to the left across the screen. The position of the panel need not be
    // measured in screen pixels, so the test asks for more than half of that only.
    EXPECT_LT(place().x, before.x - 50.0f);

    Click("Controls/Stop");
    Step(2);
    // The panel has to be gone, not just hidden: FindAllByPath still found it while the camera was
    // off.
    EXPECT_TRUE(engine::FindAllByPath("LiveStream/Face").empty());
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(DeveloperMenu, ThePageAboutOtherGamesOpensWhereThePlayerReadsPages)
{
    // Captured by reference and filled in below, because the address of the page is known only
    // when the server exists. The server puts it into its answer when a request comes.
    std::string page;
    const engine::test::LocalServer server{[&page](const std::string& request) {
        return engine::test::Found(request.starts_with("GET /xpromo")
                                       ? R"({"ResponseObject": {"url": ")" + page + R"(", "id": 3}})"
                                       : "a page");
    }};
    page = server.Address("/other-game");
    ConfigManager::Instance().GetConfig<CrossPromoConfig>()->UrlBase = server.Address("/xpromo/?games[]=");
    OpenMenu();
    OpenPage("Phone");
    // A different link is opened before each press, so the second round cannot pass on what the
    // first one left behind.
    for (int time = 0; time < 2; ++time)
    {
        engine::Device::OpenLink("https://example.org"); // another one
        Click("Rows/Promotion");
        EXPECT_TRUE(StepUntil([&] { return engine::Device::LastOpenedLink() == page; }));
    }
    // The 3 is the id from the server's answer, kept as an int32.
    EXPECT_EQ(KeyValueStorage::TryGetValue<int32_t>("xp:li"), 3);
}

TEST_F(DeveloperMenu, WhoPlaysCanBeSignedInAgain)
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    // User is null until the sign-in at the start is through, and the next line needs its id.
    ASSERT_TRUE(StepUntil([&] { return online->Ready() && online->User(); }));
    const int64_t player = online->User()->OrbaltID;
    int signedIn = 0;
    // The event also comes without a user, so only calls that bring one are counted.
    const auto hearing =
        online->GetService<UserService>()->LoginChanged.Add([&](const auto& user) { signedIn += user != nullptr; });
    OpenMenu();
    OpenPage("Online");
    Click("Rows/SignIn");
    EXPECT_TRUE(StepUntil([&] { return signedIn == 1; }));
    // Signing in again has to lead back to the same player and not create another.
    EXPECT_EQ(online->User()->OrbaltID, player);
}

TEST_F(DeveloperMenu, TheToolsOverARunCanBePressedToo)
{
    EnterRun("Level02");
    const SceneObject* tools =
        engine::Instantiate(*AssetBundleManager::Instance()->LoadAsset<SceneObject>("ui", "Developer/Tools"));
    Step(2);
    Click("Handle");
    const SceneObject* panel = tools->FindChild("Panel");
    ASSERT_TRUE(panel->ActiveInHierarchy());
    EXPECT_TRUE(engine::FindAllByPath("Rows/Camera").at(0)->ActiveInHierarchy()) << "the camera is not found";
    // Over a run there is no menu to reopen, so a click on the handle is enough to bring the panel
    // back.
    PressAllBelow(*panel, [this] { Click("Handle"); });
    Press(*engine::FindAllByPath("Rows/TextureDetail").at(0)); // off again: it would outlast the run
    Click("Handle");
    EXPECT_FALSE(panel->ActiveInHierarchy());
}

TEST_F(DeveloperMenu, ASoakLeavesAPageAboutTheRunsThatWerePlayed)
{
    OpenMenu();
    OpenPage("Soak");
    EXPECT_EQ(TextOf("Soak/Right/Rows/Send/Value"), "No Results");
    Click("Soak/Left/Rows/Mode");
    engine::Instantiate(*AssetBundleManager::Instance()->LoadAsset<SceneObject>("ui", "Developer/Tools"));
    EnterRun("Level02");
    // 250 frames of 0.04 seconds are ten seconds of play, from which the soak takes its 25.00
    // frames a second. The results are looked at after LeaveRun.
    Step(250);
    LeaveRun();

    EXPECT_EQ(engine::Preferences::GetInt(SoakManager::HasResultsKey), 1);
    // If the file cannot be read, value() throws, so a missing page ends the test and is not taken
    // for an empty one.
    const auto read = [](std::string_view name) { return engine::ReadWholeFile(engine::DataFolder() / name).value(); };
    EXPECT_THAT(read(SoakManager::ResultsFileName),
                AllOf(HasSubstr("<h2>Level02</h2>"), HasSubstr("25.00"), HasSubstr("feet")));
    EXPECT_THAT(read(SoakManager::SubjectFileName), StartsWith("Soak completed all levels"));
}

TEST_F(DeveloperMenu, ToolsOverTheHubShowItsPanelsInTurn)
{
    engine::Instantiate(*AssetBundleManager::Instance()->LoadAsset<SceneObject>("ui", "Developer/Tools"));
    Step(2);
    Click("Handle");
    SceneObject& next = *engine::FindAllByPath("Rows/NextPanel").at(0);
    // The first press brings up a name and the second has to bring a different one. The check for
    // empty text rules out a row that shows nothing after the first press.
    Press(next);
    const std::string first = TextOf("Rows/Spotlight/Value");
    Press(next);
    EXPECT_NE(first, "");
    EXPECT_NE(TextOf("Rows/Spotlight/Value"), first);
}

TEST_F(DeveloperMenu, APresetEndsTheSaveAndTheGameStartsAtItsChapter)
{
    // An amount that the preset does not have: finding 400 afterwards shows that the old save was
    // replaced and not added to.
    Profile().SetValue("PremiumCurrency", 123456);
    OpenMenu();
    OpenPage("Save");
    Click("Save/Left/Rows/Presets");
    WaitForScreen("DebugLoadProfilePreset");
    Click("Rows/Preset(Clone)[3]");
    WaitForScreen("Hub");
    // The index counts from 0, so 2 is the third chapter, the one whose stage is opened below.
    EXPECT_EQ(Profile().GetCurrentChapterIndex(), 2);
    EXPECT_EQ(Profile().GetValue("PremiumCurrency"), 400);
    UI().Trigger("FrameStoryOnClick");
    WaitForScreen("StageSelect");
    Step(60);
    Click("Chapter03/Stage1");
    WaitForScreen("StageDetails");
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(DeveloperMenu, EachPresetPutsThePlayerWhereItSays)
{
    const auto presets = engine::Resources::LoadAll<ProfilePreset>("ProfilePresets");
    ASSERT_EQ(presets.size(), 9u);
    for (const ProfilePreset* preset : presets)
    {
        SCOPED_TRACE(preset->Name());
        // The presets are loaded one after another into the same profile, so what it has cached
        // from the one before has to go first. The profile is told about the new values after they
        // have been written.
        Profile().ClearCache();
        ProfileEditingDebug::LoadProfilePreset(*preset);
        Profile().OnProfilePresetLoaded();
        const bool isOver = preset->Name() == "The end";
        const bool isNew = preset->Name() == "New player";
        EXPECT_EQ(Profile().IsFinalCompleted(), isOver);
        // Apart from the two special ones, the last character of the name is the chapter where the
        // player stands, and the chapters before it are complete: a name that ends in 3 gives '3'
        // - '1' = 2.
        EXPECT_EQ(Profile().GetLastCompleteChapter(), isOver ? 7 : isNew ? 0 : preset->Name().back() - '1');
        EXPECT_EQ(Profile().GetValue("NUFStep").ToInt32() > 1000, !isNew);
    }
}

TEST_F(DeveloperMenu, TextsOfAPresetBecomeTheValuesThatTheyStandFor)
{
    using enum ProfileValueType;
    // For a Boolean, "True" and "1" count as true, while "true" in small letters does not. A
    // Double that cannot be read stays a text. ByText picks the kind from the text itself: 5
    // becomes an int32, 5.5 a float, and a list with semicolons stays a text.
    const struct
    {
        const char* text;
        ProfileValueType type;
        Value stored;
    } cases[] = {
        {"True", Boolean, true},
        {"1", Boolean, true},
        {"true", Boolean, false},
        {"0.5", Double, 0.5},
        {"soon", Double, "soon"},
        {"5", ByText, 5},
        {"5.5", ByText, 5.5f},
        {"3;12;14", ByText, "3;12;14"},
        {"2024-05-31", ByText, base::DateTime::Parse("2024-05-31")},
    };
    for (const auto& [text, type, stored] : cases)
    {
        ProfileEditingDebug::ApplyValue("Tried", text, type);
        // Values are equal only if their kinds are too, so this also checks that 5.5 was stored as
        // a float and not as a double. The cases share one key, each replacing the value of the
        // one before.
        EXPECT_EQ(KeyValueStorage::GetValue("Tried", Value()), stored) << text;
    }
}

TEST_F(DeveloperMenu, LabelsShowTheirLongestTranslationUntilItIsSwitchedOff)
{
    // The label exists before the switch is pressed, so the change has to reach texts that are
    // already shown.
    SceneObject* label = SceneObject::Create("Label");
    auto* text = label->AddComponent<SmartText>();
    label->AddComponent<LocaliseText>()->SetKey("GENERAL_CANCEL");
    const std::string english = text->GetText();
    OpenMenu();
    OpenPage("Language");
    Click("Rows/Longest");
    EXPECT_GT(text->GetText().size(), english.size());
    Click("Rows/Longest");
    EXPECT_EQ(text->GetText(), english);
}

TEST_F(DeveloperMenu, TheLanguageCanBeSwitchedToAndFroInAnyOfItsPlaces)
{
    OpenMenu();
    OpenPage("Language");
    // The language can be chosen by its own row or from the list, and the rows that show it have
    // to follow whichever was used.
    Click("Rows/german");
    EXPECT_EQ(TextOf("Rows/Languages/Value"), "german");
    EXPECT_EQ(TextOf("Rows/Next/Value"), "Language:\ngerman");
    Click("Rows/Languages");
    Click("Option(Clone)[1]"); // English
    EXPECT_EQ(TextOf("Rows/Next/Value"), "Language:\nenglish");
    Click("Rows/german");
    EXPECT_EQ(TextOf("Rows/Next/Value"), "Language:\ngerman");
}

TEST_F(DeveloperMenu, SettingsStepThroughTheirOptions)
{
    OpenMenu();
    OpenPage("Picture");
    // A reference to the settings in use, so the test can set a starting value and see what a
    // click made of it.
    engine::PictureQuality& quality = engine::Picture::Quality();
    const auto next = [this](const std::string& row) {
        Click("Rows/" + row);
        return TextOf("Rows/" + row + "/Value");
    };
    quality.textureLimit = 3;
    EXPECT_EQ(next("Textures"), "Full Res");
    // From a size that is none of the options, the click lands on 0 with an empty text instead of
    // failing.
    quality.shadowSize = 777; // no option
    EXPECT_EQ(next("ShadowResolution"), "");
    EXPECT_EQ(quality.shadowSize, 0);
    EXPECT_EQ(next("Shadows"), "Hard Shadows");
    // The size was 0 after the click before, so switching the shadows on has to give them a size
    // as well.
    EXPECT_GT(quality.shadowSize, 0);

    engine::Slider& slider = *engine::FindAllByPath("Rows/LodBias").at(0)->GetComponent<engine::Slider>();
    engine::TextLabel& label = *engine::FindAllByPath("Rows/LodBias/Value").at(0)->GetComponent<engine::TextLabel>();
    float told = 0.0f;
    const auto tell = [&](float value) { told = value; };
    // The last argument tells whether the number is added to the slider or replaces its value:
    // 2.995 is set, then 0.01 is added. The result has to be exactly 3 and not 3.005, in the
    // callback as well as in the label.
    FeatureSettingsDebugHandler::UpdateSliderProperty(tell, slider, 2.995f, "Loads:", label, false);
    FeatureSettingsDebugHandler::UpdateSliderProperty(tell, slider, 0.01f, "Loads:", label, true);
    EXPECT_EQ(told, 3.0f);
    EXPECT_EQ(label.GetText(), "Loads: 3.00");
}

TEST_F(DeveloperMenu, NumbersAreTakenOverAsTypedButForNonsense)
{
    // Stored before the page opens, so the field begins with a single character. The Backspace in
    // Write removes it, and 12 then stands alone.
    TrackingStorage::SetValue(TrackingStorage::ActiveDaysKey, 5);
    OpenMenu();
    OpenPage("Save");
    const auto type = [this](const std::string& text) {
        engine::EventSystem::Current()->Select(engine::FindAllByPath("Rows/DaysActive").at(0));
        Write(text);
        return TrackingStorage::GetValue<int32_t>(TrackingStorage::ActiveDaysKey, -1);
    };
    EXPECT_EQ(type("12"), 12);
    // Text that is no number must leave the stored value as it was, neither 0 nor the -1 that
    // stands for a missing key.
    EXPECT_EQ(type("many"), 12);
}

} // namespace
