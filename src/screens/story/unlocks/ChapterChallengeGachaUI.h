#pragma once

#include "engine/objects/Component.h"
#include "profile/prizes/Unlocks.h"

#include <vector>

namespace engine
{
class SpriteImage;
}
class SmartText;
class UnlockableUIDisplay;

/// The next reward of a ladder, and a bar that shows the way there from the last one.
class ChapterChallengeGachaUI : public engine::Component
{
    ENGINE_TYPE(ChapterChallengeGachaUI, engine::Component)

public:
    /// For so many stars or goals; −1 asks the player's own. It hides itself at the top of the ladder.
    void Init(int challengesCompleted);
    void RefreshProgress(float fraction, int toGo);
    const std::vector<Utils::Unlock>& Unlocks() const { return Utils::GetUnlocksOrdered(m_mode); }
    /// Rewards come by themselves: there is never one to collect.
    static constexpr bool IsGachaAvaible() { return false; }

private:
    Utils::RewardType m_mode = Utils::RewardType::Story;
    engine::Ref<SmartText> m_challengeGachaProgressText;
    engine::Ref<engine::SpriteImage> m_challengeGachaProgressImage;
    engine::Ref<UnlockableUIDisplay> m_unlockableUIDisplay;
    engine::Ref<SmartText> m_toGo; // optional

    float m_currentProgress = 0.0f;
};
