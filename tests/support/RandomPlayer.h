#pragma once

#include "engine/input/InputEvents.h"
#include "engine/maths/Random.h"
#include "game/WorldManager.h"
#include "player/running/PlayerMovement.h"
#include "support/PractisedPlayer.h"
#include "support/SteppedGame.h"

#include <iterator>
#include <memory>

/// Runs that go as chance has it.

/// Holds and lets go of whatever it likes.
class RandomPlayer
{
public:
    explicit RandomPlayer(int framesBetweenKeys = 12) : m_framesBetweenKeys(framesBetweenKeys) {}
    ~RandomPlayer()
    {
        for (const engine::Key key : Keys)
            engine::InputQueue::Add(engine::KeyEvent{key, false});
    }
    void Play()
    {
        if (engine::Random::Range(0, m_framesBetweenKeys) == 0)
            engine::InputQueue::Add(
                engine::KeyEvent{Keys[engine::Random::Range(0, std::size(Keys))], engine::Random::Range(0, 2) == 0});
    }

private:
    static constexpr engine::Key Keys[] = {engine::Key::A,     engine::Key::D, engine::Key::Space,
                                           engine::Key::Space, engine::Key::R, engine::Key::G};

    int m_framesBetweenKeys;
};

/// Takes the invincible past what they run against for ever; others die there.
class WayAround
{
public:
    void Check()
    {
        if (!SteppedGame::World())
            return;
        engine::Transform& player = SteppedGame::World()->m_playerPhysics->Transform();
        const engine::Vector3 place = player.Position();
        ++m_framesWithoutProgress;
        if (place.z > m_furthest + 0.5f)
        {
            m_furthest = place.z;
            m_framesWithoutProgress = 0;
        }
        if (m_framesWithoutProgress > 10 * 50)
            player.SetPosition({0, place.y + 1, place.z + 4});
    }

private:
    float m_furthest = 0; // metres
    int m_framesWithoutProgress = 0;
};

/// A beginner, somebody who knows the game, or one who only hits keys. The others hit one too many now and then.
class AnyPlayer
{
public:
    AnyPlayer() : AnyPlayer(engine::Random::Range(0, 5)) {}

    /// Once a frame.
    void Play()
    {
        if (m_player)
            m_player->Play();
        m_keys.Play();
    }

private:
    explicit AnyPlayer(int who) : m_keys(who == 0 ? 6 : 60)
    {
        if (who > 2)
            m_player = std::make_unique<PractisedPlayer>();
        else if (who > 0)
            m_player = std::make_unique<ScriptedPlayer>();
    }

    std::unique_ptr<ScriptedPlayer> m_player; // lets go of its keys at the end
    RandomPlayer m_keys;
};
