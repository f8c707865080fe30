#pragma once

#include "weapons/WeaponComponent.h"

#include <vector>

namespace engine
{
class Animator;
}
class BeamEffect;

/// Each shot switches a beam on, or keeps it on. Those who do the damage point it.
class BeamComponent : public WeaponComponent
{
    ENGINE_TYPE(BeamComponent, WeaponComponent)

public:
    engine::SceneObject* Origin() const { return origin.get(); }
    void SetOrigin(engine::SceneObject* muzzle) { origin = muzzle; }
    float Duration() const { return m_duration; }
    void SetDuration(float seconds) { m_duration = seconds; }
    bool BeamActive() const;

    void SetBeamEnabled(bool enabled);
    void DeactivateBeam() { SetBeamEnabled(false); }
    /// Without a target it points where it did.
    void SetBeamTarget(engine::SceneObject* target);

    void WeaponAction(bool) override { SetBeamEnabled(true); }
    void ActionReleased() override;

protected:
    engine::Ref<BeamEffect> m_beam;

private:
    engine::Ref<engine::SceneObject> origin;
    float m_duration = -1.0f;       // seconds after each shot; −1: no limit
    bool m_disableOnRelease = true; // unless it lasts longer or shorter than the damage
};

/// Muzzles that fire in turn. The beam before runs out by itself.
class AlternatingBeamComponent : public BeamComponent
{
    ENGINE_TYPE(AlternatingBeamComponent, BeamComponent)

public:
    /// Whose turn it is.
    int Index() const;
    bool IsBeamActive(int beamIndex) const;

    void WeaponAction(bool triggerHeld) override;

private:
    engine::Ref<engine::Animator> m_animator; // tells the turn; without it the rounds in the clip do
    std::vector<engine::Ref<engine::SceneObject>> m_origins;
    std::vector<engine::Ref<BeamEffect>> m_beams;
};
