#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

/// The phone's system and its libraries, by the names of their classes, methods and fields. Only a phone has them:
/// tests bring objects of their own.
namespace Android
{

class Object;
class Proxy;
using ObjectPtr = std::shared_ptr<Object>; // none stands for null
using ProxyPtr = std::shared_ptr<Proxy>;
using Texts = std::vector<std::string>;
using Bytes = std::vector<uint8_t>;

/// What goes to the other side and comes back from it.
class Value
{
public:
    Value() = default; // null
    template <typename T>
        requires(!std::same_as<std::remove_cvref_t<T>, Value>)
    Value(T&& content) : m_content(std::forward<T>(content))
    {}
    Value(std::string_view text) : m_content(std::string(text)) {}
    Value(const char* text) : m_content(std::string(text)) {}
    template <std::derived_from<Object> T>
    Value(std::shared_ptr<T> object) : m_content(ObjectPtr(std::move(object)))
    {}
    template <std::derived_from<Proxy> T>
    Value(std::shared_ptr<T> proxy) : m_content(ProxyPtr(std::move(proxy)))
    {}

    bool IsNull() const;
    template <typename T>
    bool Is() const
    {
        return std::holds_alternative<T>(m_content);
    }
    bool operator==(const Value&) const = default;

    /// An error when it is of another kind. Null reads as an empty text, list or object.
    template <typename T>
    T As() const
    {
        if (const T* content = std::get_if<T>(&m_content))
            return *content;
        if constexpr (!std::is_arithmetic_v<T>)
            if (IsNull())
                return T();
        ThrowForWrongKind();
    }
    /// An error for null.
    ObjectPtr ToObject() const;
    /// None for null.
    std::optional<std::string> Text() const { return IsNull() ? std::nullopt : std::optional(As<std::string>()); }

private:
    [[noreturn]] static void ThrowForWrongKind();

    std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, Texts, Bytes, ObjectPtr, ProxyPtr>
        m_content;
};

using Arguments = std::vector<Value>;

/// Of any thread.
class Object
{
public:
    virtual ~Object() = default;

    template <typename... T>
    Value Call(std::string_view method, T&&... arguments)
    {
        return CallWith(method, {Value(std::forward<T>(arguments))...});
    }
    virtual Value CallWith(std::string_view method, Arguments arguments) = 0;
    virtual Value Get(std::string_view field) = 0;

    std::string ToString() { return Call("toString").As<std::string>(); }
};

/// An object of ours that the other side sees as one that implements an interface of its own. Its threads are the other
/// side's.
class Proxy
{
public:
    explicit Proxy(std::string_view interfaceName) : interfaceName(interfaceName) {}
    virtual ~Proxy() = default;
    virtual Value Invoke(std::string_view method, const Arguments& arguments) = 0;

    const std::string interfaceName;
};

enum class PermissionAnswer
{
    Granted,
    Denied,
    DeniedForGood,
};

class Bridge
{
public:
    virtual ~Bridge() = default;

    /// A new object of a class.
    virtual ObjectPtr Create(std::string_view className, Arguments arguments) = 0;
    /// The class itself, with its static methods and fields.
    virtual ObjectPtr Class(std::string_view className) = 0;
    virtual bool HasPermission(const std::string& permission) = 0;
    /// The player answers in their own time, on the main thread.
    virtual void AskForPermission(const std::string& permission, std::function<void(PermissionAnswer)> answer) = 0;
    /// What shows the game.
    virtual ObjectPtr CurrentActivity() = 0;

    /// None but on a phone.
    static Bridge* Current() { return s_current; }
    static void Use(Bridge* bridgeOrNone) { s_current = bridgeOrNone; }

private:
    static inline Bridge* s_current = nullptr;
};

// Lists and maps of the other side

/// Null elements are left out.
std::vector<ObjectPtr> Elements(Object& list);
std::vector<std::pair<std::string, ObjectPtr>> Entries(Object& map);

} // namespace Android
