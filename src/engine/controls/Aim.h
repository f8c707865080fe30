#pragma once

#include "engine/maths/Vector.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class SceneObject;

/// The objects of all scenes, also those switched off, that a path fits. It ends with the object's own name; before
/// that stand as many of the names above it as tell it from others: "Retry/First" fits "HUD/Retry/Panel/Buttons/First".
/// "Row[2]" is the second that is switched on among siblings called "Row".
std::vector<SceneObject*> FindAllByPath(std::string_view path);

/// Where a finger has to go to press a control, for scripts and tests that work the interface as a player does.
struct Aim
{
    /// At its middle, or where else it shows.
    static Aim At(SceneObject& control);
    /// Of those that the path fits, exactly one must be within reach.
    static Aim At(std::string_view path);
    /// All that a player could press now.
    static std::vector<SceneObject*> ControlsInReach();

    std::optional<Vector2> point; // pixels
    std::string obstacle;         // without a point: "Hub/Next is covered by Popup/Shade"
};

} // namespace engine
