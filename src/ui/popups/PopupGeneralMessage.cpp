/*
 * Fills a popup that has three forms and picks one each time it is entered: a question with two
 * buttons, the notice that the online service is down, or a plain message. The contents lie in
 * static members, so callers set them first and trigger the popup afterwards, without an instance
 * at hand. A stored question goes before the offline flag, and the flag before the message. Each
 * form applies its own tag of the state rules and then writes its labels. An answer takes the
 * question out before the popup closes, so that it cannot turn up again at the next entry.
 */
#include "ui/popups/PopupGeneralMessage.h"

#include "engine/animation/Animator.h"
#include "engine/controls/Selectable.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "ui/widgets/states/UIStateRules.h"
#include "utils/apps/OtherApps.h"

#include <algorithm>
#include <utility>

namespace
{

// The looks of the popup
constexpr const char* DefaultState = "Default";
constexpr const char* OfflineGoToFacebookState = "OfflineGoToFacebook";
// Also the look for players of other languages when there is no Facebook page to lead to.
constexpr const char* OfflineGoToWeChatState = "OfflineGoToWeChat";
constexpr const char* GoBackOrConfirmState = "GoBackOrConfirm";

// Text keys
constexpr const char* OfflineGoToFacebookTitle = "CORE_DESN_ORBALT_DOWN_TITLE";
constexpr const char* OfflineGoToFacebookContent = "CORE_DESN_ORBALT_DOWN_WORLD";
constexpr const char* OfflineGoToWeChatContent = "CORE_DESN_ORBALT_DOWN_CHINA";
constexpr const char* OfflineGoToFacebookButton = "FACEBOOK_BUTTON";
constexpr const char* OfflineGoBackButton = "SAVE_CONFLICT_BACK";

/// Words in the player's language already.
void SetWords(const engine::Ref<engine::Graphic>& label, const std::string& words)
{
    // A label with a LocaliseText gets the words as its value. One without it, and a null label,
    // go the other way through SetText.
    if (LocaliseText* localise = label ? label->GetComponent<LocaliseText>() : nullptr)
        localise->SetValue(words);
    else
        LocaliseTextExtensions::SetText(label, words);
}

} // namespace

// The names are strings of their own: renaming a member in C++ does not rename what is registered
// here.
void PopupGeneralMessage::Describe(engine::TypeBuilder<PopupGeneralMessage>& type)
{
    type.Field("m_showWeChatLanguages", &PopupGeneralMessage::m_showWeChatLanguages)
        .Field("m_uiStateRules", &PopupGeneralMessage::m_uiStateRules)
        .Field("m_titleText", &PopupGeneralMessage::m_titleText)
        .Field("m_messageText", &PopupGeneralMessage::m_messageText)
        .Field("m_CTAButtonText", &PopupGeneralMessage::m_CTAButtonText)
        .Field("m_socialButtonText", &PopupGeneralMessage::m_socialButtonText)
        .Field("m_normalButtonText", &PopupGeneralMessage::m_normalButtonText)
        .Field("m_animator", &PopupGeneralMessage::m_animator)
        .Field("m_GoBackButton", &PopupGeneralMessage::m_GoBackButton)
        .Field("m_ConfirmButton", &PopupGeneralMessage::m_ConfirmButton)
        .Method("DoneOnClick", &PopupGeneralMessage::DoneOnClick)
        .Method("OnConfirmClick", &PopupGeneralMessage::OnConfirmClick)
        .Method("LaunchFacebookLink", &PopupGeneralMessage::LaunchFacebookLink);
}

void PopupGeneralMessage::SetMessage(const std::string& message, bool alreadyTranslated, const std::string& buttonText,
                                     std::span<const base::FormatArgument> parameters)
{
    // The key is translated now, in the language of this moment, not when the popup opens. The
    // parameters count only for a key; a text that is translated already is taken as it is.
    s_messageString = alreadyTranslated ? message : Localisation::TranslateWithParameter(message, parameters);
    // Before the first plain message was shown the usual text is not known yet, so this may stay
    // empty. ShowMessage then fills it in from the label.
    s_buttonString = buttonText.empty() ? s_defaultButtonText : buttonText;
    // Both of these would win over the message in OnPopupEnter, so they have to go.
    s_question.reset();
    s_displayOfflineGoToFacebookMessage = false;
}

void PopupGeneralMessage::LaunchAsUserConfirmationMessage(const std::string& titleMessage,
                                                          const std::string& bodyMessage,
                                                          const std::string& backButtonText,
                                                          const std::string& confirmButtonText,
                                                          std::function<void()> onConfirm)
{
    // Checked before anything is stored: a question left behind without its popup would take the
    // place of the next message.
    const auto game = GameContext::Instance();
    if (!game || !game->UIManager)
    {
        engine::Log::Error("ERROR: GameContext cannot provide a reference to the UIManager - cannot launch popup");
        return;
    }
    // Stored before the trigger, because OnPopupEnter reads it. A question that still waits is
    // replaced, and its action never runs.
    s_question = {titleMessage, bodyMessage, backButtonText, confirmButtonText, std::move(onConfirm)};
    game->UIManager->Trigger(OpenedBy);
}

void PopupGeneralMessage::OnPopupEnter()
{
    // The question stays stored while it is shown, since the confirm button needs its action. The
    // offline flag is cleared as it is read, so one request gives one notice.
    if (s_question)
        ShowQuestion();
    else if (std::exchange(s_displayOfflineGoToFacebookMessage, false))
        ShowOfflineNotice();
    else
        ShowMessage();
}

void PopupGeneralMessage::ShowQuestion()
{
    m_uiStateRules->ApplyRulesWithTag(GoBackOrConfirmState);
    SetWords(m_titleText, s_question->titleMessage);
    // Set both ways: an empty title hides its label, and the next question that has a title brings
    // it back. The body does the same below.
    m_titleText->GetObject()->SetActive(!s_question->titleMessage.empty());
    SetWords(m_messageText, s_question->bodyMessage);
    m_messageText->GetObject()->SetActive(!s_question->bodyMessage.empty());
    // Mind the names: the back text goes to the CTA label and the confirm text to the normal one.
    SetWords(m_CTAButtonText, s_question->backButtonText);
    SetWords(m_normalButtonText, s_question->confirmButtonText);
    LetDo(*m_GoBackButton, &PopupGeneralMessage::OnBackButtonPressed);
    LetDo(*m_ConfirmButton, &PopupGeneralMessage::OnConfirmClick);
}

/// In place of all that it did: closing twice would also close what lies below. Without a question both only close.
void PopupGeneralMessage::LetDo(engine::Button& button, void (PopupGeneralMessage::*method)())
{
    // Stored handlers and added listeners are cleared separately. If either kind stayed, one press
    // could close twice, and each further question would add one more listener.
    button.OnClick().SetStored({});
    button.OnClick().RemoveAllListeners();
    button.OnClick().AddListener(this, method);
}

void PopupGeneralMessage::ShowOfflineNotice()
{
    // With the default list, "chinese_simplified" gives the WeChat look and text even if a
    // Facebook page exists. "english" gives the Facebook look if there is a page, and otherwise
    // the WeChat one as well.
    const bool isWeChat = std::ranges::find(m_showWeChatLanguages, Localisation::Instance()->CurrentLanguage()) !=
                          m_showWeChatLanguages.end();
    const bool leadsToPage = !isWeChat && Utils::HasFacebookPage();
    m_uiStateRules->ApplyRulesWithTag(leadsToPage ? OfflineGoToFacebookState : OfflineGoToWeChatState);
    SetWords(m_titleText, Localisation::Translate(OfflineGoToFacebookTitle));
    LocaliseTextExtensions::SetText(m_normalButtonText, OfflineGoBackButton);
    SetWords(m_messageText,
             Localisation::Translate(leadsToPage ? OfflineGoToFacebookContent : OfflineGoToWeChatContent));
    if (leadsToPage)
        LocaliseTextExtensions::SetText(m_socialButtonText, OfflineGoToFacebookButton);
}

void PopupGeneralMessage::ShowMessage()
{
    m_uiStateRules->ApplyRulesWithTag(DefaultState);
    // Has to be read before the label is overwritten below, and only once: later the label may
    // hold the text of some other message, which would then pass for the usual one.
    if (s_defaultButtonText.empty())
        s_defaultButtonText = LocaliseTextExtensions::GetText(m_CTAButtonText);
    // The case of a message set before the first showing: SetMessage had no usual text to give, so
    // its empty string is replaced here.
    if (s_buttonString.empty())
        s_buttonString = s_defaultButtonText;
    LocaliseTextExtensions::SetText(m_messageText, s_messageString);
    LocaliseTextExtensions::SetText(m_CTAButtonText, s_buttonString);
}

// Leaving without an answer drops the question together with its action. If the popup counts as
// open again, as when an action has asked the next question, that one must survive the exit of the
// last.
void PopupGeneralMessage::OnPopupExit()
{
    const auto ui = GameContext::Instance()->UIManager;
    if (!ui->IsOpen(*this)) // else the question is the next one
        s_question.reset();
}

void PopupGeneralMessage::OnBackButtonPressed()
{
    // Dropped without running its action. This cannot be left to OnPopupExit, which keeps the
    // question while the popup counts as open.
    s_question.reset();
    DoneOnClick();
}

void PopupGeneralMessage::DoneOnClick()
{
    // The animator is optional, and closing does not wait here for the outro.
    if (m_animator)
        m_animator->SetTrigger("PopupOutro");
    ClosePopup();
}

void PopupGeneralMessage::OnConfirmClick()
{
    // Taken out first: the action may ask the next question.
    const auto question = std::exchange(s_question, {});
    // A plain message has no question and a question may have no action; both go straight on to
    // closing.
    if (question && question->onConfirm)
        question->onConfirm();
    DoneOnClick();
}

// Leaves the popup open: only the page is opened.
void PopupGeneralMessage::LaunchFacebookLink()
{
    Utils::OpenFacebookPage();
}
