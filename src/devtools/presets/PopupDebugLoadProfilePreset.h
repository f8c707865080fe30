#pragma once

#include "engine/controls/TextLabel.h"
#include "ui/UIPopup.h"

#include <vector>

class ProfilePreset;

/// A preset to choose. Choosing it ends what the player had, and starts the game anew.
class ProfilePresetOptionUI : public engine::Component
{
    ENGINE_TYPE(ProfilePresetOptionUI, engine::Component)

public:
    void Init(const ProfilePreset& profilePreset);
    void ButtonOnClick();

private:
    engine::Ref<engine::TextLabel> m_profileNameText;
    engine::Ref<const ProfilePreset> m_profilePreset;
};

/// All presets of the resources' folder "ProfilePresets".
class PopupDebugLoadProfilePreset : public UIPopup
{
    ENGINE_TYPE(PopupDebugLoadProfilePreset, UIPopup)

protected:
    void OnCreate() override;

private:
    engine::Ref<ProfilePresetOptionUI> m_profilePresetOptionPrefab;
    engine::Ref<engine::SceneObject> m_content;
    std::vector<engine::Ref<ProfilePresetOptionUI>> m_presetOptionList;
};
