#pragma once

#include "base/OrderedMap.h"
#include "online/orbalt/services/PlayerService.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Brenzo::Orbalt::Services
{

struct PublicUserState
{
    float TimeSinceLastRead() const; // seconds of real time
    std::string ToString() const;

    int64_t UserID = 0;
    std::string State;
    float LastReadTime = 0.0f; // real time
};

/// A short text for each player, which all others may read.
class PublicUserStateService final : public PlayerService
{
public:
    static constexpr ServiceName Name{"PublicUserState", "1.0"};

    using StatePtr = std::shared_ptr<PublicUserState>;
    using States = std::vector<StatePtr>;

    // What was sent or read since the game began; none otherwise.
    StatePtr GetState(int64_t userId) const;
    StatePtr GetCurrentUserState() const;

    // None without a current user.
    OrbaltOperation<bool> SetCurrentUserState(const std::string& state, std::function<void(bool)> callback = {});
    OrbaltOperation<States> FetchCurrentUserState(std::function<void(bool, const States&)> callback = {});

    OrbaltOperation<States> FetchStates(const std::vector<int64_t>& userIds,
                                        std::function<void(bool, const States&)> callback = {});

private:
    StatePtr Remember(int64_t userId, const std::string& state);

    base::OrderedMap<int64_t, StatePtr> m_states;
};

} // namespace Brenzo::Orbalt::Services
