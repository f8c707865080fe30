/*
 * Shows one answer and reports the click on it. Init fills in the text, the ids and the callback
 * and sets the first state; after that SetItemState is the one place that changes the look, called
 * from a click here or by the owner of the list.
 */
#include "screens/menu/UserPollResponseItem.h"

#include "engine/controls/Selectable.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"

void UserPollResponseItem::Describe(engine::TypeBuilder<UserPollResponseItem>& type)
{
    type.Field("m_responseText", &UserPollResponseItem::m_responseText)
        .Field("m_button", &UserPollResponseItem::m_button)
        .Field("m_tick", &UserPollResponseItem::m_tick)
        .Field("m_checkBox", &UserPollResponseItem::m_checkBox)
        .Method("OnClick", &UserPollResponseItem::OnClick);
}

void UserPollResponseItem::Init(const std::string& text, SelectionState state, int eventId, int questionId,
                                int responseId, ClickCallback callback)
{
    m_responseText->SetText(text);
    m_eventId = eventId;
    m_questionId = questionId;
    m_responseId = responseId;
    m_clickCallback = std::move(callback);
    // Goes through the setter so that the button, box and tick match the state from the start,
    // also when the item is reused.
    SetItemState(state);
}

void UserPollResponseItem::SetItemState(SelectionState state)
{
    m_selectionState = state;
    // Unchosen gives a live button and an empty box, Chosen a dead button and a ticked box,
    // Unavailable a dead button with neither box nor tick.
    m_button->SetInteractable(state == SelectionState::Unchosen);
    m_checkBox->SetActive(state != SelectionState::Unavailable);
    m_tick->SetActive(state == SelectionState::Chosen);
}

void UserPollResponseItem::OnClick()
{
    // A chosen or unavailable answer ignores clicks even if one gets past the disabled button.
    if (m_selectionState != SelectionState::Unchosen)
        return;
    // The state changes before the callback runs, so a click that arrives during the callback is
    // already turned away.
    SetItemState(SelectionState::Chosen);
    m_clickCallback(m_eventId, m_questionId, m_responseId);
}
