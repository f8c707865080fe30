/*
 * Opens the credits popup from the running menus and checks its scrolling, its effect on the
 * screen below and its translations. The tests go through the UI's triggers and clicks, then step
 * the game until screens have changed. After closing, they step on further, because a popup takes
 * a while to go and the screen below to come back.
 */
#include "support/MenuTour.h"
#include "support/Shipped.h"
#include "support/StartedGame.h"

#include "engine/assets/Assets.h"
#include "engine/controls/Font.h"
#include "screens/menu/CreditsPopup.h"
#include "text/SmartText.h"
#include "ui/widgets/texts/TextList.h"

#include <gmock/gmock.h>

#include <set>

using testing::ElementsAre;

namespace
{

using Credits = StartedGameTest;

TEST_F(Credits, ScrollInALoopAndClose)
{
    StartMenus();
    UI().Trigger("LaunchCreditsPopup");
    WaitForScreen("CreditsPopup");
    auto* popup = UI().GetTopMostPopup()->GetComponent<CreditsPopup>();
    Step(2);
    EXPECT_GT(popup->TextList()->GetObject()->ChildCount(), 20);
    EXPECT_EQ(popup->TextList()->GetObject()->Child(0)->GetComponent<SmartText>()->GetText(), "<b>Cold Mile</b>");

    int loops = 0;
    popup->TextList()->OnTextLooped.Add(popup, [&] { ++loops; });
    // The limit of 10000 rounds ends the test with a failure instead of a hang if the text never
    // loops.
    for (int i = 0; i < 10000 && loops == 0; ++i)
        popup->TextList()->UpdateScrolling(50.0f);
    EXPECT_EQ(loops, 1);
    Click("CreditsPopup/Close");
    WaitForScreen("Hub");
    EXPECT_THAT(m_errors, ElementsAre());
}

TEST_F(Credits, RestTheHubBelowThemAndNoOtherScreen)
{
    StartMenus();
    // Opens the credits and tells whether the screen below is still active; that screen has to
    // remain the current one under the popup.
    const auto open = [this](std::string_view screen) {
        UI().Trigger("LaunchCreditsPopup");
        WaitForScreen("CreditsPopup");
        Step(5);
        EXPECT_EQ(UI().CurrentScreen()->Name(), screen);
        return UI().CurrentScreen()->GetObject()->ActiveSelf();
    };
    EXPECT_FALSE(open("Hub"));
    Click("CreditsPopup/Close");
    Step(60);
    EXPECT_TRUE(UI().PlayerHub()->GetObject()->ActiveSelf());
    EXPECT_FALSE(open("Hub"));
    UI().CloseAllPopups(false); // as a link does
    Step(5);
    EXPECT_TRUE(CanClick("Hub/Play"));

    UI().Trigger("FrameStoryOnClick");
    WaitForScreen("StageSelect");
    Step(60);
    // Only the hub is switched off under the credits. Closing them here must not wake the hub,
    // since another screen is current.
    EXPECT_TRUE(open("StageSelect"));
    Click("CreditsPopup/Close");
    Step(60);
    EXPECT_FALSE(UI().PlayerHub()->GetObject()->ActiveSelf());
    EXPECT_THAT(m_errors, ElementsAre());
}

TEST_F(Credits, AreInEachLanguageOfTheGame)
{
    StartMenus();
    // Has to come before the loop, which switches through the languages and may need the font's
    // bulk data.
    EXPECT_FALSE(engine::Resources::Load<engine::Font>("Fonts/Japanese")->HasBulk()) << "most players never need it";
    std::set<std::string> thanks;
    for (const std::string& language : ShippedLanguages())
    {
        MenuTour::Use(language);
        UI().Trigger("LaunchCreditsPopup");
        WaitForScreen("CreditsPopup");
        Step(2);
        const auto* lines = UI().GetTopMostPopup()->GetComponent<CreditsPopup>()->TextList()->GetObject();
        thanks.insert(lines->Child(1)->GetComponent<SmartText>()->GetText());
        Click("CreditsPopup/Close");
        Step(60); // until it is gone: before, it would just come back
    }
    // A set drops duplicates, so the sizes match only if the line below the title differs in every
    // language.
    EXPECT_EQ(thanks.size(), ShippedLanguages().size());
}

} // namespace
