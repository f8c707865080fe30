#include "online/orbalt/services/RewardService.h"

#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services
{

OrbaltOperation<RewardService::RewardClaimedData> RewardService::ClaimReward(
    const std::string& guid, std::function<void(const RewardClaimedData&)> callback)
{
    const auto request = std::make_shared<Request>("/reward/award", m_userService->CurrentUser());
    request->SetArgument("guid", guid);
    const auto operation = std::make_shared<AsyncOrbaltOperation<RewardClaimedData>>(request);
    request->SetCompleteCallback([=](const Request& ended) {
        RewardClaimedData claimed{std::nullopt, ended.Status};
        if (const Core::JsonMap* reply = ended.SuccessfulData())
            claimed.Reward = Reward::CreateFromDataTree(*reply);
        operation->Complete(claimed);
        if (callback)
            callback(claimed);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<std::string> RewardService::CreateReward(int64_t userId, int32_t amount, int32_t itemType,
                                                         Core::JsonValue data,
                                                         std::function<void(bool, const std::string&)> callback)
{
    const auto request = std::make_shared<Request>("/reward/create", m_userService->CurrentUser());
    request->SetArgument(
        "reward", Core::JsonMap{{"user", userId}, {"amount", amount}, {"item", itemType}, {"data", std::move(data)}});
    const auto operation = std::make_shared<AsyncOrbaltOperation<std::string>>(request);
    request->SetCompleteCallback([=](const Request& ended) {
        const Core::JsonMap* reply = ended.SuccessfulData();
        const std::string guid = reply ? Helpers::TextOf(*reply, "guid") : std::string();
        operation->Complete(guid);
        if (callback)
            callback(ended.IsSuccessful(), guid);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

} // namespace Brenzo::Orbalt::Services
