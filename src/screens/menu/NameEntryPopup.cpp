#include "screens/menu/NameEntryPopup.h"

#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextField.h"
#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/shield/InputShield.h"

void NameEntryPopup::Describe(engine::TypeBuilder<NameEntryPopup>& type)
{
    type.Field("m_nameField", &NameEntryPopup::m_nameField)
        .Field("m_infoText", &NameEntryPopup::m_infoText)
        .Field("m_errorText", &NameEntryPopup::m_errorText)
        .Field("m_continueText", &NameEntryPopup::m_continueText)
        .Field("m_continueButton", &NameEntryPopup::m_continueButton)
        .Method("OnEdit", &NameEntryPopup::OnEdit)
        .Method("OnEditFinished", &NameEntryPopup::OnEditFinished)
        .Method("Continue", &NameEntryPopup::Continue);
}

void NameEntryPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    NameEntered = m_isAsking = m_isDone = m_isRefused = false;
    m_nameField->SetInteractable(false);
    m_continueButton->GetObject()->SetActive(false);
    Utils::EnableInputShield(false, false);
    StartRoutine(OpenKeyboardSoon());
    ShowInfo("NAME_ENTRY_INFO");
}

engine::Routine NameEntryPopup::OpenKeyboardSoon()
{
    co_await engine::Seconds(1.0f);
    OpenKeyboard();
}

void NameEntryPopup::OpenKeyboard()
{
    m_nameField->SetInteractable(true);
    if (engine::EventSystem* events = engine::EventSystem::Current())
        events->Select(m_nameField->GetObject());
    m_nameField->Activate();
}

void NameEntryPopup::ShowInfo(const std::string& key) const
{
    m_errorText->GetObject()->SetActive(false);
    m_infoText->GetObject()->SetActive(true);
    LocaliseTextExtensions::SetText(m_infoText, key);
}

void NameEntryPopup::ShowError(const std::string& key) const
{
    m_infoText->GetObject()->SetActive(false);
    m_errorText->GetObject()->SetActive(true);
    LocaliseTextExtensions::SetText(m_errorText, key);
}

void NameEntryPopup::ShowContinue(const std::string& caption) const
{
    m_continueButton->GetObject()->SetActive(true);
    LocaliseTextExtensions::SetText(m_continueText, caption);
}

void NameEntryPopup::OnEdit(std::string text)
{
    m_isDone = m_isRefused = false;
    ShowInfo("NAME_ENTRY_INFO"); // what was said of the last name need not hold for this one
    if (text.empty())
        m_continueButton->GetObject()->SetActive(false);
    else
        ShowContinue("GENERAL_DONE");
}

void NameEntryPopup::OnEditFinished(std::string text)
{
    if (m_isRefused) // nothing was mended, and "Back" may be what ended the writing
        return;
    if (text.empty())
    {
        ShowContinue("GENERAL_CANCEL");
        return ShowError("NAME_NOT_BLANK");
    }
    ShowInfo("CONNECTING_OBX");
    m_isAsking = true;
    using Brenzo::Orbalt::Services::UserService;
    const engine::Ref<NameEntryPopup> self(this);
    auto* users = GameContext::Instance()->OnlineServiceManager->GetService<UserService>();
    if (!users)
        return OnNameUpdated(self, false);
    users->ChangeCurrentUserAlias(text, [self](const UserService::UserOpCompleted& result) {
        using Brenzo::Orbalt::Error;
        const bool isRefused = result.RequestStatus && result.RequestStatus->OrbaltError == Error::InvalidArgsTypes;
        OnNameUpdated(self, result.Success, isRefused);
    });
}

/// The popup may be gone by now.
void NameEntryPopup::OnNameUpdated(const engine::Ref<NameEntryPopup>& popup, bool success, bool isRefused)
{
    if (success)
    {
        PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
        profile.SetValue(ProfileKeys::UserNameDefined, true);
        profile.Flush();
        CloudSaveManager::Save();
        NameEntered = true;
    }
    if (popup)
        popup->StartRoutine(popup->ShowAnswer(success, isRefused));
}

/// A press on "Done" ends the writing first; what it meant is known when it is let go.
engine::Routine NameEntryPopup::ShowAnswer(bool success, bool isRefused)
{
    while (engine::Input::MouseButton(0))
        co_await engine::NextFrame();
    m_isAsking = false;
    if (success && m_isDone)
        co_return Continue();
    if (m_nameField->IsEditing())
        co_return OnEdit(m_nameField->GetText()); // the answer was to the name before
    m_isRefused = isRefused;
    ShowContinue(success ? "GENERAL_DONE" : "BACK_BUTTON");
    if (success)
        ShowInfo("NAME_ENTRY_UPDATED");
    else
        ShowError(isRefused ? "NAME_REFUSED" : "OBX_ERROR_TRY_AGAIN");
    // For who writes, mends and accepts with the same hands.
    if (engine::EventSystem* events = engine::EventSystem::Current())
        events->Select(success ? m_continueButton->GetObject() : m_nameField->GetObject());
}

void NameEntryPopup::Continue()
{
    m_isDone = m_isAsking;
    if (m_isAsking)
        return;
    (NameEntered ? OnNameEntered : OnNameEnterFailed).Raise();
    ClosePopup();
}

void NameEntryPopup::OnBackButtonPressed()
{
    UIPopup::OnBackButtonPressed();
    m_nameField->EndUnfinished();
    m_nameField->SetInteractable(false);
    m_isDone = false; // an answer that comes while this closes would close the popup below as well
    OnNameEnterFailed.Raise();
    ClosePopup();
}
