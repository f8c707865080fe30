#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class DataNode;
class DataReader;

/// Decibels at and below which nothing is heard, and the steps between them and a factor.
inline constexpr float SilenceDecibels = -80.0f;
float GainFromDecibels(float decibels);

/// The tree of groups that sounds belong to. Three things set a group's loudness: its own volume, named values that the
/// game moves (options, slow motion), and snapshots: whole mixes that the game moves to over some seconds. Snapshots
/// come in families, of which each blends by itself.
class SoundMixer
{
public:
    /// A mixer with one group and nothing to move.
    SoundMixer();

    /// A mistake in it is a base::FormatError that tells its place. Groups are named by their path, each after
    /// its parent; the first is the root.
    ///
    ///     { "groups":    { "Audio": {}, "Audio/Music": { "volume": -3 }, "Audio/SoundFX": {} },
    ///       "values":    { "musicVol": { "volume": "Audio/Music" }, "Pitch": { "pitch": "Audio" } },
    ///       "snapshots": { "Effects": { "Normal": {}, "Paused": { "Audio/SoundFX": -24 } },
    ///                      "Spatial": { "Open": {}, "Tunnel": { "echo": -6 } } } }
    ///
    /// A group that is "dry" has no echo, nor have those below it.
    explicit SoundMixer(const DataNode& content);

    /// Volumes are decibels, pitches a factor. An unknown name changes nothing and gives false, or none.
    bool SetValue(std::string_view name, float value);
    std::optional<float> Value(std::string_view name) const;
    void TakeValues(const SoundMixer& other);

    /// Blends a family from what it is now to the snapshot. The last call wins.
    bool MoveTo(std::string_view family, std::string_view snapshot, float seconds);
    void Advance(float seconds);

    std::optional<int> FindGroup(std::string_view path) const;
    /// A factor that takes the place of the group's volume and of its parents'; none brings them back. Named values and
    /// snapshots still count, so that what is muted stays muted.
    void SetOwnVolume(int group, std::optional<float> volume);

    float Gain(int group) const;
    bool IsDry(int group) const;
    /// How much of the rest comes back from the walls, as a factor.
    float Echo() const;
    float Pitch(int group) const;

private:
    struct Group
    {
        std::string path;
        int parent = -1;
        float volume = 1.0f; // factor
        std::optional<float> ownVolume;
        bool isDry = false;
    };
    struct NamedValue
    {
        std::string name;
        int group = 0;
        bool isPitch = false;
        float value = 0.0f;
    };
    struct Snapshot
    {
        std::string name;
        std::vector<float> decibels; // one for each group, then the echo's
    };
    struct Family
    {
        std::string name;
        std::vector<Snapshot> snapshots;
        std::vector<float> from, to, now; // decibels, likewise
        float elapsed = 0.0f;
        float duration = 0.0f;
    };

    void ReadGroups(const DataReader& groups);
    void ReadValues(const DataReader& values);
    void ReadSnapshots(const DataReader& families);
    /// One that the content names has to be there.
    int GroupNamed(const std::string& path, const DataReader& place) const;

    std::vector<Group> m_groups;
    std::vector<NamedValue> m_values;
    std::vector<Family> m_families;
};

} // namespace engine
