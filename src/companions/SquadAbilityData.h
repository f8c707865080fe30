#pragma once

#include "engine/assets/Asset.h"

#include <string>

/// What a squad can do besides shooting. Each kind of ability has its own data.
class SquadAbilityData : public engine::DataAsset
{
    ENGINE_TYPE(SquadAbilityData, engine::DataAsset)

public:
    float m_cooldownAfterUse = 0.0f; // seconds
    float m_initialCooldown = 0.0f;  // seconds before the first use
    std::string m_hudButtonPrefabPath;
    float m_duration = 5.0f;         // seconds
    bool m_isHandledByPlayer = true; // by a button

protected:
    SquadAbilityData() = default;
};
