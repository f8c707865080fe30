/*
 * Picks the tag for ApplyRulesWithTag on enabling, from the current language or the name of the
 * game mode, or narrows which calls count as taken back.
 */
#include "ui/widgets/states/UIStateRulesVariants.h"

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

bool UIStateRulesEventDelegate::IsTakenBack(std::string_view method) const
{
    return method != "set_sprite" && UIStateRules::IsTakenBack(method);
}
