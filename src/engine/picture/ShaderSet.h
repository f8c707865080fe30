#pragma once

#include "engine/assets/Asset.h"
#include "engine/picture/Picture.h"
#include "engine/types/Type.h"

#include <string>
#include <vector>

namespace engine
{

class Shader;
class ShaderCompilers;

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

    /// Whether the driver has some of them yet to compile. Of each shader it tries one.
    bool IsNew() const;
    void AddTo(ShaderCompilers& compilers) const;

    /// What may never show is only compiled, so that the driver's cache has it, and only when it is new.
    void WarmUp();
    bool IsWarm() const { return m_warm; }

private:
    struct Use
    {
        const Variant* variant;
        ShaderUse use;
    };
    /// Those that do not stay come first, and the others may take their place.
    std::vector<Use> Uses() const;

    std::vector<Variant> m_variants;
    std::vector<Variant> m_rareVariants;        // see ShaderUse
    std::vector<Variant> m_variantsOverPicture; // those of shadows have to be named, too
    bool m_warm = false;
};

} // namespace engine
