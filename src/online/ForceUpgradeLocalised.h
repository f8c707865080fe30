#pragma once

#include "online/orbalt/ForceUpgradeHandler.h"

/// Says in the player's language that this version is too old.
class ForceUpgradeLocalised : public Brenzo::Orbalt::ForceUpgradeHandler
{
    ENGINE_TYPE_PLAIN(ForceUpgradeLocalised, Brenzo::Orbalt::ForceUpgradeHandler)

public:
    std::string Title() const override;
    std::string Body() const override;
    std::string Button() const override;
    std::string URL() const override;
};
