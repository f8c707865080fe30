#pragma once

#include "engine/objects/Component.h"

/// Beside a `Toggle`: whether the game fills the screen. Keys and the desktop change that as well.
class FullScreenToggle : public engine::Component
{
    ENGINE_TYPE(FullScreenToggle, engine::Component)

protected:
    void OnEnable() override { OnUpdate(); }
    void OnUpdate() override;

private:
    void Switch(bool full);
};
