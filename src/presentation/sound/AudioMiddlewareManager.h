#pragma once

#include "engine/sound/SoundManager.h"

/// Where the game's sounds are kept from start to end. Those of a level come and go below it.
class AudioMiddlewareManager : public engine::SoundManager
{
    ENGINE_TYPE_PLAIN(AudioMiddlewareManager, engine::SoundManager)
};
