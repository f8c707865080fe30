#pragma once

#include "engine/controls/DropDown.h"
#include "ui/tabbar/SpotlightModes.h"

#include <vector>

class HubSpotlightDefinitions;
class PlayerHubScreen;
class SpotlightManager;

/// Why the hub's spotlight shows what it shows, and what else it could.
class DebugSpotlightManager : public engine::Component
{
    ENGINE_TYPE(DebugSpotlightManager, engine::Component)

public:
    void Initialise();
    void PopulateSpotlightText();
    void OnOverrideIdDropdownChange(int change);
    // Through the templates; without any nothing happens.
    void CycleNextAsset() { CycleAsset(1); }
    void CyclePreviousAsset() { CycleAsset(-1); }

    // Nothing stands behind these.
    void OnOverrideDropdownChange(int /*change*/) {}
    void RefreshSpotlight(const std::string& /*overrideId*/) {}

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void FindHub();
    void FillDropdowns();
    void CycleAsset(int step);
    engine::TextLabel* LabelOf(SpotlightModes mode) const;

    engine::Ref<SpotlightManager> m_spotlight;
    engine::Ref<PlayerHubScreen> m_playerHub;
    engine::Ref<engine::DropDown> m_spotlightOverrideDropdown;
    engine::Ref<engine::DropDown> m_spotlightIdOverrideDropdown;
    engine::Ref<engine::TextLabel> m_DailyText;
    engine::Ref<engine::TextLabel> m_StoryText;
    engine::Ref<engine::TextLabel> m_SideStoryText;
    engine::Ref<engine::TextLabel> m_EventText;
    engine::Colour m_priorityColour{0.0f, 1.0f, 1.0f, 1.0f}; // of the mode that leads
    engine::Ref<HubSpotlightDefinitions> m_spotlightAssetDefs;
    std::vector<std::string> m_idOverrideOptions;
    int m_idOverrideIndex = 0;
};

/// Lets the hub's spotlight show one template after the other.
class DebugSpotlightAutoCycle : public engine::Component
{
    ENGINE_TYPE(DebugSpotlightAutoCycle, engine::Component)

public:
    void ToggleAutoCycle();
    void CycleNextAsset();

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    bool m_autoCycle = false;
    int m_assetIndex = 0;
    std::vector<std::string> m_assetIDs; // all, the empty one first
    float m_cycleDelay = 5.0f;           // seconds
    engine::Ref<engine::TextLabel> m_label;
    engine::Ref<HubSpotlightDefinitions> m_spotlightAssetDefs;
    engine::Ref<PlayerHubScreen> m_playerHub;
    float m_cycleTimer = 0.0f;
};
