#pragma once

#include "companions/abilities/SquadAbility.h"
#include "engine/maths/Vector.h"

namespace engine
{
class SceneObject;
}
class FreeRoamingCompanionBehaviour;

/// Metres and seconds.
class SquadAbilityDataHaywire : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityDataHaywire, SquadAbilityData)

public:
    OwnedAbility Create() override;

    float m_velocity = 25.0f;
    float m_animatorSpeed = 25.0f;     // gait
    float m_heightChange = -5.0f;      // of its model, while it hunts
    engine::Vector3 m_attackBoxCenter; // from the player; where it hunts
    engine::Vector3 m_attackBoxSize;
    float m_offscreenTime = 0.25f; // between two dashes
    std::string m_deathAnimationName;
};

/// The roaming companion runs wild: across the picture and back, and each time a zombie falls.
class SquadAbilityHaywire : public SquadAbility
{
public:
    explicit SquadAbilityHaywire(SquadAbilityDataHaywire& data);

    float CooldownAfterUse() const override;
    float Duration() const override;

protected:
    bool CanApply() const override;
    void Apply() override;
    engine::Routine CoWaitToStop() override;

private:
    using Vector3 = engine::Vector3;

    const SquadAbilityDataHaywire& Data() const { return static_cast<const SquadAbilityDataHaywire&>(AbilityData()); }
    void OnSquadInitialized();
    void FindCompanion();

    // The hunt
    engine::Routine CoDash(engine::Ref<engine::SceneObject> target);
    engine::Routine CoCross();
    engine::SceneObject* FindTarget() const;
    void KillTarget(engine::SceneObject& target) const;
    void SetHeight(float change) const;

    // Where the picture ends: as far to each side of the player as this
    float GetOffscreenXDistance() const;
    bool IsOnScreen() const;
    /// One frame of its run.
    void Run() const;
    /// Beyond the picture, as far ahead as a place.
    void WaitBeside(float side, const Vector3& beside) const;
    void FaceSide(float side) const;
    Vector3 Place() const;

    engine::Ref<FreeRoamingCompanionBehaviour> m_companion;
};
