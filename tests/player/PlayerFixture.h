/*
 * Sets up a road, a world that loads no level and the shipped player, and moves them on frame by
 * frame with scripted input. The constructor loads the content and ties the world to the level and
 * header kept here, StartRun creates the player and starts the run, and Play lets time pass. Until
 * StartRun has been called there is no movement component, so Place must not be used before it.
 */
#pragma once

#include "app/GameTypes.h"
#include "content/levels/LevelDefinition.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/ContentNames.h"
#include "engine/controls/EventSystem.h"
#include "engine/input/InputNames.h"
#include "engine/input/InputScript.h"
#include "engine/physics/BoxCollider.h"
#include "game/WorldManager.h"
#include "game/world/Layers.h"
#include "player/GamepadManager.h"
#include "player/dying/PlayerDeath.h"
#include "player/input/PlayerInput.h"
#include "player/input/PlayerInputManager.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "support/Folders.h"
#include "support/GameFixture.h"

/// The player as they ship, on a bare road that runs along +Z.
class PlayerTest : public GameTest
{
protected:
    PlayerTest()
    {
        RegisterGameTypes();
        m_resources = engine::AssetBundle::LoadFromFile(BuildRoot() / "content" / "resources");
        m_resources->Load<engine::ContentNames>(engine::ContentNames::File);
        m_resources->Load<engine::InputNames>("Controls")->Use();
        AddPart<engine::EventSystem>("EventSystem");
        MakeProfile();
        m_world = AddPart<WorldManager>("World");
        m_world->SetEnabled(false); // it would load a level
        // The world gets pointers to the fixture's own members, so a test can change the level or
        // the header before the run or during it.
        m_world->m_levelDefinition = &m_level;
        m_world->m_levelDefinitionHeader = &m_header;
        // The centre lies half the thickness below zero, which puts the surface at y = 0. The road
        // covers x from -20 to 20 and z from -50 to 250, about 20 seconds of running from the
        // origin.
        AddBox({0.0f, -0.5f, 100.0f}, {40.0f, 1.0f, 300.0f}, Constants::LayerGround);
    }
    ~PlayerTest() override { m_resources->Unload(true); }

    // The collider is centred on the object, so callers may turn or move the returned box
    // afterwards and the ground goes with it.
    static engine::SceneObject* AddBox(const engine::Vector3& centre, const engine::Vector3& size,
                                       int layer = Constants::LayerProp)
    {
        engine::SceneObject* box = engine::SceneObject::Create("Box");
        box->SetLayer(layer);
        box->Transform().SetPosition(centre);
        box->AddComponent<engine::BoxCollider>()->SetBox({}, size);
        return box;
    }

    /// Puts the player at the start and lets them run.
    PlayerMovement& StartRun()
    {
        m_game->GamepadManager = engine::Instantiate(*m_resources->Load<engine::SceneObject>("Prefabs/GamepadManager"))
                                     ->GetComponent<GamepadManager>();
        m_player = engine::Instantiate(*m_resources->Load<engine::SceneObject>("Player/_PLAYER"));
        // Only these errors, logged up to here, are dropped. All others stay in m_errors, so a
        // test can still demand that it is empty.
        std::erase_if(m_errors, [](const std::string& error) { // these players carry no weapons
            return error.find("AmmoDefinitionList") != std::string::npos;
        });
        m_movement = m_player->GetComponentInChildren<PlayerMovement>();
        m_movement->Transform().SetPosition(m_start);
        Step();
        m_movement->Init();
        // The world counts as loaded only after Init, and two more frames pass before the caller
        // gets the player, who may therefore be slightly past m_start.
        m_world->m_loaded = true;
        Step(2);
        return *m_movement;
    }
    /// What hands do meanwhile; see InputScript.
    void Play(std::string_view script, float seconds)
    {
        constexpr float Frame = 0.02f;
        engine::InputScript input(script);
        // Script times count from the start of each call. Input is played before the step, so a
        // key pressed at 0 already works in the first frame. A part of a frame counts as a whole
        // one: 0.05 s takes three steps, at 0, 0.02 and 0.04.
        for (float now = 0.0f; now < seconds; now += Frame)
        {
            input.Play(now);
            Step(1, Frame);
        }
    }
    engine::Vector3 Place() const { return m_movement->Transform().Position(); }
    PlayerInput& Hands() const { return *m_game->PlayerInputManager->PlayerInput(); }

    LevelDefinition m_level;
    LevelDefinitionHeader m_header;
    // Where StartRun puts the player; a test that wants another place sets it before that call.
    engine::Vector3 m_start;
    engine::Ref<WorldManager> m_world;
    engine::Ref<engine::SceneObject> m_player;
    engine::Ref<PlayerMovement> m_movement;

private:
    engine::Ref<engine::AssetBundle> m_resources;
};
