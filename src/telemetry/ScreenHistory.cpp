/*
 * Writes down the screens and popups that the UIManager reports, as one growing text.
 */
#include "telemetry/ScreenHistory.h"

#include "base/Format.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"

#include <utility>

ScreenHistory& ScreenHistory::Instance()
{
    static ScreenHistory history;
    return history;
}

void ScreenHistory::Initialise()
{
    // Marks and tests in one step, so a repeated call cannot subscribe again and double the lines.
    if (std::exchange(m_isInitialised, true))
        return;
    // The game context and its UIManager must exist by now.
    UIManager* ui = GameContext::Instance()->UIManager.get();
    ui->OnScreenEnterEvent.Add(ui, [this](std::string_view name) { Add(name, "Entered Screen"); });
    ui->OnPopupEnterEvent.Add(ui, [this](std::string_view name) { Add(name, "Launched popup"); });
    ui->OnFocusRegainedEvent.Add(ui, [this](std::string_view name) { Add(name, "Focus Regained"); });
}

void ScreenHistory::Add(std::string_view name, std::string_view what)
{
    m_screenHistory += base::Format("{0} - {1} \n", name, what);
}
