#pragma once

#include "engine/sound/SoundEventList.h"

/// Names of sounds that are registered together with those of other lists, once a frame.
class OptimisedEventListComponent : public engine::SoundEventList
{
    ENGINE_TYPE_PLAIN(OptimisedEventListComponent, engine::SoundEventList)

protected:
    void OnEnable() override;
    void OnDisable() override;
};
