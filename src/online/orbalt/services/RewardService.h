#pragma once

#include "online/orbalt/services/PlayerService.h"
#include "online/orbalt/services/Reward.h"

#include <functional>

namespace Brenzo::Orbalt::Services
{

/// Makes rewards and collects them.
class RewardService final : public PlayerService
{
public:
    static constexpr ServiceName Name{"Reward", "1.0"};

    struct RewardClaimedData
    {
        std::optional<Services::Reward> Reward; // none when it was refused
        std::optional<Orbalt::RequestStatus> RequestStatus;
    };

    OrbaltOperation<RewardClaimedData> ClaimReward(const std::string& guid,
                                                   std::function<void(const RewardClaimedData&)> callback = {});
    /// The callback gets the new reward's GUID; it is empty when the backend gave none.
    OrbaltOperation<std::string> CreateReward(int64_t userId, int32_t amount, int32_t itemType, Core::JsonValue data,
                                              std::function<void(bool, const std::string&)> callback = {});
};

} // namespace Brenzo::Orbalt::Services
