#pragma once

#include "engine/assets/Asset.h"
#include "engine/types/Type.h"

#include <string>
#include <vector>

namespace engine
{

class Shader;

/// Shaders that a level or screen will need, with the keywords that its materials and things switch on. Compiled ahead,
/// behind a loading bar, they do not stall the picture when they first show.
class ShaderSet final : public DataAsset
{
    ENGINE_TYPE(ShaderSet, DataAsset)

public:
    struct Variant
    {
        ENGINE_RECORD(Variant)

        Ref<Shader> m_shader;
        std::vector<std::string> m_keywords; // those of lights and quality come by themselves
    };

    void WarmUp();
    bool IsWarm() const { return m_warm; }

private:
    std::vector<Variant> m_variants;
    std::vector<Variant> m_rareVariants;        // see ShaderUse
    std::vector<Variant> m_variantsOverPicture; // those of shadows have to be named, too
    bool m_warm = false;
};

} // namespace engine
