#include "support/StartedGame.h"

#include "screens/menu/CreditsPopup.h"
#include "text/SmartText.h"
#include "ui/widgets/TextList.h"

#include <gmock/gmock.h>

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
    for (int i = 0; i < 10000 && loops == 0; ++i)
        popup->TextList()->UpdateScrolling(50.0f);
    EXPECT_EQ(loops, 1);
    Click("CreditsPopup/Close");
    WaitForScreen("Hub");
    EXPECT_THAT(m_errors, ElementsAre());
}

} // namespace
