#pragma once

#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

/// For what only those should find who know of it: answers to five clicks in quick succession after the first.
class RapidClickActivator : public engine::Component
{
    ENGINE_TYPE(RapidClickActivator, engine::Component)

public:
    void OnButtonClick();

private:
    int m_clickCount = 0;
    float m_timeBetweenClicks = 0.5f; // seconds, at most
    float m_lastClickTime = 0.0f;
    engine::BindingList m_triggerMulticlickEvent;
};
