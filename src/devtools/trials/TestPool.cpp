/*
 * Fills a grid with figures from a pool and gives each skinned one a Skin component. The
 * references stay in m_local so that Destroy can dispose of them.
 */
#include "devtools/trials/TestPool.h"

#include "devtools/trials/Skin.h"
#include "engine/picture/SkinnedMeshRenderer.h"

void TestPool::Describe(engine::TypeBuilder<TestPool>& type)
{
    type.Field("m_pool", &TestPool::m_pool)
        .Field("m_poolSize", &TestPool::m_poolSize)
        .Method("Destroy", &TestPool::Destroy);
}

void TestPool::OnStart()
{
    constexpr int Columns = 8;
    m_pool.Initialise(m_poolSize, true);
    for (int i = 0; i < m_poolSize; ++i)
    {
        m_local.push_back(m_pool.AllocateGameObject());
        engine::SceneObject& figure = *m_local.back().Instance();
        if (const auto* skinned = figure.GetComponentInChildren<engine::SkinnedMeshRenderer>())
            skinned->GetObject()->AddComponent<Skin>();
        // Eight figures stand in a row, one unit apart: number 10 is placed at x 2 and z 1.
        figure.Transform().SetLocalPosition({static_cast<float>(i % Columns), 0, static_cast<float>(i / Columns)});
    }
}

void TestPool::Destroy()
{
    for (GameObjectPoolReference& figure : m_local)
        figure.Dispose();
}
