#include "graphics/RegisterTypes.h"

#include "graphics/CutsceneParticlePlayer.h"
#include "graphics/GraphicsManager.h"
#include "graphics/LineTracer.h"
#include "graphics/MuzzleFlashEffectPlayer.h"
#include "graphics/ParticleGroup.h"
#include "graphics/ParticlePlayer.h"
#include "graphics/ParticlePlayerAutomatic.h"
#include "graphics/ParticlePlayerMelee.h"

void RegisterGraphicsTypes()
{
    engine::TypeRegistry::Add<GraphicsManager, LineTracer, ParticleGroup, ParticlePlayer>();
    engine::TypeRegistry::Add<CutsceneParticlePlayer, MuzzleFlashEffectPlayer, ParticlePlayerAutomatic,
                              ParticlePlayerMelee>();
}
