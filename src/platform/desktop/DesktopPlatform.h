/*
 * Declares the platform used on a desktop, through which the game reads facts about the machine,
 * follows the connection and obtains its alert and web views.
 */
#pragma once

#include "core/platform/Platform.h"

namespace platform
{

/// A Linux desktop.
class DesktopPlatform final : public Platform
{
public:
    DeviceFacts ReadDeviceFacts() override;

    bool IsConnected() override;
    void SetNetworkReceiver(const std::string& receiver) override;

    // All content comes with the game here.
    std::string AssetPackFolder(const std::string& pack) override;
    std::shared_ptr<engine::Operation> DownloadAssetPack(const std::string& pack) override;
    // The caller owns the view. The receiver is the name of a scene object, not a pointer, and is
    // looked up when an answer is due.
    std::unique_ptr<IAlertViewPlatform> MakeAlertView(const std::string& receiver) override;
    std::unique_ptr<IWebViewPlatform> MakeWebView(const std::string& receiver) override;
};

} // namespace platform
