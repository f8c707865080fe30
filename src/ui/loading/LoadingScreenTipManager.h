#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "profile/PlayerProfile.h"
#include "ui/loading/LoadingScreenTip.h"

#include <string>
#include <string_view>

class LoadingBarInstance;
class LoadingScreenTipList;

/// Chooses the tip of the loading screen whenever the game changes its phase: what the first start is about, then what
/// a stage has to teach, once, and else any tip that suits how far the player has come.
class LoadingScreenTipManager : public engine::Component
{
    ENGINE_TYPE(LoadingScreenTipManager, engine::Component)

public:
    /// Another tip was chosen.
    engine::Event<> OnTipRefresh;

    /// Once there is a profile to choose by.
    void Initialise();
    /// Anew when the endgame variant of the daily mode may have begun or ended, and for another player's save.
    void Sort();
    /// Chooses ahead of a phase change, which then keeps that tip.
    void ForceChangePhase(std::string_view phaseName);
    /// The loading screen of a run, and a moment for it to be drawn before the work begins.
    engine::Routine ShowBeforeRun();

    // The present tip. Texts are keys.
    std::string CurrentTipKey() const { return m_currentTip.TipKey(); }
    std::string CurrentTipTitle() const { return m_currentTip.TipTitleKey(); }
    const engine::Sprite* CurrentTipImageSprite() const;
    const engine::Sprite* CurrentTipIconSprite() const; // may be missing
    const LoadingScreenTipImages* DefaultImages() const { return m_defaultImages.get(); }

    /// By its place in the list, for looking at them all.
    void SetTip(int index);
    void TriggerExternalAction() { OnTipRefresh.Raise(); }

protected:
    void OnCreate() override;

private:
    void AddProfileDefaults(PlayerProfile::Values& defaults);
    void FollowUIManager();
    void OnPhaseChangeBegin(std::string_view phaseName, bool booting, std::string_view scene);
    void OnFirstBootLoadingBarChange(float currentValue, float maxValue);

    /// False when the phase keeps the tip and nobody needs to know.
    bool ChooseTip(std::string_view phaseName);
    bool WaitForFirstBootLoadingBar();
    LoadingScreenTip GetLoadingScreenTip(int stage);
    LoadingScreenTip RandomTip() const;
    /// How far into the list the player has come. Only sorting begins anew.
    void UpdateLastValidIndex();

    // Stages count from 1 through the whole story.
    static int CurrentStageNumber();
    static int GetNextIncompleteStage();
    static bool AllStoryStagesCompleted();

    engine::Ref<LoadingScreenTipImages> m_defaultImages;
    engine::Ref<LoadingScreenTipList> m_tips;
    LoadingScreenTip m_currentTip;
    engine::Ref<LoadingBarInstance> m_loadingBar; // whose progress ends the tip of the first start
    int m_lastValidIndex = 0;
    bool m_justReloaded = false;
    bool m_justChangedPhaseManually = false;
    bool m_justDidFirstBoot = false;
};
