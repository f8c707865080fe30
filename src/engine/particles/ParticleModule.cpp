/*
 * Steps the enabled particle systems by Time::Delta() in each Layout call.
 */
#include "engine/particles/ParticleModule.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/time/Time.h"

namespace engine
{

void ParticleModule::Layout()
{
    ParticleSystem::AdvanceAll(Time::Delta());
}

} // namespace engine
