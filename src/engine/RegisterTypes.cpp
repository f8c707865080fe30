#include "engine/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/assets/ContentNames.h"
#include "engine/input/InputNames.h"
#include "engine/sound/RandomClips.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/SoundEventList.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundManager.h"
#include "engine/sound/SoundSource.h"

namespace engine
{

void RegisterEngineTypes()
{
    TypeRegistry::Add<ContentNames, InputNames>();

    AssetKinds::Add("sound", SoundSet::StaticType());
    AssetKinds::Add("mixer", SoundMix::StaticType());
    TypeRegistry::Add<RandomClips, SoundBank, SoundEventList, SoundListener, SoundManager, SoundSource>();
}

} // namespace engine
