/*
 * Casts a ray forward from the blade and, if it hits something on the slice layer, resets the
 * zombie. Reset can also be called by itself; it gives a cached mesh, if there is one, back to the
 * detail levels and starts the walk clip.
 */
#include "devtools/trials/SliceTest.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Physics.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "weapons/slicing/SlicerComponent.h"
#include "zombies/ZombieBehaviour.h"

void SliceTest::Describe(engine::TypeBuilder<SliceTest>& type)
{
    type.Field("m_blade", &SliceTest::m_blade)
        .Field("m_sliceLayer", &SliceTest::m_sliceLayer)
        .Field("Zombie", &SliceTest::Zombie)
        .Method("Slice", &SliceTest::Slice)
        .Method("Reset", &SliceTest::Reset);
}

void SliceTest::Slice()
{
    constexpr float Reach = 5.0f; // metres
    const engine::Transform& blade = m_blade->Transform();
    if (engine::Physics::CastRay(blade.Position(), blade.Forward(), Reach, m_sliceLayer))
        Reset();
}

void SliceTest::Reset()
{
    if (!Zombie)
        return;
    engine::SceneObject& zombie = *Zombie->GetObject();
    // The forms are found by the zombie's own name: for one called "Walker", "Walker_LOD_1" and so
    // on. A form or renderer that is missing is passed over.
    if (m_cachedMesh)
        for (const char* level : {"_LOD_1", "_LOD_2", "_LOD_3"})
            if (const engine::SceneObject* form = zombie.FindBelowByName(zombie.Name() + level))
                if (auto* renderer = form->GetComponent<engine::SkinnedMeshRenderer>())
                    renderer->SetSharedMesh(m_cachedMesh.get());
    m_cachedMesh = nullptr;
    if (auto* player = zombie.GetComponentInChildren<engine::ClipPlayer>())
        player->Play("walk01");
}
