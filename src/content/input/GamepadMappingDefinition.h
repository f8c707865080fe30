#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"

#include <cstdint>
#include <string>
#include <vector>

enum class GamePadType : int32_t
{
    None,
    Generic,
    PlayStation,
    Xbox,
    MFi,
    Max,
};
ENUM_NAMES(GamePadType, None, Generic, PlayStation, Xbox, MFi, Max)

/// What players do with a gamepad.
enum class InputTypes : int32_t
{
    Attack,
    Tap,
    Horizontal,
    Vertical,
    Pause,
    GrenadeSecondaryFire,
    SquadAbility,
    SwapWeapon,
    Restart,
    SwapWeaponModes,
};
ENUM_NAMES(InputTypes, Attack, Tap, Horizontal, Vertical, Pause, GrenadeSecondaryFire, SquadAbility, SwapWeapon,
           Restart, SwapWeaponModes)

/// Which axes and buttons of a kind of gamepad do what.
class GamepadMappingDefinition : public engine::DataAsset
{
    ENGINE_TYPE(GamepadMappingDefinition, engine::DataAsset)

public:
    class GamepadMapping
    {
        ENGINE_RECORD(GamepadMapping)

    public:
        GamepadMapping() = default;
        explicit GamepadMapping(InputTypes inputType) : m_inputType(inputType) { ResetToDefault(); }

        /// The axis or button that is called like the input.
        void ResetToDefault();
        void PopulateIfEmpty();

        InputTypes m_inputType = InputTypes::Attack;
        std::string m_actionID; // of the axis or button, see InputNames
        bool m_isAxis = false;
    };

    /// Gives an empty table one mapping for each input; false when it was not empty.
    bool PopulateMappings();
    void ClearMappings() { m_gamepadMappings.clear(); }

    GamePadType m_gamePadType = GamePadType::Generic;
    std::vector<std::string> m_labels; // names that such gamepads give themselves
    std::vector<GamepadMapping> m_gamepadMappings;
};
