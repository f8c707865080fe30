/*
 * Turns clip data into content and back. ToContent writes tracks, curves and events, and
 * ReadContent rebuilds them, checking value names with AnimatedValue::FaultIn and the times of
 * keys on the way. Faults go to the read context and cost only the track concerned, so the rest of
 * the clip is still read.
 */
#include "engine/animation/AnimationClip.h"

#include "base/Sort.h"
#include "engine/animation/AnimatedValue.h"
#include "engine/types/ReadContext.h"
#include "engine/types/ValueTypes.h"

#include <algorithm>
#include <array>
#include <bit>

namespace engine
{

namespace
{

// The value seen as plain floats. The bit casts below need a type that consists of floats alone,
// without padding.
template <typename T>
using Numbers = std::array<float, sizeof(T) / sizeof(float)>;

/// Keys lie one behind the other: time, then the value's numbers.
template <typename T>
void WriteKeys(DataNode& data, std::string_view name, const std::vector<ClipData::Key<T>>& keys)
{
    // An empty track is left out altogether; ReadKeys takes a missing entry as no keys.
    if (keys.empty())
        return;
    DataNode::List numbers;
    for (const ClipData::Key<T>& key : keys)
    {
        // A key at 0.5 with the value (1, 2, 3) becomes 0.5, 1, 2, 3.
        numbers.emplace_back(key.time);
        for (const float number : std::bit_cast<Numbers<T>>(key.value))
            numbers.emplace_back(number);
    }
    data.Set(name, DataNode(std::move(numbers)));
}

template <typename T>
std::vector<ClipData::Key<T>> ReadKeys(const DataNode& data, ReadContext& context)
{
    constexpr size_t size = 1 + std::tuple_size_v<Numbers<T>>;
    std::vector<float> numbers;
    if (!data.IsNone())
        ValueTypeOf<std::vector<float>>().Read(&numbers, data, context);
    // Rounds down: with four numbers to a key, nine numbers make two keys. The test for a
    // remainder below then rejects the list.
    std::vector<ClipData::Key<T>> keys(numbers.size() / size);
    for (size_t i = 0; i < keys.size(); ++i)
    {
        Numbers<T> value;
        std::copy_n(&numbers[i * size + 1], value.size(), value.begin());
        keys[i] = {numbers[i * size], std::bit_cast<T>(value)};
    }
    // Written as a negation so that equal times are caught, and times that are not numbers as
    // well. Each key must be truly later than the one before.
    const auto notLater = [](const ClipData::Key<T>& a, const ClipData::Key<T>& b) { return !(a.time < b.time); };
    if (numbers.size() % size != 0 || std::adjacent_find(keys.begin(), keys.end(), notLater) != keys.end())
    {
        context.Fault(data, "these are no keys in order of time");
        // No part of a faulty list is kept, so callers get either ordered keys or none.
        keys.clear();
    }
    return keys;
}

// A missing entry gives the type's zero value without a fault: length 0, loops false.
template <typename T>
T Read(const DataNode& data, ReadContext& context)
{
    T value{};
    if (!data.IsNone())
        ValueTypeOf<T>().Read(&value, data, context);
    return value;
}

std::variant<std::monostate, bool, int, float, std::string> ReadArgument(const DataNode& data)
{
    if (data.IsText())
        return data.Text();
    // Asked before the general number, so that 3 stays an int and 2.5 becomes a float.
    if (data.IsInteger())
        return static_cast<int>(*data.AsInteger());
    if (data.IsNumber())
        return static_cast<float>(*data.AsNumber());
    if (const std::optional<bool> flag = data.AsBool())
        return *flag;
    return {};
}

// An event without an argument gets an empty node.
DataNode WriteArgument(const ClipData::Event& event)
{
    return std::visit(
        [](const auto& argument) {
            if constexpr (std::is_same_v<std::decay_t<decltype(argument)>, std::monostate>)
                return DataNode();
            else
                return DataNode(argument);
        },
        event.argument);
}

} // namespace

AnimationClip::AnimationClip(ClipData data) : m_data(std::move(data))
{
    SetName(m_data.name);
}

// The name is not written; ReadContent takes it from the asset itself.
DataNode AnimationClip::ToContent(const ClipData& clip)
{
    DataNode data;
    data.Set("length", clip.length);
    data.Set("loops", clip.loops);
    for (const ClipData::NodeTrack& track : clip.nodes)
    {
        DataNode node;
        node.Set("node", track.node);
        WriteKeys(node, "moves", track.moves);
        WriteKeys(node, "turns", track.turns);
        WriteKeys(node, "sizes", track.sizes);
        data.At("nodes").Append(std::move(node));
    }
    for (const ClipData::ValueTrack& track : clip.values)
    {
        DataNode value;
        value.Set("node", track.node);
        value.Set("value", track.value);
        value.Set("curve", ValueTypeOf<Curve>().Write(&track.curve));
        data.At("values").Append(std::move(value));
    }
    for (const ClipData::Event& event : clip.events)
    {
        DataNode call;
        call.Set("at", event.time);
        call.Set("call", event.method);
        call.Set("with", WriteArgument(event));
        data.At("events").Append(std::move(call));
    }
    return data;
}

// Starts from empty data, so reading again leaves nothing of the earlier content. The order of
// calls matters little except for the events, which are sorted once they are all there.
void AnimationClip::ReadContent(const DataNode& data, ReadContext& context)
{
    m_data = {};
    m_data.name = Name();
    // A negative length becomes 0.
    m_data.length = std::max(Read<float>(data["length"], context), 0.0f);
    m_data.loops = Read<bool>(data["loops"], context);
    for (const DataNode& node : data["nodes"].Items())
        m_data.nodes.push_back({node["node"].Text(), ReadKeys<Vector3>(node["moves"], context),
                                ReadKeys<Quaternion>(node["turns"], context),
                                ReadKeys<Vector3>(node["sizes"], context)});
    for (const DataNode& value : data["values"].Items())
    {
        const std::string& name = value["value"].Text();
        // Checked while reading, so a misspelt field is reported with its place in the content.
        // Its track is dropped and the next one is read.
        if (const std::string fault = AnimatedValue::FaultIn(name); !fault.empty())
            context.Fault(value, "'" + name + "': " + fault);
        else
            m_data.values.push_back({value["node"].Text(), name, Read<Curve>(value["curve"], context)});
    }
    for (const DataNode& event : data["events"].Items())
        m_data.events.push_back({Read<float>(event["at"], context), event["call"].Text(), ReadArgument(event["with"])});
    // Stable, so events at the same time keep the order in which the content lists them.
    base::StableSort(m_data.events, [](const Event& a, const Event& b) { return a.time < b.time; });
}

} // namespace engine
