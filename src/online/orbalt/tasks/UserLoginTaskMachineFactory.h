#pragma once

#include "online/orbalt/tasks/ServerTaskMachine.h"

#include <memory>

/// The ways to sign in. Each gives a conversation that has not begun.
namespace Brenzo::Orbalt::Tasks::UserLoginTaskMachineFactory
{

using Machine = std::shared_ptr<ServerTaskMachine>;

/// With the stored account, or a new anonymous one. A provider whose token has run out is asked for another, once.
Machine CreateAutoLogin();
Machine CreateAutoLoginNoReAuth();
/// Makes the anonymous account one that a provider knows.
Machine CreateUpgrade();
Machine CreateAttach();
Machine CreateSimpleLogin();
/// Where no such account exists, the anonymous one becomes it, else a new one is made.
Machine CreateSignInWith();

} // namespace Brenzo::Orbalt::Tasks::UserLoginTaskMachineFactory
