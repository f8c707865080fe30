/*
 * Builds a list of the event files for developers and narrows it by search. OnCreate loads the
 * text assets, drops those that the flags exclude, and has AddOption make one row for each that is
 * left, after a first row for no override. The upper-case object name that AddOption gives a row
 * is what FilterList later searches, so the two have to agree on the case.
 */
#include "devtools/pages/DebugEventTestingUI.h"

#include "base/Text.h"
#include "devtools/menu/DebugTexts.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

void DebugEventOptionUI::Describe(engine::TypeBuilder<DebugEventOptionUI>& type)
{
    type.Field("m_eventFileNameText", &DebugEventOptionUI::m_eventFileNameText)
        .Method("ButtonOnClick", &DebugEventOptionUI::ButtonOnClick);
}

void DebugEventOptionUI::Init(DebugEventTestingUI& eventTestingUI, std::string eventFileName, bool isClearButton,
                              std::string profileKeyToSet)
{
    m_eventTestingUI = &eventTestingUI;
    m_isClearButton = isClearButton;
    m_eventFileName = std::move(eventFileName);
    m_profileKeyToSet = std::move(profileKeyToSet);
    // Reads the member, because the parameter has been moved from by now.
    DebugTexts::Show(m_eventFileNameText, m_eventFileName);
}

void DebugEventTestingUI::Describe(engine::TypeBuilder<DebugEventTestingUI>& type)
{
    type.Field("m_eventOptionPrefab", &DebugEventTestingUI::m_eventOptionPrefab)
        .Field("m_content", &DebugEventTestingUI::m_content)
        .Field("m_profileKeyToSet", &DebugEventTestingUI::m_profileKeyToSet)
        .Field("m_vipOnly", &DebugEventTestingUI::m_vipOnly)
        .Field("m_sideStoryOnly", &DebugEventTestingUI::m_sideStoryOnly)
        .Method("FilterList", &DebugEventTestingUI::FilterList)
        .Method("RefreshButtons", &DebugEventTestingUI::RefreshButtons);
}

void DebugEventTestingUI::OnCreate()
{
    // Added first and without asking IsWanted, so this row is there whatever the flags say.
    AddOption("No Override", true, m_profileKeyToSet);
    for (const engine::TextAsset* event : engine::Resources::LoadAll<engine::TextAsset>("EventDefinitions"))
        if (IsWanted(event->Name()))
            AddOption(event->Name(), false, m_profileKeyToSet);
}

bool DebugEventTestingUI::IsWanted(std::string_view eventName) const
{
    // If both flags are set, m_vipOnly wins. The marks are in lower case, so the name is lowered
    // before the search: with m_vipOnly, "Summer_VIP" becomes "summer_vip" and is kept.
    const std::string_view mark = m_vipOnly ? "vip" : m_sideStoryOnly ? "sidestory" : "";
    return base::ToLowerAscii(eventName).find(mark) != std::string::npos;
}

void DebugEventTestingUI::AddOption(const std::string& eventName, bool isClearButton,
                                    const std::string& profileKeyToSet)
{
    DebugEventOptionUI* option = engine::Instantiate(*m_eventOptionPrefab, m_content.get());
    // Only the object's name is in upper case; the label that Init fills keeps the spelling of the
    // file.
    option->GetObject()->SetName(base::ToUpperAscii(eventName));
    option->Init(*this, eventName, isClearButton, profileKeyToSet);
    m_eventOptions.emplace_back(option);
}

void DebugEventTestingUI::FilterList(const std::string& desireSearch)
{
    // Rows are hidden, not removed, so a shorter search brings them back. Searching "over" becomes
    // "OVER" and keeps the row "NO OVERRIDE", while "vip" hides it; an empty search shows every
    // row.
    const std::string wanted = base::ToUpperAscii(desireSearch);
    for (const auto& option : m_eventOptions)
        option->GetObject()->SetActive(option->GetObject()->Name().find(wanted) != std::string::npos);
}

void DebugEventTestingUI::RefreshButtons()
{
    for (const auto& option : m_eventOptions)
        option->Refresh();
}
