#pragma once

#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"

#include <string>
#include <string_view>
#include <vector>

class EventDefinition;
class EventProgress;
class EventStageSelect;
struct EventStageDefinition;

/// What brings points on a stage, and how many.
struct EventStageChallengeEntryUI
{
    ENGINE_RECORD(EventStageChallengeEntryUI)

    /// A multiplier of 0 is not shown.
    void Invalidate(bool active, const std::string& title, float scoreMultiplier, int scoreValue) const;
    void Hide() const { m_container->SetActive(false); }
    bool IsActive() const { return m_container->ActiveSelf(); }

    engine::Ref<engine::SceneObject> m_container;
    engine::Ref<engine::SpriteImage> m_icon; // only of a challenge
    engine::Ref<engine::Graphic> m_titleText;
    engine::Ref<engine::SceneObject> m_scoreMultiplierContainer; // optional
    engine::Ref<engine::Graphic> m_scoreMultiplierText;          // optional
    engine::Ref<engine::Graphic> m_scorePointText;
};

/// A stage on an event's map: behind the player, the one to play, or ahead; with what it lends, and the crate that
/// waits at its end.
class EventStageNodeUI : public engine::Component
{
    ENGINE_TYPE(EventStageNodeUI, engine::Component)

public:
    struct State
    {
        bool canPlay = false;
        bool collectsCrate = false; // that of the stage just played
        bool hasOpenedCrate = false;
    };

    /// The stage counts from 0.
    void Init(EventStageSelect& screen, const EventDefinition& event, const EventProgress& progress, int stageIndex,
              const State& state);

    void StageButtonOnClick();
    void CrateButtonOnClick();

private:
    /// What the stage pays, and its length.
    void InitStageUI(const EventDefinition& event, const EventProgress& progress, const EventStageDefinition& stage,
                     bool show) const;
    void ShowChallenges(const EventProgress& progress, int pointsOfAKill) const;
    void InitLockbox(const EventStageDefinition& stage, bool show) const;
    void InitCrateUI(const EventStageDefinition& stage, bool show, bool collect) const;
    void ShowCrateContents(engine::Ref<engine::Graphic> text, const EventStageDefinition& stage) const;
    void InitForceEquipUI(const EventStageDefinition& stage, bool visible) const;
    /// Also for parts of the node that are named alike.
    static void SetActiveRecursive(engine::SceneObject& object, std::string_view name, bool active);

    engine::Ref<engine::Animator> m_animator; // "CTA" or "StoryCTA", "WeaponTrial"
    engine::Ref<engine::SceneObject> m_flagRoot;
    engine::Ref<engine::Graphic> m_stageNumText;
    engine::Ref<engine::SceneObject> m_linkToNext; // optional
    engine::Ref<engine::Button> m_playButton;
    engine::Ref<engine::SceneObject> m_weaponTrialNode;
    engine::Ref<engine::SpriteImage> m_weaponTrialGunIcon;
    engine::Ref<engine::SpriteImage> m_companionTrialCompanionIcon;
    engine::Ref<engine::SceneObject> m_flashlightIcon;

    engine::Ref<engine::SceneObject> m_stageUI;
    engine::Ref<engine::Graphic> m_stageTitleText;
    engine::Ref<engine::Graphic> m_distanceText;
    EventStageChallengeEntryUI m_stageCompleteChallengeUI;
    EventStageChallengeEntryUI m_weapon01KillsChallengeUI;
    EventStageChallengeEntryUI m_weapon02KillsChallengeUI;
    EventStageChallengeEntryUI m_companionKillsChallengeUI;
    EventStageChallengeEntryUI m_otherKillsChallengeUI;

    engine::Ref<engine::Graphic> m_partsText;
    engine::Ref<engine::SceneObject> m_lockboxContainer;
    engine::Ref<engine::SceneObject> m_lockboxSmallIcon;
    engine::Ref<engine::SceneObject> m_lockboxMediumIcon;
    engine::Ref<engine::SceneObject> m_lockboxLargeIcon;
    engine::Ref<engine::SceneObject> m_lockboxItemsIcon;
    engine::Ref<engine::SceneObject> m_treatsIcon;
    engine::Ref<engine::SceneObject> m_vipIcon; // optional

    engine::Ref<engine::SceneObject> m_crateUI;
    engine::Ref<engine::Graphic> m_crateContentsText;
    engine::Ref<engine::SceneObject> m_collectCrateButton;
    std::vector<engine::Ref<engine::SceneObject>> m_crateImages; // by PrizeGraphic, from Small on

    engine::Ref<EventStageSelect> m_eventStageSelect;
    std::string m_content; // text key for what the crate holds
    bool m_hasSounds = false;
};
