#include "ui/hud/UIHudNufNodes.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"

void UIHudNufNodes::Describe(engine::TypeBuilder<UIHudNufNodes>& type)
{
    type.Field("m_controlsHint", &UIHudNufNodes::m_controlsHint);
}

void UIHudNufNodes::Refresh()
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    m_controlsHint->SetActive(profile.ChapterProgress().front().HighestStageCompleted() < 0);
}
