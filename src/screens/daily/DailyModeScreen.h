#pragma once

#include "engine/routines/Routine.h"
#include "profile/prizes/Unlocks.h"
#include "screens/daily/DailyModeModelScene.h"
#include "ui/UIScreen.h"

#include <vector>

namespace engine
{
class Button;
class Graphic;
class SpriteImage;
class Texture;
} // namespace engine
class ChapterChallengeGachaUI;
class CompanionNameHelper;
class DailyKillCounter;
class DailyModeDefinition;
class LevelDefinitionHeader;
class PrizeIconUI;
class SmartText;
class StoryProxyZombies;
class UIStateRules;

/// Today's endless road: what it lends, its goals and what they bring, and the way onto it. At midnight it becomes the
/// next day's.
class DailyModeScreen : public UIScreen
{
    ENGINE_TYPE(DailyModeScreen, UIScreen)

public:
    /// Special ammunition of the weapon that is lent.
    struct AmmoInfoContainer
    {
        ENGINE_RECORD(AmmoInfoContainer)

        engine::Ref<engine::SceneObject> Container;
        engine::Ref<SmartText> NameText;
        engine::Ref<engine::SpriteImage> IconImage;
        engine::Ref<engine::Graphic> LinkingWordText; // "with", "and"
    };
    /// A goal of the day.
    struct PrizeInfoContainer
    {
        ENGINE_RECORD(PrizeInfoContainer)

        engine::Ref<PrizeIconUI> Icon;
        engine::Ref<SmartText> Quantity;
        engine::Ref<SmartText> Description;
        engine::Ref<engine::SceneObject> EarnedNode;
        engine::Ref<engine::Animator> Animator; // on the goal's object
        engine::Ref<SmartText> ChallengeDescription;
    };

    /// Only the screen itself stores a choice as today's. None when there are no days.
    static const DailyModeDefinition* CurrentDayDefintion(bool calledOnDailyScreen);
    /// Whole seconds until 23:59:59 of the server's day.
    static int GetTimeTillNextDay();

    /// Starts the run once the popup on top has closed.
    static bool StartRunOnRegainFocus() { return s_startRunOnRegainFocus; }
    static void SetStartRunOnRegainFocus(bool start) { s_startRunOnRegainFocus = start; }
    /// Without a name, or with the network gone, there is none to give.
    bool NameEntered() const { return m_nameEntered; }

    void PlayOnClick();
    void OpenLeaderboardPopup();
    void LaunchDailyWeeklyGoalsPopup();
    /// Marks the goals that the player has seen being reached.
    void RefreshPrizeCompleteStates() const;
    void RefreshPrizeCompleteStates(int reached) const;
    void PlayScreenShake();

    void OnScreenEnter() override;
    void OnFocusRegained() override;
    void OnBackButtonHit() override;
    void OnPopupLaunchedOver(UIPopup& popup) override;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    // Which day it is
    void RefreshCurrentDay();
    void SetupProgress();
    void ChoosePrizeWeaponParts();
    void InitWeapon();
    void InitCompanion();
    int RecommendedWeaponLevel() const;
    void RefreshTimer();

    // Popups, one after the other
    engine::Routine LaunchPopups();
    static bool HasDailyEnded();

    // Into the run
    void SetUpRun() const;
    const WeaponDefinition* WeaponOfRun(int& level) const;
    engine::Routine LoadRun();

    // What it shows
    void InitUI();
    void ShowCompanion() const;
    void ShowWeapon() const;
    void ShowAmmo() const;
    void ShowPrizes() const;
    void InitBackground() const;
    void RefreshModel();
    void ApplyDayRules() const;
    void RefreshLeaderboardButton();
    engine::Routine RefreshKillCounter();

    // Goals that were reached in the last run
    engine::Routine AwardGoals();
    engine::Routine CountGoals(int awarded, int earned);
    engine::Routine UnlockRewards();
    engine::Routine PauseBeforeReward();
    engine::Routine UnlockReward(Utils::Unlock reward);
    engine::Routine WaitUntilPopupFinished();

    // Wired by the scene
    engine::Ref<StoryProxyZombies> m_storyProxyZombies;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SpriteImage> m_weaponImage; // optional, as the model shows it too
    AmmoInfoContainer m_weaponPerkInfo;             // of the day
    AmmoInfoContainer m_permanentAmmoInfo;          // that the weapon always fires
    engine::Ref<SmartText> m_weaponText;
    engine::Ref<SmartText> m_weaponLevelText;
    std::vector<PrizeInfoContainer> m_prizes;
    std::vector<engine::Ref<UIStateRules>> m_prizeStateRules;
    engine::Ref<UIStateRules> m_zq1ModeState;
    engine::Ref<engine::Graphic> m_endsInText;
    std::vector<engine::Ref<SmartText>> m_timerText;
    engine::Ref<engine::Button> m_leaderboardButton;
    engine::Ref<engine::SceneObject> m_weekButton; // to the week's roads; new players have days of their own
    engine::Ref<ChapterChallengeGachaUI> m_rewardBarUI;
    engine::Ref<engine::SceneObject> m_debugNode;
    engine::Ref<engine::SceneObject> m_debugButton;
    engine::Ref<DailyKillCounter> m_dailyKillCounter;
    DailyModeModelScene m_dailyModeModelScene;
    engine::Ref<engine::Texture> m_cubemap; // what the model mirrors
    engine::Ref<engine::SpriteImage> m_backgroundImage;
    engine::Ref<engine::SceneObject> m_customBackgroundHolder;
    engine::Ref<engine::SpriteImage> m_windowImage; // takes the day's colour
    std::vector<engine::Ref<engine::SceneObject>> m_weaponDisplayNodes;
    engine::Ref<CompanionNameHelper> m_companionNameHelper;
    float m_delayBeforeFrameTrail = 0.5f; // seconds
    float m_delayAfterFrameTrail = 0.5f;

    // The day
    engine::Ref<LevelDefinitionHeader> m_level;
    const DailyModeDefinition* m_day = nullptr; // belongs to the balance data
    engine::Ref<WeaponDefinition> m_weapon;     // of the day before, where a day names none
    engine::Ref<CompanionDefinition> m_companion;
    int m_daysSinceEpoch = 0;
    int m_weeksSinceEpoch = 0;
    int m_levelToSetWeapon = 0; // from 1
    int m_levelToSetCompanion = 0;
    bool m_chooseWeaponPartsPending = false;
    bool m_isZQ1Mode = false;

    int m_lastCheckedSecond = -1;
    bool m_popupLaunching = false;
    bool m_nameEntered = false;
    engine::RoutineHandle m_popupSequence;
    bool m_isStartingRun = false; // until the screen is entered again
    static inline bool s_startRunOnRegainFocus = false;
};
