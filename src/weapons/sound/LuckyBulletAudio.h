#pragma once

#include "weapons/sound/AudioComponent.h"

/// A special round has a sound of its own.
class LuckyBulletAudio : public AudioComponent
{
    ENGINE_TYPE_PLAIN(LuckyBulletAudio, AudioComponent)

public:
    static constexpr const char* SPECIAL_SHOT_FIRED_AUDIO_KEY = "LuckyShot";

    void WeaponAction(bool triggerHeld) override;
};
