/*
 * Decides what follows when the player touches something. A volume that is entered first sets off
 * the triggers on its object, then the prop check, then the one handler that the Meetings table
 * holds for its tag. Solid things come through OnCapsuleContact instead, which reports an object
 * once for as long as the touch lasts, while OnLateUpdate forgets what is no longer touched. A
 * zombie may kill or only cause a stumble, depending on its own verdict, the angles and several
 * sources of invincibility.
 */
#include "player/running/PlayerCollisionHandler.h"

#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/props/FootstepSurface.h"
#include "game/props/Waypoint.h"
#include "game/triggers/PlayerCollisionTrigger.h"
#include "game/triggers/PropCollisionTrigger.h"
#include "game/world/Layers.h"
#include "game/world/Tags.h"
#include "graphics/lighting/LightingVolume.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/CrateAudioManager.h"
#include "utils/Constants.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoPickup.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using engine::Collider;
using engine::SceneObject;

namespace
{

LightingVolume* LightingVolumeOf(const Collider& collider)
{
    // The tagged collider may sit below the volume's object, hence the search through the parents.
    // Callers skip a null result.
    auto* volume = collider.GetComponentInParents<LightingVolume>();
    if (!volume)
        engine::Log::Error("Object tagged LightingVolume has no LightingVolume component");
    return volume;
}

/// In the endgame players find ammunition only for the weapon in their hand.
bool CanTake(const AmmoPickup& pickup)
{
    if (!pickup.m_weapon || pickup.m_amount <= 0)
        return false;
    if (!CompetitiveEndgameModeManager::IsEnabled())
        return true;
    const WeaponBehaviour* inHand = GameContext::Instance()->PlayerAttack->EquippedWeapon();
    // Definitions are compared by address, so the weapon in hand must share the very definition
    // the pickup refers to.
    return inHand && &inHand->Definition() == pickup.m_weapon.get();
}

} // namespace

// OnTriggerEnter takes the first entry whose tag fits, so a second entry for the same tag would
// not be reached.
const PlayerCollisionHandler::Meeting PlayerCollisionHandler::Meetings[] = {
    {Constants::TagZombie, &PlayerCollisionHandler::MeetZombie},
    {Constants::TagZombieAlert, &PlayerCollisionHandler::MeetZombieAlert},
    {Constants::TagWeaponCrate, &PlayerCollisionHandler::MeetWeaponCrate},
    {Constants::TagGlanceable, &PlayerCollisionHandler::MeetGlanceable},
    {Constants::TagJumpable, &PlayerCollisionHandler::MeetJumpable},
    {Constants::TagJumpOff, &PlayerCollisionHandler::MeetJumpOff},
    {Constants::TagFreeAimPoint, &PlayerCollisionHandler::MeetFreeAimPoint},
    {Constants::TagGapJump, &PlayerCollisionHandler::MeetGapJump},
    {Constants::TagWaypoint, &PlayerCollisionHandler::MeetWaypoint},
    {Constants::TagAmmoPickup, &PlayerCollisionHandler::MeetAmmoPickup},
    {Constants::TagLightingVolume, &PlayerCollisionHandler::MeetLightingVolume},
};

void PlayerCollisionHandler::Describe(engine::TypeBuilder<PlayerCollisionHandler>& type)
{
    type.Field("m_postMeleeInvincibilityDuration", &PlayerCollisionHandler::m_postMeleeInvincibilityDuration)
        .Field("m_deathViewCheckDegrees", &PlayerCollisionHandler::m_deathViewCheckDegrees)
        .Field("m_facingCheckDegrees", &PlayerCollisionHandler::m_facingCheckDegrees)
        .Method("ToggleInvincible", &PlayerCollisionHandler::ToggleInvincible)
        .Method("TogglePreventStumble", &PlayerCollisionHandler::TogglePreventStumble);
}

void PlayerCollisionHandler::OnStart()
{
    m_debugInvincible = false;
    m_invincible = false;
    m_debugPreventStumbles = false;
}

PlayerMovement& PlayerCollisionHandler::Movement() const
{
    // PlayerMovement must sit on the same object, since the result is dereferenced at once.
    return *GetComponent<PlayerMovement>();
}

// Volumes

void PlayerCollisionHandler::OnTriggerEnter(Collider& other)
{
    // PlayerCollisionEventPropagator calls this directly as well, so the handler checks its own
    // state here.
    if (!ActiveAndEnabled())
        return;
    SceneObject& object = *other.GetObject();
    for (PlayerCollisionTrigger* trigger : object.GetComponents<PlayerCollisionTrigger>())
        trigger->OnPlayerCollision();
    // A volume has no capsule contact to pass, hence the null.
    CheckPropCollisionTrigger(object, nullptr);
    const auto meeting = std::ranges::find(Meetings, object.Tag(), &Meeting::tag);
    if (meeting != std::end(Meetings))
        (this->*meeting->meet)(other);
}

void PlayerCollisionHandler::OnTriggerStay(Collider& other)
{
    if (other.GetObject()->HasTag(Constants::TagLightingVolume))
        MeetLightingVolume(other);
}

void PlayerCollisionHandler::OnTriggerExit(Collider& other)
{
    if (!other.GetObject()->HasTag(Constants::TagLightingVolume))
        return;
    if (LightingVolume* volume = LightingVolumeOf(other))
        volume->OnVolumeExit();
}

void PlayerCollisionHandler::MeetLightingVolume(Collider& other)
{
    // Serves both entering and staying, so the volume gets OnVolumeStay from the first touch on.
    if (LightingVolume* volume = LightingVolumeOf(other))
        volume->OnVolumeStay();
}

void PlayerCollisionHandler::MeetZombie(Collider& other)
{
    using enum COLLISION_RESULT;
    auto* zombie = other.GetComponentInParents<ZombieBehaviour>();
    if (!zombie)
        return;
    // The offset along the world's x axis: a zombie at 2 and a player at 1.5 give 0.5, and the
    // stumble below gets −0.5.
    const float aside = other.Transform().Position().x - Transform().Position().x;
    const COLLISION_RESULT result = zombie->GetCollisionResult(aside);
    // Raised before the result is looked at, so listeners also hear of contacts that are then
    // ignored.
    OnZombieCollisionEvent.Raise();
    if (result == IGNORE)
        return;
    // A deadly result that fails one of the other tests falls through to the stumble, so a player
    // who cannot be killed can still be knocked aside.
    if (result == DEATH && !CannotBeKilled() && DidZombieCollideWithValidAngle(other, *zombie))
        GameContext::Instance()->PlayerLastChance->StartLastChance(*zombie);
    else if (!PreventStumbles() && !m_debugPreventStumbles)
        Movement().StartStumble(-aside, zombie, zombie->ZombieDefinition()->m_glancePower);
}

bool PlayerCollisionHandler::DidZombieCollideWithValidAngle(const Collider& other, const ZombieBehaviour& zombie) const
{
    // The angles matter only for running zombies; contact with others counts from every side.
    if (!zombie.IsRunningZombie())
        return true;
    // Height is left out of both angles. One match is enough: with limits of 60 and 30 degrees, a
    // zombie at 90 degrees to the side still counts if it faces within 30 degrees of the player's
    // own direction.
    const engine::Vector2 ahead = Transform().Forward().XZ();
    const engine::Vector2 towardsIt = (other.Transform().Position() - Transform().Position()).XZ();
    return Angle(ahead, towardsIt) <= m_deathViewCheckDegrees ||
           Angle(ahead, zombie.Forward().XZ()) <= m_facingCheckDegrees;
}

void PlayerCollisionHandler::MeetZombieAlert(Collider& other)
{
    if (auto* zombie = other.GetComponentInParents<ZombieBehaviour>())
        zombie->OnPlayerEnterAttackRadius();
}

void PlayerCollisionHandler::MeetWeaponCrate(Collider& other)
{
    GameContext::Instance()->WeaponCrateManager->CollectWeaponCrate(other);
}

void PlayerCollisionHandler::MeetGlanceable(Collider& other)
{
    // The same sign as for zombies: the player's x minus the other's. No zombie is involved, hence
    // the null.
    if (!m_debugPreventStumbles)
        Movement().StartStumble(Transform().Position().x - other.Transform().Position().x, nullptr);
}

void PlayerCollisionHandler::MeetJumpable(Collider&)
{
    Movement().Jump();
}

void PlayerCollisionHandler::MeetGapJump(Collider&)
{
    Movement().GapJump();
}

void PlayerCollisionHandler::MeetJumpOff(Collider& other)
{
    Movement().StartFalling();
    // The edge is switched off so that it does not start another fall while the player passes it.
    StartRoutine(CloseForAWhile(&other));
}

/// Once is enough; but the same piece of ground may come again further on.
engine::Routine PlayerCollisionHandler::CloseForAWhile(engine::Ref<Collider> edge)
{
    constexpr float UntilPassed = 5.0f; // seconds
    edge->SetEnabled(false);
    co_await engine::Seconds(UntilPassed);
    // The collider may have been destroyed during the wait, so the reference is tested again.
    if (edge)
        edge->SetEnabled(true);
}

void PlayerCollisionHandler::MeetFreeAimPoint(Collider& other)
{
    const auto game = GameContext::Instance();
    PlayerAttack& attack = *game->PlayerAttack;
    // Storing has to come before equipping, or the state kept would be that of the mounted gun.
    attack.StoreWeaponState();
    attack.EquipWeapon(Constants::MountedGunName, true);
    game->ZombieManager->SetPlayerLeading(false);
    other.SetEnabled(false);
    if (attack.OnMovementStateChanged)
        attack.OnMovementStateChanged(false);
}

void PlayerCollisionHandler::MeetWaypoint(Collider& other)
{
    // Listeners are told before the prop is removed. The removal happens even if the object has no
    // Waypoint component.
    if (auto* waypoint = other.GetComponent<Waypoint>())
        OnWaypointCollected.Raise(*waypoint);
    GameContext::Instance()->WorldManager->RemoveProp(*other.GetObject());
}

void PlayerCollisionHandler::MeetAmmoPickup(Collider& other)
{
    const auto game = GameContext::Instance();
    if (const CrateAudioManager* audio = game->WeaponCrateManager->Audio())
        audio->PlayAudio(CrateItem::AmmoMedium, *other.GetObject());
    if (!game->WorldManager->RemovePropByGameObject(*other.GetObject()))
        other.GetObject()->SetActive(false); // it lies in a body, which gives it back later
    const auto* pickup = other.GetComponent<AmmoPickup>();
    // Only the ammunition depends on this test; the sound has played and the pickup has vanished
    // either way.
    if (!pickup || !CanTake(*pickup))
        return;
    game->PlayerAttack->CratePickedUp(nullptr, pickup->m_weapon->Name(), pickup->m_allowBonusPickup, pickup->m_amount);
    game->WeaponCrateManager->OnWeaponCrateCollected.Raise();
}

// Solid things

void PlayerCollisionHandler::OnCapsuleContact(const engine::CapsuleContact& contact)
{
    SceneObject& object = *contact.OtherObject();
    // These layers are left out before the list is searched, so they neither enter it nor cause an
    // impact.
    if (object.Layer() == Constants::LayerGround || object.Layer() == Constants::LayerZombieSurface)
        return;
    // Objects are compared, not colliders, so several colliders on one object count as a single
    // touch.
    for (ActiveCollider& known : m_activeColliders)
        if (known.collidedWith == &object)
        {
            known.activeThisUpdate = true;
            return;
        }
    m_activeColliders.push_back({&object, true});
    CheckPropCollisionTrigger(object, &contact);
}

void PlayerCollisionHandler::OnLateUpdate()
{
    // Dropping comes before clearing: an entry must be marked again before the next late update or
    // it goes. An object touched in updates 1 and 2 but not in 3 is forgotten in 3, and a touch in
    // 4 is reported as new.
    std::erase_if(m_activeColliders, [](const ActiveCollider& known) { return !known.activeThisUpdate; });
    for (ActiveCollider& known : m_activeColliders)
        known.activeThisUpdate = false;
}

void PlayerCollisionHandler::OnContact(const engine::Contact& contact)
{
    // Looks only at the other collider's own object, whereas the prop check also searches the
    // parents.
    if (const auto* material = contact.other.GetComponent<ImpactMaterial>())
        OnPlayerImpact.Raise(material->Weight());
}

void PlayerCollisionHandler::CheckPropCollisionTrigger(SceneObject& object, const engine::CapsuleContact* contact)
{
    if (object.HasTag(Constants::TagWaypoint) || object.Layer() == Constants::LayerAtmosSound ||
        object.GetComponent<FootstepSurface>())
        return;
    const auto* material = object.GetComponentInParents<ImpactMaterial>();
    // The material can decline the impact, but the prop's trigger below is still called.
    if (material && material->ShouldTriggerImpact(object))
        OnPlayerImpact.Raise(material->Weight());
    if (auto* prop = object.GetComponentInParents<PropCollisionTrigger>())
        prop->HandleCollision(*GetObject(), object, contact);
}

// Who cannot be killed

bool PlayerCollisionHandler::CannotBeKilled() const
{
    // One source is enough, so the end of one does not expose the player while another holds.
    return Invincible() || m_debugInvincible || s_bonusInvincible || s_firstHitInvincibleNuf;
}

void PlayerCollisionHandler::StartPostMeleeInvincibility(float time)
{
    // A running span is neither restarted nor extended: if 2 seconds are asked for again after
    // 1.5, it still ends at 2. A negative time means the default duration, while 0 is taken as
    // given.
    if (!m_postMeleeInvincibility.Running())
        m_postMeleeInvincibility = StartRoutine(KeepInvincible(time < 0.0f ? m_postMeleeInvincibilityDuration : time));
}

engine::Routine PlayerCollisionHandler::KeepInvincible(float seconds)
{
    // Beginning and end must stay paired around the wait, so that each span started here is also
    // closed.
    BeginInvincibleSpan();
    co_await engine::Seconds(seconds);
    EndInvincibleSpan();
}
