/*
 * Puts a two-step question to the player: which of several saves to keep, and then whether that is
 * final. UpdateInfo has to come first; it fills static slots, so the saves can be handed over
 * before an instance exists. Entering shows the conflict panel, a pick is kept as a location in
 * m_resolveWithLocation, and ChosenSave turns that location back into the save for the
 * confirmation panel. CloudSaveManager hears nothing until the confirm button is clicked, and the
 * handler leaves the popup open. A routine started on entry fills in account numbers that were
 * still unknown.
 */
#include "screens/menu/ProfileConflictPopup.h"

#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "online/OnlineServiceManager.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "screens/menu/UIConflictedCloudSave.h"
#include "telemetry/CrashTracking.h"

namespace
{

constexpr float BlankTime = 0.25f; // seconds, after an attempt to leave

} // namespace

void ProfileConflictPopup::Describe(engine::TypeBuilder<ProfileConflictPopup>& type)
{
    type.Field("m_conflictObj", &ProfileConflictPopup::m_conflictObj)
        .Field("m_confirmationObj", &ProfileConflictPopup::m_confirmationObj)
        .Field("m_confirmationButton", &ProfileConflictPopup::m_confirmationButton)
        .Field("m_cancelButton", &ProfileConflictPopup::m_cancelButton)
        .Field("m_cloudButton", &ProfileConflictPopup::m_cloudButton)
        .Field("m_localButton", &ProfileConflictPopup::m_localButton)
        .Field("m_confirmationInfo", &ProfileConflictPopup::m_confirmationInfo)
        .Field("m_localInfo", &ProfileConflictPopup::m_localInfo)
        .Field("m_cloudInfo", &ProfileConflictPopup::m_cloudInfo)
        .Method("OnButtonClick_UseLocal", &ProfileConflictPopup::OnButtonClick_UseLocal)
        .Method("OnButtonClick_UseCloud", &ProfileConflictPopup::OnButtonClick_UseCloud)
        .Method("OnButtonClick_GoBackToConflict", &ProfileConflictPopup::OnButtonClick_GoBackToConflict)
        .Method("OnButtonClick_ConfirmedChoice", &ProfileConflictPopup::OnButtonClick_ConfirmedChoice);
}

void ProfileConflictPopup::UpdateInfo(std::optional<ConflictedCloudSave> orbaltSave,
                                      std::optional<ConflictedCloudSave> cloudSave)
{
    s_localData = CloudSaveHelper::GenerateClientConflictInfo();
    s_orbaltData = orbaltSave;
    s_cloudData = cloudSave;
    // Below zero means the account isn't known yet. The local number may itself still be negative
    // here, say -1; UpdateLocalOrbaltID then fills in both once there is a user.
    if (s_orbaltData && s_orbaltData->OrbaltID < 0)
        s_orbaltData->OrbaltID = s_localData->OrbaltID;
}

void ProfileConflictPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    // A choice left from an earlier showing must not carry over to this one.
    m_resolveWithLocation = CloudSaveDataSource::Client;
    ShowParts(false, false);
    // The panel doesn't wait for this: it appears at once with the number it has, and the routine
    // redraws it later.
    if (s_localData && s_localData->OrbaltID < 0)
        StartRoutine(UpdateLocalOrbaltID());
    ShowConflictInformation();
    CrashTracking::LogMessage("ProfileConflictPopup::OnPopupEnter");
}

// Each button is switched along with its panel, so the buttons of one step can't be clicked during
// the other. With both arguments false nothing is left to click.
void ProfileConflictPopup::ShowParts(bool conflict, bool confirmation)
{
    m_conflictObj->SetActive(conflict);
    m_cloudButton->SetActive(conflict);
    m_localButton->SetActive(conflict);
    m_confirmationObj->SetActive(confirmation);
    m_confirmationButton->SetActive(confirmation);
    m_cancelButton->SetActive(confirmation);
}

void ProfileConflictPopup::ShowConflictInformation()
{
    UpdateConflictInfo();
    ShowParts(true, false);
}

void ProfileConflictPopup::UpdateConflictInfo()
{
    if (m_localInfo && s_localData)
        m_localInfo->UpdateText(*s_localData);
    if (!m_cloudInfo)
        return;
    const auto& online = s_cloudData ? s_cloudData : s_orbaltData;
    // With no online save the whole panel goes, instead of showing texts from an earlier conflict.
    m_cloudInfo->GetObject()->SetActive(online.has_value());
    if (online)
        m_cloudInfo->UpdateText(*online);
}

// Hands out a reference to the static slot itself, which may be empty, so callers test it before
// reading.
const std::optional<ConflictedCloudSave>& ProfileConflictPopup::ChosenSave() const
{
    switch (m_resolveWithLocation)
    {
    case CloudSaveDataSource::Orbalt:
        return s_orbaltData;
    case CloudSaveDataSource::Cloud:
        return s_cloudData;
    default:
        return s_localData;
    }
}

void ProfileConflictPopup::ShowConfirmInformation()
{
    if (ChosenSave())
        m_confirmationInfo->UpdateText(*ChosenSave());
    ShowParts(false, true);
}

void ProfileConflictPopup::OnButtonClick_UseLocal()
{
    m_resolveWithLocation = CloudSaveDataSource::Client;
    ShowConfirmInformation();
    CrashTracking::LogMessage("ProfileConflictPopup: Chose use local");
}

void ProfileConflictPopup::OnButtonClick_UseCloud()
{
    if (s_orbaltData)
        m_resolveWithLocation = CloudSaveDataSource::Orbalt;
    else if (s_cloudData)
        m_resolveWithLocation = CloudSaveDataSource::Cloud;
    ShowConfirmInformation();
    CrashTracking::LogMessage("ProfileConflictPopup: Chose use cloud");
}

void ProfileConflictPopup::OnButtonClick_GoBackToConflict()
{
    ShowConflictInformation();
}

void ProfileConflictPopup::OnButtonClick_ConfirmedChoice()
{
    CrashTracking::LogMessage("ProfileConflictPopup: Confirmed choice");
    CloudSaveManager& cloudSave = *CloudSaveManager::Instance();
    // Between saves the exact location is passed on, so Orbalt and Cloud stay distinct. Between
    // accounts both mean the cloud's user, and only Client keeps the local one.
    if (!IsUserConflictPopup)
        cloudSave.ResolveProfileConflictWith(m_resolveWithLocation);
    else if (m_resolveWithLocation != CloudSaveDataSource::Client)
    {
        CrashTracking::LogMessage("UserConflictPopup: Selected cloud");
        cloudSave.SwitchToCloudUser();
    }
    else
    {
        CrashTracking::LogMessage("UserConflictPopup: Selected device");
        cloudSave.KeepLocalUser();
    }
}

/// The interface's own back button is off meanwhile.
void ProfileConflictPopup::OnUpdate()
{
    if (engine::Input::Down(engine::Key::Escape))
        OnBackButtonPressed();
}

// Back never dismisses the question. From the confirmation it returns one step; from the conflict
// panel everything vanishes for BlankTime and the same panel comes back.
void ProfileConflictPopup::OnBackButtonPressed()
{
    // Which step is on screen is read from the object itself; no separate flag has to be kept in
    // step with it.
    if (m_confirmationObj->ActiveSelf())
        return ShowConflictInformation();
    ShowParts(false, false);
    CallLater(&ProfileConflictPopup::ShowConflictInformation, BlankTime);
}

engine::Routine ProfileConflictPopup::UpdateLocalOrbaltID()
{
    // Checked link by link, since the context, the service and its user may each still be missing.
    // The lines below rely on all of them.
    co_await engine::Until([] {
        const auto game = GameContext::Instance();
        return game && game->OnlineServiceManager && game->OnlineServiceManager->Ready() &&
               game->OnlineServiceManager->User();
    });
    const int64_t id = GameContext::Instance()->OnlineServiceManager->User()->OrbaltID;
    s_localData->OrbaltID = id;
    if (s_orbaltData && s_orbaltData->OrbaltID < 0)
        s_orbaltData->OrbaltID = id;
    // A hidden panel needs no redraw: ShowConflictInformation reads the slots again whenever it
    // brings the panel back.
    if (m_conflictObj->ActiveSelf())
        UpdateConflictInfo();
}
