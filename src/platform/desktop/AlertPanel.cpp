/*
 * Fills the alert with its texts and sends the chosen button to the receiver. Describe makes the
 * fields and Answer known to the engine by name, and Fill has to run before Answer, which needs
 * the receiver stored there.
 */
#include "platform/desktop/AlertPanel.h"

#include "engine/controls/EventSystem.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "platform/desktop/Message.h"
#include "text/SmartText.h"

namespace platform
{

void AlertPanel::Describe(engine::TypeBuilder<AlertPanel>& type)
{
    type.Field("m_title", &AlertPanel::m_title)
        .Field("m_message", &AlertPanel::m_message)
        .Field("m_buttons", &AlertPanel::m_buttons)
        .Method("Answer", &AlertPanel::Answer);
}

void AlertPanel::Fill(const std::string& title, const std::string& message, const std::vector<std::string>& buttons,
                      std::string receiver)
{
    m_receiver = std::move(receiver);
    m_title->SetText(title);
    m_message->SetText(message);
    for (size_t i = 0; i < m_buttons.size(); ++i)
    {
        // The panel has a fixed set of buttons and hides those without a text: with three buttons
        // and two texts, the third disappears.
        m_buttons[i]->SetActive(i < buttons.size());
        if (i < buttons.size())
            m_buttons[i]->GetComponentInChildren<SmartText>()->SetText(buttons[i]);
    }

    // The alert may come before the first screen that takes touches, or after the last.
    engine::EventSystem* events = engine::EventSystem::Current();
    // The substitute sits on the panel's own object and therefore goes when the panel does.
    if (!events || events->GetObject()->IsDying())
        events = GetObject()->GetOrAddComponent<engine::EventSystem>();
    // Needs at least one button in the panel, since front() of an empty vector is undefined.
    events->Select(m_buttons.front().get());
}

void AlertPanel::Answer(int button)
{
    // The message is posted with copies of its texts, so it outlives the panel destroyed next.
    // Button 1 arrives as "1".
    SendMessage(m_receiver, "OnAlertResponse", std::to_string(button));
    engine::Destroy(GetObject());
}

} // namespace platform
