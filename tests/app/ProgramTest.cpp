/*
 * Starts the built program as a child process without a window and judges it by its exit status
 * and by what it prints. Each test begins with an empty folder, into which it may put a save,
 * written with the game's own storage code, and a script of timed input. Then it runs the program
 * on that folder to the end. Without --verbose a good run prints nothing, so several tests simply
 * demand empty output.
 */
#include "support/Folders.h"

#include "base/Format.h"
#include "core/platform/StorageFolders.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"
#include "engine/picture/Image.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFStep.h"

#include <gmock/gmock.h>

#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>

using Brenzo::Core::Storage::KeyValueStorage;
using engine::Image;
using testing::HasSubstr;

namespace
{

/// Runs the game as a player would, but without a window.
class ProgramTest : public testing::Test
{
protected:
    ProgramTest()
    {
        std::filesystem::remove_all(m_folder);
        std::filesystem::create_directories(m_folder);
    }

    struct Outcome
    {
        // As pclose gives it, which is not the plain exit code: an exit with 1 arrives as 256. So
        // compare it with 0 only.
        int status;
        std::string output; // what it printed, errors and warnings included
    };
    // The options pass through a shell, which splits them at blanks; that lets one string carry
    // several, but a path among them must have no blanks.
    Outcome Run(const std::string& options) const
    {
        const std::string command =
            BuildRoot().string() + "/cold-mile --headless --data " + (m_folder / "data").string() + ' ' + options;
        FILE* pipe = popen((command + " 2>&1").c_str(), "r");
        Outcome outcome{-1, {}};
        std::array<char, 4096> part;
        // Reads until the program closes its end. Were it left unread, a talkative program would
        // block on the full pipe and pclose would wait for it.
        while (const size_t size = std::fread(part.data(), 1, part.size(), pipe))
            outcome.output.append(part.data(), size);
        outcome.status = pclose(pipe);
        return outcome;
    }

    void SavePlayerWhoCameFar() const
    {
        engine::Log::SetEcho(false);
        std::filesystem::create_directories(m_folder / "data");
        // From here on the storage of the test itself works on the folder that the game is given
        // with --data.
        platform::StorageFolders::SetCurrent({.persistentData = m_folder / "data", .internal = {}, .external = {}});
        KeyValueStorage::SetValue("ProfileInitialised", true);
        KeyValueStorage::SetValue(ProfileKeys::UserNameDefined, true);
        KeyValueStorage::SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::Complete));
        for (int chapter = 0; chapter < 8; ++chapter)
            KeyValueStorage::SetValue(ProfileKeys::HighestStageCompleted(chapter), 5);
        // Lets go of the save before the game opens it in another process.
        KeyValueStorage::Dispose();
    }

    const std::filesystem::path m_folder = ScratchFolder() / "program";
};

} // namespace

TEST_F(ProgramTest, PlaysALevelByScriptWithCleanLogAndPicture)
{
    // The stream is a temporary, closed at the end of this statement, so the script is complete on
    // disk before the game reads it. Keys, mouse and touch all get their turn.
    std::ofstream(m_folder / "hands") << R"(
5.0 hold D
5.3 release D
5.5 press Space
6.0 click 900 400            # a shot
6.5 press R
7.0 touch 0 began 130 130    # the stick
7.1 touch 0 moved 60 130
7.4 touch 0 ended 60 130
)";
    const std::filesystem::path picture = m_folder / "last.png";
    const Outcome outcome =
        Run("--level Level02 --seconds 8 --input " + (m_folder / "hands").string() + " --picture " + picture.string());
    EXPECT_EQ(outcome.status, 0);
    EXPECT_EQ(outcome.output, "");

    std::ifstream file(picture, std::ios::binary);
    const std::vector<uint8_t> png{std::istreambuf_iterator<char>(file), {}};
    const Image image = Image::FromPng(png);
    EXPECT_EQ(image.width, 1280);
    EXPECT_EQ(image.height, 720);
    std::set<uint32_t> colours;
    // Four bytes make a pixel, and the fourth is left out of the colour: 255, 128, 0 becomes
    // 0xFF8000.
    for (size_t i = 0; i + 3 < image.pixels.size(); i += 4)
        colours.insert(image.pixels[i] << 16 | image.pixels[i + 1] << 8 | image.pixels[i + 2]);
    EXPECT_GT(colours.size(), 5000u); // a lit scene, not a menu and not the sky alone
}

/// With the backend inside it, today.
TEST_F(ProgramTest, HasEventsADailyRunAndSideStoriesForWhoComesFar)
{
    SavePlayerWhoCameFar();
    const struct
    {
        const char* card;
        const char* next;
        bool isFarRight = false;
    } ways[] = {{"EventEasy", "EventSelect/Enter"},
                {"EventEasyMedium", "EventSelect/Enter"},
                {"EventMedium", "EventSelect/Enter", true},
                {"EventHard", "EventSelect/Enter", true},
                {"SideStories", "SideStoriesInfoPopup/First"},
                {"Daily", "DailyInfoPopup/First"}};
    for (const auto& [card, next, isFarRight] : ways)
    {
        std::ofstream hands(m_folder / "hands"); // what finds nothing to press is an error in the log
        // A finger drags the cards 1000 pixels to the left, from 1200 to 200, and lifts at 7
        // seconds, two before the click.
        if (isFarRight)
            hands << "6 touch 0 began 1200 140\n6.3 touch 0 moved 1100 140\n6.6 touch 0 moved 200 140\n7 touch 0 ended "
                     "200 140\n";
        hands << "9 click Hub/" << card << "\n13 click " << next << '\n';
        // The stream lives on until the end of the round, so without this the script could still
        // sit in its buffer when the game starts.
        hands.close();
        const Outcome outcome = Run("--backend local --seconds 15 --input " + (m_folder / "hands").string());
        EXPECT_EQ(outcome.status, 0);
        EXPECT_EQ(outcome.output, "") << card;
    }
}

TEST_F(ProgramTest, SaysWhatIsWrongWithItsOptions)
{
    // Options, and the word of them that the complaint has to name.
    const std::array<std::array<std::string, 2>, 6> cases{{
        {"--quick", "--quick"},
        {"--seconds", "--seconds"},
        {"--seconds soon", "soon"},
        {"--scene Nowhere", "Nowhere"},
        {"--input " + (m_folder / "missing").string(), "missing"},
        {"--picture " + (m_folder / "no/folder.png").string(), "folder.png"},
    }};
    for (const auto& [options, named] : cases)
    {
        const Outcome outcome = Run(options);
        EXPECT_NE(outcome.status, 0) << options;
        EXPECT_THAT(outcome.output, HasSubstr(named)) << options;
    }
}

TEST_F(ProgramTest, BeginsWithTheDevelopersMenuWhereTheyAskForIt)
{
    const Outcome outcome = Run("--scene MenuDebug --seconds 12 --verbose");
    EXPECT_EQ(outcome.status, 0);
    EXPECT_THAT(outcome.output, HasSubstr("Entered debug screen at 1280 x 720"));
}

TEST_F(ProgramTest, BeginsTheGameFromEachSceneOnTheWayToItsBootScreen)
{
    // A scene may be given by its bare name or with its folder.
    for (const std::string scene : {"Start", "Scenes/AABPreBoot", "PhoneExpansion"})
    {
        const Outcome outcome = Run("--seconds 8 --scene " + scene);
        EXPECT_EQ(outcome.status, 0) << scene;
        EXPECT_EQ(outcome.output, "") << scene;
    }
}

TEST_F(ProgramTest, SwitchesBetweenPlayersWhereDevelopersAskForSeveral)
{
    SavePlayerWhoCameFar();
    // Empty output also proves that both buttons were there, for a click that finds nothing is
    // logged as an error.
    std::ofstream(m_folder / "hands") << "9 click FakeButton/Switch\n10 click FakeMenu/Panel/Buttons/First\n";
    const Outcome outcome = Run("--scene Scenes/Players --seconds 14 --input " + (m_folder / "hands").string());
    EXPECT_EQ(outcome.status, 0);
    EXPECT_EQ(outcome.output, "");
}
