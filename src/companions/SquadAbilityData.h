#pragma once

#include "engine/assets/Asset.h"

#include <memory>
#include <string>

class SquadAbility;
struct BuryAbility;

/// What a squad can do besides shooting. Each kind of ability has its own data, which makes the ability of a run.
class SquadAbilityData : public engine::DataAsset
{
    ENGINE_TYPE(SquadAbilityData, engine::DataAsset)

public:
    /// A new one for the level that is being loaded.
    virtual std::unique_ptr<SquadAbility, BuryAbility> Create() = 0;

    float m_cooldownAfterUse = 0.0f;   // seconds
    float m_initialCooldown = 0.0f;    // seconds before the first use
    std::string m_hudButtonPrefabPath; // in level_companions
    float m_duration = 5.0f;           // seconds
    bool m_isHandledByPlayer = true;   // by a button

protected:
    SquadAbilityData() = default;
};
