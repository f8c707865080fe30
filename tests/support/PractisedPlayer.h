#pragma once

#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "support/ScriptedPlayer.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/abilities/AttachedSpigotGrenadeLauncherComponent.h"
#include "weapons/abilities/DataSwapAbilityComponent.h"
#include "weapons/abilities/NVGToggleComponent.h"
#include "weapons/abilities/ScopeToggleComponent.h"
#include "weapons/abilities/SwarmRocketsAbilityComponent.h"
#include "weapons/abilities/WhipAbilityComponent.h"
#include "weapons/crates/WeaponCrate.h"

#include <algorithm>
#include <limits>
#include <vector>

/// Steers little better than the beginner, unless their hands are empty, but sees where somebody is heading, and knows
/// the weapon in them: how far it reaches, whether to hold its trigger or to pull, when its ability or a grenade is
/// worth it, that it needs what is in the crates, and that the first weapon is the better one as soon as it has rounds
/// again.
class PractisedPlayer : public ScriptedPlayer
{
protected:
    void Shoot(const engine::Vector3& me, float ahead, float aside) override
    {
        Watch(me.x + aside, ahead);
        m_keys.Drum(engine::Key::R, WantsOtherWeapon(*GameContext::Instance()->PlayerAttack, ahead));
        if (m_frames++ % FramesBetweenCrates == 0)
        {
            const std::vector<WeaponCrate*> crates = engine::FindComponents<WeaponCrate>();
            m_crates.assign(crates.begin(), crates.end());
        }
        m_keys.Drum(engine::Key::G, CountWithin(me, 18.0f, 3.0f) - CountWithin(me, 8.0f, 3.0f) >= WorthAGrenade);
        const GameContext& game = *GameContext::Instance();
        const WeaponBehaviour* weapon = game.PlayerAttack->EquippedWeapon();
        if (!weapon || game.PlayerLastChance->IsShanking())
            return m_keys.Drum(engine::Key::Space, true);

        const auto isNear = [&](const auto& target) { return target && weapon->DistanceAhead(*target) < Farthest; };
        const bool hasTarget = std::ranges::any_of(weapon->CurrentTargets(), isNear);
        m_framesOnTarget = hasTarget ? m_framesOnTarget + 1 : 0;
        SecondaryFireComponent* ability = weapon->SecondaryFireWeaponComponent();
        const bool usedAbility = m_frames < m_frameOfNextAbility;
        const bool hasBombOnMuzzle = usedAbility && dynamic_cast<AttachedSpigotGrenadeLauncherComponent*>(ability);
        const bool fires = m_framesOnTarget > FramesToReact || hasBombOnMuzzle;
        const bool windsUp = weapon->LevelDefinition().m_componentLoader.m_windUpComponent.m_active;
        if (weapon->FiringType() == WeaponFireType::AUTOMATIC)
            m_keys.Hold(engine::Key::Space, fires || (windsUp && ahead < Farthest));
        else
            m_keys.Drum(engine::Key::Space, fires && !weapon->OnCooldown());

        const bool usesAbility =
            !usedAbility && ability && ability->SecondaryFireAvailable() && IsWorthIt(*ability, me);
        m_keys.Hold(engine::Key::E, usesAbility);
        if (usesAbility)
            m_frameOfNextAbility = m_frames + FramesOfAnAbility;
    }

    std::optional<float> Detour(const engine::Vector3& me) const override
    {
        const std::optional<float> crate = FindCrate(me);
        return IsEmptyHanded() ? FindGap(me, crate) : crate;
    }

    float Dodge(const engine::Vector3& me, float aside) const override
    {
        return IsEmptyHanded() ? FindGap(me, FindCrate(me))
                               : ScriptedPlayer::Dodge(me, aside + m_drift * m_framesToMeeting);
    }

    virtual bool IsWorthIt(const SecondaryFireComponent& ability, const engine::Vector3& me) const
    {
        // Switches are a matter of taste.
        if (dynamic_cast<const DataSwapAbilityComponent*>(&ability) ||
            dynamic_cast<const NVGToggleComponent*>(&ability) || dynamic_cast<const ScopeToggleComponent*>(&ability))
            return false;
        if (dynamic_cast<const WhipAbilityComponent*>(&ability))
            return CountWithin(me, 4.5f, 1.2f) > 0;
        // What is lobbed takes its time, in which the weapon does nothing else.
        if (dynamic_cast<const AttachedGrenadeLauncherComponent*>(&ability) ||
            dynamic_cast<const SwarmRocketsAbilityComponent*>(&ability))
            return CountWithin(me, 20.0f, 2.0f) == 0 && CountWithin(me, 45.0f, 4.0f) >= 5;
        return CountWithin(me, 20.0f, 4.0f) >= 4;
    }

    static std::ptrdiff_t CountWithin(const engine::Vector3& me, float ahead, float aside)
    {
        return std::ranges::count_if(GameContext::Instance()->ZombieManager->Zombies(), [&](const auto& zombie) {
            const engine::Vector3 offset = zombie.Instance()->Transform().Position() - me;
            return offset.z > 0.0f && offset.z < ahead && std::abs(offset.x) < aside;
        });
    }

private:
    /// Where the next one on the way is heading: a skater crosses the road, and is passed behind their back.
    void Watch(float place, float ahead)
    {
        constexpr float LongestSideStep = 0.4f; // metres a frame; beyond, it is somebody else
        constexpr float FastestApproach = 0.8f;
        constexpr float ShareOfTheLastStep = 0.3f; // the rest is what was seen before
        const float sideStep = place - m_place;
        const float approach = m_ahead - ahead;
        const bool isSameOne = std::abs(sideStep) < LongestSideStep && approach > 0.0f && approach < FastestApproach;
        m_drift = isSameOne ? m_drift + (sideStep - m_drift) * ShareOfTheLastStep : 0.0f;
        m_framesToMeeting = isSameOne ? ahead / approach : Never;
        m_place = place;
        m_ahead = ahead;
    }
    /// Goes back to the first weapon when there is something to fire from it again.
    static bool WantsOtherWeapon(const PlayerAttack& attack, float ahead)
    {
        const WeaponBehaviour* first = attack.PrimaryWeapon();
        if (!attack.SecondaryWeaponIsEquipped() || !first || attack.IsSwapping())
            return false;
        const int rounds = first->AmmoCount() + first->AmmoStored();
        const bool isBusy = attack.AmmoCount() > 0 && ahead < SafeToSwap;
        return rounds > 0 && !isBusy;
    }
    static bool IsEmptyHanded() { return GameContext::Instance()->PlayerAttack->AmmoCount() == 0; }
    /// How far aside the next one is that can still be reached.
    std::optional<float> FindCrate(const engine::Vector3& me) const
    {
        for (const auto& crate : m_crates)
        {
            if (!crate || !crate->GetObject()->ActiveInHierarchy())
                continue;
            const engine::Vector3 offset = crate->Transform().Position() - me;
            if (offset.z > 0.0f && offset.z < Farthest && std::abs(offset.x) < 1.0f + offset.z * TurnForACrate)
                return std::abs(offset.x) > 0.5f ? offset.x : 0.0f;
        }
        return {};
    }
    /// How far aside the widest gap is between those who come, or one that leads to a crate.
    static float FindGap(const engine::Vector3& me, std::optional<float> crate)
    {
        const float wish = crate.value_or(0.0f);
        const float missing = crate ? 0.25f : 0.02f; // what a metre beside it costs
        constexpr float Soon = 14.0f;                // metres
        constexpr float Approach = 9.0f;             // metres a second
        constexpr float SideStep = 4.5f;             // metres a second
        constexpr float ArmsLength = 1.8f;
        constexpr float FarthestAside = 4.0f;
        float best = 0.0f;
        float leastDanger = std::numeric_limits<float>::max();
        for (float aside = -FarthestAside; aside <= FarthestAside; aside += 0.5f)
        {
            float danger = std::abs(aside - wish) * missing + std::max(std::abs(me.x + aside) - HalfRoad, 0.0f);
            for (const auto& zombie : GameContext::Instance()->ZombieManager->Zombies())
            {
                const engine::Vector3 offset = zombie.Instance()->Transform().Position() - me;
                if (offset.z <= 0.0f || offset.z > Soon)
                    continue;
                const float step = offset.z / Approach * SideStep;
                const float miss = std::abs(offset.x - std::clamp(aside, -step, step));
                danger += std::max(ArmsLength - miss, 0.0f) / (offset.z + 2.0f) * 10.0f;
            }
            if (danger < leastDanger)
            {
                leastDanger = danger;
                best = aside;
            }
        }
        return best;
    }

    static constexpr float Never = 1000.0f;
    static constexpr float SafeToSwap = 12.0f; // metres to the next one
    static constexpr float HalfRoad = 4.0f;    // metres that are surely free
    static constexpr float Farthest = 24.0f;   // metres; beyond, nobody can tell who will be in the way
    static constexpr int FramesBetweenCrates = 60;
    static constexpr int FramesOfAnAbility = 45;
    static constexpr int FramesToReact = 4;
    static constexpr int WorthAGrenade = 4;       // of the dead, close together
    static constexpr float TurnForACrate = 0.25f; // metres aside for each one ahead

    std::vector<engine::Ref<WeaponCrate>> m_crates;
    float m_place = 0.0f; // of the next one, across the road
    float m_ahead = 0.0f;
    float m_drift = 0.0f; // metres a frame
    float m_framesToMeeting = Never;
    int m_frames = 0;
    int m_frameOfNextAbility = 0;
    int m_framesOnTarget = 0;
};
