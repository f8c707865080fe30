/*
 * Drives the log screen through clicks on object paths and reads back its rows, labels and the
 * clipboard. The fixture starts the menus, empties the log, writes two plain lines and one warning
 * and only then opens the screen, so every test begins with the same three lines. The severity
 * switches outlive the screen, so tests switch back on what they switch off.
 */
#include "engine/controls/Aim.h"
#include "engine/controls/TextField.h"
#include "engine/device/Clipboard.h"
#include "engine/log/Log.h"
#include "support/StartedGame.h"
#include "telemetry/log/BrenzoLog.h"

#include <gmock/gmock.h>

using engine::Log;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace
{

class LogScreen : public StartedGameTest
{
protected:
    void SetUp() override
    {
        StartMenus();
        // Must follow the start of the menus, whose own messages would otherwise enter the counts,
        // such as the 1 expected for warnings.
        GameContext::Instance()->BrenzoLog->ClearMessages();
        Log::Plain("Scout: The road is clear");
        Log::Warning("Scout: Something moves");
        Log::Plain("Scout: It was the wind");
        UI().Trigger("LaunchDebugLogging");
        WaitForScreen("DebugLogging");
        Step(20);
    }
    /// Of this test's own lines.
    static std::vector<std::string> Rows()
    {
        std::vector<std::string> texts = TextsOf("DebugLogging/Content/List/Rows");
        // The game may log lines of its own at any time, so only those with the test's prefix are
        // compared.
        std::erase_if(texts, [](const std::string& text) { return !text.starts_with("Scout"); });
        return texts;
    }
};

TEST_F(LogScreen, ShowsTheSeveritiesThatAreOnAndCountsAll)
{
    EXPECT_THAT(Rows(), ElementsAre("Scout: The road is clear", "Scout: Something moves", "Scout: It was the wind"));
    EXPECT_EQ(TextOf("Content/Warnings/Text"), "Warning\n(1)");
    Click("Content/Warnings");
    EXPECT_THAT(Rows(), ElementsAre("Scout: The road is clear", "Scout: It was the wind"));
    EXPECT_EQ(TextOf("Content/Warnings/Text"), "Warning\n(1)");

    Log::Plain("Scout: Too late for this list");
    Click("Content/Back");
    WaitForScreen("Hub");
    UI().Trigger("LaunchDebugLogging");
    WaitForScreen("DebugLogging");
    Step(20);
    // Two plain lines from the start and the late one make 3; the hidden warning makes 4 once it
    // is switched on again.
    EXPECT_EQ(Rows().size(), 3u); // still without warnings
    Click("Content/Warnings");
    EXPECT_EQ(Rows().size(), 4u);
}

TEST_F(LogScreen, FiltersOnceThePanelIsClosed)
{
    Click("Content/Choose");
    Step(10);
    engine::FindAllByPath("Filter/Panel/Message").front()->GetComponent<engine::TextField>()->SetText("ROAD");
    Click("Panel/Message/Apply");
    // Applying the text leaves the list alone while the panel is open; the rows shrink from 3 to 1
    // when it closes. The match ignores case, as ROAD finds "road".
    EXPECT_EQ(Rows().size(), 3u);
    Click("Panel/Close");
    EXPECT_THAT(Rows(), ElementsAre("Scout: The road is clear"));
    EXPECT_EQ(TextOf("Content/FilterInfo"), "3/3 categories\nFiltering by: \"ROAD\"");

    Click("Content/Choose");
    Click("Panel/Message/Clear");
    Click("Panel/None");
    Click("Panel/Close");
    EXPECT_EQ(TextOf("Content/FilterInfo"), "0/3 categories\nFiltering by: N/A");
    // Unlike the severity switches, the category filter does lower the counts.
    EXPECT_EQ(TextOf("Content/Logs/Text"), "Log\n(0)");
}

TEST_F(LogScreen, CopiesOneOrAll)
{
    // A known text shows that Copy leaves the clipboard alone while no row is chosen.
    engine::Clipboard::SetText("before");
    Click("Content/Copy");
    EXPECT_EQ(engine::Clipboard::GetText(), "before");
    Click("Rows/Message(Clone)[2]");
    EXPECT_THAT(TextOf("Details/Rows/Text"), StartsWith("Scout: Something moves\n\n"));
    Click("Content/Copy");
    EXPECT_EQ(engine::Clipboard::GetText(), TextOf("Details/Rows/Text"));
    Click("Content/Logs"); // it moves up, and stays chosen
    EXPECT_THAT(TextOf("Details/Rows/Text"), StartsWith("Scout: Something moves\n\n"));
    Click("Content/Warnings");
    // With its severity hidden the chosen line loses its details as well.
    EXPECT_EQ(TextOf("Details/Rows/Text"), "");
    Click("Content/CopyAll");
    // Both severities are off by now, yet the warning is copied: CopyAll does not depend on the
    // visible rows.
    EXPECT_THAT(engine::Clipboard::GetText(), HasSubstr("\n" + std::string(46, '-') + "\nScout: Something moves\n\n"));
    Click("Content/Clear");
    Click("Content/CopyAll");
    // With an empty log CopyAll overwrites the clipboard with nothing, where Copy without a choice
    // keeps the old text.
    EXPECT_THAT(engine::Clipboard::GetText(), IsEmpty());
    Click("Content/Logs"); // other tests see them too
    Click("Content/Warnings");
}

} // namespace
