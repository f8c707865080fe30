/*
 * Takes the current screen's canvas and the tagged stages out of sight while enabled, and gives
 * them back when disabled. What was hidden is kept in two members, so exactly that is restored,
 * even if another screen has become current since.
 */
#include "ui/background/WorldBehindPopup.h"

#include "engine/controls/Canvas.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/background/StaticBackgroundRenderManager.h"
#include "ui/tabbar/FrameScreen.h"

#include <utility>

void WorldBehindPopup::OnEnable()
{
    const auto game = GameContext::Instance();
    const UIScreen* screen = game && game->UIManager ? game->UIManager->CurrentScreen() : nullptr;
    m_screen = screen ? screen->GetComponent<engine::Canvas>() : nullptr;
    if (m_screen)
        m_screen->SetEnabled(false);
    for (engine::SceneObject* stages : engine::FindAllByTag("StagesOfMap"))
        m_stages.emplace_back(stages->GetComponent<engine::CanvasGroup>())->SetAlpha(0.0f);
}

void WorldBehindPopup::OnDisable()
{
    if (m_screen)
        m_screen->SetEnabled(true);
    // The member is emptied before the loop runs, so the next OnEnable starts with a fresh list.
    // Null entries are skipped.
    for (const auto& stages : std::exchange(m_stages, {}))
        if (stages)
            stages->SetAlpha(1.0f);
    // Popups that are closed all at once never play the end of their animation.
    const auto game = GameContext::Instance();
    // The screen and the stages are restored before this check, so they return even when the game
    // is already gone.
    if (!game || !game->UIManager)
        return;
    if (FrameScreen* frame = game->UIManager->Frame())
        frame->SetCoveredState(false);
    if (game->StaticBackgroundRenderManager)
        game->StaticBackgroundRenderManager->SetStaticBackground(false, true);
}
