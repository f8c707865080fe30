/*
 * Runs the scene between a zombie's grab and its outcome as one chain of routines. StartLastChance
 * records what can save the player and starts Resolve, which pulls both into place, lets them
 * struggle and hands over to weapon, companion, shank or death, in that order. OnUpdate counts
 * taps beside it; the optional m_shankProgress links the two, being both the count and the sign
 * that the struggle is on. A rescue ends in ResumeRunning, which gives back what the grab took.
 * BreakFree and GiveUp stop the chain before it has ended by itself.
 */
#include "player/dying/PlayerLastChance.h"

#include "companions/Squad.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/CharacterData.h"
#include "content/CharacterDataManager.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/controls/Images.h"
#include "engine/log/Log.h"
#include "engine/maths/Random.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Raycasts.h"
#include "game/world/Tags.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/StruggleView.h"
#include "player/input/PlayerInput.h"
#include "player/input/PlayerInputManager.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "ui/hud/SquadAbilityHUDButtons.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/GrenadeUIIcons.h"
#include "utils/Constants.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/abilities/LastChanceSaveComponent.h"
#include "weapons/models/WeaponLookat.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>
#include <utility>

using engine::Quaternion;
using engine::Time;
using engine::Vector3;

namespace
{

constexpr std::string_view AnimationsPlaying = "LastChanceAnimsPlaying";
// Zombie clips and the events count from 1, while the hands' parameters count from 0; hence the
// index + 1 further down.
constexpr int FirstAnimation = 1;

PlayerMovement& Movement()
{
    return *GameContext::Instance()->PlayerMovement;
}

Vector3 PlayerPosition()
{
    return Movement().Transform().Position();
}

/// Hands that fight do not aim.
void LetWeaponAim(bool aim)
{
    if (auto* lookat = GameContext::Instance()->PlayerAttack->GetComponent<WeaponLookat>())
        lookat->SetEnabled(aim);
}

LastChanceSaveComponent* SavingWeaponInHand()
{
    const PlayerAttack* attack = GameContext::Instance()->PlayerAttack.get();
    // A weapon halfway through a swap cannot save, and one that has saved before is passed over.
    if (!attack || !attack->EquippedWeapon() || attack->CurrentSwapState() != PlayerAttack::SwapState::None)
        return nullptr;
    auto* save = attack->EquippedWeapon()->GetComponent<LastChanceSaveComponent>();
    return save && !save->HasSaved() ? save : nullptr;
}

void SetTrigger(engine::Animator* animator, engine::NameHash trigger)
{
    if (animator)
        animator->SetTrigger(trigger);
}

/// Soldiers know only some.
int TakeDownOf(const CompanionBehaviour& companion)
{
    const int index = companion.NextTakeDownAnimIndex();
    const auto* soldier = dynamic_cast<const HumanCompanionDefinition*>(companion.Definition());
    // The index counts from 1: with defined animations 4 and 7, index 2 gives 7. An index past the
    // list makes at() throw.
    return soldier && !soldier->m_takeDownDefinedAnimations.empty()
               ? soldier->m_takeDownDefinedAnimations.at(static_cast<size_t>(index - 1))
               : index;
}

/// How often the squad still comes to help on this journey.
bool HasSquadSavesLeft()
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    const auto saves = ExtensionMethods::EventSquadSavesThisJourneyKey(events.ActiveTrack());
    // Outside Event mode the count is not looked at. Within it, a limit of 3 still allows a save
    // at counts 0, 1 and 2.
    return events.CurrentEvent() && (profile.GetCurrentGameMode() != GameMode::Event ||
                                     profile.GetValue(saves).ToInt32() < events.NumSquadSavesPerJourney());
}

} // namespace

void PlayerLastChance::Describe(engine::TypeBuilder<PlayerLastChance>& type)
{
    type.Field("m_rotateNode", &PlayerLastChance::m_rotateNode)
        .Field("m_movementTiltNode", &PlayerLastChance::m_movementTiltNode)
        .Field("m_playerCameraAnimator", &PlayerLastChance::m_playerCameraAnimator)
        .Field("m_animator", &PlayerLastChance::m_animator)
        .Field("m_vignetteAnimator", &PlayerLastChance::m_vignetteAnimator)
        .Field("m_disableUIOnDeathDelay", &PlayerLastChance::m_disableUIOnDeathDelay)
        .Field("m_landDeathAnimExclusions", &PlayerLastChance::m_landDeathAnimExclusions)
        .Field("m_waterDeathAnimExclusions", &PlayerLastChance::m_waterDeathAnimExclusions)
        .Field("m_struggleDuration", &PlayerLastChance::m_struggleDuration)
        .Field("m_tapsRequiredToShank", &PlayerLastChance::m_tapsRequiredToShank)
        .Field("m_vignetteLerpOutTime", &PlayerLastChance::m_vignetteLerpOutTime)
        .Field("m_afterInvincibleLength", &PlayerLastChance::m_afterInvincibleLength)
        .Field("m_lerpDegreesPerSecond", &PlayerLastChance::m_lerpDegreesPerSecond)
        .Field("m_zombieDistanceFromPlayer", &PlayerLastChance::m_zombieDistanceFromPlayer)
        .Field("m_companionDistanceFromZombie", &PlayerLastChance::m_companionDistanceFromZombie)
        .Field("m_maxTurnAngle", &PlayerLastChance::m_maxTurnAngle)
        .Field("m_numShankAnimations", &PlayerLastChance::m_numShankAnimations);
}

void PlayerLastChance::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerLastChance = this;
}

void PlayerLastChance::OnStart()
{
    if (const auto& world = GameContext::Instance()->WorldManager)
    {
        world->OnLevelInitialized.Add(this, &PlayerLastChance::OnLevelInitialized);
        // A companion that is ready later than the level can change who may save, so the icons are
        // worked out again.
        world->OnCompanionInitialized.Add(this, [this](CompanionBehaviour&) { UpdateHUDShankIcon(); });
    }
    DressVignette();
}

void PlayerLastChance::OnLevelInitialized(const LevelDefinition&, const LevelDefinitionHeader& header)
{
    m_lastChanceDisabled = header.m_disableLastChance;
    const auto& members = header.m_levelSquadData.m_companions;
    // A lone member that avoids saving does not count, but with two or more the flag is not asked.
    const bool squadSaves = members.size() > 1 || (members.size() == 1 && !members.front().m_avoidSavePlayer);
    const auto game = GameContext::Instance();
    const GameMode mode = game->PlayerProfile->GetCurrentGameMode();
    // In Event mode a negative number of saves turns them off; 0 leaves them counted, with none
    // left.
    m_squadSavesAvailableOnLevel =
        squadSaves && mode != GameMode::Daily &&
        (mode != GameMode::Event || game->SurvivalEventManager->NumSquadSavesPerJourney() >= 0);
    UpdateHUDShankIcon();
}

// What can save the player

PlayerLastChance::Saves PlayerLastChance::LastChanceAvailable()
{
    // More than a query: unless last chances are disabled, each call chooses m_companion anew,
    // even when it only serves to refresh the icons.
    Saves saves;
    if (m_lastChanceDisabled)
        return saves;
    saves.shank = !m_shankUsed && GameContext::Instance()->PlayerProfile->GetCurrentGameMode() != GameMode::Daily;
    saves.weapon = SavingWeaponInHand();
    ChooseCompanion(saves.squad);
    saves.companion = m_companion && m_companion->CanSavePlayerNow(m_companionHasSaved);
    return saves;
}

/// Who would come: the player's own companion if it can, else one of the squad.
void PlayerLastChance::ChooseCompanion(bool& squadSave)
{
    const auto& world = GameContext::Instance()->WorldManager;
    m_companion = nullptr;
    if (!world)
        return;
    // Three cases follow. Saves are counted and some are left: the squad may help. Counted and
    // used up: it may not. Not counted: it may, and the pick is then called with true.
    const bool savesAreCounted =
        m_squadSavesAvailableOnLevel &&
        world->m_levelDefinitionHeader->m_levelSquadData.SaveMode == LevelSquadData::SquadSaveMode::Traditional;
    squadSave = savesAreCounted && HasSquadSavesLeft();

    if (world->m_companion)
        m_companion = world->m_companion->GetComponentInChildren<CompanionBehaviour>();
    // An own companion that cannot save stays chosen when nobody from the squad replaces it;
    // LastChanceAvailable asks it again and then reports no companion.
    const bool ownCanSave = m_companion && m_companion->CanSavePlayerNow(m_companionHasSaved);
    if (!ownCanSave && world->m_levelSquad && (squadSave || !savesAreCounted))
        m_companion = world->m_levelSquad->PickSquadMemberForLastChance(!squadSave);
}

void PlayerLastChance::GiveNewShank()
{
    // A shank that is still unused leaves nothing to gain, so no animation plays.
    if (!std::exchange(m_shankUsed, false))
        return;
    SetTrigger(m_animator.get(), "LastChanceGain");
    UpdateHUDShankIcon();
}

void PlayerLastChance::UpdateHUDShankIcon()
{
    UIHUD* display = GameContext::Instance()->HUD.get();
    if (!display)
        return;
    const Saves saves = LastChanceAvailable();
    display->ShowShankIcon(saves.shank);
    display->ShowSquadSaveIcon(saves.squad && saves.companion);
}

bool PlayerLastChance::IsWBLifesaver() const
{
    const auto& world = GameContext::Instance()->WorldManager;
    return world && world->m_levelDefinitionHeader->m_lifesaverOverrideName == "WBLifesaver";
}

engine::SceneObject* PlayerLastChance::ZombieAttackerGameobject() const
{
    return m_zombie ? m_zombie->GetObject() : nullptr;
}

int PlayerLastChance::GetAnimIndex(int numAnims, const std::vector<int>& exclusions) const
{
    // With 5 animations and exclusions 1 and 3, the choice is among 0, 2 and 4. If nothing is
    // left, 0 is returned even when it is excluded. Needs m_zombie for the message.
    std::vector<int> allowed;
    for (int i = 0; i < numAnims; ++i)
        if (std::ranges::find(exclusions, i) == exclusions.end())
            allowed.push_back(i);
    if (allowed.empty())
    {
        engine::Log::Error("Invalid animation options on " + m_zombie->GetObject()->Name());
        return 0;
    }
    return allowed[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(allowed.size())))];
}

// The grab

void PlayerLastChance::SetPlayerActive(bool active)
{
    GameContext::Instance()->PlayerAttack->SetEnabled(active);
    Movement().SetEnabled(active);
    Movement().GetComponent<PlayerCollisionHandler>()->SetEnabled(active);
}

void PlayerLastChance::StartLastChance(ZombieBehaviour& zombie)
{
    const auto game = GameContext::Instance();
    // A shank still pending from an earlier struggle would otherwise decide this one.
    m_startShankPending = false;
    m_shankProgress.reset();
    m_zombie = &zombie;
    m_zombieAnimation = zombie.GetComponentInChildren<engine::ClipPlayer>();
    // Has to be asked while the weapon is still in hand, since Resolve may put it away.
    const Saves saves = LastChanceAvailable();
    m_shankSaveAvailable = saves.shank;
    m_weaponSaveComponent = saves.weapon;
    m_weaponIsSaving = saves.weapon != nullptr;
    // The weapon goes before the companion, so at most one of the two flags is set. The shank may
    // be available beside them, which is why it is checked together with NonShankSave().
    m_companionIsSaving = !m_weaponIsSaving && saves.companion;
    if (m_shankSaveAvailable && !NonShankSave())
        SetOverlay(true);
    if (const auto& schemes = game->PlayerInputManager)
        m_playerInput = schemes->PlayerInput();

    LetWeaponAim(false);
    SetPlayerActive(false);
    if (game->ZombieManager)
        game->ZombieManager->PauseZombies(true);
    zombie.StartLastChance();
    m_struggle = StartRoutine(Resolve(saves.Any()));
    OnLastChanceStruggleBegin.Raise();
    HideWeaponButtons();
}

void PlayerLastChance::HideWeaponButtons() const
{
    UIHUD* display = GameContext::Instance()->HUD.get();
    if (!display)
        return;
    if (!m_shankSaveAvailable && !NonShankSave()) // this is the end
    {
        display->ShowPauseButton(false);
        display->GrenadeIcons()->SetEnabled(false);
    }
    display->EnableGrenades(false);
    display->ShowWeaponSwapButton(false);
    display->ShowWeaponAbilityButton(false);
    display->SquadAbilityHUDButtons()->SetAbilityButtonsState(false);
}

engine::Routine PlayerLastChance::Resolve(bool available)
{
    const auto game = GameContext::Instance();
    PlayerAttack& attack = *game->PlayerAttack;
    m_shankInProgress = true;
    m_blockingHudUI = true;
    if (attack.CurrentSwapState() != PlayerAttack::SwapState::None)
        co_await engine::PhysicsStep(); // it notices the struggle, and lets go
    if (!m_weaponIsSaving)
    {
        // Stored before the empty hands replace it, so that TakeUpWeapons can bring it back. A
        // saving weapon stays in hand and is not stored.
        attack.StoreWeaponState();
        attack.EquipWeapon(Constants::UnarmedWeaponName, true);
    }
    if (game->HUD)
        game->HUD->ShowEquippedWeapons(false);

    co_await PullIn();
    const ZombieAnimationSet* animations = m_zombie->ZombieAnimations();
    // The struggle is left out only where nothing can save the player and the zombie's set asks
    // for that.
    if (available || !animations || !animations->m_bypassStruggleSequence)
        co_await Struggle();

    if (m_weaponIsSaving)
    {
        co_await SaveByWeapon();
        co_return;
    }
    // The companion may have gone during the struggle. No shank is pending then, since taps are
    // not counted while a companion is saving, so the player loses.
    if (m_companionIsSaving && m_companion)
    {
        co_await SaveByCompanion(m_companion);
        co_return;
    }
    if (game->HUD)
        game->HUD->ShowPauseButton(true);
    if (m_startShankPending)
        co_await UseShank();
    else
        co_await Lose();
}

PlayerLastChance::Turn PlayerLastChance::TurnTowardsZombie() const
{
    const engine::Vector2 direction = (m_zombie->Transform().Position() - PlayerPosition()).XZ();
    // Example with a limit of 60 degrees: a zombie 90 to the right gives a turn of 60 and a facing
    // of 60. One 20 to the left gives −20 for both if the view points straight ahead; if it points
    // 10 to the right, the turn is −30, but the facing stays −20, measured from the world's
    // forward.
    const float side = direction.x >= 0.0f ? 1.0f : -1.0f;
    const float angle = Angle(m_rotateNode->Transform().Forward().XZ(), direction);
    const float bearing = angle > m_maxTurnAngle ? m_maxTurnAngle : Angle(Vector3::Forward().XZ(), direction);
    return {side * std::min(angle, m_maxTurnAngle), Quaternion::AngleAxis(side * bearing, Vector3::Up())};
}

engine::Routine PlayerLastChance::PullIn()
{
    const auto [turn, faced] = TurnTowardsZombie();
    Movement().SetPlayerModelAngleOverride(turn); // it winds back when the run goes on
    const Quaternion eyes = m_rotateNode->Transform().Rotation();
    const Quaternion zombie = m_zombie->Rotation();
    const Vector3 zombiePosition = m_zombie->Transform().Position();
    // Held where the player will look, not where it came from: beyond the largest turn the zombie
    // is brought round to the limit.
    const Vector3 held = PlayerPosition() + faced * Vector3::Forward() * m_zombieDistanceFromPlayer;
    // Blends from start values that were read once, so each step depends on its share alone and
    // not on the steps before.
    const auto pull = [&](float share) {
        m_rotateNode->Transform().SetRotation(Lerp(eyes, faced, share));
        m_zombie->SetRotation(Lerp(zombie, faced, share)); // its model faces backwards
        m_zombie->Transform().SetPosition(Lerp(zombiePosition, held, share));
    };

    StartGrabAnimations();
    StartRoutine(ClearStruggleView(PlayerPosition(), faced, m_zombie));
    // A turn of 60 degrees at 240 a second takes a quarter of a second. A turn of 0 skips the
    // loop, and the last pull puts both in place at once.
    const float duration = std::abs(turn) / m_lerpDegreesPerSecond;
    for (float passed = 0.0f; passed < duration;)
    {
        passed = std::min(passed + Time::Delta(), duration);
        pull(passed / duration);
        co_await engine::EndOfFrame();
    }
    pull(1.0f);
    m_zombie->PrePlayerInteraction();
}

void PlayerLastChance::StartGrabAnimations()
{
    m_movementTiltNode->Transform().SetRotation(Quaternion::Identity());
    engine::SceneObject& hands = *GameContext::Instance()->PlayerAttack->EquippedWeaponParent();
    if (engine::SceneObject* aim = hands.FindBelowByTag(Constants::TagWeaponLookatNode, engine::Inactive::Skip))
        aim->Transform().SetRotation(m_rotateNode->Transform().Rotation());

    if (const ZombieAnimationSet* animations = m_zombie->ZombieAnimations())
        PlayOnZombie(animations->GetDeathStartAnim(FirstAnimation));
    OnZombieDeathStart.Raise(m_zombie.get(), FirstAnimation);

    PlayerAnimation& player = *GameContext::Instance()->PlayerAnimation;
    player.ForgetSteps();
    // Taken here and not earlier, because by now Resolve has settled which weapon is in hand.
    m_unarmedWeaponAnimator = player.WeaponAnimator();
    const engine::NameHash start = !m_shankSaveAvailable || NonShankSave() ? "StartLastChanceNoShank"
                                   : IsWBLifesaver()                       ? "StartLastChanceWithTrap"
                                                                           : "StartLastChanceWithShank";
    // Hands and camera get the same trigger, so that they play the same variant.
    SetTrigger(m_unarmedWeaponAnimator.get(), start);
    SetTrigger(m_playerCameraAnimator.get(), start);
}

engine::Routine PlayerLastChance::Struggle()
{
    constexpr float LookInterval = 1.0f; // seconds
    constexpr float AMoment = 0.1f;
    // Gives the optional a value, which tells OnUpdate that a struggle is on; without one it does
    // nothing.
    m_shankProgress = 0;
    m_struggleTimeRemaining = m_struggleDuration;
    if (m_shankSaveAvailable && !NonShankSave())
    {
        if (UIHUD* display = GameContext::Instance()->HUD.get())
            display->ShowLastChanceUI(true);
        OnShankInputAvailable.Raise();
    }
    if (const ZombieAnimationSet* animations = m_zombie->ZombieAnimations())
        PlayOnZombie(animations->GetLastChanceStruggleAnim(FirstAnimation));
    if (m_weaponIsSaving)
        m_weaponSaveComponent->StartStruggle(*m_zombie);
    OnZombieStruggle.Raise(m_zombie.get(), FirstAnimation);
    while (m_shankProgress)
    {
        // Where no taps are awaited, the first look ends the struggle, so it lasts one interval.
        // Where they are, CountTaps clears the count and the next look notices it.
        co_await engine::Seconds(LookInterval);
        // Spends the companion's save after the first second; CanSavePlayerNow is given this flag
        // the next time.
        m_companionHasSaved |= m_companionIsSaving;
        if (!m_shankSaveAvailable || NonShankSave())
            m_shankProgress.reset();
        // A struggle of 3 seconds may have 0.01 left at the third look; waiting by frames then
        // avoids a fourth second.
        while (m_shankProgress && m_struggleTimeRemaining < AMoment) // by a frame it would last another second
            co_await engine::NextFrame();
    }
}

void PlayerLastChance::OnUpdate()
{
    // With another save on its way the chain runs on, and ResumeRunning checks for the death
    // instead.
    if (m_shankProgress && !NonShankSave() && !GameContext::Instance()->PlayerDeath->IsAlive())
        GiveUp();
    else if (m_shankProgress && m_shankSaveAvailable && !m_companionIsSaving && m_playerInput)
        CountTaps();
}

// Taps are judged before the time, so the last one needed still counts in the frame in which time
// runs out. The larger of the two sources is taken, not the sum, so a tap that shows up in both
// counts once, while two new touches in a frame count as 2.
void PlayerLastChance::CountTaps()
{
    m_playerInput->UpdateInput(true);
    // Both thumbs may drum, wherever they come down.
    *m_shankProgress += std::max(PlayerInput::NewTouches(), m_playerInput->Tapped ? 1 : 0);
    if (*m_shankProgress >= m_tapsRequiredToShank)
    {
        m_startShankPending = true;
        m_shankProgress.reset();
        SetOverlay(false);
    }
    else if (Utils::UpdateTimer(m_struggleTimeRemaining, Time::Delta()))
    {
        m_shankProgress.reset();
        SetVignette(1.0f);
    }
    else
        SetVignette(1.0f - m_struggleTimeRemaining / m_struggleDuration);
}

// How it ends

engine::Routine PlayerLastChance::UseShank()
{
    const auto game = GameContext::Instance();
    m_startShankPending = false;
    // Set before the icons are refreshed, or the spent shank would still be shown.
    m_shankUsed = true;
    StartRoutine(FadeVignette());
    UpdateHUDShankIcon();

    // A picked 2 goes to the hands as 2 and to the zombie as clip 3. The lifesaver override takes
    // 0 without a draw.
    const int index = IsWBLifesaver() ? 0 : GetAnimIndex(m_numShankAnimations, m_zombie->ShankExclusions());
    game->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_LAST_CHANCE_INDEX, index);
    game->PlayerAnimation->SetTriggers(PlayerAnimation::TRIGGER_USE_SHANK, true);
    if (const ZombieAnimationSet* animations = m_zombie->ZombieAnimations())
        PlayOnZombie(animations->GetLastChanceAnim(index + 1));
    const Vector3 place = PlayerPosition();
    OnKnifeUsedLocation.Raise(place.x, place.z);
    OnZombieShankEscape.Raise(m_zombie.get(), index + 1);

    // The trigger needs a frame to take hold; asked at once, the flag could still be down and the
    // wait would end before the movement.
    co_await engine::NextFrame(); // the hands begin to move
    do
        co_await engine::EndOfFrame();
    while (m_unarmedWeaponAnimator && m_unarmedWeaponAnimator->GetBool(AnimationsPlaying));
    // Before ResumeRunning, where LetZombieFall clears m_zombie.
    OnShankUsed.Raise(m_zombie->GetObject());
    // Started, not awaited: m_shankInProgress drops without waiting for the seconds of recovery,
    // and from then on BreakFree does nothing.
    StartRoutine(ResumeRunning());
    m_shankInProgress = false;
}

engine::Routine PlayerLastChance::SaveByWeapon()
{
    const auto game = GameContext::Instance();
    m_weaponSaveComponent->LastChanceKill();
    PlayOnZombie(m_weaponSaveComponent->ZombieDeathAnimation());
    SetTrigger(m_playerCameraAnimator.get(), m_weaponSaveComponent->CameraAnimTrigger());
    OnZombieWeaponEscape.Raise(m_zombie.get(), m_weaponSaveComponent.get());
    StartRoutine(FadeVignette());

    co_await engine::NextFrame(); // the weapon begins to move
    do
        co_await engine::EndOfFrame();
    while (m_weaponSaveComponent->LastChanceAnimsPlaying());
    game->ZombieDamage->LastChanceZombieKilledByWeapon(*m_zombie->GetObject(), game->PlayerAttack->EquippedWeapon());
    // The component is let go, but m_weaponIsSaving stays up until ResumeRunning ends, because
    // TakeUpWeapons still asks it.
    m_weaponSaveComponent = nullptr;
    StartRoutine(ResumeRunning());
    m_shankInProgress = false;
}

// Takes its own reference, because refreshing the icons chooses m_companion anew. After the waits
// the reference is tested before it is used, as the companion may vanish meanwhile.
engine::Routine PlayerLastChance::SaveByCompanion(engine::Ref<CompanionBehaviour> companion)
{
    constexpr Vector3 OutOfSight{0.0f, 0.0f, -5.0f}; // from the player
    const auto game = GameContext::Instance();
    const CompanionDefinition& definition = *companion->Definition();
    companion->StartLastChanceAttacking();
    m_companionIsSaving = false;
    if (game->HUD)
        game->HUD->AnimateSquadSaveUsage();
    StartRoutine(FadeVignette());

    engine::Transform& size = companion->GetObject()->Parent()->Transform();
    // Kept in a member, not a local, so that BreakFree can restore it through EndTakeDown if this
    // routine is stopped.
    m_usualCompanionScale = size.LocalScale();
    size.SetLocalScale(definition.TakeDownScale());
    const int animIndex = TakeDownOf(*companion);
    // For the frame in which the animation starts it is kept away from the scene; it takes its
    // place at the zombie one frame later.
    companion->Transform().SetPosition(PlayerPosition() + OutOfSight);
    companion->TriggerTakeDownAnims(m_unarmedWeaponAnimator.get(), m_playerCameraAnimator.get(), animIndex);
    PlayOnZombie(StringUtils::Format(definition.m_takeDownAnimNameFormat, animIndex));
    OnZombieCompanionEscape.Raise(m_zombie.get(), animIndex);

    co_await engine::NextFrame();
    // Flattened, so a height difference does not tilt the companion. At distances 1 and 0.5 it
    // stands 1.5 from the player, beyond the zombie and looking back.
    const Vector3 towardsZombie =
        ProjectOnPlane(m_zombie->Transform().Position() - PlayerPosition(), Vector3::Up()).Normalised();
    if (companion)
        companion->Transform().SetPositionAndRotation(
            PlayerPosition() + towardsZombie * (m_zombieDistanceFromPlayer + m_companionDistanceFromZombie),
            Quaternion::LookRotation(-towardsZombie));
    co_await engine::NextFrame();
    while (m_unarmedWeaponAnimator && m_unarmedWeaponAnimator->GetBool(AnimationsPlaying))
        co_await engine::EndOfFrame();
    // If it has gone, the zombie is not eaten, but ResumeRunning still lets it fall.
    if (companion)
    {
        game->ZombieDamage->LastChanceZombieEatenByCompanion(*m_zombie->GetObject(), *companion);
        EndTakeDown(*companion);
    }
    m_companion = nullptr;
    StartRoutine(ResumeRunning());
    m_shankInProgress = false;
}

void PlayerLastChance::EndTakeDown(CompanionBehaviour& companion) const
{
    companion.GetObject()->Parent()->Transform().SetLocalScale(m_usualCompanionScale);
    companion.EndLastChanceAttacking();
}

int PlayerLastChance::ChooseDeath(const ZombieAnimationSet& animations) const
{
    std::vector<int> exclusions = m_zombie->PlayerDeathExclusions();
    const auto& ofPlace =
        Utils::IsGroundUnderwater(PlayerPosition()) ? m_waterDeathAnimExclusions : m_landDeathAnimExclusions;
    exclusions.insert(exclusions.end(), ofPlace.begin(), ofPlace.end());
    // Both must know the death: with 6 kill animations and 4 deaths of the character, the choice
    // is among 0 to 3, less the exclusions of zombie and ground.
    int known = animations.m_numKillAnims;
    if (const CharacterData* character = CharacterDataManager::Current())
        known = std::min(known, character->m_numDeathAnims);
    return GetAnimIndex(known, exclusions);
}

engine::Routine PlayerLastChance::Lose()
{
    const auto game = GameContext::Instance();
    int deathIndex = 0;
    if (const ZombieAnimationSet* animations = m_zombie->ZombieAnimations())
    {
        deathIndex = ChooseDeath(*animations);
        game->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_DEATH_INDEX, deathIndex);
        game->PlayerAnimation->SetTriggers(animations->m_killTrigger, true);
    }
    // Undoes the grab; BeginPlayerDeath then switches movement and collisions off again by itself.
    SetPlayerActive(true);
    // The death counts as a lost last chance if a shank was available, else as a plain collision.
    game->PlayerDeath->BeginZombieDeath(m_zombie.get(), m_shankSaveAvailable, deathIndex);
    m_shankInProgress = false;
    m_blockingHudUI = false;
    SetTrigger(m_animator.get(), "LastChanceFail");
    co_await engine::Seconds(m_disableUIOnDeathDelay);
    SetOverlay(false);
    if (game->HUD)
        game->HUD->ShowLastChanceUI(false);
}

/// Something else has killed the player meanwhile, and nobody dies twice.
void PlayerLastChance::GiveUp()
{
    // The other death has its own ending under way, so nothing is lost or resumed here. Clearing
    // the count also keeps OnUpdate from coming back.
    StopRoutine(m_struggle);
    m_shankProgress.reset();
    WithdrawPrompt();
    m_shankInProgress = false;
}

void PlayerLastChance::BreakFree()
{
    if (!m_shankInProgress)
        return;
    // Has to come first: the chain reads m_zombie and the saving weapon, which are cleared below.
    StopRoutine(m_struggle);
    m_shankProgress.reset();
    m_startShankPending = false;
    if (m_companion && m_companion->State() == CompanionState::LastChanceAttacking)
        EndTakeDown(*m_companion);
    m_companion = nullptr;
    m_companionIsSaving = false;
    if (m_weaponSaveComponent)
        m_weaponSaveComponent->LastChanceKill(); // or the weapon would go on to struggle
    m_weaponSaveComponent = nullptr;
    // Let go alive: with m_zombie cleared, LetZombieFall finds nothing to kill when ResumeRunning
    // calls it.
    if (m_zombie)
        m_zombie->EndLastChance();
    m_zombie = nullptr;
    WithdrawPrompt();
    SetVignette(0.0f);
    if (UIHUD* display = GameContext::Instance()->HUD.get())
    {
        display->ShowPauseButton(true);
        display->GrenadeIcons()->SetEnabled(true);
    }
    StartRoutine(ResumeRunning());
    m_shankInProgress = false;
}

void PlayerLastChance::LetZombieFall()
{
    if (!m_zombie)
        return;
    m_zombie->StayDead();
    if (ZombieManager* zombies = GameContext::Instance()->ZombieManager.get())
    {
        zombies->MoveZombieToDeadList(*m_zombie->GetObject());
        zombies->RegisterZombieKilled(*m_zombie->GetObject());
    }
    m_zombie->EndLastChance();
    m_zombie = nullptr;
}

void PlayerLastChance::TakeUpWeapons() const
{
    const auto game = GameContext::Instance();
    // Mirrors Resolve: what was stored there is restored here, while a saving weapon, which was
    // not put away, is only set up again.
    if (!m_weaponIsSaving)
    {
        game->PlayerAttack->RestoreStoredWeaponState(true);
        return;
    }
    if (game->HUD && !game->WorldManager->m_levelDefinitionHeader->m_disableWeapons)
        game->HUD->ShowEquippedWeapons(true);
    game->PlayerAttack->InitEquippedWeapon();
}

engine::Routine PlayerLastChance::ResumeRunning()
{
    const auto game = GameContext::Instance();
    // Before the check for life: the zombie falls even if the player has died meanwhile.
    LetZombieFall();
    if (!game->PlayerDeath->IsAlive())
        co_return; // the place where they were held killed them meanwhile
    m_rotateNode->Transform().SetRotation(Quaternion::Identity());
    LetWeaponAim(true);
    m_blockingHudUI = false;
    TakeUpWeapons();
    if (game->HUD)
        game->HUD->SquadAbilityHUDButtons()->SetAbilityButtonsState(true);
    SetPlayerActive(true);
    if (game->ZombieManager)
        game->ZombieManager->PauseZombies(false);
    OnLastChanceResumeRunning.Raise();

    SetOverlay(false);
    UpdateHUDShankIcon();
    if (UIHUD* display = game->HUD.get())
    {
        display->EnableGrenades(true);
        display->SetInputState(true, 0.0f);
    }
    // Needs a name: it lives in the routine until the wait is over, while a temporary would be
    // gone at the end of this line.
    const OutOfReach recovering(*Movement().GetComponent<PlayerCollisionHandler>());
    co_await engine::Seconds(m_afterInvincibleLength);
    // Not cleared any earlier, because TakeUpWeapons chooses its way by it.
    m_weaponIsSaving = false;
}

// What is seen of it

void PlayerLastChance::DressVignette() const
{
    // A colour of all zeros means no override. Alpha counts too, so opaque black is one.
    constexpr float NoColour = 1e-10f; // squared
    const CharacterData* character = CharacterDataManager::Current();
    auto* image = m_vignetteAnimator ? m_vignetteAnimator->GetComponent<engine::SpriteImage>() : nullptr;
    if (!character || !image)
        return;
    if (character->m_lastChanceVignetteSpriteOverride)
        image->SetSprite(character->m_lastChanceVignetteSpriteOverride.get());
    const engine::Colour& colour = character->m_lastChanceVignetteColourOverride;
    if (colour.r * colour.r + colour.g * colour.g + colour.b * colour.b + colour.a * colour.a >= NoColour)
        image->SetColour(colour);
}

engine::Routine PlayerLastChance::FadeVignette()
{
    for (float left = m_vignetteLerpOutTime; left > 0.0f;)
    {
        // Clamped, so the last step sets exactly 0. With 0.5 seconds and frames of 0.2 the
        // strengths are 0.6, 0.2 and 0.
        left = std::max(0.0f, left - Time::Delta());
        SetVignette(left / m_vignetteLerpOutTime);
        co_await engine::NextFrame();
    }
}

void PlayerLastChance::PlayOnZombie(std::string_view clip) const
{
    if (m_zombieAnimation)
        m_zombieAnimation->Play(clip);
}

void PlayerLastChance::SetOverlay(bool shown) const
{
    if (m_animator)
        m_animator->SetBool("LastChance", shown);
}

/// Without an answer: the knife stays at hand.
void PlayerLastChance::WithdrawPrompt() const
{
    if (!m_shankUsed)
        SetTrigger(m_animator.get(), "LastChanceGain");
    SetOverlay(false);
}

// Rises as the time for tapping runs out: with 1 of 4 seconds left, CountTaps asks for 0.75.
void PlayerLastChance::SetVignette(float strength) const
{
    if (m_vignetteAnimator)
        m_vignetteAnimator->SetFloat("LastChanceVignette", strength);
}
