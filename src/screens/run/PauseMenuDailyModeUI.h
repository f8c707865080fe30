#pragma once

#include "engine/objects/Component.h"

#include <vector>

class ChallengeDefinition;
class Prize;
class PrizeIconUI;
class SmartText;
class UIStateRules;

/// The goals of the day, what they bring, and which of them are reached.
class PauseMenuDailyModeUI : public engine::Component
{
    ENGINE_TYPE(PauseMenuDailyModeUI, engine::Component)

public:
    /// One goal.
    struct DailyPrizeUI
    {
        ENGINE_RECORD(DailyPrizeUI)

        engine::Ref<::UIStateRules> UIStateRules; // with a tag for each kind of goal; may be missing
        engine::Ref<PrizeIconUI> Icon;
        engine::Ref<SmartText> Quantity;
        engine::Ref<engine::SceneObject> EarnedNode;
        engine::Ref<SmartText> PrizeDescriptions;
        engine::Ref<SmartText> ChallengeDescriptions;
        engine::Ref<engine::SceneObject> PrizeNode;
    };

    void RefreshUI();

private:
    static void ShowGoal(const DailyPrizeUI& place, const ChallengeDefinition& goal, const Prize* prize, bool isEarned);

    std::vector<DailyPrizeUI> m_dailyPrizeUI;
};
