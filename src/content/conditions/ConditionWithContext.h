#pragma once

#include "content/conditions/ComparableCondition.h"
#include "content/conditions/Condition.h"
#include "engine/objects/Ref.h"
#include "engine/types/TypeBuilder.h"

/// A condition about a T: a component, a data asset or a number. Content may name one; else it is whatever the game
/// asks about, which has to be a T exactly, and nothing derived from it. Without one the answer is no.
template <typename T>
class ConditionWithContext : public Condition
{
    ENGINE_TYPE(ConditionWithContext, Condition)

public:
    engine::Ref<T> m_optionalContext;

protected:
    virtual bool HasOptionalContext() const { return static_cast<bool>(m_optionalContext); }
    virtual T* DefaultContext() const { return nullptr; }
    virtual bool IsValid(const engine::Object* context) const
    {
        return context && context->GetType() == T::StaticType();
    }
    virtual bool CheckCondition(T& context) const = 0;

private:
    using Condition::CheckCondition;
    bool CheckCondition(const ConditionContext& context) const final
    {
        engine::Object* const* asked = std::get_if<engine::Object*>(&context);
        engine::Object* object = asked ? *asked : nullptr;
        if (HasOptionalContext())
            object = m_optionalContext.get();
        if (!IsValid(object) && DefaultContext())
            object = DefaultContext();
        return IsValid(object) && CheckCondition(*static_cast<T*>(object));
    }
};

template <typename T>
void ConditionWithContext<T>::Describe(engine::TypeBuilder<ConditionWithContext>& type)
{
    type.Field("m_optionalContext", &ConditionWithContext::m_optionalContext);
}

/// Compares the number that the game asks about; 0 when it asks about none.
class GenericIntCompareConditions : public Condition
{
    ENGINE_TYPE(GenericIntCompareConditions, Condition)

public:
    ComparableCondition m_compare;

protected:
    using Condition::CheckCondition;
    bool CheckCondition(const ConditionContext& context) const override;
};
