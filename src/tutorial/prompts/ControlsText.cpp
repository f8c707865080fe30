#include "tutorial/prompts/ControlsText.h"

#include "engine/types/TypeBuilder.h"
#include "text/LocaliseText.h"
#include "ui/widgets/states/UIStateRulesVariants.h"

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
    const std::string_view device = UIStateRulesDevice::DeviceInUse();
    if (std::exchange(m_device, device) == device)
        return;
    const std::string_view ending = device == "Gamepad" ? "_GAMEPAD" : device == "Touch" ? "_TOUCH" : "_KEYS";
    GetComponent<LocaliseText>()->SetKey(m_key + std::string(ending));
}
