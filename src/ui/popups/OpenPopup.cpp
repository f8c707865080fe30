/*
 * Fires the trigger that opens a popup, and waits until it is answered or off the stack.
 */
#include "ui/popups/OpenPopup.h"

#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"

#include <algorithm>

namespace
{

bool IsOnScreen(const engine::Type& popup)
{
    return std::ranges::any_of(GameContext::Instance()->UIManager->PopupStack(), [&](const auto& open) {
        // Derived popups count too; an entry without its popup does not.
        return open->Popup && open->Popup->GetType().IsOrDerivesFrom(popup);
    });
}

} // namespace

void Popups::Trigger(std::string_view name)
{
    GameContext::Instance()->UIManager->Trigger(name);
}

engine::Routine Popups::WaitForAnswer(const engine::Type* popup, std::function<bool()> isAnswered)
{
    constexpr double LongestOpening = 10.0; // seconds: its scene may have to be loaded
    const double latestOpening = engine::Time::Real() + LongestOpening;
    // If it never appears, this gives up after 10 seconds, and the next wait ends at once.
    co_await engine::Until([=] { return IsOnScreen(*popup) || engine::Time::Real() > latestOpening; });
    co_await engine::Until([=] { return !IsOnScreen(*popup) || isAnswered(); });
}
