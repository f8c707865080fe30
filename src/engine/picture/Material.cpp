/*
 * Turns a material's data into a shader, named values and keywords, and answers questions about
 * them later. ReadContent sorts the top-level entries and hands each shader value to ReadValue,
 * which settles its kind from its form. Where the material sets no shader or order of its own,
 * GetShader and Order fall back, so KeywordBits and Order go through GetShader and not through the
 * bare reference.
 */
#include "engine/picture/Material.h"

#include "engine/assets/AssetLoader.h"
#include "engine/data/DataNode.h"
#include "engine/picture/Shader.h"
#include "engine/picture/Texture.h"
#include "engine/types/ReadContext.h"

#include <algorithm>
#include <array>

namespace engine
{

namespace
{

// The cast is unchecked: it relies on the lookup being told, through T's static type, what kind of
// asset is wanted.
template <typename T>
T* FindAsset(const DataNode& reference, ReadContext& context)
{
    return static_cast<T*>(context.FindReference(reference, TargetOf(T::StaticType())));
}

/// A number, a list of up to four, a colour, or the name of a texture.
void ReadValue(ShaderValues& values, const std::string& name, const DataNode& data, ReadContext& context)
{
    // The order of the tests decides. Text with '#' that does not parse as a colour is not refused
    // here but goes on to be looked up as the name of a texture.
    Colour colour;
    if (const std::optional<double> number = data.AsNumber())
        values.Set(name, static_cast<float>(*number));
    else if (data.IsText() && data.Text().starts_with('#') && Colour::TryParseHtml(data.Text(), colour))
        values.Set(name, colour);
    else if (data.IsText())
        values.Set(name, FindAsset<Texture>(data, context));
    else if (data.IsList() && data.Items().size() <= 4)
    {
        // Parts that are not given stay 0, and so does an item that is no number: [2, 3] becomes
        // (2, 3, 0, 0).
        std::array<float, 4> parts{};
        for (size_t i = 0; i < data.Items().size(); ++i)
            parts[i] = static_cast<float>(data.Items()[i].AsNumber().value_or(0.0));
        values.Set(name, Vector4(parts[0], parts[1], parts[2], parts[3]));
    }
    else
        context.Fault(data, "a shader value is a number, up to four of them, a colour or a texture");
}

// Scale 1 and offset 0 stand in for a layout never set, so setting one half leaves the other
// without effect.
Vector4 TextureLayout(const ShaderValues& values, ShaderValueId id)
{
    return values.Has(id) ? values.GetVector(id) : Vector4(1, 1, 0, 0);
}

} // namespace

Material::Material(const Shader& shader) : m_shader(&shader) {}

// The base is built afresh and not copied, which is why the name is set by hand.
Material::Material(const Material& original)
{
    SetName(original.Name());
    CopyFrom(original);
}

// Leaves the name alone. The values and keywords are copies, while the shader stays shared.
void Material::CopyFrom(const Material& other)
{
    m_shader = other.m_shader;
    m_values = other.m_values;
    m_keywords = other.m_keywords;
    m_order = other.m_order;
}

const Shader& Material::GetShader() const
{
    const Shader* shader = m_shader.get();
    return shader ? *shader : Shader::BuiltIn("Lit");
}

void Material::SetShader(const Shader* shader)
{
    m_shader = shader;
}

void Material::SetTextureOffset(std::string_view texture, const Vector2& offset)
{
    const std::string id = std::string(texture) + "_ST";
    const Vector4 layout = TextureLayout(m_values, id);
    // On a texture without a layout, an offset of (0.5, 0) stores (1, 1, 0.5, 0).
    m_values.Set(id, Vector4(layout.x, layout.y, offset.x, offset.y));
}

void Material::SetTextureScale(std::string_view texture, const Vector2& scale)
{
    const std::string id = std::string(texture) + "_ST";
    const Vector4 layout = TextureLayout(m_values, id);
    m_values.Set(id, Vector4(scale.x, scale.y, layout.z, layout.w));
}

void Material::SetKeyword(std::string_view keyword, bool enabled)
{
    // Leaving early when nothing changes keeps a keyword from standing in the list twice.
    if (enabled == HasKeyword(keyword))
        return;
    if (enabled)
        m_keywords.emplace_back(keyword);
    else
        std::erase(m_keywords, keyword);
}

bool Material::HasKeyword(std::string_view keyword) const
{
    return std::find(m_keywords.begin(), m_keywords.end(), keyword) != m_keywords.end();
}

uint32_t Material::KeywordBits() const
{
    // Worked out at each call, because the bits belong to the shader and SetShader may have
    // changed it.
    uint32_t bits = 0;
    for (const std::string& keyword : m_keywords)
        bits |= GetShader().KeywordBit(keyword);
    return bits;
}

// Every negative order means the shader's own, so a material cannot ask for one below 0.
int Material::Order() const
{
    return m_order >= 0 ? m_order : GetShader().Order();
}

const Material& Material::Default()
{
    // Made at the first call and never deleted, so references to it hold until the program ends.
    static const Material* const s_default = new Material();
    return *s_default;
}

void Material::ReadContent(const DataNode& data, ReadContext& context)
{
    // Entries that are absent leave their members as they were. An order that is no integer
    // becomes -1, and an unknown key is reported without ending the loop.
    for (const DataNode::Entry& entry : data.Entries())
    {
        if (entry.key == "shader")
            m_shader = FindAsset<Shader>(entry.value, context);
        else if (entry.key == "keywords")
            for (const DataNode& keyword : entry.value.Items())
                SetKeyword(keyword.Text(), true);
        else if (entry.key == "order")
            m_order = static_cast<int>(entry.value.AsInteger().value_or(-1));
        else if (entry.key == "values")
            for (const DataNode::Entry& value : entry.value.Entries())
                ReadValue(m_values, value.key, value.value, context);
        else
            context.Fault(entry.value, "a material has no \"" + entry.key + "\"");
    }
}

} // namespace engine
