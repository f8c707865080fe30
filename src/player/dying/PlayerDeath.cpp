/*
 * Carries out a death in one place, BeginPlayerDeath: it takes body and controls away, raises two
 * events, starts the wait for the game-over display and records where and how the player died. The
 * ways to die by zombie or wall wrap it and add zombies in a kill animation, either the attacker
 * or ones spawned behind the player. The alive flag keeps the ending from being started twice. The
 * wait runs as a routine beside the skip offer, and a click cuts it short through a shared flag.
 */
#include "player/dying/PlayerDeath.h"

#include "content/CharacterData.h"
#include "content/CharacterDataManager.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "engine/objects/Objects.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/world/Layers.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/GrenadeUIIcons.h"
#include "utils/Constants.h"
#include "zombies/ZombieAnimationManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <utility>

using engine::Vector3;

namespace
{

void ShowSkipButton(bool show)
{
    const UIHUD* display = GameContext::Instance()->HUD.get();
    if (display && display->SkipDeathButton())
        display->SkipDeathButton()->SetActive(show);
}

/// None where there is nothing, or nothing that has a name.
std::optional<ImpactMaterial::MaterialType> ObstacleAhead()
{
    // Spheres of radius 0.4 at heights 0.6 and 1.4 cover 0.2 to 1.8 metres above the feet without
    // a gap. The lower one is asked first; if it hits something without a material, the upper one
    // still gets its turn.
    constexpr float Reach = 1.5f, Room = 0.4f; // metres
    constexpr uint32_t Obstacles = 1u << Constants::LayerProp;
    const engine::Vector3 feet = GameContext::Instance()->PlayerMovement->Transform().Position();
    for (const float height : {0.6f, 1.4f})
    {
        const auto hit = engine::Physics::CastSphere(feet + height * engine::Vector3::Up(), Room,
                                                     engine::Vector3::Forward(), Reach, Obstacles);
        const auto* material = hit ? hit->Object()->GetComponentInParents<ImpactMaterial>() : nullptr;
        if (material)
            return material->Material();
    }
    return std::nullopt;
}

} // namespace

PlayerDeath::DeathResult PlayerDeath::s_lastDeathResult;

void PlayerDeath::Describe(engine::TypeBuilder<PlayerDeath>& type)
{
    type.Field("deathFadeDelay", &PlayerDeath::m_deathFadeDelay)
        .Field("m_skipButtonDelay", &PlayerDeath::m_skipButtonDelay)
        .Method("BeginTriggeredDeath", &PlayerDeath::BeginTriggeredDeath)
        .Method("SkipDeathOnClick", &PlayerDeath::SkipDeathOnClick);
}

void PlayerDeath::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerDeath = this;
}

void PlayerDeath::OnStart()
{
    if (const auto game = GameContext::Instance(); game && game->GameModeManager)
        game->GameModeManager->OnTimeOut.Add(this, &PlayerDeath::OnTimeout);
}

void PlayerDeath::OnTimeout()
{
    // Raises the event alone; the alive flag, the body and the controls are not touched here.
    OnPlayerDeath.Raise(PlayerDeathType::TimeOut, nullptr);
}

float PlayerDeath::DeathFadeDelay() const
{
    const CharacterData* character = CharacterDataManager::Current();
    // A negative override means none; zero counts as one, and asks for no wait.
    return character && character->m_deathFadeDelayOverride >= 0.0f ? character->m_deathFadeDelayOverride
                                                                    : m_deathFadeDelay;
}

void PlayerDeath::BeginPlayerDeath(PlayerDeathType deathType, ZombieBehaviour* zombie, int deathAnimIndex)
{
    const auto game = GameContext::Instance();
    PlayerMovement& movement = *game->PlayerMovement;
    if (auto* body = movement.GetComponent<engine::CharacterCapsule>())
    {
        // Disabled first, so the capsule is out of play whenever its destruction takes effect.
        body->SetEnabled(false);
        engine::Destroy(body);
    }
    OnPlayerBeginDeath.Raise(zombie, deathAnimIndex + 1, deathType);
    if (UIHUD* display = game->HUD.get())
    {
        display->ShowPauseButton(false);
        display->ShowWeaponSwapButton(false);
        display->ShowWeaponAbilityButton(false);
        display->GrenadeIcons()->SetEnabled(false);
        display->SetInputState(false, 0.0f);
    }
    movement.SetEnabled(false);
    movement.GetComponent<PlayerCollisionHandler>()->SetEnabled(false);
    // Starts the ending once per life, even if a second cause of death arrives; the rest of this
    // method runs again for it.
    if (std::exchange(m_alive, false))
    {
        const bool isFamilyKnown = zombie && game->ZombieManager;
        // Without a zombie there is no animation set, and EndRun keeps to DeathFadeDelay.
        StartRoutine(EndRun(isFamilyKnown
                                ? game->ZombieManager->ZombieAnimations()->GetAnimationSet(*zombie->ZombieDefinition())
                                : nullptr,
                            deathAnimIndex));
    }
    if (deathType == PlayerDeathType::Bullets || deathType == PlayerDeathType::FlatWall)
        game->PlayerAttack->EquipWeapon(Constants::UnarmedWeaponName, true);
    OnPlayerDeath.Raise(deathType, zombie);
    const Vector3 place = movement.Transform().Position();
    // Replaces the whole record, which also clears the obstacle of an earlier death.
    s_lastDeathResult = {place.x, place.z, deathType};
    game->PlayerProfile->Flush();
}

engine::Routine PlayerDeath::EndRun(const ZombieAnimationSet* animations, int deathAnimIndex)
{
    const auto game = GameContext::Instance();
    if (game->SurvivalEventManager)
        game->SurvivalEventManager->RunFailed();
    // The skip button comes only if the wait below outlasts m_skipButtonDelay: with 4 seconds
    // against 2.5 it is offered for the last 1.5, with 2 it is not offered.
    const engine::RoutineHandle offer = StartRoutine(OfferSkip());
    float delay = DeathFadeDelay();
    if (animations)
        delay = animations->GetFadeOutDelayForDeathAnim(deathAnimIndex, delay);
    while (delay > 0.0f && !m_skipRequested)
    {
        delay -= engine::Time::Delta();
        co_await engine::NextFrame();
    }
    StopRoutine(offer); // there is nothing left to skip
    ShowSkipButton(false);
    if (game->HUD)
        game->HUD->ShowGameOver(true, m_skipRequested, animations, deathAnimIndex);
}

engine::Routine PlayerDeath::OfferSkip()
{
    co_await engine::Seconds(m_skipButtonDelay);
    ShowSkipButton(true);
}

void PlayerDeath::SkipDeathOnClick()
{
    // EndRun sees this when it next wakes, and passes it on to ShowGameOver, so the display knows
    // that the wait was cut short.
    m_skipRequested = true;
    ShowSkipButton(false);
}

// Killers

void PlayerDeath::BeginZombieDeath(ZombieBehaviour* killer, bool lastChance, int deathIndex)
{
    // The death comes first here, because the attacker is already known. If there is none, the
    // events carry null, and a replacement is spawned afterwards.
    BeginPlayerDeath(lastChance ? PlayerDeathType::LastChance : PlayerDeathType::ZombieCollision, killer, deathIndex);
    if (ZombieManager* zombies = GameContext::Instance()->ZombieManager.get())
        zombies->StopAllZombies();
    if (killer)
        killer->KillPlayer(0, deathIndex, false);
    else
        killer = SpawnDeathZombie(0, deathIndex);
    m_killerZombie = killer;
    if (!killer)
        return;
    // The side goes into the choice of the kill animation, not into the place: these two are set
    // on the killer's own position and rotation.
    SpawnDeathZombie(*killer, -1, deathIndex);
    SpawnDeathZombie(*killer, 1, deathIndex);
}

void PlayerDeath::BeginFlatWallDeath()
{
    ZombieManager* zombies = GameContext::Instance()->ZombieManager.get();
    if (!zombies)
        return;
    zombies->SetIgnoreVoidZones(true);
    zombies->StopAllZombies();
    ZombieBehaviour* killer = nullptr;
    // The middle comes first, so it becomes the killer if it can be had, else the first of left
    // and right that can. They are spawned before the death, because its events name the killer.
    for (const int direction : {0, -1, 1})
    {
        ZombieBehaviour* zombie = SpawnDeathZombie(direction, 0, true);
        killer = killer ? killer : zombie;
    }
    m_killerZombie = killer;
    const auto obstacle = ObstacleAhead();
    BeginPlayerDeath(PlayerDeathType::FlatWall, killer, 0);
    // Must follow BeginPlayerDeath, which overwrites the record and would lose the obstacle.
    s_lastDeathResult.obstacle = obstacle;
}

ZombieBehaviour* PlayerDeath::SpawnDeathZombie(int direction, int deathIndex, bool flatDeath)
{
    constexpr float DistanceBehindPlayer = 1.25f;
    const auto game = GameContext::Instance();
    ZombieManager* zombies = game->ZombieManager.get();
    if (!zombies)
        return nullptr;
    const engine::Transform& player = game->PlayerMovement->Transform();
    engine::SceneObject* object =
        zombies->SpawnDeathZombie(player.Position() - player.Forward() * DistanceBehindPlayer);
    if (!object)
        return nullptr;
    auto* zombie = object->GetComponent<ZombieBehaviour>();
    zombie->PrePlayerInteraction();
    if (!KillAnimExists(*zombie, *zombies, direction, deathIndex, flatDeath))
        return nullptr;
    zombie->KillPlayer(direction, deathIndex, flatDeath);
    zombie->SetRotation(engine::Quaternion::Identity());
    zombie->ScaleToOne(-1.0f);
    return zombie;
}

ZombieBehaviour* PlayerDeath::SpawnDeathZombie(const ZombieBehaviour& leadZombie, int direction, int deathIndex)
{
    ZombieBehaviour* zombie = SpawnDeathZombie(direction, deathIndex);
    if (!zombie)
        return nullptr;
    // The other overload has placed it behind the player, with no rotation; both are overridden
    // here.
    zombie->Transform().SetPosition(leadZombie.Transform().Position());
    zombie->SetRotation(leadZombie.Rotation());
    return zombie;
}

bool PlayerDeath::KillAnimExists(const ZombieBehaviour& zombie, const ZombieManager& zombieManager, int direction,
                                 int deathIndex, bool flatDeath) const
{
    const auto* animations = zombieManager.ZombieAnimations()->GetAnimationSet(*zombie.ZombieDefinition());
    return animations->HasAnimation(ZombieBehaviour::GetKillAnimation(direction, deathIndex, flatDeath));
}
