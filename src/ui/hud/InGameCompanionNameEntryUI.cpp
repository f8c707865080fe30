/*
 * Takes the companion's name from a text field and hands it on through OnCompanionNameSet.
 * OnCreate hides the continue button, OnStart prefills and focuses the field, and OnTextChanged
 * shows the button while there is text.
 */
#include "ui/hud/InGameCompanionNameEntryUI.h"

#include "engine/animation/Animator.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/TextField.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"
#include "text/Localisation.h"
#include "utils/Constants.h"

void InGameCompanionNameEntryUI::Describe(engine::TypeBuilder<InGameCompanionNameEntryUI>& type)
{
    type.Field("m_continueButton", &InGameCompanionNameEntryUI::m_continueButton)
        .Field("m_inputField", &InGameCompanionNameEntryUI::m_inputField)
        .Field("m_animator", &InGameCompanionNameEntryUI::m_animator)
        .Field("m_suggestion", &InGameCompanionNameEntryUI::m_suggestion)
        .Method("OnTextChanged", &InGameCompanionNameEntryUI::OnTextChanged)
        .Method("ContinueOnClick", &InGameCompanionNameEntryUI::ContinueOnClick);
}

void InGameCompanionNameEntryUI::OnCreate()
{
    // Hidden here rather than in OnStart, so that it cannot undo what a text change there brings
    // about.
    m_continueButton->SetActive(false);
    m_inputField->SetCharacterLimit(Constants::CompanionNameCharacterLimit);
}

void InGameCompanionNameEntryUI::OnStart()
{
    if (!m_suggestion.empty())
        m_inputField->SetText(Localisation::Translate(m_suggestion));
    if (engine::EventSystem* events = engine::EventSystem::Current())
        events->Select(m_inputField->GetObject());
    m_inputField->Activate();
    Audio::PlaySoundEvent(Audio::DogCutSceneNameEntryPopup);
}

void InGameCompanionNameEntryUI::OnTextChanged(std::string text)
{
    m_continueButton->SetActive(!text.empty());
}

void InGameCompanionNameEntryUI::ContinueOnClick()
{
    m_animator->SetTrigger("PopupOutro");
    // Carries the text as it stands at the click; the outro has been triggered by then, but is not
    // waited for.
    OnCompanionNameSet.Raise(m_inputField->GetText());
}
