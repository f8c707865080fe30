#pragma once

#include "engine/types/Callbacks.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine
{

class Argument;
class DataNode;
class Object;
class ReadContext;
class ValueType;
template <typename T>
class TypeBuilder;

/// A stored value that content, copies and JSON reach by name.
struct Field
{
    std::string name;
    const ValueType* valueType;
    size_t offset; // from the start of the class that declares it
    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

enum class ArgumentKind : uint8_t
{
    None,
    Bool,
    Int,
    Float,
    Text,
    Object, // also assets and components
};

/// An operation that buttons, clip events and messages call by name, with at most one argument.
struct Method
{
    std::string name;
    ArgumentKind argument;
    std::function<void(void* object, const Argument& argument)> call;
};

/// What the engine knows of a class by name: its base, how to make one, its fields and methods, the callbacks it
/// overrides. Objects, assets and plain records all have one.
class Type
{
public:
    struct Setup
    {
        std::string_view name;
        std::string_view fullName; // with namespaces, parted by '.'
        const Type* base = nullptr;
        void* (*create)() = nullptr; // none for abstract classes
        void (*destroy)(void* object) = nullptr;
        void (*describe)(Type& type) = nullptr;
        // The class's own ReadContent, OnBeforeSave and OnAfterLoad, if it has them.
        void (*readContent)(void* object, const DataNode& data, ReadContext& context) = nullptr;
        void (*beforeSave)(void* object) = nullptr;
        void (*afterLoad)(void* object) = nullptr;
        uint32_t callbacks = 0;
        size_t size = 0;
        std::ptrdiff_t baseOffset = 0; // the base must come first in the class
    };

    explicit Type(const Setup& setup);
    ~Type();
    Type(const Type&) = delete;
    Type& operator=(const Type&) = delete;

    const std::string& Name() const { return m_name; }
    const std::string& FullName() const { return m_fullName; }
    const Type* Base() const { return m_setup.base; }
    size_t Size() const { return m_setup.size; }
    bool IsOrDerivesFrom(const Type& other) const
    {
        return other.m_depth <= m_depth && m_ancestors[other.m_depth] == &other;
    }
    bool operator==(const Type& other) const { return this == &other; }

    bool IsAbstract() const { return !m_setup.create; }
    /// A new instance with the constructor's defaults; an abstract class is an InvalidOperationError.
    void* Create() const;
    void DestroyInstance(void* object) const { m_setup.destroy(object); }

    bool Has(Callback callback) const { return (m_setup.callbacks & Bit(callback)) != 0; }
    /// Within one step components run by this number first; −32000 comes before all others.
    int ExecutionOrder() const { return Described().m_executionOrder; }

    /// In order of declaration, those of the base first.
    const std::vector<Field>& Fields() const { return Described().m_fields; }
    const Field* FindField(std::string_view name) const;
    /// Inherited ones are found too; the most derived wins.
    const Method* FindMethod(std::string_view name) const;

    /// Gives the fields in `data` their values, leaves the others, then calls OnAfterLoad, inner records first. A key
    /// that is neither a field nor one of `otherKeys` is a fault. A class whose content is more than fields has its own
    /// `void ReadContent(const DataNode& data, ReadContext& context)` in place of that.
    void ReadFields(void* object, const DataNode& data, ReadContext& context,
                    std::initializer_list<std::string_view> otherKeys = {}) const;
    /// Calls OnBeforeSave, inner records first, then adds all fields to `data`.
    void WriteFields(const void* object, DataNode& data) const;
    /// Copies all fields, with OnBeforeSave on the original and OnAfterLoad on the copy.
    void CopyFields(void* to, const void* from) const;

    // The parts of it, for values that hold records.
    void BeforeSave(void* object) const;
    void CopyValues(void* to, const void* from) const;

private:
    friend class TypeDescription;

    /// A stretch of an object that one memory copy carries over, or a value that copies itself.
    struct CopyStep
    {
        size_t offset;
        size_t size;                // bytes, for plain ones
        const ValueType* valueType; // none for plain ones
    };

    /// Runs the class's own description on first use: a record may hold a list of its own kind.
    const Type& Described() const
    {
        if (!m_described) [[unlikely]]
            const_cast<Type*>(this)->Describe();
        return *this;
    }
    void Describe();
    void PlanCopies();

    Setup m_setup;
    std::string m_name;
    std::string m_fullName;
    std::vector<const Type*> m_ancestors; // from the root down to this one
    size_t m_depth = 0;
    bool m_described = false;
    int m_executionOrder = 0;
    std::vector<Field> m_fields;
    std::vector<Method> m_methods;
    std::vector<CopyStep> m_copySteps;
    std::vector<size_t> m_recordFields; // those that hold records
};

/// The types that content may name. Each folder of the game lists its own in its RegisterTypes.cpp.
class TypeRegistry
{
public:
    static void Add(const Type& type);
    template <typename... T>
    static void Add()
    {
        (Add(T::StaticType()), ...);
    }
    /// By short or full name; none when unknown.
    static const Type* Find(std::string_view name);
    static std::vector<const Type*> All();
    static std::vector<const Type*> DerivedFrom(const Type& base);
};

/// "game::WeaponBehaviour", as the compiler spells it.
template <typename T>
consteval std::string_view SpelledName()
{
    std::string_view name = __PRETTY_FUNCTION__;
    name.remove_prefix(name.find("T = ") + 4);
    return name.substr(0, name.find_first_of("];"));
}

/// What TypeBuilder does for every class alike.
class TypeDescription
{
protected:
    explicit TypeDescription(Type& type) : m_type(type) {}
    void AddField(std::string_view name, const ValueType& valueType, size_t offset);
    void AddMethod(std::string_view name, ArgumentKind argument, std::function<void(void*, const Argument&)> call);
    void SetExecutionOrder(int order) { m_type.m_executionOrder = order; }

private:
    Type& m_type;
};

/// Says what of a class is reachable by name; the only thing game code writes about reflection. Who describes a class
/// includes "engine/types/TypeBuilder.h".
template <typename T>
class TypeBuilder : TypeDescription
{
public:
    explicit TypeBuilder(Type& type) : TypeDescription(type) {}

    template <typename Class, typename Value>
    TypeBuilder& Field(std::string_view name, Value Class::* member);
    /// A value of an inner record that content names as if it were the object's own.
    template <typename Class, typename Record, typename... Path>
        requires(sizeof...(Path) > 0)
    TypeBuilder& Field(std::string_view name, Record Class::* record, Path... path);
    template <typename Class, typename Result>
    TypeBuilder& Method(std::string_view name, Result (Class::*method)());
    template <typename Class, typename Result, typename Parameter>
    TypeBuilder& Method(std::string_view name, Result (Class::*method)(Parameter));
    /// Within one step lower numbers run first.
    TypeBuilder& ExecutionOrder(int order)
    {
        SetExecutionOrder(order);
        return *this;
    }
};

template <typename... Base>
const Type* BaseTypeOf()
{
    if constexpr (sizeof...(Base) == 0)
        return nullptr;
    else
        return (&Base::StaticType(), ...);
}

template <typename Class, typename Base>
std::ptrdiff_t BaseOffset()
{
    alignas(Class) static char storage[sizeof(Class)];
    Class* sample = reinterpret_cast<Class*>(storage);
    return reinterpret_cast<char*>(static_cast<Base*>(sample)) - storage;
}

} // namespace engine

#define ENGINE_FACTORY                                                                                                 \
    template <typename Self>                                                                                           \
    static auto EngineFactory() -> void* (*)()                                                                         \
    {                                                                                                                  \
        if constexpr (std::is_abstract_v<Self>)                                                                        \
            return nullptr;                                                                                            \
        else                                                                                                           \
            return []() -> void* { return static_cast<Self*>(new Self()); };                                           \
    }

// Asked inside the class: its hooks may be private.
#define ENGINE_HOOKS                                                                                                   \
    template <typename Self>                                                                                           \
    static auto EngineReadContent() -> void (*)(void*, const ::engine::DataNode&, ::engine::ReadContext&)              \
    {                                                                                                                  \
        if constexpr (requires { &Self::ReadContent; })                                                                \
            return [](void* object, const ::engine::DataNode& data, ::engine::ReadContext& context) {                  \
                static_cast<Self*>(object)->ReadContent(data, context);                                                \
            };                                                                                                         \
        else                                                                                                           \
            return nullptr;                                                                                            \
    }                                                                                                                  \
    template <typename Self>                                                                                           \
    static auto EngineBeforeSave() -> void (*)(void*)                                                                  \
    {                                                                                                                  \
        if constexpr (requires(Self& self) { self.OnBeforeSave(); })                                                   \
            return [](void* object) { static_cast<Self*>(object)->OnBeforeSave(); };                                   \
        else                                                                                                           \
            return nullptr;                                                                                            \
    }                                                                                                                  \
    template <typename Self>                                                                                           \
    static auto EngineAfterLoad() -> void (*)(void*)                                                                   \
    {                                                                                                                  \
        if constexpr (requires(Self& self) { self.OnAfterLoad(); })                                                    \
            return [](void* object) { static_cast<Self*>(object)->OnAfterLoad(); };                                    \
        else                                                                                                           \
            return nullptr;                                                                                            \
    }

#define ENGINE_TYPE_COMMON(Class, BaseClass, describeClass)                                                            \
public:                                                                                                                \
    using Super = BaseClass;                                                                                           \
    static const ::engine::Type& StaticType()                                                                          \
    {                                                                                                                  \
        static const ::engine::Type type({.name = #Class,                                                              \
                                          .fullName = ::engine::SpelledName<Class>(),                                  \
                                          .base = &BaseClass::StaticType(),                                            \
                                          .create = EngineFactory<Class>(),                                            \
                                          .destroy = [](void* object) { delete static_cast<Class*>(object); },         \
                                          .describe = describeClass,                                                   \
                                          .readContent = EngineReadContent<Class>(),                                   \
                                          .beforeSave = EngineBeforeSave<Class>(),                                     \
                                          .afterLoad = EngineAfterLoad<Class>(),                                       \
                                          .callbacks = EngineCallbacks<Class>(),                                       \
                                          .size = sizeof(Class),                                                       \
                                          .baseOffset = ::engine::BaseOffset<Class, BaseClass>()});                    \
        return type;                                                                                                   \
    }                                                                                                                  \
    const ::engine::Type& GetType() const override                                                                     \
    {                                                                                                                  \
        return StaticType();                                                                                           \
    }                                                                                                                  \
                                                                                                                       \
private:                                                                                                               \
    ENGINE_FACTORY                                                                                                     \
    template <typename Self>                                                                                           \
    static constexpr uint32_t EngineCallbacks()                                                                        \
    {                                                                                                                  \
        return ENGINE_OVERRIDDEN_CALLBACKS(Self);                                                                      \
    }                                                                                                                  \
    ENGINE_HOOKS

/// Stands first in every class that content, copies or searches know: ENGINE_TYPE(PlayerMovement, Component). The class
/// then defines `void PlayerMovement::Describe(TypeBuilder<PlayerMovement>& type)`.
#define ENGINE_TYPE(Class, BaseClass)                                                                                  \
    ENGINE_TYPE_COMMON(Class, BaseClass, [](::engine::Type& type) {                                                    \
        ::engine::TypeBuilder<Class> builder(type);                                                                    \
        Describe(builder);                                                                                             \
    })                                                                                                                 \
    template <typename>                                                                                                \
    friend class ::engine::TypeBuilder;                                                                                \
    [[gnu::cold]] static void Describe(::engine::TypeBuilder<Class>& type);

/// The same for a class without anything reachable by name.
#define ENGINE_TYPE_PLAIN(Class, BaseClass) ENGINE_TYPE_COMMON(Class, BaseClass, nullptr)

/// For records: plain structs that are stored inside objects, with the same Describe: `ENGINE_RECORD(LootRow)`, or
/// `ENGINE_RECORD(RareLootRow, LootRow)` for one that has all fields of another.
#define ENGINE_RECORD(Class, ...)                                                                                      \
public:                                                                                                                \
    static const ::engine::Type& StaticType()                                                                          \
    {                                                                                                                  \
        static const ::engine::Type type({.name = #Class,                                                              \
                                          .fullName = ::engine::SpelledName<Class>(),                                  \
                                          .base = ::engine::BaseTypeOf<__VA_ARGS__>(),                                 \
                                          .create = EngineFactory<Class>(),                                            \
                                          .destroy = [](void* record) { delete static_cast<Class*>(record); },         \
                                          .describe =                                                                  \
                                              [](::engine::Type& described) {                                          \
                                                  ::engine::TypeBuilder<Class> builder(described);                     \
                                                  Describe(builder);                                                   \
                                              },                                                                       \
                                          .readContent = EngineReadContent<Class>(),                                   \
                                          .beforeSave = EngineBeforeSave<Class>(),                                     \
                                          .afterLoad = EngineAfterLoad<Class>(),                                       \
                                          .size = sizeof(Class)});                                                     \
        return type;                                                                                                   \
    }                                                                                                                  \
    [[gnu::cold]] static void Describe(::engine::TypeBuilder<Class>& type);                                            \
    ENGINE_FACTORY                                                                                                     \
    ENGINE_HOOKS

/// The root of records that content holds by pointer and by type name: `ENGINE_RECORD_ROOT(Condition)`. Those that
/// derive from it say `ENGINE_TYPE(KillCondition, Condition)`.
#define ENGINE_RECORD_ROOT(Class)                                                                                      \
    ENGINE_RECORD(Class)                                                                                               \
    virtual ~Class() = default;                                                                                        \
    virtual const ::engine::Type& GetType() const                                                                      \
    {                                                                                                                  \
        return StaticType();                                                                                           \
    }
