#pragma once

#include "engine/objects/Component.h"

/// On a companion: shows that what the player had it do still works.
class AbilitySign final : public engine::Component
{
    ENGINE_TYPE(AbilitySign, engine::Component)

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_sign;
};
