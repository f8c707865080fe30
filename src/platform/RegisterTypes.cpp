#include "platform/RegisterTypes.h"

#include "engine/types/Type.h"
#include "platform/desktop/AlertPanel.h"

namespace platform
{

void RegisterTypes()
{
    engine::TypeRegistry::Add<AlertPanel>();
}

} // namespace platform
