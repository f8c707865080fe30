/*
 * Works out how hard the run presses and raises an event when the answer changes. A routine
 * samples the zombies nearby and the distance left every refresh period and sets a target; each
 * frame the smoothed value moves towards it, the boost of an escape is added, and thresholds turn
 * the sum into an intensity. A level may also set an intensity for the music once its opening
 * cutscene is over. The other managers are found through GameContext, which must hold them by the
 * time OnStart runs.
 */
#include "game/RunIntensityManager.h"

#include "content/levels/LevelDefinition.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "profile/PlayerProfile.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <limits>
#include <utility>

using engine::TypeBuilder;

namespace
{

// The weight of one zombie in the sum that Threat makes. Two idle ones and an attacker give 1 + 1
// + 6 = 8; states not named here add nothing.
float ThreatOf(ZombieState state)
{
    switch (state)
    {
    case ZombieState::GETTING_UP:
    case ZombieState::IDLE:
    case ZombieState::STAND_STILL:
        return 1.0f;
    case ZombieState::ALERT:
        return 3.0f;
    case ZombieState::ATTACKING:
        return 6.0f;
    default:
        return 0.0f;
    }
}

// Takes the first entry whose maxValue is above the value, so the entries must stand in rising
// order. With 5 for Low and 10 for Medium, 4.9 gives Low, 5 gives Medium and 10 gives beyondAll,
// as does an empty list. Result is deduced from beyondAll too, so the distances need 0.0f there,
// not 0.
template <typename Threshold, typename Result>
Result ResultFor(float value, const std::vector<Threshold>& thresholds, Result beyondAll)
{
    const auto found =
        std::ranges::find_if(thresholds, [value](const Threshold& threshold) { return threshold.maxValue > value; });
    return found != thresholds.end() ? found->result : beyondAll;
}

} // namespace

void ThreshholdIntensity::Describe(TypeBuilder<ThreshholdIntensity>& type)
{
    type.Field("maxValue", &ThreshholdIntensity::maxValue).Field("result", &ThreshholdIntensity::result);
}

void ThreshholdDistance::Describe(TypeBuilder<ThreshholdDistance>& type)
{
    type.Field("maxValue", &ThreshholdDistance::maxValue).Field("result", &ThreshholdDistance::result);
}

void SmoothVariable::Describe(TypeBuilder<SmoothVariable>& type)
{
    type.Field("initialValue", &SmoothVariable::initialValue)
        .Field("rampUpTime", &SmoothVariable::rampUpTime)
        .Field("rampDownTime", &SmoothVariable::rampDownTime);
}

void SmoothVariable::Update()
{
    // The ramp time is chosen anew on each call by the side on which the target lies.
    // smoothedVelocity carries the speed over from one call to the next, and infinity means no
    // limit on that speed.
    smoothedValue = engine::SmoothDamp(smoothedValue, targetValue, smoothedVelocity,
                                       targetValue > smoothedValue ? rampUpTime : rampDownTime,
                                       std::numeric_limits<float>::infinity(), engine::Time::Delta());
}

void RunIntensityManager::Describe(TypeBuilder<RunIntensityManager>& type)
{
    // Only the settings are described. The intensity and the music override are state of the run
    // and start from their defaults.
    type.Field("m_intensityThresholds", &RunIntensityManager::m_intensityThresholds)
        .Field("m_distanceThresholds", &RunIntensityManager::m_distanceThresholds)
        .Field("m_refreshPeriod", &RunIntensityManager::m_refreshPeriod)
        .Field("m_threatRadius", &RunIntensityManager::m_threatRadius)
        .Field("m_smoothedRunIntensity", &RunIntensityManager::m_smoothedRunIntensity)
        .Field("m_escapeIntensityBoost", &RunIntensityManager::m_escapeIntensityBoost)
        .Field("m_smoothedEscapeIntensity", &RunIntensityManager::m_smoothedEscapeIntensity);
}

void RunIntensityManager::OnCreate()
{
    // Done on creation, so that others can find the manager through the context when they start.
    GameContext::Instance()->RunIntensityManager = this;
}

void RunIntensityManager::OnStart()
{
    const auto game = GameContext::Instance();
    game->PlayerLastChance->OnZombieShankEscape.Add(this, &RunIntensityManager::OnPlayerDeathEscape);
    game->WorldManager->OnLevelLoaded.Add(this, &RunIntensityManager::OnLevelLoaded);
    StartRoutine(Sample());
}

engine::Routine RunIntensityManager::Sample()
{
    for (;;)
    {
        // Sets the target only; OnUpdate does the smoothing, so the value moves evenly between
        // samples. At the default period the zombies are looked up about four times a second, not
        // every frame.
        m_smoothedRunIntensity.targetValue = Threat() + Nearness();
        co_await engine::Seconds(m_refreshPeriod);
    }
}

float RunIntensityManager::Threat() const
{
    const auto game = GameContext::Instance();
    // Zombies do not count while the player rides, however many are near.
    if (game->PlayerMovement->OnVehicle())
        return 0.0f;
    float threat = 0.0f;
    for (const auto& zombie :
         game->ZombieManager->GetZombiesInSphere(game->PlayerMovement->Transform().Position(), m_threatRadius, false))
        threat += ThreatOf(zombie->GetComponent<ZombieBehaviour>()->State());
    return threat;
}

/// Of the end. The daily mode has none, and until the level is there nobody knows.
float RunIntensityManager::Nearness() const
{
    const auto game = GameContext::Instance();
    if (game->PlayerProfile->GetCurrentGameMode() == GameMode::Daily || !game->WorldManager->m_inited)
        return 0.0f;
    // Less distance matches an earlier entry. With 100 m for 10 and 300 m for 5, 80 m left gives
    // 10, 250 m gives 5, and 400 m is beyond all and adds nothing.
    return ResultFor(game->GameModeManager->GetRemainingRunDistance(), m_distanceThresholds, 0.0f);
}

void RunIntensityManager::OnUpdate()
{
    const auto game = GameContext::Instance();
    // Both smoothed values stand still meanwhile and no change is raised. Sample still moves the
    // target, so smoothing later goes on from the old value towards a fresh target.
    if (!game->PlayerDeath->IsAlive() || game->CutsceneManager->IsPlayingCutscene())
        return;
    m_smoothedRunIntensity.Update();
    m_smoothedEscapeIntensity.Update();
    const float total = m_smoothedRunIntensity.smoothedValue + m_smoothedEscapeIntensity.smoothedValue;
    // High is what lies above the last threshold. The leading colons are needed because inside the
    // class the plain name means the method.
    const ::RunIntensity intensity = ResultFor(total, m_intensityThresholds, ::RunIntensity::High);
    // The new intensity is stored before the event is raised, so a handler that asks the manager
    // gets the new one.
    if (const ::RunIntensity old = std::exchange(m_runIntensity, intensity); old != intensity)
        OnRunIntensityChanged.Raise(old, intensity);
}

void RunIntensityManager::OnPlayerDeathEscape(ZombieBehaviour*, int)
{
    // The value jumps to the boost and then sinks to 0 over its rampDownTime. It is set, not
    // added: a second escape starts again from the boost and does not double it.
    m_smoothedEscapeIntensity.targetValue = 0.0f;
    m_smoothedEscapeIntensity.smoothedValue = m_escapeIntensityBoost;
}

void RunIntensityManager::OnLevelLoaded(const LevelDefinition& level)
{
    // Without an opening cutscene the routine would wait for one that does not come. It gets the
    // intensity by value, so it keeps no hold on the level while it waits.
    if (level.m_overrideMusicIntensity && level.m_startCutsceneContainer.IsValid())
        StartRoutine(OverrideMusicAfterOpening(level.m_musicIntensityOverride));
}

engine::Routine RunIntensityManager::OverrideMusicAfterOpening(::RunIntensity intensity)
{
    const auto isPlaying = [] { return GameContext::Instance()->CutsceneManager->IsPlayingCutscene(); };
    // The cutscene may not have begun yet when the level is loaded. Waiting only for its end would
    // then be over at once.
    co_await engine::Until(isPlaying);
    co_await engine::Until([isPlaying] { return !isPlaying(); });
    // Low is 0 and a real override, so test for −1 and not for 0.
    m_musicIntensityOverride = static_cast<int>(intensity);
    m_runIntensity = intensity;
    // Raised in place of OnRunIntensityChanged. OnUpdate goes on working out m_runIntensity from
    // the thresholds, while m_musicIntensityOverride stays as set here.
    OnMusicIntensityOverride.Raise(intensity);
}
