/*
 * Keeps uniform values in a vector sorted by id, so that lookups are binary searches. Put is the
 * one way in for each Set and for Add, and keeps the order with one entry per id. The typed
 * getters go through Get.
 */
#include "engine/picture/ShaderValues.h"

#include "engine/picture/Texture.h"

#include <algorithm>

namespace engine
{

const ShaderValues::Value* ShaderValues::Find(ShaderValueId id) const
{
    // Gives the first entry not below the id, which may be another or the end: among 10 and 30,
    // looking for 20 lands on 30. Hence both checks.
    const auto entry = std::lower_bound(m_entries.begin(), m_entries.end(), id,
                                        [](const Entry& e, ShaderValueId wanted) { return e.id < wanted; });
    return entry != m_entries.end() && entry->id == id ? &entry->value : nullptr;
}

void ShaderValues::Put(ShaderValueId id, const Value& value)
{
    const auto entry = std::lower_bound(m_entries.begin(), m_entries.end(), id,
                                        [](const Entry& e, ShaderValueId wanted) { return e.id < wanted; });
    if (entry != m_entries.end() && entry->id == id)
        entry->value = value;
    else
        m_entries.insert(entry, {id, value});
}

void ShaderValues::Set(ShaderValueId id, const Texture* value)
{
    // Stored as the Ref that GetTexture asks for. A null texture still makes an entry, so Has is
    // then true.
    Put(id, Ref<const Texture>(value));
}

void ShaderValues::Remove(ShaderValueId id)
{
    std::erase_if(m_entries, [id](const Entry& entry) { return entry.id == id; });
}

void ShaderValues::Add(const ShaderValues& other)
{
    for (const Entry& entry : other.m_entries)
        Put(entry.id, entry.value);
}

template <typename T>
T ShaderValues::Get(ShaderValueId id) const
{
    const Value* value = Find(id);
    // Nothing is converted: a float that is asked for as a vector reads as if it were not set.
    const T* typed = value ? std::get_if<T>(value) : nullptr;
    return typed ? *typed : T();
}

float ShaderValues::GetFloat(ShaderValueId id) const
{
    return Get<float>(id);
}

Vector4 ShaderValues::GetVector(ShaderValueId id) const
{
    return Get<Vector4>(id);
}

Colour ShaderValues::GetColour(ShaderValueId id) const
{
    // Set stores colours as vectors, so they are read back as such.
    const Vector4 value = Get<Vector4>(id);
    return {value.x, value.y, value.z, value.w};
}

Matrix4 ShaderValues::GetMatrix(ShaderValueId id) const
{
    return Get<Matrix4>(id);
}

const Texture* ShaderValues::GetTexture(ShaderValueId id) const
{
    return Get<Ref<const Texture>>(id).get();
}

} // namespace engine
