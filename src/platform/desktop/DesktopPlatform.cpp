#include "platform/desktop/DesktopPlatform.h"

#include "engine/device/Device.h"
#include "engine/objects/Objects.h"
#include "platform/desktop/ConnectionWatch.h"

namespace platform
{

bool DesktopPlatform::IsConnected()
{
    return engine::Device::Internet() != engine::Reachability::None;
}

void DesktopPlatform::SetNetworkReceiver(const std::string& receiver)
{
    if (engine::SceneObject* object = engine::FindByName(receiver))
        object->AddComponent<ConnectionWatch>();
}

} // namespace platform
