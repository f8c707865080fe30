#pragma once

#include "engine/objects/Component.h"

#include <vector>

class BossAbilityHandler;
class BossFightAudio;
class BossHealth;
class BossMovement;
class BossStateManager;

/// One who hovers ahead of the player until one of them is beaten. Everybody finds the parts of the fight here.
class Boss : public engine::Component
{
    ENGINE_TYPE(Boss, engine::Component)

public:
    /// The one of this level; empty where there is none, or none any more.
    static engine::Ref<Boss> Instance() { return s_instance; }

    /// From a list with a value for each difficulty of an event, the one that is played. Elsewhere it is the first.
    static int ValueOfDifficulty(const std::vector<int>& values);

    BossStateManager* StateManager() const { return m_stateManager.get(); }
    BossHealth* Health() const { return m_health.get(); }
    BossAbilityHandler* AbilityHandler() const { return m_abilityHandler.get(); }
    BossMovement* Movement() const { return m_movement.get(); }
    engine::SceneObject* Model() const { return m_model.get(); } // sounds come from there
    BossFightAudio* DialogueAudio() const { return m_dialogueAudio.get(); }

    /// Its phase does not end meanwhile, and it begins nothing new.
    bool PausedStateUpdate() const { return m_pauseStateUpdate; }
    void SetPausedStateUpdate(bool paused) { m_pauseStateUpdate = paused; }

protected:
    void OnCreate() override { s_instance = this; }

private:
    engine::Ref<BossStateManager> m_stateManager;
    engine::Ref<BossHealth> m_health;
    engine::Ref<BossAbilityHandler> m_abilityHandler;
    engine::Ref<BossMovement> m_movement;
    engine::Ref<engine::SceneObject> m_model;
    engine::Ref<BossFightAudio> m_dialogueAudio;
    bool m_pauseStateUpdate = false;

    static inline engine::Ref<Boss> s_instance;
};
