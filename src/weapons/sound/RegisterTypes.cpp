#include "weapons/RegisterTypes.h"

#include "weapons/sound/AudioComponent.h"
#include "weapons/sound/DualModeAudioComponent.h"

void RegisterWeaponSoundTypes()
{
    engine::TypeRegistry::Add<AudioComponent>();
    engine::TypeRegistry::Add<DualModeAudioComponent>();
}
