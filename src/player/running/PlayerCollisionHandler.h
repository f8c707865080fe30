#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/props/ImpactMaterial.h"

#include <string_view>
#include <vector>

class PlayerMovement;
class Waypoint;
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

    engine::Event<ImpactMaterial::WeightType> OnPlayerImpact;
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

    /// Something heavy struck near the player.
    void OnImpact(ImpactMaterial::WeightType impactWeight) { OnPlayerImpact.Raise(impactWeight); }

    // These outlive the level.
    static bool BonusInvincible() { return s_bonusInvincible; }
    static void SetBonusInvincible(bool invincible) { s_bonusInvincible = invincible; }
    static bool FirstHitInvincibleNuf() { return s_firstHitInvincibleNuf; }
    static void SetFirstHitInvincibleNuf(bool invincible) { s_firstHitInvincibleNuf = invincible; }

    // Contacts of the player; other volumes of theirs hand on what they notice.
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    void OnStart() override;
    void OnLateUpdate() override;
    void OnCapsuleContact(const engine::CapsuleContact& contact) override;
    void OnContact(const engine::Contact& contact) override;

private:
    /// Solid things that the capsule slides along; each is heard once.
    struct ActiveCollider
    {
        engine::Ref<engine::SceneObject> collidedWith;
        bool activeThisUpdate;
    };
    /// What the player does when they meet a volume with this tag.
    struct Meeting
    {
        std::string_view tag;
        void (PlayerCollisionHandler::*meet)(engine::Collider&);
    };
    static const Meeting Meetings[];

    void MeetZombie(engine::Collider& other);
    void MeetZombieAlert(engine::Collider& other);
    void MeetWeaponCrate(engine::Collider& other);
    void MeetGlanceable(engine::Collider& other);
    void MeetJumpable(engine::Collider& other);
    void MeetJumpOff(engine::Collider& other);
    static engine::Routine CloseForAWhile(engine::Ref<engine::Collider> edge);
    void MeetGapJump(engine::Collider& other);
    void MeetFreeAimPoint(engine::Collider& other);
    void MeetWaypoint(engine::Collider& other);
    void MeetAmmoPickup(engine::Collider& other);
    void MeetLightingVolume(engine::Collider& other);

    /// Whether a runner comes from where it can get hold of the player.
    bool DidZombieCollideWithValidAngle(const engine::Collider& other, const ZombieBehaviour& zombie) const;
    void CheckPropCollisionTrigger(engine::SceneObject& object, const engine::CapsuleContact* contact);
    engine::Routine KeepInvincible(float seconds);
    PlayerMovement& Movement() const;

    bool m_invincible = false;
    bool m_preventStumbles = false;
    int m_invincibleSpans = 0;
    int m_preventStumblesSpans = 0;
    bool m_debugInvincible = false;
    bool m_debugPreventStumbles = false;
    float m_postMeleeInvincibilityDuration = 2.0f; // seconds
    engine::RoutineHandle m_postMeleeInvincibility;
    float m_deathViewCheckDegrees = 90.0f; // to each side of where the player looks
    float m_facingCheckDegrees = 90.0f;    // between the player's direction and that of who follows
    std::vector<ActiveCollider> m_activeColliders;

    static inline bool s_bonusInvincible = false;
    static inline bool s_firstHitInvincibleNuf = false;
};

/// As long as it lives, no zombie gets hold of the player or shoves them.
class OutOfReach
{
public:
    explicit OutOfReach(PlayerCollisionHandler& player) : m_player(&player)
    {
        player.BeginInvincibleSpan();
        player.BeginPreventStumblesSpan();
    }
    OutOfReach(const OutOfReach&) = delete;
    OutOfReach& operator=(const OutOfReach&) = delete;
    ~OutOfReach()
    {
        if (!m_player)
            return;
        m_player->EndInvincibleSpan();
        m_player->EndPreventStumblesSpan();
    }

private:
    engine::Ref<PlayerCollisionHandler> m_player;
};
