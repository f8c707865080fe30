/*
 * Samples the motions of nodes at even steps into the keys of one shared clip, then drops the keys
 * that a blend gives anyway. Add appends a track for a node. StandOnGround poses the model with
 * the tracks so far, measures its lowest corner in each sample and rewrites the moves of one node
 * to match, so it comes after the Add calls. Thin goes last, since StandOnGround writes a key for
 * every sample.
 */
#include "pack/clips/ClipSampler.h"

#include "engine/maths/Numbers.h"
#include "pack/meshes/Entry.h"
#include "pack/meshes/PartReader.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>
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

float Apart(const Vector3& a, const Vector3& b)
{
    return Distance(a, b);
}

float Apart(const Quaternion& a, const Quaternion& b)
{
    return Angle(a, b);
}

/// Where a movement jumps, as eyes do between two shots, it gets a key on either side: nothing that lies between is
/// shown.
template <typename T, typename Work>
void AddKey(std::vector<ClipData::Key<T>>& keys, float time, const T& value, const Work& work)
{
    constexpr float leastJump = 0.1f; // metres or degrees
    // A steady move of 1 m has 0.5 m left between the sides after one halving, less than 0.8 m, so
    // it is no cut and gets no extra keys. A true jump keeps its height however close the sides
    // come.
    constexpr float shareOfJump = 0.8f;
    const ClipData::Key<T> end{time, value};
    if (!keys.empty())
    {
        const ClipData::Key<T> start = keys.back();
        const float jump = Apart(start.value, value);
        ClipData::Key<T> before = start, after = end;
        const auto isCut = [&] { return jump > leastJump && Apart(before.value, after.value) > shareOfJump * jump; };
        // Ends at the latest when no float lies between the two sides, as the midpoint is then one
        // of them.
        for (float middle = std::midpoint(before.time, after.time);
             isCut() && middle > before.time && middle < after.time; middle = std::midpoint(before.time, after.time))
        {
            // The middle replaces the side whose value it is nearer to, so the jump stays between
            // the two.
            const ClipData::Key<T> there{middle, work(middle)};
            (Apart(start.value, there.value) < Apart(there.value, value) ? before : after) = there;
        }
        // A side that never moved is still the previous key or the end, which must not go in
        // twice.
        if (isCut() && before.time > start.time)
            keys.push_back(before);
        if (isCut() && after.time < time)
            keys.push_back(after);
    }
    keys.push_back(end);
}

// Stretches a blend from the last kept key for as long as all keys under it stay near. When one
// does not, the key before the blend's end is kept and the next blend starts there. A track that
// holds still shrinks to its first key.
template <typename T, typename Near>
void ThinKeys(std::vector<ClipData::Key<T>>& keys, Near near)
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

} // namespace

int ClipSampler::SampleCount() const
{
    // Rounded up, so that steps are not longer than asked: 0.51 s at detail 1 gives 15.3, hence 16
    // steps and 17 samples. At least one, since SampleTime divides by it.
    return std::max(1, static_cast<int>(std::ceil(m_clip.length * SamplesPerSecond * m_detail)));
}

float ClipSampler::SampleTime(int sample) const
{
    return m_clip.length * static_cast<float>(sample) / static_cast<float>(SampleCount());
}

void ClipSampler::Add(const std::string& node, const NodeMotions& motions)
{
    ClipData::NodeTrack track;
    track.node = node;
    for (int i = 0; i <= SampleCount(); ++i)
    {
        const float time = SampleTime(i);
        // A loop ends exactly where it begins.
        const float sampled = m_clip.loops && i == SampleCount() ? 0 : time;
        if (motions.move)
            AddKey(track.moves, time, (*motions.move)(sampled), *motions.move);
        if (motions.size)
            AddKey(track.sizes, time, (*motions.size)(sampled), *motions.size);
        // The search for cuts needs quaternions as well, so the motion is wrapped to convert each
        // value it gives.
        if (motions.turn)
            AddKey(track.turns, time, Quaternion::Euler((*motions.turn)(sampled)),
                   [&](float at) { return Quaternion::Euler((*motions.turn)(at)); });
    }
    m_clip.nodes.push_back(std::move(track));
}

void ClipSampler::Thin()
{
    // Detail 2 halves both limits, to 0.25 mm and 0.1 degrees.
    const float mostDistance = 0.0005f / m_detail; // metres
    const float mostDegrees = 0.2f / m_detail;
    for (ClipData::NodeTrack& track : m_clip.nodes)
    {
        const auto near = [=](const Vector3& a, const Vector3& b) { return Distance(a, b) < mostDistance; };
        ThinKeys(track.moves, near);
        ThinKeys(track.sizes, near);
        ThinKeys(track.turns, [=](const Quaternion& a, const Quaternion& b) { return Angle(a, b) < mostDegrees; });
    }
}

void ClipSampler::StandOnGround(const std::string& modelPath, const Blueprint& model, const std::string& node,
                                float flight)
{
    std::vector<ClipData::NodeTrack>& tracks = m_clip.nodes;
    // PoseNodes passes over tracks that match no node, so a misspelt name would otherwise go
    // unnoticed.
    for (const ClipData::NodeTrack& track : tracks)
        if (std::ranges::find(model.nodes, track.node, &ModelNode::name) == model.nodes.end())
            Fail(modelPath, "has no node \"" + track.node + "\" for clip " + m_clip.name);

    auto standing = std::ranges::find(tracks, node, &ClipData::NodeTrack::node);
    if (standing == tracks.end())
        standing = tracks.insert(tracks.end(), ClipData::NodeTrack{node, {}, {}, {}});
    // Taken out before the heights are measured and added back below. If it were measured too, the
    // lift would cancel it.
    const std::vector<ClipData::Key<Vector3>> ownMoves = std::exchange(standing->moves, {});

    const std::vector<float> heights = HeightsOverGround(model);
    const float lowest = *std::ranges::min_element(heights);
    std::vector<ClipData::Key<Vector3>> moves;
    for (int i = 0; i <= SampleCount(); ++i)
    {
        const float time = SampleTime(i);
        const Vector3 own = ownMoves.empty() ? Vector3() : ClipData::Sample(ownMoves, time);
        // For heights of 0.1 and 0.3, flight 0 lifts by -0.1 and -0.3, and both samples touch the
        // ground. Flight 1 lifts both by -0.1, and the second hangs 0.2 above it.
        const float lift = engine::LerpUnclamped(-heights[static_cast<size_t>(i)], -lowest, flight);
        moves.push_back({time, own + Vector3(0, lift, 0)});
    }
    standing->moves = std::move(moves);
}

/// Of the model's lowest point, in each sample.
std::vector<float> ClipSampler::HeightsOverGround(const Blueprint& model) const
{
    std::vector<float> heights;
    for (int i = 0; i <= SampleCount(); ++i)
    {
        const std::vector<Matrix4> placements = PoseNodes(model.nodes, m_clip, SampleTime(i));
        float lowest = std::numeric_limits<float>::max();
        for (const PaintedFace& face : model.faces)
            for (const Vector3& corner : face.corners)
                lowest = std::min(lowest, placements[static_cast<size_t>(face.node)].TransformPoint(corner).y);
        heights.push_back(lowest);
    }
    return heights;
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
            // Moves add to the model's own position, while turns and sizes replace what the node
            // starts with.
            if (!track.moves.empty())
                position += ClipData::Sample(track.moves, time);
            if (!track.turns.empty())
                rotation = ClipData::Sample(track.turns, time);
            if (!track.sizes.empty())
                size = ClipData::Sample(track.sizes, time);
        }
        const Matrix4 own = Matrix4::TRS(position, rotation, size);
        // A child reads the finished placement of its parent, so parents must come before their
        // children in the list.
        placements.push_back(node.parent < 0 ? own : placements[static_cast<size_t>(node.parent)] * own);
    }
    return placements;
}

} // namespace pack
