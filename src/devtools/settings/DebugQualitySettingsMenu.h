/*
 * Three debug components for graphics quality: a menu with a control for each setting, a stepper
 * through whole levels and an on-screen readout. Their members are only references to labels and
 * sliders, while the values themselves live in the engine's and the device's quality settings. The
 * menu's public methods are registered by name in its Describe, and OnEnable fills the controls
 * through the three Show methods.
 */
#pragma once

#include "engine/controls/Slider.h"
#include "engine/controls/TextLabel.h"

/// What the picture costs, one setting at a time. Each takes effect at once, but for the two scales.
class DebugQualitySettingsMenu : public engine::Component
{
    ENGINE_TYPE(DebugQualitySettingsMenu, engine::Component)

public:
    // To the next option
    void ShadowsOnClick();
    void ShadowResolutionOnClick();
    void TextureQualityOnClick();
    void ShaderLODLevelOnClick();
    void FogModeOnClick();
    void DOFModeOnClick();
    void TargetFrameRateOnClick();

    // To where the slider is
    void ShadowDistanceOnValueChanged();
    void LODBiasOnValueChanged();
    void MaxLODLevelOnValueChanged();
    void TerrainDensityMultiplierOnValueChanged();
    void TerrainPixelErrorOnValueChanged();
    void TerrainMaxLODOnValueChanged();

    // These two only print the slider's number; ApplyOnClick reads both sliders again and hands
    // the values on.
    void GameScaleFactorOnValueChanged();
    void UIScaleFactorOnValueChanged();
    void ApplyOnClick();

protected:
    void OnEnable() override;

private:
    // ShowOptions also runs after each click on an option and ShowResolution after ApplyOnClick,
    // while ShowSliders runs from OnEnable alone.
    void ShowOptions() const;
    void ShowSliders() const;
    void ShowResolution() const;

    engine::Ref<engine::TextLabel> m_shadowsText;
    engine::Ref<engine::TextLabel> m_shadowResolutionText;
    engine::Ref<engine::TextLabel> m_shadowDistanceText;
    engine::Ref<engine::TextLabel> m_textureQualityText;
    engine::Ref<engine::TextLabel> m_LODBiasText;
    engine::Ref<engine::TextLabel> m_maxLODLevelText;
    engine::Ref<engine::TextLabel> m_gameScaleFactorText;
    engine::Ref<engine::TextLabel> m_screenResText;
    engine::Ref<engine::TextLabel> m_uiScaleFactorText;
    engine::Ref<engine::TextLabel> m_shaderLODLevelText;
    engine::Ref<engine::TextLabel> m_FogModeText;
    engine::Ref<engine::TextLabel> m_DOFModeText;
    engine::Ref<engine::TextLabel> m_terrainDensityText;
    engine::Ref<engine::TextLabel> m_terrainPixelErrorText;
    engine::Ref<engine::TextLabel> m_terrainMaxLODText;
    engine::Ref<engine::TextLabel> m_targetFrameRateText;
    engine::Ref<engine::Slider> m_shadowDistanceSlider;
    engine::Ref<engine::Slider> m_LODBiasSlider;
    engine::Ref<engine::Slider> m_maxLODLevelSlider;
    engine::Ref<engine::Slider> m_gameScaleFactorSlider;
    engine::Ref<engine::Slider> m_uiScaleFactorSlider;
    engine::Ref<engine::Slider> m_terrainDensitySlider;
    engine::Ref<engine::Slider> m_terrainPixelErrorSlider;
    engine::Ref<engine::Slider> m_terrainMaxLODSlider;
};

/// Steps through the quality levels that players choose from.
class DebugCycleQualitySettings : public engine::Component
{
    ENGINE_TYPE(DebugCycleQualitySettings, engine::Component)

public:
    void CycleQualitySettingUp();
    void CycleQualitySettingDown();
    // Makes no step itself, so it can be called whenever the level may have changed.
    void RefreshQualityButton();

private:
    engine::Ref<engine::TextLabel> m_qualityText;
};

/// Shows in debug builds what the game is played at.
class GraphicsDebugWidget : public engine::Component
{
    // The plain form goes with having no Describe: the label is looked up in OnCreate instead of
    // being registered as a field.
    ENGINE_TYPE_PLAIN(GraphicsDebugWidget, engine::Component)

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::TextLabel> m_debugText; // the first below it
};
