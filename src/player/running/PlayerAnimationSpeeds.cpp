/*
 * Works out how fast the weapon's movements play by dividing the length of its clips by the time
 * its settings allow: a clip of 2 seconds for a movement of 1 second plays at 2. Clips are found
 * by parts of their names, on the weapon's animator. The speeds of firing, reloading and throwing
 * fall back to 1 where there is nothing to measure.
 */
#include "engine/animation/Animator.h"
#include "player/running/PlayerAnimation.h"
#include "utils/scene/AnimatorExtensions.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponentInterruptableReload.h"
#include "weapons/firing/PumpBetweenShotsComponent.h"

// How fast movements play, so that they show what the weapon does in the time it takes.

namespace
{

// A missing clip counts as 0 seconds, so sums can include clips that only some weapons have.
float Length(const engine::AnimationClip* clip)
{
    return clip ? clip->Length() : 0.0f;
}

/// 1 for what is not shown, or takes no time.
float SpeedFor(float clipLength, float duration)
{
    // A clip of 3 seconds shown in 2 gives 1.5. Testing both values avoids a division by zero and
    // a speed of 0, which would freeze the movement.
    return clipLength > 0.0f && duration > 0.0f ? clipLength / duration : 1.0f;
}

} // namespace

float PlayerAnimation::GetClipLength(std::string_view clipEndsWith) const
{
    const engine::AnimationClip* clip = FindClip(clipEndsWith);
    return clip ? clip->Length() : -1.0f;
}

void PlayerAnimation::SetAnimationClipLength(std::string_view animationClip, engine::NameHash parameter, float length)
{
    // The length has to be above zero, as it is the divisor: a clip of 1.5 seconds and a length of
    // 3 set 0.5.
    SetParameter(parameter, Length(FindClip(animationClip)) / length);
}

engine::AnimationClip* PlayerAnimation::FindClip(std::string_view ending) const
{
    const engine::Animator* animator = WeaponAnimator();
    return animator ? ExtensionMethods::GetClipEndsIn(*animator, ending) : nullptr;
}

float PlayerAnimation::GetFireAnimationTime(bool includeExtraAnimations, std::string_view animationNameOverride) const
{
    // With an override, a clip counts if its name contains it, and the tests further down are not
    // reached.
    const auto isPartOfShot = [&](std::string_view name) {
        const auto has = [name](std::string_view part) { return name.find(part) != std::string_view::npos; };
        if (!animationNameOverride.empty())
            return has(animationNameOverride);
        // Ruled out first, because "last_pump" also contains "_pump" and a double attack can end
        // in "_attack".
        if (has("double") || name.ends_with("last_pump"))
            return false;
        return name.ends_with("_attack") || name.ends_with("_attack01") ||
               (includeExtraAnimations && (has("_cock") || has("_pump")));
    };
    // Matching clips add up: an attack of 0.4 seconds and a pump of 0.6 give 1.
    float seconds = 0.0f;
    if (const engine::Animator* animator = WeaponAnimator())
        for (const engine::AnimationClip* clip : animator->Clips())
            if (isPartOfShot(clip->Name()))
                seconds += clip->Length();
    return seconds;
}

float PlayerAnimation::GetFireSpeed(bool includeExtraAnimations) const
{
    const WeaponBehaviour* weapon = m_currentWeapon.get();
    if (!weapon ||
        (weapon->FiringType() != WeaponFireType::SINGLE && !weapon->HasComponent<PumpBetweenShotsComponent>()))
        return 1.0f;
    // Clips of 0.9 seconds against a cooldown of 0.5 with a multiplier of 1.2, so 0.6 seconds,
    // give 1.5.
    return SpeedFor(GetFireAnimationTime(includeExtraAnimations),
                    weapon->LevelDefinition().m_cooldownLength * weapon->Ammo->FireCooldownMultiplier());
}

float PlayerAnimation::GetReloadSpeed() const
{
    const engine::Animator* animator = WeaponAnimator();
    if (!animator)
        return 1.0f;
    const float duration =
        m_currentWeapon->LevelDefinition().m_reloadTime * m_currentWeapon->Ammo->ReloadTimeMultiplier();
    const auto either = [this](std::string_view ending, std::string_view otherEnding) {
        const engine::AnimationClip* clip = FindClip(ending);
        return clip ? clip : FindClip(otherEnding);
    };

    if (!animator->HasParameter(PARAM_RELOAD_COUNT))
    {
        // The looser ending is tried only if the first two gave no length, since it also fits
        // "_reload" and would count that clip twice.
        const float parts = Length(FindClip("_reload")) + Length(FindClip("_reload01"));
        return SpeedFor((parts > 0.0f ? parts : Length(FindClip("reload"))) + Length(FindClip("_bolt_swap")), duration);
    }
    const engine::AnimationClip* first = either("reload01", "reload_01_01");
    const engine::AnimationClip* repeated = FindClip("reload02");
    const auto* ammo = m_currentWeapon->GetComponent<AmmoComponentInterruptableReload>();
    if (!ammo)
        return SpeedFor(Length(first) + Length(repeated), duration);
    if (!first || !repeated)
        return 1.0f;
    const int rounds = ammo->AmmoPerClip() + (ammo->FirstReloadDoesntIncrementAmmo() ? 0 : 1);
    // Whole steps only: 7 rounds at 2 per reload make 3.
    const int steps = ammo->AmmoPerReload() > 0 ? rounds / ammo->AmmoPerReload() : 0;
    return SpeedFor(first->Length() + repeated->Length() * static_cast<float>(steps), duration);
}

float PlayerAnimation::GetGrenadeSpeed(float throwTime) const
{
    const engine::AnimationClip* clip = FindClip("grenade");
    // What must fit is the moment of release, not the clip's end: an event at 0.6 seconds and a
    // throw time of 0.3 give 2.
    const auto* release = clip ? ExtensionMethods::GetEvent(*clip, "OnGrenadeReleaseEvent") : nullptr;
    return release ? SpeedFor(release->time, throwTime) : 1.0f;
}
