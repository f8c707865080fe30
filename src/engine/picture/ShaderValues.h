#pragma once

#include "engine/maths/Colour.h"
#include "engine/maths/Matrix.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"

#include "base/Text.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine
{

class Texture;

/// Names a shader value; made from the uniform's name, and worth keeping where it is used each frame.
struct ShaderValueId
{
    uint32_t hash = 0;

    constexpr ShaderValueId() = default;
    constexpr ShaderValueId(std::string_view name) : hash(base::HashText(name)) {}
    constexpr ShaderValueId(const char* name) : ShaderValueId(std::string_view(name)) {}
    ShaderValueId(const std::string& name) : ShaderValueId(std::string_view(name)) {}
    constexpr auto operator<=>(const ShaderValueId&) const = default;
};

/// Values for the uniforms of shaders, by name: a material's own, one renderer's exceptions, or those of all shaders.
class ShaderValues
{
public:
    using Value = std::variant<float, Vector4, Matrix4, Ref<const Texture>>;

    void Set(ShaderValueId id, float value) { Put(id, value); }
    void Set(ShaderValueId id, const Vector4& value) { Put(id, value); }
    void Set(ShaderValueId id, const Colour& value) { Put(id, Vector4(value.r, value.g, value.b, value.a)); }
    void Set(ShaderValueId id, const Matrix4& value) { Put(id, value); }
    void Set(ShaderValueId id, const Texture* value);
    void Remove(ShaderValueId id);
    void Clear() { m_entries.clear(); }
    /// What `other` has wins.
    void Add(const ShaderValues& other);

    /// What was never set reads as 0, none, or the identity.
    float GetFloat(ShaderValueId id) const;
    Vector4 GetVector(ShaderValueId id) const;
    Colour GetColour(ShaderValueId id) const;
    Matrix4 GetMatrix(ShaderValueId id) const;
    const Texture* GetTexture(ShaderValueId id) const;

    bool Has(ShaderValueId id) const { return Find(id) != nullptr; }
    const Value* Find(ShaderValueId id) const;
    bool Empty() const { return m_entries.empty(); }

private:
    struct Entry
    {
        ShaderValueId id;
        Value value;
    };
    void Put(ShaderValueId id, const Value& value);
    template <typename T>
    T Get(ShaderValueId id) const;

    std::vector<Entry> m_entries; // sorted by id
};

} // namespace engine
