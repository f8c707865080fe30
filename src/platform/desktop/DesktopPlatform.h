#pragma once

#include "platform/Platform.h"

namespace platform
{

/// A Linux desktop.
class DesktopPlatform final : public Platform
{
public:
    DeviceFacts ReadDeviceFacts() override;

    bool IsConnected() override;
    void SetNetworkReceiver(const std::string& receiver) override;
};

} // namespace platform
