#pragma once

#include "engine/objects/Component.h"

/// Goes on to the boot screen. It stands alone, in a scene that is there at once.
class PreBoot : public engine::Component
{
    ENGINE_TYPE_PLAIN(PreBoot, engine::Component)

protected:
    void OnStart() override;

private:
    engine::Routine LoadBootScene();
};
