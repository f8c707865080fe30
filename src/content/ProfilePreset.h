#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"

#include <cstdint>
#include <string>
#include <vector>

/// What kind of value a preset stores. Only two kinds have to be told, for a text does not show them.
enum class ProfileValueType : int32_t
{
    ByText, // a number, a moment or a text, whichever it reads as first
    Boolean,
    Double,
};
ENUM_NAMES(ProfileValueType, ByText, Boolean, Double)

/// One value of the player's profile, as text.
class ProfilePresetValue
{
    ENGINE_RECORD(ProfilePresetValue)

public:
    ProfilePresetValue() = default;
    ProfilePresetValue(std::string key, std::string value, ProfileValueType valueType)
        : m_key(std::move(key)), m_value(std::move(value)), m_valueType(valueType)
    {}

    const std::string& Key() const { return m_key; }
    const std::string& Value() const { return m_value; }
    ProfileValueType ValueType() const { return m_valueType; }

private:
    std::string m_key; // see ProfileKeys
    std::string m_value;
    ProfileValueType m_valueType = ProfileValueType::ByText;
};

/// How far a player has come, for developers who want to begin there: see ProfileEditingDebug. The asset's name is what
/// they choose by.
class ProfilePreset : public engine::DataAsset
{
    ENGINE_TYPE(ProfilePreset, engine::DataAsset)

public:
    const std::vector<ProfilePresetValue>& Values() const { return m_values; }

private:
    std::vector<ProfilePresetValue> m_values; // on top of a new player's
};
