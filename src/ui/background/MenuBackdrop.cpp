/*
 * Works out afresh in each late update what lies behind the menus: one of the listed worlds, the
 * flat picture on the canvas beside it, or neither. It asks the UIManager for the current screen
 * and the open popups and keeps no state of its own, so nobody has to report a change.
 */
#include "ui/background/MenuBackdrop.h"

#include "engine/controls/Canvas.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"

#include <algorithm>

namespace
{

bool IsOpen(const std::string& name)
{
    const UIManager& ui = *GameContext::Instance()->UIManager;
    const UIScreen* screen = ui.CurrentScreen();
    return (screen && screen->Name() == name) || std::ranges::any_of(ui.PopupStack(), [&](const auto& open) {
               return open->Popup && open->Popup->Name() == name;
           });
}

} // namespace

void MenuBackdrop::World::Describe(engine::TypeBuilder<World>& type)
{
    type.Field("m_screen", &World::m_screen).Field("m_place", &World::m_place);
}

void MenuBackdrop::Describe(engine::TypeBuilder<MenuBackdrop>& type)
{
    type.Field("m_coveredBy", &MenuBackdrop::m_coveredBy)
        .Field("m_worlds", &MenuBackdrop::m_worlds)
        .Field("m_worldCamera", &MenuBackdrop::m_worldCamera);
}

void MenuBackdrop::OnLateUpdate()
{
    const World* shown = nullptr;
    // Goes through the whole list, so the last match wins. If the screen matches the first entry
    // and a popup over it the third, the third world shows.
    for (const World& world : m_worlds)
        if (IsOpen(world.m_screen))
            shown = &world;
    for (const World& world : m_worlds)
        world.m_place->SetActive(&world == shown);
    if (m_worldCamera)
        m_worldCamera->SetEnabled(shown);

    const UIScreen* screen = GameContext::Instance()->UIManager->CurrentScreen();
    // For m_coveredBy only the current screen counts; a popup hides the canvas only by having a
    // world.
    const bool isCovered = shown || (screen && std::ranges::count(m_coveredBy, screen->Name()) > 0);
    GetComponent<engine::Canvas>()->SetEnabled(!isCovered);
}
