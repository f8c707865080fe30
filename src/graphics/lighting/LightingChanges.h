#pragma once

#include "engine/objects/Ref.h"

#include <vector>

namespace engine
{
class Component;
class SceneObject;
} // namespace engine
class LevelLightingDefinition;

/// Those of a level's lights, and of the meshes among them, that shone at one moment.
class ShiningLights
{
public:
    static ShiningLights OfLevel();
    void Switch(bool on) const;

private:
    std::vector<engine::Ref<engine::Component>> m_lightsAndMeshes;
};

/// Takes parts of another light into a running level. The same with the level's own light undoes it.
namespace LightingChanges
{

/// Its lights, switched off; they go along with the player. None where it has none.
engine::SceneObject* MakeLights(const LevelLightingDefinition& lighting);

/// Ambient light, both fogs and the sky.
void ApplyLook(const LevelLightingDefinition& lighting);
void ApplyAmbientLight(const LevelLightingDefinition& lighting);
void ApplyFogColour(const LevelLightingDefinition& lighting);
void ApplyFogDistance(const LevelLightingDefinition& lighting);
void ApplyHeightFog(const LevelLightingDefinition& lighting);
/// The table of colours changes only when both it and its share differ from those in use.
void ApplyColourGrading(const LevelLightingDefinition& lighting);
void ApplyBloom(const LevelLightingDefinition& lighting);
/// Ambient light and fog, a share of the way from one to the other.
void BlendAir(const LevelLightingDefinition& from, const LevelLightingDefinition& to, float share);

} // namespace LightingChanges
