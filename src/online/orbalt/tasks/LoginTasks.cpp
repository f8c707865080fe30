#include "online/orbalt/tasks/LoginTasks.h"

#include "online/orbalt/CoreObjectManager.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/tasks/AuthServiceManager.h"

namespace Brenzo::Orbalt::Tasks
{

using Services::UserService;

namespace
{

UserService& Users()
{
    return *CoreObjectManager::ServiceManager->GetService<UserService>();
}

ServerTask::State StateFor(bool success)
{
    return success ? ServerTask::State::Success : ServerTask::State::Failure;
}

} // namespace

void UserGetUserForAutoLoginTask::Start(ServerTaskMachine& machine)
{
    ServerTask::Start(machine);
    m_storedUser = machine.MachineMetaData.user;
    if (m_storedUser)
    {
        CurrentState = State::Success;
        return;
    }
    Users().CreateAnonymousUser([this, alive = machine.weak_from_this()](const UserService::UserOpCompleted& created) {
        if (alive.expired())
            return;
        m_requestStatus = created.RequestStatus;
        if (created.Success)
            m_storedUser = created.User;
        CurrentState = StateFor(created.Success);
    });
}

void UserGetUserForAutoLoginTask::Finish(ServerTaskMachine& machine)
{
    ServerTask::Finish(machine);
    machine.RelevantRequestStatus = m_requestStatus;
    if (!m_storedUser)
        return;
    const UserAuthService* primary = m_storedUser->PrimaryAuthService();
    machine.MachineMetaData = {m_storedUser, primary ? primary->Type : "", primary ? primary->Token : ""};
}

void UserIsAnonymousUserLoggedIn::Start(ServerTaskMachine&)
{
    CurrentState = StateFor(Users().IsCurrentUserAuthenticated() && Users().CurrentUser()->IsAnonymous());
}

void UserLoginCheckTokenFailureTask::Start(ServerTaskMachine& machine)
{
    const auto& status = machine.RelevantRequestStatus;
    CurrentState = StateFor(status && (status->OrbaltError == Error::InvalidFacebookToken ||
                                       status->OrbaltError == Error::InvalidGoogleToken));
}

void UserAuthTask::Start(ServerTaskMachine& machine)
{
    ServerTask::Start(machine);
    MetaData& shared = machine.MachineMetaData;
    m_targetUser = shared.user;
    if (shared.service.empty() && m_targetUser && m_targetUser->PrimaryAuthService())
        shared.service = m_targetUser->PrimaryAuthService()->Type;
    m_service = shared.service;
    auto* provider = AppIntegration::AuthServiceManager::Instance().GetAuthService(m_service);
    if (!provider)
    {
        CurrentState = State::Failure;
        return;
    }
    provider->AuthenticateUser(true, [this, alive = machine.weak_from_this()](bool success, const std::string& token) {
        if (!alive.expired())
            OnAuthenticated(success, token);
    });
}

void UserAuthTask::OnAuthenticated(bool success, const std::string& token)
{
    const bool usable = success && !token.empty();
    if (usable)
        m_token = m_targetUser && m_targetUser->IsAnonymous() ? m_targetUser->PrimaryAuthService()->Token : token;
    CurrentState = StateFor(usable);
}

void UserAuthTask::Finish(ServerTaskMachine& machine)
{
    ServerTask::Finish(machine);
    if (!m_token.empty())
        machine.MachineMetaData.token = m_token;
}

void UserLoginTaskBase::Start(ServerTaskMachine& machine)
{
    ServerTask::Start(machine);
    const MetaData& shared = machine.MachineMetaData;
    m_service = shared.service;
    if (shared.token.empty() || m_service.empty())
    {
        CurrentState = State::Failure;
        return;
    }
    const auto onAnswer = [this, alive = machine.weak_from_this()](const UserService::UserOpCompleted& answer) {
        if (alive.expired())
            return;
        if (answer.Success)
            m_targetUser = answer.User;
        else
            m_requestStatus = answer.RequestStatus;
        CurrentState = StateFor(answer.Success);
    };
    DoLoginAction(onAnswer, m_service, shared.token);
}

void UserLoginTaskBase::Finish(ServerTaskMachine& machine)
{
    ServerTask::Finish(machine);
    machine.RelevantRequestStatus = m_requestStatus;
    if (m_targetUser)
        machine.MachineMetaData.user = m_targetUser;
}

void UserLoginTask::DoLoginAction(UserService::UserServiceCallback callback, const std::string& service,
                                  const std::string& token)
{
    Users().Login(std::move(callback), service, token, true);
}

void UserUpgradeUserTask::DoLoginAction(UserService::UserServiceCallback callback, const std::string& service,
                                        const std::string& token)
{
    Users().UpgradeUser(std::move(callback), service, token);
}

void UserAttachServiceTask::DoLoginAction(UserService::UserServiceCallback callback, const std::string& service,
                                          const std::string& token)
{
    Users().AttachService(std::move(callback), service, token);
}

void UserLoginCreateAuthenticatedUserTask::DoLoginAction(UserService::UserServiceCallback callback,
                                                         const std::string& service, const std::string& token)
{
    Users().CreateAuthenticatedUser(std::move(callback), service, token);
}

} // namespace Brenzo::Orbalt::Tasks
