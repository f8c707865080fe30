/*
 * Turns the parsed data of a sound file into events, each with a sequence of node trees. A reader
 * takes an event's settings, then descends through its nodes, choosing by the form of the data
 * whether a text, a list or a record is read. Clip names are resolved to samples on the way, so a
 * missing clip stops the reading rather than the playing. The queries at the end walk the finished
 * trees.
 */
#include "engine/sound/SoundEvent.h"

#include "engine/sound/DataReader.h"

#include <algorithm>

namespace engine
{
namespace
{

// Bounds the recursion: the event's own node is at depth 0, so depths 0 to 16 pass and 17 fails.
constexpr int DeepestNode = 16;

// A lone number gives a spread with equal ends, 3 becoming {3, 3}, so that callers need not tell a
// fixed value from a drawn one. In a list, both ends have the same bounds.
SoundSpread ReadSpread(const DataReader& text, float least, float most)
{
    if (!text.IsList())
    {
        const float value = text.Number(least, most);
        return {value, value};
    }
    const std::vector<DataReader> ends = text.Items();
    if (ends.size() != 2)
        text.Fail("a number is needed, or a list of the two between which it is drawn");
    const SoundSpread spread{ends[0].Number(least, most), ends[1].Number(least, most)};
    if (spread.from > spread.to)
        text.Fail("the smaller number comes first");
    return spread;
}

class EventReader
{
public:
    explicit EventReader(const SoundClipFinder& findClip) : m_findClip(findClip) {}

    std::shared_ptr<const SoundEvent> ReadEvent(const std::string& name, const DataReader& text,
                                                const std::string& group)
    {
        auto event = std::make_shared<SoundEvent>();
        event->name = name;
        // The file's group is only the default. It has to be set before the settings are read, as
        // they may replace it.
        event->group = group;
        if (name.empty())
            text.Fail("an event needs a name");
        if (text.IsMap())
            ReadSettings(*event, text);
        // An event without a sequence becomes a sequence of one node, so both can be treated alike
        // later.
        if (text.Has("sequence"))
        {
            text.AllowOnly({"sequence", "group", "range", "mostHeard", "fadeIn", "fadeOut"});
            for (const DataReader& entry : text["sequence"].Items())
                event->sequence.push_back(ReadNode(entry, 0));
        }
        else
            event->sequence.push_back(ReadNode(text, 0));
        return event;
    }

private:
    static void ReadSettings(SoundEvent& event, const DataReader& text)
    {
        if (text.Has("group"))
            event.group = text["group"].Text();
        if (text.Has("range"))
            event.range = ReadSpread(text["range"], 0.1f, 10000.0f);
        // The cast drops the fraction, so 3.7 becomes 3. When left out, the count stays 0, which
        // means no limit.
        if (text.Has("mostHeard"))
            event.mostHeard = static_cast<int>(text["mostHeard"].Number(1.0f, 64.0f));
        if (text.Has("fadeIn"))
            event.fadeIn = text["fadeIn"].Number(0.0f, 60.0f);
        if (text.Has("fadeOut"))
            event.fadeOut = text["fadeOut"].Number(0.0f, 60.0f);
    }

    SoundNode ReadNode(const DataReader& text, int depth)
    {
        if (depth > DeepestNode)
            text.Fail("nested too deeply");
        if (text.IsText())
            return ReadClip(text);
        if (text.IsList())
            return ReadChildren(SoundNode::Kind::Random, text, depth);
        return ReadRecord(text, depth);
    }

    SoundNode ReadClip(const DataReader& text) const
    {
        SoundNode node;
        node.clips = m_findClip(text.Text());
        if (node.clips.empty())
            text.Fail("there is no clip \"" + text.Text() + "\"");
        return node;
    }

    SoundNode ReadChildren(SoundNode::Kind kind, const DataReader& list, int depth)
    {
        SoundNode node;
        node.kind = kind;
        for (const DataReader& child : list.Items())
            node.children.push_back(ReadNode(child, depth + 1));
        return node;
    }

    SoundNode ReadRecord(const DataReader& text, int depth)
    {
        text.AllowOnly({"play", "switch", "layers", "volume", "pitch", "delay", "loop", "again", "group", "range",
                        "mostHeard", "fadeIn", "fadeOut"});
        // Each answer counts as 0 or 1, so the sum is 0 when none is there and 2 or 3 when they
        // compete; only 1 passes.
        if (text.Has("play") + text.Has("switch") + text.Has("layers") != 1)
            text.Fail("one of \"play\", \"switch\" and \"layers\" is needed");
        if (depth > 0 && (text.Has("group") || text.Has("range") || text.Has("mostHeard") || text.Has("fadeIn") ||
                          text.Has("fadeOut")))
            text.Fail("group, range, mostHeard and fades belong to the whole event");

        const bool returns = text.Has("again");
        if (returns && m_insideReturning)
            text.Fail("what is drawn again cannot hold more of that kind");
        // Set before the children are read, so that an "again" at any depth below finds it and
        // fails.
        m_insideReturning = m_insideReturning || returns;
        SoundNode node;
        if (text.Has("layers"))
            node = ReadChildren(SoundNode::Kind::Layers, text["layers"], depth);
        else if (text.Has("switch"))
        {
            node.kind = SoundNode::Kind::Switch;
            for (const auto& [name, child] : text["switch"].Entries())
            {
                // Name and child are added in the same step, which keeps switches[i] the name of
                // children[i].
                node.switches.push_back(name);
                node.children.push_back(ReadNode(child, depth + 1));
            }
        }
        else
        {
            node.kind = SoundNode::Kind::Random;
            // Even a single clip becomes a child, so that this record's volume, pitch and delay
            // stay apart from the child's own.
            node.children.push_back(ReadNode(text["play"], depth + 1));
        }
        if (text.Has("volume"))
            node.volume = ReadSpread(text["volume"], -80.0f, 20.0f);
        if (text.Has("pitch"))
            node.pitch = ReadSpread(text["pitch"], 0.1f, 10.0f);
        if (text.Has("delay"))
            node.delay = ReadSpread(text["delay"], 0.0f, 600.0f);
        if (text.Has("loop"))
            node.loop = text["loop"].Flag();
        // Only the record that set the flag clears it, once its children are done. Siblings read
        // later may then have an "again" of their own.
        if (returns)
        {
            node.again = ReadSpread(text["again"], 0.1f, 3600.0f);
            m_insideReturning = false;
        }
        return node;
    }

    const SoundClipFinder& m_findClip;
    bool m_insideReturning = false;
};

} // namespace

bool SoundNode::HasClips() const
{
    return !clips.empty() || std::ranges::any_of(children, &SoundNode::HasClips);
}

bool SoundNode::Loops() const
{
    // Being drawn again counts as looping, as that too goes on until the event is stopped.
    return loop || again || std::ranges::any_of(children, &SoundNode::Loops);
}

bool SoundEvent::HasClips() const
{
    return std::ranges::any_of(sequence, &SoundNode::HasClips);
}

bool SoundEvent::Loops() const
{
    return std::ranges::any_of(sequence, &SoundNode::Loops);
}

std::vector<std::shared_ptr<const SoundEvent>> ReadSoundEvents(const DataNode& content, const SoundClipFinder& findClip)
{
    const DataReader root(content);
    root.AllowOnly({"group", "clips", "loops", "events"});
    const std::string group = root.Has("group") ? root["group"].Text() : std::string();
    EventReader reader(findClip);
    std::vector<std::shared_ptr<const SoundEvent>> events;
    for (const auto& [name, event] : root["events"].Entries())
        events.push_back(reader.ReadEvent(name, event, group));
    return events;
}

} // namespace engine
