#pragma once

#include "engine/events/Event.h"
#include "ui/UIPopup.h"

#include <string>

namespace engine
{
class Button;
class TextField;
} // namespace engine
class SmartText;

/// Asks for the name under which others see the player, and tells it the backend.
class NameEntryPopup : public UIPopup
{
    ENGINE_TYPE(NameEntryPopup, UIPopup)

public:
    static constexpr const char* OpenedBy = "LaunchPlayerNameEntryPopup";
    static void SetContents() { NameEntered = false; }
    static bool Answer() { return NameEntered; }

    /// Since it was last opened.
    static inline bool NameEntered = false;
    static inline engine::Event<> OnNameEntered;
    /// Also when the player leaves with the back button after a new name.
    static inline engine::Event<> OnNameEnterFailed;

    void OnPopupEnter() override;
    void OnBackButtonPressed() override;

    void OpenKeyboard();
    void OnEdit(std::string text);
    void OnEditFinished(std::string text);
    void Continue();

private:
    engine::Routine OpenKeyboardSoon();
    /// Another try helps unless the backend has refused the name itself.
    static void OnNameUpdated(const engine::Ref<NameEntryPopup>& popup, bool success, bool isRefused = false);
    engine::Routine ShowAnswer(bool success, bool isRefused);
    void ShowContinue(const std::string& caption) const;
    /// Of the two lines one is shown.
    void ShowInfo(const std::string& key) const;
    void ShowError(const std::string& key) const;

    engine::Ref<engine::TextField> m_nameField;
    engine::Ref<SmartText> m_infoText;
    engine::Ref<SmartText> m_errorText;
    engine::Ref<SmartText> m_continueText;
    engine::Ref<engine::Button> m_continueButton;
    bool m_isAsking = false;  // the backend
    bool m_isDone = false;    // the player, if the backend agrees
    bool m_isRefused = false; // the name that stands there
};
