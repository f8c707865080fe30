/*
 * Supplies the desktop's versions of the services that the game asks of a platform. Alerts and web
 * pages become objects that answer to a named receiver, and asset packs need no download.
 */
#include "platform/desktop/DesktopPlatform.h"

#include "engine/device/Device.h"
#include "engine/objects/Objects.h"
#include "engine/routines/Routine.h"
#include "platform/desktop/AlertBox.h"
#include "platform/desktop/BrowserPage.h"
#include "platform/desktop/ConnectionWatch.h"

namespace platform
{

std::unique_ptr<Platform> Platform::MakeNative()
{
    return std::make_unique<DesktopPlatform>();
}

bool DesktopPlatform::IsConnected()
{
    // Every kind of connection other than None counts as connected.
    return engine::Device::Internet() != engine::Reachability::None;
}

void DesktopPlatform::SetNetworkReceiver(const std::string& receiver)
{
    // The watch reports to the object it sits on, so it is added to the receiver itself. That
    // object must exist by now, or nothing is watched.
    if (engine::SceneObject* object = engine::FindByName(receiver))
        object->AddComponent<ConnectionWatch>();
}

std::string DesktopPlatform::AssetPackFolder(const std::string&)
{
    return {};
}

std::shared_ptr<engine::Operation> DesktopPlatform::DownloadAssetPack(const std::string&)
{
    auto operation = std::make_shared<engine::Operation>();
    // Finished before it is returned, so whoever waits for the pack can go on without a download.
    operation->Finish();
    return operation;
}

std::unique_ptr<IAlertViewPlatform> DesktopPlatform::MakeAlertView(const std::string& receiver)
{
    return std::make_unique<AlertBox>(receiver);
}

std::unique_ptr<IWebViewPlatform> DesktopPlatform::MakeWebView(const std::string& receiver)
{
    return std::make_unique<BrowserPage>(receiver);
}

} // namespace platform
