#pragma once

#include "tutorial/NUFStepBase.h"
#include "tutorial/steps/LootBagOverride.h"

class StageSelectScreen;

// The steps that introduce what there is around the story.

/// Decides what the bags after one stage hold. Done when one of them is opened.
class NUFStepLootBagOverride : public NUFStepBase
{
    ENGINE_TYPE(NUFStepLootBagOverride, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return m_nufStep; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;
    void SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool suppressIncrement) override;

protected:
    void OnSceneLoaded(std::string_view sceneName) override;
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene) override;
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    NUFStep m_nufStep = NUFStep::Stage2CurrencyFromLootBag;
    LootBagOverride m_lootBagOverride;
};

/// There is no store: where this step stands, only the backend can take players past it.
class NUFStepStoreFreeLockBox : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepStoreFreeLockBox, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::StoreFreeLockBox; }
    void SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool suppressIncrement) override;
};

/// Asks on the story map whether the game may send notifications. The popup's buttons end the step.
class NUFStepEnableNotifications : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepEnableNotifications, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::EnableNotifications; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    void ShowPopup();

    engine::Ref<StageSelectScreen> m_stageSelect;
};

/// Nothing is sold: where this step stands, only the backend can take players past it.
class NUFStepFirstTimeOffer : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepFirstTimeOffer, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::FirstTimeOffer; }
};

/// From the story map to the daily mode. It has the place of the offer above.
class NUFStepShowDailyMode : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepShowDailyMode, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::FirstTimeOffer; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    engine::Routine ShowDailyMode();
};

/// Over the hub to the side stories.
class NUFStepShowSideStory : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepShowSideStory, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::ShowSideStoryMode; }

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    engine::Routine SendToSideStory();

    engine::RoutineHandle m_guidance;
};

/// Over the hub to the events.
class NUFStepShowEventMode : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepShowEventMode, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::ShowEventMode; }

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    engine::Routine SendToEvents();

    engine::RoutineHandle m_guidance;
};

/// Asks on the story map what the player thinks of the game.
class NUFStepRateGame : public NUFStepBase
{
    ENGINE_TYPE(NUFStepRateGame, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return m_nufStep; }
    void Cleanup() override;

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    void LaunchPopup();
    engine::Routine LaunchPopupSoon();

    NUFStep m_nufStep = NUFStep::RateGame;
    engine::Ref<StageSelectScreen> m_stageSelect;
};
