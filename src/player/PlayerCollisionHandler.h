#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <vector>

class PlayerAttack;
class PlayerLastChance;
class PlayerMovement;
class Waypoint;
class WeaponCrateManager;
class ZombieBehaviour;

/// Decides what it means that the player touched something: a zombie kills or shoves, a crate opens, a ledge is jumped,
/// a wall is heard. Beside PlayerMovement.
///
/// Whoever cannot be killed stumbles instead. Spans of time without harm may overlap; each ends by itself and leaves
/// what others asked for.
class PlayerCollisionHandler : public engine::Component
{
    ENGINE_TYPE(PlayerCollisionHandler, engine::Component)

public:
    /// What a zombie does to a player who touches it.
    enum class COLLISION_RESULT
    {
        DEATH,
        GLANCE,
        IGNORE,
    };

    engine::Event<> OnZombieCollisionEvent; // whatever comes of it
    engine::Event<Waypoint&> OnWaypointCollected;

    bool Invincible() const { return m_invincible || m_invincibleSpans > 0; }
    void SetInvincible(bool invincible) { m_invincible = invincible; }
    bool PreventStumbles() const { return m_preventStumbles || m_preventStumblesSpans > 0; }
    void SetPreventStumbles(bool prevent) { m_preventStumbles = prevent; }
    bool DebugInvincible() const { return m_debugInvincible; }
    void SetDebugInvincible(bool invincible) { m_debugInvincible = invincible; }
    bool DebugPreventStumbles() const { return m_debugPreventStumbles; }
    void SetDebugPreventStumbles(bool prevent) { m_debugPreventStumbles = prevent; }
    void ToggleInvincible() { m_debugInvincible = !m_debugInvincible; }
    void TogglePreventStumble() { m_debugPreventStumbles = !m_debugPreventStumbles; }
    /// Whether any of all reasons holds.
    bool CannotBeKilled() const;

    // Every Begin needs its End.
    void BeginInvincibleSpan() { ++m_invincibleSpans; }
    void EndInvincibleSpan() { --m_invincibleSpans; }
    void BeginPreventStumblesSpan() { ++m_preventStumblesSpans; }
    void EndPreventStumblesSpan() { --m_preventStumblesSpans; }

    /// For so many seconds, or the usual ones. Does nothing while such a span lasts.
    void StartPostMeleeInvincibility(float time = -1.0f);

    // These outlive the level.
    static bool BonusInvincible() { return s_bonusInvincible; }
    static void SetBonusInvincible(bool invincible) { s_bonusInvincible = invincible; }
    static bool FirstHitInvincibleNuf() { return s_firstHitInvincibleNuf; }
    static void SetFirstHitInvincibleNuf(bool invincible) { s_firstHitInvincibleNuf = invincible; }

    // Contacts of the player; other volumes of theirs hand on what they notice.
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    bool m_invincible = false;
    bool m_preventStumbles = false;
    int m_invincibleSpans = 0;
    int m_preventStumblesSpans = 0;
    bool m_debugInvincible = false;
    bool m_debugPreventStumbles = false;
    float m_postMeleeInvincibilityDuration = 2.0f; // seconds
    engine::RoutineHandle m_postMeleeInvincibility;

    static inline bool s_bonusInvincible = false;
    static inline bool s_firstHitInvincibleNuf = false;
};
