/*
 * Stores a class as two names and finds it in the type registry on demand; the pointer itself is
 * not a described field.
 */
#include "utils/values/SerializableSystemType.h"

#include "engine/types/TypeBuilder.h"

SerializableSystemType::SerializableSystemType(const engine::Type& type)
    : m_Name(type.Name()), m_AssemblyQualifiedName(type.FullName()), m_SystemType(&type)
{}

const engine::Type* SerializableSystemType::SystemType() const
{
    // A failed search leaves null, so the next call searches again.
    if (!m_SystemType)
        m_SystemType = engine::TypeRegistry::Find(m_AssemblyQualifiedName);
    return m_SystemType;
}

void SerializableSystemType::Describe(engine::TypeBuilder<SerializableSystemType>& type)
{
    type.Field("m_Name", &SerializableSystemType::m_Name)
        .Field("m_AssemblyQualifiedName", &SerializableSystemType::m_AssemblyQualifiedName);
}
