#include "presentation/cutscenes/CutsceneScreen.h"

#include "engine/controls/Images.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerMovement.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/hud/UIHUD.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <cmath>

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

void CutsceneScreen::ShowLine(std::string_view key)
{
    SmartText* line = Display().SubtitlesText();
    line->GetObject()->SetActive(!key.empty());
    if (!key.empty())
        LocaliseTextExtensions::SetText(line, key);
}

bool CutsceneScreen::IsContinuePressed()
{
    const auto input = Player().CurrentInput();
    if (!input)
        return false;
    input->UpdateInputMenu();
    return input->ControllerContinue;
}
