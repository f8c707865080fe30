/*
 * Leads a run from the covered screen to the player's control, and at its end out of the game.
 * Once the world has loaded, the cover is lifted and the intro finishes at once, which hands over
 * the controls and a weapon. A completed run or a timeout starts the outro routine: it waits for
 * its go-ahead, removes the zombies, takes the controls away and orders the closing fade. Two more
 * routines run beside that, one growing the black bars and one steering the player round props.
 */
#include "presentation/CutsceneManager.h"

#include "base/StandIn.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunOutcome.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "player/PlayerAttack.h"
#include "player/PlayerMovement.h"
#include "presentation/InGameAudio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/SmartText.h"
#include "tutorial/NUFManager.h"
#include "ui/hud/IntroFade.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "utils/collections/ListUtils.h"
#include "utils/timing/Timers.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "weapons/sound/AudioComponent.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using engine::SceneObject;
using engine::Time;

namespace
{

constexpr float ControlsDelay = 1.0f; // seconds, in which the weapon comes to hand

UIHUD& Display()
{
    return *GameContext::Instance()->HUD;
}

PlayerMovement& Player()
{
    return *GameContext::Instance()->PlayerMovement;
}

/// Where the player cannot steer, no wall may kill them.
void SetPlayerInControl(bool inControl)
{
    Player().SetDisableFlatWallDeath(!inControl);
    Player().SetHorizontalMovementEnabled(inControl);
    Display().UINode()->SetActive(inControl);
    // The pause button needs more than control: it stays hidden until the tutorial has gone past
    // the WeaponSwap step.
    const bool knowsPause = GameContext::Instance()->NUFManager->CurrentNUFStep() > NUFStep::WeaponSwap;
    Display().ShowPauseButton(inControl && knowsPause);
    // The delay applies only when control is given; taking it away passes 0.
    Display().SetInputState(inControl, inControl ? ControlsDelay : 0.0f);
}

void HideCutsceneDisplay()
{
    Display().IntroSkipButton()->SetActive(false);
    ListUtils::SetActive(Display().IntroCutsceneBlackBars(), false);
}

/// The whole of which this is a part. In a cluster of props each counts by itself.
const SceneObject& PropOf(const SceneObject& part)
{
    // Climbs until the parent is the pool, so the object just below the pool is the whole prop.
    // For a door in a car in the pool this gives the car, but the door itself if the car is tagged
    // as a cluster. With no pool above, the part stands for itself.
    for (const SceneObject* prop = &part; prop->Parent(); prop = prop->Parent())
        if (prop->Parent()->HasTag(Constants::TagPropPool))
            return prop->HasTag(Constants::TagPropCluster) ? part : *prop;
    return part;
}

} // namespace

void CutsceneManager::Describe(engine::TypeBuilder<CutsceneManager>& type)
{
    type.Field("m_avoidanceLayerMask", &CutsceneManager::m_avoidanceLayerMask)
        .Field("m_avoidSphereRadius", &CutsceneManager::m_avoidSphereRadius)
        .Field("m_avoidSphereCastZDistance", &CutsceneManager::m_avoidSphereCastZDistance)
        .Field("m_xMoveAmountAcceleration", &CutsceneManager::m_xMoveAmountAcceleration)
        .Field("m_xMoveAmountDecceleration", &CutsceneManager::m_xMoveAmountDecceleration)
        .Field("m_xMoveAmountMax", &CutsceneManager::m_xMoveAmountMax)
        .Field("m_blackBarScaleLength", &CutsceneManager::m_blackBarScaleLength);
}

SmartText* CutsceneManager::SubtitlesText() const
{
    return Display().SubtitlesText();
}

void CutsceneManager::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->CutsceneManager = this;
}

void CutsceneManager::OnStart()
{
    const auto game = GameContext::Instance();
    Display().SubtitlesText()->GetObject()->SetActive(false);
    HideCutsceneDisplay();
    game->GameModeManager->OnRunCompleted.Add(this, &CutsceneManager::OnRunOver);
    game->GameModeManager->OnTimeOut.Add(this, &CutsceneManager::OnRunOver);
    WorldManager::WorldManagerLoaded.Add(this, &CutsceneManager::OnWorldManagerLoaded);
    game->InGameEventHub.RunExit.Add(this, &CutsceneManager::OnRunExit);
    Display().IntroFade()->CoverScreen();
}

void CutsceneManager::OnWorldManagerLoaded()
{
    Display().IntroFade()->RemoveScreenCover();
    PlayCutscene(CutsceneType::Intro);
}

void CutsceneManager::OnRunOver()
{
    StartRoutine(StartOutro());
}

void CutsceneManager::OnRunExit()
{
    m_isPlaying = false;
    // This event belongs to the class and not to one run, so a handler left in it could still be
    // called by a later load, when this manager is gone.
    WorldManager::WorldManagerLoaded.Remove(this, &CutsceneManager::OnWorldManagerLoaded);
}

STAND_IN void CutsceneManager::PlayCutscene(CutsceneType type) // there is none to play, nor anything to undo after it
{
    OnCutsceneFinished(type);
}

void CutsceneManager::OnCutsceneFinished(CutsceneType type)
{
    Display().IntroSkipButton()->SetActive(false); // or the run could be ended once more while it fades
    if (type == CutsceneType::Intro)
    {
        m_isPlaying = false;
        HandOverToPlayer();
        StaticGameEventHub::InvokeIntroCutsceneFinished();
        return;
    }
    // The result comes from the profile, so it has to be written there before the outro gets its
    // go-ahead.
    const int result = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::RunResult).ToInt32();
    Display().FadeAndExitGame(result == RunOutcome::Won, false);
    StaticGameEventHub::InvokeOutroCutsceneFinished();
}

// The beginning

void CutsceneManager::HandOverToPlayer()
{
    const auto game = GameContext::Instance();
    if (game->InGameAudio)
        game->InGameAudio->PauseBreathing(false);
    SetPlayerInControl(true);
    HideCutsceneDisplay();
    Display().SetGrenades(0.0f); // the weapon that comes to hand shows how many there are
    PlayDelayedSound();
    Player().ResetSpeed();
    game->PlayerAttack->EquipWeapon(Utils::SupressStartWeapons() ? PlayerAttack::UnarmedWeaponListIndex
                                                                 : PlayerAttack::PrimaryWeaponListIndex,
                                    true);
}

void CutsceneManager::PlayDelayedSound() const
{
    const WeaponBehaviour* weapon = GameContext::Instance()->PlayerAttack->PrimaryWeapon();
    if (auto* sounds = weapon ? weapon->GetComponent<AudioComponent>() : nullptr)
        sounds->PlayInitialEquipSound();
}

// The end

engine::Routine CutsceneManager::StartOutro()
{
    // Nothing has been changed up to here, so the player keeps control until the go-ahead comes.
    co_await WaitForOutroGoAhead.Process();
    GameContext::Instance()->ZombieManager->RemoveAllZombies();
    SetPlayerInControl(false);
    StartRoutine(ShowBlackBars());
    PlayCutscene(CutsceneType::Outro);
    // PlayCutscene has already ordered the fade when it returns, so the steering covers the time
    // in which the player still runs on behind it.
    StartRoutine(AvoidProps());
}

engine::Routine CutsceneManager::ShowBlackBars()
{
    ListUtils::SetActive(Display().IntroCutsceneBlackBars(), true);
    // Counts down in unscaled time, so slowing or stopping the game does not hold up the bars. Of
    // a length of 0.5 seconds with 0.2 remaining, the height is 0.6.
    for (float remaining = m_blackBarScaleLength; Utils::IsTimerRunning(remaining); co_await engine::EndOfFrame())
    {
        const bool isOver = Utils::UpdateTimer(remaining, Time::UnscaledDelta());
        // The last pass sets full height outright and does not reckon with what the finished timer
        // leaves behind.
        const float height = isOver ? 1.0f : 1.0f - remaining / m_blackBarScaleLength;
        for (const auto& bar : Display().IntroCutsceneBlackBars())
            bar->Transform().SetLocalScale({1.0f, height, 1.0f});
    }
}

engine::Routine CutsceneManager::AvoidProps()
{
    float steering = 0.0f;
    float sideOfProp = 0.0f;
    // This loop has no end of its own and looks ahead once per frame.
    for (;; co_await engine::NextFrame())
    {
        const engine::Vector3 player = Player().Transform().Position();
        // The sphere starts at the player but flies along this object's forward direction, so
        // turning this object changes where props are looked for.
        const auto hit = engine::Physics::CastSphere(player, m_avoidSphereRadius, Transform().Forward(),
                                                     m_avoidSphereCastZDistance, m_avoidanceLayerMask);
        // A prop exactly ahead counts as being on the right. The side is kept once the way is
        // clear, so that the steering can die away in the same direction.
        if (hit)
            sideOfProp = PropOf(*hit->Object()).Transform().Position().x >= player.x ? 1.0f : -1.0f;
        // Both rates are meant as positive numbers, for the second is negated here. A rate of 4 in
        // a frame of 0.02 seconds changes the steering by 0.08, and the clamp keeps it from
        // swinging past zero to the other side.
        steering += (hit ? m_xMoveAmountAcceleration : -m_xMoveAmountDecceleration) * Time::Delta();
        steering = std::clamp(steering, 0.0f, m_xMoveAmountMax);
        // The minus sign steers away: a prop on the right has side 1, which gives a negative
        // input, to the left. Until a first prop is met both factors are 0, and so is the input.
        Player().SetHorizontalInputOverride(-sideOfProp * steering);
    }
}
