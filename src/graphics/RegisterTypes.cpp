#include "graphics/RegisterTypes.h"

#include "graphics/GraphicsManager.h"
#include "graphics/ParticleGroup.h"
#include "graphics/ParticlePlayer.h"

void RegisterGraphicsTypes()
{
    engine::TypeRegistry::Add<GraphicsManager, ParticleGroup, ParticlePlayer>();
}
