/*
 * Holds what is known of a class at run time and uses it to read, write and copy objects field by
 * field. A Type gets its name and ancestors when it is built, but its fields and methods only on
 * first use, when Described() runs the class's own description and plans the copies. Values go
 * through the ValueType of their field, with the class's hooks before or after. The registry is
 * one shared table that finds types by name.
 */
#include "engine/types/Type.h"

#include "base/Errors.h"
#include "base/OrderedMap.h"
#include "engine/log/Log.h"
#include "engine/types/ValueType.h"

#include <algorithm>
#include <cstring>
#include <unordered_map>

namespace engine
{

namespace
{

/// Hooks are code of the game: an error in one ends no more than that.
void CallHook(void (*hook)(void*), void* object, const std::string& type)
{
    if (!hook)
        return;
    try
    {
        hook(object);
    }
    catch (...)
    {
        Log::CurrentException(type);
    }
}

} // namespace

Type::Type(const Setup& setup) : m_setup(setup), m_name(setup.name)
{
    // Each "::" becomes one dot: the first colon adds it, the second finds it there, so game::Door
    // gives game.Door. The name must not begin with a colon, as back() needs a character.
    for (const char c : setup.fullName)
        if (c != ':')
            m_fullName += c;
        else if (m_fullName.back() != '.')
            m_fullName += '.';

    // Objects travel as void* and the base's fields keep their offsets in derived classes, which
    // holds only if the base lies at the very start.
    if (setup.baseOffset != 0)
        throw base::InvalidOperationError(m_fullName + " must name its base " + setup.base->Name() + " first");
    if (setup.base)
    {
        m_ancestors = setup.base->m_ancestors;
        m_depth = setup.base->m_depth + 1;
    }
    // The root stands first and this type at index m_depth, so IsOrDerivesFrom needs a single
    // lookup instead of a walk up the bases.
    m_ancestors.push_back(this);
}

Type::~Type() = default;

void* Type::Create() const
{
    if (IsAbstract())
        throw base::InvalidOperationError(m_name + " is abstract: there are no instances of it");
    return m_setup.create();
}

void Type::Describe()
{
    // Set before the description runs, which may come back to this type through a record that
    // holds its own kind and would otherwise start it again without end.
    m_described = true;
    if (m_setup.base)
    {
        const Type& base = m_setup.base->Described();
        // Fields are taken over from the base, but methods are not: FindMethod walks up the bases
        // for those.
        m_fields = base.m_fields;
    }
    if (m_setup.describe)
        m_setup.describe(*this);
    PlanCopies();
}

void TypeDescription::AddField(std::string_view name, const ValueType& valueType, size_t offset)
{
    m_type.m_fields.push_back({std::string(name), &valueType, offset});
}

void TypeDescription::AddMethod(std::string_view name, ArgumentKind argument,
                                std::function<void(void*, const Argument&)> call)
{
    m_type.m_methods.push_back({std::string(name), argument, std::move(call)});
}

void Type::PlanCopies()
{
    for (const Field& field : m_fields)
    {
        // The place in the vector is kept, worked out from the field's address.
        if (field.valueType->HoldsRecords())
            m_recordFields.push_back(static_cast<size_t>(&field - m_fields.data()));
        // A size of 0 marks a value that has to copy itself.
        const size_t plain = field.valueType->PlainSize();
        // A plain field that begins where the last plain step ends makes that step longer: 4 bytes
        // at offset 8 and 4 at 12 become one copy of 8 bytes. A gap, or a value that copies
        // itself, starts a new step.
        const bool continues = plain && !m_copySteps.empty() && !m_copySteps.back().valueType &&
                               m_copySteps.back().offset + m_copySteps.back().size == field.offset;
        if (continues)
            m_copySteps.back().size += plain;
        else
            m_copySteps.push_back({field.offset, plain, plain ? nullptr : field.valueType});
    }
}

const Field* Type::FindField(std::string_view name) const
{
    for (const Field& field : Fields())
        if (field.name == name)
            return &field;
    return nullptr;
}

const Method* Type::FindMethod(std::string_view name) const
{
    for (const Type* type = this; type; type = type->Base())
        for (const Method& method : type->Described().m_methods)
            if (method.name == name)
                return &method;
    return nullptr;
}

void Type::ReadFields(void* object, const DataNode& data, ReadContext& context,
                      std::initializer_list<std::string_view> otherKeys) const
{
    // The class's own reader takes over entirely: the checks and the call of OnAfterLoad below are
    // left out.
    if (m_setup.readContent)
        return m_setup.readContent(object, data, context);
    // No data at all is accepted and leaves the fields as they are, yet OnAfterLoad still runs.
    if (!data.IsMap() && !data.IsNone())
        return context.Fault(data, "a map with the fields of " + m_name + " is needed here, not " +
                                       std::string(data.KindName()));
    for (const DataNode::Entry& entry : data.Entries())
        if (const Field* field = FindField(entry.key))
            field->valueType->Read(field->In(object), entry.value, context);
        else if (std::find(otherKeys.begin(), otherKeys.end(), entry.key) == otherKeys.end())
            context.Fault(entry.value, m_name + " has no field '" + entry.key + "'");
    CallHook(m_setup.afterLoad, object, m_name);
}

void Type::WriteFields(const void* object, DataNode& data) const
{
    // The hook may change the object although the caller sees it as const, so it has to run before
    // any field is written.
    BeforeSave(const_cast<void*>(object));
    for (const Field& field : Fields())
        data.Set(field.name, field.valueType->Write(field.In(object)));
}

void Type::CopyFields(void* to, const void* from) const
{
    BeforeSave(const_cast<void*>(from));
    CopyValues(to, from);
}

void Type::BeforeSave(void* object) const
{
    const Type& self = Described();
    for (const size_t index : self.m_recordFields)
        self.m_fields[index].valueType->BeforeSave(self.m_fields[index].In(object));
    CallHook(m_setup.beforeSave, object, m_name);
}

// Does not call OnBeforeSave; who uses this directly has to run BeforeSave on the original first,
// as CopyFields does.
void Type::CopyValues(void* to, const void* from) const
{
    for (const CopyStep& step : Described().m_copySteps)
    {
        char* target = static_cast<char*>(to) + step.offset;
        const char* source = static_cast<const char*>(from) + step.offset;
        if (step.valueType)
            step.valueType->Copy(target, source);
        else
            std::memcpy(target, source, step.size);
    }
    CallHook(m_setup.afterLoad, to, m_name);
}

namespace
{

struct Registered
{
    std::vector<const Type*> all;
    std::unordered_map<std::string, const Type*, base::TextHash, std::equal_to<>> byFullName;
    // A short name that two types bear finds neither.
    std::unordered_map<std::string, const Type*, base::TextHash, std::equal_to<>> byName;
};

Registered& Types()
{
    static Registered types;
    return types;
}

} // namespace

void TypeRegistry::Add(const Type& type)
{
    Registered& types = Types();
    // A full name that is already known is ignored. Otherwise adding a type twice would make its
    // own short name ambiguous.
    if (!types.byFullName.emplace(type.FullName(), &type).second)
        return;
    types.all.push_back(&type);
    const auto [entry, isNew] = types.byName.emplace(type.Name(), &type);
    // The entry stays as a null mark instead of being erased, so a third type with this short name
    // is not taken for the only one.
    if (!isNew)
        entry->second = nullptr;
}

const Type* TypeRegistry::Find(std::string_view name)
{
    const Registered& types = Types();
    const auto byName = types.byName.find(name);
    // A null entry means an ambiguous short name, and the search goes on by full name. That still
    // finds a type outside all namespaces, whose two names are equal.
    if (byName != types.byName.end() && byName->second)
        return byName->second;
    const auto byFullName = types.byFullName.find(name);
    return byFullName != types.byFullName.end() ? byFullName->second : nullptr;
}

std::vector<const Type*> TypeRegistry::All()
{
    return Types().all;
}

std::vector<const Type*> TypeRegistry::DerivedFrom(const Type& base)
{
    std::vector<const Type*> derived;
    // The base itself is among the results if it was registered, and the order is that of
    // registration.
    for (const Type* type : Types().all)
        if (type->IsOrDerivesFrom(base))
            derived.push_back(type);
    return derived;
}

} // namespace engine
