#include "pack/clips/ClipBuilder.h"

#include "engine/maths/Numbers.h"
#include "pack/clips/KeyedMotion.h"
#include "pack/meshes/FileReader.h"
#include "pack/meshes/PartReader.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <functional>
#include <limits>
#include <list>
#include <map>
#include <optional>
#include <sstream>
#include <utility>

namespace pack
{

using engine::ClipData;
using engine::Matrix4;
using engine::Quaternion;
using engine::Vector3;

namespace
{

constexpr float SamplesPerSecond = 30.0f;
constexpr float LongestClip = 60.0f; // seconds
constexpr float MostDetail = 10.0f;

/// A vector over time, as the file gives it: constant, three formulas, or keys.
using Motion = std::function<Vector3(float time)>;

/// The movements of one node, in degrees, metres and shares; missing ones come from the clip this one builds on.
struct NodeMotions
{
    std::optional<Motion> turn;
    std::optional<Motion> move;
    std::optional<Motion> size;
};

std::string OtherSide(std::string name)
{
    if (name.ends_with("_R"))
        name.back() = 'L';
    else if (name.ends_with("_L"))
        name.back() = 'R';
    return name;
}

class ClipReader
{
public:
    explicit ClipReader(const ReadText& read) : m_files(read) {}

    BuiltClip Read(const std::string& path)
    {
        Dice dice(0);
        const Scope none(dice);
        ReadFile(path, path, none, nullptr, {}, 0);
        m_result.clip.name = std::filesystem::path(path).stem().stem().string();
        Sample();
        if (!m_standing.empty())
            StandOnGround();
        m_result.files = m_files.Paths();
        return std::move(m_result);
    }

private:
    void ReadFile(const std::string& path, const std::string& place, const Scope& caller, const Json* with,
                  const std::string& withPlace, int depth)
    {
        constexpr int DeepestBase = 8;
        if (depth > DeepestBase)
            Fail(path, "builds on itself without end");
        const Json& json = m_files.Load(path, place);
        Dice& dice = m_dice.emplace_back(0);
        Scope& scope = m_scopes.emplace_back(dice); // formulas are worked out later
        Entry entry(json, scope, path);
        entry.Find("about");
        const bool isPiece = entry.Flag("piece", false);
        if (depth == 0)
            m_result.isPiece = isPiece;
        // The clip knows better than what it builds on.
        ClipData& clip = m_result.clip;
        const float length = static_cast<float>(entry.Number("length", 0));
        clip.length = clip.length > 0 ? clip.length : length;
        if (entry.Find("loop") && !m_loops)
            m_loops = entry.Flag("loop", false);
        clip.loops = m_loops.value_or(false);
        ReadValues(entry.Find("values"), entry.Place("values"), scope, caller, with, withPlace);
        ReadFormulas(entry.Find("formulas"), entry.Place("formulas"), scope);

        for (const std::string& base : ReadNames(entry, "from"))
            ReadFile(RelativePath(path, base + ".clip.json"), entry.Place("from"), scope, entry.Find("with"),
                     entry.Place("with"), depth + 1);
        if (clip.length <= 0 || clip.length > LongestClip)
            Fail(entry.Place("length"), "a clip lasts up to 60 seconds");
        if (entry.Has("model"))
            m_model = RelativePath(path, entry.Text("model") + ".mesh.json");
        m_standing = entry.Text("stands", m_standing);
        m_flight = static_cast<float>(entry.Number("flight", m_flight));
        m_detail = static_cast<float>(entry.Number("detail", m_detail));
        if (m_detail < 1 || m_detail > MostDetail)
            Fail(entry.Place("detail"), "lies between 1 and 10");
        if (!m_standing.empty() && m_model.empty())
            Fail(entry.Place("stands"), "needs a \"model\" that stands");

        if (const Json* nodes = entry.Find("nodes"))
            ReadNodes(*nodes, entry.Place("nodes"), scope);
        if (const Json* poses = entry.Find("poses"))
            ReadPoses(*poses, path, entry.Place("poses"), scope);
        if (entry.Flag("otherWayRound", false))
            SwapSides();
        if (const Json* sets = entry.Find("sets"))
            ReadList(*sets, scope, entry.Place("sets"), [this](Entry& set) { ReadSet(set); });
        if (const Json* events = entry.Find("events"))
            ReadList(*events, scope, entry.Place("events"), [this](Entry& event) { ReadEvent(event); });
        entry.CheckNothingLeft();
    }

    /// One name or a list of them.
    static std::vector<std::string> ReadNames(Entry& entry, const char* key)
    {
        const Json* names = entry.Find(key);
        if (!names)
            return {};
        if (!names->is_array())
            return {entry.Text(key)};
        std::vector<std::string> result;
        for (const Json& name : *names)
        {
            if (!name.is_string())
                Fail(entry.Place(key), "names belong here");
            result.push_back(name.get<std::string>());
        }
        return result;
    }

    static void ReadList(const Json& list, const Scope& scope, const std::string& place,
                         const std::function<void(Entry&)>& readOne)
    {
        if (!list.is_array())
            Fail(place, "a list […] belongs here");
        for (size_t i = 0; i < list.size(); ++i)
        {
            Entry entry(list[i], scope, place + "[" + std::to_string(i) + "]");
            readOne(entry);
            entry.CheckNothingLeft();
        }
    }

    void ReadNodes(const Json& nodes, const std::string& place, const Scope& scope)
    {
        if (!nodes.is_object())
            Fail(place, "an object {…} belongs here");
        for (const auto& [names, motions] : nodes.items())
        {
            Entry entry(motions, scope, place + "." + names);
            entry.Find("about");
            const bool mirrored = entry.Has("mirrored");
            const float delay = static_cast<float>(entry.Number("mirrored", 0));
            std::stringstream list(names); // "gun, arms" move alike
            for (std::string name; std::getline(list >> std::ws, name, ',');)
            {
                ReadMotions(entry, name, 1, 0);
                if (mirrored)
                    ReadMotions(entry, OtherSide(name), -1, delay);
            }
            entry.CheckNothingLeft();
        }
    }

    /// Whole poses with their times; a node passes through those that name it.
    void ReadPoses(const Json& poses, const std::string& path, const std::string& place, const Scope& scope)
    {
        using Keys = std::vector<ClipData::Key<Vector3>>;
        std::map<std::string, Keys> turns;
        std::map<std::string, Keys> moves;
        const auto collect = [&](Entry& pose, const char* kind, float time, std::map<std::string, Keys>& keys) {
            const Json* nodes = pose.Find(kind);
            if (!nodes)
                return;
            if (!nodes->is_object())
                Fail(pose.Place(kind), "an object {…} belongs here");
            for (const auto& [name, value] : nodes->items())
            {
                Keys& line = keys[name];
                if (!line.empty() && line.back().time >= time)
                    Fail(pose.Place("at"), "poses belong in order of time");
                line.push_back({time, ReadVector(value, scope, pose.Place(kind) + "." + name)});
            }
        };
        ReadList(poses, scope, place, [&](Entry& pose) {
            pose.Find("about");
            const float time = static_cast<float>(pose.Number("at", 0));
            collect(pose, "turn", time, turns);
            collect(pose, "move", time, moves);
            if (!pose.Has("like"))
                return;
            for (const auto& [name, turn] : TurnsOfPose(RelativePath(path, pose.Text("like") + ".clip.json"), pose))
                if (Keys& line = turns[name]; line.empty() || line.back().time < time)
                    line.push_back({time, turn});
        });
        const ClipData& clip = m_result.clip;
        for (auto& [name, keys] : turns)
            MotionsOf(name).turn = KeyedMotion(std::move(keys), clip.length, clip.loops);
        for (auto& [name, keys] : moves)
            MotionsOf(name).move = KeyedMotion(std::move(keys), clip.length, clip.loops);
    }

    /// Of the first pose in another file.
    std::map<std::string, Vector3> TurnsOfPose(const std::string& path, const Entry& asking)
    {
        const Json& file = m_files.Load(path, asking.Place("like"));
        const Json::json_pointer place("/poses/0/turn");
        if (!file.contains(place) || !file.at(place).is_object())
            Fail(asking.Place("like"), path + " has no pose");
        std::map<std::string, Vector3> turns;
        for (const auto& [name, turn] : file.at(place).items())
            turns[name] = ReadVector(turn, asking.Names(), path + ".poses[0].turn." + name);
        return turns;
    }

    /// All that was read so far, as a mirror shows it.
    void SwapSides()
    {
        const auto mirror = [](std::optional<Motion>& motion, const Vector3& sides) {
            if (motion)
                motion = [original = *motion, sides](float time) { return original(time) * sides; };
        };
        std::map<std::string, NodeMotions> swapped;
        for (std::string& name : m_order)
        {
            NodeMotions motions = m_motions[name];
            mirror(motions.turn, {1, -1, -1});
            mirror(motions.move, {-1, 1, 1});
            name = OtherSide(name);
            swapped[name] = std::move(motions);
        }
        m_motions = std::move(swapped);
    }

    NodeMotions& MotionsOf(const std::string& name)
    {
        if (!m_motions.contains(name))
            m_order.push_back(name);
        return m_motions[name];
    }

    void ReadMotions(Entry& entry, const std::string& name, float side, float delay)
    {
        NodeMotions& motions = MotionsOf(name);
        const Vector3 turnSides(1, side, side);
        const Vector3 moveSides(side, 1, 1);
        if (const Json* turn = entry.Find("turn"))
            motions.turn = ReadMotion(*turn, entry, entry.Place("turn"), turnSides, side, delay);
        if (const Json* move = entry.Find("move"))
            motions.move = ReadMotion(*move, entry, entry.Place("move"), moveSides, side, delay);
        if (const Json* size = entry.Find("size"))
            motions.size = ReadMotion(*size, entry, entry.Place("size"), Vector3::One(), side, delay);
    }

    /// [x, y, z], each a number or a formula of t (0 to 1) and time; or keys [[seconds, x, y, z], …].
    Motion ReadMotion(const Json& json, const Entry& entry, const std::string& place, const Vector3& sides, float side,
                      float delay) const
    {
        const ClipData& clip = m_result.clip;
        const float shift = delay * clip.length;
        const auto shifted = [shift, &clip](float time) {
            const float moved = time + shift;
            return clip.loops && shift != 0 ? moved - std::floor(moved / clip.length) * clip.length : moved;
        };
        if (json.is_array() && !json.empty() && json[0].is_array())
        {
            std::vector<ClipData::Key<Vector3>> keys;
            Scope scope(entry.Names().Random(), &entry.Names());
            scope.Set("side", static_cast<double>(side));
            for (const Json& key : json)
            {
                const std::vector<float> numbers = ReadNumbers(key, scope, place, 4, 4);
                if (!keys.empty() && numbers[0] <= keys.back().time)
                    Fail(place, "keys belong in order of time");
                keys.push_back({numbers[0], Vector3(numbers[1], numbers[2], numbers[3]) * sides});
            }
            return [motion = KeyedMotion(std::move(keys), clip.length, clip.loops), shifted](float time) {
                return motion(shifted(time));
            };
        }
        return [&json, &names = entry.Names(), place, sides, side, shifted, &clip](float time) {
            Scope scope(names.Random(), &names);
            scope.Set("side", static_cast<double>(side));
            scope.Set("time", static_cast<double>(shifted(time)));
            scope.Set("t", static_cast<double>(shifted(time) / clip.length));
            return ReadVector(json, scope, place) * sides;
        };
    }

    void ReadSet(Entry& entry)
    {
        ClipData::ValueTrack track;
        track.node = entry.Text("node");
        track.value = entry.Text("value");
        if (track.value.empty())
            Fail(entry.Place("value"), "is missing");
        const bool steps = entry.Flag("steps", track.value.ends_with("active"));
        const Json* keys = entry.Find("keys");
        if (!keys || !keys->is_array() || keys->empty())
            Fail(entry.Place("keys"), "keys look like [[seconds, value], …]");
        std::vector<engine::Curve::Key> read;
        for (const Json& key : *keys)
        {
            const std::vector<float> numbers = ReadNumbers(key, entry.Names(), entry.Place("keys"), 2, 2);
            read.push_back({numbers[0], numbers[1]});
        }
        for (size_t i = 0; i + 1 < read.size(); ++i)
        {
            const float slope = (read[i + 1].value - read[i].value) / (read[i + 1].time - read[i].time);
            read[i].outTangent = steps ? std::numeric_limits<float>::infinity() : slope;
            read[i + 1].inTangent = steps ? 0 : slope;
        }
        track.curve = engine::Curve(std::move(read));
        m_result.clip.values.push_back(std::move(track));
    }

    void ReadEvent(Entry& entry)
    {
        ClipData::Event event;
        event.time = static_cast<float>(entry.Number("at", 0));
        if (!(event.time >= 0 && event.time <= m_result.clip.length))
            Fail(entry.Place("at"), "the clip never gets there");
        event.method = entry.Text("call");
        if (event.method.empty())
            Fail(entry.Place("call"), "is missing");
        if (const Json* argument = entry.Find("with"))
        {
            if (argument->is_boolean())
                event.argument = argument->get<bool>();
            else if (argument->is_number_integer())
                event.argument = argument->get<int>();
            else if (argument->is_number())
                event.argument = argument->get<float>();
            else if (argument->is_string())
                event.argument = argument->get<std::string>();
            else
                Fail(entry.Place("with"), "a text, a number, true or false belongs here");
        }
        std::vector<ClipData::Event>& events = m_result.clip.events;
        const auto later = std::upper_bound(events.begin(), events.end(), event.time,
                                            [](float time, const ClipData::Event& e) { return time < e.time; });
        events.insert(later, std::move(event));
    }

    int SampleCount() const
    {
        return std::max(1, static_cast<int>(std::ceil(m_result.clip.length * SamplesPerSecond * m_detail)));
    }
    float SampleTime(int sample) const
    {
        return m_result.clip.length * static_cast<float>(sample) / static_cast<float>(SampleCount());
    }

    void Sample()
    {
        for (const std::string& name : m_order)
        {
            const NodeMotions& motions = m_motions[name];
            ClipData::NodeTrack track;
            track.node = name;
            for (int i = 0; i <= SampleCount(); ++i)
            {
                const float time = SampleTime(i);
                // A loop ends exactly where it begins.
                const float sampled = m_result.clip.loops && i == SampleCount() ? 0 : time;
                if (motions.move)
                    track.moves.push_back({time, (*motions.move)(sampled)});
                if (motions.size)
                    track.sizes.push_back({time, (*motions.size)(sampled)});
                if (motions.turn)
                    track.turns.push_back({time, Quaternion::Euler((*motions.turn)(sampled))});
            }
            m_result.clip.nodes.push_back(std::move(track));
        }
        if (m_standing.empty())
            Thin();
    }

    /// Takes out keys that the blend between their neighbours gives anyway.
    void Thin()
    {
        const float mostDistance = 0.0005f / m_detail; // metres
        const float mostDegrees = 0.2f / m_detail;
        for (ClipData::NodeTrack& track : m_result.clip.nodes)
        {
            const auto near = [=](const Vector3& a, const Vector3& b) { return Distance(a, b) < mostDistance; };
            ThinKeys(track.moves, near);
            ThinKeys(track.sizes, near);
            ThinKeys(track.turns, [=](const Quaternion& a, const Quaternion& b) { return Angle(a, b) < mostDegrees; });
        }
    }

    template <typename T, typename Near>
    static void ThinKeys(std::vector<ClipData::Key<T>>& keys, Near near)
    {
        if (keys.size() < 2)
            return;
        std::vector<ClipData::Key<T>> kept{keys.front()};
        size_t from = 0;
        for (size_t to = 2; to < keys.size(); ++to)
        {
            const std::vector<ClipData::Key<T>> piece{keys[from], keys[to]};
            for (size_t i = from + 1; i < to; ++i)
                if (!near(ClipData::Sample(piece, keys[i].time), keys[i].value))
                {
                    from = to - 1;
                    kept.push_back(keys[from]);
                    break;
                }
        }
        const bool isStill = kept.size() == 1 && near(keys.front().value, keys.back().value);
        if (!isStill)
            kept.push_back(keys.back());
        keys = std::move(kept);
    }

    /// Lifts or lowers one node so that the model's lowest point always touches the ground, but for the node's own move
    /// up or down.
    void StandOnGround()
    {
        const Blueprint model = ReadModel(m_model, m_files.Source(), 0);
        std::vector<ClipData::NodeTrack>& tracks = m_result.clip.nodes;
        for (const ClipData::NodeTrack& track : tracks)
            if (std::none_of(model.nodes.begin(), model.nodes.end(),
                             [&](const ModelNode& node) { return node.name == track.node; }))
                Fail(m_model, "has no node \"" + track.node + "\" for clip " + m_result.clip.name);

        auto standing = std::find_if(tracks.begin(), tracks.end(),
                                     [&](const ClipData::NodeTrack& track) { return track.node == m_standing; });
        if (standing == tracks.end())
            standing = tracks.insert(tracks.end(), ClipData::NodeTrack{m_standing, {}, {}, {}});
        const std::vector<ClipData::Key<Vector3>> ownMoves = std::exchange(standing->moves, {});

        std::vector<float> lifts;
        for (int i = 0; i <= SampleCount(); ++i)
        {
            const std::vector<Matrix4> placements = PoseNodes(model.nodes, m_result.clip, SampleTime(i));
            float lowest = std::numeric_limits<float>::max();
            for (const PaintedFace& face : model.faces)
                for (const Vector3& corner : face.corners)
                    lowest = std::min(lowest, placements[static_cast<size_t>(face.node)].TransformPoint(corner).y);
            lifts.push_back(-lowest);
        }

        const float highest = *std::max_element(lifts.begin(), lifts.end());
        std::vector<ClipData::Key<Vector3>> moves;
        for (int i = 0; i <= SampleCount(); ++i)
        {
            const float time = SampleTime(i);
            const Vector3 own = ownMoves.empty() ? Vector3() : ClipData::Sample(ownMoves, time);
            const float lift = engine::LerpUnclamped(lifts[static_cast<size_t>(i)], highest, m_flight);
            moves.push_back({time, own + Vector3(0, lift, 0)});
        }
        standing->moves = std::move(moves);
        Thin();
    }

    FileReader m_files;
    BuiltClip m_result;
    std::list<Dice> m_dice;
    std::list<Scope> m_scopes;
    std::vector<std::string> m_order;
    std::map<std::string, NodeMotions> m_motions;
    std::optional<bool> m_loops;
    std::string m_model;
    std::string m_standing; // the node that carries the body's weight
    float m_detail = 1.0f;  // so many times finer than usual
    float m_flight = 0.0f;  // 0: feet keep to the ground; 1: the body keeps its height and the feet leave it
};

} // namespace

BuiltClip BuildClip(const std::string& path, const ReadText& read)
{
    return ClipReader(read).Read(path);
}

std::vector<Matrix4> PoseNodes(const std::vector<ModelNode>& nodes, const ClipData& clip, float time)
{
    std::vector<Matrix4> placements;
    for (const ModelNode& node : nodes)
    {
        Vector3 position = node.position;
        Quaternion rotation = node.rotation;
        Vector3 size = Vector3::One();
        for (const ClipData::NodeTrack& track : clip.nodes)
        {
            if (track.node != node.name)
                continue;
            if (!track.moves.empty())
                position += ClipData::Sample(track.moves, time);
            if (!track.turns.empty())
                rotation = ClipData::Sample(track.turns, time);
            if (!track.sizes.empty())
                size = ClipData::Sample(track.sizes, time);
        }
        const Matrix4 own = Matrix4::TRS(position, rotation, size);
        placements.push_back(node.parent < 0 ? own : placements[static_cast<size_t>(node.parent)] * own);
    }
    return placements;
}

} // namespace pack
