#include "online/orbalt/services/UserService.h"

#include "online/orbalt/Helpers.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonList;
using Core::JsonMap;
using Core::JsonValue;

namespace
{

/// For requests that need no session.
RequestPtr OpenRequest(const std::string& path, UserPtr user = nullptr)
{
    auto request = std::make_shared<Request>(path, std::move(user));
    request->RequiresSession = request->User != nullptr;
    return request;
}

/// The player and their new session, out of one member of the reply; none when anything is missing.
UserPtr ReadSignedIn(const Request& request, std::string_view member)
{
    const JsonMap* reply = request.SuccessfulData();
    const auto* login = reply ? Helpers::TryGetTypedValue<JsonMap>(*reply, member) : nullptr;
    const auto* record = login ? Helpers::TryGetTypedValue<JsonMap>(*login, "user") : nullptr;
    const auto* session = login ? Helpers::TryGetTypedValue<std::string>(*login, "session_id") : nullptr;
    auto user = std::make_shared<User>();
    if (!record || !session || !user->Load(*record))
        return nullptr;
    user->SessionID = *session;
    return user;
}

} // namespace

template <typename Result>
OrbaltOperation<Result> UserService::Send(const RequestPtr& request, std::function<void(const Result&)> callback,
                                          Reader<Result> reader, std::function<void(const Result&)> afterwards)
{
    auto operation = std::make_shared<AsyncOrbaltOperation<Result>>(request);
    request->SetCompleteCallback([=](const Request& ended) {
        Result result;
        result.RequestStatus = ended.Status;
        reader(ended, result);
        operation->Complete(result);
        if (callback)
            callback(result);
        if (afterwards && result.Success)
            afterwards(result);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<UserService::UserOpCompleted> UserService::SendCreate(const RequestPtr& request,
                                                                      UserServiceCallback callback)
{
    return Send<UserOpCompleted>(request, std::move(callback), [](const Request& ended, UserOpCompleted& result) {
        result.Success = ended.IsSuccessful();
        result.User = std::make_shared<User>();
        const JsonMap* reply = ended.SuccessfulData();
        if (const auto* record = reply ? Helpers::TryGetTypedValue<JsonMap>(*reply, "user") : nullptr)
            result.User->Load(*record);
    });
}

OrbaltOperation<UserService::UserOpCompleted> UserService::CreateAnonymousUser(UserServiceCallback callback)
{
    const RequestPtr request = OpenRequest("/user/login/create");
    request->SetArgument("login", JsonMap{{"type", AuthType::Anonymous}});
    return SendCreate(request, std::move(callback));
}

OrbaltOperation<UserService::UserOpCompleted> UserService::CreateAuthenticatedUser(UserServiceCallback callback,
                                                                                   const std::string& authType,
                                                                                   const std::string& token)
{
    const RequestPtr request = OpenRequest("/user/login/create");
    request->SetArgument("login", JsonMap{{"type", authType}, {"token", token}});
    return SendCreate(request, std::move(callback));
}

RequestPtr UserService::PlatformRequest(const std::string& path, UserPtr user, const std::string& gamerProfileId,
                                        const std::string& accessToken) const
{
    RequestPtr request = OpenRequest(path, std::move(user));
    request->SetArgument("type", AuthType::Corvane);
    request->SetArgument("payload", JsonMap{{"gamerProfileId", gamerProfileId}, {"gamerAccessToken", accessToken}});
    request->SetArgument("platform", Constants::OrbaltPlatform);
    return request;
}

OrbaltOperation<UserService::UserOpCompleted> UserService::CreateCorvaneUser(UserServiceCallback callback,
                                                                             const std::string& gamerProfileId,
                                                                             const std::string& accessToken,
                                                                             bool useVersion1Login)
{
    const char* path = useVersion1Login ? "/user/v1/create" : "/user/v2/create";
    return SendCreate(PlatformRequest(path, nullptr, gamerProfileId, accessToken), std::move(callback));
}

OrbaltOperation<UserService::UserOpCompleted> UserService::SendLogin(const RequestPtr& request,
                                                                     UserServiceCallback callback,
                                                                     bool updateCurrentUser)
{
    request->IsSignIn = true;
    const auto read = [this, updateCurrentUser](const Request& ended, UserOpCompleted& result) {
        result.User = ReadSignedIn(ended, "login");
        result.Success = result.User != nullptr;
        if (result.Success && updateCurrentUser)
            SetCurrentUser(result.User);
    };
    return Send<UserOpCompleted>(request, std::move(callback), read,
                                 [this, updateCurrentUser](const UserOpCompleted& result) {
                                     if (updateCurrentUser)
                                         LoginChanged.Raise(result.User);
                                 });
}

OrbaltOperation<UserService::UserOpCompleted> UserService::Login(UserServiceCallback callback,
                                                                 const std::string& authType, const std::string& token,
                                                                 bool updateCurrentUser)
{
    const RequestPtr request = OpenRequest("/user/login/login", m_currentUser);
    request->SetArgument("login",
                         JsonMap{{"platform", Constants::OrbaltPlatform}, {"type", authType}, {"token", token}});
    return SendLogin(request, std::move(callback), updateCurrentUser);
}

OrbaltOperation<UserService::UserOpCompleted> UserService::LoginCorvane(UserServiceCallback callback,
                                                                        const std::string& gamerProfileId,
                                                                        const std::string& accessToken,
                                                                        bool updateCurrentUser, bool useVersion1Login)
{
    const char* path = useVersion1Login ? "/user/v1/login" : "/user/v2/login";
    return SendLogin(PlatformRequest(path, m_currentUser, gamerProfileId, accessToken), std::move(callback),
                     updateCurrentUser);
}

OrbaltOperation<UserService::UserOpCompleted> UserService::SendUpgrade(const std::string& path, std::string replyMember,
                                                                       UserServiceCallback callback,
                                                                       const std::string& authType,
                                                                       const std::string& token)
{
    const auto request = std::make_shared<Request>(path, m_currentUser);
    request->SetArgument("login", JsonMap{{"type", authType}, {"token", token}});
    const auto read = [this, replyMember](const Request& ended, UserOpCompleted& result) {
        result.User = ReadSignedIn(ended, replyMember);
        result.Success = result.User != nullptr;
        if (result.Success)
            SetCurrentUser(result.User);
    };
    return Send<UserOpCompleted>(request, std::move(callback), read,
                                 [this](const UserOpCompleted& result) { UserModified.Raise(result.User); });
}

OrbaltOperation<UserService::UserOpCompleted> UserService::UpgradeUser(UserServiceCallback callback,
                                                                       const std::string& authType,
                                                                       const std::string& token)
{
    return SendUpgrade("/user/login/upgrade", "login", std::move(callback), authType, token);
}

OrbaltOperation<UserService::UserOpCompleted> UserService::AttachService(UserServiceCallback callback,
                                                                         const std::string& authType,
                                                                         const std::string& token)
{
    return SendUpgrade("/user/login/attach", "bind", std::move(callback), authType, token);
}

OrbaltOperation<UserService::UserOpCompleted> UserService::ChangeCurrentUserAlias(const std::string& alias,
                                                                                  UserServiceCallback callback)
{
    const auto request = std::make_shared<Request>("/user/alias", m_currentUser);
    request->SetArgument("alias", alias);
    const auto read = [this](const Request& ended, UserOpCompleted& result) {
        const JsonMap* reply = ended.SuccessfulData();
        const auto* accepted = reply ? Helpers::TryGetTypedValue<std::string>(*reply, "alias") : nullptr;
        result.Success = accepted && m_currentUser;
        result.User = m_currentUser;
        if (result.Success)
            m_currentUser->Alias = *accepted;
    };
    return Send<UserOpCompleted>(request, std::move(callback), read,
                                 [this](const UserOpCompleted& result) { UserModified.Raise(result.User); });
}

OrbaltOperation<UserService::UserListOpCompleted> UserService::UpdateCurrentFriends(UserServiceListCallback callback)
{
    const auto request = std::make_shared<Request>("/user/login/friendslist", m_currentUser);
    const auto read = [this](const Request& ended, UserListOpCompleted& result) {
        const JsonMap* reply = ended.SuccessfulData();
        const auto* friends = reply ? Helpers::TryGetTypedValue<JsonList>(*reply, "friends") : nullptr;
        if (!friends)
            return;
        for (const JsonValue& element : *friends)
        {
            const auto* record = element.As<JsonMap>();
            if (!record)
                continue;
            auto user = std::make_shared<User>();
            if (!user->Load(*record))
                return;
            result.Users.push_back(std::move(user));
        }
        result.Success = true;
        m_currentUserFriends = result.Users;
    };
    return Send<UserListOpCompleted>(request, std::move(callback), read, [this](const UserListOpCompleted&) {
        FriendsUpdated.Raise(m_currentUserFriends);
    });
}

void UserService::SetCurrentUser(UserPtr user)
{
    m_currentUser = std::move(user);
    m_currentUserFriends.clear();
    UpdateCurrentFriends();
}

void UserService::SwitchToLoggedInUser(const UserPtr& user)
{
    SetCurrentUser(user);
    LoginChanged.Raise(user);
}

void UserService::Logout()
{
    m_currentUser = nullptr;
    m_currentUserFriends.clear();
    LoginChanged.Raise(nullptr);
}

} // namespace Brenzo::Orbalt::Services
