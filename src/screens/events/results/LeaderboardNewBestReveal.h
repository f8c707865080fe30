#pragma once

#include "engine/objects/Component.h"

#include <cstdint>
#include <string>

class SmartText;

/// The sounds of the panel below. Its clip calls them.
class LeaderboardNewBestRevealAudio : public engine::Component
{
    ENGINE_TYPE(LeaderboardNewBestRevealAudio, engine::Component)

public:
    /// In seconds.
    void StartRankAudioLerp(float duration, float interval);
    void AudioRankSlam() { Play(m_numberSlam); }
    void AudioRightSparks() { Play(m_rewardSparks); }
    void AudioSweepBack() { Play(m_sweepBack); }
    void AudioNewBestPopup() { Play(m_newBestPopup); }

private:
    void Play(const std::string& event) const;

    std::string m_numberSlam = "SFX/DailyCarnage/NewBestSlam";
    std::string m_flowCountUp = "SFX/DailyCarnage/NewBestRankCount01";
    std::string m_rewardSparks = "SFX/DailyCarnage/NewBestSparks";
    std::string m_newBestPopup = "SFX/DailyCarnage/NewBestRankPopup";
    std::string m_sweepBack = "SFX/DailyCarnage/NewBestSweepBack";
};

/// Shows a player's new best: its score, the rank, which counts on from the old one, and the badge of its tier.
class LeaderboardNewBestReveal : public engine::Component
{
    ENGINE_TYPE(LeaderboardNewBestReveal, engine::Component)

public:
    /// Tiers count from 0, the best.
    void Populate(int64_t score, int64_t rank, int tier) const;
    void LerpRank(int oldRank, int newRank);

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_other;
    engine::Ref<engine::SceneObject> m_bronze;
    engine::Ref<engine::SceneObject> m_silver;
    engine::Ref<engine::SceneObject> m_gold;
    engine::Ref<SmartText> m_tier;
    engine::Ref<SmartText> m_score;
    engine::Ref<SmartText> m_rank;
    float m_lerpDuration = 1.0f;                            // seconds
    engine::Ref<LeaderboardNewBestRevealAudio> m_lerpAudio; // optional

    float m_lerpTime = 0.0f;
    int m_oldRank = 0;
    int m_newRank = 0;
    bool m_enableLerp = false;
};
