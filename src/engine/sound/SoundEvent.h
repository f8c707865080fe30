#pragma once

#include "engine/sound/SoundSamples.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine
{

class DataNode;

/// A value that is drawn anew, between both ends, each time an event sounds.
struct SoundSpread
{
    float from = 0.0f;
    float to = 0.0f;
};

/// What sounds when an event is played: a clip, one of several, one by the event's switch, or several at once. Volume,
/// pitch and delay add up from the event's root down to the clip.
struct SoundNode
{
    enum class Kind
    {
        Clip,   // one of the clip's variations
        Random, // one of the children
        Switch, // the child that bears the name of the event's switch, else the first
        Layers  // all children at once
    };

    Kind kind = Kind::Clip;
    std::vector<std::shared_ptr<const SoundSamples>> clips; // variations of one clip
    std::vector<SoundNode> children;
    std::vector<std::string> switches;   // one name for each child
    SoundSpread volume;                  // decibels
    SoundSpread pitch{1.0f, 1.0f};       // factor
    SoundSpread delay;                   // seconds
    std::optional<SoundSpread> again;    // seconds until it is drawn anew, over and over until the event is stopped
    bool loop = false;                   // and so do all clips below
    mutable size_t lastDrawn = SIZE_MAX; // of the clips or children: none sounds twice in a row

    bool HasClips() const;
    bool Loops() const;
};

/// A named event of the game and what it sounds like.
struct SoundEvent
{
    std::string name;
    std::string group;                // of the mixer
    std::vector<SoundNode> sequence;  // one after another; a looping entry lasts until the sequence is advanced
    std::optional<SoundSpread> range; // metres: full volume up to `from`, silent at `to`; none: the same everywhere
    int mostHeard = 0;                // of its voices at once, the loudest; 0: no limit of its own
    float fadeIn = 0.0f;              // seconds
    float fadeOut = 0.05f;            // seconds, when it is stopped

    bool HasClips() const;
    bool Loops() const;
};

/// The variations of the clip with this name; empty when it is missing.
using SoundClipFinder = std::function<std::vector<std::shared_ptr<const SoundSamples>>(const std::string& clip)>;

/// Reads the events of a sound file. A mistake is a base::FormatError that tells its place.
///
///     { "group": "Audio/SoundFX/Weapons",
///       "events": {
///         "SFX/Weapon/Shot":   { "play": "shot", "volume": [-2, 0], "pitch": [0.96, 1.04], "range": [6, 120] },
///         "SFX/Weapon/Handle": { "switch": { "switch0": "reload", "switch1": ["click", "clack"] } },
///         "SFX/Jeep/Run":      { "sequence": ["start", { "play": "engine", "loop": true }, "shutdown"] } } }
///
/// A node is the name of a clip, a list of nodes of which one is drawn, or a record with one of "play", "switch" or
/// "layers" and with "volume", "pitch", "delay", "loop" and "again". An event is a node, or a "sequence" of nodes, with
/// "group", "range", "mostHeard", "fadeIn" and "fadeOut".
std::vector<std::shared_ptr<const SoundEvent>> ReadSoundEvents(const DataNode& content,
                                                               const SoundClipFinder& findClip);

} // namespace engine
