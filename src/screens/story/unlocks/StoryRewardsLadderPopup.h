#pragma once

#include "profile/prizes/Unlocks.h"
#include "ui/UIPopup.h"

#include <vector>

namespace engine
{
class ScrollView;
}
class AutoScrollController;
class SimpleGridLayout;
class SmartText;
class UIStateRules;
class UnlockableUIDisplay;

/// All that stars bring, or in the daily mode its goals: a row of cards, with the chosen one large above them.
class StoryRewardsLadderPopup : public UIPopup
{
    ENGINE_TYPE(StoryRewardsLadderPopup, UIPopup)

public:
    void OnPopupEnter() override;
    void OnPopupExit() override;

private:
    const std::vector<Utils::Unlock>& Unlocks() const { return Utils::GetUnlocksOrdered(m_mode); }
    void CreateUnlockableNodes();
    void InitialiseUnlockableNodes() const;
    void SelectNextReward();
    void SetSelectedUnlock(const Utils::Unlock* unlock, UnlockableUIDisplay& display);
    void ScrollToUnlock(const Utils::Unlock* unlock) const;

    engine::Ref<SmartText> m_starTotal;
    engine::Ref<UnlockableUIDisplay> m_unlockedBigDisplay;
    engine::Ref<engine::ScrollView> m_scrollRect; // optional
    engine::Ref<engine::SceneObject> m_ladderPrefab;
    engine::Ref<engine::SceneObject> m_ladderParent;
    engine::Ref<SimpleGridLayout> m_gridLayout;               // optional
    engine::Ref<AutoScrollController> m_autoScrollController; // optional
    engine::Ref<UIStateRules> m_modeStateRules;               // "Story" and "Daily"

    Utils::RewardType m_mode = Utils::RewardType::Story;
    std::vector<engine::Ref<UnlockableUIDisplay>> m_unlockableDisplays; // of each rung
    engine::Ref<UnlockableUIDisplay> m_currentSelectedDisplay;
};
