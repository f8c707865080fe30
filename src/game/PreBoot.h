#pragma once

#include "engine/objects/Component.h"

/// Stands alone in the first scene, which is there at once, and goes on to the boot screen.
class PreBoot : public engine::Component
{
    ENGINE_TYPE_PLAIN(PreBoot, engine::Component)

protected:
    void OnStart() override;

private:
    engine::Routine LoadBootScene();
};
