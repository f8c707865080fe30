/*
 * Plays sound events on its own object; PlaySound is registered by name so that it can be called
 * from outside the code.
 */
#include "game/props/PropSound.h"

#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"

void PropSound::Describe(engine::TypeBuilder<PropSound>& type)
{
    type.Field("m_whenItAppears", &PropSound::m_whenItAppears).Method("PlaySound", &PropSound::PlaySound);
}

void PropSound::PlaySound(std::string event)
{
    Audio::PlaySoundEvent(event, GetObject());
}
