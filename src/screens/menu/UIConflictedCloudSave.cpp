/*
 * Fills one panel with the details of one save: which side it is on, its numbers, its date and its
 * account. UpdateText derives every side-dependent text and picture from the save's Location, so a
 * caller passes only the save. Several labels are optional, which lets one class serve both a
 * plain summary and a confirmation that also names the save to be overwritten.
 */
#include "screens/menu/UIConflictedCloudSave.h"

#include "base/Format.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"
#include "text/LocaliseText.h"
#include "text/SmartText.h"

namespace
{

constexpr const char* LOCAL_SAVE_KEY = "LOCAL_SAVE_OPTION";
constexpr const char* CLOUD_SAVE_KEY = "CLOUD_SAVE_OPTION";
constexpr const char* KEEP_LOCAL_KEY = "KEEP_LOCAL_SAVE";
constexpr const char* KEEP_CLOUD_KEY = "KEEP_CLOUD_SAVE";

void SetNumber(engine::Ref<SmartText> label, int number)
{
    // Digits are grouped and without decimals, so 1234567 becomes 1,234,567 where commas separate
    // thousands.
    if (label)
        label->SetText(base::Format("{0:N0}", number));
}

void ShowSide(engine::Ref<LocaliseText> text, const char* sideKey)
{
    text->SetParameter(Localisation::Translate(sideKey));
    // The parameter alone doesn't redraw the text; this call builds it again with the new side's
    // name.
    text->OnLocalise();
}

} // namespace

void UIConflictedCloudSave::Describe(engine::TypeBuilder<UIConflictedCloudSave>& type)
{
    type.Field("m_runsText", &UIConflictedCloudSave::m_runsText)
        .Field("m_premiumText", &UIConflictedCloudSave::m_premiumText)
        .Field("m_timeText", &UIConflictedCloudSave::m_timeText)
        .Field("m_selectedSaveTypeText", &UIConflictedCloudSave::m_selectedSaveTypeText)
        .Field("m_overwriteWarningText", &UIConflictedCloudSave::m_overwriteWarningText)
        .Field("m_saveToUseImage", &UIConflictedCloudSave::m_saveToUseImage)
        .Field("m_saveToOverwriteImage", &UIConflictedCloudSave::m_saveToOverwriteImage)
        .Field("m_localSaveSprite", &UIConflictedCloudSave::m_localSaveSprite)
        .Field("m_cloudSaveSprite", &UIConflictedCloudSave::m_cloudSaveSprite)
        .Field("m_confirmButtonText", &UIConflictedCloudSave::m_confirmButtonText)
        .Field("m_orbaltIDText", &UIConflictedCloudSave::m_orbaltIDText);
}

void UIConflictedCloudSave::UpdateText(const ConflictedCloudSave& save)
{
    // Everything that isn't Client counts as cloud, Orbalt included.
    const bool isLocal = save.Location == CloudSaveDataSource::Client;
    ShowSide(m_selectedSaveTypeText, isLocal ? LOCAL_SAVE_KEY : CLOUD_SAVE_KEY);
    // The warning names the opposite side: keeping the local save warns about the cloud one. The
    // pictures below are swapped the same way.
    if (m_overwriteWarningText)
        ShowSide(m_overwriteWarningText, isLocal ? CLOUD_SAVE_KEY : LOCAL_SAVE_KEY);
    m_saveToUseImage->SetSprite((isLocal ? m_localSaveSprite : m_cloudSaveSprite).get());
    if (m_saveToOverwriteImage)
        m_saveToOverwriteImage->SetSprite((isLocal ? m_cloudSaveSprite : m_localSaveSprite).get());
    SetNumber(m_runsText, save.NumRuns);
    SetNumber(m_premiumText, save.PremCurrency);
    SetDate(save);
    m_confirmButtonText->Show(isLocal ? KEEP_LOCAL_KEY : KEEP_CLOUD_KEY, {});
    if (!m_orbaltIDText)
        return;
    // Zero and negative numbers mean no account to show, so the label is hidden; its text is set
    // regardless.
    m_orbaltIDText->GetObject()->SetActive(save.OrbaltID > 0);
    m_orbaltIDText->SetText(Localisation::Translate("SETTINGS_OBX_ID") + " " + std::to_string(save.OrbaltID));
}

void UIConflictedCloudSave::SetDate(const ConflictedCloudSave& save)
{
    // Day first and a twelve-hour clock, as in 05-Mar-24 02:07 PM; month names follow the current
    // culture.
    if (m_timeText)
        m_timeText->SetText(Localisation::GetCurrentCulture().FormatDate(save.SaveTime, "dd-MMM-yy hh:mm tt"));
}
