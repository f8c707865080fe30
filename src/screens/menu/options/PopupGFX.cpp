/*
 * Lets the player mark a picture quality and a frame rate, and puts them into effect on apply.
 * Opening loads the present values into a current and a selected copy; clicks change just the
 * selected one and redraw the ticks. Applying runs as a routine, since it may have to wait for an
 * answer, and it closes the popup when it is through.
 */
#include "screens/menu/options/PopupGFX.h"

#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/OpenPopup.h"

namespace
{

DeviceQuality& QualityOfDevice()
{
    return GameContext::Instance()->DeviceQualityManager->DeviceQuality();
}

} // namespace

void PopupGFX::Describe(engine::TypeBuilder<PopupGFX>& type)
{
    type.Field("m_tickImages", &PopupGFX::m_tickImages)
        .Field("m_FPSImages", &PopupGFX::m_FPSImages)
        .Field("m_FPSOptions", &PopupGFX::m_FPSOptions)
        .Method("SettingOnClick", &PopupGFX::SettingOnClick)
        .Method("FPSOnClick", &PopupGFX::FPSOnClick)
        .Method("ApplyOnClick", &PopupGFX::ApplyOnClick);
}

void PopupGFX::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    m_currentSetting = m_selectedSetting = QualityOfDevice().CurrentQualitySetting();
    m_currentFPSSetting = m_selecteFPSSetting = m_playerProfile->GetValue(ProfileKeys::PreferedFramerate);
    // The frame rate choices are offered only if this device's quality takes its frame rate from
    // the profile.
    m_FPSOptions->SetActive(QualityOfDevice().TakesFrameRateFromProfile());
    RefreshUI();
}

void PopupGFX::SettingOnClick(int settingIndex)
{
    // The index from the button is cast straight to the enum, so it has to be the enumerator's
    // value. RefreshUI treats positions in m_tickImages in the same way.
    m_selectedSetting = static_cast<QualitySetting>(settingIndex);
    RefreshUI();
}

void PopupGFX::FPSOnClick(int framerate)
{
    m_selecteFPSSetting = framerate;
    RefreshUI();
}

void PopupGFX::RefreshUI() const
{
    for (size_t tier = 0; tier < m_tickImages.size(); ++tier)
        m_tickImages[tier]->SetActive(static_cast<QualitySetting>(tier) == m_selectedSetting);
    // All ticks go off first, as Evaluate returns just the one to show. If no option fits the
    // frame rate it returns an empty reference, and none is ticked.
    for (const auto& option : m_FPSImages.AllOptions())
        option.Result->SetActive(false);
    if (const engine::Ref<engine::SceneObject> tick = m_FPSImages.Evaluate(m_selecteFPSSetting))
        tick->SetActive(true);
}

void PopupGFX::ApplyOnClick()
{
    StopRoutine(m_applying); // two of them would take one answer, and close two popups
    m_applying = StartRoutine(ApplyChangesWithCheck());
}

engine::Routine PopupGFX::ApplyChangesWithCheck()
{
    // The comparison comes first, so the question opens only for a step up: from a lower setting
    // to a higher one it asks, the other way round it goes straight on. Any answer but Confirm
    // leaves the popup open, with the marks kept and nothing saved.
    if (QualityOfDevice().CurrentQualitySetting() < m_selectedSetting &&
        co_await Popups::Open<ConfirmationPopup>() != ConfirmationPopup::Response::Confirm)
        co_return;
    // Stored before the quality is applied, because the quality may take its frame rate from the
    // profile.
    m_playerProfile->SetValue(ProfileKeys::PreferedFramerate, m_selecteFPSSetting);
    // A new frame rate alone is enough to apply the quality again, even if the quality is
    // unchanged.
    if (m_selectedSetting != m_currentSetting || m_selecteFPSSetting != m_currentFPSSetting)
    {
        QualityOfDevice().ApplyQualitySetting(m_selectedSetting);
        QualityOfDevice().SaveProfileQuality();
    }
    ClosePopup();
}
