#pragma once

#include "base/Format.h"
#include "ui/UIPopup.h"

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine
{
class Button;
class Graphic;
} // namespace engine
class UIStateRules;

/// Tells the player something, or asks whether to go on:
///
///     Utils::LaunchGeneralMessagePopup("NO_CONNECTION");
class PopupGeneralMessage : public UIPopup
{
    ENGINE_TYPE(PopupGeneralMessage, UIPopup)

public:
    static constexpr const char* OpenedBy = "LaunchPopupGeneralMessage";
    /// For the next launch. The message is a text key, which the parameters fill in, or a text already. Without one of
    /// its own the button has its usual text. Whatever else waits is dropped.
    static void SetMessage(const std::string& message, bool alreadyTranslated, const std::string& buttonText,
                           std::span<const base::FormatArgument> parameters);
    static constexpr auto SetContents = &SetMessage;
    /// The next launch says that the online service is down, and where the news are.
    static void SetOfflineGoToFacebookMessage() { s_displayOfflineGoToFacebookMessage = true; }
    /// Opens it with two buttons. The action runs if the player confirms.
    static void LaunchAsUserConfirmationMessage(const std::string& titleMessage, const std::string& bodyMessage,
                                                const std::string& backButtonText, const std::string& confirmButtonText,
                                                std::function<void()> onConfirm);

    void OnPopupEnter() override;
    void OnPopupExit() override;
    void OnBackButtonPressed() override;

    void DoneOnClick();
    void OnConfirmClick();
    void LaunchFacebookLink();

private:
    /// Waits for the player's answer.
    struct Question
    {
        std::string titleMessage;
        std::string bodyMessage;
        std::string backButtonText;
        std::string confirmButtonText;
        std::function<void()> onConfirm;
    };

    void ShowQuestion();
    void LetDo(engine::Button& button, void (PopupGeneralMessage::*method)());
    void ShowOfflineNotice();
    void ShowMessage();

    std::vector<std::string> m_showWeChatLanguages{"chinese_simplified", "chinese_traditional"};
    engine::Ref<UIStateRules> m_uiStateRules;
    engine::Ref<engine::Graphic> m_titleText;
    engine::Ref<engine::Graphic> m_messageText;
    engine::Ref<engine::Graphic> m_CTAButtonText;
    engine::Ref<engine::Graphic> m_socialButtonText;
    engine::Ref<engine::Graphic> m_normalButtonText;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Button> m_GoBackButton;
    engine::Ref<engine::Button> m_ConfirmButton;

    static inline std::string s_defaultButtonText; // that of the scene, once it was shown
    static inline std::string s_messageString;
    static inline std::string s_buttonString;
    static inline bool s_displayOfflineGoToFacebookMessage = false;
    static inline std::optional<Question> s_question;
};
