/*
 * Shows the current gamepad, the connected names and a short history of input on text labels. Each
 * update first records raw button presses, then, if there is a manager, refreshes the controller
 * texts and matches input against the current mapping. Both histories are kept by Remember, newest
 * first and with a fixed limit. The raw history comes from key codes, the mapped one from the
 * action names in the gamepad's mapping.
 */
#include "devtools/run/GamepadDebugHelper.h"

#include "devtools/menu/DebugTexts.h"
#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/GamepadManager.h"

using engine::Input;

namespace
{

constexpr size_t Remembered = 10;

// Of certain gamepads; those of any come before.
constexpr int FirstButton = static_cast<int>(engine::JoystickButton(1, 0));
// The loop in CaptureButtons includes this value, so LastJoystickButton itself is not polled.
constexpr int LastButton = static_cast<int>(engine::Key::LastJoystickButton) - 1;

// Adds one entry at the front and drops the oldest if the limit is passed: an eleventh entry
// pushes out the first. One removal is enough because entries come singly.
template <typename Entry>
void Remember(std::deque<Entry>& list, Entry entry)
{
    list.push_front(std::move(entry));
    if (list.size() > Remembered)
        list.pop_back();
}

} // namespace

void GamepadDebugHelper::Describe(engine::TypeBuilder<GamepadDebugHelper>& type)
{
    type.Field("m_nameText", &GamepadDebugHelper::m_nameText)
        .Field("m_controllerIndexText", &GamepadDebugHelper::m_controllerIndexText)
        .Field("m_gamepadTypeText", &GamepadDebugHelper::m_gamepadTypeText)
        .Field("m_countText", &GamepadDebugHelper::m_countText)
        .Field("m_joystickNameText", &GamepadDebugHelper::m_joystickNameText)
        .Field("m_lastInputText", &GamepadDebugHelper::m_lastInputText)
        .Field("m_lastInputGameMappingText", &GamepadDebugHelper::m_lastInputGameMappingText);
}

void GamepadDebugHelper::OnStart()
{
    m_manager = GameContext::Instance()->GamepadManager;
}

void GamepadDebugHelper::OnEnable()
{
    // The manager is set in OnStart, so enabling before that shows nothing yet.
    if (m_manager)
        ShowController();
}

void GamepadDebugHelper::OnUpdate()
{
    // Runs before the manager check, so presses are recorded even while there is no manager to
    // show them.
    CaptureButtons();
    if (!m_manager)
        return;
    ShowController();
    ShowButtons();
    // Captured before it is shown, so new input appears in the same update.
    CaptureMappings();
    ShowMappings();
}

void GamepadDebugHelper::CaptureButtons()
{
    for (int button = FirstButton; button <= LastButton; ++button)
        if (const auto key = static_cast<engine::Key>(button); Input::Down(key))
            Remember(m_lastInput, engine::KeyName(key));
}

void GamepadDebugHelper::ShowController() const
{
    const std::string& current = m_manager->CurrentGamePadName();
    DebugTexts::Show(m_nameText, "CurrentGamePadName: " + (current.empty() ? "None" : current));
    DebugTexts::Show(m_gamepadTypeText, "CurrentGamePadType: " + base::EnumToText(m_manager->CurrentGamePadType()));
    const std::vector<std::string>& names = Input::GamepadNames();
    DebugTexts::Show(m_countText, StringUtils::Format("Count: {0}", names.size()));
    std::string found = "Found names:\n";
    for (size_t i = 0; i < names.size(); ++i)
    {
        found += names[i] + " \n";
        // The index is the place in GamepadNames, counted from 0.
        if (names[i] == current)
            DebugTexts::Show(m_controllerIndexText, StringUtils::Format("Joystick Index: {0}", i));
    }
    DebugTexts::Show(m_joystickNameText, std::move(found));
}

void GamepadDebugHelper::ShowButtons() const
{
    std::string text = "Input: \n";
    for (const std::string& button : m_lastInput)
        text += button + "\n";
    DebugTexts::Show(m_lastInputText, std::move(text));
}

void GamepadDebugHelper::CaptureMappings()
{
    // A gamepad without a mapping adds nothing to the list.
    if (!m_manager->CurrentGamePadMapping())
        return;
    for (const auto& mapping : m_manager->CurrentGamePadMapping()->m_gamepadMappings)
        if (mapping.m_isAxis ? Input::AxisRaw(mapping.m_actionID) != 0.0f : Input::ButtonDown(mapping.m_actionID))
            Remember(m_lastInputMappingList, std::pair(mapping.m_inputType, mapping.m_actionID));
}

void GamepadDebugHelper::ShowMappings() const
{
    std::string text = "Mapping:\n";
    for (const auto& [input, action] : m_lastInputMappingList)
        text += StringUtils::Format("InputType: {0}\t\t ActionID: {1} \n", base::EnumToText(input), action);
    DebugTexts::Show(m_lastInputGameMappingText, std::move(text));
}
