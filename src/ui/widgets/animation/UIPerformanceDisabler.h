#pragma once

#include "engine/objects/Component.h"
#include "graphics/quality/QualitySetting.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Animator;
}

/// Stops animators while certain popups lie over them, on devices that need to save work.
class UIPerformanceDisabler : public engine::Component
{
    ENGINE_TYPE(UIPerformanceDisabler, engine::Component)

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnPopupEnter(std::string_view popupName);
    void OnFocusRegained(std::string_view name);
    void Run(bool run) const;

    QualitySetting m_maximumQualitySetting = QualitySetting::Low; // better devices have no need of it
    std::vector<std::string> m_popupsToDisableAnimatorsOn;        // names of their objects
    std::vector<engine::Ref<engine::Animator>> m_animators;
};
