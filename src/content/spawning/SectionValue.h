#pragma once

#include "engine/maths/Curve.h"
#include "engine/types/TypeBuilder.h"

#include <string>

/// A number that changes on the way through a section of the run.
struct SectionValue
{
    SectionValue(float start = 0.0f, float end = -1.0f) : start(start), end(end) {}

    /// `progress` from 0 to 1. The start alone counts where one of the two is negative, or the section has no end.
    float At(float progress) const;

    float start;
    float end;
    engine::Curve curve; // share of the way over the progress; none: straight
};

/// A number drawn between two that change; the lower one alone where the upper is negative.
struct SectionRange
{
    SectionRange(float min = 0.0f, float max = -1.0f) : min(min), max(max) {}

    float Draw(float progress) const;

    SectionValue min;
    SectionValue max;
};

// Content writes the parts as fields of the record that holds them: "m_delayStart", "m_delayEnd", "m_delayCurve", and
// "m_delayMinStart", … for ranges.

template <typename T>
void DescribeSectionValue(engine::TypeBuilder<T>& type, const std::string& name, SectionValue T::* value)
{
    type.Field(name + "Start", value, &SectionValue::start)
        .Field(name + "End", value, &SectionValue::end)
        .Field(name + "Curve", value, &SectionValue::curve);
}

template <typename T>
void DescribeSectionRange(engine::TypeBuilder<T>& type, const std::string& name, SectionRange T::* range)
{
    for (const auto& [end, value] : {std::pair("Min", &SectionRange::min), std::pair("Max", &SectionRange::max)})
        type.Field(name + end + "Start", range, value, &SectionValue::start)
            .Field(name + end + "End", range, value, &SectionValue::end)
            .Field(name + end + "Curve", range, value, &SectionValue::curve);
}
