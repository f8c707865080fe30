#pragma once

#include "online/RemoteKeyValueConfig.h"

/// Lets the backend forbid the still behind the menus.
class RemoteStaticBackgroundController : public RemoteKeyValueConfig
{
    ENGINE_TYPE_PLAIN(RemoteStaticBackgroundController, RemoteKeyValueConfig)

public:
    static constexpr std::string_view StaticBackgroundEnabledKey = "StaticBackgroundEnabled";

    std::string_view ResourceName() const override { return "StaticBackgroundEnabled"; }
    /// An empty entry leaves the flag alone; a missing or unreadable one forbids the still.
    void SetStaticBackgroundEnabled(bool& systemEnabled) const;
};
