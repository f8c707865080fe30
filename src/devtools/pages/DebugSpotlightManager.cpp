/*
 * Shows how the hub's spotlight weighs its modes and steps through the spotlight templates.
 * DebugSpotlightManager finds the hub, fills its dropdowns and then writes one line for each mode
 * that has a label, listening to the dropdowns only while it is enabled. DebugSpotlightAutoCycle
 * works apart from it, with its own ids and index, and hands the next id to the hub each time its
 * delay has passed. Both cope with a hub that is not loaded by doing nothing until it can be
 * found.
 */
#include "devtools/pages/DebugSpotlightManager.h"

#include "devtools/menu/DebugTexts.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "screens/hub/HubSpotlightDefinitions.h"
#include "screens/hub/PlayerHubScreen.h"
#include "screens/hub/SpotlightManager.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

namespace
{

/// None before the menus are loaded, and during a run.
const UIScreen* Hub()
{
    const auto ui = GameContext::Exists() ? GameContext::Instance()->UIManager : nullptr;
    return ui ? ui->FindScreen(Constants::PlayerHubScreenName) : nullptr;
}

} // namespace

void DebugSpotlightManager::Describe(engine::TypeBuilder<DebugSpotlightManager>& type)
{
    using Self = DebugSpotlightManager;
    type.Field("m_spotlightOverrideDropdown", &Self::m_spotlightOverrideDropdown)
        .Field("m_spotlightIdOverrideDropdown", &Self::m_spotlightIdOverrideDropdown)
        .Field("m_DailyText", &Self::m_DailyText)
        .Field("m_StoryText", &Self::m_StoryText)
        .Field("m_SideStoryText", &Self::m_SideStoryText)
        .Field("m_EventText", &Self::m_EventText)
        .Field("m_priorityColour", &Self::m_priorityColour)
        .Field("m_spotlightAssetDefs", &Self::m_spotlightAssetDefs)
        .Method("CycleNextAsset", &Self::CycleNextAsset)
        .Method("CyclePreviousAsset", &Self::CyclePreviousAsset)
        .Method("RefreshSpotlight", &Self::RefreshSpotlight);
}

void DebugSpotlightManager::OnEnable()
{
    // Comes before the listeners are added, so filling the dropdowns here cannot call back into
    // this page.
    Initialise();
    if (m_spotlightOverrideDropdown)
        m_spotlightOverrideDropdown->OnValueChanged().AddListener(this,
                                                                  &DebugSpotlightManager::OnOverrideDropdownChange);
    if (m_spotlightIdOverrideDropdown)
        m_spotlightIdOverrideDropdown->OnValueChanged().AddListener(this,
                                                                    &DebugSpotlightManager::OnOverrideIdDropdownChange);
    PopulateSpotlightText();
}

void DebugSpotlightManager::OnDisable()
{
    // OnEnable adds the listeners anew each time, so without this every reopening would add one
    // more call per change. It clears the listeners of others on these dropdowns as well.
    for (const auto& dropdown : {m_spotlightOverrideDropdown, m_spotlightIdOverrideDropdown})
        if (dropdown)
            dropdown->OnValueChanged().RemoveAllListeners();
}

void DebugSpotlightManager::Initialise()
{
    // One missing part is enough to look both up again. The dropdowns need only the
    // SpotlightManager, so they are filled even when the PlayerHubScreen was not found.
    if (!m_spotlight || !m_playerHub)
        FindHub();
    if (m_spotlight)
        FillDropdowns();
}

void DebugSpotlightManager::FindHub()
{
    const UIScreen* hub = Hub();
    // Without a hub both references become null, including one that was still held.
    m_spotlight = hub ? hub->GetComponent<SpotlightManager>() : nullptr;
    m_playerHub = hub ? hub->GetComponent<PlayerHubScreen>() : nullptr;
    if (!m_spotlight)
        engine::Log::Error("ERROR: DebugSpotlightManager Could not obtain a reference to the SpotlightManager "
                           "component. All debug functions will NRE. Return to Hub first.");
    else if (!m_playerHub)
        engine::Log::Error("ERROR: DebugSpotlightManager could not obtain a reference to the PlayerHubScreen. Cannot "
                           "refresh the spotlight.");
}

void DebugSpotlightManager::FillDropdowns()
{
    if (m_spotlightOverrideDropdown)
    {
        // "None" comes first, so the priority at i is option i + 1.
        std::vector<std::string> modes = {"None"};
        for (const SpotlightManager::SpotlightPriority& priority : m_spotlight->Definition()->m_spotlightPriorities)
            modes.push_back(base::EnumToText(priority.SpotlightMode));
        m_spotlightOverrideDropdown->SetOptions(std::move(modes));
    }
    if (m_spotlightAssetDefs && m_spotlightIdOverrideDropdown)
    {
        m_idOverrideOptions = m_spotlightAssetDefs->GetAllDataIds();
        // Passed without a move, unlike the modes above, because CycleAsset still needs the list
        // for its count.
        m_spotlightIdOverrideDropdown->SetOptions(m_idOverrideOptions);
    }
}

// Picks the label for a mode; null means the page has no line for it, and PopulateSpotlightText
// passes over that mode.
engine::TextLabel* DebugSpotlightManager::LabelOf(SpotlightModes mode) const
{
    switch (mode)
    {
    case SpotlightModes::Story:
        return m_StoryText.get();
    case SpotlightModes::Daily:
        return m_DailyText.get();
    case SpotlightModes::Event:
        return m_EventText.get();
    case SpotlightModes::SideStories:
        return m_SideStoryText.get();
    default:
        return nullptr;
    }
}

void DebugSpotlightManager::PopulateSpotlightText()
{
    if (!m_spotlight || !m_DailyText)
        return;
    // Called for its effect, not its result: the weights read below are those of this call.
    m_spotlight->GetPriorityMode(); // weighs them
    const engine::Colour white(1.0f, 1.0f, 1.0f);
    const SpotlightManager::WeightedSpotlights& modes = m_spotlight->WeightedModes();
    for (const auto& weighted : modes)
    {
        const SpotlightManager::SpotlightPriority& priority = weighted.SpotlightModePriority;
        engine::TextLabel* label = LabelOf(priority.SpotlightMode);
        if (!label)
            continue;
        label->SetText(StringUtils::Format("[{0}] \t\t\t Base Weight: {1} \t\t State: {2} \t\t Total: {3}",
                                           base::EnumToText(priority.SpotlightMode), priority.BasePriority,
                                           base::EnumToText(SpotlightManager::GetStateForMode(priority.SpotlightMode)),
                                           weighted.SpotlightWeight));
        // The first entry is the leading one and gets the priority colour. It is recognised by its
        // address, so the loop has to go by reference; a copy would never match. The others are
        // set back to white because one of them may have led last time.
        label->SetColour(&weighted == &modes.front() ? m_priorityColour : white);
    }
}

void DebugSpotlightManager::OnOverrideIdDropdownChange(int change)
{
    // Remembers a choice made by hand, so that the next step goes on from there.
    m_idOverrideIndex = change;
}

void DebugSpotlightManager::CycleAsset(int step)
{
    const int count = static_cast<int>(m_idOverrideOptions.size());
    if (count == 0 || !m_spotlightIdOverrideDropdown)
        return;
    // Adding count keeps the left side of % from going negative, since C++ would then give a
    // negative remainder. With 5 ids, stepping back from 0 gives (0 - 1 + 5) % 5 = 4, and stepping
    // on from 4 gives (4 + 1 + 5) % 5 = 0.
    m_idOverrideIndex = (m_idOverrideIndex + step + count) % count;
    m_spotlightIdOverrideDropdown->SetValue(m_idOverrideIndex);
}

void DebugSpotlightAutoCycle::Describe(engine::TypeBuilder<DebugSpotlightAutoCycle>& type)
{
    type.Field("m_assetIDs", &DebugSpotlightAutoCycle::m_assetIDs)
        .Field("m_cycleDelay", &DebugSpotlightAutoCycle::m_cycleDelay)
        .Field("m_label", &DebugSpotlightAutoCycle::m_label)
        .Field("m_spotlightAssetDefs", &DebugSpotlightAutoCycle::m_spotlightAssetDefs)
        .Field("m_playerHub", &DebugSpotlightAutoCycle::m_playerHub)
        .Method("ToggleAutoCycle", &DebugSpotlightAutoCycle::ToggleAutoCycle)
        .Method("CycleNextAsset", &DebugSpotlightAutoCycle::CycleNextAsset);
}

void DebugSpotlightAutoCycle::OnCreate()
{
    // Ids that were set on the component win; the full list only fills in when there are none.
    if (m_assetIDs.empty() && m_spotlightAssetDefs)
        m_assetIDs = m_spotlightAssetDefs->GetAllDataIds();
}

void DebugSpotlightAutoCycle::OnUpdate()
{
    if (!m_autoCycle)
        return;
    m_cycleTimer += engine::Time::Delta();
    if (m_cycleTimer < m_cycleDelay)
        return;
    // Starts again from zero and drops the overshoot, so a long frame leads to one step and not to
    // several.
    m_cycleTimer = 0.0f;
    CycleNextAsset();
}

void DebugSpotlightAutoCycle::ToggleAutoCycle()
{
    // Timer and index are kept while the cycle is off. Stopped after 2 of 5 seconds, it shows the
    // next template 3 seconds after being switched on again.
    m_autoCycle = !m_autoCycle;
    if (!m_autoCycle)
        DebugTexts::Show(m_label, "");
}

void DebugSpotlightAutoCycle::CycleNextAsset()
{
    if (const UIScreen* hub = m_playerHub ? nullptr : Hub()) // it comes and goes with the menus
        m_playerHub = hub->GetComponent<PlayerHubScreen>();
    // Leaves before the index moves, so no template is skipped while the hub is away.
    if (!m_playerHub || m_assetIDs.empty())
        return;
    // Moves on before showing, so the first call shows index 1 and index 0 comes after the last
    // one. A single id gives (0 + 1) % 1 = 0 and is shown again.
    m_assetIndex = (m_assetIndex + 1) % static_cast<int>(m_assetIDs.size());
    const std::string& id = m_assetIDs[static_cast<size_t>(m_assetIndex)];
    DebugTexts::Show(m_label, id);
    m_playerHub->RefreshSpotlight(id);
}
