/*
 * Works out how loud, how fast and how echoing a group of sounds is. Groups lie in one list, each
 * with the index of its parent, which is smaller than its own; questions about a group walk from
 * it up to the root and combine what they meet. Named values change at once, while snapshots blend
 * through Advance. Group indexes are used without a check, so they should come from FindGroup.
 */
#include "engine/sound/SoundMixer.h"

#include "engine/sound/DataReader.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{

// A blend towards silence that ran through decibels nobody hears would seem to end half-way.
constexpr float BlendFloorDecibels = -60.0f;

template <typename List>
auto FindNamed(List& list, std::string_view name)
{
    const auto found = std::ranges::find_if(list, [name](const auto& entry) { return entry.name == name; });
    return found == list.end() ? nullptr : &*found;
}

} // namespace

// Gives a factor on the amplitude: -20 becomes 0.1. At -80 the formula alone would still give
// 0.0001, so silence is cut to a true 0.
float GainFromDecibels(float decibels)
{
    return decibels <= SilenceDecibels ? 0.0f : std::pow(10.0f, decibels / 20.0f);
}

SoundMixer::SoundMixer()
{
    m_groups.emplace_back();
}

SoundMixer::SoundMixer(const DataNode& content)
{
    const DataReader root(content);
    root.AllowOnly({"groups", "values", "snapshots"});
    ReadGroups(root["groups"]);
    if (root.Has("values"))
        ReadValues(root["values"]);
    if (root.Has("snapshots"))
        ReadSnapshots(root["snapshots"]);
}

void SoundMixer::ReadGroups(const DataReader& groups)
{
    for (const auto& [path, group] : groups.Entries())
    {
        group.AllowOnly({"volume", "dry"});
        const size_t lastStep = path.rfind('/');
        // For "Audio/Music" the parent sought is "Audio". The search sees only groups already
        // read, which forces parents to come first and lets the walks upward end.
        const auto parent = lastStep == path.npos ? std::nullopt : FindGroup(path.substr(0, lastStep));
        if (!parent && !m_groups.empty())
            group.Fail("a group stands after its parent, and only the first has none");
        const float volume = group.Has("volume") ? group["volume"].Number(SilenceDecibels, 20.0f) : 0.0f;
        const bool isDry = group.Has("dry") && group["dry"].Flag();
        m_groups.push_back({path, parent.value_or(-1), GainFromDecibels(volume), std::nullopt, isDry});
    }
    if (m_groups.empty())
        groups.Fail("at least one group is needed");
}

int SoundMixer::GroupNamed(const std::string& path, const DataReader& place) const
{
    const auto group = FindGroup(path);
    if (!group)
        place.Fail("there is no group \"" + path + "\"");
    return *group;
}

void SoundMixer::ReadValues(const DataReader& values)
{
    for (const auto& [name, value] : values.Entries())
    {
        value.AllowOnly({"volume", "pitch"});
        const bool isPitch = value.Has("pitch");
        const DataReader group = value[isPitch ? "pitch" : "volume"];
        // A value starts where it changes nothing: factor 1 for pitch, 0 decibels for volume.
        m_values.push_back({name, GroupNamed(group.Text(), group), isPitch, isPitch ? 1.0f : 0.0f});
    }
}

void SoundMixer::ReadSnapshots(const DataReader& families)
{
    // One entry for each group at 0 decibels, then the echo at silence: with three groups, {0, 0,
    // 0, -80}.
    std::vector<float> unchanged(m_groups.size(), 0.0f);
    unchanged.push_back(SilenceDecibels);
    for (const auto& [familyName, family] : families.Entries())
    {
        m_families.push_back({familyName, {}, unchanged, unchanged, unchanged});
        for (const auto& [snapshotName, snapshot] : family.Entries())
        {
            // A group that the snapshot leaves out stays at 0 decibels here, so moving to the
            // snapshot undoes what an earlier one did to it.
            std::vector<float> decibels = unchanged;
            for (const auto& [path, volume] : snapshot.Entries())
                decibels[path == "echo" ? m_groups.size() : static_cast<size_t>(GroupNamed(path, volume))] =
                    volume.Number(SilenceDecibels, 20.0f);
            m_families.back().snapshots.push_back({snapshotName, std::move(decibels)});
        }
    }
}

bool SoundMixer::SetValue(std::string_view name, float value)
{
    NamedValue* const found = FindNamed(m_values, name);
    // NaN is refused, as it would spread through the products that Gain and Pitch build.
    if (!found || std::isnan(value))
        return false;
    found->value = value;
    return true;
}

std::optional<float> SoundMixer::Value(std::string_view name) const
{
    const NamedValue* const found = FindNamed(m_values, name);
    return found ? std::optional(found->value) : std::nullopt;
}

void SoundMixer::TakeValues(const SoundMixer& other)
{
    for (const NamedValue& value : other.m_values)
        SetValue(value.name, value.value);
}

bool SoundMixer::MoveTo(std::string_view familyName, std::string_view snapshotName, float seconds)
{
    Family* const family = FindNamed(m_families, familyName);
    const Snapshot* const snapshot = family ? FindNamed(family->snapshots, snapshotName) : nullptr;
    if (!snapshot)
        return false;
    // Starting at the present levels keeps a blend that is cut short from leaping back to its old
    // start.
    family->from = family->now;
    family->to = snapshot->decibels;
    family->elapsed = 0.0f;
    family->duration = seconds;
    // Zero seconds have to take effect here, since Advance passes over a family whose elapsed time
    // has reached its duration.
    if (!(seconds > 0.0f))
        family->now = family->to;
    return true;
}

void SoundMixer::Advance(float seconds)
{
    for (Family& family : m_families)
    {
        if (family.elapsed >= family.duration)
            continue;
        family.elapsed += seconds;
        if (family.elapsed >= family.duration)
        {
            // The end is copied rather than blended, so a target of -80 is reached in full and not
            // held at the floor of -60.
            family.now = family.to;
            continue;
        }
        // Half-way from 0 to -80 decibels, the floor makes the level -30 instead of -40.
        const float part = family.elapsed / family.duration;
        for (size_t i = 0; i < family.now.size(); ++i)
            family.now[i] = std::lerp(std::max(family.from[i], BlendFloorDecibels),
                                      std::max(family.to[i], BlendFloorDecibels), part);
    }
}

std::optional<int> SoundMixer::FindGroup(std::string_view path) const
{
    const auto found = std::ranges::find(m_groups, path, &Group::path);
    return found == m_groups.end() ? std::nullopt : std::optional(static_cast<int>(found - m_groups.begin()));
}

void SoundMixer::SetOwnVolume(int group, std::optional<float> volume)
{
    m_groups[static_cast<size_t>(group)].ownVolume = volume;
}

float SoundMixer::Gain(int group) const
{
    float gain = 1.0f;
    float decibels = 0.0f;
    bool ownVolumeSeen = false;
    for (int i = group; i >= 0; i = m_groups[static_cast<size_t>(i)].parent)
    {
        const Group& step = m_groups[static_cast<size_t>(i)];
        // The nearest own volume on the way up counts, and volumes above it are left out. With a
        // volume of 0.5 here, an own volume of 0.8 on the parent and a volume of 0.5 on the root,
        // the result is 0.4.
        if (!ownVolumeSeen)
            gain *= step.ownVolume.value_or(step.volume);
        ownVolumeSeen = ownVolumeSeen || step.ownVolume;
        for (const NamedValue& value : m_values)
            if (value.group == i && !value.isPitch)
                gain *= GainFromDecibels(value.value);
        for (const Family& family : m_families)
        {
            const float change = family.now[static_cast<size_t>(i)];
            // One family at silence mutes the group and those below it, whatever the others add.
            // Otherwise decibels add up, so -24 and -6 make -30.
            if (change <= SilenceDecibels)
                return 0.0f;
            decibels += change;
        }
    }
    return gain * std::pow(10.0f, decibels / 20.0f);
}

bool SoundMixer::IsDry(int group) const
{
    for (int i = group; i >= 0; i = m_groups[static_cast<size_t>(i)].parent)
        if (m_groups[static_cast<size_t>(i)].isDry)
            return true;
    return false;
}

float SoundMixer::Echo() const
{
    // The strongest echo among the families wins; they do not add up.
    float echo = 0.0f;
    for (const Family& family : m_families)
        echo = std::max(echo, GainFromDecibels(family.now.back()));
    return echo;
}

float SoundMixer::Pitch(int group) const
{
    // Factors multiply on the way to the root: 1.2 on the group and 0.5 on the root give 0.6.
    float pitch = 1.0f;
    for (int i = group; i >= 0; i = m_groups[static_cast<size_t>(i)].parent)
        for (const NamedValue& value : m_values)
            if (value.group == i && value.isPitch)
                pitch *= value.value;
    return pitch;
}

} // namespace engine
