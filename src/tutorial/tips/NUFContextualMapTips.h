#pragma once

#include "tutorial/steps/LootBagOverride.h"
#include "tutorial/tips/NUFContextualStepBase.h"

#include <vector>

class StageSelectScreen;

// Tips on the story map, and what waits there in their place.

/// Asks for a rating, once at each of some stages.
class NUFContextualRateGame : public NUFContextualStepBase
{
    ENGINE_TYPE(NUFContextualRateGame, NUFContextualStepBase)

public:
    void Cleanup() override;

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    int LastStageWon() const; // of the whole story, from 0
    void LaunchPopup();
    engine::Routine LaunchPopupSoon();

    std::vector<int> m_stagesToShow; // from 1
    int m_currentStagesIndex = -1;   // the one that it asks at
    engine::Ref<StageSelectScreen> m_stageSelect;
};

/// Points at the ladder of rewards, and says how many stars the next rung takes.
class NUFContextualStoryLadderInfo : public NUFContextualStepBase
{
    ENGINE_TYPE(NUFContextualStoryLadderInfo, NUFContextualStepBase)

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    static constexpr int LadderButton = 0;

    engine::Routine Explain();

    int m_minimumStage = 2; // of the first chapter, to be won before
};

/// Nothing is sold, so players are past it from the start.
class NUFContextualFirstTimeOffer : public NUFContextualStepBase
{
    ENGINE_TYPE_PLAIN(NUFContextualFirstTimeOffer, NUFContextualStepBase)

public:
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    /// Whether the running step leaves the story map open.
    bool IsNUFStepValid() const;
};

/// Decides what the bags after one stage hold, whatever the tutorial's step.
class NUFContextualLootBagOverride : public NUFContextualStepBase
{
    ENGINE_TYPE(NUFContextualLootBagOverride, NUFContextualStepBase)

public:
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;
    void SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool suppressIncrement) override;

protected:
    void OnSceneLoaded(std::string_view sceneName) override;
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene) override;
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    LootBagOverride m_lootBagOverride;
};
