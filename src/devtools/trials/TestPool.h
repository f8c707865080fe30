#pragma once

#include "engine/objects/Component.h"
#include "game/pools/GameObjectPool.h"

/// A grid of figures that are skinned by their material.
class TestPool : public engine::Component
{
    ENGINE_TYPE(TestPool, engine::Component)

public:
    void Destroy();

protected:
    void OnStart() override;

private:
    GameObjectPool m_pool;
    int m_poolSize = 32;
    std::vector<GameObjectPoolReference> m_local;
};
