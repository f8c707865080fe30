#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <cstdint>
#include <string>

namespace engine
{
class SceneObject;
}
class ZombieMovementDefinition;

/// A kind of zombie. Metres, chances from 0 to 1.
class ZombieDefinition : public engine::DataAsset
{
    ENGINE_TYPE(ZombieDefinition, engine::DataAsset)

public:
    /// The name is part of its sound events.
    enum class Gender : int32_t
    {
        Male,
        Female,
        BlackSlime,
        Cruster,
        Crusto,
        Ghoul,
    };
    ENUM_NAMES_IN_CLASS(Gender, Male, Female, BlackSlime, Cruster, Crusto, Ghoul)

    enum class Size : int32_t
    {
        Small,
        Large,
    };
    ENUM_NAMES_IN_CLASS(Size, Small, Large)

    float AwareRadiusSq() const { return m_awareRadius * m_awareRadius; }
    float AlertRadiusSq() const { return m_alertRadius * m_alertRadius; }
    float AttackRadiusSq() const { return m_attackRadius * m_attackRadius; }
    /// Of the template, by which pools know their zombies; empty without one.
    const std::string& ZombiePrefabName() const { return m_zombiePrefabName; }

    void OnCreate() override;

    engine::Ref<engine::SceneObject> m_zombiePrefab;
    float m_health = 100.0f;
    engine::Ref<ZombieMovementDefinition> m_movementDefintion;
    engine::Ref<ZombieMovementDefinition> m_alertMovementDefintion;
    float m_turnToFacePlayerChance = 0.4f;
    int m_glancePower = 1;                      // of the stumble when it brushes against the player
    float m_collisionMaxXDeathDistance = 0.5f;  // so near to the middle, a touch kills
    float m_collisionMaxXGlanceDistance = 1.0f; // farther out, it is none
    bool m_eatingEnabled = true;
    float m_awareRadius = 30.0f; // lying or eating it gets up
    float m_alertRadius = 10.0f; // it hears the player
    float m_attackRadius = 3.0f;
    float m_deathColliderMaxSlide = 0.35f;
    bool m_bodyArmour = false;
    bool m_helmet = false;
    Gender m_gender = Gender::Male;
    Size m_size = Size::Small;

private:
    std::string m_zombiePrefabName;
};
