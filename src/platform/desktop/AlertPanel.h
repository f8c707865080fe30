#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

class SmartText;

namespace platform
{

/// A system message that the game draws itself. It goes when a button is pressed.
class AlertPanel : public engine::Component
{
    ENGINE_TYPE(AlertPanel, engine::Component)

public:
    void Fill(const std::string& title, const std::string& message, const std::vector<std::string>& buttons,
              std::string receiver);

private:
    void Answer(int button);

    engine::Ref<SmartText> m_title;
    engine::Ref<SmartText> m_message;
    std::vector<engine::Ref<engine::SceneObject>> m_buttons; // the safest answer first

    std::string m_receiver;
};

} // namespace platform
