#pragma once

#include "content/conditions/ConditionTree.h"
#include "graphics/quality/QualitySetting.h"
#include "ui/UIPopup.h"

#include <vector>

/// How fine the picture is, and how often it is drawn. A choice is only marked until it is applied.
class PopupGFX : public UIPopup
{
    ENGINE_TYPE(PopupGFX, UIPopup)

public:
    void OnPopupEnter() override;

    void SettingOnClick(int settingIndex);
    void FPSOnClick(int framerate);
    /// Asks first when the picture gets finer, and so slower.
    void ApplyOnClick();
    void RefreshUI() const;

private:
    engine::Routine ApplyChangesWithCheck();

    std::vector<engine::Ref<engine::SceneObject>> m_tickImages;  // by quality
    ConditionTree<engine::Ref<engine::SceneObject>> m_FPSImages; // asked about the frame rate
    engine::Ref<engine::SceneObject> m_FPSOptions;               // hidden on devices that would not heed them

    QualitySetting m_currentSetting = QualitySetting::None; // when it opened
    QualitySetting m_selectedSetting = QualitySetting::None;
    int m_currentFPSSetting = 0;
    int m_selecteFPSSetting = 0;
    engine::RoutineHandle m_applying;
};
