#include "tutorial/prompts/ControlsText.h"

#include "engine/types/TypeBuilder.h"
#include "player/input/ControllerStateRules.h"
#include "text/LocaliseText.h"

#include <utility>

void ControlsText::Describe(engine::TypeBuilder<ControlsText>& type)
{
    type.Field("m_key", &ControlsText::m_key);
}

void ControlsText::OnEnable()
{
    m_device = {};
    OnUpdate();
}

void ControlsText::OnUpdate()
{
    const std::string_view device = ControllerStateRules::DeviceInUse();
    if (std::exchange(m_device, device) == device)
        return;
    const std::string_view ending = device == "Gamepad" ? "_GAMEPAD" : device == "Touch" ? "_TOUCH" : "_KEYS";
    GetComponent<LocaliseText>()->SetKey(m_key + std::string(ending));
}
