#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <cstdint>

/// How a button, or a toggle, sounds when it is pressed.
class ButtonAudioTrigger : public engine::Component
{
    ENGINE_TYPE(ButtonAudioTrigger, engine::Component)

public:
    enum class ButtonSound : int32_t
    {
        Default,
        Play,
        CTA,
        Back,
        LootbagContinue,
        None,
        ChapterSelect,
        LootbagDone,
        Next,
        SCPurchase,
        PCPurchaseSmall,
        PCPurchaseLarge,
        Store,
        Armoury,
        Story,
        Daily,
        Buy,
        Unlock,
        Frame,
    };
    ENUM_NAMES_IN_CLASS(ButtonSound, Default, Play, CTA, Back, LootbagContinue, None, ChapterSelect, LootbagDone, Next,
                        SCPurchase, PCPurchaseSmall, PCPurchaseLarge, Store, Armoury, Story, Daily, Buy, Unlock, Frame)

    /// Lets everything below that can be pressed be heard.
    static void AddButtonSoundsToHierarchy(engine::SceneObject& root);

    void PlaySound();

private:
    ButtonSound m_buttonSound = ButtonSound::Default;
};
