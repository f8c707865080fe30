/*
 * Makes debug controls by copying template objects below a parent, setting their texts and
 * attaching callbacks. Dragging a slider and clicking its two buttons both end in
 * UpdateSliderProperty, which moves the slider, rewrites its label and calls the action. Toggle
 * buttons call the virtual UpdateToggleButtonProperty, so the derived panel keeps the state.
 * DebugInvisibilitySettings fills its panel this way in Init, which copies the actions into the
 * controls: they have to be assigned before that call.
 */
#include "devtools/settings/FeatureSettingsDebugHandler.h"

#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

using engine::SceneObject;
using engine::TextLabel;

namespace
{

// What one click adds or takes away, whatever the range of the slider: 0.50 becomes 0.51 or 0.49.
constexpr float ButtonStep = 0.01f;
constexpr float LeastSetting = 0.1f;

// The copy is switched on explicitly, so the template itself can be kept inactive. The template
// must be set, as it is dereferenced here.
SceneObject& Show(const engine::Ref<SceneObject>& original, SceneObject* parent)
{
    SceneObject* copy = engine::Instantiate(*original, parent);
    copy->SetActive(true);
    return *copy;
}

// Each button or slider template needs a TextLabel on it or below it, active or not.
TextLabel& LabelOf(const SceneObject& object)
{
    return *object.GetComponentInChildren<TextLabel>(engine::Inactive::Include);
}

} // namespace

void FeatureSettingsDebugHandler::Describe(engine::TypeBuilder<FeatureSettingsDebugHandler>& type)
{
    type.Field("m_gridTemplate", &FeatureSettingsDebugHandler::m_gridTemplate)
        .Field("m_buttonTemplate", &FeatureSettingsDebugHandler::m_buttonTemplate)
        .Field("m_sliderTemplate", &FeatureSettingsDebugHandler::m_sliderTemplate);
}

// Derived panels that do not override this inherit it, DebugInvisibilitySettings among them.
void FeatureSettingsDebugHandler::OnCreate()
{
    engine::Destroy(GetObject());
}

SceneObject* FeatureSettingsDebugHandler::MakeGrid(SceneObject* parent) const
{
    return &Show(m_gridTemplate, parent);
}

// The template needs its SpriteImage and its Button on the top object, while the label may sit
// further down.
engine::Button* FeatureSettingsDebugHandler::MakeButton(SceneObject* parent, const std::string& text,
                                                        std::function<void()> actionOnClick,
                                                        const engine::Colour& color) const
{
    SceneObject& object = Show(m_buttonTemplate, parent);
    LabelOf(object).SetText(text);
    object.GetComponent<engine::SpriteImage>()->SetColour(color);
    auto* button = object.GetComponent<engine::Button>();
    // The action may be empty: MakeToggleButton passes none and adds a listener of its own, so it
    // is tested before the call.
    button->OnClick().AddListener(button, [action = std::move(actionOnClick)](const engine::Argument&) {
        if (action)
            action();
    });
    return button;
}

engine::Button* FeatureSettingsDebugHandler::MakeToggleButton(SceneObject* parent, const std::string& initialText,
                                                              ToggleAction actionOnClick, const engine::Colour& color,
                                                              std::string textOn, std::string textOff)
{
    engine::Button* button = MakeButton(parent, initialText, {}, color);
    const engine::Ref<TextLabel> label = &LabelOf(*button->GetObject());
    // Registered for this handler and not for the button, because the listener calls back into the
    // handler. The label shows initialText until the first click.
    button->OnClick().AddListener(this, [this, label, action = std::move(actionOnClick), on = std::move(textOn),
                                         off = std::move(textOff)](const engine::Argument&) {
        UpdateToggleButtonProperty(action, on, off, *label);
    });
    return button;
}

engine::Slider* FeatureSettingsDebugHandler::MakeSlider(SceneObject* parent, std::string text,
                                                        NumberAction actionOnDrag, float minValue, float maxValue,
                                                        float initialValue)
{
    SceneObject& object = Show(m_sliderTemplate, parent);
    TextLabel& label = LabelOf(object);
    label.SetText(StringUtils::Format("{0} {1}", text, initialValue));
    auto* slider = object.GetComponentInChildren<engine::Slider>();
    slider->SetRange(minValue, maxValue);
    slider->SetValueSilently(initialValue);
    // Shared by the drag and the buttons, with byButtons telling a step from a new value. The text
    // is moved in here, so the label had to be written before this line.
    const auto update = [action = std::move(actionOnDrag), slider = engine::Ref(slider), text = std::move(text),
                         label = engine::Ref(&label)](float value, bool byButtons) {
        UpdateSliderProperty(action, *slider, value, text, *label, byButtons);
    };
    slider->OnValueChanged().AddListener(slider,
                                         [update](const engine::Argument& value) { update(value.As<float>(), false); });
    // The first button found lowers the value and those after it raise it, so the order of the
    // buttons in the template matters.
    float step = -ButtonStep;
    for (engine::Button* button : object.GetComponentsInChildren<engine::Button>())
    {
        button->OnClick().AddListener(button, [update, step](const engine::Argument&) { update(step, true); });
        step = ButtonStep;
    }
    return slider;
}

float FeatureSettingsDebugHandler::UpdateSliderProperty(const NumberAction& action, engine::Slider& slider,
                                                        float increaseValue, const std::string& text,
                                                        TextLabel& textObject, bool updatedByButtons)
{
    // With the slider at 0.50, a step of -0.01 by button gives 0.49, while a drag to 0.70 passes
    // 0.70 and is taken as it is. Setting it silently keeps a drag from setting off its own
    // listener again.
    slider.SetValueSilently(updatedByButtons ? slider.Value() + increaseValue : increaseValue);
    textObject.SetText(StringUtils::Format("{0} {1:N2}", text, slider.Value()));
    // The value is read back from the slider, so the label, the action and the result agree on
    // what it holds.
    if (action)
        action(slider.Value());
    return slider.Value();
}

void DebugInvisibilitySettings::Describe(engine::TypeBuilder<DebugInvisibilitySettings>& type)
{
    type.Field("m_settingsPanel", &DebugInvisibilitySettings::m_settingsPanel)
        .Field("m_sliderPanel", &DebugInvisibilitySettings::m_sliderPanel)
        .Field("m_buttonsPanel", &DebugInvisibilitySettings::m_buttonsPanel)
        .Method("PauseGame", &DebugInvisibilitySettings::PauseGame);
}

void DebugInvisibilitySettings::OnStart()
{
    m_settingsPanel->SetActive(false);
}

// Adds a new set of controls on each call, so it is meant to run once for a panel. An action that
// is left empty still gets its control, which then changes nothing but its own display.
void DebugInvisibilitySettings::Init(const InvisibilityData& debugData)
{
    m_debugData = debugData;
    const auto add = [this](const char* text, const NumberAction& action, float maximum, float value) {
        MakeSlider(m_sliderPanel.get(), text, action, LeastSetting, maximum, value);
    };
    add("Effect Duration: ", UpdateInvisibleDuration, 120, debugData.InvisibleDuration);
    add("Percentage of time to apply effect Exit: ", UpdateTimeLeftToApplyExitPercentage, 100,
        debugData.TimeLeftToApplyExitPercentage);
    add("Time left after effect interrupted: ", UpdateTimeBrokenEffect, 3, debugData.TimeBrokenEffect);
    add("Recover vulnerability time: ", UpdateRecoverVulnerabilityTime, 5, debugData.RecoverVulnerabilityTime);
    add("Dither Range during Exit: ", UpdateDitherRangeWhileExit, 8, debugData.DitherRangeWhileExit);
    add("Max loads: ", UpdateMaxLoads, 8, debugData.MaxLoads);
    MakeButton(m_buttonsPanel.get(), "Add ammo +1", UpdateSecondaryEffectAmmo, engine::Colour(1.0f, 1.0f, 1.0f));
}

void DebugInvisibilitySettings::UpdateToggleButtonProperty(const ToggleAction& action, const std::string& textOn,
                                                           const std::string& textOff, TextLabel& textObject)
{
    // Flipped before the action runs, so the action gets the new state. The flag starts as true:
    // the first click passes false and shows textOff. It is one flag for the whole panel,
    // whichever toggle button was clicked.
    m_useCoolDown = !m_useCoolDown;
    if (action)
        action(m_useCoolDown);
    textObject.SetText(m_useCoolDown ? textOn : textOff);
}

void DebugInvisibilitySettings::PauseGame(bool pause)
{
    // Resuming sets the scale to 1, whatever it was before the pause.
    engine::Time::SetScale(pause ? 0.0f : 1.0f);
}
