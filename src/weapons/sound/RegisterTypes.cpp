#include "weapons/RegisterTypes.h"

#include "weapons/sound/AudioComponent.h"
#include "weapons/sound/BlackoutTimeChangeAudio.h"
#include "weapons/sound/CustomSecondaryFireAudioComponent.h"
#include "weapons/sound/DualModeAudioComponent.h"

void RegisterWeaponSoundTypes()
{
    engine::TypeRegistry::Add<AudioComponent>();
    engine::TypeRegistry::Add<BlackoutTimeChangeAudio>();
    engine::TypeRegistry::Add<CustomSecondaryFireAudioComponent>();
    engine::TypeRegistry::Add<DualModeAudioComponent>();
}
