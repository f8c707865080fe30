#pragma once

#include "engine/assets/Asset.h"
#include "engine/picture/ShaderValues.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class Shader;

/// A shader with the values it draws with. Many renderers may share one; what is changed here changes for all of them.
///
/// Content: `{"shader": "Shaders/Lit", "keywords": ["CUTOUT"], "values": {"_Color": "#8b6242", "_MainTex": "Signs"}}`
class Material final : public Asset
{
    ENGINE_TYPE_PLAIN(Material, Asset)

public:
    Material() = default;
    explicit Material(const Shader& shader);
    /// Same name, same values, from here on separate.
    Material(const Material& original);
    void CopyFrom(const Material& other);

    /// The built-in "Lit" when none was chosen.
    const Shader& GetShader() const;
    void SetShader(const Shader* shader);

    ShaderValues& Values() { return m_values; }
    const ShaderValues& Values() const { return m_values; }
    /// How a texture lies on the surface: the uniform "<texture>_ST" holds scale, then offset.
    void SetTextureOffset(std::string_view texture, const Vector2& offset);
    void SetTextureScale(std::string_view texture, const Vector2& scale);

    void SetKeyword(std::string_view keyword, bool enabled);
    bool HasKeyword(std::string_view keyword) const;
    /// The keywords as the shader's bits.
    uint32_t KeywordBits() const;

    /// See ShaderText: lower numbers are drawn first. By default the shader's.
    int Order() const;

    /// White, lit, for whatever has no material of its own.
    static const Material& Default();

private:
    void ReadContent(const DataNode& data, ReadContext& context);

    Ref<const Shader> m_shader;
    ShaderValues m_values;
    std::vector<std::string> m_keywords;
    int m_order = -1; // the shader's
};

} // namespace engine
