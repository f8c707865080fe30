/*
 * Plays the end of a ride as one routine: it takes the pause button and the attack away, slows
 * time, fades to black, ends the vehicle's movement, moves the player to the cutscene point and
 * fades in again. The HUD stands for the run; after the waits the routine checks that it is still
 * there, and stops if not.
 */
#include "player/vehicles/VehicleCrashSequence.h"

#include "engine/controls/Images.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerMovement.h"
#include "player/vehicles/Vehicle.h"
#include "player/vehicles/VehicleMovement.h"
#include "presentation/sound/InGameAudio.h"
#include "ui/hud/UIHUD.h"

using engine::Ref;
using engine::Time;

namespace
{

constexpr std::string_view CutscenePoint = "CutscenePoint";

/// Whoever leaves the run meanwhile finds time as it was.
struct SlowedTime
{
    SlowedTime() = default;
    // A copy would set time back to normal as soon as it went away, in the middle of the slowing.
    SlowedTime(const SlowedTime&) = delete;
    ~SlowedTime() { Time::SetScale(1.0f); }
};

engine::Routine SlowDown(Ref<UIHUD> run, float target, float seconds)
{
    for (float slowed = 0.0f; slowed < 1.0f && run; co_await engine::NextFrame())
    {
        // Counted in unscaled time, or the slowing would delay itself. With a target of 0.5 over
        // one second, the scale is 0.8 after 0.4 seconds.
        slowed = engine::Clamp01(slowed + Time::UnscaledDelta() / seconds);
        Time::SetScale(engine::Lerp(1.0f, target, slowed));
    }
}

void MoveToCutscenePoint(PlayerMovement& player)
{
    // Without a tagged object in the scene the player stays where they are.
    if (const auto* point = engine::FindByTag(CutscenePoint))
        player.Transform().SetPositionAndRotation(point->Transform().Position(), point->Transform().Rotation());
}

} // namespace

void VehicleCrashSequence::Describe(engine::TypeBuilder<VehicleCrashSequence>& type)
{
    type.Field("m_vehiclebase", &VehicleCrashSequence::m_vehiclebase)
        .Field("m_timeSlowTarget", &VehicleCrashSequence::m_timeSlowTarget)
        .Field("m_timeSlowDuration", &VehicleCrashSequence::m_timeSlowDuration)
        .Field("m_fadeOutDuration", &VehicleCrashSequence::m_fadeOutDuration)
        .Field("m_fadeInDelay", &VehicleCrashSequence::m_fadeInDelay)
        .Field("m_fadeInDuration", &VehicleCrashSequence::m_fadeInDuration)
        .Method("StartCrashSequence", &VehicleCrashSequence::StartCrashSequence)
        .Method("EndMusic", &VehicleCrashSequence::EndMusic);
}

void VehicleCrashSequence::EndMusic()
{
    GameContext::Instance()->InGameAudio->StopRunMusic();
}

/// It outlives the vehicle.
void VehicleCrashSequence::StartCrashSequence()
{
    // The game context runs the routine, and the settings go along as copies, so that nothing is
    // read from this component once it is gone.
    GameContext::Instance()->StartRoutine(Crash(
        m_vehiclebase, {m_timeSlowTarget, m_timeSlowDuration, m_fadeOutDuration, m_fadeInDelay, m_fadeInDuration}));
}

engine::Routine VehicleCrashSequence::Crash(Ref<Vehicle> vehicle, Course course)
{
    const auto game = GameContext::Instance();
    const Ref<UIHUD> run = game->HUD; // when that is gone, the player has left
    run->ShowPauseButton(false);
    game->PlayerAttack->SetAttackingEnabled(false);
    const Ref<engine::SpriteImage> screen = run->BlackScreen();
    {
        // Lives to the end of this block. Time is normal again once the screen is black, and also
        // when the routine ends early.
        const SlowedTime slowed;
        co_await SlowDown(run, course.timeSlowTarget, course.timeSlowDuration);
        if (!run)
            co_return;
        screen->SetEnabled(true);
        // Sets the image clear at once, so that the fade to black does not start from an alpha
        // left over from before.
        screen->FadeAlpha(0.0f, 0.0f);
        screen->FadeAlpha(1.0f, course.fadeOutDuration);
        co_await engine::RealSeconds(course.fadeOutDuration);
    }
    co_await engine::RealSeconds(course.fadeInDelay);
    if (!run)
        co_return;
    // The vehicle may have been removed during the waits.
    if (vehicle && vehicle->VehicleMovement())
        vehicle->VehicleMovement()->ExitVehicle();
    // Done while the screen is still black, so the jump is not seen.
    MoveToCutscenePoint(*game->PlayerMovement);
    screen->FadeAlpha(0.0f, course.fadeInDuration);
}
