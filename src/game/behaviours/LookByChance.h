#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Animator;
class ClipPlayer;
class Light;
class Renderer;
class SkinnedMeshRenderer;
class Texture;
} // namespace engine

// So that of many of the same no two look alike. Those with an animation draw anew whenever they are switched on:
// things come back from their pools, and begin at the beginning then.

/// Stands about from a moment of its own on: in the state "Idle".
class RandAnimatorStartTime : public engine::Component
{
    ENGINE_TYPE(RandAnimatorStartTime, engine::Component)

protected:
    void OnEnable() override;

private:
    engine::Ref<engine::Animator> m_anim;
};

/// The same for clips, each with a speed of its own.
class RandAnimStartTime : public engine::Component
{
    ENGINE_TYPE(RandAnimStartTime, engine::Component)

public:
    static void Scatter(engine::ClipPlayer& clips, float minSpeed, float maxSpeed);

protected:
    void OnEnable() override;

private:
    engine::Ref<engine::ClipPlayer> m_anim;
    float m_minSpeed = 1.0f;
    float m_maxSpeed = 1.0f;
};

/// A cow of its own colour, which does something of its own.
class CowRandomiser : public engine::Component
{
    ENGINE_TYPE(CowRandomiser, engine::Component)

protected:
    void OnEnable() override;

private:
    engine::Ref<engine::ClipPlayer> m_anim;
    std::vector<std::string> m_idles;
    engine::Ref<engine::SkinnedMeshRenderer> m_mesh;
    std::vector<engine::Ref<engine::Texture>> m_textures; // none: all have the same coat
};

/// A lamp that is broken half of the time.
class RandomActivate : public engine::Component
{
    ENGINE_TYPE(RandomActivate, engine::Component)

protected:
    void OnStart() override;

private:
    engine::Ref<engine::Light> m_myLight;
    engine::Ref<engine::Renderer> m_lightMesh;
};

/// Shows one of its children. Which follows from the place and the stage: streets that are laid from the same stretches
/// differ, and whoever comes back finds them as they were.
class LookByPlace : public engine::Component
{
    ENGINE_TYPE_PLAIN(LookByPlace, engine::Component)

protected:
    void OnEnable() override;
};
