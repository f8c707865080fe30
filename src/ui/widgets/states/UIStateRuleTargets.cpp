/*
 * Receives calls that state rules make by name, and hands their argument to a transform or a clip
 * player.
 */
#include "ui/widgets/states/UIStateRuleTargets.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/controls/RectTransform.h"
#include "engine/types/TypeBuilder.h"

// StateRulesBase by default takes back neither a position nor a clip. A look that moves a part
// therefore needs a counterpart in other looks, or a default given in content.
void UIStateRulesNodeHelper::Describe(engine::TypeBuilder<UIStateRulesNodeHelper>& type)
{
    type.Field("m_rectTransform", &UIStateRulesNodeHelper::m_rectTransform)
        .Method("SetPositionX", &UIStateRulesNodeHelper::SetPositionX)
        .Method("SetPositionY", &UIStateRulesNodeHelper::SetPositionY);
}

void UIStateRulesNodeHelper::SetPositionX(float position)
{
    m_rectTransform->SetPositionX(position);
}

void UIStateRulesNodeHelper::SetPositionY(float position)
{
    m_rectTransform->SetPositionY(position);
}

void StateRulesAnimTrigger::Describe(engine::TypeBuilder<StateRulesAnimTrigger>& type)
{
    type.Field("anim", &StateRulesAnimTrigger::anim).Method("PlayStateAnim", &StateRulesAnimTrigger::PlayStateAnim);
}

void StateRulesAnimTrigger::PlayStateAnim(const std::string& animName)
{
    // The player has to be set in content, as it is used without a test.
    anim->Play(animName);
}
