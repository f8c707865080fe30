#include "ui/background/MenuBackdrop.h"

#include "engine/controls/Canvas.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"

#include <algorithm>

void MenuBackdrop::Describe(engine::TypeBuilder<MenuBackdrop>& type)
{
    type.Field("m_coveredBy", &MenuBackdrop::m_coveredBy)
        .Field("m_stillCamera", &MenuBackdrop::m_stillCamera)
        .Field("m_worldCamera", &MenuBackdrop::m_worldCamera)
        .Field("m_showWorld", &MenuBackdrop::m_showWorld);
}

void MenuBackdrop::OnLateUpdate()
{
    const UIScreen* screen = GameContext::Instance()->UIManager->CurrentScreen();
    const auto isAmong = [screen](const auto& names) {
        return screen && std::ranges::count(names, screen->Name()) > 0;
    };
    GetComponent<engine::Canvas>()->SetEnabled(!isAmong(m_coveredBy));
    if (!m_stillCamera || !m_worldCamera)
        return;
    m_worldCamera->SetEnabled(isAmong(m_showWorld));
    m_stillCamera->SetEnabled(!isAmong(m_showWorld));
}
