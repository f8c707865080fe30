/*
 * Gets the player into a vehicle in one of three ways: by walking to the seat and climbing in, at
 * once, or at once after a trigger and a delay. The ways share the same steps: the player's
 * control is taken away, the weapon is put away, and the vehicle becomes ACTIVE, which hands
 * control back together with the mounted gun. The vehicle's state keeps a ride from being started
 * twice.
 */
#include "player/vehicles/VehicleEnterChecker.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/RunState.h"
#include "game/world/Tags.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"
#include "player/vehicles/Vehicle.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/models/WeaponAnimations.h"

using enum Vehicle::VEHICLE_STATE;

void VehicleEnterCheckerBase::Describe(engine::TypeBuilder<VehicleEnterCheckerBase>& type)
{
    type.Field("m_vehiclebase", &VehicleEnterCheckerBase::m_vehiclebase)
        .Field("m_targetNode", &VehicleEnterCheckerBase::m_targetNode)
        .Field("m_vehiclePhysics", &VehicleEnterCheckerBase::m_vehiclePhysics);
}

void VehicleEnterCheckerBase::OnTriggerEnter(engine::Collider& other)
{
    // The state leaves IDLE as soon as somebody gets in, so touching the trigger again does not
    // start over.
    if (other.GetObject()->HasTag(Constants::TagPlayerPhysics) && m_vehiclebase->CurrentState() == IDLE)
        OnVehicleEnterTriggered();
}

void VehicleEnterCheckerBase::DisablePlayer()
{
    const auto game = GameContext::Instance();
    game->PlayerMovement->SetEnabled(false);
    game->PlayerAttack->SetEnabled(false);
    // WalkToSeat calls this again and again, so it has to bear repeating. There may be no HUD.
    if (UIHUD* display = game->HUD.get())
    {
        display->SetGrenades(0.0f);
        display->ShowWeaponSwapButton(false);
        display->ShowWeaponAbilityButton(false);
    }
}

void VehicleEnterCheckerBase::Holster()
{
    const auto game = GameContext::Instance();
    // Has to come before the change: afterwards the unarmed weapon is the one in hand.
    game->PlayerAttack->StoreWeaponState();
    game->PlayerAttack->EquipWeapon(Constants::UnarmedWeaponName, true);
    if (game->HUD)
        game->HUD->ShowEquippedWeapons(false);
}

// The order matters. ACTIVE switches movement and attack on again and equips the mounted gun, so
// disabling or holstering after it would undo the ride's setup.
void VehicleEnterCheckerBase::Mount()
{
    DisablePlayer();
    Holster();
    m_vehiclebase->SetState(ACTIVE);
    m_vehiclebase->SetAnimationToDriving();
    GameContext::Instance()->PlayerCamera->OnVehicleEntered();
    LetVehicleFall();
}

void VehicleEnterCheckerBase::LetVehicleFall() const
{
    if (m_vehiclePhysics)
        m_vehiclePhysics->SetUsesGravity(true);
}

// Walking in

engine::Routine VehicleEnterChecker::Enter()
{
    m_vehiclebase->SetState(MOVING_TO);
    // Whoever climbs has no hand free to fight with.
    const OutOfReach climber(*GameContext::Instance()->PlayerMovement->GetComponent<PlayerCollisionHandler>());
    // The climber stays out of reach through both waits, until Enter ends and the vehicle is
    // already ACTIVE.
    co_await WalkToSeat();
    co_await ClimbIn();
    m_vehiclebase->SetState(ACTIVE);
    LetVehicleFall();
}

engine::Routine VehicleEnterChecker::ClimbIn()
{
    // Comes first because the hands below belong to the model of the weapon in hand, which is now
    // the unarmed one.
    Holster();
    const auto game = GameContext::Instance();
    auto* hands = game->PlayerAttack->EquippedWeapon()->WeaponModel->GetComponent<WeaponAnimations>();
    bool isSeated = false;
    // Added before the mounting animation is started, so that its signal cannot be missed.
    const engine::Subscription seated = hands->VehicleEntered.Add([&isSeated] { isSeated = true; });
    game->PlayerAnimation->MountVehicle();
    m_vehiclebase->SetAnimationToDriving();
    game->PlayerCamera->OnVehicleEntered();
    while (!isSeated)
        co_await engine::NextFrame();
}

engine::Routine VehicleEnterChecker::WalkToSeat()
{
    constexpr float Near = 0.00001f; // metres
    PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
    // The wait stands in the loop's head, so continue also lets a frame pass. On arrival the loop
    // ends without another wait.
    for (;; co_await engine::NextFrame())
    {
        if (!Utils::IsPlayerActive()) // a zombie got hold of them just before
            continue;
        DisablePlayer();
        // Read anew in each pass, in case the vehicle moves. At a speed of 6 and a frame of 0.02 s
        // the player gets 0.12 closer; MoveTowards does not overshoot, so the tiny limit is
        // reached.
        const engine::Vector3 seat = m_targetNode->Transform().Position();
        player.Transform().SetPosition(
            engine::MoveTowards(player.Transform().Position(), seat, player.Speed() * engine::Time::Delta()));
        // Without steering the model comes upright on the way.
        player.UpdateCamera(0.0f);
        if (Distance(player.Transform().Position(), seat) <= Near)
            break;
    }
}

// Riding at once

void VehicleEnterCheckerInstant::OnLateUpdate()
{
    const auto state = m_vehiclebase->CurrentState();
    // Needs no trigger. Mount makes the state ACTIVE, which ends this; STOPPED is ruled out so
    // that the player is not put back after the ride.
    if (Utils::IsPlayerActive() && state != ACTIVE && state != STOPPED)
        Mount();
}

void VehicleEnterCheckerInstantDivided::Describe(engine::TypeBuilder<VehicleEnterCheckerInstantDivided>& type)
{
    type.Field("m_startInVehicle", &VehicleEnterCheckerInstantDivided::m_startInVehicle);
}

void VehicleEnterCheckerInstantDivided::OnVehicleEnterTriggered()
{
    m_vehiclebase->SetState(MOVING_TO);
    m_waitingToGetInVehicle = true;
    // Starting in the vehicle needs no delay; otherwise the player runs on for a second.
    m_waitDelay = m_startInVehicle ? 0.0f : 1.0f;
}

void VehicleEnterCheckerInstantDivided::OnLateUpdate()
{
    Utils::UpdateTimer(m_waitDelay, engine::Time::Delta());
    // The delay runs on while the player is not active, but mounting waits for them.
    if (!m_waitingToGetInVehicle || Utils::IsTimerRunning(m_waitDelay) || !Utils::IsPlayerActive())
        return;
    // Cleared so that one trigger leads to one mount.
    m_waitingToGetInVehicle = false;
    Mount();
}
