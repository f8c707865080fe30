#pragma once

#include "engine/routines/Routine.h"
#include "online/orbalt/services/LeaderboardService.h"
#include "ui/UIPopup.h"

#include <vector>

class EventLeaderboardEntry;
class SmartText;
class UIStateRules;

/// Today's board: a podium, and the others who are near the player.
class DailyLeaderboardPopup : public UIPopup
{
    ENGINE_TYPE(DailyLeaderboardPopup, UIPopup)

public:
    void OnPopupEnter() override;
    void OnFocusRegained() override;

protected:
    void OnUpdate() override;

private:
    using Scores = std::vector<Brenzo::Orbalt::Services::LeaderboardScore>;

    void Refresh();
    engine::Routine Load();
    void Populate(const Scores& scores);
    void ShowPodium(const Scores& scores) const;
    void RefreshTimer() const;

    engine::Ref<EventLeaderboardEntry> m_templateEntry;
    engine::Ref<engine::SceneObject> m_listParent;
    engine::Ref<EventLeaderboardEntry> m_firstPlace;
    engine::Ref<EventLeaderboardEntry> m_secondPlace;
    engine::Ref<EventLeaderboardEntry> m_thirdPlace;
    engine::Ref<EventLeaderboardEntry> m_playerEntry;
    engine::Ref<UIStateRules> m_uiStateRules;
    engine::Ref<SmartText> m_timerText;
    engine::Ref<engine::SceneObject> m_nobodyNode;

    int m_secondsMeasured = -1;
    std::vector<engine::Ref<EventLeaderboardEntry>> m_entries; // made from the template
    engine::RoutineHandle m_loading;
};
