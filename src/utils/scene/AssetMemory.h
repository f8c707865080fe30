#pragma once

namespace engine
{
class SceneObject;
}

/// Memory that the game gives back early: phones have little of it.
namespace Utils
{

/// Throws away the forms that are finer than this device ever draws, with their meshes unless a coarser form shows them
/// too.
void CullUnusedMeshData(engine::SceneObject& instance);

/// Unloads the meshes, materials and grounds that a template and all below it show, when no copy of it is needed any
/// more. Whoever does need one gets it back. Nothing for a missing template.
void InitiateTheDestructionHack(engine::SceneObject* templateObject);

} // namespace Utils
