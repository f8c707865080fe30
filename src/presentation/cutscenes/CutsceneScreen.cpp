#include "presentation/cutscenes/CutsceneScreen.h"

#include "engine/controls/Images.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "player/GamepadManager.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerMovement.h"
#include "ui/hud/UIHUD.h"
#include "ui/widgets/states/UIStateRules.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <cmath>
#include <utility>

using engine::Time;

namespace
{

engine::Routine ChangeSlowly(void (*set)(float), float from, float to, float duration)
{
    for (float left = duration; left > 0.0f; co_await engine::NextFrame())
    {
        left = std::max(left - Time::Delta(), 0.0f);
        set(std::lerp(to, from, left / duration));
    }
}

/// The space bar, or the gamepad's button for it.
bool IsContinueHeld()
{
    if (engine::Input::Held(engine::Key::Space))
        return true;
    const auto gamepads = GameContext::Instance()->GamepadManager;
    if (!gamepads || !gamepads->GamepadConnected())
        return false;
    return std::ranges::any_of(gamepads->CurrentGamePadMapping()->m_gamepadMappings, [](const auto& mapping) {
        return mapping.m_inputType == InputTypes::Tap && !mapping.m_isAxis && engine::Input::Button(mapping.m_actionID);
    });
}

} // namespace

UIHUD& CutsceneScreen::Display()
{
    return *GameContext::Instance()->HUD;
}

PlayerMovement& CutsceneScreen::Player()
{
    return *GameContext::Instance()->PlayerMovement;
}

void CutsceneScreen::SetDarkness(float share)
{
    Display().BlackScreen()->FadeAlpha(share, 0.0f);
}

engine::Routine CutsceneScreen::FadeHUD(float duration, float startAlpha, float endAlpha)
{
    for (float left = duration; left > 0.0f; co_await engine::NextFrame())
    {
        left = std::max(left - Time::Delta(), 0.0f);
        SetDarkness(std::lerp(startAlpha, endAlpha, std::clamp(duration - left, 0.0f, 1.0f)));
    }
}

engine::Routine CutsceneScreen::Fade(float from, float to, float duration)
{
    return ChangeSlowly(&SetDarkness, from, to, duration);
}

void CutsceneScreen::ShowBars(bool show)
{
    ListUtils::SetActive(Display().IntroCutsceneBlackBars(), show);
}

void CutsceneScreen::SetBarHeight(float share)
{
    for (const auto& bar : Display().IntroCutsceneBlackBars())
        bar->Transform().SetLocalScale({1.0f, share, 1.0f});
}

engine::Routine CutsceneScreen::ResizeBars(float from, float to, float duration)
{
    return ChangeSlowly(&SetBarHeight, from, to, duration);
}

bool CutsceneScreen::IsContinuePressed()
{
    const auto input = Player().CurrentInput();
    if (!input)
        return false;
    input->UpdateInputMenu();
    return input->ControllerContinue;
}

bool CutsceneScreen::SkipByKeys::IsWanted(bool isAfterRun)
{
    constexpr float rest = 1.0f; // seconds
    constexpr float longPress = 0.5f;
    constexpr float patience = 2.0f; // between two presses
    const float now = Time::UnscaledGame();
    if (std::exchange(m_lastLook, now) + rest < now) // another cutscene
    {
        m_timeToLook.emplace(rest);
        Ask(false);
    }
    const bool wasHeld = std::exchange(m_isHeld, IsContinueHeld());
    const bool isPressed = m_isHeld && !wasHeld;
    if (m_timeToLook)
    {
        if (m_timeToLook->IsOver(isPressed && isAfterRun))
            m_timeToLook.reset();
    }
    else if (isPressed)
    {
        if (m_isAsking)
            return true;
        m_pressed = now;
        Ask(true);
    }
    if (m_isAsking && now > m_pressed + patience)
        Ask(false);
    return m_isAsking && m_isHeld && now > m_pressed + longPress;
}

void CutsceneScreen::SkipByKeys::Ask(bool again)
{
    m_isAsking = again;
    if (auto* looks = Display().IntroSkipButton()->GetComponent<UIStateRules>())
        looks->ApplyRulesWithTag(again ? "Asking" : "");
}
