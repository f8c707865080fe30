#pragma once

#include "engine/controls/Images.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TextLabel.h"

#include <functional>
#include <string>

/// Builds a panel with the settings of one feature, out of templates. The game as it ships has no feature that needs
/// one: such a panel removes itself.
class FeatureSettingsDebugHandler : public engine::Component
{
    ENGINE_TYPE(FeatureSettingsDebugHandler, engine::Component)

public:
    using NumberAction = std::function<void(float)>;
    using ToggleAction = std::function<void(bool)>;

    virtual void UpdateToggleButtonProperty(const ToggleAction& action, const std::string& textOn,
                                            const std::string& textOff, engine::TextLabel& textObject) = 0;

    // Each shows its copy of a template below the parent.
    engine::SceneObject* MakeGrid(engine::SceneObject* parent) const;
    engine::Button* MakeButton(engine::SceneObject* parent, const std::string& text,
                               std::function<void()> actionOnClick, const engine::Colour& color) const;
    engine::Button* MakeToggleButton(engine::SceneObject* parent, const std::string& initialText,
                                     ToggleAction actionOnClick, const engine::Colour& color, std::string textOn,
                                     std::string textOff);
    engine::Slider* MakeSlider(engine::SceneObject* parent, std::string text, NumberAction actionOnDrag, float minValue,
                               float maxValue, float initialValue);
    /// By so much where a button asks for it, else to that value. Returns what came of it.
    static float UpdateSliderProperty(const NumberAction& action, engine::Slider& slider, float increaseValue,
                                      const std::string& text, engine::TextLabel& textObject, bool updatedByButtons);

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> m_gridTemplate;
    engine::Ref<engine::SceneObject> m_buttonTemplate;
    engine::Ref<engine::SceneObject> m_sliderTemplate; // with two buttons: less, more
};

/// The panel of an ability that makes invisible.
class DebugInvisibilitySettings : public FeatureSettingsDebugHandler
{
    ENGINE_TYPE(DebugInvisibilitySettings, FeatureSettingsDebugHandler)

public:
    struct InvisibilityData
    {
        float InvisibleDuration = 0.0f;             // seconds
        float TimeLeftToApplyExitPercentage = 0.0f; // of them
        float TimeBrokenEffect = 0.0f;              // seconds that are left after a shot
        float RecoverVulnerabilityTime = 0.0f;      // seconds
        float DitherRangeWhileExit = 0.0f;
        float MaxLoads = 0.0f;
    };

    void Init(const InvisibilityData& debugData);
    void UpdateToggleButtonProperty(const ToggleAction& action, const std::string& textOn, const std::string& textOff,
                                    engine::TextLabel& textObject) override;
    void PauseGame(bool pause);

    // Set by whoever has the ability
    NumberAction UpdateInvisibleDuration;
    NumberAction UpdateTimeBrokenEffect;
    NumberAction UpdateRecoverVulnerabilityTime;
    NumberAction UpdateTimeLeftToApplyExitPercentage;
    NumberAction UpdateDitherRangeWhileExit;
    NumberAction UpdateMaxLoads;
    std::function<void()> UpdateSecondaryEffectAmmo;

protected:
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> m_settingsPanel;
    engine::Ref<engine::SceneObject> m_sliderPanel;
    engine::Ref<engine::SceneObject> m_buttonsPanel;
    InvisibilityData m_debugData;
    bool m_useCoolDown = true;
};
