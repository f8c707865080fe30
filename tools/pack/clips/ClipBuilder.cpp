/*
 * Builds a clip from a file and those it builds on. ReadFile gathers motions, which are functions
 * from time to a vector, and Read then has a ClipSampler turn them into the finished clip. Bases
 * are read in the middle of the file that names them: length and loop are settled before, so the
 * outermost file wins, and everything else after, so that later values replace earlier ones.
 * Formulas run only while sampling, which is why the reader keeps scopes and dice until the end.
 */
#include "pack/clips/ClipBuilder.h"

#include "pack/clips/ClipSampler.h"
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
using engine::Vector3;

namespace
{

constexpr float LongestClip = 60.0f; // seconds
constexpr float MostDetail = 10.0f;

// Gives "Arm_L" for "Arm_R" and the reverse. Any other name comes back unchanged, so a node in the
// middle of the body is its own counterpart.
std::string OtherSide(std::string name)
{
    if (name.ends_with("_R"))
        name.back() = 'L';
    else if (name.ends_with("_L"))
        name.back() = 'R';
    return name;
}

// Reads one clip and is then used up: its fields collect over all files of the clip, and Read
// moves the result out.
class ClipReader
{
public:
    explicit ClipReader(const ReadText& read) : m_files(read) {}

    BuiltClip Read(const std::string& path)
    {
        Dice dice(0);
        // The outermost file has no caller to take values from, so it gets an empty scope and no
        // "with".
        const Scope none(dice);
        ReadFile(path, path, none, nullptr, {}, 0);
        // Two endings have to go: "Walk.clip.json" becomes "Walk.clip" and then "Walk".
        m_result.clip.name = std::filesystem::path(path).stem().stem().string();
        ClipSampler sampler(m_result.clip, m_detail);
        // Goes by m_order and not by the map, so that nodes keep the order in which the files
        // first named them.
        for (const std::string& name : m_order)
            sampler.Add(name, m_motions[name]);
        if (!m_standing.empty())
            sampler.StandOnGround(m_model, ReadModel(m_model, m_files.Source(), 0), m_standing, m_flight);
        sampler.Thin();
        // Asked for last, because the model is read through m_files too.
        m_result.files = m_files.Paths();
        return std::move(m_result);
    }

private:
    // Reads one file and, through itself, its bases. `with` holds the values that the calling file
    // hands down, worked out in the scope of that caller; it is null for the outermost file.
    void ReadFile(const std::string& path, const std::string& place, const Scope& caller, const Json* with,
                  const std::string& withPlace, int depth)
    {
        // The outermost file has depth 0, so a chain may have eight bases below it. A circle of
        // files ends here as well.
        constexpr int DeepestBase = 8;
        if (depth > DeepestBase)
            Fail(path, "builds on itself without end");
        const Json& json = m_files.Load(path, place);
        Dice& dice = m_dice.emplace_back(0);
        Scope& scope = m_scopes.emplace_back(dice); // formulas are worked out later
        Entry entry(json, scope, path);
        // Asked for only so that CheckNothingLeft does not take it for a key that nobody knows.
        entry.Find("about");
        const bool isPiece = entry.Flag("piece", false);
        // Bases are often pieces, which must not make a piece of the clip that uses them.
        if (depth == 0)
            m_result.isPiece = isPiece;
        // The clip knows better than what it builds on.
        ClipData& clip = m_result.clip;
        const float length = static_cast<float>(entry.Number("length", 0));
        // The first length above zero stays. A clip of 2 seconds on a base of 3 lasts 2; one that
        // gives no length takes the 3.
        clip.length = clip.length > 0 ? clip.length : length;
        // An optional, so that a "loop" of false is kept against a base that says true. Find comes
        // first in the condition, so the key counts as read even when it no longer matters.
        if (entry.Find("loop") && !m_loops)
            m_loops = entry.Flag("loop", false);
        clip.loops = m_loops.value_or(false);
        // Values and formulas have to be in the scope before the bases are read, since "with" may
        // use them.
        ReadValues(entry.Find("values"), entry.Place("values"), scope, caller, with, withPlace);
        ReadFormulas(entry.Find("formulas"), entry.Place("formulas"), scope);

        // Several bases are read in the order of the list, and a later one replaces motions of the
        // earlier ones.
        for (const std::string& base : ReadNames(entry, "from"))
            ReadFile(RelativePath(path, base + ".clip.json"), entry.Place("from"), scope, entry.Find("with"),
                     entry.Place("with"), depth + 1);
        // Checked only now, as the length may have come from a base. The motions below divide by
        // it and need it above zero.
        if (clip.length <= 0 || clip.length > LongestClip)
            Fail(entry.Place("length"), "a clip lasts up to 60 seconds");
        if (entry.Has("model"))
            m_model = RelativePath(path, entry.Text("model") + ".mesh.json");
        // From here on the value left by the bases is the default, so what this file says replaces
        // it; length and loop reach the same end by being read first.
        m_standing = entry.Text("stands", m_standing);
        m_flight = static_cast<float>(entry.Number("flight", m_flight));
        m_detail = static_cast<float>(entry.Number("detail", m_detail));
        if (m_detail < 1 || m_detail > MostDetail)
            Fail(entry.Place("detail"), "lies between 1 and 10");
        if (!m_standing.empty() && m_model.empty())
            Fail(entry.Place("stands"), "needs a \"model\" that stands");

        // The order counts. Poses replace what "nodes" gave for the same node and kind, and the
        // swap takes in both along with the motions of the bases. Sets and events come later and
        // are not swapped.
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
        // A missing key gives an empty list, and a single name gives a list of one.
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

    // Gives each item an Entry whose place ends in its index, such as "events[2]", for the
    // messages. readOne has to ask for every key it allows, because what is left over is checked
    // right after it.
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
            // Has, and not the number, decides about mirroring, since a delay of 0 is a proper
            // choice: both sides then move at once.
            const bool mirrored = entry.Has("mirrored");
            // A share of the clip's length, not seconds: 0.5 in a clip of 2 seconds puts the other
            // side 1 second ahead in the same motion.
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
        // Turns and moves are collected apart, so a node may turn in some poses and move in
        // others.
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
                // Times have to rise strictly for each node; a second pose at the same time fails
                // if it names the same node.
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
            // Runs after the pose's own turns were collected, so a node that the pose names itself
            // already has a key at this time and keeps it. Only turns are taken over, no moves.
            for (const auto& [name, turn] : TurnsOfPose(RelativePath(path, pose.Text("like") + ".clip.json"), pose))
                if (Keys& line = turns[name]; line.empty() || line.back().time < time)
                    line.push_back({time, turn});
        });
        // The motions can be made only when all poses are in, as each needs the whole line of its
        // keys.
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
        // The numbers are read with the names of the asking file; the other file's own values and
        // bases are not looked at.
        for (const auto& [name, turn] : file.at(place).items())
            turns[name] = ReadVector(turn, asking.Names(), path + ".poses[0].turn." + name);
        return turns;
    }

    /// All that was read so far, as a mirror shows it.
    void SwapSides()
    {
        // Wraps the motion instead of changing it, since a formula has no values yet. The image is
        // taken across x: a move of (1, 2, 3) becomes (-1, 2, 3), and a turn of (10, 20, 30)
        // becomes (10, -20, -30).
        const auto mirror = [](std::optional<Motion>& motion, const Vector3& sides) {
            if (motion)
                motion = [original = *motion, sides](float time) { return original(time) * sides; };
        };
        // A second map is needed because sides trade places: writing "Arm_L" into the first one
        // would destroy its motion before it had been read.
        std::map<std::string, NodeMotions> swapped;
        for (std::string& name : m_order)
        {
            NodeMotions motions = m_motions[name];
            mirror(motions.turn, {1, -1, -1});
            mirror(motions.move, {-1, 1, 1});
            // The name is a reference, so m_order changes with it and stays in step with the map.
            name = OtherSide(name);
            swapped[name] = std::move(motions);
        }
        m_motions = std::move(swapped);
    }

    // New nodes have to come in through here, since a motion whose name is missing from m_order
    // would never be sampled.
    NodeMotions& MotionsOf(const std::string& name)
    {
        if (!m_motions.contains(name))
            m_order.push_back(name);
        return m_motions[name];
    }

    // Replaces only the kinds that the entry has; a turn from a base survives an entry with
    // nothing but a move. `side` is 1 for the node as written and -1 for its mirror image, where
    // it flips the same axes as SwapSides. Sizes are not flipped.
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
            // With a length of 2 and a shift of 1, the time 1.5 becomes 2.5 and wraps to 0.5.
            // Without a shift nothing wraps, or the end of a loop would be sampled as its start. A
            // clip that does not loop runs on past its length.
            return clip.loops && shift != 0 ? moved - std::floor(moved / clip.length) * clip.length : moved;
        };
        // The first item tells the two forms apart: a list in it means keys, anything else one
        // vector of numbers or formulas.
        if (json.is_array() && !json.empty() && json[0].is_array())
        {
            std::vector<ClipData::Key<Vector3>> keys;
            // Formulas in keys are worked out here, once, so they can use `side` but neither `t`
            // nor `time`.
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
        // The JSON and the names are held by reference and used long after the Entry is gone, so
        // both have to live until sampling is over. The rest is copied, except the clip, which is
        // a field of the reader.
        return [&json, &names = entry.Names(), place, sides, side, shifted, &clip](float time) {
            Scope scope(names.Random(), &names);
            scope.Set("side", static_cast<double>(side));
            scope.Set("time", static_cast<double>(shifted(time)));
            // At 0.5 seconds of a 2 second clip, t is 0.25. The division needs the check of the
            // length in ReadFile.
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
        // Values whose names end in "active" jump from key to key unless the file says otherwise;
        // all others run in straight lines.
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
            // The keys [0, 0] and [2, 1] give 0.5, which goes to both ends of the stretch and so
            // makes it straight.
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
        // Written as a negation so that a time that is not a number fails too. Start and end of
        // the clip are both allowed.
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
        // Keeps the list sorted by time. An event goes behind others of the same time, so those of
        // a base come before those of the file that builds on it.
        const auto later = std::upper_bound(events.begin(), events.end(), event.time,
                                            [](float time, const ClipData::Event& e) { return time < e.time; });
        events.insert(later, std::move(event));
    }

    FileReader m_files;
    BuiltClip m_result;
    // Lists, because scopes and formulas refer to their items, which must not move when another
    // file adds one.
    std::list<Dice> m_dice;
    std::list<Scope> m_scopes;
    // Each name of m_motions once, in the order of first mention.
    std::vector<std::string> m_order;
    std::map<std::string, NodeMotions> m_motions;
    // Empty until a file has a "loop", so that false differs from nothing said.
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

} // namespace pack
