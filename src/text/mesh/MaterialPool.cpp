#include "text/mesh/MaterialPool.h"

#include "engine/picture/Shader.h"
#include "engine/picture/Texture.h"

#include <map>
#include <utility>
#include <vector>

using engine::Material;

namespace
{

/// By the numbers of their shaders and sources, which no later object gets again.
struct KeptMaterials
{
    std::map<int32_t, std::vector<std::unique_ptr<Material>>> free;
    std::map<std::pair<int32_t, int32_t>, Material*> shared;
    std::vector<std::unique_ptr<Material>> copies;
};

KeptMaterials& Kept()
{
    static auto& kept = *new KeptMaterials; // never ends: objects must not outlive the engine's list of them
    return kept;
}

} // namespace

std::unique_ptr<Material> MaterialPool::Get(const engine::Shader& shader)
{
    auto& free = Kept().free[shader.InstanceId()];
    if (free.empty())
        return std::make_unique<Material>(shader);
    std::unique_ptr<Material> material = std::move(free.back());
    free.pop_back();
    return material;
}

void MaterialPool::Release(std::unique_ptr<Material> material)
{
    if (material)
        Kept().free[material->GetShader().InstanceId()].push_back(std::move(material));
}

Material& SharedMaterial::Get(const Material& source, const engine::Texture& texture)
{
    Material*& copy = Kept().shared[{source.InstanceId(), texture.InstanceId()}];
    if (!copy)
    {
        copy = Kept().copies.emplace_back(std::make_unique<Material>(source)).get();
        copy->Values().Set("_MainTex", &texture);
    }
    return *copy;
}

void SharedMaterial::Clear()
{
    Kept().shared.clear();
}
