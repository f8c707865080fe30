#pragma once

#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class SpriteImage;
}
class Ammo;
class WeaponBehaviour;
class WeaponDefinition;
class WeaponLevelDefinition;

/// Shows how full the clip of a weapon is: an icon for each bullet.
class UIHUDBulletBar : public engine::Component
{
    ENGINE_TYPE(UIHUDBulletBar, engine::Component)

public:
    /// Without a weapon the bar hides.
    virtual void Init(const WeaponDefinition* weaponDefinition, const WeaponLevelDefinition* weapon,
                      const engine::Colour& usedBulletColour);
    virtual void Refresh(int bulletsLeftInClip);
    /// With the share of one more bullet that is left.
    virtual void Refresh(int bulletsLeftInClip, float bulletDepletion);

protected:
    bool ShowFor(const WeaponLevelDefinition* weapon, const engine::Colour& usedBulletColour);

    engine::Ref<engine::SceneObject> m_bulletIconPrefab;
    engine::Colour m_usedBulletColor = engine::Colour::White();
    std::vector<engine::Ref<engine::SpriteImage>> m_bulletIcons; // also those that this clip has no room for
};

/// One bar for the whole clip. Each shot drains it for as long as the weapon needs for the next.
class UIHUDBulletBarFill final : public UIHUDBulletBar
{
    ENGINE_TYPE(UIHUDBulletBarFill, UIHUDBulletBar)

public:
    void Init(const WeaponDefinition* weaponDefinition, const WeaponLevelDefinition* weapon,
              const engine::Colour& usedBulletColour) override;
    using UIHUDBulletBar::Refresh;
    void Refresh(int bulletsLeftInClip) override;

private:
    void OnInitAmmo(WeaponBehaviour* weapon, Ammo* ammo);
    engine::Routine Drain(float fillBefore, float fillAfter);

    engine::Ref<engine::SpriteImage> m_fillImage;
    engine::Ref<const WeaponDefinition> m_weaponDefinition;
    int m_clipSize = 1;
    float m_baseFiringSpeed = 0.0f;       // seconds between shots
    float m_firingSpeedMultiplier = 1.0f; // by its ammunition
    int m_prevClipAmount = -1;            // none yet
    engine::RoutineHandle m_drain;        // of the last shot
};

/// Icons of which the last one empties bit by bit.
class UIHUDBulletBarHybrid final : public UIHUDBulletBar
{
    ENGINE_TYPE(UIHUDBulletBarHybrid, UIHUDBulletBar)

public:
    void Refresh(int bulletsLeftInClip) override { Refresh(bulletsLeftInClip, 0.0f); }
    void Refresh(int bulletsLeftInClip, float bulletDepletion) override;
};
