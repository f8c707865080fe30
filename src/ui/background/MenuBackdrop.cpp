#include "ui/background/MenuBackdrop.h"

#include "engine/controls/Canvas.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"

#include <algorithm>

void MenuBackdrop::Describe(engine::TypeBuilder<MenuBackdrop>& type)
{
    type.Field("m_coveredBy", &MenuBackdrop::m_coveredBy);
}

void MenuBackdrop::OnLateUpdate()
{
    const UIScreen* screen = GameContext::Instance()->UIManager->CurrentScreen();
    GetComponent<engine::Canvas>()->SetEnabled(!screen || std::ranges::count(m_coveredBy, screen->Name()) == 0);
}
