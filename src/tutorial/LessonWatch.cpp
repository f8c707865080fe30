#include "tutorial/LessonWatch.h"

#include "engine/controls/Aim.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/UIScreen.h"
#include "ui/shield/InputShield.h"

#include <algorithm>
#include <utility>

namespace
{

constexpr float Patience = 5.0f;            // seconds
constexpr float PatienceWithShield = 15.0f; // which is up for a moment now and then
constexpr float LongestFrame = 0.1f;        // more is no time in which a player could have pressed anything
constexpr float TimeBetweenLooks = 0.5f;    // each goes through all controls

/// The question which save to keep waits there for the backend, with the menus behind it.
bool IsLoadingScreenUp(const UIManager& ui)
{
    const UIScreen* screen = ui.GetUIScreen(Constants::LoadingSceneName);
    return screen && screen->GetObject()->ActiveInHierarchy();
}

/// One that closes all else takes the way back, too.
bool IsLessonOpen()
{
    const auto game = GameContext::Instance();
    const UIManager* ui = game ? game->UIManager.get() : nullptr;
    return ui && !ui->BackButtonEnabled && !game->WorldManager && ui->InputShield() && !ui->IsChangingPhase() &&
           !IsLoadingScreenUp(*ui);
}

} // namespace

bool LessonWatch::FindsPlayerLockedIn()
{
    if (!IsLessonOpen())
    {
        *this = {};
        return false;
    }
    const bool isShieldUp = Utils::IsInputShieldEnabled();
    if (std::exchange(m_wasShieldUp, isShieldUp) != isShieldUp)
        m_sinceAnswer = 0.0f;
    const float passed = std::min(engine::Time::UnscaledDelta(), LongestFrame);
    m_sinceAnswer += passed;
    m_sinceLook += passed;
    if (m_sinceLook < TimeBetweenLooks)
        return false;
    m_sinceLook = 0.0f;
    if (!engine::Aim::ControlsInReach().empty())
        m_sinceAnswer = 0.0f;
    return m_sinceAnswer > (isShieldUp ? PatienceWithShield : Patience);
}
