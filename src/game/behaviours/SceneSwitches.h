#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Animator;
class Material;
class Renderer;
} // namespace engine

// What scenes need to hand: settings that are made once, and operations for events and clips.

/// Its animator goes on where it was when its object is switched on again.
class KeepAnimatorControllerStateOnDisable : public engine::Component
{
    ENGINE_TYPE(KeepAnimatorControllerStateOnDisable, engine::Component)

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::Animator> m_animator;
};

/// Marks particles that must not lag behind what they hang on. None do: the engine moves all of them on last.
class LateUpdateParticles : public engine::Component
{
    ENGINE_TYPE_PLAIN(LateUpdateParticles, engine::Component)
};

/// Exchanges a part of its renderer's look.
class MaterialSetter : public engine::Component
{
    ENGINE_TYPE(MaterialSetter, engine::Component)

public:
    engine::Renderer* Renderer();

    // The second and the third material; nothing for a renderer that has fewer.

    void SetMaterial1(engine::Material* material) { SetMaterial(1, material); }
    void SetMaterial2(engine::Material* material) { SetMaterial(2, material); }

private:
    void SetMaterial(size_t slot, engine::Material* material);

    engine::Ref<engine::Renderer> m_renderer;
};

/// Takes away what grows on the ground that is there now.
class DisableGrass : public engine::Component
{
    ENGINE_TYPE(DisableGrass, engine::Component)

public:
    void DisableGrassBelowPlayer();
};

/// Marks a collider that nobody sees, for those who lay out levels.
class InvisibleCollision : public engine::Component
{
    ENGINE_TYPE_PLAIN(InvisibleCollision, engine::Component)
};

/// Marks what follows the camera of a scene, for those who lay out levels.
class SceneCameraMirror : public engine::Component
{
    ENGINE_TYPE_PLAIN(SceneCameraMirror, engine::Component)
};
