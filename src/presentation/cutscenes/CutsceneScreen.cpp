#include "presentation/cutscenes/CutsceneScreen.h"

#include "base/Text.h"
#include "content/CharacterDataManager.h"
#include "engine/controls/Images.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerMovement.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/hud/UIHUD.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string>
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

/// Those of the opening are older than the letters.
bool IsMaritsOfOpening(std::string_view line)
{
    constexpr std::string_view opening = "SUB_CH01_S01_START_";
    constexpr auto hers = std::to_array<std::string_view>({"03", "05A", "06", "06B", "07"});
    return line.starts_with(opening) && std::ranges::find(hers, line.substr(opening.size())) != hers.end();
}

/// The key of a name, by the letter at the end of a line's key. Pell has none.
std::string SpeakerOf(std::string_view line)
{
    constexpr auto speakers = std::to_array<std::pair<std::string_view, std::string_view>>({
        {"_S", "SPEAKER_GARCIA"},
        {"_W", "SPEAKER_ROOKIE"},
        {"_Q", "SPEAKER_QUILL"},
        {"_C", "SPEAKER_MASON"},
        {"_D", "SPEAKER_SECOND_CORNET"},
        {"_H", "SPEAKER_SHAW"},
        {"_T", "SPEAKER_CUTTER"},
        {"_K", "SPEAKER_CLERK"},
    });
    if (IsMaritsOfOpening(line))
        return "SPEAKER_ZOROZ";
    if (line.ends_with("_J"))
        return "SPEAKER_" + base::ToUpperAscii(GameContext::Instance()->CharacterDataManager->CurrentCharacterName());
    const auto speaker = std::ranges::find_if(speakers, [line](const auto& one) { return line.ends_with(one.first); });
    return std::string(speaker != speakers.end() ? speaker->second : "SPEAKER_PELL");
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
        LocaliseTextExtensions::SetText(line, "SPOKEN_LINE",
                                        {Localisation::Translate(SpeakerOf(key)), Localisation::Translate(key)});
}

bool CutsceneScreen::IsContinuePressed()
{
    const auto input = Player().CurrentInput();
    if (!input)
        return false;
    input->UpdateInputMenu();
    return input->ControllerContinue;
}
