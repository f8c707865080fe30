/*
 * Fills the panel for a new best on a leaderboard and lets its rank run from the old value to the
 * new one. Populate writes score, rank and badge in one go; LerpRank only stores its range, and
 * OnUpdate then rewrites the rank text frame by frame. The audio component plays a sound for each
 * call from a clip and repeats the counting sound while the rank moves.
 */
#include "screens/events/results/LeaderboardNewBestReveal.h"

#include "core/text/StringUtils.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/Localisation.h"
#include "text/SmartText.h"

#include <algorithm>

namespace
{

std::string FormatCount(int64_t count)
{
    return StringUtils::Format("{0:N0}", count);
}

// Outside the daily mode a score is points. In the daily mode a profile value decides whether the
// number is written as kills or as a distance.
std::string ScoreText(int64_t score)
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    if (profile.GetCurrentGameMode() != GameMode::Daily)
        return Localisation::TranslateWithParameter("EVENT_POINTS", FormatCount(score));
    if (!profile.GetValue(ProfileKeys::RunDailyModeKills).ToBoolean())
        return FormatCount(score) + Localisation::Translate("DISTANCE_POSTFIX");
    return FormatCount(score) + ' ' + Localisation::Translate("EVENTS_KILLS");
}

} // namespace

void LeaderboardNewBestRevealAudio::Describe(engine::TypeBuilder<LeaderboardNewBestRevealAudio>& type)
{
    type.Field("m_numberSlam", &LeaderboardNewBestRevealAudio::m_numberSlam)
        .Field("m_flowCountUp", &LeaderboardNewBestRevealAudio::m_flowCountUp)
        .Field("m_rewardSparks", &LeaderboardNewBestRevealAudio::m_rewardSparks)
        .Field("m_newBestPopup", &LeaderboardNewBestRevealAudio::m_newBestPopup)
        .Field("m_sweepBack", &LeaderboardNewBestRevealAudio::m_sweepBack)
        .Method("AudioRankSlam", &LeaderboardNewBestRevealAudio::AudioRankSlam)
        .Method("AudioRightSparks", &LeaderboardNewBestRevealAudio::AudioRightSparks)
        .Method("AudioSweepBack", &LeaderboardNewBestRevealAudio::AudioSweepBack)
        .Method("AudioNewBestPopup", &LeaderboardNewBestRevealAudio::AudioNewBestPopup);
}

// Passes its own object along with the sound event.
void LeaderboardNewBestRevealAudio::Play(const std::string& event) const
{
    Audio::PlaySoundEvent(event, GetObject());
}

void LeaderboardNewBestRevealAudio::StartRankAudioLerp(float duration, float interval)
{
    StartRoutine(Audio::LoopAudio(m_flowCountUp, duration, interval));
}

void LeaderboardNewBestReveal::Describe(engine::TypeBuilder<LeaderboardNewBestReveal>& type)
{
    type.Field("m_other", &LeaderboardNewBestReveal::m_other)
        .Field("m_bronze", &LeaderboardNewBestReveal::m_bronze)
        .Field("m_silver", &LeaderboardNewBestReveal::m_silver)
        .Field("m_gold", &LeaderboardNewBestReveal::m_gold)
        .Field("m_tier", &LeaderboardNewBestReveal::m_tier)
        .Field("m_score", &LeaderboardNewBestReveal::m_score)
        .Field("m_rank", &LeaderboardNewBestReveal::m_rank)
        .Field("m_lerpDuration", &LeaderboardNewBestReveal::m_lerpDuration)
        .Field("m_lerpAudio", &LeaderboardNewBestReveal::m_lerpAudio);
}

// Exactly one badge is lit for tiers from 0 up: 0 gold, 1 silver, 2 bronze, anything higher the
// common one. The text counts from 1, so tier 3 reads "4" beside the common badge.
void LeaderboardNewBestReveal::Populate(int64_t score, int64_t rank, int tier) const
{
    m_gold->SetActive(tier == 0);
    m_silver->SetActive(tier == 1);
    m_bronze->SetActive(tier == 2);
    m_other->SetActive(tier > 2);
    m_tier->SetText(std::to_string(tier + 1));
    m_rank->SetText(FormatCount(rank));
    m_score->SetText(ScoreText(score));
}

// Starts the count again from the beginning, even if one is still running. Without the audio
// component it runs silently.
void LeaderboardNewBestReveal::LerpRank(int oldRank, int newRank)
{
    constexpr float ShortestInterval = 0.1f;
    constexpr float LongestInterval = 0.2f;
    m_oldRank = oldRank;
    m_newRank = newRank;
    m_lerpTime = 0.0f;
    m_enableLerp = true;
    if (!m_lerpAudio)
        return;
    const float steps = static_cast<float>(oldRank) - static_cast<float>(newRank);
    // One tick per rank, as far as the limits allow. In 1 second, 50 to 42 gives 0.125 between
    // ticks, while 500 to 100 would give 0.0025 and is held at 0.1. Equal ranks would divide by
    // zero and take the longest interval; a rank that gets worse gives a negative one, which the
    // clamp raises to 0.1.
    const float interval = steps == 0.0f ? LongestInterval : m_lerpDuration / steps;
    m_lerpAudio->StartRankAudioLerp(m_lerpDuration, std::clamp(interval, ShortestInterval, LongestInterval));
}

void LeaderboardNewBestReveal::OnUpdate()
{
    // Idle before the first LerpRank and once the time has passed the duration.
    if (!m_enableLerp || m_lerpTime > m_lerpDuration)
        return;
    m_lerpTime += engine::Time::Delta();
    // Capped at 1, so the last step lands on the new rank however long the frame was. Halfway from
    // 50 to 42 it reads 46. A duration of 0 goes straight to the end without a division.
    const float progress = m_lerpTime < m_lerpDuration ? m_lerpTime / m_lerpDuration : 1.0f;
    const auto from = static_cast<float>(m_oldRank);
    m_rank->SetText(StringUtils::Format("{0:N0}", from + (static_cast<float>(m_newRank) - from) * progress));
}
