#pragma once

#include "engine/objects/Component.h"

#include <span>

namespace engine
{

/// A place under a roof, a cube as large as its object is scaled: rain, snow and ash do not come in.
class Shelter final : public Component
{
    ENGINE_TYPE_PLAIN(Shelter, Component)

public:
    static std::span<Shelter* const> All();

protected:
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace engine
