/*
 * Runs the popups that reveal, name and share a companion. The reveal takes its companion from the
 * shared unlock fields, and when its clip ends or the player presses back, it closes and opens the
 * name entry. That one saves a confirmed name and raises OnGone on its way out, which
 * CompanionNameHelper waits for. The name and share popups find their companion's index in the
 * profile, so it has to be written there before they enter.
 */
#include "screens/armory/companions/CompanionPopups.h"

#include "companions/CompanionQueries.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "core/text/StringUtils.h"
#include "engine/controls/TextField.h"
#include "engine/maths/Random.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/models/ArmoryModelView.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/UICamera.h"
#include "ui/UIManager.h"
#include "ui/popups/OpenPopup.h"
#include "utils/Constants.h"

#include <string>

using LocaliseTextExtensions::SetText;

namespace
{
// The share text's key is built from a number counted from 1, so raising this needs a further text
// for each new number.
constexpr int ShareTexts = 2;
} // namespace

void CompanionRevealPopup::Describe(engine::TypeBuilder<CompanionRevealPopup>& type)
{
    type.Method("OnSequenceFinished", &CompanionRevealPopup::OnSequenceFinished)
        .Field("m_stand", &CompanionRevealPopup::m_stand)
        .Field("m_modelCamera", &CompanionRevealPopup::m_modelCamera)
        .Field("m_breedText", &CompanionRevealPopup::m_breedText);
}

void CompanionRevealPopup::OnPopupEnter()
{
    // These layers stay hidden until OnPopupExit resets the camera.
    for (const char* layer : {"UI", "Popups", "Gib", "3DUI"})
        GameContext::Instance()->UIManager->UICameraComponent()->HideLayer(layer);
    // Cleared at each entry, since a true left from an earlier showing would keep OnPopupExit from
    // raising OnGone.
    m_leadsToName = false;
    SetCompanion(CompanionUnlockID);
    SetText(m_breedText, Utils::GetCompanionBreedName(CompanionUnlockIndexID, false));
    Audio::PlaySoundEvent(Audio::CompanionRevealAtmos);
}

void CompanionRevealPopup::SetCompanion(const std::string& id)
{
    // Whatever was revealed before goes first, so the stand holds one companion at a time.
    engine::Destroy(m_revealed.get());
    const auto* model = id.empty() ? nullptr
                                   : AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>(
                                         "menu_companions:Companions/UI/Reveal/" + id);
    m_revealed = model ? engine::Instantiate(*model, m_stand.get()) : nullptr;
    // The copy takes the stand's layer throughout, whatever layers its asset was saved with.
    if (m_revealed)
        m_revealed->SetLayerOfAll(m_stand->Layer());
    m_modelCamera->SetEnabled(model != nullptr);
}

void CompanionRevealPopup::OnSequenceFinished()
{
    // Both the clip and the back button lead here. Once the popup is no longer on top, the later
    // of the two does nothing, so the name isn't asked for twice.
    if (!ArmoryParts::IsOnTop(*this))
        return;
    // Set before closing, because OnPopupExit reads it to tell this way out from a forced one.
    m_leadsToName = true;
    ClosePopup();
    Popups::Open<CompanionNameEntryPopup>(CompanionUnlockIndexID);
}

void CompanionRevealPopup::OnPopupExit()
{
    GameContext::Instance()->UIManager->UICameraComponent()->ResetCameraLayers();
    engine::Destroy(m_revealed.get());
    CompanionRevealPopupClosed.Raise();
    // The name popup won't open in this case, so its event is raised here in its place; otherwise
    // CompanionNameHelper would go on waiting for a name.
    if (!m_leadsToName) // all popups were closed at once
        CompanionNameEntryPopup::OnGone.Raise();
}

void CompanionRevealPopupAnimationEvents::Describe(engine::TypeBuilder<CompanionRevealPopupAnimationEvents>& type)
{
    type.Method("OnSequenceFinished", &CompanionRevealPopupAnimationEvents::OnSequenceFinished)
        .Method("TriggerAudio", &CompanionRevealPopupAnimationEvents::TriggerAudio);
}

void CompanionRevealPopupAnimationEvents::OnSequenceFinished()
{
    // The clip plays on the revealed model, which hangs below the popup's stand, so the popup is
    // looked for upwards.
    if (auto* popup = GetComponentInParents<CompanionRevealPopup>())
        popup->OnSequenceFinished();
}

void CompanionRevealPopupAnimationEvents::TriggerAudio(AudioEffect effect)
{
    switch (effect)
    {
    case AudioEffect::Chat:
        // The chat differs by companion, hence the index; the other two sounds are the same for
        // whoever is revealed.
        return Audio::PlaySoundEvent(Utils::GetCompanionMenuAudioEventString(
            CompanionRevealPopup::CompanionUnlockIndexID, Audio::CompanionRevealChat));
    case AudioEffect::CameraShot:
        return Audio::PlaySoundEvent(Audio::CompanionRevealCameraShot);
    case AudioEffect::TitleSlam:
        return Audio::PlaySoundEvent(Audio::EventStageResultsTitleSlam);
    }
}

void CompanionNameEntryPopup::Describe(engine::TypeBuilder<CompanionNameEntryPopup>& type)
{
    type.Field("m_companionImage", &CompanionNameEntryPopup::m_companionImage);
}

void CompanionNameEntryPopup::SetContents(int companionIndex)
{
    // The index goes through the profile because this is static and has no popup to keep it in.
    // OnPopupEnter and KeepName read it back from there.
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::UIRenamingCompanionID, companionIndex);
    DefaultText = Utils::GetCompanionName(companionIndex);
}

void CompanionNameEntryPopup::OnPopupEnter()
{
    m_inputField->SetCharacterLimit(Constants::CompanionNameCharacterLimit);
    TextEntryPopup::OnPopupEnter();
    const int index = m_playerProfile->GetValue(ProfileKeys::UIRenamingCompanionID);
    m_companionImage->SetSprite(Utils::GetCompanionSprites(index).BaseSprite());
    ContinueOnClickEvent.Add(this, &CompanionNameEntryPopup::KeepName);
}

void CompanionNameEntryPopup::KeepName(const std::string& name)
{
    const int index = m_playerProfile->GetValue(ProfileKeys::UIRenamingCompanionID);
    m_playerProfile->SetValue(ProfileKeys::CompanionName(index), name);
    m_playerProfile->Flush();
    CloudSaveManager::Save();
}

void CompanionNameEntryPopup::OnPopupExit()
{
    // Pairs with the Add in OnPopupEnter, so that a confirmed name is kept once per showing.
    ContinueOnClickEvent.Remove(this, &CompanionNameEntryPopup::KeepName);
    DefaultText.clear(); // for whoever asks next
    OnGone.Raise();
}

void CompanionSharePopup::Describe(engine::TypeBuilder<CompanionSharePopup>& type)
{
    type.Method("Share", &CompanionSharePopup::Share)
        .Field("m_companionNameText", &CompanionSharePopup::m_companionNameText)
        .Field("m_modelView", &CompanionSharePopup::m_modelView);
}

void CompanionSharePopup::OnPopupEnter()
{
    const int index = m_playerProfile->GetValue(ProfileKeys::UISharingCompanionID);
    m_companionDefinition = Utils::GetCompanionDefinition(index);
    SetText(m_companionNameText, Utils::GetCompanionBreedName(index, false));
    m_modelView->SetCompanionId(index);
    m_modelView->Initialise();
}

void CompanionSharePopup::OnOutroAnimStarted()
{
    // Done as the outro starts, so the model is gone before the popup has finished closing.
    m_modelView->DestroyModel();
    m_modelView->SetModelCameraEnabled(false);
}

void CompanionSharePopup::Share()
{
    const int index = m_companionDefinition->m_companionIndex;
    const std::string key =
        StringUtils::Format(Constants::CompanionShareStringKeyFormat, engine::Random::Range(1, ShareTexts + 1));
    // The message carries the name the companion goes by, and the card's second text its breed.
    ShareCard(Localisation::TranslateWithParameter(key, Utils::GetCompanionName(index)),
              Utils::GetCompanionBreedName(index, true));
    OnCompanionShare.Raise(false, index);
}
