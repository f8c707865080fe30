/*
 * Changes settings of animators, renderers and ground tiles, once at creation or on demand. The
 * components don't work together; MaterialSetter and DisableGrass do nothing until one of their
 * methods, which Describe registers by name, is called.
 */
#include "game/behaviours/SceneSwitches.h"

#include "engine/animation/Animator.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Terrain.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Renderer.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"

void KeepAnimatorControllerStateOnDisable::Describe(engine::TypeBuilder<KeepAnimatorControllerStateOnDisable>& type)
{
    type.Field("m_animator", &KeepAnimatorControllerStateOnDisable::m_animator);
}

void KeepAnimatorControllerStateOnDisable::OnCreate()
{
    m_animator->SetKeepState(true);
}

void MaterialSetter::Describe(engine::TypeBuilder<MaterialSetter>& type)
{
    type.Field("m_renderer", &MaterialSetter::m_renderer)
        .Method("SetMaterial1", &MaterialSetter::SetMaterial1)
        .Method("SetMaterial2", &MaterialSetter::SetMaterial2);
}

engine::Renderer* MaterialSetter::Renderer()
{
    // An assigned renderer goes first; otherwise the one on this object is looked up and kept for
    // later calls.
    if (!m_renderer)
        m_renderer = GetComponent<engine::Renderer>();
    return m_renderer.get();
}

void MaterialSetter::SetMaterial(size_t slot, engine::Material* material)
{
    auto materials = Renderer()->SharedMaterials();
    if (materials.size() <= slot)
        return;
    // The list is changed and then handed back whole, so the other slots keep their materials.
    materials[slot] = material;
    Renderer()->SetSharedMaterials(std::move(materials));
}

void DisableGrass::Describe(engine::TypeBuilder<DisableGrass>& type)
{
    type.Method("DisableGrassBelowPlayer", &DisableGrass::DisableGrassBelowPlayer);
}

void DisableGrass::DisableGrassBelowPlayer()
{
    // Takes in all tiles held at this moment, not just the one beneath the player. Tiles added
    // later are untouched until the next call.
    for (const auto& tile : GameContext::Instance()->WorldManager->m_groundTiles)
    {
        if (!tile || !tile->m_terrain)
            continue;
        const engine::SceneObject* ground = tile->m_terrain->GetObject();
        // The search takes in the ground object itself, whose own renderers have to stay on.
        for (engine::Renderer* renderer : ground->GetComponentsInChildren<engine::Renderer>())
            if (renderer->GetObject() != ground)
                renderer->SetEnabled(false);
    }
}
