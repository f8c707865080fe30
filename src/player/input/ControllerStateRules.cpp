#include "player/input/ControllerStateRules.h"

#include "game/GameContext.h"

void ControllerStateRules::OnEnable()
{
    ApplyRulesWithTag(GameContext::Initialised() && GameContext::IsAndroidPC() ? "Keyboard" : "");
}
