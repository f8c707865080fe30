#pragma once

#include "platform/android/AndroidBridge.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

/// The other side of a phone, made of what a test gives it. Whatever else is asked for fails the test.
class FakeObject : public Android::Object
{
public:
    using Method = std::function<Android::Value(const Android::Arguments&)>;

    explicit FakeObject(std::map<std::string, Android::Value> fields = {}) : fields(std::move(fields)) {}

    Android::Value CallWith(std::string_view method, Android::Arguments arguments) override
    {
        {
            // The lock ends with this block, before the answer runs, so an answer may call the
            // same object again without waiting for itself.
            const std::lock_guard lock(m_mutex);
            // Proxies are taken out before the call is noted, so that a test can compare the
            // arguments with plain values. A call without a proxy leaves the listener of an
            // earlier call in place.
            std::erase_if(arguments, [this](const Android::Value& argument) {
                const bool isProxy = argument.Is<Android::ProxyPtr>();
                if (isProxy)
                    listener = argument.As<Android::ProxyPtr>();
                return isProxy;
            });
            calls.push_back({std::string(method), arguments});
        }
        const auto found = methods.find(std::string(method));
        // EXPECT and not ASSERT, because ASSERT cannot be used in a function that returns a value.
        // The caller goes on with an empty value.
        EXPECT_NE(found, methods.end()) << "the library has no method " << method;
        return found == methods.end() ? Android::Value() : found->second(arguments);
    }
    // A field that is not there gives an empty value and does not fail the test, unlike a method
    // in CallWith.
    Android::Value Get(std::string_view field) override
    {
        const auto found = fields.find(std::string(field));
        return found == fields.end() ? Android::Value() : found->second;
    }

    /// Always answers the same.
    void Answer(const std::string& method, Android::Value answer)
    {
        methods[method] = [answer](const Android::Arguments&) { return answer; };
    }
    /// To whom the last call wants its result.
    void Reply(const Android::Value& result) const { listener->Invoke("onResult", {result}); }

    struct Call
    {
        std::string method;
        Android::Arguments arguments; // but for listeners
        bool operator==(const Call&) const = default;
    };

    // Looked up anew at each Get, so a test may change a field between two calls.
    std::map<std::string, Android::Value> fields;
    std::map<std::string, Method> methods;
    std::vector<Call> calls;
    // Belongs to the latest call that carried a proxy. Reply needs such a call to have come first.
    Android::ProxyPtr listener;

private:
    std::mutex m_mutex;
};

inline std::shared_ptr<FakeObject> FakeList(const std::vector<Android::Value>& elements)
{
    auto list = std::make_shared<FakeObject>();
    list->Answer("size", static_cast<int32_t>(elements.size()));
    // An index outside the list throws std::out_of_range, since both lookups go through at().
    list->methods["get"] = [elements](const Android::Arguments& index) {
        return elements.at(static_cast<size_t>(index.at(0).As<int32_t>()));
    };
    return list;
}

inline std::shared_ptr<FakeObject> FakeMap(const std::vector<std::pair<std::string, Android::Value>>& entries)
{
    auto iterator = std::make_shared<FakeObject>();
    // Shared, because hasNext and next each hold their own copy of what they capture and must
    // still see the same position.
    auto next = std::make_shared<size_t>(0);
    iterator->methods["hasNext"] = [=](const Android::Arguments&) { return *next < entries.size(); };
    iterator->methods["next"] = [=](const Android::Arguments&) {
        auto entry = std::make_shared<FakeObject>();
        entry->Answer("getKey", entries[*next].first);
        // Reading the value moves the position on, so the key has to be read first. With two
        // entries the position goes 0, 1, 2, and then hasNext says no, as 2 < 2 is false.
        entry->Answer("getValue", entries[(*next)++].second);
        return entry;
    };
    auto set = std::make_shared<FakeObject>();
    // The same iterator is handed out each time, so a map serves one walk through its entries. For
    // another walk, make another map.
    set->Answer("iterator", iterator);
    auto map = std::make_shared<FakeObject>();
    map->Answer("entrySet", set);
    return map;
}

/// Knows the classes that a test gives it.
class FakePhone : public Android::Bridge
{
public:
    FakePhone() { Use(this); }
    ~FakePhone() override
    {
        Use(nullptr);
        for (const auto& known : classes)
            known.second->calls.clear(); // a class that was handed to itself would stay for ever
    }

    // Create and Class give the same object, and what a constructor is given is dropped. Calls on
    // an instance and on its class therefore land in one record.
    Android::ObjectPtr Create(std::string_view className, Android::Arguments) override { return Find(className); }
    Android::ObjectPtr Class(std::string_view className) override { return Find(className); }
    Android::ObjectPtr CurrentActivity() override { return activity; }
    bool HasPermission(const std::string&) override { return isPermitted; }
    void AskForPermission(const std::string&, std::function<void(Android::PermissionAnswer)> reply) override
    {
        // The reply comes before this method returns, so a test can look at the outcome right
        // after its call.
        ++questions;
        reply(answer);
    }

    std::map<std::string, std::shared_ptr<FakeObject>> classes;
    std::shared_ptr<FakeObject> activity = std::make_shared<FakeObject>();
    bool isPermitted = false;
    Android::PermissionAnswer answer = Android::PermissionAnswer::Granted;
    int questions = 0;

private:
    Android::ObjectPtr Find(std::string_view className)
    {
        const auto found = classes.find(std::string(className));
        EXPECT_NE(found, classes.end()) << "the phone has no class " << className;
        return found == classes.end() ? nullptr : found->second;
    }
};
