#include "online/orbalt/tasks/AuthServiceHandler.h"

#include "engine/types/TypeBuilder.h"

namespace Brenzo::Orbalt::AppIntegration
{

void AuthServiceHandler::Describe(engine::TypeBuilder<AuthServiceHandler>&) {}

void GUIDAuthHandler::AuthenticateUser(bool, const Authenticated& callback)
{
    callback(true, "0");
}

} // namespace Brenzo::Orbalt::AppIntegration
