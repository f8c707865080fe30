#pragma once

#include "tutorial/tips/NUFContextualRunTip.h"

#include <optional>

class PlayerCollisionHandler;

/// What only new players need to be told about the dead. Looks at the beginning of every run whether the player still
/// is one.
class NUFContextualZombieTip : public NUFContextualRunTip
{
    ENGINE_TYPE(NUFContextualZombieTip, NUFContextualRunTip)

public:
    NUFContextualZombieTip() { m_popupTimeScale = 0.03f; }

    void OnPhaseChangeEnd(std::string_view phase, bool isBooting, std::string_view newScene) override;

protected:
    void OnArrived() override { FinishNow(); }
    /// Whether the player is past the stages that are for beginners. None without progress to look at.
    std::optional<bool> IsExperienced() const;
    /// Whoever runs on into the dead has read enough.
    void OnZombieTouched();
    static PlayerCollisionHandler& Contacts();

private:
    int m_stageBlock = 3; // of the first chapter, from 0: the last one for beginners
};

/// After the first escape by knife.
class NUFContextualKnife : public NUFContextualZombieTip
{
    ENGINE_TYPE(NUFContextualKnife, NUFContextualZombieTip)

public:
    void Cleanup() override;
    void OnChangedToGamePhase() override;

private:
    void OnEscape(ZombieBehaviour*, int) { Begin(Explain()); }
    engine::Routine Explain();

    float m_delayStart = 1.0f; // seconds
};

/// After the first hit that did not kill.
class NUFContextualMultipleHitZombie : public NUFContextualZombieTip
{
    ENGINE_TYPE(NUFContextualMultipleHitZombie, NUFContextualZombieTip)

public:
    void Cleanup() override;
    void OnChangedToGamePhase() override;

private:
    void OnZombieDamaged(ZombieBehaviour& zombie, bool killed);
    engine::Routine Explain();

    // Seconds
    float m_postInvincibilityLength = 3.0f;
    float m_continueButtonDelay = 1.0f;
    float m_popupDelay = 0.5f;
};

/// When a zombie gets hold of the player for the first time. Until then nobody can: they only stumble.
class NUFContextualZombieHit : public NUFContextualZombieTip
{
    ENGINE_TYPE(NUFContextualZombieHit, NUFContextualZombieTip)

public:
    void Cleanup() override;
    void OnChangedToGamePhase() override;

protected:
    void OnArrived() override;

private:
    void OnLevelShown();
    void OnStumble(float side, ZombieBehaviour* zombie, int force);
    engine::Routine Explain();

    // Seconds
    float m_postInvincibility = 3.0f;
    float m_delayStart = 0.01f;
};
