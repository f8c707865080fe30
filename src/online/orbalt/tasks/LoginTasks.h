#pragma once

#include "online/orbalt/services/UserService.h"
#include "online/orbalt/tasks/ServerTaskMachine.h"

#include <string>

namespace Brenzo::Orbalt::Tasks
{

/// Finds somebody to sign in: whom the conversation names, else a new anonymous account.
class UserGetUserForAutoLoginTask final : public ServerTask
{
public:
    void Start(ServerTaskMachine& machine) override;
    void Finish(ServerTaskMachine& machine) override;

private:
    UserPtr m_storedUser;
    std::optional<RequestStatus> m_requestStatus;
};

class UserIsAnonymousUserLoggedIn final : public ServerTask
{
public:
    void Start(ServerTaskMachine& machine) override;
};

/// Succeeds when the sign-in failed because a provider's token has run out.
class UserLoginCheckTokenFailureTask final : public ServerTask
{
public:
    void Start(ServerTaskMachine& machine) override;
};

/// Asks the provider for a token.
class UserAuthTask final : public ServerTask
{
public:
    void Start(ServerTaskMachine& machine) override;
    void Finish(ServerTaskMachine& machine) override;

private:
    void OnAuthenticated(bool success, const std::string& token);

    UserPtr m_targetUser;
    std::string m_service;
    std::string m_token;
};

/// Base of those that bring kind and token of a sign-in before the backend.
class UserLoginTaskBase : public ServerTask
{
public:
    void Start(ServerTaskMachine& machine) override;
    void Finish(ServerTaskMachine& machine) override;
    virtual void DoLoginAction(Services::UserService::UserServiceCallback callback, const std::string& service,
                               const std::string& token) = 0;

private:
    UserPtr m_targetUser;
    std::string m_service;
    std::optional<RequestStatus> m_requestStatus;
};

class UserLoginTask final : public UserLoginTaskBase
{
public:
    void DoLoginAction(Services::UserService::UserServiceCallback callback, const std::string& service,
                       const std::string& token) override;
};

class UserUpgradeUserTask final : public UserLoginTaskBase
{
public:
    void DoLoginAction(Services::UserService::UserServiceCallback callback, const std::string& service,
                       const std::string& token) override;
};

class UserAttachServiceTask final : public UserLoginTaskBase
{
public:
    void DoLoginAction(Services::UserService::UserServiceCallback callback, const std::string& service,
                       const std::string& token) override;
};

class UserLoginCreateAuthenticatedUserTask final : public UserLoginTaskBase
{
public:
    void DoLoginAction(Services::UserService::UserServiceCallback callback, const std::string& service,
                       const std::string& token) override;
};

} // namespace Brenzo::Orbalt::Tasks
