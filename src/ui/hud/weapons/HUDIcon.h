#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Animator;
}
class SmartText;

/// One of the kinds that a place of the run's display can show, in every way to play that there is.
struct HUDIcon
{
    ENGINE_RECORD(HUDIcon)

    std::string ID;
    std::vector<engine::Ref<engine::SceneObject>> Objects;
    std::vector<engine::Ref<SmartText>> CountText;
    std::vector<engine::Ref<engine::Animator>> Animators;
};
