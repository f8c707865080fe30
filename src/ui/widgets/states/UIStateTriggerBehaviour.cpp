/*
 * Hands a tag to a UIStateRules when an animator enters or leaves a state. Both callbacks go
 * through ApplyStateRule, which finds the rules of the player's hub if none are set and keeps them
 * for later calls.
 */
#include "ui/widgets/states/UIStateTriggerBehaviour.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/widgets/states/UIStateRules.h"

namespace
{

UIStateRules* HubRules()
{
    const auto game = GameContext::Instance();
    const UIScreen* hub = game && game->UIManager ? game->UIManager->PlayerHub() : nullptr;
    return hub ? hub->GetComponent<UIStateRules>() : nullptr;
}

} // namespace

void UIStateTriggerBehaviour::Describe(engine::TypeBuilder<UIStateTriggerBehaviour>& type)
{
    type.Field("m_onEnterTrigger", &UIStateTriggerBehaviour::m_onEnterTrigger)
        .Field("m_onExitTrigger", &UIStateTriggerBehaviour::m_onExitTrigger)
        .Field("m_stateRules", &UIStateTriggerBehaviour::m_stateRules);
}

void UIStateTriggerBehaviour::OnStateEnter(engine::Animator&, const engine::AnimatorState&)
{
    ApplyStateRule(m_onEnterTrigger);
}

void UIStateTriggerBehaviour::OnStateExit(engine::Animator&, const engine::AnimatorState&)
{
    ApplyStateRule(m_onExitTrigger);
}

void UIStateTriggerBehaviour::ApplyStateRule(const std::string& rule)
{
    // Looked up this late because the game, its UI manager or the hub may not exist earlier. Until
    // then the tag is dropped, and the next call looks again.
    if (!m_stateRules)
        m_stateRules = HubRules();
    if (m_stateRules && !rule.empty())
        m_stateRules->ApplyRulesWithTag(rule);
}
