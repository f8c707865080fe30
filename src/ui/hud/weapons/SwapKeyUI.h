#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Animator;
}

/// The key that brings out the other weapon. It calls while the one in hand is empty.
class SwapKeyUI : public engine::Component
{
    ENGINE_TYPE(SwapKeyUI, engine::Component)

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::Animator> m_animator;
};
