#pragma once

#include "engine/objects/Component.h"
#include "engine/types/References.h"

/// Gives a weapon a new model and keeps it wired: what the components beside this one know of the old model, they then
/// know of the new one. Parts are matched by their names, from the root down.
class WeaponModelReplacer : public engine::Component
{
    ENGINE_TYPE(WeaponModelReplacer, engine::Component)

public:
    /// The replacement's children take the place of this object's, with their tags and layers.
    void Replace();

private:
    engine::Object* CounterpartOf(engine::Object& target, const engine::FitsReference& fits) const;

    engine::Ref<engine::SceneObject> m_replacement;
};
