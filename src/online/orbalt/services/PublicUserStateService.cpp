#include "online/orbalt/services/PublicUserStateService.h"

#include "base/Format.h"
#include "engine/time/Time.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services
{

float PublicUserState::TimeSinceLastRead() const
{
    return static_cast<float>(engine::Time::Real()) - LastReadTime;
}

std::string PublicUserState::ToString() const
{
    return base::Format("[PublicUserState: UserID={0}, State={1}, TimeSinceLastRead={2}]", UserID, State,
                        TimeSinceLastRead());
}

PublicUserStateService::StatePtr PublicUserStateService::GetState(int64_t userId) const
{
    const StatePtr* state = m_states.Find(userId);
    return state ? *state : nullptr;
}

PublicUserStateService::StatePtr PublicUserStateService::GetCurrentUserState() const
{
    return m_userService && m_userService->CurrentUser() ? GetState(m_userService->CurrentUser()->OrbaltID) : nullptr;
}

PublicUserStateService::StatePtr PublicUserStateService::Remember(int64_t userId, const std::string& state)
{
    StatePtr& entry = m_states[userId];
    if (!entry)
        entry = std::make_shared<PublicUserState>();
    entry->UserID = userId;
    entry->State = state;
    entry->LastReadTime = static_cast<float>(engine::Time::Real());
    return entry;
}

OrbaltOperation<bool> PublicUserStateService::SetCurrentUserState(const std::string& state,
                                                                  std::function<void(bool)> callback)
{
    if (!m_userService || !m_userService->CurrentUser())
        return nullptr;
    const auto request = std::make_shared<Request>("/public/user/state/update", m_userService->CurrentUser());
    request->SetArgument("state", state);
    const auto operation = std::make_shared<AsyncOrbaltOperation<bool>>(request);
    request->SetCompleteCallback([=, this](const Request& ended) {
        if (ended.IsSuccessful() && m_userService->CurrentUser())
            Remember(m_userService->CurrentUser()->OrbaltID, state);
        operation->Complete(ended.IsSuccessful());
        if (callback)
            callback(ended.IsSuccessful());
    });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<PublicUserStateService::States> PublicUserStateService::FetchCurrentUserState(
    std::function<void(bool, const States&)> callback)
{
    if (!m_userService || !m_userService->CurrentUser())
        return nullptr;
    return FetchStates({m_userService->CurrentUser()->OrbaltID}, std::move(callback));
}

OrbaltOperation<PublicUserStateService::States> PublicUserStateService::FetchStates(
    const std::vector<int64_t>& userIds, std::function<void(bool, const States&)> callback)
{
    const auto request = std::make_shared<Request>("/public/user/state/get");
    request->RequiresSession = false;
    request->SetArgument("users", userIds);
    const auto operation = std::make_shared<AsyncOrbaltOperation<States>>(request);
    request->SetCompleteCallback([=, this](const Request& ended) {
        States states;
        const Core::JsonMap* reply = ended.SuccessfulData();
        if (const auto* list = reply ? Helpers::TryGetTypedValue<Core::JsonList>(*reply, "states") : nullptr)
            for (const Core::JsonValue& element : *list)
            {
                const auto* record = element.As<Core::JsonMap>();
                const auto id = record ? Helpers::TryGetTypedValue<int64_t>(*record, "id") : std::nullopt;
                const auto* state = record ? Helpers::TryGetTypedValue<std::string>(*record, "state") : nullptr;
                if (id && state)
                    states.push_back(Remember(*id, *state));
            }
        if (callback)
            callback(ended.IsSuccessful(), states);
        operation->Complete(states);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

} // namespace Brenzo::Orbalt::Services
