#pragma once

#include "engine/events/Event.h"
#include "engine/maths/Quaternion.h"
#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"

#include <optional>
#include <string_view>
#include <vector>

namespace engine
{
class Animator;
class ClipPlayer;
} // namespace engine
class CompanionBehaviour;
class LastChanceSaveComponent;
class LevelDefinition;
class LevelDefinitionHeader;
class PlayerInput;
class ZombieAnimationSet;
class ZombieBehaviour;

/// The struggle with a zombie that got hold of the player. The run stands still until a weapon, a companion or the
/// player's knife ends it, or the zombie does.
class PlayerLastChance : public engine::Component
{
    ENGINE_TYPE(PlayerLastChance, engine::Component)

public:
    /// The zombie, and the number of its animation, from 1.
    engine::Event<ZombieBehaviour*, int> OnZombieDeathStart;
    engine::Event<ZombieBehaviour*, int> OnZombieStruggle;
    engine::Event<ZombieBehaviour*, int> OnZombieShankEscape;
    engine::Event<ZombieBehaviour*, int> OnZombieCompanionEscape;
    engine::Event<ZombieBehaviour*, LastChanceSaveComponent*> OnZombieWeaponEscape;
    engine::Event<> OnLastChanceStruggleBegin;
    engine::Event<> OnLastChanceResumeRunning;
    engine::Event<> OnShankInputAvailable;           // taps count from now on
    engine::Event<engine::SceneObject*> OnShankUsed; // on this zombie
    static inline engine::Event<float, float> OnKnifeUsedLocation;

    /// What could save the player now.
    struct Saves
    {
        bool shank = false;
        bool companion = false;
        bool squad = false;
        LastChanceSaveComponent* weapon = nullptr;

        bool Any() const { return shank || companion || squad || weapon; }
    };
    Saves LastChanceAvailable();

    void StartLastChance(ZombieBehaviour& zombie);
    /// From a zombie that is about to go with all others, as when the boss is beaten.
    void BreakFree();
    /// From a crate or a companion, when the last knife was used up.
    void GiveNewShank();
    void UpdateHUDShankIcon();
    void SetPlayerActive(bool active);
    /// One of so many animations, from 0, that is not excluded.
    int GetAnimIndex(int numAnims, const std::vector<int>& exclusions) const;

    CompanionBehaviour* Companion() const { return m_companion.get(); }
    bool ShankSaveAvailable() const { return !m_shankUsed; }
    bool ShankUsed() const { return m_shankUsed; }
    bool WeaponIsSaving() const { return m_weaponIsSaving; }
    bool NonShankSave() const { return m_weaponIsSaving || m_companionIsSaving; }
    /// From the grab until the player is free or dying.
    bool IsShanking() const { return m_shankInProgress; }
    /// The buttons for weapons stay away.
    bool BlockingHudUI() const { return m_blockingHudUI; }
    /// The level gives a trap in place of the knife.
    bool IsWBLifesaver() const;
    engine::SceneObject* ZombieAttackerGameobject() const;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Turn
    {
        float degrees;            // to the right
        engine::Quaternion faced; // where it ends
    };

    void OnLevelInitialized(const LevelDefinition& level, const LevelDefinitionHeader& header);
    void ChooseCompanion(bool& squadSave);

    // The grab, step by step
    engine::Routine Resolve(bool available);
    engine::Routine PullIn();
    engine::Routine Struggle();
    engine::Routine UseShank();
    engine::Routine SaveByWeapon();
    engine::Routine SaveByCompanion(engine::Ref<CompanionBehaviour> companion);
    void EndTakeDown(CompanionBehaviour& companion) const;
    engine::Routine Lose();
    void GiveUp();
    engine::Routine ResumeRunning();
    engine::Routine FadeVignette();

    void DressVignette() const;
    /// As far as the player can turn.
    Turn TurnTowardsZombie() const;
    void StartGrabAnimations();
    void HideWeaponButtons() const;
    void CountTaps();
    int ChooseDeath(const ZombieAnimationSet& animations) const;
    void LetZombieFall();
    void TakeUpWeapons() const;
    void PlayOnZombie(std::string_view clip) const;
    void SetOverlay(bool shown) const;
    void WithdrawPrompt() const;
    void SetVignette(float strength) const; // 0 to 1

    // Wired by the rig and the scene; what is missing is not shown
    engine::Ref<engine::SceneObject> m_rotateNode;        // turns the player's eyes towards the zombie
    engine::Ref<engine::SceneObject> m_movementTiltNode;  // leans them into curves
    engine::Ref<engine::Animator> m_playerCameraAnimator; // moves them
    engine::Ref<engine::Animator> m_animator;             // of the button to tap
    engine::Ref<engine::Animator> m_vignetteAnimator;     // reddens the edges of the picture

    float m_disableUIOnDeathDelay = 1.0f; // seconds
    std::vector<int> m_landDeathAnimExclusions;
    std::vector<int> m_waterDeathAnimExclusions;
    float m_struggleDuration = 3.0f; // seconds for so many taps
    int m_tapsRequiredToShank = 8;
    float m_vignetteLerpOutTime = 0.5f;         // seconds
    float m_afterInvincibleLength = 1.5f;       // seconds
    float m_lerpDegreesPerSecond = 200.0f;      // of the turn towards the zombie
    float m_zombieDistanceFromPlayer = 1.25f;   // metres
    float m_companionDistanceFromZombie = 1.5f; // metres beyond it, where a companion begins
    float m_maxTurnAngle = 30.0f;               // degrees
    int m_numShankAnimations = 3;

    engine::Ref<CompanionBehaviour> m_companion;
    engine::Ref<ZombieBehaviour> m_zombie;
    engine::Ref<engine::ClipPlayer> m_zombieAnimation;
    engine::Ref<engine::Animator> m_unarmedWeaponAnimator; // the hands that fight
    engine::Ref<PlayerInput> m_playerInput;
    engine::Ref<LastChanceSaveComponent> m_weaponSaveComponent;
    engine::RoutineHandle m_struggle;
    engine::Vector3 m_usualCompanionScale; // while one is saving

    bool m_lastChanceDisabled = false;  // by the level
    bool m_shankUsed = false;           // until the player finds another knife
    bool m_shankSaveAvailable = false;  // in this struggle
    std::optional<int> m_shankProgress; // taps, while they count
    float m_struggleTimeRemaining = Utils::NoTimerRunning;
    bool m_startShankPending = false;
    bool m_shankInProgress = false;
    bool m_blockingHudUI = false;
    bool m_weaponIsSaving = false;
    bool m_companionIsSaving = false;
    bool m_companionHasSaved = false;          // in this level
    bool m_squadSavesAvailableOnLevel = false; // by the squad that the level brings
};
