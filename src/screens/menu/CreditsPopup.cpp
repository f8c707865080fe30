#include "screens/menu/CreditsPopup.h"

#include "engine/controls/Selectable.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/cutscenes/GameEndCutsceneManager.h"
#include "ui/widgets/texts/TextList.h"

void CreditsPopup::Describe(engine::TypeBuilder<CreditsPopup>& type)
{
    type.Field("m_textList", &CreditsPopup::m_textList)
        .Field("m_closeButton", &CreditsPopup::m_closeButton)
        .Method("CloseOnClick", &CreditsPopup::CloseOnClick);
}

void CreditsPopup::CloseOnClick()
{
    if (!GameContext::Instance()->GameEndCutsceneManager)
        ClosePopup();
}
