/*
 * Keeps one sound at the most recently activated prop part that has a given tag. The spawner
 * creates the source under the world's object and hands over event and tag; from then on the
 * world's OnPropActivated drives it.
 */
#include "presentation/places/MovingAudioSource.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "presentation/sound/Audio.h"

#include <utility>

void MovingAudioSource::Describe(engine::TypeBuilder<MovingAudioSource>& type)
{
    type.Field("m_audioClipName", &MovingAudioSource::m_audioClipName)
        .Field("m_targetTag", &MovingAudioSource::m_targetTag);
}

void MovingAudioSourceSpawner::Describe(engine::TypeBuilder<MovingAudioSourceSpawner>& type)
{
    type.Field("m_audioClipName", &MovingAudioSourceSpawner::m_audioClipName)
        .Field("m_targetTag", &MovingAudioSourceSpawner::m_targetTag);
}

void MovingAudioSource::SetSound(std::string event, std::string targetTag)
{
    m_audioClipName = std::move(event);
    m_targetTag = std::move(targetTag);
}

void MovingAudioSource::OnStart()
{
    m_playing = false;
    GameContext::Instance()->WorldManager->OnPropActivated.Add(this, &MovingAudioSource::OnPropActivated);
}

void MovingAudioSource::OnPropActivated(engine::SceneObject& prop)
{
    const engine::SceneObject* const target = prop.FindBelowByTag(m_targetTag);
    // A prop without the tagged part leaves the source where it is, still playing if it was.
    if (!target)
        return;
    Transform().SetPosition(target->Transform().Position());
    // The exchange returns the old value, so only the first match plays the event; later ones just
    // move it.
    if (!std::exchange(m_playing, true))
        Audio::PlaySoundEvent(m_audioClipName, GetObject());
}

void MovingAudioSourceSpawner::OnStart()
{
    engine::SceneObject* const world = GameContext::Instance()->WorldManager->GetObject();
    // The event name is first read when a prop matches, so SetSound has to come before that.
    engine::SceneObject::Create("MovingAudioSource", world)
        ->AddComponent<MovingAudioSource>()
        ->SetSound(m_audioClipName, m_targetTag);
}
