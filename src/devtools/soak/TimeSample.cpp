/*
 * Holds one measurement, carries it through JSON text and back, and shows it as coloured table
 * cells. The static rating functions compare a value with the limits in the class, and the
 * GetStringFor functions pass that rating to Coloured, which picks the format. Memory is judged by
 * what is left below SoakManager::CalcMemoryCeiling, so the same figure can rate differently on
 * another device.
 */
#include "devtools/soak/TimeSample.h"

#include "base/Format.h"
#include "base/Parse.h"
#include "core/json/JSON.h"

using Brenzo::Core::JsonMap;

namespace
{

// Reads only values that are JSON strings, the form in which ToJson writes its numbers. With a
// missing key or another type of value, the field keeps what it had.
template <typename T>
void ReadField(const JsonMap& record, std::string_view key, T& field)
{
    const Brenzo::Core::JsonValue* value = record.Find(key);
    if (const std::string* text = value ? value->As<std::string>() : nullptr)
        base::TryParse(*text, field);
}

std::string Coloured(SampleRating rating, const base::FormatArgument& value)
{
    switch (rating)
    {
    case SampleRating::Good:
        return base::Format(SoakManager::GreenFormat, value);
    case SampleRating::Ok:
        return base::Format(SoakManager::OrangeFormat, value);
    default:
        return base::Format(SoakManager::RedFormat, value);
    }
}

} // namespace

TimeSample::TimeSample(double distance, int64_t mb, double mbs, float avgFps, SoakManager::SoakState state,
                       int targetFps)
    : m_distance(distance), m_mb(mb), m_mbs(mbs), m_avgFps(avgFps), m_state(state), m_targetFps(targetFps)
{}

TimeSample::TimeSample(std::string_view json)
{
    const Brenzo::Core::JsonValue parsed = Brenzo::Core::Json::Deserialize(json);
    const auto* record = parsed.As<JsonMap>();
    // Text that is no JSON object leaves all fields at their defaults.
    if (!record)
        return;
    // The state is stored as its number, so it is read as an integer first; without one it stays
    // 0, which is PreBoot.
    int32_t state = 0;
    ReadField(*record, "m_distance", m_distance);
    ReadField(*record, "m_mb", m_mb);
    ReadField(*record, "m_mbs", m_mbs);
    ReadField(*record, "m_avgFps", m_avgFps);
    ReadField(*record, "m_state", state);
    ReadField(*record, "m_targetFps", m_targetFps);
    m_state = static_cast<SoakManager::SoakState>(state);
}

std::string TimeSample::ToJson() const
{
    // Doubled braces stand for single ones in the output. The keys must match those that the
    // parsing constructor reads.
    return base::Format(R"({{ "m_distance" : "{0}", "m_mb" : "{1}", "m_mbs" : "{2}", "m_avgFps" : "{3}", )"
                        R"("m_state" : "{4}", "m_targetFps" : "{5}"}})",
                        m_distance, m_mb, m_mbs, m_avgFps, static_cast<int32_t>(m_state), m_targetFps);
}

std::string TimeSample::ToHtml() const
{
    return base::Format("<td style = \"padding: 4px 4px\">{0}</td>\n"
                        "<td style = \"padding: 4px 4px\">{1}mb</td>\n"
                        "<td style = \"padding: 4px 4px\">{2}mb/s</td>\n"
                        "<td style = \"padding: 4px 4px\">{3:0.00} feet</td>\n",
                        GetStringForFps(m_avgFps, m_targetFps), GetStringForMemoryUsage(static_cast<float>(m_mb)),
                        GetStringForMemoryAllocation(m_mbs), m_distance);
}

// With a target of 30, 25.5 and more is good, from 21 on it is ok, and 20 is bad.
SampleRating TimeSample::GetFpsRating(float fps, int targetFps)
{
    const auto target = static_cast<float>(targetFps);
    if (fps >= FpsProportionHigh * target)
        return SampleRating::Good;
    return fps >= FpsProportionMedium * target ? SampleRating::Ok : SampleRating::Bad;
}

// Under a ceiling of 1024, 823 megabytes leave 201 and are good, 824 leave 200 and are ok, 924
// leave 100 and are bad. Use above the ceiling makes the remainder negative, which is bad too.
SampleRating TimeSample::GetMemoryRating(float mb)
{
    const int64_t remaining = SoakManager::CalcMemoryCeiling() - static_cast<int64_t>(mb);
    if (remaining <= MemoryUsageBad)
        return SampleRating::Bad;
    return remaining <= MemoryUsageOk ? SampleRating::Ok : SampleRating::Good;
}

SampleRating TimeSample::GetMemoryAllocationRating(double mbs)
{
    // The limits differ at their edges: exactly 20 is already bad, while exactly 10 is still good.
    if (mbs >= MemoryAllocBad)
        return SampleRating::Bad;
    return mbs > MemoryAllocOk ? SampleRating::Ok : SampleRating::Good;
}

std::string TimeSample::GetStringForFps(float fps, int targetFps)
{
    return Coloured(GetFpsRating(fps, targetFps), static_cast<double>(fps));
}

std::string TimeSample::GetStringForMemoryUsage(float mb)
{
    return Coloured(GetMemoryRating(mb), mb);
}

std::string TimeSample::GetStringForMemoryAllocation(double mbs)
{
    return Coloured(GetMemoryAllocationRating(mbs), mbs);
}
