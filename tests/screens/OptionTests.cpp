/*
 * Builds the sound and control settings from bare scene objects and drives them the way a slider,
 * a mute button or a mirror toggle would. Each test makes the profile first, sets the components'
 * fields by name, hooks the control's change event to its handler and calls RefreshUI before it
 * acts. The checks then compare two results of the same action: how the parts look and which value
 * lands in the profile.
 */
#include "support/Fields.h"
#include "support/GameFixture.h"

#include "engine/controls/Images.h"
#include "engine/controls/Slider.h"
#include "engine/sound/Sound.h"
#include "player/input/PlayerInputManager.h"
#include "presentation/sound/AudioManager.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/SettingsOverlay.h"
#include "screens/menu/options/AudioControlUI.h"
#include "screens/menu/options/ControlsOptionUI.h"
#include "screens/menu/options/MenuControlUI.h"

using namespace engine;

namespace
{

using Options = GameTest;

TEST_F(Options, MutingRestsTheSliderAndKeepsTheVolume)
{
    PlayerProfile& profile = MakeProfile();
    m_game->AudioManager = AddPart<AudioManager>("Audio");
    auto* slider = SceneObject::Create("Slider")->AddComponent<Slider>();
    auto* fill = SceneObject::Create("Fill", slider->GetObject())->AddComponent<SpriteImage>();
    SceneObject* icon = SceneObject::Create("Muted");
    auto* music = AddPart<AudioControlUI>("Music");
    SetField(*music, "m_slider", Ref<Slider>(slider));
    SetField(*music, "m_sliderFillImage", Ref<Graphic>(fill));
    SetField(*music, "m_muteIcon", Ref<SceneObject>(icon));
    // Nothing else connects the two here: the 0.4 set below reaches the profile through this
    // listener.
    slider->OnValueChanged().AddListener(music, &AudioControlUI::MusicVolumeChanged);

    music->RefreshUI();
    EXPECT_FALSE(icon->ActiveSelf());
    slider->SetValue(0.4f);
    EXPECT_FLOAT_EQ(profile.GetValue(ProfileKeys::MusicVolume).ToSingle(), 0.4f);

    music->ToggleOnClick();
    EXPECT_TRUE(icon->ActiveSelf());
    EXPECT_FALSE(slider->IsInteractable());
    EXPECT_FLOAT_EQ(fill->GetColour().a, 0.5f);
    // Calls the handler directly, as if a muted slider still reported a movement. The 0.9 must be
    // dropped, because the kept 0.4 is what the slider shows again after the second click.
    music->MusicVolumeChanged(0.9f);
    EXPECT_FLOAT_EQ(music->Volume(), 0.4f);

    music->ToggleOnClick();
    EXPECT_FALSE(icon->ActiveSelf());
    EXPECT_TRUE(slider->IsInteractable());
    EXPECT_FLOAT_EQ(fill->GetColour().a, 1.0f);
    EXPECT_FLOAT_EQ(slider->Value(), 0.4f);
}

TEST_F(Options, MirroredControlsKeepTheWayToPlay)
{
    PlayerProfile& profile = MakeProfile();
    auto* overlay = AddPart<SettingsOverlay>("Settings");
    const auto makeButton = [&](int scheme) {
        SceneObject* object = SceneObject::Create("Scheme");
        // The object stays inactive until its fields are set, so the component is never active
        // with half of them missing.
        object->SetActive(false);
        auto* button = object->AddComponent<ControlsOptionUI>();
        // "On" has to be created before "Off": isLit reads child 0 and takes it for the lit image.
        SetField(*button, "m_onImage", Ref<SceneObject>(SceneObject::Create("On", object)));
        SetField(*button, "m_offImage", Ref<SceneObject>(SceneObject::Create("Off", object)));
        SetField(*button, "m_controlsOptionIndex", scheme);
        SetField(*button, "m_settingsScreen", Ref<SettingsOverlay>(overlay));
        object->SetActive(true);
        return button;
    };
    // Schemes 1 and 4 are mirror images of each other: switching the toggle on turns 1 into 4, and
    // switching it off leads back to 1.
    const ControlsOptionUI* regular = makeButton(1);
    const ControlsOptionUI* mirrored = makeButton(4);
    const auto isLit = [](const ControlsOptionUI* button) { return button->GetObject()->Child(0)->ActiveSelf(); };

    auto* toggle = SceneObject::Create("Mirror")->AddComponent<Toggle>();
    SceneObject* left = SceneObject::Create("Left");
    auto* controls = AddPart<SettingsMenuControlUI>("Controls");
    SetField(*controls, "m_regularControls", Ref<SceneObject>(SceneObject::Create("Right")));
    SetField(*controls, "m_mirroredControls", Ref<SceneObject>(left));
    SetField(*controls, "m_mirrorToggle", Ref<Toggle>(toggle));
    SetField(*controls, "m_settingsScreen", Ref<SettingsOverlay>(overlay));
    toggle->OnValueChanged().AddListener(static_cast<MenuControlUI*>(controls), &MenuControlUI::MirrorControls);

    controls->RefreshUI();
    EXPECT_FALSE(left->ActiveSelf());
    toggle->SetIsOn(true);
    EXPECT_TRUE(left->ActiveSelf());
    EXPECT_EQ(profile.GetValue(ProfileKeys::InputScheme).ToInt32(), 4);
    EXPECT_TRUE(isLit(mirrored));
    EXPECT_FALSE(isLit(regular));
    toggle->SetIsOn(false);
    EXPECT_EQ(profile.GetValue(ProfileKeys::InputScheme).ToInt32(), 1);
    EXPECT_TRUE(isLit(regular));

    // The control last sees scheme 1 and is then dismissed. The overlay's change to 5 comes after
    // that, so mirroring still starts from 1 and gives 4.
    controls->RefreshUI();
    controls->OnDismiss();
    overlay->SelectInputScheme(5);
    controls->MirrorControls(true);
    EXPECT_EQ(profile.GetValue(ProfileKeys::InputScheme).ToInt32(), 4) << "what it does not show, it does not follow";
}

} // namespace
