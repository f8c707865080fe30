#pragma once

#include "engine/objects/Component.h"

/// The first two lessons of the first run, over its display.
class FirstStageNUFUI : public engine::Component
{
    ENGINE_TYPE(FirstStageNUFUI, engine::Component)

public:
    engine::SceneObject* NUFShoot() const { return m_nufShoot.get(); }
    engine::SceneObject* NUFMove() const { return m_nufMove.get(); }

protected:
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> m_nufShoot;
    engine::Ref<engine::SceneObject> m_nufMove;
};
