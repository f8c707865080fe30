#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "screens/hub/SpotlightPrioritiesDefinition.h"

#include <vector>

/// Orders the play modes by how much the hub wants to show them, and leads from the spotlight to its mode.
class SpotlightManager : public engine::Component
{
    ENGINE_TYPE(SpotlightManager, engine::Component)

public:
    using SpotlightPriority = SpotlightPrioritiesDefinition::SpotlightPriority;
    using WeightedSpotlights = std::vector<SpotlightPrioritiesDefinition::WeightedSpotlight>;

    static SpotlightModeStates GetStateForMode(SpotlightModes mode);
    // Both weigh all modes anew.
    SpotlightModes GetPriorityMode();
    const WeightedSpotlights& GetSpotlightPriorityList(); // the heaviest first
    /// The mode that leads, after every weighing.
    engine::Event<SpotlightModes> OnSpotlightModeChange;

    SpotlightPrioritiesDefinition* Definition() const { return m_definition.get(); }
    const WeightedSpotlights& WeightedModes() const { return m_weightedModes; }
    /// The mode that the hub shows; one that weighs more may have had nothing to show.
    SpotlightModes CurrentPriority() const { return m_currentPriority; }
    void SetCurrentPriority(SpotlightModes mode) { m_currentPriority = mode; }

    void SpotlightDeepLink();

    // For the developer menu

    void SetIsUsingOverride(bool isUsing) { m_isUsingOverride = isUsing; }
    SpotlightModes ModeOverride() const { return m_modeOverride; }
    void SetModeOverride(SpotlightModes mode) { m_modeOverride = mode; }
    /// None unless the override is in use.
    const SpotlightPriority* GetSpotlightOverride() const;
    void DebugLogWeights() const;
    void DebugSpotlightOrderedList() const;

protected:
    void OnCreate() override;

private:
    int GetWeightForMode(const SpotlightPriority& priority) const;
    void AssignWeights();

    engine::Ref<SpotlightPrioritiesDefinition> m_definition;
    WeightedSpotlights m_weightedModes;
    bool m_isUsingOverride = false;
    SpotlightModes m_modeOverride = SpotlightModes::Event;
    SpotlightModes m_currentPriority = SpotlightModes::Event;
};
