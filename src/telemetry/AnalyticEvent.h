#pragma once

#include "base/OrderedMap.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

/// Something that happened, by name, and what is known about it, in the order in which it was added.
///
///     Analytics::Event("Progress").AddString("ProgressionType", "Skin").AddInt("ProgressAchieved", 1).Send();
class AnalyticEvent
{
public:
    using Value = std::variant<std::string, int32_t, int64_t, float, double, bool>;
    using Values = base::OrderedMap<std::string, Value>;

    explicit AnalyticEvent(std::string_view name) : Name(name) {}

    // A name that is there already gets the new value. An empty text says nothing, and is left out.

    AnalyticEvent& AddString(std::string_view name, std::string_view value) { return Add(name, std::string(value)); }
    AnalyticEvent& AddInt(std::string_view name, int32_t value) { return Add(name, value); }
    AnalyticEvent& AddFloat(std::string_view name, float value) { return Add(name, value); }
    AnalyticEvent& AddDouble(std::string_view name, double value) { return Add(name, value); }
    AnalyticEvent& Add(std::string_view name, Value value);

    void Send() const;
    /// 0.5 is "0.5", true is "True".
    static std::string ToText(const Value& value);

    std::string Name;
    Values Attributes;
};
