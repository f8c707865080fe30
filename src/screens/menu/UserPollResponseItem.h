/*
 * Declares an answer button that knows its ids but not what a vote is: it hands the ids to a
 * callback from its owner and lets the owner set its state.
 */
#pragma once

#include "engine/objects/Component.h"

#include <cstdint>
#include <functional>
#include <string>

namespace engine
{
class Selectable;
}
class SmartText;

/// An answer of the poll.
class UserPollResponseItem : public engine::Component
{
    ENGINE_TYPE(UserPollResponseItem, engine::Component)

public:
    // Unchosen is the one state that accepts a click.
    enum class SelectionState : int32_t
    {
        Unchosen,
        Chosen,
        Unavailable, // another was chosen
    };
    using ClickCallback = std::function<void(int eventId, int questionId, int responseId)>;

    // Has to run before the first click, as calling an empty std::function throws.
    void Init(const std::string& text, SelectionState state, int eventId, int questionId, int responseId,
              ClickCallback callback);
    SelectionState ItemState() const { return m_selectionState; }
    void SetItemState(SelectionState state);
    void OnClick();

private:
    engine::Ref<SmartText> m_responseText;
    engine::Ref<engine::Selectable> m_button;
    engine::Ref<engine::SceneObject> m_tick;
    engine::Ref<engine::SceneObject> m_checkBox;

    SelectionState m_selectionState = SelectionState::Unchosen;
    // Empty until Init.
    ClickCallback m_clickCallback;
    // The ids are not used here; they are kept to be handed back to the callback.
    int m_eventId = 0;
    int m_questionId = 0;
    int m_responseId = 0;
};
