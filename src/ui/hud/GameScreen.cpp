#include "ui/hud/GameScreen.h"

#include "engine/types/TypeBuilder.h"
#include "presentation/ButtonAudioTrigger.h"
#include "ui/hud/UIHUD.h"

void GameScreen::Describe(engine::TypeBuilder<GameScreen>& type)
{
    type.Field("m_UIRoot", &GameScreen::m_UIRoot).Field("m_hud", &GameScreen::m_hud);
}

void GameScreen::OnCreate()
{
    UIScreen::OnCreate();
    m_UIRoot->SetActive(true);
}

void GameScreen::OnBackButtonHit()
{
    if (m_hud)
        m_hud->AttemptToPause();
}

void GameUI::OnCreate()
{
    ButtonAudioTrigger::AddButtonSoundsToHierarchy(*GetObject());
}
