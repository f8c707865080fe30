/*
 * Destroys its object a set number of physics steps after Initiate was called.
 */
#include "game/props/TracerSpawn.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

void TracerSpawn::Describe(engine::TypeBuilder<TracerSpawn>& type)
{
    type.Field("m_framesVisible", &TracerSpawn::m_framesVisible).Method("Initiate", &TracerSpawn::Initiate);
}

void TracerSpawn::OnPhysicsStep()
{
    // Counting waits for m_set. With m_framesVisible at 1, the first step counts and the second
    // destroys.
    if (m_set && m_currentFrames++ >= m_framesVisible)
        engine::Destroy(GetObject());
}
