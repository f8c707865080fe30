#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"
#include "game/pools/GameObjectPoolReference.h"
#include "utils/timing/Timers.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine
{
class Animator;
}

/// Something that a boss does in a phase, a while after its turn has come. Seconds.
class BossAbility : public engine::Component
{
    ENGINE_TYPE(BossAbility, engine::Component)

public:
    /// Until the boss may do something else.
    virtual float Duration() const { return m_delay; }
    virtual void OnAbilityStarted(engine::SceneObject* bossModel);
    virtual void CastAbility() {}
    /// Each frame while its turn lasts.
    virtual void UpdateAbility() {}
    virtual void EndAbility() {}

    /// Others may begin before it is over.
    bool IgnoreTimeLimits() const { return m_ignoreTimeLimits; }

protected:
    BossAbility() = default;
    void OnUpdate() override;
    /// Once the player has passed what was put on the road.
    static engine::Routine GiveBackBehindPlayer(GameObjectPoolReference object);

    engine::Ref<engine::SceneObject> m_bossModel;

private:
    float m_delay = Utils::NoTimerRunning; // none: at once
    bool m_ignoreTimeLimits = false;
    float m_currentTime = Utils::NoTimerRunning; // until it is cast
};

/// Moves the boss in one of several ways.
class BossAbilityAnimate final : public BossAbility
{
    ENGINE_TYPE(BossAbilityAnimate, BossAbility)

public:
    void CastAbility() override;

private:
    engine::Ref<engine::Animator> m_animator;
    std::vector<std::string> m_animationTriggerOptions;
};

class BossAbilityPlayAudio final : public BossAbility
{
    ENGINE_TYPE(BossAbilityPlayAudio, BossAbility)

public:
    enum class AudioType : int32_t
    {
        MOCK,
    };
    ENUM_NAMES_IN_CLASS(AudioType, MOCK)

    void CastAbility() override;

private:
    AudioType m_audioType = AudioType::MOCK;
};
