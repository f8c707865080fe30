#pragma once

#include "base/Enum.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/events/Event.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

namespace engine
{
class Animator;
class Graphic;
class RectTransform;
class SpriteImage;
class Sprite;
} // namespace engine
class AlternativeFireUIIcons;
class AmmoCountUI;
class BossHealthUI;
class ChallengeSpriteDefinition;
class CharacterData;
class GameModeManager;
class GrenadeUIIcons;
class InGameMessagePopup;
class IntroFade;
class LevelDefinition;
class LifesaverUIIcons;
class PauseMenu;
class PlayerAttack;
class PlayerProfile;
class RetryPopup;
class SmartText;
class SquadAbilityHUDButtons;
class UIHudNufNodes;
class UIHUDBulletBar;
class WeaponBehaviour;
class WeaponDefinition;
class WeaponFireModeUIDefinition;
class WeaponLevelDefinition;
class WeaponSpriteDefinitions;
class WorldManager;
class ZombieAnimationSet;

/// What players see of their run, and their way out of it. It decides nothing about the run: weapons, zombies and
/// managers tell it what changed. It pauses the run, and when the run is over it leads to the results.
///
/// Weapon slots are those of the profile: 0 is the primary weapon, 1 the secondary; below 0 there is nothing to show.
class UIHUD : public engine::Component
{
    ENGINE_TYPE(UIHUD, engine::Component)

public:
    using SceneObject = engine::SceneObject;
    template <typename T>
    using Refs = std::vector<engine::Ref<T>>;

    /// What the number at the top counts.
    enum class MetricType : int32_t
    {
        Kills,
        Distance,
        TimeRemaining,
    };
    ENUM_NAMES_IN_CLASS(MetricType, Kills, Distance, TimeRemaining)

    /// The button that switches a weapon between two ways of firing.
    class FireModeSwitchUI
    {
        ENGINE_RECORD(FireModeSwitchUI)

    public:
        /// Keeps its look without a definition.
        void Init(const WeaponFireModeUIDefinition* definition);
        void SetState(bool automatic);
        SceneObject* Holder() const { return m_holder.get(); }

    private:
        engine::Ref<SceneObject> m_holder;
        engine::Ref<SceneObject> m_labelAuto;
        engine::Ref<SceneObject> m_labelBurst;
        engine::Ref<engine::SpriteImage> m_imagePrimary;
        engine::Ref<engine::SpriteImage> m_imageAlt;
        engine::Ref<SmartText> m_textPrimary;
        engine::Ref<SmartText> m_textAlt;
    };

    engine::Event<bool> OnPauseMenuShown; // false when it closes
    engine::Event<> OnInitialised;
    engine::Event<> OnRunExit;                   // also to try again
    engine::Event<> OnPlayerDeath;               // the run is over, and the player did not quit
    static inline engine::Event<bool> OnRunOver; // whether the player won

    // How far the run is

    void SetDistance(float distance);           // metres
    void SetTimeRemaining(float timeRemaining); // seconds
    void SetKillCount(int killCount);
    // Goals of the daily mode, and how many of them are done
    void SetTargetKillCount(int targetKills, int challengesCompleted);
    void SetTargetDistance(int targetDistance, int challengesCompleted);
    int TargetKillCount() const { return m_targetKillCount; }
    int TargetDistance() const { return m_targetDistance; }
    MetricType ProgressMetricType() const { return m_progressMetricType; }
    void SetProgressMetricType(MetricType type) { m_progressMetricType = type; }
    void ShowMetric(bool show);

    /// Several show one after the other.
    void ShowChallengeComplete(const ChallengeDefinition& challenge);
    bool PreventGoalCompleteAnimations() const { return m_preventGoalCompleteAnimations; }
    void SetPreventGoalCompleteAnimations(bool prevent) { m_preventGoalCompleteAnimations = prevent; }

    // Weapons

    /// There may be no secondary one.
    void SetEquippedWeapons(const WeaponDefinition* primaryWeaponDefinition, const WeaponLevelDefinition* primaryWeapon,
                            const WeaponDefinition* secondaryWeaponDefinition,
                            const WeaponLevelDefinition* secondaryWeapon);
    void SetEquippedWeaponIndex(int newWeaponListIndex);
    void ShowEquippedWeapons(bool show);
    void ShowMeleeWeapon(bool show);
    /// In place of the player's own.
    void ShowPickedUpWeaponUI(const WeaponBehaviour& weapon);
    void ShowWeaponSwapButton(bool show);
    void ShowWeaponAbilityButton(bool show);
    std::vector<FireModeSwitchUI>& WeaponAbilityButtons() { return m_weaponAbilityButtons; }
    const Refs<SceneObject>& WeaponAbilityInput() const { return m_weaponAbilityInput; }
    void SetOverheatGunSpriteUI(float percentageHeated, bool overHeated, int weaponSlotIndex); // 0 to 1
    // The weapon's picture as a bar, 0 to 1
    void InitWeaponUIAsFillImage(int weaponSlotIndex);
    void SetWeaponUIFill(float fillValue, int weaponSlotIndex);
    void SwapWeaponUIFill(int weaponSlotIndex, bool currentWeapon, float fillValue);
    /// The share of its time that is left; 0 puts it away.
    void SetMountedGunTimer(float timePercentageRemaining, bool showButtons);
    bool MountedGunActive() const;

    // Ammunition. A negative total has no end.

    void SetAmmo(int ammoCount, int ammoStored, int clipSize, int weaponSlotIndex, bool lowAmmo);
    /// With the share of one more round that is left.
    void SetHybridAmmo(int ammoCount, int ammoStored, int clipSize, int weaponSlotIndex, bool lowAmmo,
                       float bulletDepletion);
    void SetContinuousAmmo(float ammoCount, float maxAmmo);
    void OnAmmoCollected(bool primaryWeapon);
    void SetAmmoType(WeaponClass weaponClass, AmmoType ammoType, AmmoType secondaryAmmoType, AmmoType tertiaryAmmoType,
                     int weaponSlotIndex);

    /// Infinity for as many as the player likes.
    void SetGrenades(float grenadesCount);
    void EnableGrenades(bool enable);

    // Controls, and the struggle for life

    /// The buttons of the player's hands.
    void SetInputState(bool state, float delay); // seconds
    /// Those of one hand; the other's vanish.
    void ShowRightHandInputButtons(bool showRightHandButtons);
    void ShowPauseButton(bool show);
    /// For who learns the first controls: keys and gamepads pause all the same.
    void LeaveOutPauseButton(bool leaveOut);
    void ShowLastChanceUI(bool show);
    void ShowShankIcon(bool show);
    void ShowSquadSaveIcon(bool show);
    void AnimateSquadSaveUsage();

    // Pause

    bool IsPaused() const;
    bool IsCountingDown() const { return m_countingDown; } // after a pause
    /// By either of them.
    bool IsTimeHeld() const { return IsPaused() || IsCountingDown(); }
    /// As the pause button does, where the run can be paused.
    void AttemptToPause();
    void PauseButtonOnClick();
    /// How fast the run goes on, also after a pause: lessons slow it down.
    void SetPace(float timeScale);
    float Pace() const { return m_pace; }
    /// Called by the animation that counts down after a pause.
    void OnUnpauseCountdownComplete();

    // The end of the run

    /// The killer's animations choose how the picture fades.
    void ShowGameOver(bool show, bool skipFade = false, const ZombieAnimationSet* zombieAnims = nullptr,
                      int deathIndex = -1);
    void FadeAndExitGame(bool playerWon, bool skipFade, const ZombieAnimationSet* zombieAnims = nullptr,
                         int deathIndex = -1, bool skipEvents = false);
    /// Asks whether the player really wants to go.
    void InGameExit();
    /// Goes without asking.
    void OnExitButtonPressed();
    void RetryRun() { OnRunExit.Raise(); }
    /// Only stages of the story and of side stories can be begun again at once.
    bool CanRestart() const;
    /// What the way out of the pause is called, as a text key. There is none yet for who learns the first controls:
    /// they begin again.
    std::string_view ExitName() const { return m_deathExitTriggerOverride.empty() ? "QUIT_RUN" : "RUN_RESTART"; }
    void Restart();
    // Seconds; a hero may have their own
    float FadeToBlackLength() const;
    float DeathPostFadeLength() const;
    /// Where a lost run leads, if not to the results.
    const std::string& DeathExitTriggerOverride() const { return m_deathExitTriggerOverride; }
    void SetDeathExitTriggerOverride(std::string trigger) { m_deathExitTriggerOverride = std::move(trigger); }

    // For trying out
    void DebugToggleHUD();
    void DebugEnableHUD(bool show);

    // What it lends to others

    ::PauseMenu* PauseMenu() const { return m_pauseMenu.get(); }
    ::RetryPopup* RetryPopup() const { return m_retryPopup.get(); }
    ::IntroFade* IntroFade() const { return m_introFade.get(); }
    InGameMessagePopup* GenericMessagePopup() const { return m_genericMessagePopup.get(); }
    BossHealthUI* BossHealthBar() const { return m_bossHealthBar.get(); }
    UIHudNufNodes* NUFNodes() const { return m_nufNodes.get(); }
    ::SquadAbilityHUDButtons* SquadAbilityHUDButtons() const { return m_squadAbilityHUDButtons.get(); }
    GrenadeUIIcons* GrenadeIcons() const { return m_grenadeIcons.get(); }
    AlternativeFireUIIcons* AltFireIcons() const { return m_altFireIcons.get(); }
    LifesaverUIIcons* LifesaverIcons() const { return m_lifesaverIcons.get(); } // during the run
    LifesaverUIIcons* LastChanceNode() const { return m_lastChanceNode.get(); } // during the struggle
    SceneObject* UINode() const { return m_UI.get(); }
    SceneObject* InputNode() const { return m_inputNode.get(); }
    SceneObject* SkipDeathButton() const { return m_skipDeathButton.get(); }
    engine::SpriteImage* BlackScreen() const { return m_blackScreen.get(); }
    SceneObject* IntroSkipButton() const { return m_introSkipButton.get(); }
    SceneObject* GameEndCutsceneShootButton() const { return m_gameEndCutsceneShootButton.get(); }
    const Refs<SceneObject>& IntroCutsceneBlackBars() const { return m_introCutsceneBlackBars; }
    SmartText* SubtitlesText() const { return m_subtitlesText.get(); }
    SceneObject* WinUI() const { return m_winUI.get(); }
    SmartText* MetricText() const { return m_metricText.get(); }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnAppPause(bool paused) override;
    void OnAppFocus(bool focused) override;

private:
    // Start
    void StartWeaponPanel();
    void StartDailyMode();
    void StartEventMode();
    void OnLevelLoaded(const LevelDefinition& level);
    void OnRunCompleted() { ShowPauseButton(false); }

    // How far the run is
    void ShowKillCount();
    void ShowDailyGoals(int challengesCompleted);
    void FlashMetric(engine::Colour colour);
    /// Between both colours, until it is stopped.
    static engine::Routine Flash(engine::Ref<engine::Graphic> graphic, engine::Colour colour,
                                 engine::Colour otherColour);
    engine::Routine ShowChallenges();

    // Weapons
    void OnSwapWeaponStarted(int newWeaponListIndex);
    const engine::Sprite* HUDSprite(const WeaponDefinition* weapon) const;
    UIHUDBulletBar* ChooseBulletBar(const Refs<UIHUDBulletBar>& candidates, const WeaponDefinition* weapon) const;
    engine::SpriteImage& WeaponImage(int weaponSlotIndex) const;
    void ShowWeaponBackground(int weaponSlotIndex, bool show) const;

    static void PlaceMirroredParts(const Refs<engine::RectTransform>& parts, bool onTheRight);
    engine::Routine SetInputStateLater(bool state, float delay);

    // Pause and end
    bool MayPause() const;
    void UpdatePauseButton() const;
    void PauseGame();
    void UnpauseGame();
    void PauseWhenLeft();
    void ShowDisplay(bool show) const;
    engine::Routine FadeAndExit(bool skipFade, float fadeLength, float holdLength, engine::Colour colour);
    void CoverWithBlack() const;
    bool ShouldOfferRetry() const;
    void ExitGame();
    std::string GetGameExitTrigger() const;
    /// What becomes of the run, for who is about to leave it. Empty where that needs no words.
    std::string ExitWarning() const;

    // Wired by the scene: the level
    engine::Ref<WorldManager> m_worldManager;
    engine::Ref<GameModeManager> m_gameModeManager;
    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<ChallengeSpriteDefinition> m_challengeSprites;
    engine::Ref<WeaponSpriteDefinitions> m_weaponSprites;

    // Panels
    engine::Ref<::PauseMenu> m_pauseMenu;
    engine::Ref<::RetryPopup> m_retryPopup;
    engine::Ref<::IntroFade> m_introFade;
    engine::Ref<InGameMessagePopup> m_genericMessagePopup;
    engine::Ref<BossHealthUI> m_bossHealthBar;
    engine::Ref<UIHudNufNodes> m_nufNodes;
    engine::Ref<::SquadAbilityHUDButtons> m_squadAbilityHUDButtons;
    engine::Ref<GrenadeUIIcons> m_grenadeIcons;
    engine::Ref<AlternativeFireUIIcons> m_altFireIcons;
    engine::Ref<LifesaverUIIcons> m_lifesaverIcons;
    engine::Ref<LifesaverUIIcons> m_lastChanceNode;

    engine::Ref<SceneObject> m_UI; // all that shows during the run
    engine::Ref<SceneObject> m_inputNode;
    engine::Ref<SceneObject> m_rightHandButtons;
    engine::Ref<SceneObject> m_leftHandButtons;
    Refs<engine::RectTransform> m_mirroredParts;    // lie beside the buttons of the hand
    Refs<engine::RectTransform> m_partsOfOtherHand; // on the side of the stick
    engine::Ref<SceneObject> m_pauseButton;
    engine::Ref<SceneObject> m_unpauseCountdown;
    engine::Ref<engine::Animator> m_unpauseCountdownAnimator;
    engine::Ref<SceneObject> m_skipDeathButton;
    engine::Ref<engine::SpriteImage> m_blackScreen;
    engine::Ref<SceneObject> m_eventStageNameNode;
    engine::Ref<SmartText> m_eventStageNameText;
    engine::Ref<SceneObject> m_introSkipButton;
    engine::Ref<SceneObject> m_gameEndCutsceneShootButton;
    Refs<SceneObject> m_introCutsceneBlackBars;
    engine::Ref<SmartText> m_subtitlesText;
    engine::Ref<SceneObject> m_winUI;
    engine::Ref<SceneObject> m_squadSaveIcon;
    engine::Ref<engine::Animator> m_squadSaveAnimator;
    engine::Ref<SmartText> m_gameOverText;
    engine::Ref<SmartText> m_debugLevelNameText;

    // The number at the top, and challenges
    engine::Ref<SmartText> m_metricText;
    engine::Ref<SceneObject> m_dailyProgressNode;
    engine::Ref<SceneObject> m_dailyProgressBarNode;
    engine::Ref<engine::SpriteImage> m_dailyProgressBar;
    engine::Ref<engine::Animator> m_dailyChallengesAnimator;
    engine::Ref<engine::Animator> m_challengeAnimator;
    engine::Ref<engine::SpriteImage> m_challengeIcon;
    engine::Ref<SmartText> m_challengeDescription;
    Refs<engine::SpriteImage> m_challengeIconBackgrounds; // a place for each challenge of a run
    Refs<engine::SpriteImage> m_challengeIconForegrounds;

    // Weapons; lists with "by slot" have a place for each
    Refs<engine::Animator> m_swapButtonAnimators;
    std::vector<FireModeSwitchUI> m_weaponAbilityButtons;
    Refs<SceneObject> m_weaponAbilityInput;
    engine::Ref<engine::Animator> m_weaponSwapAnimator;
    Refs<engine::Animator> m_grenadeAnimators;
    engine::Ref<SceneObject> m_weaponsPanel;
    engine::Ref<SceneObject> m_secondaryWeaponPanel;
    Refs<engine::SpriteImage> m_primaryWeaponImages;
    Refs<engine::SpriteImage> m_secondaryWeaponImages;
    engine::Ref<engine::SpriteImage> m_primaryOverheatImage;
    engine::Ref<engine::SpriteImage> m_secondaryOverheatImage;
    Refs<engine::SpriteImage> m_weaponBackgroundImages;    // by slot
    Refs<engine::SpriteImage> m_specialAmmoIcons;          // by slot
    Refs<engine::SpriteImage> m_secondarySpecialAmmoIcons; // by slot
    Refs<engine::SpriteImage> m_tertiarySpecialAmmoIcons;  // by slot
    Refs<engine::SpriteImage> m_infiniteAmmoIcons;         // by slot
    Refs<SceneObject> m_swapUI;
    Refs<UIHUDBulletBar> m_primaryBulletBars; // the weapon names the one it wants
    Refs<UIHUDBulletBar> m_secondaryBulletBars;
    engine::Colour m_usedBulletColor = engine::Colour::White();
    Refs<AmmoCountUI> m_ammoText; // by slot
    engine::Ref<SceneObject> m_meleeWeaponPanel;
    engine::Ref<engine::SpriteImage> m_meleeWeaponImage;
    engine::Ref<engine::SpriteImage> m_continuousAmmoBar;
    Refs<SmartText> m_grenadesText;
    engine::Ref<SceneObject> m_mountedGunPanel;
    engine::Ref<engine::SpriteImage> m_mountedGunTimer;

    float m_fadeToBlackLength = 2.0f;                        // seconds
    float m_deathPostFadeLength = 1.0f;                      // seconds
    float m_challengeCompleteDisplayLength = 3.0f;           // seconds
    float m_finalDistance = 200.0f;                          // metres; from here on the distance flashes
    float m_warningTime = 60.0f;                             // seconds; from here on the time flashes
    engine::Colour m_flashColour{1.0f, 0.0f, 0.0f};          // while time runs out
    engine::Colour m_arrivalColour{1.0f, 0.7f, 0.2f};        // on the last metres
    engine::Colour m_metricColour = engine::Colour::White(); // between its flashes

    // How far the run is
    engine::Ref<PlayerProfile> m_playerProfile;
    bool m_playingDailyMode = false;
    MetricType m_progressMetricType = MetricType::Distance;
    std::string m_distancePostfix = "m";
    std::string m_distanceBuilder;
    int m_activeDistanceValue = -1; // as shown
    int m_activeTimeRemainingSeconds = -1;
    int m_previousKillCount = -1;
    int m_currentKillCount = 0; // of the daily mode
    int m_targetKillCount = 0;
    int m_previousTarget = 0;
    int m_targetDistance = -1;
    int m_dailyChallengesCompletedInitially = 0; // before this run
    engine::RoutineHandle m_metricFlash;

    // Challenges
    std::deque<ChallengeDefinition> m_pendingCompletedChallenges;
    int m_numChallengesCompleted = 0; // and shown
    bool m_preventGoalCompleteAnimations = false;
    engine::RoutineHandle m_challengeToasts;

    // Weapons
    Refs<UIHUDBulletBar> m_currentBulletBars; // by slot
    int m_currentWeapon = 1;                  // see PlayerAttack
    bool m_attachedGrenadeIconOn = false;
    float m_numGrenades = 0.0f;
    engine::Colour m_mountedGunTimerColour;
    engine::RoutineHandle m_mountedGunFlash;

    engine::RoutineHandle m_delayedInputState;
    engine::Ref<CharacterData> m_characterData;
    bool m_offersPause = true;
    bool m_leavesOutPauseButton = false;
    float m_pace = 1.0f;
    bool m_countingDown = false;
    bool m_playerWon = false;
    std::string m_deathExitTriggerOverride;
};
