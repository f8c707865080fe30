#pragma once

#include "weapons/WeaponComponent.h"

#include <memory>
#include <vector>

class HumanCompanionBehaviour;
struct CompanionBeamAudioData;

/// The weapon of a soldier: the same components as the player's, led through each shot in their order. Lies beside or
/// below them.
class CompanionWeaponBehaviour : public engine::Component
{
    ENGINE_TYPE_PLAIN(CompanionWeaponBehaviour, engine::Component)

public:
    CompanionWeaponBehaviour();
    ~CompanionWeaponBehaviour() override;

    /// Once Companion is there.
    void Initialise();

    bool CanFireWeapon() const;
    /// At CurrentTargets. False when a component refuses.
    bool FireWeapon();

    // Told by the component that deals the damage
    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage);
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damage);

    const std::vector<engine::Ref<WeaponComponent>>& WeaponComponents() const { return m_weaponComponents; }

    engine::Ref<HumanCompanionBehaviour> Companion; // who carries it
    WeaponTargets CurrentTargets;                   // of the next shot

private:
    const WeaponComponentData* DataFor(const WeaponComponent& component);
    void WeaponAction();
    WeaponTargets GetZombiesToDamageWithShot();
    void FireAtZombies(const WeaponTargets& targets);

    std::vector<engine::Ref<WeaponComponent>> m_weaponComponents;
    std::unique_ptr<CompanionBeamAudioData> m_beamAudioData;
};
