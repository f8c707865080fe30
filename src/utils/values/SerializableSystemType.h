#pragma once

#include "engine/types/Type.h"

#include <functional>
#include <string>

/// A class that a data asset can name, found again when it is first asked for.
class SerializableSystemType
{
    ENGINE_RECORD(SerializableSystemType)

public:
    SerializableSystemType() = default;
    explicit SerializableSystemType(const engine::Type& type);

    const std::string& Name() const { return m_Name; }
    /// With its namespaces.
    const std::string& AssemblyQualifiedName() const { return m_AssemblyQualifiedName; }
    /// None when there is no class of that name.
    const engine::Type* SystemType() const;

    void OnAfterLoad() { m_SystemType = nullptr; }

    bool operator==(const SerializableSystemType& other) const { return SystemType() == other.SystemType(); }

private:
    std::string m_Name;
    std::string m_AssemblyQualifiedName;
    mutable const engine::Type* m_SystemType = nullptr; // not stored
};

template <>
struct std::hash<SerializableSystemType>
{
    size_t operator()(const SerializableSystemType& type) const
    {
        return std::hash<const engine::Type*>()(type.SystemType());
    }
};
