/*
 * Plays the whole game against a backend that is outdated, banning, untrusted, unreachable or has
 * lost its data, and checks that players keep their progress and are told what they must know. The
 * tests start the server and the game, cause the trouble and step frames until its effects show.
 * Several use a second device as witness: it is copied before the gold is earned, so gold seen
 * there must have come through the backend. What the backend is to do differently is set in
 * m_backend before the server starts.
 */
#include "online/OnlineGame.h"

#include "core/config/Links.h"
#include "engine/controls/Aim.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "online/orbalt/services/PrivateUserStateService.h"
#include "online/orbalt/services/UserService.h"
#include "platform/MultiProfileManager.h"
#include "profile/PlayerProfile.h"
#include "support/Certificate.h"

#include <cstdlib>

using namespace testing;

namespace
{

class TroubleTest : public OnlineGameTest
{
protected:
    // Runs after each test's body and before the base class is taken down, so every test here also
    // fails if anything is left in m_errors.
    ~TroubleTest() override { EXPECT_THAT(m_errors, IsEmpty()); }
};

TEST_F(TroubleTest, AnOldVersionIsToldOfTheNewOne)
{
    // Written before the server starts, so the game meets the requirement on its first contact.
    WriteLive("config.json", R"({"minimum_version": "999", "banned_users": [], "resources": {}})");
    StartServer();
    StartMenus();
    ASSERT_TRUE(StepUntil([] { return CanClick("Alert(Clone)/Panel/Buttons/First"); }));
    EXPECT_EQ(TextOf("Alert(Clone)/Panel/Title"), "A new version is out");
    EXPECT_FALSE(Online().User());
    Click("Alert(Clone)/Panel/Buttons/First");
    EXPECT_EQ(engine::Device::LastOpenedLink(), Brenzo::Core::Links::RateGame());
    // Following the link must not close the alert, so it is looked for again after a few frames.
    Step(5);
    EXPECT_TRUE(CanClick("Alert(Clone)/Panel/Buttons/First")) << "the game stands still, and has to say why";
}

TEST_F(TroubleTest, ABannedPlayerKeepsAllButTheBoards)
{
    StartServer();
    StartOnline();
    Step(10);
    BanPlayer();
    RestartServer();
    using Brenzo::Orbalt::Services::LimitedTimeEventService;
    auto& events = *Online().GetService<LimitedTimeEventService>();
    const auto event = events.CurrentEvents().At(static_cast<int>(Monday * 8 + 3));
    const auto submitted = events.SubmitScoreForEvent(*event, 500, "", {});
    Step(10);
    EXPECT_EQ(submitted->Data().Error->OrbaltError, Brenzo::Orbalt::Error::UserBanned);

    // The ban closes the score boards but not the saves: the 170 earned after this copy still has
    // to reach the second device.
    CopyDevice("second");
    EarnAndSave(170);
    ChangeDevice("second");
    EXPECT_EQ(Gold(), 170);
}

TEST_F(TroubleTest, ABackendWhoseCertificateNobodyVouchesForIsNotTrusted)
{
    m_backend.certificate = m_folder / "certificate.pem";
    m_backend.privateKey = m_folder / "key.pem";
    MakeCertificate(m_backend.certificate, m_backend.privateKey);
    StartServer();
    const std::string visit = " '" + m_server->Address() + "/bundles/' -s -o /dev/null";
    // Given the certificate, curl gets through, which proves that the server runs and the
    // certificate fits its address. What the game then refuses is therefore down to trust alone.
    // Proxies are bypassed so that the environment cannot disturb the visit.
    ASSERT_EQ(std::system(("curl --noproxy '*' --cacert '" + m_backend.certificate.string() + "'" + visit).c_str()), 0);
    StartMenus();
    Step(100);
    EXPECT_FALSE(Online().Ready());
    EXPECT_FALSE(Online().User());
    // A backend that is refused must not take the menus with it.
    EXPECT_TRUE(CanClick("Frame/Menu"));
}

TEST_F(TroubleTest, WhoeverAsksSignsThePlayerInAgain)
{
    StartServer();
    StartOnline();
    Step(10);
    const int64_t account = Online().User()->OrbaltID;
    // Both the user kept in the profile and the one signed in are cleared, so the reload of the
    // inbox has to bring about a new sign-in by itself, and to the same account.
    MultiProfileManager::CurrentUserProfile()->OrbaltUser = nullptr;
    Online().GetService<Brenzo::Orbalt::Services::UserService>()->Logout();
    EXPECT_FALSE(Online().User());
    Online().PlayerInbox().TriggerReload(true);
    ASSERT_TRUE(StepUntil([] { return Online().User() && !Online().PlayerInbox().GetMessages().empty(); }));
    EXPECT_EQ(Online().User()->OrbaltID, account);
}

TEST_F(TroubleTest, ASaveArrivesWhenTheBackendIsBack)
{
    StartServer();
    StartOnline();
    Step(10);
    // Noted while the server still runs, so that its successor listens on the port the game
    // already knows. After the reset there would be nothing to ask.
    m_backend.port = m_server->Port();
    CopyDevice("second");
    m_server.reset();
    // This save finds no backend and must raise no error; the one after the server's return has to
    // arrive.
    EarnAndSave(170);
    Step(100);
    StartServer();
    EarnAndSave(180);
    Step(100);
    ChangeDevice("second");
    EXPECT_EQ(Gold(), 180);
}

TEST_F(TroubleTest, ALostAccountIsToldOnce)
{
    const std::string button = "Alert(Clone)/Panel/Buttons/First";
    const auto isTold = [&] { return CanClick(button); };
    StartServer();
    StartOnline();
    Step(50);
    EXPECT_FALSE(isTold()) << "there was none before";
    const auto loseKey = [this] { std::filesystem::remove(m_save.Path() + "/account.key"); };
    // In the second round the game is restarted again before anyone could read the alert, so the
    // news has to outlast that restart.
    for (const bool quitsAtOnce : {false, true})
    {
        const int64_t account = Online().User()->OrbaltID;
        EarnAndSave(170);
        Restart(loseKey);
        if (quitsAtOnce)
            Restart();
        ASSERT_TRUE(StepUntil(isTold)) << quitsAtOnce;
        EXPECT_EQ(TextsOf("Alert(Clone)").at(0), "You have a new account");
        Click(button);
        EXPECT_NE(Online().User()->OrbaltID, account);
        // The account is new, but the progress kept on the device stays.
        EXPECT_EQ(Gold(), 170);
        Restart();
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(50);
        EXPECT_FALSE(isTold());
    }
}

/// Nobody starts the game anew for it.
TEST_F(TroubleTest, ABackendThatForgetsEverybodyWhileTheyPlayHearsOfThemAgain)
{
    StartServer();
    StartOnline();
    Step(10);
    EarnAndSave(170);
    m_backend.port = m_server->Port();
    CopyDevice("second");
    // Three losses in a row, with 171, 172 and 173 gold. The game runs on throughout, so it must
    // register anew each time without a restart to help, and the second device must see the last
    // amount.
    for (int time = 1; time < 4; ++time)
    {
        LoseDatabase();
        EarnAndSave(170 + time);
        Step(600);
    }
    ChangeDevice("second");
    EXPECT_EQ(Gold(), 173);
}

TEST_F(TroubleTest, ALostDatabaseCostsNoProgress)
{
    StartServer();
    StartOnline();
    Step(10);
    EarnAndSave(170);
    for (const bool isDeleted : {true, false})
    {
        // Holds each line the backend logs from here on to this text. A round that logs nothing
        // passes as well.
        m_backend.log = [](const std::string& line) { EXPECT_THAT(line, HasSubstr("set aside")); };
        Restart([&] {
            m_server.reset();
            // The server is shut down first so that it no longer holds the database open. The two
            // companion files go too, as they belong to the old database and must not be applied
            // to a new one.
            for (const char* rest : {"", "-wal", "-shm"})
                std::filesystem::remove(m_backend.database.string() + rest);
            // In the second round the file exists but is no database, which is a different case
            // from finding none.
            if (!isDeleted)
                std::ofstream(m_backend.database) << std::string(10000, '?');
            StartServer();
        });
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(10);
        EXPECT_EQ(Gold(), 170);
        CopyDevice(isDeleted ? "second" : "third");
        EarnAndSave(180);
        ChangeDevice(isDeleted ? "second" : "third");
        EXPECT_EQ(Gold(), 180);
        // Back to 170, which the next round expects after its restart.
        EarnAndSave(170);
    }
}

} // namespace
