#pragma once

#include "ui/UIPopup.h"

#include <string>
#include <vector>

namespace engine
{
class Toggle;
}

/// One language of the list.
class LanguageToggle : public engine::Component
{
    ENGINE_TYPE(LanguageToggle, engine::Component)

public:
    const std::string& Language() const { return m_language; }
    engine::Toggle& Toggle() const;
    engine::SceneObject& CheckMark() const { return *m_checkMark; }

private:
    std::string m_language; // as Localisation calls it
    engine::Ref<engine::Toggle> m_toggle;
    engine::Ref<engine::SceneObject> m_checkMark;
};

/// Lists the game's languages. Picking one switches all texts, and closes the list.
class LanguageSelectPopup : public UIPopup
{
    ENGINE_TYPE(LanguageSelectPopup, UIPopup)

public:
    void OnPopupEnter() override;

    void PickLanguage(LanguageToggle* toggle);
    /// Between the names that players read and those of the code.
    void ToggleDebug();

protected:
    void OnCreate() override;

private:
    std::vector<engine::Ref<LanguageToggle>> m_languageToggles;
    bool m_opening = false;                       // what changes then is no pick
    std::vector<std::string> m_debugOriginalText; // by toggle
    bool m_debugOn = false;
};
