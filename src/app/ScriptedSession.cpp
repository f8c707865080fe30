/*
 * Feeds the script by game time; without seconds it never quits the engine.
 */
#include "app/ScriptedSession.h"

#include "engine/time/Time.h"

void ScriptedSession::ReadInput()
{
    const float now = engine::Time::UnscaledGame();
    m_input.Play(now);
    if (m_seconds && now >= *m_seconds)
        engine::Engine::Instance().Quit();
}
