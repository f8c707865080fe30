#pragma once

#include "content/zombies/AnimationSet.h"
#include "content/zombies/CustomAnimationSet.h"
#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"
#include "weapons/damage/ImpactForce.h"
#include "zombies/ZombieSkins.h"
#include "zombies/ZombieType.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// How a family of zombies moves, and what becomes of the player they catch. Animations are known by name; lists give
/// any of theirs.
class ZombieAnimationSet : public engine::DataAsset
{
    ENGINE_TYPE(ZombieAnimationSet, engine::DataAsset)

public:
    using Names = std::vector<std::string>;

    static constexpr float ZombieFallTime = 2.5f; // seconds

    // Ids of the groups below.
    static constexpr std::string_view ZOMBIE_THROWN_ONTO_PROP_STAGE = "Thrown";
    static constexpr std::string_view ZOMBIE_PINNING_TO_PROP = "Pin";
    static constexpr std::string_view KNOCKBACK_MIDDLE = "KnockbackMiddle";
    static constexpr std::string_view KNOCKBACK_RIGHT = "KnockbackRight";
    static constexpr std::string_view KNOCKBACK_LEFT = "KnockbackLeft";
    static constexpr std::string_view ZOMBIE_STUNNED = "Stunned";
    static constexpr std::string_view ZOMBIE_STUNNED_PUSHED = "StunnedPushed";

    const std::string& GetWalkAnim(ZombieType zombieType) const;
    const std::string& GetIdleAnim() const { return AnimationSet::Pick(m_idleAnims); }
    const std::string& GetWogAnim() const { return AnimationSet::Pick(m_wogAnims); }
    const std::string& GetJogAnim() const { return AnimationSet::Pick(m_jogAnims); }
    const std::string& GetRunAnim() const { return AnimationSet::Pick(m_runAnims); }
    const std::string& GetEatingAnim() const { return AnimationSet::Pick(m_eatingAnims); }
    const std::string& GetSwoopAnim() const { return AnimationSet::Pick(m_swoopAnims); }
    const std::string& GetTripAnim() const { return AnimationSet::Pick(m_tripAnims); }
    const std::string& GetAlertAnim() const { return AnimationSet::Pick(m_alertAnims); }
    const std::string& GetKnockbackAnim() const { return AnimationSet::Pick(m_knockbackAnims); }
    const std::string& GetBangPropAnim() const { return AnimationSet::Pick(m_bangPropAnims); }
    const std::string& GetEatingAlertAnim() const { return m_eatingAlertAnim; }
    const std::string& GetHeadShotAnim() const { return m_critDeathAnim; }
    const std::string& GetGetUpAnim(int index = -1) const; // any, when it has none of this number
    const std::string& GetExplosionAnim(ImpactForce impact) const;
    const std::string& GetCriticalLegAnim(bool isLeft) const;

    // The player's struggle. Numbers count from 1; −1 gives any.
    const std::string& GetDeathStartAnim(int number) const { return Numbered(m_lastChanceStartAnims, number); }
    const std::string& GetLastChanceStruggleAnim(int number) const
    {
        return Numbered(m_lastChanceStruggleAnims, number);
    }
    const std::string& GetLastChanceAnim(int number) const { return Numbered(m_lastChanceLifesaverAnims, number); }

    // From groups with an id. Numbers count from 0; −1 gives any.
    const std::string& GetDeathAnim(std::string_view id = "Default", int index = -1) const;
    const std::string& GetPinToPropAnim(std::string_view stage) const;
    const std::string& GetStunnedAnim(bool isPushed) const;
    struct PinnedAnimations
    {
        std::string impaled;
        std::string pinned;
    };
    PinnedAnimations GetPinnedToGroundAnim() const; // two that belong together

    // Seconds after the player's death of that number; where the set has none, the given ones.
    float GetFadeOutDelayForDeathAnim(int killIndex, float usual) const;
    float GetFadeOutTimeForDeathAnim(int killIndex, float usual) const;

    bool HasAnimation(std::string_view name) const; // a clip of its own

    using Clips = std::vector<engine::Ref<engine::AnimationClip>>;
    /// All clips that zombies of this run need: with those that its weapons and companions add, and how the level has
    /// them get up. Gathered once.
    const Clips& GetFilteredAnimationList();

    Clips m_animationClips;
    std::vector<ParametrizedAnimationSet> m_animationLists;
    std::string m_killTrigger; // for the player's animator
    int m_numKillAnims = 0;
    std::string m_flatWallKillTrigger;
    std::string m_bulletsKillTrigger;
    bool m_bypassStruggleSequence = false; // when there is no last chance
    engine::Colour m_fadeOutOnKillColor = engine::Colour::Black();
    std::vector<float> m_fadeOutDelayForKillIndex; // negative: the usual
    std::vector<float> m_fadeOutDurationForKillIndex;
    Names m_walkAnims;
    Names m_fatWalkAnims;
    Names m_swatWalkAnims;
    Names m_shieldSwatWalkAnims;
    Names m_idleAnims;
    Names m_wogAnims; // between walk and jog
    Names m_jogAnims;
    Names m_runAnims;
    Names m_getUpAnims;
    Names m_thawingAnims; // getting up, on some levels
    Names m_fallingAnims;
    Names m_eatingAnims;
    std::string m_eatingAlertAnim;
    Names m_tripAnims;
    std::string m_critDeathAnim;
    Names m_critLegDeathAnims; // left, right
    Names m_alertAnims;
    Names m_knockbackAnims;
    Names m_HighestExplosionAnims;
    Names m_HighExplosionAnims;
    Names m_MediumExplosionAnims;
    Names m_LowExplosionAnims;
    std::vector<AnimationSet> m_deathAnimations; // "Default", and what weapons ask for
    Names m_bangPropAnims;
    std::vector<AnimationSet> m_pinToPropAnims;
    Names m_swoopAnims;
    std::vector<AnimationSet> m_pinnedToGroundAnims; // "Pin" and "Thrown"
    std::vector<AnimationSet> m_stunnedAnims;        // "Stunned" and "StunnedPushed"
    Names m_lastChanceStartAnims;
    Names m_lastChanceStruggleAnims;
    Names m_lastChanceLifesaverAnims;

private:
    static const std::string& Numbered(const Names& names, int number);

    void SelectGetUpAnims(ZombieAnimationOverrides standUp);

    const Names* m_selectedGetupAnims = &m_getUpAnims; // of this run
    std::optional<Clips> m_cachedFilteredAnimList;
};
