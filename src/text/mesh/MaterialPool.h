#pragma once

#include "engine/picture/Material.h"

#include <memory>

/// Keeps materials that effects are done with, by their shader. They keep their values: who takes one overwrites them.
class MaterialPool
{
public:
    static std::unique_ptr<engine::Material> Get(const engine::Shader& shader);
    static void Release(std::unique_ptr<engine::Material> material);
};

/// One copy of a material for each texture that it draws.
class SharedMaterial
{
public:
    static engine::Material& Get(const engine::Material& source, const engine::Texture& texture);
    /// Those who have a copy keep it.
    static void Clear();
};
