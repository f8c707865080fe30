#pragma once

#include "online/cloudsave/ConflictedCloudSave.h"
#include "ui/UIPopup.h"

#include <optional>

class UIConflictedCloudSave;

/// Two devices have played on from the same save: asks the player which one to keep, and once more to be sure. The
/// cloud save shows and hides it; there is no way round an answer.
class ProfileConflictPopup : public UIPopup
{
    ENGINE_TYPE(ProfileConflictPopup, UIPopup)

public:
    /// What the player is to choose between, beside the save on this device. Before the popup is shown.
    static void UpdateInfo(std::optional<ConflictedCloudSave> orbaltSave, std::optional<ConflictedCloudSave> cloudSave);

    void OnPopupEnter() override;
    void OnBackButtonPressed() override;

    void OnButtonClick_UseLocal();
    void OnButtonClick_UseCloud();
    void OnButtonClick_GoBackToConflict();
    void OnButtonClick_ConfirmedChoice();

    /// The choice is between accounts, not only between saves.
    bool IsUserConflictPopup = false;

protected:
    void OnUpdate() override;

private:
    void ShowConflictInformation();
    void ShowConfirmInformation();
    void UpdateConflictInfo();
    void ShowParts(bool conflict, bool confirmation);
    const std::optional<ConflictedCloudSave>& ChosenSave() const;
    engine::Routine UpdateLocalOrbaltID();

    static inline std::optional<ConflictedCloudSave> s_orbaltData;
    static inline std::optional<ConflictedCloudSave> s_cloudData;
    static inline std::optional<ConflictedCloudSave> s_localData;

    engine::Ref<engine::SceneObject> m_conflictObj;
    engine::Ref<engine::SceneObject> m_confirmationObj;
    engine::Ref<engine::SceneObject> m_confirmationButton;
    engine::Ref<engine::SceneObject> m_cancelButton;
    engine::Ref<engine::SceneObject> m_cloudButton;
    engine::Ref<engine::SceneObject> m_localButton;
    engine::Ref<UIConflictedCloudSave> m_confirmationInfo;
    engine::Ref<UIConflictedCloudSave> m_localInfo;
    engine::Ref<UIConflictedCloudSave> m_cloudInfo;
    CloudSaveDataSource m_resolveWithLocation = CloudSaveDataSource::Client;
};
