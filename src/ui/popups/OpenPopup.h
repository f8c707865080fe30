#pragma once

#include "engine/routines/Routine.h"

#include <functional>
#include <string_view>
#include <utility>

namespace engine
{
class Type;
}

/// The way to open a popup that has to be told what to show, or that gives an answer:
///
///     const auto response = co_await Popups::Open<ConfirmationPopup>("QUALITY_TITLE", "QUALITY_WARNING");
///     if (response != ConfirmationPopup::Response::Confirm) …
///     Popups::Open<EventLeaderboardPopup>(event); // who does not await it goes on at once
///
/// Such a popup has three static members: `OpenedBy`, the trigger that leads there; `SetContents`, which takes all that
/// it shows and forgets the last answer; and, if it gives one, `Answer`, which reads as false until the player has.
namespace Popups
{

void Trigger(std::string_view name);
/// Ends with the player's answer, or when the popup has gone, or never came.
engine::Routine WaitForAnswer(const engine::Type* popup, std::function<bool()> isAnswered);

template <typename Popup>
class Opened : public engine::RoutineAwaiter
{
public:
    Opened() : RoutineAwaiter(WaitForAnswer(&Popup::StaticType(), &IsAnswered)) {}

    auto await_resume() const
    {
        RoutineAwaiter::await_resume();
        if constexpr (GivesAnswer)
            return Popup::Answer();
    }

private:
    static constexpr bool GivesAnswer = requires { Popup::Answer(); };

    static bool IsAnswered()
    {
        if constexpr (GivesAnswer)
            return static_cast<bool>(Popup::Answer());
        else
            return false;
    }
};

template <typename Popup, typename... Contents>
Opened<Popup> Open(Contents&&... contents)
{
    Popup::SetContents(std::forward<Contents>(contents)...);
    Trigger(Popup::OpenedBy);
    return {};
}

} // namespace Popups
