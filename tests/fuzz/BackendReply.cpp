/*
 * Feeds arbitrary JSON to the online services as the backend's reply to all they ask. For each
 * input a new Client starts the services with a player signed in, calls their methods in turn and
 * answers each request on the spot with that same reply. The engine and the save folder are made
 * once and kept for all inputs, and after each input the engine is stepped once. A crash or an
 * exception that gets out is what would be found.
 */
#include "core/json/ReadJson.h"
#include "core/storage/SaveFolder.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/AWSServicesService.h"
#include "online/orbalt/services/BlobService.h"
#include "online/orbalt/services/DeprecatedMessagingService.h"
#include "online/orbalt/services/LeaderboardService.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/orbalt/services/PollService.h"
#include "online/orbalt/services/PrivateUserStateService.h"
#include "online/orbalt/services/PublicUserStateService.h"
#include "online/orbalt/services/RewardService.h"
#include "online/orbalt/services/TimeService.h"
#include "online/orbalt/services/UserService.h"

#include "Quiet.h"

using namespace Brenzo::Orbalt;
using namespace Brenzo::Orbalt::Services;
using Brenzo::Core::JsonMap;

namespace
{

/// All services, of a player who is signed in, and a backend that always says the same.
class Client : public IRequestManager, public IOnlineServiceManager
{
public:
    // The player is set right after the user service has started, so the other services start with
    // a user who has an id and a session.
    explicit Client(JsonMap reply) : m_reply(std::move(reply))
    {
        Start<UserService>();
        auto player = std::make_shared<User>();
        player->OrbaltID = 1;
        player->SessionID = "session";
        GetService<UserService>()->SetCurrentUser(player);
        Start<TimeService>();
        Start<MessagingService>();
        Start<LimitedTimeEventService>();
        Start<LeaderboardService>();
        Start<PollService>();
        Start<RewardService>();
        Start<PublicUserStateService>();
        Start<AWSServicesService>();
        Start<BlobService>();
        Start<PrivateUserStateService>();
    }

    // As SendRequest completes a request before it returns, replies are handled within these
    // calls, and what one reply changed is there for the next call.
    void AskForEverything()
    {
        auto& users = *GetService<UserService>();
        users.CreateAnonymousUser();
        users.ChangeCurrentUserAlias("Ann");
        users.UpdateCurrentFriends();
        GetService<TimeService>()->Synchronise(true);
        GetService<MessagingService>()->RefreshMessages();
        GetService<LimitedTimeEventService>()->RefreshEvents({1, 2}, true);
        GetService<LimitedTimeEventService>()->RefreshInboxEvents(false);
        GetService<LeaderboardService>()->PostScore(1, "board");
        GetService<LeaderboardService>()->RequestLeaderboardRanks({1}, "board", true, true);
        GetService<PollService>()->GetAll();
        GetService<PollService>()->GetResult(1);
        GetService<RewardService>()->ClaimReward("reward");
        GetService<PublicUserStateService>()->FetchCurrentUserState();
        GetService<AWSServicesService>()->LoginToCognito();
        GetService<BlobService>()->GetBlobs("blob");
        auto& saves = *GetService<PrivateUserStateService>();
        // Synchronises once with nothing set here and once after a local change, so the reply is
        // read in both states; then the server's side is chosen for a conflict.
        saves.Synchronise({});
        saves.SetUserStateData("a", 1);
        saves.Synchronise({});
        saves.Resolve(PrivateUserStateService::ResolveChoice::Server, {});
    }

    bool IsReady() const override { return true; }
    float RequestTimeout() const override { return 1.0f; }
    void SetRequestTimeout(float) override {}
    void UpdateRequests() override {}
    void SetLanguageAcceptHeader(std::string_view) override {}
    // Completes the request before returning, so no network and no waiting are needed. The HTTP
    // status is 200 in either case: a reply with an "error" entry builds the status from that
    // entry, another counts as a success. Both hand over the whole reply.
    void SendRequest(const RequestPtr& request) override
    {
        request->Begin();
        const auto* error = m_reply.Find("error");
        request->Complete(error ? RequestStatus(*error, 200) : RequestStatus(Error::None, "", 200), m_reply, false);
    }
    void AddService(std::shared_ptr<OnlineService> service) override { m_services.push_back(std::move(service)); }

protected:
    const std::vector<std::shared_ptr<OnlineService>>& Services() const override { return m_services; }

private:
    template <typename T>
    void Start()
    {
        AddService(std::make_shared<T>());
        // The service is in the list before it starts, so looking services up from within Start
        // finds it too. The client is passed twice because it plays both parts, sending requests
        // and managing services.
        m_services.back()->Start(*this, *this);
    }

    // Declared before the services and therefore destroyed after them.
    JsonMap m_reply;
    std::vector<std::shared_ptr<OnlineService>> m_services;
};

} // namespace

// The engine's routines outlast it here. What an input leaks is still found.
extern "C" const char* __asan_default_options()
{
    return "leak_check_at_exit=0";
}

// Called once by the fuzzer before the first input.
extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    return 0;
}

/// Whatever a backend answers, to any question: the client goes on.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static engine::Engine& engine = fuzz::QuietEngine();
    // Made on the first input and deliberately never deleted, so no destructor of it runs when the
    // process ends.
    static const Brenzo::Core::Storage::SaveFolder& save = *new Brenzo::Core::Storage::SaveFolder();
    const auto reply = Brenzo::Core::ReadJson(std::string_view(reinterpret_cast<const char*>(data), size));
    // Only a JSON object can be a reply; other values are passed over. The client is a temporary
    // that is gone at the end of this statement, so no service's state reaches the next input, and
    // the step below runs what is left in the engine without it.
    if (const auto* record = reply.As<JsonMap>())
        Client(*record).AskForEverything();
    engine.Step(0.05f);
    (void)save;
    return 0;
}
