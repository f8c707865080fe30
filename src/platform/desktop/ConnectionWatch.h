#pragma once

#include "engine/objects/Component.h"

namespace platform
{

/// Tells its object when the machine goes online or offline. The system has no call for that which needs no rights, and
/// its table of routes is quickly read.
class ConnectionWatch : public engine::Component
{
    ENGINE_TYPE_PLAIN(ConnectionWatch, engine::Component)

protected:
    void OnEnable() override;

private:
    engine::Routine Watch();
};

} // namespace platform
