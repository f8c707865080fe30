#include "engine/web/LocalServer.h"
#include "online/BackendFixture.h"

#include "core/json/JSON.h"
#include "online/orbalt/tasks/AuthServiceManager.h"
#include "online/orbalt/tasks/UserLoginTaskMachineFactory.h"
#include "platform/PushNotifications.h"
#include "support/Fields.h"

namespace Brenzo::Orbalt
{

using namespace testing;
using namespace Tasks::UserLoginTaskMachineFactory;
using AppIntegration::AuthServiceHandler;
using AppIntegration::AuthServiceManager;
using Tasks::ServerTaskMachine;

/// Where Ann has an account.
class AnnsProvider : public AuthServiceHandler
{
    ENGINE_TYPE_PLAIN(AnnsProvider, AuthServiceHandler)

public:
    std::string AuthServiceName() const override { return "google"; }
    void AuthenticateUser(bool, const Authenticated& callback) override { callback(true, "ann"); }
};

/// Conversations with the backend that end with somebody signed in.
class SignInTest : public BackendTest
{
protected:
    void Begin()
    {
        StartClient();
        const engine::Ref<AuthServiceHandler> provider = m_manager->GetObject()->AddComponent<AnnsProvider>();
        // Replaces the whole handler list, so a conversation begun for "google" finds this
        // provider and gets the token "ann" at once, without a real login window.
        SetField(AuthServiceManager::Instance(), "m_authServiceHandlers", std::vector{provider});
    }
    bool Succeeds(const Machine& conversation, const Tasks::MetaData& about = {{}, "google", {}})
    {
        conversation->Begin({}, about);
        // A hundred frames is the limit. A conversation still undetermined by then counts as
        // failed, so a hanging one cannot block the run.
        for (int frame = 0; frame < 100 && conversation->TaskResult == ServerTaskMachine::Result::Undetermined; ++frame)
            Step();
        return conversation->TaskResult == ServerTaskMachine::Result::Success;
    }
    UserPtr Player() { return Service<Services::UserService>().CurrentUser(); }
};

TEST_F(SignInTest, AnAccountFindsItsPlayerOnWhateverWay)
{
    // The token is taken as the identity itself, so each sign-in with "ann" means the same person.
    m_settings.checkToken = [](const std::string&, const std::string& token) { return std::optional(token); };
    StartServer();
    Begin();
    EXPECT_TRUE(Succeeds(CreateAutoLogin(), {}));
    const int64_t account = Player()->OrbaltID;
    EXPECT_TRUE(Succeeds(CreateSignInWith())) << "Ann has none yet, so this one becomes hers";
    EXPECT_EQ(Player()->OrbaltID, account);
    EXPECT_FALSE(Succeeds(CreateUpgrade())) << "it is no anonymous one any more";

    // Logging out and entering without the provider gives a different player. Signing in with
    // "ann" afterwards has to lead back to the first account, not tie her to the new one.
    Service<Services::UserService>().Logout();
    EXPECT_TRUE(Succeeds(CreateAutoLoginNoReAuth(), {}));
    EXPECT_NE(Player()->OrbaltID, account);
    EXPECT_TRUE(Succeeds(CreateSignInWith()));
    EXPECT_EQ(Player()->OrbaltID, account);
}

TEST_F(SignInTest, ATokenThatHasRunOutIsRenewedOnce)
{
    std::vector<std::string> tokens;
    engine::test::LocalServer server([&](const std::string& request) {
        // Whatever is not a handshake gets this error, the renewed login included, so a client
        // that retried without limit would show up as extra tokens.
        std::string reply = R"({"error": {"code": 1210}})";
        if (request.starts_with("POST /handshake"))
            reply = R"({"address": ")" + m_connection.ServerURL + "\"}";
        else if (request.starts_with("POST /user/login/login"))
        {
            const auto body = Core::JSON::Deserialise(request.substr(request.find("\r\n\r\n") + 4));
            const Core::JsonValue& login = body.As<Core::JsonMap>()->At("msg").As<Core::JsonMap>()->At("login");
            tokens.push_back(*login.As<Core::JsonMap>()->At("token").As<std::string>());
        }
        return "HTTP/1.1 200 OK\r\n\r\n" + reply;
    });
    m_connection.ServerURL = server.Address("");
    Begin();
    const auto ann = std::make_shared<User>("google", "1", "old");
    EXPECT_FALSE(Succeeds(CreateAutoLogin(), {ann, {}, {}})) << "not for ever";
    // "old" comes from the stored user and "ann" from asking the provider again. A third entry
    // would mean a second renewal.
    EXPECT_THAT(tokens, ElementsAre("old", "ann"));
}

TEST_F(SignInTest, TheBackendHearsOnceWhereToPushTo)
{
    StartServer();
    StartClient();
    auto& phone = Notifications::PushNotificationsComponent::Instance();
    phone.OnPushNotificationsDeviceRegistered("a push token");
    for (int player = 0; player < 2; ++player)
    {
        SignIn();
        Step(5);
    }
    size_t times = 0;
    // Takes each log line from "Sending Request" to its end and adds 1 if it ends in the
    // registration path, otherwise 0. Moving on by one character keeps the search from finding the
    // same place again.
    for (size_t at = 0; (at = m_log.find("Sending Request", at)) != std::string::npos; ++at)
        times += m_log.substr(at, m_log.find('\n', at) - at).ends_with("/device/register/apn");
    EXPECT_EQ(times, 1u);
    EXPECT_THAT(m_log, Not(HasSubstr("a push token")));
    // The component is a shared instance, so the token is emptied here lest it reach tests that
    // run later.
    phone.OnPushNotificationsDeviceRegistered("");
}

} // namespace Brenzo::Orbalt
