#pragma once

#include "base/StandIn.h"
#include "engine/sound/Sound.h"

#include <string_view>

/// The game's sounds by name. The player's wish for silence is not heard yet.
STAND_IN class Audio
{
public:
    static constexpr std::string_view MenuTransition = "SFX/Screen/Transition";
    static constexpr std::string_view ButtonDefault = "SFX/Button/Press";
    static constexpr std::string_view ButtonPCPurchaseSmall = "SFX/Button/PCPurchaseSmall";
    static constexpr std::string_view ButtonPCPurchaseLarge = "SFX/Button/PCPurchaseLarge";

    static void PlaySoundEvent(std::string_view event, const engine::SceneObject* object = nullptr)
    {
        if (!event.empty())
            engine::Sound::Post(event, engine::SoundAction::Play, object);
    }
    static void ApplyCurrentMuteSettings() {}
};
