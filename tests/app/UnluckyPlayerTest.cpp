// Whatever befalls the save or the game's files, no progress is lost that can be kept, and the player hears of it.

#include "app/InstalledGame.h"
#include "backend/Server.h"
#include "core/storage/SaveFolder.h"
#include "profile/ProfileKeys.h"
#include "support/Folders.h"

#include <gmock/gmock.h>

#include <pwd.h>

#include <csignal>
#include <map>

using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Core::Storage::ReadFile;
using Brenzo::Core::Storage::WriteFile;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace
{

// More than eleven days, so such a game has to end by itself or by a signal; one that does neither
// hangs the test.
constexpr const char* Forever = "1000000"; // seconds
// Printed only with --verbose, so a launch that is searched for it needs that option.
constexpr const char* AtTheHub = "LoadStep: ScenesLoaded";

/// A player who has won three stages.
class UnluckyPlayerTest : public testing::Test
{
protected:
    using Outcome = InstalledGame::Outcome;
    // Stages count from 0, so 2 is the third.
    static constexpr int HighestStage = 2;

    // Writes a small save from the test's own process, then lets the game run on it once, so that
    // each test begins with a save that the game itself has completed. Dispose has to come before
    // that run, as the game refuses a save that is in use.
    UnluckyPlayerTest()
    {
        engine::Log::SetEcho(false);
        platform::StorageFolders::SetCurrent({.persistentData = m_game.Data(), .internal = {}, .external = {}});
        KeyValueStorage::SetValue("ProfileInitialised", true);
        KeyValueStorage::SetValue(ProfileKeys::HighestStageCompleted(0), HighestStage);
        KeyValueStorage::Dispose();
        const Outcome first = m_game.Run(Play("2"));
        EXPECT_EQ(first.status, 0) << first.output;
        EXPECT_EQ(first.Count("Alert:"), 0);

        // Five lines, for the seconds 4, 6, 8, 10 and 12. An alert that comes later stays
        // unanswered.
        std::string presses;
        for (int second = 4; second < 14; second += 2)
            presses += std::to_string(second) + " press Return\n";
        WriteFile(m_game.Folder() / "answers", presses);
    }

    /// After the two seconds in which there is only the title.
    InstalledGame::Launch Play(const std::string& seconds, std::vector<std::string> options = {}) const
    {
        // The title's two seconds are added here: "3.5" becomes "5.500000".
        options.insert(options.end(),
                       {"--headless", "--data", m_game.Data(), "--seconds", std::to_string(std::stof(seconds) + 2)});
        // The environment stays empty, so the language, home and display of whoever runs the tests
        // have no say.
        return {options};
    }
    /// With a player who presses Return now and then.
    InstalledGame::Launch PlayAndAnswer(const std::string& seconds, std::vector<std::string> options = {}) const
    {
        // The script's name is relative to the game's folder, where the constructor wrote it.
        options.insert(options.end(), {"--input", "answers", "--verbose"});
        return Play(seconds, options);
    }

    // Reads from the folder that was last set as current; -1 means that the key is missing.
    // Dispose makes the next call read the disk afresh and frees the save for the next game.
    static int SavedHighestStage()
    {
        const int stage = KeyValueStorage::GetValue(ProfileKeys::HighestStageCompleted(0), -1).ToInt32();
        KeyValueStorage::Dispose();
        return stage;
    }
    // Looks only at the top of the data folder. A subfolder counts as an empty text, so a
    // comparison notices that it came or went, but not what changed inside.
    std::map<std::string, std::string> Files() const
    {
        std::map<std::string, std::string> files;
        for (const auto& entry : std::filesystem::directory_iterator(m_game.Data()))
            files[entry.path().filename()] = entry.is_regular_file() ? ReadFile(entry.path()) : "";
        return files;
    }

    // Must stay above the journal's path, which is made from it.
    InstalledGame m_game;
    const std::string m_journal = m_game.Data() / "shared.storage";
};

} // namespace

// The game starts while it cannot write and gets the right to only at the menus, so what it could
// not save until then has to be kept in memory and written at its end. Status 0 shows that it
// handled the signal; one that it died of would give -1.
TEST_F(UnluckyPlayerTest, KeepsTheStoryOfASaveThatIsReadOnlyAtFirst)
{
    for (const int signal : {SIGTERM, SIGHUP})
    {
        const std::string before = ReadFile(m_journal);
        m_game.SetWritable(false);
        InstalledGame::Process game = m_game.Start(PlayAndAnswer(Forever));
        // WaitFor is false only when the game has ended, so End in the message returns at once
        // despite the endless launch.
        ASSERT_TRUE(game.WaitFor(AtTheHub)) << game.End().output;
        m_game.SetWritable(true);
        const Outcome outcome = game.End(signal);
        EXPECT_EQ(outcome.status, 0) << outcome.output;
        EXPECT_TRUE(ReadFile(m_journal) != before) << "it saves at its end";
        EXPECT_EQ(SavedHighestStage(), HighestStage);
    }
}

// The second round damages the journal that the first one recovered, so the recovered save must
// itself be good enough to recover from.
TEST_F(UnluckyPlayerTest, GetsThePreviousSaveForADamagedOne)
{
    for (const bool isCut : {false, true})
    {
        std::string damaged = ReadFile(m_journal);
        // Cuts just behind a line break: with "\n&" at 240, bytes 0 to 240 remain. The other
        // damage keeps the length and flips one bit, which turns an 'a' into an 'e'.
        if (isCut) // behind a record, so that what is left looks sound
            damaged.resize(damaged.find("\n&", 100) + 1);
        else
            damaged[100] ^= 4;
        WriteFile(m_journal, damaged);
        // Lasts 5.5 seconds, so of the scripted presses only the one at 4 answers the alert.
        const Outcome outcome = m_game.Run(PlayAndAnswer("3.5"));
        EXPECT_EQ(outcome.status, 0);
        EXPECT_EQ(outcome.Count("Alert:"), 1);
        EXPECT_THAT(outcome.output, AllOf(HasSubstr("Alert: Your save was damaged"), HasSubstr(AtTheHub)));
        // The name is a plain text put behind the journal's, without a dot: shared.storagedamaged.
        // Each round must replace the copy of the one before.
        EXPECT_TRUE(ReadFile(m_journal + "damaged") == damaged);
        EXPECT_EQ(SavedHighestStage(), HighestStage);
    }
}

TEST_F(UnluckyPlayerTest, CannotStartASecondGameOnTheSameSave)
{
    InstalledGame::Process first = m_game.Start(Play(Forever, {"--verbose"}));
    ASSERT_TRUE(first.WaitFor(AtTheHub));
    // A stopped process keeps its hold on the save but writes nothing, so a change in the files
    // can only come from the later games.
    first.Freeze();
    const auto before = Files();
    const Outcome second = m_game.Run(Play("2", {"--verbose"}));
    EXPECT_EQ(second.status, 1);
    EXPECT_EQ(second.Count("\n"), 1);
    EXPECT_THAT(second.output, HasSubstr("running already"));
    EXPECT_TRUE(Files() == before);

    // Who clicked its icon sees no terminal. The desktop's own program for messages stands in for the box.
    const std::filesystem::path programs = m_game.Folder() / "programs";
    std::filesystem::create_directory(programs);
    WriteFile(programs / "zenity", "#!/bin/sh\necho \"box: $*\" >&2\n");
    // All may execute it, since under root the game runs as nobody.
    std::filesystem::permissions(programs / "zenity", std::filesystem::perms(0755));
    for (const auto& [language, text] :
         {std::pair("en_GB", "The game is running already."), {"de_AT", "Das Spiel läuft bereits."}})
    {
        const Outcome third = m_game.Run(
            {{"--data", m_game.Data()},
             {"SDL_VIDEODRIVER=dummy", "PATH=" + programs.string(), std::string("LANG=") + language + ".UTF-8"}});
        EXPECT_EQ(third.status, 1);
        EXPECT_THAT(third.output, AllOf(HasSubstr("running already, with"), HasSubstr(text)));
    }
    EXPECT_TRUE(Files() == before);

    // SIGKILL ends even a stopped process and leaves it no chance to tidy up, just as a crash
    // would.
    first.End(SIGKILL);
    EXPECT_EQ(m_game.Run(Play("1")).status, 0) << "a crash leaves no lock behind";
}

TEST_F(UnluckyPlayerTest, HearsOfDamagedLevelsAndGetsToTheMenus)
{
    for (const char* bundle : {"level_zombies", "level_weapons", "level_definitions", "level_props"})
    {
        SCOPED_TRACE(bundle);
        // Undoes the damage of the round before, so that one bundle at a time is broken.
        m_game.Repair();
        std::filesystem::resize_file(m_game.Bundle(bundle), 100);
        // Return answers the alert.
        const Outcome outcome = m_game.Run(PlayAndAnswer("7.5", {"--level", "Level02"}));
        EXPECT_EQ(outcome.status, 0);
        EXPECT_EQ(outcome.Count("Alert: This stage cannot be loaded"), 1) << outcome.output;
        EXPECT_EQ(outcome.Count("after load scene Hub"), 1);
    }
}

TEST_F(UnluckyPlayerTest, HearsOfDamagedMenusAndTheGameEnds)
{
    const auto before = Files();
    // A std::string rather than a pointer, because the comparison with "menu_ui" below has to
    // compare the text.
    for (const std::string bundle : {"ui", "definitions", "menu_ui"})
    {
        SCOPED_TRACE(bundle);
        m_game.Repair();
        std::filesystem::remove(m_game.Bundle(bundle));
        const Outcome outcome = m_game.Run(PlayAndAnswer(Forever));
        EXPECT_EQ(outcome.status, 1);
        EXPECT_THAT(outcome.output, AllOf(HasSubstr("Alert: Cold Mile cannot start. Some of its files are missing"),
                                          HasSubstr("Cold Mile: the game cannot start")));
        EXPECT_EQ(m_game.Run(Play("2")).status, 1) << "also when nobody answers";
        // The ui and definitions bundles are missed before the save is touched, so there the files
        // must be unchanged.
        EXPECT_TRUE(Files() == before || bundle == "menu_ui") << "only the menus come after the save";
    }
}

TEST_F(UnluckyPlayerTest, HearsWhichSaveCannotBeReadAndWhy)
{
    std::filesystem::remove(m_journal);
    // A folder in the journal's place makes reading fail for root and others alike, which taking
    // away rights would not.
    std::filesystem::create_directory(m_journal);
    const auto before = Files();
    const Outcome outcome = m_game.Run(PlayAndAnswer(Forever));
    EXPECT_EQ(outcome.status, 1);
    EXPECT_THAT(outcome.output, testing::ContainsRegex("Alert: [^\n]*" + m_journal + ": Is a directory"));
    EXPECT_THAT(outcome.output, Not(HasSubstr("exception:")));
    EXPECT_TRUE(Files() == before);
}

TEST_F(UnluckyPlayerTest, KeepsTheUsualSaveFromAnyBackendThatOthersUse)
{
    const auto before = Files();
    // The test starts no server at this address, so the game has to get along without an answer.
    InstalledGame::Launch launch = Play("2", {"--backend", "https://localhost:9"});
    launch.environment = {"COLD_MILE_APP_KEY=key", "COLD_MILE_APP_SECRET=5ec2e7"};
    const Outcome outcome = m_game.Run(launch);
    EXPECT_EQ(outcome.status, 0) << outcome.output;
    auto after = Files();
    // Takes out the one addition that is allowed, the folder for backends; the rest must match
    // byte for byte.
    EXPECT_EQ(after.erase("backends"), 1u) << outcome.output;
    EXPECT_EQ(after, before);
}

TEST_F(UnluckyPlayerTest, HasOneSaveForABackendHoweverItsAddressIsWritten)
{
    const std::filesystem::path folder = m_game.Folder() / "server";
    std::filesystem::create_directory(folder);
    const Backend::Settings settings = Backend::Settings::Embedded(folder / "backend.db", SourceRoot() / "live");
    const Backend::Server server(settings);
    const std::string port = std::to_string(server.Port());
    const auto play = [&](const std::string& address) {
        InstalledGame::Launch launch = Play("4", {"--verbose", "--backend", address});
        launch.environment = {"COLD_MILE_APP_KEY=" + settings.key, "COLD_MILE_APP_SECRET=" + settings.secret};
        return m_game.Run(launch).output;
    };
    const std::filesystem::path backends = m_game.Data() / "backends";
    std::filesystem::create_directories(backends /
                                        ("http%3A%2F%2FLocalHost%3A" + port + "%2F")); // of an earlier version
    std::filesystem::copy(m_journal, backends / ("http%3A%2F%2FLocalHost%3A" + port + "%2F"));
    // The test has just made these folders itself, and the game may run as another user.
    m_game.SetWritable(true);

    for (const std::string& address :
         {"http://localhost:" + port + "/", "http://localhost:" + port, "http://LOCALHOST:" + port + "//"})
    {
        EXPECT_THAT(play(address), HasSubstr("Finished InitServices")) << address;
        const std::filesystem::directory_iterator folders(backends);
        ASSERT_EQ(std::distance(begin(folders), end(folders)), 1) << address;
        const std::filesystem::path save = backends / ("http%3A%2F%2Flocalhost%3A" + port);
        // Turns the test's own storage to the backend's save, or the next line would read the
        // usual one.
        platform::StorageFolders::SetCurrent({.persistentData = save, .internal = {}, .external = {}});
        EXPECT_EQ(SavedHighestStage(), HighestStage);
    }
    // 443 is the usual port of https, so it is dropped from the name. Nobody need answer, as only
    // the folder counts.
    play("https://LocalHost:443/");
    EXPECT_TRUE(exists(backends / "https%3A%2F%2Flocalhost"));
}

TEST_F(UnluckyPlayerTest, HearsOnceThatSavingFails)
{
    const auto expectTold = [&](const InstalledGame::Launch& launch, const std::string& reason) {
        const Outcome outcome = m_game.Run(launch);
        EXPECT_EQ(outcome.status, 1);
        EXPECT_EQ(outcome.Count("Alert:"), 1) << outcome.output;
        EXPECT_THAT(outcome.output, AllOf(HasSubstr("Alert: Your progress cannot be saved"), HasSubstr(AtTheHub)));
        EXPECT_THAT(outcome.output, testing::ContainsRegex("Cold Mile: [^\n]*could not be saved[^\n]*" + reason));
        // Comes before the save is read, and also gives the next case a folder with its usual
        // rights.
        m_game.SetWritable(true);
        EXPECT_EQ(SavedHighestStage(), HighestStage);
    };
    m_game.SetWritable(false);
    expectTold(PlayAndAnswer("3.5"), "Permission denied");

    InstalledGame::Launch onFullDisk = PlayAndAnswer("3.5");
    // A limit on the size of files stands in for the full disk, hence the reason "File too large"
    // and not one about space.
    onFullDisk.largestFile = 1000;
    expectTold(onFullDisk, "File too large");
}

TEST_F(UnluckyPlayerTest, GetsOneLineForAStartThatLeadsNowhere)
{
    // Each launch with the words that its single line must hold. The last one is built without
    // Play, so it asks for a window while its empty environment names no display.
    const std::pair<InstalledGame::Launch, const char*> cases[] = {
        {Play("2", {"--level", "Nope"}), "no level 'Nope'"},
        {Play("2", {"--level", "Level02", "--companion", "Nope"}), "no companion 'Nope'"},
        {Play("2", {"--scene", "Game"}), "'Game'"},
        {Play("2", {"--input", "data"}), "'data' cannot be read"},
        {{{"--data", m_game.Data(), "--seconds", "2"}}, "no display"},
    };
    const auto before = Files();
    for (const auto& [launch, named] : cases)
    {
        const Outcome outcome = m_game.Run(launch);
        EXPECT_EQ(outcome.status, 1) << named;
        EXPECT_EQ(outcome.Count("\n"), 1) << outcome.output;
        EXPECT_THAT(outcome.output, HasSubstr(named));
        EXPECT_TRUE(Files() == before) << named;
    }
}

TEST_F(UnluckyPlayerTest, SavesInTheAccountsHomeWhenNoneIsNamed)
{
    // Only under root does the game run as nobody; otherwise the home below would be that of the
    // person testing.
    if (geteuid() != 0)
        GTEST_SKIP() << "it would play with your own save";
    const std::string home = getpwnam("nobody")->pw_dir; // where it may not write
    // HOME is missing, empty or a relative path. In each case the game has to take the home from
    // the account's entry instead.
    for (const char* variable : {"OTHER=", "HOME=", "HOME=here"})
    {
        const Outcome outcome = m_game.Run({{"--headless", "--seconds", "4"}, {variable}});
        EXPECT_EQ(outcome.status, 1) << variable;
        EXPECT_THAT(outcome.output, HasSubstr(home + "/.local/share/cold-mile/shared.storage")) << variable;
    }
}

// An empty script is valid and presses nothing, unlike one that cannot be read, which stops the
// start.
TEST_F(UnluckyPlayerTest, MayGiveAnEmptyScript)
{
    WriteFile(m_game.Folder() / "nothing", "");
    EXPECT_EQ(m_game.Run(Play("1", {"--input", "nothing"})).status, 0);
}
