/*
 * Sends poll requests and turns the replies into lists of models. The public methods choose a
 * path, the arguments and the member list to fill; Send does the rest. It empties that list at
 * once and fills it when the request ends, then completes the returned operation and last calls
 * the optional callback.
 */
#include "online/orbalt/services/PollService.h"

#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonList;
using Core::JsonMap;
using Core::JsonValue;

namespace
{

/// All polls stand in a member of their own; answers are the first member, whatever its name.
template <typename Model>
const JsonList* ListOf(const JsonMap& reply)
{
    // The choice falls at compile time. Without "polls", with an empty reply, or where the member
    // is no list, the result is null, which Send treats like an empty list.
    if constexpr (std::same_as<Model, PollServiceModel::PollAndEvent>)
    {
        const JsonValue* polls = reply.Find("polls");
        return polls ? polls->As<JsonList>() : nullptr;
    }
    else
        return reply.empty() ? nullptr : reply.begin()->second.template As<JsonList>();
}

} // namespace

template <typename Model>
OrbaltOperation<std::vector<Model>> PollService::Send(std::string_view path, const JsonMap& arguments,
                                                      std::vector<Model>& list,
                                                      std::function<void(const std::vector<Model>&)> callback)
{
    list = {};
    const auto request = std::make_shared<Request>(GetServiceURL(path), m_userService->CurrentUser());
    request->RequestData = arguments;
    const auto operation = std::make_shared<AsyncOrbaltOperation<std::vector<Model>>>(request);
    request->SetCompleteCallback([operation, callback, &list](const Request& ended) {
        const JsonMap* reply = ended.SuccessfulData();
        // A request without successful data leaves the list empty, yet the operation and the
        // callback below still get their answer. An unreadable element is logged and skipped, and
        // the others are kept.
        if (const JsonList* elements = reply ? ListOf<Model>(*reply) : nullptr)
            for (const JsonValue& element : *elements)
                if (auto model = PollServiceModel::CreateFromDataTree<Model>(element))
                    list.push_back(*std::move(model));
        operation->Complete(list);
        if (callback)
            callback(list);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<PollService::Polls> PollService::GetAll(std::function<void(const Polls&)> callback)
{
    return Send("all", {}, AllPolls, std::move(callback));
}

OrbaltOperation<PollService::Questions> PollService::Vote(int32_t eventId,
                                                          const base::OrderedMap<std::string, int32_t>& response,
                                                          Answered callback)
{
    return Send("user/vote", {{"event_id", eventId}, {"response", response}}, VoteResults, std::move(callback));
}

OrbaltOperation<PollService::Questions> PollService::GetResult(int32_t eventId, Answered callback)
{
    return Send("results", {{"event_id", eventId}}, PollResults, std::move(callback));
}

OrbaltOperation<PollService::Questions> PollService::GetUserResponse(int32_t eventId, int32_t userId, Answered callback)
{
    // With nobody signed in the id becomes 0. For example, userId 0 sends 42 when the current
    // player's OrbaltID is 42, while userId 7 sends 7 whoever plays.
    const int64_t id = userId >= 1 ? userId : m_userService->CurrentUser() ? m_userService->CurrentUser()->OrbaltID : 0;
    return Send("user/status", {{"event_id", eventId}, {"user_id", id}}, UserResponse, std::move(callback));
}

} // namespace Brenzo::Orbalt::Services
