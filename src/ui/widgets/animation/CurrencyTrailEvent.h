#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "engine/types/TypeBuilder.h"

/// Beside the animator of coins that fly to their counter: tells the screen when they arrive.
class CurrencyTrailEvent : public engine::Component
{
    ENGINE_TYPE(CurrencyTrailEvent, engine::Component)

public:
    static inline engine::Event<> OnCurrencyUpdated;

    void OnCurrenyHit() { OnCurrencyUpdated.Raise(); }
};

inline void CurrencyTrailEvent::Describe(engine::TypeBuilder<CurrencyTrailEvent>& type)
{
    type.Method("OnCurrenyHit", &CurrencyTrailEvent::OnCurrenyHit);
}
