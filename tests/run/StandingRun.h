/*
 * Gives weapon tests a quiet place: a player who stands still, zombies that appear only where a
 * test puts them, and extra parts for the weapon. StandWith has to come first, because the other
 * helpers reach for the weapon and the run that it starts. Errors gathered during a test make it
 * fail at the end.
 */
#pragma once

#include "ArmedRun.h"
#include "base/Errors.h"
#include "engine/data/ObjectJson.h"
#include "weapons/ammo/AmmoComponent.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

/// The player stands at the start of the road, with nobody about but those whom the test calls.
class StandingRunTest : public ArmedRunTest
{
protected:
    void TearDown() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    void StandWith(std::string_view weapon)
    {
        StartRun(weapon, Pistol);
        StandStill();
    }
    static WeaponBehaviour& Weapon() { return *Attack().PrimaryWeapon(); }
    static AmmoComponent& Rounds() { return *Weapon().AmmoComponent(); }

    // Holds the attack for the given time. The step after letting go allows the weapon to notice
    // the release before the test looks at it.
    void Fire(float seconds)
    {
        m_hands->Attacking = true;
        Wait(seconds);
        m_hands->Attacking = false;
        Step();
    }
    void Swap()
    {
        // A failed check leaves only this method, not the test that called it.
        ASSERT_TRUE(Attack().SwapWeapons());
        Wait(1.2f);
    }
    static ZombieBehaviour& Call(float ahead, float aside = 0.0f)
    {
        // Places a zombie relative to the player: Call(10, 2) means ten metres ahead and two
        // aside. Speed 0 keeps it there, and chances of 0 rule out that it lies, eats or is alert
        // from the start.
        ZombieSpawnData wanted;
        wanted.NewZombiePos = Weapon().PlayerPhysics->Transform().Position() + engine::Vector3(aside, 0.0f, ahead);
        wanted.NewZombieSpeed = 0.0f;
        wanted.ZombieProx = ZombieProxy::Easy;
        wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = wanted.AlertOverride = 0.0f;
        const engine::SceneObject* called = Game().ZombieManager->SpawnZombie(wanted);
        // A reference is returned, so there is no null to hand back; the error ends the test
        // instead.
        if (!called)
            throw base::Error("nobody is left to call");
        return *called->GetComponent<ZombieBehaviour>();
    }
    template <typename Kind>
    static Kind& Attach(std::string_view fields)
    {
        Kind& component = *Weapon().WeaponModel->AddComponent<Kind>();
        // The fields have to be set before Init, which may already read them. The weapon's list
        // then gets a pointer to the component, which belongs to the model.
        engine::OverwriteFromJson(fields, component);
        component.Init(&Weapon(), nullptr);
        Weapon().WeaponComponents().push_back(&component);
        return component;
    }
};
