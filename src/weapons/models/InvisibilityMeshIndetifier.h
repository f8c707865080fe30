#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

#include <string>

/// Lets the weapon and the arms fade.
STAND_IN class InvisibilityMeshIndetifier : public engine::Component
{
    ENGINE_TYPE_PLAIN(InvisibilityMeshIndetifier, engine::Component)

public:
    void Init() {}
    void UpdateMeshesForInvisibility(const std::string&, float, bool) {}
    void ClearMaterials(const std::string&, float, bool) {}
};
