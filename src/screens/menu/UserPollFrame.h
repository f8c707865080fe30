/*
 * Declares the poll panel: the scene parts that Describe exposes by name, and the state it builds
 * while running, which is the list of answer items and the handle of the spinner. Polls come in
 * through OnPollAndVoteChanged and votes go out through OnResponseClicked.
 */
#pragma once

#include "engine/objects/Component.h"
#include "online/requests/UserPoll.h"

#include <vector>

namespace engine
{
class RectTransform;
} // namespace engine
class SmartText;
class TimerTextUpdater;
class UserPollResponseItem;

/// The backend's question of the week, with a button for each answer.
class UserPollFrame : public engine::Component
{
    ENGINE_TYPE(UserPollFrame, engine::Component)

public:
    /// Asks the backend for it.
    void PopulateUserPoll();
    void OnResponseClicked(int eventId, int questionId, int responseId);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnPollAndVoteChanged(const UserPoll::PollAndVotePtr& poll);
    // An expired poll is replaced by asking again, which also restarts the spinner.
    void OnPollEnded() { PopulateUserPoll(); }
    void PopulatePollFrame(const UserPoll::PollAndVote& poll);
    void ShowPoll(bool available);
    void ClearResponses();
    engine::Routine GetPolls();
    engine::Routine Vote(int eventId, int questionId, int responseId);
    void StartSpinner();
    void StopSpinner();
    engine::Routine Spin();

    // Its whole object is cloned, once for each answer, with m_responsesFrame as the parent.
    engine::Ref<UserPollResponseItem> m_responsePrefab;
    engine::Ref<engine::SceneObject> m_responsesFrame;
    engine::Ref<engine::SceneObject> m_pollUnavailableNode;
    engine::Ref<engine::SceneObject> m_pollAvailableNode;
    engine::Ref<TimerTextUpdater> m_timerText;
    engine::Ref<engine::SceneObject> m_timerParent;
    engine::Ref<SmartText> m_questionText;
    engine::Ref<engine::SceneObject> m_joinTheDiscussion; // once the player has voted
    engine::Ref<engine::RectTransform> m_spinner;
    // Spin divides a full turn by this, so it must not be zero.
    float m_spinSegments = 12.0f;
    // Must be above zero, since the wait between two steps is one divided by it.
    float m_spinRate = 5.0f; // segments a second
    bool m_onlyShowPollsInEnglish = true;

    // In the order of the answers: the position of an item is its response id.
    std::vector<engine::Ref<UserPollResponseItem>> m_responseItems;
    engine::RoutineHandle m_spinning;
};
