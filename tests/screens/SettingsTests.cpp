#include "core/config/Links.h"
#include "engine/assets/Preferences.h"
#include "engine/controls/Aim.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScreenBox.h"
#include "engine/device/Window.h"
#include "engine/input/InputEvents.h"
#include "engine/picture/Picture.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "online/OnlineServiceManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/SettingsOverlay.h"
#include "support/InboxMessages.h"
#include "support/StartedGame.h"
#include "text/Localisation.h"
#include "text/SmartText.h"

#include <gmock/gmock.h>

#include <set>

namespace
{

class SettingsTest : public StartedGameTest
{
protected:
    void SetUp() override { StartMenus(); }
    void TearDown() override
    {
        engine::Preferences::Delete("QualitySetting"); // it would outlast the save
        EXPECT_THAT(m_errors, testing::IsEmpty());
    }

    static OnlineServiceManager& Backend() { return *GameContext::Instance()->OnlineServiceManager; }
    static bool Shows(const std::string& path)
    {
        return UI().GetTopMostPopup()->GetObject()->FindChild("Content/" + path)->ActiveInHierarchy();
    }
    static std::string EngineLevel() { return engine::QualityLevels::Names().at(engine::QualityLevels::Selected()); }

    /// The tabs that look pressed: "SettingsInbox" would be two.
    static std::string LitTabs()
    {
        std::string lit;
        for (const std::string tab : {"Settings", "Controls", "Inbox"})
            lit += Shows("Tabs/" + tab + "/Selected") ? tab : "";
        return lit;
    }

    void Open()
    {
        Click("Frame/Menu");
        WaitForScreen("HamburgerMenu");
        Step(15);
    }
    void Close()
    {
        Click("HamburgerMenu/Back");
        WaitForScreen("Hub");
        Step(15);
    }
    void ApplyQuality(const std::string& tier)
    {
        Click("Rows/Graphics");
        Click("PopupGFX/" + tier);
        Click("PopupGFX/First");
        Step(30);
    }
};

TEST_F(SettingsTest, ATabAnswersToAFingerThatRestsOnIt)
{
    Open();
    const auto touch = [this](engine::TouchPhase phase, engine::Vector2 point) {
        engine::InputQueue::Add(engine::TouchEvent{0, phase, point});
        Step(5);
    };
    const auto ink = [](const std::string& tab) {
        return engine::FindAllByPath("HamburgerMenu/Tabs/" + tab + "/Label")
            .at(0)
            ->GetComponent<SmartText>()
            ->GetColour()
            .a;
    };
    const engine::Vector2 tab = engine::Aim::At("Tabs/Controls").point.value();
    touch(engine::TouchPhase::Began, tab);
    EXPECT_LT(ink("Controls"), 0.8f);
    EXPECT_FLOAT_EQ(ink("Settings"), 1.0f);
    touch(engine::TouchPhase::Moved, tab - engine::Vector2(0, 300)); // they think better of it
    touch(engine::TouchPhase::Ended, tab - engine::Vector2(0, 300));
    EXPECT_FLOAT_EQ(ink("Controls"), 1.0f);
    EXPECT_EQ(LitTabs(), "Settings");

    touch(engine::TouchPhase::Began, tab);
    touch(engine::TouchPhase::Ended, tab);
    EXPECT_FLOAT_EQ(ink("Controls"), 1.0f);
    EXPECT_EQ(LitTabs(), "Controls");
}

TEST_F(SettingsTest, ALowerQualityIsDrawnAtOnceAndKept)
{
    Open();
    EXPECT_EQ(TextOf("Graphics/Value"), "High");
    ApplyQuality("Low");
    WaitForScreen("HamburgerMenu");
    EXPECT_EQ(TextOf("Graphics/Value"), "Low");
    EXPECT_FALSE(engine::Picture::Quality().finishing);

    engine::QualityLevels::Select(2);
    Restart();
    EXPECT_EQ(EngineLevel(), "Good");
    EXPECT_EQ(DeviceQualityManager::CurrentQuality(), QualitySetting::Low);
}

TEST_F(SettingsTest, AHigherQualityHasToBeConfirmed)
{
    Open();
    ApplyQuality("Max");
    Click("ConfirmationPopup/First");
    WaitForScreen("PopupGFX");
    Step(30);
    EXPECT_TRUE(Shows("Panel/Space/Max/Tick"));
    EXPECT_FALSE(Shows("Panel/Space/High/Tick"));
    EXPECT_EQ(EngineLevel(), "Fantastic");

    Click("PopupGFX/First");
    Click("ConfirmationPopup/Second");
    WaitForScreen("HamburgerMenu");
    EXPECT_EQ(EngineLevel(), "Max");
}

TEST_F(SettingsTest, OnlyAChangeMakesTheQualityThePlayersOwn)
{
    Open();
    ApplyQuality("High");
    WaitForScreen("HamburgerMenu");
    EXPECT_FALSE(engine::Preferences::Has("QualitySetting"));

    Click("Rows/Graphics");
    WaitForScreen("PopupGFX");
    EXPECT_FALSE(Shows("Panel/Space/Rates")) << "a desktop would not heed them";
    UI().GetTopMostPopup()->GetObject()->FindChild("Content/Panel/Space/Rates")->SetActive(true);
    Click("Rates/Rate60");
    EXPECT_TRUE(Shows("Panel/Space/Rates/Rate60/Tick"));
    EXPECT_FALSE(Shows("Panel/Space/Rates/Rate30/Tick"));
    Click("PopupGFX/First");
    WaitForScreen("HamburgerMenu");
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PreferedFramerate).ToInt32(), 60);
    EXPECT_EQ(engine::Preferences::GetInt("QualitySetting"), 2);
}

TEST_F(SettingsTest, TheGameFillsTheScreenAgainAtTheNextStart)
{
    Open();
    EXPECT_FALSE(Shows("General/Rows/More/FullScreen/Track/On"));
    Click("More/FullScreen");
    EXPECT_TRUE(Shows("General/Rows/More/FullScreen/Track/On"));
    Restart();
    EXPECT_EQ(engine::Window::ChosenFullScreen(), true);
    Open();
    EXPECT_TRUE(Shows("General/Rows/More/FullScreen/Track/On"));
    Click("More/FullScreen");
    EXPECT_EQ(engine::Window::ChosenFullScreen(), false);
}

TEST_F(SettingsTest, ALanguageChangesAllTextsAndIsKept)
{
    const std::vector<std::string> hub = TextsOf("Hub");
    Open();
    Click("Rows/Language");
    WaitForScreen("LanguageSelectPopup");
    Step(20);
    EXPECT_TRUE(Shows("Panel/Space/English/Tick"));
    EXPECT_FALSE(CanClick("Space/English"));
    Click("Space/German");
    WaitForScreen("HamburgerMenu");
    Step(20);
    EXPECT_EQ(TextOf("Graphics/Value"), "Hoch");
    EXPECT_EQ(TextOf("Language/Value"), "Deutsch");
    Close();
    const std::vector<std::string> switched = TextsOf("Hub");
    EXPECT_NE(switched, hub);

    Restart();
    WaitForScreen("Hub");
    Step(50);
    EXPECT_EQ(TextsOf("Hub"), switched) << "nothing had stayed English";
    Open();
    Click("Rows/Language");
    WaitForScreen("LanguageSelectPopup");
    EXPECT_TRUE(Shows("Panel/Space/German/Tick"));
    EXPECT_EQ(Localisation::Instance()->CurrentLanguage(), "german");
    Click("Space/English");
}

TEST_F(SettingsTest, SpanishIsMarkedForWhoeverHasItFromAmerica)
{
    Localisation::Instance()->SwitchLanguage("spanish_mexico", false);
    Open();
    Click("Rows/Language");
    WaitForScreen("LanguageSelectPopup");
    Step(20);
    EXPECT_TRUE(Shows("Panel/Space/Spanish/Tick"));
}

TEST_F(SettingsTest, TiltIsOfferedOnlyWhereTheDeviceFeelsHowItIsHeld)
{
    Profile().SetValue(ProfileKeys::InputScheme, 2); // on another device
    Open();
    Click("Tabs/Controls");
    EXPECT_FALSE(Shows("Steering/Touch/Regular/Tilt"));
    EXPECT_TRUE(Shows("Steering/Touch/Regular/Stick/Chosen"));
    EXPECT_EQ(Profile().GetValue(ProfileKeys::InputScheme).ToInt32(), 2);
}

TEST_F(SettingsTest, SoundAndSteeringAreKept)
{
    engine::InputQueue::Add(engine::TiltEvent{});
    ClickWith(Pointer::Finger);
    Open();
    Click("Music/Slider");
    Click("Effects/Button");
    Click("Tabs/Controls");
    EXPECT_TRUE(Shows("Steering/Touch/Regular/Stick/Chosen"));
    Click("Regular/Tilt");
    Click("Touch/Mirror");
    EXPECT_TRUE(Shows("Steering/Touch/Mirrored/Tilt/Chosen"));
    Close();

    Restart();
    EXPECT_NEAR(Profile().GetValue(ProfileKeys::MusicVolume).ToSingle(), 0.5f, 0.05f);
    EXPECT_TRUE(Profile().GetValue(ProfileKeys::SFXMuted).ToBoolean());
    EXPECT_EQ(Profile().GetValue(ProfileKeys::InputScheme).ToInt32(), 5);
}

TEST_F(SettingsTest, AKnobAtEitherEndIsGrippedByBothHalves)
{
    using engine::TouchPhase;
    const auto pull = [this](const std::string& sound, float fromItsMiddle, float along) {
        const engine::ScreenBox knob(*engine::FindAllByPath(sound + "/Slider/Track/Knob").at(0));
        const engine::Vector2 grip = knob.Middle() + engine::Vector2(fromItsMiddle, 0.0f);
        const std::pair<TouchPhase, float> drag[] = {
            {TouchPhase::Began, 0.0f}, {TouchPhase::Moved, along}, {TouchPhase::Ended, along}};
        for (const auto& [phase, way] : drag)
        {
            engine::InputQueue::Add(engine::TouchEvent{0, phase, grip + engine::Vector2(way, 0.0f)});
            Step(2);
        }
    };
    Open();
    for (const auto& [sound, key] : {std::pair("Music", ProfileKeys::MusicVolume), {"Effects", ProfileKeys::SFXVolume}})
    {
        SCOPED_TRACE(sound);
        const auto volume = [key] { return Profile().GetValue(key).ToSingle(); };
        pull(sound, 20.0f, -100.0f);
        EXPECT_LT(volume(), 0.9f);
        pull(sound, 0.0f, -1000.0f);
        EXPECT_EQ(volume(), 0.0f);
        pull(sound, -20.0f, 100.0f);
        EXPECT_GT(volume(), 0.1f);
    }
}

TEST_F(SettingsTest, TellsWhatEachKeyOrButtonDoes)
{
    using testing::ElementsAre;
    Open();
    Click("Tabs/Controls");
    EXPECT_THAT(TextsOf("Keys"), ElementsAre("A / D", "Steer", "Space", "Shoot", "R", "Swap", "G", "Grenade", "E",
                                             "Ability", "Q", "Companion"));
    engine::InputQueue::Add(engine::GamepadEvent{0, "Xbox One Controller"});
    Hit({engine::JoystickButton(1, 12)});
    EXPECT_THAT(TextsOf("Keys"), ElementsAre("Left stick", "Steer", "RT", "Shoot", "Y", "Swap", "B", "Grenade", "X",
                                             "Ability", "LB", "Companion"));
}

TEST_F(SettingsTest, OpensAtTheInboxWhileSomethingWaitsUnlessToldOtherwise)
{
    for (const auto& [waiting, badge] : {std::pair(3, "3"), {8, "8"}, {9, "9+"}})
    {
        InboxMessages::ShowUnseen(waiting);
        Open();
        EXPECT_TRUE(Shows("Mail"));
        EXPECT_EQ(LitTabs(), "Inbox");
        EXPECT_EQ(TextOf("Tabs/Inbox/Badge"), badge);
        Close();
    }
    InboxMessages::ShowUnseen(0);
    SettingsOverlay::OverrideDefaultTab(SettingsOverlay::SettingsTab::Controls);
    Open();
    EXPECT_TRUE(Shows("Steering"));
    EXPECT_EQ(LitTabs(), "Controls");
    EXPECT_FALSE(Shows("Tabs/Inbox/Badge"));
    Close();
    UI().Trigger("FrameHamburgerOnClick"); // as links and messages do, at any moment of a frame
    WaitForScreen("HamburgerMenu");
    Step(15);
    EXPECT_TRUE(Shows("General"));
    EXPECT_EQ(LitTabs(), "Settings");
}

TEST_F(SettingsTest, ListsMessagesByExpiryWithOnePinnedInFront)
{
    Open();
    Click("Tabs/Inbox");
    EXPECT_TRUE(Shows("Mail/Empty"));

    Click("Tabs/Inbox");
    EXPECT_TRUE(Shows("Mail/Empty")) << "a tab that is pressed already does nothing";

    using InboxMessages::Make;
    InboxMessages::Show({Make(9, 2, {{"Summary", "soon over"}}),
                         Make(10, 1, {{"Summary", "pinned too"}, {"Pinned", 1}}),
                         Make(11, 3, {{"Summary", "pinned"}, {"Pinned", 1}}), Make(12, 4, {{"Summary", "lasting"}}),
                         Make(5, 5, {{"Summary", "of an event"}}),
                         Make(9, 6, {{"Summary", "for others"}, {"SpecifiedPlatform", "ios"}})});
    Backend().PlayerInbox().OnPlayerInboxRefresh.Raise();
    Step();
    std::vector<std::string> titles;
    for (int row = 1; row <= 4; ++row)
        titles.push_back(TextOf("Messages/Rows/Message(Clone)[" + std::to_string(row) + "]/Title"));
    EXPECT_THAT(titles, testing::ElementsAre("pinned", "lasting", "soon over", "pinned too"));
    EXPECT_FALSE(engine::FindAllByPath("Messages/Rows/Message(Clone)[5]").size());
}

TEST_F(SettingsTest, OffersNothingThatLeadsNowhere)
{
    Open();
    EXPECT_EQ(Shows("General/Rows/More/Support"), Brenzo::Core::Links::HasCustomerSupport());
    EXPECT_FALSE(Shows("General/Player/Rename"));
    EXPECT_EQ(TextOf("Player/Number"), Localisation::Translate("CONNECTING_OBX"));

    const auto user = std::make_shared<Brenzo::Orbalt::User>();
    user->OrbaltID = 10482;
    user->Alias = "Gritter Four";
    Backend().SetUser(user);
    Backend().SetReady(true);
    Step(60);
    EXPECT_EQ(TextOf("Player/Number"), "Player ID 10482");
    EXPECT_EQ(TextOf("Player/Name"), "Gritter Four");
    EXPECT_TRUE(Shows("General/Player/Rename"));
}

TEST_F(SettingsTest, KeysReachTheCreditsAndComeBack)
{
    using enum engine::Key;
    const auto selected = [] { return engine::EventSystem::Current()->Selected()->Name(); };
    Open();
    Hit({UpArrow, UpArrow, UpArrow, UpArrow, UpArrow, UpArrow});
    std::set<std::string> passed;
    for (int step = 0; step < 6; ++step)
    {
        passed.insert(selected());
        Hit({DownArrow});
    }
    EXPECT_THAT(passed, testing::IsSupersetOf({"Graphics", "Language"}));
    if (selected() != "Credits") // they stand beside each other
        Hit({selected() == "FullScreen" ? RightArrow : LeftArrow});
    Hit({Return});
    WaitForScreen("CreditsPopup");
    Step(20);
    Hit({Escape});
    WaitForScreen("HamburgerMenu");
    Step(20);
    EXPECT_EQ(selected(), "Credits");
    Hit({Escape});
    WaitForScreen("Hub");
}

} // namespace
