#pragma once

#include "core/platform/DeviceFacts.h"
#include "core/platform/IAlertViewPlatform.h"
#include "core/platform/IWebViewPlatform.h"

#include <memory>
#include <optional>
#include <string>

namespace engine
{
class Operation;
}

namespace platform
{

struct InstalledApp
{
    int versionCode = 0; // grows with every release
    bool enabled = true;
};

/// What the system around the game knows and shows, and the engine does not. Each system has its own in platform/.
///
/// The system answers in its own time by calling a named method on an object of the game, the receiver, which it knows
/// by name.
class Platform
{
public:
    virtual ~Platform() = default;

    /// The desktop, unless a test has put another in its place.
    static Platform& Current();
    /// None brings the desktop back.
    static void SetCurrent(std::unique_ptr<Platform> platform);

    /// What keeps the system from answering is raised.
    virtual DeviceFacts ReadDeviceFacts() = 0;
    /// Another app of the device, by its package; none when it is not there, or nobody can tell.
    virtual std::optional<InstalledApp> FindApp([[maybe_unused]] const std::string& package) { return std::nullopt; }

    /// By the name under which phones list what they have.
    virtual bool HasSystemFeature([[maybe_unused]] const std::string& feature) { return false; }

    virtual bool IsConnected() = 0;
    /// From now on the receiver hears "OnNetworkConnectivityChanged" with "true" or "false" at every change.
    virtual void SetNetworkReceiver(const std::string& receiver) = 0;

    /// Where the store's pack of content lies; empty while it has not been delivered.
    virtual std::string AssetPackFolder(const std::string& pack) = 0;
    /// Done when the pack has come, or will not.
    virtual std::shared_ptr<engine::Operation> DownloadAssetPack(const std::string& pack) = 0;
    virtual std::unique_ptr<IAlertViewPlatform> MakeAlertView(const std::string& receiver) = 0;
    virtual std::unique_ptr<IWebViewPlatform> MakeWebView(const std::string& receiver) = 0;

private:
    /// Defined by the one system that is built into the program.
    static std::unique_ptr<Platform> MakeNative();
};

} // namespace platform
