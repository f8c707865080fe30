/*
 * Records how the targets of state rules are before any rule runs, and puts that back before each
 * new look. RestoreDefaultState records on its first call and then raises the default state;
 * derived classes pass their rules to Record through RecordAllRules. Record adds a call for each
 * rule that can be taken back, with the value its target has at that moment.
 */
#include "ui/widgets/states/StateRulesBase.h"

#include "engine/controls/Images.h"
#include "engine/controls/Sprite.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"
#include "text/LocaliseText.h"

#include <algorithm>
#include <optional>
#include <utility>

using engine::Argument;
using engine::Binding;
using engine::BindingList;

namespace
{

/// What the method would have to be given for all to stay as it is; none when the target is of another kind.
std::optional<Argument> PresentValue(const Binding& rule)
{
    // A target that is null fails the casts below as well, and so ends as none.
    engine::Object* target = rule.target.get();
    if (rule.method == "SetActive")
        if (const auto* object = dynamic_cast<engine::SceneObject*>(target))
            return Argument(object->ActiveSelf());
    if (rule.method == "SetKey")
        if (const auto* text = dynamic_cast<LocaliseText*>(target))
            return Argument(text->Key());
    if (rule.method == "set_sprite")
        if (const auto* image = dynamic_cast<engine::SpriteImage*>(target))
            return Argument(const_cast<engine::Sprite*>(image->GetSprite()));
    return std::nullopt;
}

} // namespace

void StateRulesBase::Describe(engine::TypeBuilder<StateRulesBase>& type)
{
    type.Field("m_defaultState", &StateRulesBase::m_defaultState);
}

void StateRulesBase::OnStart()
{
    // A look applied before the start has done this already, and restoring again would wipe it
    // out.
    if (!m_defaultStateSetup)
        RestoreDefaultState();
}

void StateRulesBase::CreateDefaultState()
{
    if (!std::exchange(m_defaultStateSetup, true))
        RecordAllRules();
}

void StateRulesBase::RestoreDefaultState()
{
    CreateDefaultState();
    m_defaultState.Raise();
}

bool StateRulesBase::IsTakenBack(std::string_view method) const
{
    // PresentValue must know each method accepted here. An override that adds another gets an
    // error in the log, and that method is not taken back.
    return method == "SetActive" || method == "SetKey" || method == "set_sprite";
}

bool StateRulesBase::HasRule(const BindingList& rules, std::string_view ruleName, const engine::Object* ruleTarget)
{
    return std::ranges::any_of(rules.Stored(), [&](const Binding& rule) {
        return rule.method == ruleName && rule.target.get() == ruleTarget;
    });
}

void StateRulesBase::Record(const BindingList& rules)
{
    for (const Binding& rule : rules.Stored())
    {
        if (!IsTakenBack(rule.method) || HasRule(m_defaultState, rule.method, rule.target.get()))
            continue;
        const std::optional<Argument> value = PresentValue(rule);
        if (!value)
        {
            engine::Log::Error("A state rule of " + Name() + " has no target for " + rule.method);
            continue;
        }
        // The rule and the value are captured by copy, as both are needed long after this loop.
        // The target is looked up at each call, since it may be gone by then.
        m_defaultState.AddListener(this, [rule, value = *value](const Argument&) {
            if (engine::Object* target = rule.target.get())
                engine::CallByName(*target, rule.method, value);
        });
    }
}
