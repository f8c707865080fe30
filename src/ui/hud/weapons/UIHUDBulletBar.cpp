/*
 * Draws the bullets left in a clip in three ways: coloured icons, one draining fill, or icons
 * whose next one is partly filled. Init() prepares a bar for a weapon and must come before
 * Refresh(), which takes the bullet count. The fill bar also listens to PlayerAttack for the
 * ammunition in use, since that changes how long a drain lasts.
 */
#include "ui/hud/weapons/UIHUDBulletBar.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/Images.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"

#include <algorithm>

using engine::Colour;

void UIHUDBulletBar::Describe(engine::TypeBuilder<UIHUDBulletBar>& type)
{
    type.Field("m_bulletIconPrefab", &UIHUDBulletBar::m_bulletIconPrefab)
        .Field("m_usedBulletColor", &UIHUDBulletBar::m_usedBulletColor)
        .Field("m_bulletIcons", &UIHUDBulletBar::m_bulletIcons);
}

// Tells the Init() methods whether to go on; without a weapon the old colour stays.
bool UIHUDBulletBar::ShowFor(const WeaponLevelDefinition* weapon, const Colour& usedBulletColour)
{
    GetObject()->SetActive(weapon != nullptr);
    if (weapon)
        m_usedBulletColor = usedBulletColour;
    return weapon != nullptr;
}

void UIHUDBulletBar::Init(const WeaponDefinition*, const WeaponLevelDefinition* weapon, const Colour& usedBulletColour)
{
    if (!ShowFor(weapon, usedBulletColour))
        return;
    const auto clipSize = static_cast<size_t>(weapon->AmmoPerClip());
    // Icons are reused and never removed here: going from a clip of 6 to one of 10 adds 4, and
    // going back hides those 4.
    while (m_bulletIcons.size() < clipSize)
    {
        engine::SceneObject* icon = engine::Instantiate(*m_bulletIconPrefab, GetObject());
        icon->Transform().SetLocalScale({1, 1, 1});
        icon->Transform().SetLocalPosition({});
        m_bulletIcons.push_back(icon->GetComponent<engine::SpriteImage>());
    }
    for (size_t i = 0; i < m_bulletIcons.size(); ++i)
        m_bulletIcons[i]->GetObject()->SetActive(i < clipSize);
}

void UIHUDBulletBar::Refresh(int bulletsLeftInClip)
{
    for (size_t i = 0; i < m_bulletIcons.size(); ++i)
        m_bulletIcons[i]->SetColour(static_cast<int>(i) < bulletsLeftInClip ? Colour::White() : m_usedBulletColor);
}

// Drops the share, but the virtual call still reaches an override of the shorter Refresh(), such
// as the draining one.
void UIHUDBulletBar::Refresh(int bulletsLeftInClip, float)
{
    Refresh(bulletsLeftInClip);
}

void UIHUDBulletBarFill::Describe(engine::TypeBuilder<UIHUDBulletBarFill>& type)
{
    type.Field("m_fillImage", &UIHUDBulletBarFill::m_fillImage);
}

void UIHUDBulletBarFill::Init(const WeaponDefinition* weaponDefinition, const WeaponLevelDefinition* weapon,
                              const Colour& usedBulletColour)
{
    if (!ShowFor(weapon, usedBulletColour))
        return;
    auto& initAmmo = GameContext::Instance()->PlayerAttack->OnInitAmmo;
    // Init() may run again on the same bar; removing first keeps the handler from being added
    // twice.
    initAmmo.Remove(this, &UIHUDBulletBarFill::OnInitAmmo);
    initAmmo.Add(this, &UIHUDBulletBarFill::OnInitAmmo);
    m_weaponDefinition = weaponDefinition;
    // At least 1, because Refresh() divides by it.
    m_clipSize = std::max(weapon->AmmoPerClip(), 1);
    m_baseFiringSpeed = weapon->m_cooldownLength;
}

void UIHUDBulletBarFill::OnInitAmmo(WeaponBehaviour* weapon, Ammo* ammo)
{
    // The event can concern another weapon, whose multiplier must not alter this bar.
    if (&weapon->Definition() == m_weaponDefinition.get())
        m_firingSpeedMultiplier = ammo->FireCooldownMultiplier();
}

void UIHUDBulletBarFill::Refresh(int bulletsLeftInClip)
{
    const auto share = [this](int bullets) { return static_cast<float>(bullets) / static_cast<float>(m_clipSize); };
    // An older drain would otherwise go on writing the fill alongside the new one.
    StopRoutine(m_drain);
    // Only a loss of bullets is animated: with a clip of 12, going from 9 to 6 drains from 0.75 to
    // 0.5. A gain sets the fill at once, and so does the first call, as the previous amount starts
    // at -1.
    if (bulletsLeftInClip < m_prevClipAmount && GetObject()->ActiveInHierarchy())
        m_drain = StartRoutine(Drain(share(m_prevClipAmount), share(bulletsLeftInClip)));
    else
        m_fillImage->SetFillAmount(share(bulletsLeftInClip));
    m_prevClipAmount = bulletsLeftInClip;
}

engine::Routine UIHUDBulletBarFill::Drain(float fillBefore, float fillAfter)
{
    const float duration = m_baseFiringSpeed * m_firingSpeedMultiplier;
    // A duration of 0 skips the loop, so there is no division by zero.
    for (float passed = 0.0f; passed < duration; passed += engine::Time::Delta())
    {
        m_fillImage->SetFillAmount(engine::Lerp(fillBefore, fillAfter, passed / duration));
        co_await engine::NextFrame();
    }
    // The loop ends before it draws the full share, so the exact end value is set here.
    m_fillImage->SetFillAmount(fillAfter);
}

void UIHUDBulletBarHybrid::Describe(engine::TypeBuilder<UIHUDBulletBarHybrid>&) {}

void UIHUDBulletBarHybrid::Refresh(int bulletsLeftInClip, float bulletDepletion)
{
    // With 3 bullets left and a depletion of 0.4, icons 0 to 2 are full, icon 3 shows 0.4 and the
    // rest are empty.
    for (size_t i = 0; i < m_bulletIcons.size(); ++i)
    {
        const int bullet = static_cast<int>(i);
        m_bulletIcons[i]->SetColour(Colour::White());
        m_bulletIcons[i]->SetFillAmount(bullet < bulletsLeftInClip    ? 1.0f
                                        : bullet == bulletsLeftInClip ? bulletDepletion
                                                                      : 0.0f);
    }
}
