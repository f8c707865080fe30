#pragma once

#include "base/Errors.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Routine.h"

#include <string>

// For what the game cannot do without: a template that is missing, or lacks what is taken from it, is a base::Error.

/// `copy` is there when the routine ends.
engine::Routine InstantiateFromResources(std::string path, engine::SceneObject*& copy);
engine::Routine InstantiateFromBundle(std::string bundle, std::string name, engine::SceneObject*& copy);

template <typename Part>
Part* PartOf(const engine::SceneObject& object)
{
    if (Part* part = object.GetComponent<Part>())
        return part;
    throw base::Error(object.Name() + " has no " + std::string(Part::StaticType().Name()));
}
