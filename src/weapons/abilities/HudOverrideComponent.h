#pragma once

#include "engine/maths/Curve.h"
#include "weapons/WeaponComponent.h"

class HudOverrideEnabler;

/// Shows and fades the picture before the player's eyes. It goes at once when the weapon is put away.
class HudOverrideComponent : public WeaponComponent
{
    ENGINE_TYPE(HudOverrideComponent, WeaponComponent)

public:
    void TriggerEffect(bool enable);
    /// For so many seconds; only while it is shown.
    void PlayAboutToEndFeedback(float animationLength);
    /// Away, without a fade.
    void ShotDown();

    void OnUnequip() override { ShotDown(); }

protected:
    void OnStart() override;
    void OnDisable() override;

private:
    engine::Routine PlayAnimation(bool enable);
    engine::Routine Follow(engine::Curve opacity, float seconds);

    bool m_startEnable = true;
    bool m_isAnimated = true;
    // Opacity over seconds
    engine::Curve m_introAnimation;
    engine::Curve m_outroAnimation;
    engine::Curve m_aboutToEndAnim;

    engine::Ref<HudOverrideEnabler> m_hudOverlay;
};
