#pragma once

#include "engine/objects/Objects.h"
#include "engine/physics/Physics.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Layers.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerMovement.h"
#include "support/HeldKeys.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>
#include <optional>

/// Plays a run as a beginner would who understood it within ten seconds: looks at who comes, gets them in front of the
/// gun, shoots, and steps aside when they are close. Presses keys and nothing else.
class ScriptedPlayer
{
public:
    ScriptedPlayer() = default;
    explicit ScriptedPlayer(HeldKeys::Press press) : m_keys(std::move(press)) {}
    virtual ~ScriptedPlayer() = default;

    /// Once a frame.
    virtual void Play()
    {
        const auto game = GameContext::Instance();
        if (!game->WorldManager || !game->ZombieManager || !game->WorldManager->m_loaded)
            return LetGo();
        const engine::Vector3 me = game->WorldManager->m_playerPhysics->Transform().Position();
        if (const auto& gun = game->PlayerAttack->FreeAim(); gun && gun->IsActive())
            return AimFreely(*game, me);
        const std::optional<engine::Vector3> next = NearestAhead(*game->ZombieManager, me);
        const float aside = next ? next->x - me.x : 0.0f;
        const float ahead = next ? next->z - me.z : 100.0f;

        Shoot(me, ahead, aside);
        // Towards those who are far, past those who are near, and back to the middle of the road when nobody comes.
        float steer = 0.0f;
        if (ahead < Reach)
            steer = Dodge(me, aside);
        else if (ahead < Range)
            steer = std::abs(aside) > GunWidth / 2 ? aside : 0.0f;
        else
            steer = std::abs(me.x) > RoadWidth / 2 ? -me.x : 0.0f;
        if (ahead >= Reach)
            steer = Detour(me).value_or(steer);
        if (m_framesToLook-- == 0)
        {
            m_looksWhileHeld = me.z - m_reached < Headway ? m_looksWhileHeld + 1 : 0;
            m_reached = me.z;
            m_around = IsFree(me, 0.0f) ? 0.0f : WayAround(me);
            m_framesToLook = FramesBetweenLooks;
        }
        if (m_around != 0.0f)
            steer = m_around;
        m_keys.Hold(engine::Key::A, steer < 0.0f);
        m_keys.Hold(engine::Key::D, steer > 0.0f);
    }
    void LetGo() { m_keys.LetGo(); }

protected:
    /// The next one on the way is so many metres off.
    virtual void Shoot(const engine::Vector3&, float ahead, float aside)
    {
        m_frame = (m_frame + 1) % FramesOfATap;
        m_keys.Hold(engine::Key::Space, ahead < Range && std::abs(aside) < GunWidth && m_frame < FramesOfATap / 2);
    }
    /// To which side, where something else than the dead is worth the way.
    virtual std::optional<float> Detour(const engine::Vector3&) const { return {}; }

    /// To which side, when somebody so many metres aside is close.
    virtual float Dodge(const engine::Vector3&, float aside) const
    {
        return std::abs(aside) < ArmsLength ? (aside > 0.0f ? -1.0f : 1.0f) : 0.0f;
    }

    /// Of the dead, on the way.
    static std::optional<engine::Vector3> NearestAhead(const ZombieManager& zombies, const engine::Vector3& me)
    {
        std::optional<engine::Vector3> nearest;
        for (const GameObjectPoolReference& zombie : zombies.Zombies())
        {
            const engine::SceneObject* object = zombie.Instance();
            if (!object)
                continue;
            const engine::Vector3 place = object->Transform().Position();
            const bool isOnTheWay =
                place.z > me.z + 0.5f && std::abs(place.x - me.x) < ArmsLength + (place.z - me.z) * Turn;
            if (isOnTheWay && (!nearest || place.z < nearest->z))
                nearest = place;
        }
        return nearest;
    }

    HeldKeys m_keys;

private:
    static constexpr int FramesOfATap = 10;      // a pistol fires once for each press
    static constexpr int FramesBetweenLooks = 3; // for what lies in the way
    static constexpr int LooksOnOneSide = 15;    // about two seconds
    static constexpr float Headway = 0.1f;       // metres from look to look; less is none
    static constexpr float SightOfThings = 12.0f;
    static constexpr float Range = 18.0f;
    static constexpr float GunWidth = 1.6f;
    static constexpr float Reach = 5.0f;
    static constexpr float ArmsLength = 2.5f;
    static constexpr float Turn = 0.1f; // metres aside for each one ahead that are worth the way
    static constexpr float RoadWidth = 5.0f;

    /// At a mounted gun steering turns it: towards whoever is nearest.
    void AimFreely(const GameContext& game, const engine::Vector3& me)
    {
        constexpr float Sight = 30.0f;      // metres
        constexpr float NearEnough = 0.06f; // metres aside for each one ahead
        const engine::Quaternion view = game.PlayerMovement->GetPlayerOrientation().Inverse();
        engine::Vector3 nearest(0.0f, 0.0f, Sight);
        for (const GameObjectPoolReference& zombie : game.ZombieManager->Zombies())
        {
            const engine::Vector3 offset = zombie.Instance()->Transform().Position() - me;
            const float angle = engine::Angle(engine::Vector3::Forward(), offset);
            if (angle < game.PlayerAttack->FreeAim()->ConeAngle() / 2 && offset.Length() < nearest.Length())
                nearest = view * offset;
        }
        Shoot(me, nearest.z, nearest.x);
        const float miss = nearest.x / std::max(nearest.z, 1.0f);
        m_keys.Hold(engine::Key::A, miss < -NearEnough);
        m_keys.Hold(engine::Key::D, miss > NearEnough);
    }

    static bool IsFree(const engine::Vector3& me, float aside)
    {
        const engine::Vector3 chest = me + engine::Vector3(aside, 1.0f, 0.0f);
        return !engine::Physics::CastSphere(chest, 0.5f, engine::Vector3::Forward(), SightOfThings,
                                            1u << Constants::LayerProp);
    }
    /// To the side where the nearest gap is; of two alike, the one already chosen, or else towards the middle. Whoever
    /// ran into something keeps to one side for a while, then to the other.
    float WayAround(const engine::Vector3& me) const
    {
        if (m_looksWhileHeld > 0 && m_around != 0.0f)
            return m_looksWhileHeld % LooksOnOneSide == 0 ? -m_around : m_around;
        const bool isLeftFirst = m_around != 0.0f ? m_around < 0.0f : me.x > 0.0f;
        for (float aside = 1.0f; aside < 8.0f; aside += 1.0f)
            for (const float side : {isLeftFirst ? -aside : aside, isLeftFirst ? aside : -aside})
                if (IsFree(me, side))
                    return side;
        return 0.0f;
    }

    int m_frame = 0;
    int m_framesToLook = 0;
    int m_looksWhileHeld = 0;
    float m_reached = 0.0f; // at the last look: metres along the road
    float m_around = 0.0f;  // what lies in the way: metres aside; 0: nothing
};
