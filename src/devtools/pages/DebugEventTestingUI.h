/*
 * Declares a list of events and the rows in it, which hold references to each other: the list
 * keeps its rows for searching and refreshing, and each row gets its list through Init. A row is
 * made from the prefab first and knows its event only once Init has run.
 */
#pragma once

#include "engine/controls/TextLabel.h"

#include <string>
#include <vector>

class DebugEventTestingUI;

/// One of the events below.
class DebugEventOptionUI : public engine::Component
{
    ENGINE_TYPE(DebugEventOptionUI, engine::Component)

public:
    void Init(DebugEventTestingUI& eventTestingUI, std::string eventFileName, bool isClearButton,
              std::string profileKeyToSet);

    // No event can take the place of the running one.
    void Refresh() {}
    void ButtonOnClick() {}

private:
    engine::Ref<engine::TextLabel> m_eventFileNameText;
    engine::Ref<DebugEventTestingUI> m_eventTestingUI;
    bool m_isClearButton = false;
    std::string m_eventFileName;
    std::string m_profileKeyToSet;
};

/// All events that the game knows by file, with a search.
class DebugEventTestingUI : public engine::Component
{
    ENGINE_TYPE(DebugEventTestingUI, engine::Component)

public:
    void AddOption(const std::string& eventName, bool isClearButton, const std::string& profileKeyToSet);
    void FilterList(const std::string& desireSearch);
    void RefreshButtons();

protected:
    void OnCreate() override;

private:
    // Applied once, when the list is built; changing the flags later does not alter the rows.
    bool IsWanted(std::string_view eventName) const;

    engine::Ref<DebugEventOptionUI> m_eventOptionPrefab;
    engine::Ref<engine::SceneObject> m_content;
    // Grows with each AddOption; searching never shortens it.
    std::vector<engine::Ref<DebugEventOptionUI>> m_eventOptions;
    std::string m_profileKeyToSet;
    bool m_vipOnly = false;
    bool m_sideStoryOnly = false;
};
