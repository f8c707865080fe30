#pragma once

#include "engine/assets/Asset.h"
#include "engine/input/Key.h"

#include <string>
#include <vector>

namespace engine
{

/// One axis or button that the game asks for by name. Keys drive it to 1 and −1, a gamepad's axis anywhere between.
struct InputName
{
    ENGINE_RECORD(InputName)

    std::string name;
    std::vector<std::string> positive; // keys by name
    std::vector<std::string> negative;
    int gamepadAxis = -1; // −1: none
    int gamepad = 0;      // 0: any, 1 to 8: a certain one
    bool invert = false;
    float dead = 0.19f;    // what a stick at rest may report
    float sensitivity = 3; // units per second towards what is pressed
    float gravity = 3;     // units per second back to rest
    bool snap = true;      // pressing the other way starts from 0
};

/// The names that content gives to axes and buttons.
class InputNames : public DataAsset
{
    ENGINE_TYPE(InputNames, DataAsset)

public:
    std::vector<InputName> m_names;

    /// Puts these names in force. Several names alike work side by side: the strongest value counts.
    void Use() const;
};

} // namespace engine
