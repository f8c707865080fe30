#include "engine/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/assets/ContentNames.h"
#include "engine/input/InputNames.h"
#include "engine/sound/SoundEventList.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundSource.h"

namespace engine
{

void RegisterEngineTypes()
{
    TypeRegistry::Add<ContentNames, InputNames, SoundEventList, SoundListener, SoundSource>();
}

} // namespace engine
