/*
 * Adds the weapon sound components to the engine's type registry in one call, base classes as well
 * as those derived from them.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/sound/AudioComponent.h"
#include "weapons/sound/BeamAudio.h"
#include "weapons/sound/BlackoutTimeChangeAudio.h"
#include "weapons/sound/CustomSecondaryFireAudioComponent.h"
#include "weapons/sound/DualModeAudioComponent.h"
#include "weapons/sound/LuckyBulletAudio.h"
#include "weapons/sound/MinigunAudioComponent.h"
#include "weapons/sound/StunGunAudioComponent.h"

void RegisterWeaponSoundTypes()
{
    // The order is alphabetical and does not follow inheritance: AlternatingBeamAudio is added
    // before its base AudioComponent, and BeamAudio just after its base BaseLoopAudio.
    engine::TypeRegistry::Add<AlternatingBeamAudio>();
    engine::TypeRegistry::Add<AudioComponent>();
    engine::TypeRegistry::Add<BaseLoopAudio>();
    engine::TypeRegistry::Add<BeamAudio>();
    engine::TypeRegistry::Add<BlackoutTimeChangeAudio>();
    engine::TypeRegistry::Add<CustomSecondaryFireAudioComponent>();
    engine::TypeRegistry::Add<DualModeAudioComponent>();
    engine::TypeRegistry::Add<LuckyBulletAudio>();
    engine::TypeRegistry::Add<MinigunAudioComponent>();
    engine::TypeRegistry::Add<StunGunAudioComponent>();
}
