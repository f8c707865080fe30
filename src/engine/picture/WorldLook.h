#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/Picture.h"

namespace engine
{

/// Gives the world its light, air, sky and colours while it is switched on. A scene that has none keeps the look that
/// is there; of several the one switched on last counts.
class WorldLook final : public Component
{
    ENGINE_TYPE(WorldLook, Component)

public:
    /// Again, after its values were changed.
    void Apply() const;

protected:
    void OnEnable() override { Apply(); }

private:
    SceneLook m_look;
    Grade m_grade;
    Glare m_glare;
};

} // namespace engine
