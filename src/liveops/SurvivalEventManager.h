#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "liveops/EventDefinition.h"
#include "liveops/EventProgress.h"

#include <array>
#include <optional>
#include <string_view>

/// Live events and side stories. There are none yet but for the side stories' names.
STAND_IN class SurvivalEventManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(SurvivalEventManager, engine::Component)

public:
    /// Text keys of the side stories' titles.
    static constexpr std::array<std::string_view, 12> StoryEventNames = {
        "EVENTS_MAJOR_TITLE_TIGER",       "EVENTS_MAJOR_TITLE_TEMPEST",     "EVENTS_MAJOR_TITLE_VEXIL",
        "EVENTS_MAJOR_TITLE_WRAITHBANE",  "EVENTS_MAJOR_TITLE_FROSTBITTEN", "EVENTS_MAJOR_TITLE_DIVIDED",
        "EVENTS_MAJOR_TITLE_CONTAINMENT", "EVENTS_MAJOR_TITLE_INITIATE",    "EVENTS_MAJOR_TITLE_FROSTBITTEN2",
        "EVENTS_MAJOR_TITLE_RECKONING",   "EVENTS_MAJOR_TITLE_BITTEN",      "EVENTS_MAJOR_TITLE_CRUCIBLE"};

    /// None while no event is running.
    const EventDefinition* CurrentEvent() const { return m_currentEvent ? &*m_currentEvent : nullptr; }
    void SetCurrentEvent(std::optional<EventDefinition> event) { m_currentEvent = event; }

    /// Where the player is in the event, from 0.
    int CurrentStage() const { return 0; }
    /// That stage; none while no event is running.
    const EventStageDefinition* EventStageDef() const
    {
        return m_currentEvent ? m_currentEvent->GetStage(CurrentStage()) : nullptr;
    }
    float GetKillPointsMultiplier(const EventStageDefinition& stage) const { return stage.KillPointsMultiplier; }
    ::EventProgress EventProgress;
    /// From 0; −1 in an event without tiers.
    int SelectedDifficultyTierIndex() const { return -1; }

    /// Whether this is a run of an event whose stage says how many grenades it begins with.
    static bool OverridingGrenades() { return false; }
    int NextStageGrenadeCount() const { return 0; }

    /// The companion that the next stage of the event demands; −1 for none.
    int NextStageCompanion() const { return -1; }
    /// For weapons that the next stage puts into the player's hands, and for those that it lends; −1 for none.
    int NextStageForcedWeaponLevel() const { return -1; }
    int NextStageTrialWeaponLevel() const { return -1; }
    /// Whether the current stage chooses the weapon in this slot.
    bool IsWeaponForceEquippedAtSlot(int) const { return false; }
    bool IsSideStoryEvent() const { return false; }
    /// Or a harder one.
    bool HasDifficultyBeenCompleted(int) const { return false; }

    // Of the chosen difficulty.
    float GetZombieSpawnDelayMultiplier() const { return 1.0f; }
    float GetZombieClumpChanceMultiplier() const { return 1.0f; }

    // A run of an event began, and ended well or badly.
    void OnLevelLoaded() {}
    void RunCompleted() {}
    void RunFailed() {}
    /// Points of a run that the player survived.
    static inline engine::Event<int> OnRunScoreSubmitted;

private:
    std::optional<EventDefinition> m_currentEvent;
};
