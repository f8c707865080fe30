/*
 * Builds the task graphs for signing in and hands them back unstarted, so the caller still has to
 * call Begin. Straight sequences go through MakeLine; graphs that branch on failure are linked by
 * hand and then added to a machine. In both cases the machine shares ownership of the tasks, which
 * keeps the bare pointers between them valid after the function returns.
 */
#include "online/orbalt/tasks/UserLoginTaskMachineFactory.h"

#include "online/orbalt/tasks/LoginTasks.h"

namespace Brenzo::Orbalt::Tasks
{

namespace
{

// The order of the template arguments is the order of the run. Only the success links are set
// here, so MakeLine<A, B> gives A leading to B when A succeeds.
template <typename... SomeTasks>
UserLoginTaskMachineFactory::Machine MakeLine()
{
    auto machine = std::make_shared<ServerTaskMachine>();
    machine->AddLinearSuccessServerTasks({std::make_shared<SomeTasks>()...});
    return machine;
}

} // namespace

UserLoginTaskMachineFactory::Machine UserLoginTaskMachineFactory::CreateAutoLogin()
{
    const auto getUser = std::make_shared<UserGetUserForAutoLoginTask>();
    const auto authenticate = std::make_shared<UserAuthTask>();
    const auto login = std::make_shared<UserLoginTask>();
    const auto checkToken = std::make_shared<UserLoginCheckTokenFailureTask>();
    // A second login task instead of a link back to the first: the first leads to the token check
    // when it fails, so going back to it could repeat without end.
    const auto loginAgain = std::make_shared<UserLoginTask>();
    ServerTaskMachine::LinkServerTask(*getUser, login.get(), nullptr);
    // A login that works has no follower and ends the machine with Success; one that fails goes on
    // to the token check.
    ServerTaskMachine::LinkServerTask(*login, nullptr, checkToken.get());
    ServerTaskMachine::LinkServerTask(*checkToken, authenticate.get(), nullptr);
    ServerTaskMachine::LinkServerTask(*authenticate, loginAgain.get(), nullptr);
    auto machine = std::make_shared<ServerTaskMachine>();
    // getUser has to stand first, because Begin starts the front task. The order of the others has
    // no effect, as the links decide the way.
    machine->AddServerTasks({getUser, authenticate, login, checkToken, loginAgain});
    return machine;
}

UserLoginTaskMachineFactory::Machine UserLoginTaskMachineFactory::CreateAutoLoginNoReAuth()
{
    return MakeLine<UserGetUserForAutoLoginTask, UserLoginTask>();
}

UserLoginTaskMachineFactory::Machine UserLoginTaskMachineFactory::CreateUpgrade()
{
    return MakeLine<UserIsAnonymousUserLoggedIn, UserAuthTask, UserUpgradeUserTask>();
}

UserLoginTaskMachineFactory::Machine UserLoginTaskMachineFactory::CreateAttach()
{
    return MakeLine<UserAuthTask, UserAttachServiceTask>();
}

UserLoginTaskMachineFactory::Machine UserLoginTaskMachineFactory::CreateSimpleLogin()
{
    return MakeLine<UserAuthTask, UserLoginTask>();
}

UserLoginTaskMachineFactory::Machine UserLoginTaskMachineFactory::CreateSignInWith()
{
    const auto authenticate = std::make_shared<UserAuthTask>();
    const auto login = std::make_shared<UserLoginTask>();
    const auto isAnonymous = std::make_shared<UserIsAnonymousUserLoggedIn>();
    const auto upgrade = std::make_shared<UserUpgradeUserTask>();
    const auto create = std::make_shared<UserLoginCreateAuthenticatedUserTask>();
    const auto loginAgain = std::make_shared<UserLoginTask>();
    ServerTaskMachine::LinkServerTask(*authenticate, login.get(), nullptr);
    ServerTaskMachine::LinkServerTask(*login, nullptr, isAnonymous.get());
    // Here a failure is an ordinary branch: success leads to the upgrade, failure to creating a
    // user and then to the second login.
    ServerTaskMachine::LinkServerTask(*isAnonymous, upgrade.get(), create.get());
    ServerTaskMachine::LinkServerTask(*create, loginAgain.get(), nullptr);
    auto machine = std::make_shared<ServerTaskMachine>();
    machine->AddServerTasks({authenticate, login, isAnonymous, upgrade, create, loginAgain});
    return machine;
}

} // namespace Brenzo::Orbalt::Tasks
