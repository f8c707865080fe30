/*
 * Runs the game with a fake phone platform that signs players in and tells of changes between
 * them, against the real backend. The constructor sets the token check, the server and the
 * platform's answers before the phone scene loads. The tests then sign players in with tokens and
 * compare account and gold after switches, some of them in the middle of a sign-in or with a local
 * save removed. A switch reloads the game, so the helpers step frames until that has ended before
 * anything is compared.
 */
#include "online/OnlineGame.h"

#include "engine/assets/Assets.h"
#include "engine/input/InputNames.h"
#include "online/CloudSaveManager.h"
#include "platform/FakePlatform.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"
#include "platform/corvane/Initialization.h"
#include "platform/notifications/LocalNotifications.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFStep.h"

using namespace testing;

namespace
{

/// The whole game on a phone, whose platform vouches for its players at the backend.
class GameOnAPhone : public OnlineGameTest, public FakePlatform
{
protected:
    GameOnAPhone()
    {
        // A good token names its player after nine characters: "token of ann" gives "ann". Another
        // kind or form gives nothing.
        m_backend.checkToken = [](const std::string& kind, const std::string& token) {
            const bool isGood = kind == "corvane" && token.starts_with("token of ");
            return isGood ? std::optional(token.substr(9)) : std::nullopt;
        };
        StartServer();
        phone.activity->Answer("SetKrellObject", {});
        const auto notifications = std::make_shared<FakeObject>();
        for (const char* method :
             {"Initialise", "CancelNotification", "CancelAllNotifications", "ScheduleNotification"})
            notifications->Answer(method, {});
        phone.classes["com.brenzo.notifications.LocalNotifications"] = notifications;
        for (const char* method : {"showCorvaneAccessButton", "hideCorvaneAccessButton"})
            library->Answer(method, {});
        Corvane::Games::Initialization::Initialize();
        engine::Resources::Load<engine::InputNames>("Controls")->Use();
        engine::Scenes::Load("Scenes/Phone");
    }
    ~GameOnAPhone() override
    {
        // The engine goes first, while the fakes it may call still stand; then the two static
        // hooks are cleared, which would otherwise outlive this test.
        m_engine.reset();
        Corvane::Games::CorvaneGamesSdk::SetInstance(nullptr);
        Brenzo::Notifications::LocalNotifications::Use(nullptr);
    }

    void BeginWithAnn()
    {
        SignIn("ann", "en", "token of ann");
        TellOfChange("ann", "");
        WaitForScreen("Hub");
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(20);
    }
    void SwitchTo(const std::string& player, const std::string& previous, const std::string& token)
    {
        SignIn(player, "en", token);
        TellOfChange(player, previous);
        // The start of the reload is awaited first. Straight after the sign-in nothing may be
        // reloading yet, and the second wait would end at once, on the old player.
        ASSERT_TRUE(StepUntil(&GameReloadHelper::IsReloading));
        ASSERT_TRUE(StepUntil([] { return !GameReloadHelper::IsReloading() && !UI().IsChangingPhase(); }));
        Step(20);
    }
    void RemoveSave(const std::string& name) const
    {
        for (const auto& file : std::filesystem::directory_iterator(m_save.Path()))
            if (file.path().filename().string().starts_with(name))
                std::filesystem::remove(file);
    }
    static int64_t Account() { return Online().User() ? Online().User()->OrbaltID : 0; }
};

TEST_F(GameOnAPhone, GivesEachOfItsPlayersASaveAndAnAccount)
{
    Step(300);
    EXPECT_FALSE(GameContext::Initialised()) << "nobody has signed in";
    BeginWithAnn();
    const int64_t ann = Account();
    EXPECT_NE(ann, 0);
    Profile().SetValue(ProfileKeys::PremiumCurrency, 111);

    SwitchTo("bea", "ann", "token of bea");
    EXPECT_THAT(Account(), AllOf(Ne(0), Ne(ann)));
    EXPECT_NE(Gold(), 111);
    SwitchTo("ann", "bea", "token of ann");
    EXPECT_EQ(Account(), ann) << "known already";
    EXPECT_EQ(Gold(), 111);
    EXPECT_THAT(m_errors, IsEmpty());

    // This token passes the check but stands for bea, so it does not fit cid.
    SwitchTo("cid", "ann", "token of bea");
    EXPECT_EQ(Account(), 0) << "the backend takes nobody's word for it";
    EXPECT_EQ(TopScreen(), "Hub") << "they play on without it";
}

TEST_F(GameOnAPhone, TakesUpWhatItsPlayerHasDoneOnAnotherPhone)
{
    BeginWithAnn();
    Profile().SetValue(ProfileKeys::PremiumCurrency, 111);
    Profile().SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::Complete));
    CloudSaveManager::Save();
    Step(20);

    SwitchTo("bea", "ann", "token of bea");
    // Done while bea plays, so that ann's save is not in use and can afterwards come only from the
    // backend.
    RemoveSave("cv_ann");
    SwitchTo("ann", "bea", "token of ann");
    EXPECT_EQ(Gold(), 111);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::NUFStep).ToInt32(), static_cast<int>(NUFStep::Complete))
        << "nobody is taught twice";
    EXPECT_THAT(m_errors, IsEmpty());
}

/// Their saves would reach the backend only after the next start.
TEST_F(GameOnAPhone, IsOnlineForWhoeverTakesOverWhileItStarts)
{
    SignIn("ann", "en", "token of ann");
    TellOfChange("ann", "");
    ASSERT_TRUE(StepUntil(&MultiProfileManager::IsSigningIn));
    // Bea takes over one frame after ann's sign-in is seen to run, not after it has ended.
    Step(1);
    SignIn("bea", "en", "token of bea");
    TellOfChange("bea", "ann");
    WaitForScreen("Hub");
    EXPECT_TRUE(StepUntil([] { return Online().Ready(); }));
    EXPECT_NE(Account(), 0);
    EXPECT_THAT(m_errors, IsEmpty());
}

/// Whoever takes over may do so at any moment of the sign-in, for which another save is needed than for the one before.
TEST_F(GameOnAPhone, KeepsSavesApartThoughPlayersChangeWhileItSignsIn)
{
    BeginWithAnn();
    EarnAndSave(5000);
    const int64_t ann = Account();
    int64_t bea = 0;
    for (const int frames : {0, 1, 2, 3, 4, 6, 9, 13, 18, 24, 30})
    {
        SCOPED_TRACE(frames);
        GoOffline(true);
        // With 0 the change happens while still offline; otherwise that many frames after the
        // connection is back, for instance 4 frames into ann's renewed sign-in.
        if (frames == 0)
        {
            SignIn("bea", "en", "token of bea");
            TellOfChange("bea", "ann");
        }
        GoOffline(false);
        Step(frames);
        if (frames > 0)
        {
            SignIn("bea", "en", "token of bea");
            TellOfChange("bea", "ann");
        }
        // A fixed stretch of frames lets the interrupted sign-in and the switch run out before the
        // state is judged.
        Step(500);
        ASSERT_TRUE(StepUntil([] { return !GameReloadHelper::IsSwitching() && !UI().IsChangingPhase(); }));
        EXPECT_LT(Gold(), 5000);
        // In the first round no account of bea's is known, so the value is compared with itself;
        // later rounds must find the same one.
        EXPECT_EQ(Account(), bea == 0 ? Account() : bea);
        EXPECT_THAT(Account(), AllOf(Ne(0), Ne(ann)));
        bea = Account();
        CloudSaveManager::Save();
        Step(20);

        SwitchTo("ann", "bea", "token of ann");
        EXPECT_EQ(Gold(), 5000);
        EXPECT_EQ(Account(), ann);
        // The next round then starts without a save of bea's on the device, so her account must be
        // found again through the backend.
        RemoveSave("cv_bea");
    }
    SwitchTo("bea", "ann", "token of bea");
    EXPECT_LT(Gold(), 5000) << "on another phone";
    EXPECT_THAT(m_errors, IsEmpty());
}

} // namespace
