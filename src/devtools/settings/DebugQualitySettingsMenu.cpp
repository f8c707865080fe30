/*
 * Debug controls that read and change the picture quality while the game runs. They keep no copy
 * of a setting: the values live in Picture::Quality() and in the DeviceQuality that Device()
 * fetches, and labels and sliders are filled from there. An option button works out the next entry
 * of its table, stores it and has ShowOptions write the labels again; a slider goes through Take,
 * which stores and shows its value. The two scale sliders only change their labels until
 * ApplyOnClick passes them on. Two smaller components step through whole quality levels and print
 * the current one.
 */
#include "devtools/settings/DebugQualitySettingsMenu.h"

#include "content/conditions/AppConditions.h"
#include "devtools/menu/DebugTexts.h"
#include "devtools/settings/SettingOptions.h"
#include "engine/device/Screen.h"
#include "engine/picture/Picture.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"

using engine::Picture;
using engine::PictureQuality;

namespace
{

// Not stored as such: PresentShadows works it out from shadowSize and softShadows, and Use turns
// it back into those two.
enum class Shadows : int32_t
{
    Disable,
    HardOnly,
    All,
};

// The order of the entries is the order of the clicks: Disable, HardOnly, All and then Disable
// again.
const SettingOptions<Shadows> ShadowOptions = {{Shadows::Disable, "Disable Shadows"},
                                               {Shadows::HardOnly, "Hard Shadows"},
                                               {Shadows::All, "Hard and Soft Shadows"}};
// Pixels across
const SettingOptions<int> ShadowResolutionOptions = {
    {512, "Low"}, {1024, "Medium"}, {2048, "High"}, {4096, "Very High"}};
// Going by the names, a key counts halvings: 2 is a quarter and 3 an eighth. A limit outside the
// table becomes 0 on the next click, as IncrementOption returns an empty key for it.
const SettingOptions<int> TextureQualityOptions = {
    {0, "Full Res"}, {1, "Half Res"}, {2, "Quarter Res"}, {3, "Eighth Res"}};
const SettingOptions<DeviceQuality::ShaderLodLevel> ShaderLODOptions = {
    {DeviceQuality::ShaderLodLevel::LodLow, "Low"},
    {DeviceQuality::ShaderLodLevel::LodMedium, "Medium"},
    {DeviceQuality::ShaderLodLevel::LodHigh, "High"}};
// With two entries a click just swaps them.
const SettingOptions<DeviceQuality::FogMode> FogModeOptions = {{DeviceQuality::FogMode::Basic, "Basic"},
                                                               {DeviceQuality::FogMode::Volumetric, "Volumetric"}};
const SettingOptions<DeviceQuality::DOFMode> DOFModeOptions = {{DeviceQuality::DOFMode::Low, "Low"},
                                                               {DeviceQuality::DOFMode::High, "High"}};
// DeviceDefault is an entry of its own, so a click at FPS60 leads back to it.
const SettingOptions<DeviceQuality::TargetFrameRate> TargetFrameRateOptions = {
    {DeviceQuality::TargetFrameRate::DeviceDefault, "Default"},
    {DeviceQuality::TargetFrameRate::FPS15, "15fps"},
    {DeviceQuality::TargetFrameRate::FPS20, "20fps"},
    {DeviceQuality::TargetFrameRate::FPS30, "30fps"},
    {DeviceQuality::TargetFrameRate::FPS60, "60fps"}};

// Lower end of both scale sliders, which keeps them from reaching 0; the upper end is 1.
constexpr float SmallestScale = 0.1f;

// Looks the object up on each call instead of keeping a reference, so the GameContext instance and
// its DeviceQualityManager must exist by the time a control is used.
DeviceQuality& Device()
{
    return GameContext::Instance()->DeviceQualityManager->DeviceQuality();
}

// The size is tested first, because 0 means no shadows whatever softShadows says. A size of 2048
// with softShadows false gives HardOnly.
Shadows PresentShadows()
{
    const PictureQuality& quality = Picture::Quality();
    if (quality.shadowSize == 0)
        return Shadows::Disable;
    return quality.softShadows ? Shadows::All : Shadows::HardOnly;
}

// Writes the two fields that PresentShadows reads. Disabling overwrites the size with 0, so the
// next step to HardOnly has to take a new one from the settings of the selected quality level. A
// size other than 0 is kept: going from HardOnly to All at 4096 leaves 4096 and only sets
// softShadows.
void Use(Shadows shadows)
{
    PictureQuality& quality = Picture::Quality();
    if (shadows == Shadows::Disable)
        quality.shadowSize = 0;
    else if (quality.shadowSize == 0)
        quality.shadowSize = engine::QualityLevels::Settings(engine::QualityLevels::Selected()).shadowSize;
    // Written in all three cases, so Disable clears the flag as well.
    quality.softShadows = shadows == Shadows::All;
}

template <typename Key>
void ShowOption(const engine::Ref<engine::TextLabel>& label, const SettingOptions<Key>& options, Key key)
{
    // A key that is not in the table comes back as a null pointer, hence the replacement before
    // the text is passed on. Size 0 is such a key while the shadows are off.
    const char* name = GetOptionValByKey(options, key);
    DebugTexts::Show(label, name ? name : "");
}

// Two decimals, so 0.5 reads 0.50. ShowSlider and Take end up here or in the int overload,
// depending on the type of the setting.
void ShowNumber(const engine::Ref<engine::TextLabel>& label, float value)
{
    DebugTexts::Show(label, StringUtils::Format("{0:F2}", value));
}

void ShowNumber(const engine::Ref<engine::TextLabel>& label, int value)
{
    DebugTexts::Show(label, std::to_string(value));
}

// The value goes in silently, so that filling the menu does not count as a drag and run the
// OnValueChanged methods. A slider that is not set is passed over, and the label still gets its
// number. That number is printed from the value in its own type, not from the slider's float.
template <typename Number>
void ShowSlider(const engine::Ref<engine::Slider>& slider, const engine::Ref<engine::TextLabel>& label, Number value)
{
    if (slider)
        slider->SetValueSilently(static_cast<float>(value));
    ShowNumber(label, value);
}

/// Takes the slider's value over and shows it.
template <typename Number>
void Take(Number& setting, const engine::Ref<engine::Slider>& slider, const engine::Ref<engine::TextLabel>& label)
{
    // The cast cuts off the decimals where the setting is a whole number: a slider at 2.7 stores
    // 2. The slider must be set, as it is read here without the check that ShowSlider makes.
    setting = static_cast<Number>(slider->Value());
    // Shows what was stored and not where the slider stands, so the label reads 2 in that case.
    ShowNumber(label, setting);
}

} // namespace

// Pairs each name with a member pointer. A label, slider or handler that is added to the class is
// known to the type builder only once it has a line here.
void DebugQualitySettingsMenu::Describe(engine::TypeBuilder<DebugQualitySettingsMenu>& type)
{
    using Self = DebugQualitySettingsMenu;
    type.Field("m_shadowsText", &Self::m_shadowsText)
        .Field("m_shadowResolutionText", &Self::m_shadowResolutionText)
        .Field("m_shadowDistanceText", &Self::m_shadowDistanceText)
        .Field("m_textureQualityText", &Self::m_textureQualityText)
        .Field("m_LODBiasText", &Self::m_LODBiasText)
        .Field("m_maxLODLevelText", &Self::m_maxLODLevelText)
        .Field("m_gameScaleFactorText", &Self::m_gameScaleFactorText)
        .Field("m_screenResText", &Self::m_screenResText)
        .Field("m_uiScaleFactorText", &Self::m_uiScaleFactorText)
        .Field("m_shaderLODLevelText", &Self::m_shaderLODLevelText)
        .Field("m_FogModeText", &Self::m_FogModeText)
        .Field("m_DOFModeText", &Self::m_DOFModeText)
        .Field("m_terrainDensityText", &Self::m_terrainDensityText)
        .Field("m_terrainPixelErrorText", &Self::m_terrainPixelErrorText)
        .Field("m_terrainMaxLODText", &Self::m_terrainMaxLODText)
        .Field("m_targetFrameRateText", &Self::m_targetFrameRateText)
        .Field("m_shadowDistanceSlider", &Self::m_shadowDistanceSlider)
        .Field("m_LODBiasSlider", &Self::m_LODBiasSlider)
        .Field("m_maxLODLevelSlider", &Self::m_maxLODLevelSlider)
        .Field("m_gameScaleFactorSlider", &Self::m_gameScaleFactorSlider)
        .Field("m_uiScaleFactorSlider", &Self::m_uiScaleFactorSlider)
        .Field("m_terrainDensitySlider", &Self::m_terrainDensitySlider)
        .Field("m_terrainPixelErrorSlider", &Self::m_terrainPixelErrorSlider)
        .Field("m_terrainMaxLODSlider", &Self::m_terrainMaxLODSlider)
        .Method("ShadowsOnClick", &Self::ShadowsOnClick)
        .Method("ShadowResolutionOnClick", &Self::ShadowResolutionOnClick)
        .Method("TextureQualityOnClick", &Self::TextureQualityOnClick)
        .Method("ShaderLODLevelOnClick", &Self::ShaderLODLevelOnClick)
        .Method("FogModeOnClick", &Self::FogModeOnClick)
        .Method("DOFModeOnClick", &Self::DOFModeOnClick)
        .Method("TargetFrameRateOnClick", &Self::TargetFrameRateOnClick)
        .Method("ShadowDistanceOnValueChanged", &Self::ShadowDistanceOnValueChanged)
        .Method("LODBiasOnValueChanged", &Self::LODBiasOnValueChanged)
        .Method("MaxLODLevelOnValueChanged", &Self::MaxLODLevelOnValueChanged)
        .Method("TerrainDensityMultiplierOnValueChanged", &Self::TerrainDensityMultiplierOnValueChanged)
        .Method("TerrainPixelErrorOnValueChanged", &Self::TerrainPixelErrorOnValueChanged)
        .Method("TerrainMaxLODOnValueChanged", &Self::TerrainMaxLODOnValueChanged)
        .Method("GameScaleFactorOnValueChanged", &Self::GameScaleFactorOnValueChanged)
        .Method("UIScaleFactorOnValueChanged", &Self::UIScaleFactorOnValueChanged)
        .Method("ApplyOnClick", &Self::ApplyOnClick);
}

// Reads everything afresh whenever the menu is enabled, so changes made elsewhere in the meantime
// show up. Scales that were moved but not applied go back to the values that Device() holds.
void DebugQualitySettingsMenu::OnEnable()
{
    ShowOptions();
    ShowSliders();
    ShowResolution();
}

// Writes all seven labels even after a click on one option, because settings can hang together:
// switching the shadows off also changes the size that the resolution label is looked up by.
void DebugQualitySettingsMenu::ShowOptions() const
{
    ShowOption(m_shadowsText, ShadowOptions, PresentShadows());
    ShowOption(m_shadowResolutionText, ShadowResolutionOptions, Picture::Quality().shadowSize);
    ShowOption(m_textureQualityText, TextureQualityOptions, Picture::Quality().textureLimit);
    ShowOption(m_shaderLODLevelText, ShaderLODOptions, Device().ShaderLODLevel());
    ShowOption(m_FogModeText, FogModeOptions, Device().QualityFogMode());
    ShowOption(m_DOFModeText, DOFModeOptions, Device().QualityDOFMode());
    ShowOption(m_targetFrameRateText, TargetFrameRateOptions, Device().QualityFrameRate());
}

void DebugQualitySettingsMenu::ShowSliders() const
{
    // Only the two scales get their range from code, before ShowSlider puts their values in. The
    // other sliders keep the range they came with.
    for (const auto& scale : {m_gameScaleFactorSlider, m_uiScaleFactorSlider})
        if (scale)
            scale->SetRange(SmallestScale, 1.0f);
    ShowSlider(m_shadowDistanceSlider, m_shadowDistanceText, Picture::Quality().shadowDistance);
    ShowSlider(m_LODBiasSlider, m_LODBiasText, Picture::Quality().lodBias);
    ShowSlider(m_maxLODLevelSlider, m_maxLODLevelText, Picture::Quality().finestLod);
    ShowSlider(m_terrainDensitySlider, m_terrainDensityText, Device().TerrainDetailObjectDensityMultiplier);
    ShowSlider(m_terrainPixelErrorSlider, m_terrainPixelErrorText, Device().TerrainHeightMapPixelError);
    ShowSlider(m_terrainMaxLODSlider, m_terrainMaxLODText, Device().TerrainHeightMapMaximumLOD);
    ShowSlider(m_gameScaleFactorSlider, m_gameScaleFactorText, Device().GameScaleFactor);
    ShowSlider(m_uiScaleFactorSlider, m_uiScaleFactorText, Device().UIScaleFactor);
}

void DebugQualitySettingsMenu::ShowResolution() const
{
    DebugTexts::Show(m_screenResText,
                     StringUtils::Format("{0} x {1}", engine::Screen::Width(), engine::Screen::Height()));
}

void DebugQualitySettingsMenu::ShadowsOnClick()
{
    Use(IncrementOption(ShadowOptions, PresentShadows()));
    ShowOptions();
}

void DebugQualitySettingsMenu::ShadowResolutionOnClick()
{
    // A reference to the live setting, so the assignment below changes the picture quality itself.
    // 1024 becomes 2048, and 4096 goes back to 512. While the shadows are off the size is 0, which
    // is not in the table, so IncrementOption returns 0 and they stay off.
    int& size = Picture::Quality().shadowSize;
    size = IncrementOption(ShadowResolutionOptions, size);
    ShowOptions();
}

void DebugQualitySettingsMenu::TextureQualityOnClick()
{
    int& limit = Picture::Quality().textureLimit;
    limit = IncrementOption(TextureQualityOptions, limit);
    ShowOptions();
}

void DebugQualitySettingsMenu::ShaderLODLevelOnClick()
{
    // This setting has a getter and a setter instead of an open field, so the new level is handed
    // over by a call. LodHigh is followed by LodLow.
    Device().SetShaderLODLevel(IncrementOption(ShaderLODOptions, Device().ShaderLODLevel()));
    ShowOptions();
}

void DebugQualitySettingsMenu::FogModeOnClick()
{
    Device().SetQualityFogMode(IncrementOption(FogModeOptions, Device().QualityFogMode()));
    ShowOptions();
}

void DebugQualitySettingsMenu::DOFModeOnClick()
{
    Device().SetQualityDOFMode(IncrementOption(DOFModeOptions, Device().QualityDOFMode()));
    ShowOptions();
}

void DebugQualitySettingsMenu::TargetFrameRateOnClick()
{
    Device().SetQualityFrameRate(IncrementOption(TargetFrameRateOptions, Device().QualityFrameRate()));
    ShowOptions();
}

void DebugQualitySettingsMenu::ShadowDistanceOnValueChanged()
{
    Take(Picture::Quality().shadowDistance, m_shadowDistanceSlider, m_shadowDistanceText);
}

void DebugQualitySettingsMenu::LODBiasOnValueChanged()
{
    Take(Picture::Quality().lodBias, m_LODBiasSlider, m_LODBiasText);
}

void DebugQualitySettingsMenu::MaxLODLevelOnValueChanged()
{
    Take(Picture::Quality().finestLod, m_maxLODLevelSlider, m_maxLODLevelText);
}

void DebugQualitySettingsMenu::TerrainDensityMultiplierOnValueChanged()
{
    // The terrain numbers are open fields of DeviceQuality, so Take can write them in place.
    Take(Device().TerrainDetailObjectDensityMultiplier, m_terrainDensitySlider, m_terrainDensityText);
}

void DebugQualitySettingsMenu::TerrainPixelErrorOnValueChanged()
{
    Take(Device().TerrainHeightMapPixelError, m_terrainPixelErrorSlider, m_terrainPixelErrorText);
}

void DebugQualitySettingsMenu::TerrainMaxLODOnValueChanged()
{
    Take(Device().TerrainHeightMapMaximumLOD, m_terrainMaxLODSlider, m_terrainMaxLODText);
}

// Changes the label only. The scale in Device() stays as it is during the drag, until
// ApplyOnClick.
void DebugQualitySettingsMenu::GameScaleFactorOnValueChanged()
{
    ShowNumber(m_gameScaleFactorText, m_gameScaleFactorSlider->Value());
}

void DebugQualitySettingsMenu::UIScaleFactorOnValueChanged()
{
    ShowNumber(m_uiScaleFactorText, m_uiScaleFactorSlider->Value());
}

// Passes on both scales, even if only one slider was moved. The resolution is shown last, so that
// its label gets the size that the screen reports after both calls.
void DebugQualitySettingsMenu::ApplyOnClick()
{
    Device().SetupGameScaleFactor(m_gameScaleFactorSlider->Value());
    Device().SetupUIScaleFactor(m_uiScaleFactorSlider->Value());
    ShowResolution();
}

// One step through the levels at a time

void DebugCycleQualitySettings::Describe(engine::TypeBuilder<DebugCycleQualitySettings>& type)
{
    type.Field("m_qualityText", &DebugCycleQualitySettings::m_qualityText)
        .Method("CycleQualitySettingUp", &DebugCycleQualitySettings::CycleQualitySettingUp)
        .Method("CycleQualitySettingDown", &DebugCycleQualitySettings::CycleQualitySettingDown);
}

void DebugCycleQualitySettings::CycleQualitySettingUp()
{
    Device().IncrementQualityLevel();
    RefreshQualityButton();
}

void DebugCycleQualitySettings::CycleQualitySettingDown()
{
    Device().DecrementQualityLevel();
    RefreshQualityButton();
}

// The level is read back from Device() instead of being counted here, so the label shows what a
// step really led to.
void DebugCycleQualitySettings::RefreshQualityButton()
{
    DebugTexts::Show(m_qualityText, "Quality:\n" + base::EnumToText(Device().CurrentQualitySetting()));
}

void GraphicsDebugWidget::OnCreate()
{
    // Inactive children are searched too. If there is no label, OnUpdate returns at once.
    m_debugText = GetObject()->GetComponentInChildren<engine::TextLabel>(engine::Inactive::Include);
}

void GraphicsDebugWidget::OnUpdate()
{
    // The condition is asked on each update, so the readout can start and stop while the game
    // runs. When it is not met the label is left alone and keeps its last text.
    if (!m_debugText || !AppDebugCondition().ConditionMet())
        return;
    m_debugText->SetText(StringUtils::Format("Device Quality: {0}\nLOD: {1}\n",
                                             base::EnumToText(Device().CurrentQualitySetting()),
                                             Picture::Quality().lodBias));
    m_debugText->SetColour(engine::Colour(0.0f, 1.0f, 0.0f));
}
