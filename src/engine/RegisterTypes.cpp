#include "engine/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/sound/SoundEventList.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundSource.h"

namespace engine
{

void RegisterEngineTypes()
{
    TypeRegistry::Add<SoundEventList, SoundListener, SoundSource>();
}

} // namespace engine
