#pragma once

#include "weapons/WeaponComponent.h"

struct TargeterData;

/// Decides each frame, after everyone moved, whom the weapon would hit. Where it looks is up to the derived classes.
class TargeterComponent : public WeaponComponent
{
    ENGINE_TYPE(TargeterComponent, WeaponComponent)

public:
    void UpdateTargetZombies();
    const TargeterData& Data() const;

protected:
    TargeterComponent() = default;

    void OnLateUpdate() override;
    /// The nearest first.
    virtual void FindPossibleTargets(WeaponTargets& results) = 0;

private:
    bool CanChoose(const engine::SceneObject& candidate) const;
    void ChooseTargets();

    WeaponTargets m_possibleTargets;
    WeaponTargets m_choosenTargets;
};
