#include "ui/widgets/UIStateRulesVariants.h"

#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "text/Localisation.h"

void UIStateRulesLocal::OnEnable()
{
    ApplyRulesWithTag(Localisation::Instance()->CurrentLanguage());
}

void UIStateRulesGameMode::OnEnable()
{
    ApplyRulesWithTag(base::EnumToText(GameContext::Instance()->PlayerProfile->GetCurrentGameMode()));
}

UIStateRulesEventDelegate::UIStateRulesEventDelegate()
{
    m_isTakenBack = [](std::string_view method) {
        return method != "set_sprite" && StateDefaults::IsTakenBack(method);
    };
}
