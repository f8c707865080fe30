/*
 * Gives buttons and toggles a sound when they are pressed. AddButtonSoundsToHierarchy walks a tree
 * of controls, makes sure that each has a ButtonAudioTrigger and hooks PlaySound to its event;
 * PlaySound then turns the chosen ButtonSound into an event name. It can run again over the same
 * tree without doubling the sounds.
 */
#include "presentation/sound/ButtonAudioTrigger.h"

#include "engine/controls/Selectable.h"
#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"

namespace
{

std::string_view EventOf(ButtonAudioTrigger::ButtonSound sound)
{
    using Sound = ButtonAudioTrigger::ButtonSound;
    // Default leaves the switch and shares the last return with numbers that match no case, so an
    // unknown value from data still clicks. None differs from it: it returns an empty name.
    switch (sound)
    {
    case Sound::Default:
        break;
    case Sound::None:
        return {};
    case Sound::Play:
        return Audio::ButtonPlay;
    case Sound::CTA:
        return Audio::ButtonCTA;
    case Sound::Back:
        return Audio::ButtonBack;
    case Sound::LootbagContinue:
        return Audio::ButtonLootbagContinue;
    case Sound::ChapterSelect:
        return Audio::ButtonChapterSelect;
    case Sound::LootbagDone:
        return Audio::ButtonLootbagDone;
    case Sound::Next:
        return Audio::ButtonNext;
    case Sound::SCPurchase:
        return Audio::ButtonSCPurchase;
    case Sound::PCPurchaseSmall:
        return Audio::ButtonPCPurchaseSmall;
    case Sound::PCPurchaseLarge:
        return Audio::ButtonPCPurchaseLarge;
    case Sound::Store:
        return Audio::ButtonStore;
    case Sound::Armoury:
        return Audio::ButtonArmoury;
    case Sound::Story:
        return Audio::ButtonStory;
    case Sound::Daily:
        return Audio::ButtonDaily;
    case Sound::Buy:
        return Audio::ButtonBuy;
    case Sound::Unlock:
        return Audio::HUBModeUnlock;
    case Sound::Frame:
        return Audio::ButtonFrame;
    }
    return Audio::ButtonDefault;
}

/// Once, also when the control was there before its list was built anew.
template <typename Binding>
void LetBeHeard(const engine::Component& control, Binding& pressed)
{
    // A trigger that is already there keeps the sound set on it; a new one starts with Default.
    auto* const trigger = control.GetObject()->GetOrAddComponent<ButtonAudioTrigger>();
    pressed.RemoveListener(trigger, &ButtonAudioTrigger::PlaySound);
    pressed.AddListener(trigger, &ButtonAudioTrigger::PlaySound);
}

} // namespace

void ButtonAudioTrigger::Describe(engine::TypeBuilder<ButtonAudioTrigger>& type)
{
    type.Field("m_buttonSound", &ButtonAudioTrigger::m_buttonSound);
}

void ButtonAudioTrigger::AddButtonSoundsToHierarchy(engine::SceneObject& root)
{
    // Inactive controls are included, since a panel hidden now may be opened later without another
    // pass.
    for (engine::Button* button : root.GetComponentsInChildren<engine::Button>(engine::Inactive::Include))
        LetBeHeard(*button, button->OnClick());
    // PlaySound takes no value, so a toggle sounds the same whether it goes on or off.
    for (engine::Toggle* toggle : root.GetComponentsInChildren<engine::Toggle>(engine::Inactive::Include))
        LetBeHeard(*toggle, toggle->OnValueChanged());
}

void ButtonAudioTrigger::PlaySound()
{
    Audio::PlaySoundEvent(EventOf(m_buttonSound));
}
