#pragma once

#include "base/OrderedMap.h"
#include "online/orbalt/services/PlayerService.h"
#include "online/orbalt/services/PollServiceModel.h"

#include <functional>
#include <string>
#include <vector>

namespace Brenzo::Orbalt::Services
{

/// Asks players, and tells what they answered. Each request begins its list anew.
class PollService final : public PlayerService
{
public:
    static constexpr ServiceName Name{"Poll", "1.2"};

    using Polls = std::vector<PollServiceModel::PollAndEvent>;
    using Questions = std::vector<PollServiceModel::QuestionAndResult>;
    using Answered = std::function<void(const Questions&)>;

    std::string_view ServiceURLName() const override { return "poll"; }
    std::string_view ServiceVersionString() const override { return "v1.2"; }

    OrbaltOperation<Polls> GetAll(std::function<void(const Polls&)> callback = {});
    OrbaltOperation<Questions> Vote(int32_t eventId, const base::OrderedMap<std::string, int32_t>& response,
                                    Answered callback = {});
    OrbaltOperation<Questions> GetResult(int32_t eventId, Answered callback = {});
    /// Of the current player for a user id below 1.
    OrbaltOperation<Questions> GetUserResponse(int32_t eventId, int32_t userId, Answered callback = {});

    Polls AllPolls;
    Questions VoteResults;
    Questions PollResults;
    Questions UserResponse;

private:
    /// The lists are members of this, and live as long.
    template <typename Model>
    OrbaltOperation<std::vector<Model>> Send(std::string_view path, const Core::JsonMap& arguments,
                                             std::vector<Model>& list,
                                             std::function<void(const std::vector<Model>&)> callback);
};

} // namespace Brenzo::Orbalt::Services
