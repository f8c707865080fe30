/*
 * Makes lightning strike at random intervals. OnStart dims the light and starts FlashNowAndThen,
 * an endless routine that waits, places the bolt, turns the light and then starts Flash and
 * Thunder side by side. Flash moves the brightness along a curve by way of Shine, while Thunder
 * plays its sound after a delay of its own.
 */
#include "graphics/weather/Lightning.h"

#include "engine/maths/Numbers.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/picture/Light.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "utils/random/RNGUtils.h"

#include <algorithm>

void Lightning::Describe(engine::TypeBuilder<Lightning>& type)
{
    type.Field("m_timeDelayMin", &Lightning::m_timeDelayMin)
        .Field("m_timeDelayMax", &Lightning::m_timeDelayMax)
        .Field("m_light", &Lightning::m_light)
        .Field("m_lightRotateNode", &Lightning::m_lightRotateNode)
        .Field("m_lightIntensityMin", &Lightning::m_lightIntensityMin)
        .Field("m_lightIntensityMax", &Lightning::m_lightIntensityMax)
        .Field("m_lightAngleMin", &Lightning::m_lightAngleMin)
        .Field("m_lightAngleMax", &Lightning::m_lightAngleMax)
        .Field("m_brightnessFudgeMin", &Lightning::m_brightnessFudgeMin)
        .Field("m_brightnessFudgeMax", &Lightning::m_brightnessFudgeMax)
        .Field("m_particleSystem", &Lightning::m_particleSystem)
        .Field("m_particleXPosMin", &Lightning::m_particleXPosMin)
        .Field("m_particleXPosMax", &Lightning::m_particleXPosMax)
        .Field("m_particleYPosMin", &Lightning::m_particleYPosMin)
        .Field("m_particleYPosMax", &Lightning::m_particleYPosMax)
        .Field("m_lerpCurve", &Lightning::m_lerpCurve)
        .Field("m_lerpTimeMin", &Lightning::m_lerpTimeMin)
        .Field("m_lerpTimeMax", &Lightning::m_lerpTimeMax)
        .Field("m_thunderAudio", &Lightning::m_thunderAudio)
        .Field("m_numThunderClips", &Lightning::m_numThunderClips)
        .Field("m_thunderDelayMin", &Lightning::m_thunderDelayMin)
        .Field("m_thunderDelayMax", &Lightning::m_thunderDelayMax);
}

void Lightning::OnStart()
{
    const auto& player = GameContext::Instance()->PlayerMovement;
    // Without a player no routine is started, so there is no lightning at all.
    if (!player)
        return;
    m_playerMovement = player->GetObject();
    Shine(0.0f);
    StartRoutine(FlashNowAndThen());
}

void Lightning::OnDisable()
{
    Shine(0.0f); // a flash that was under way would stay in the sky
}

engine::Routine Lightning::FlashNowAndThen()
{
    for (;;)
    {
        co_await engine::Seconds(RNGUtils::Range(m_timeDelayMin, m_timeDelayMax));
        // Leads back to the wait above, so the loop never spins without a pause.
        if (!Running)
            continue;
        // One random value serves both bolt and light, so that they agree: 0.25 puts each a
        // quarter of the way from its least to its greatest value.
        const float side = RNGUtils::RandomValue();
        if (m_particleSystem)
        {
            engine::Transform& bolt = m_particleSystem->Transform();
            bolt.SetLocalPosition({engine::Lerp(m_particleXPosMin, m_particleXPosMax, side),
                                   RNGUtils::Range(m_particleYPosMin, m_particleYPosMax), bolt.LocalPosition().z});
            m_particleSystem->Play();
        }
        if (m_lightRotateNode)
            m_lightRotateNode->Transform().SetLocalRotation(
                engine::Quaternion::Euler(0.0f, engine::Lerp(m_lightAngleMin, m_lightAngleMax, side), 0.0f));
        // Neither routine is awaited, so the next delay begins at once and a long flash or a late
        // thunder can overlap the next strike.
        StartRoutine(Flash());
        StartRoutine(Thunder());
    }
}

engine::Routine Lightning::Flash()
{
    if (!m_lerpCurve.HasKeys())
        co_return;
    const float length = RNGUtils::Range(m_lerpTimeMin, m_lerpTimeMax);
    // Time is capped at length, so the curve is never read past 1. With a length of 0.2 and frames
    // of 0.15 seconds it is read at 0, at 0.75 and, after the loop, at 1. A length of 0 skips the
    // loop and with it the division.
    for (float time = 0.0f; time < length;)
    {
        co_await engine::EndOfFrame();
        Shine(engine::Clamp01(m_lerpCurve.Evaluate(time / length)));
        time = std::min(time + engine::Time::Delta(), length);
    }
    // Whatever the frame times, the flash ends on the curve's value at 1. That value stays until
    // the next call of Shine, so a curve has to end at 0 for the sky to go dark again.
    Shine(engine::Clamp01(m_lerpCurve.Evaluate(1.0f)));
}

engine::Routine Lightning::Thunder()
{
    co_await engine::Seconds(RNGUtils::Range(m_thunderDelayMin, m_thunderDelayMax));
    // Asked again after the delay, as the run may have ended or the player's object gone since the
    // flash.
    if (Running && m_playerMovement)
        Audio::PlaySoundEventWithIndex(AudioEvents::AudioEventString{m_thunderAudio},
                                       RNGUtils::Range(0, m_numThunderClips - 1), m_playerMovement.get());
}

// A share of 0 gives the least intensity and brightness, 1 the greatest. The brightness is a
// global shader value and outlasts this object, which is why OnDisable sets it back.
void Lightning::Shine(float share) const
{
    if (m_light)
        m_light->SetIntensity(engine::Lerp(m_lightIntensityMin, m_lightIntensityMax, share));
    engine::Picture::GlobalValues().Set("_BrightnessFudge",
                                        engine::Lerp(m_brightnessFudgeMin, m_brightnessFudgeMax, share));
}
