#pragma once

#include "engine/objects/Component.h"

/// Keeps the device's screen on during a run, but for the pause menu.
class InGameScreenSleepManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(InGameScreenSleepManager, engine::Component)

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void OnPauseMenuShown(bool shown);
};
