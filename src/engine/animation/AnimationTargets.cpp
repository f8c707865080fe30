/*
 * Finds the objects and values that clips name, blends the clips of a pose over them, and puts
 * them back once no clip drives them. Bind matches a clip's tracks to lists of nodes and values
 * that all bindings share; these lists only grow, so indices into them stay valid. Apply then
 * blends transforms in Place and values in Drive. Changes of values are collected and written
 * last, because writing may run code that comes back here. A pose may only use bindings made since
 * the last Unbind.
 */
#include "engine/animation/AnimationTargets.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/MovingOrigin.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"

#include <algorithm>
#include <cstring>

namespace engine
{

namespace
{

// Tries the key at the cursor, then the one after it, and searches only when both fail. With keys
// at 0, 1 and 2, cursor 0 and time 1.5, the second try finds key 1, and the result lies halfway to
// key 2. Keys must be sorted by time and not empty; Place checks the latter.
template <typename T>
T SampleNear(const std::vector<ClipData::Key<T>>& keys, float time, uint16_t& cursor)
{
    const auto isBetween = [&](size_t key) {
        return key + 1 < keys.size() && keys[key].time <= time && time < keys[key + 1].time;
    };
    size_t last = cursor;
    if (!isBetween(last) && !isBetween(++last))
    {
        const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                           [](float t, const ClipData::Key<T>& key) { return t < key.time; });
        // Before the first key and after the last one the end value holds, and the cursor stays
        // where it was.
        if (next == keys.begin())
            return keys.front().value;
        if (next == keys.end())
            return keys.back().value;
        last = static_cast<size_t>(next - keys.begin()) - 1;
    }
    cursor = static_cast<uint16_t>(last);
    const ClipData::Key<T>& from = keys[last];
    const ClipData::Key<T>& to = keys[last + 1];
    // Here from.time <= time < to.time, so the divisor is above zero.
    return Lerp(from.value, to.value, (time - from.time) / (to.time - from.time));
}

template <typename T>
T Mix(const T& from, const T& to, float share)
{
    constexpr float All = 0.9999f;
    // Weights that should add up to one may fall just short by rounding; the clip's value is then
    // taken whole, without a trace of the old one.
    return share >= All ? to : Lerp(from, to, share);
}

/// Lays what the clips say over `value`, layer by layer. `sample(i, value)` gives the word of the pose's i-th clip, if
/// it has one. Tells whether any had.
template <typename T, typename Sample>
bool Blend(const std::vector<ClipShare>& pose, T& value, const Sample& sample)
{
    bool isDriven = false;
    T ofLayer{};
    float weight = 0.0f;
    for (size_t i = 0; i < pose.size(); ++i)
    {
        const ClipShare& share = pose[i];
        T ofClip;
        if (sample(i, ofClip))
        {
            isDriven = true;
            weight += share.weight;
            // A running average: with weights 0.25 and 0.75 the first clip is copied and the
            // second mixed in by 0.75 / 1. The copy also replaces what an earlier layer left in
            // ofLayer.
            ofLayer = weight > share.weight ? Lerp(ofLayer, ofClip, share.weight / weight) : ofClip;
        }
        // The clips of one layer must stand side by side in the pose, since a change of number
        // ends the layer.
        const bool endsLayer = i + 1 == pose.size() || pose[i + 1].layer != share.layer;
        // Clips without a track add no weight, so the value keeps a part of what it was: if only
        // one of two clips weighing 0.5 has the track, a full layer moves it halfway.
        if (endsLayer && weight > 0.0f)
            value = Mix(value, ofLayer, weight * share.layerWeight);
        if (endsLayer)
            weight = 0.0f;
    }
    return isDriven;
}

template <typename T>
bool AreSame(const T& a, const T& b)
{
    // Bytes tell 0.0 from -0.0, which merely costs Place one more write.
    return std::memcmp(&a, &b, sizeof(T)) == 0; // their == is generous
}

SceneObject* FindNode(SceneObject& root, const std::string& name)
{
    if (name.empty())
        return &root;
    return name.find('/') == std::string::npos ? root.FindBelowByName(name) : root.FindChild(name);
}

/// The place of what bears these names; added when new.
template <typename List, typename Matches, typename Make>
size_t FindOrAdd(List& list, const Matches& matches, const Make& make)
{
    const auto found = std::find_if(list.begin(), list.end(), matches);
    if (found != list.end())
        return static_cast<size_t>(found - list.begin());
    list.push_back(make());
    return list.size() - 1;
}

void SetTrack(std::vector<int16_t>& tracks, size_t target, size_t track)
{
    // Skipped targets get -1, the mark for no track.
    if (tracks.size() <= target)
        tracks.resize(target + 1, -1);
    tracks[target] = static_cast<int16_t>(track);
}

// The list may be shorter than the targets: nodes that later clips add lie past the end of an
// earlier binding's list.
int TrackOf(const std::vector<int16_t>& tracks, size_t target)
{
    return target < tracks.size() ? tracks[target] : -1;
}

} // namespace

// Keeps only the name. What was remembered of a former object must not be written to the new one,
// so all driven states start afresh.
void AnimationTargets::Node::SetObject(SceneObject* found)
{
    *this = {.name = std::move(name), .object = found};
    if (!found)
        return;
    for (Component* component : found->Components())
        if (const auto* moving = dynamic_cast<const MovingOrigin*>(component))
        {
            placer = component;
            origin = moving;
            origin->Origin(); // places what was never switched on
        }
}

void AnimationTargets::Node::Move(Vector3& present, bool isMoved, const Vector3& move)
{
    // Leaving early also spares the position a subtraction and addition, whose rounding could look
    // like a change to Place.
    if (!isMoved && !position.isDriven)
        return;
    const Vector3 from = placer ? origin->Origin() : Vector3();
    Vector3 placed = present - from;
    // Moves add to the place before the clips, measured from the origin. With the origin at 100
    // and the object at 105, a move of 2 gives 107; when the origin goes to 200, the same move
    // gives 207.
    position.Settle(placed, isMoved, position.Before(placed) + move);
    present = placed + from;
}

int AnimationTargets::Bind(SceneObject& root, const AnimationClip& clip)
{
    const auto known = std::find_if(m_bindings.begin(), m_bindings.end(),
                                    [&](const Binding& binding) { return binding.clip == &clip; });
    const bool isNew = known == m_bindings.end();
    // Taken before push_back, which may invalidate the iterator. For a new clip, end gives the
    // very place it will get.
    const auto index = static_cast<size_t>(known - m_bindings.begin());
    if (isNew)
        m_bindings.push_back(MakeBinding(clip));

    for (size_t node = 0; node < m_nodes.size(); ++node)
        if (!m_nodes[node].object && TrackOf(m_bindings[index].nodeTracks, node) >= 0)
            m_nodes[node].SetObject(FindNode(root, m_nodes[node].name));
    // A value found now starts with an empty driven state, so its old number is read from the new
    // target.
    for (size_t value = 0; value < m_values.size(); ++value)
        if (!m_values[value].target && TrackOf(m_bindings[index].valueTracks, value) >= 0)
            if (SceneObject* object = FindNode(root, m_values[value].node))
                m_values[value] = {m_values[value].node, m_values[value].name, {*object, m_values[value].name}, {}};
    return static_cast<int>(index);
}

// Nodes and values that other clips already named are shared; new ones have no object until Bind
// looks for it. If two tracks name the same target, the later one counts.
AnimationTargets::Binding AnimationTargets::MakeBinding(const AnimationClip& clip)
{
    Binding binding;
    binding.clip = &clip;
    const ClipData& data = clip.Data();
    binding.cursors.resize(data.nodes.size());
    for (size_t track = 0; track < data.nodes.size(); ++track)
    {
        const std::string& name = data.nodes[track].node;
        const size_t node = FindOrAdd(
            m_nodes, [&](const Node& known) { return known.name == name; }, [&] { return Node{.name = name}; });
        SetTrack(binding.nodeTracks, node, track);
    }
    for (size_t track = 0; track < data.values.size(); ++track)
    {
        const ClipData::ValueTrack& values = data.values[track];
        const size_t value = FindOrAdd(
            m_values, [&](const Value& known) { return known.node == values.node && known.name == values.value; },
            [&] { return Value{values.node, values.value, {}, {}}; });
        SetTrack(binding.valueTracks, value, track);
    }
    return binding;
}

void AnimationTargets::Apply(const std::vector<ClipShare>& pose, Write write)
{
    // Runs parallel to the pose. A clip that is gone leaves a null, which Place and Drive treat as
    // having no track.
    m_clips.clear();
    for (const ClipShare& share : pose)
    {
        const AnimationClip* clip = m_bindings[static_cast<size_t>(share.binding)].clip.get();
        m_clips.push_back(clip ? &clip->Data() : nullptr);
    }
    if (write == Write::All)
        for (size_t node = 0; node < m_nodes.size(); ++node)
            if (SceneObject* object = m_nodes[node].object.get())
                Place(node, object->Transform(), pose);

    Changes changes;
    for (size_t value = 0; value < m_values.size(); ++value)
        if (m_values[value].target)
            Drive(value, pose, changes);
    Make(changes);
}

void AnimationTargets::Place(size_t index, Transform& transform, const std::vector<ClipShare>& pose)
{
    // Makes the sampler that Blend asks, for one part of the transform and its cursor. An empty
    // list of keys counts as not driven, so a clip may turn a node without moving it.
    const auto keys = [&](auto part, size_t cursor) {
        return [this, index, part, cursor, &pose](size_t i, auto& value) {
            Binding& binding = m_bindings[static_cast<size_t>(pose[i].binding)];
            const int track = TrackOf(binding.nodeTracks, index);
            if (track < 0 || !m_clips[i])
                return false;
            const auto& found = m_clips[i]->nodes[static_cast<size_t>(track)].*part;
            if (!found.empty())
                value = SampleNear(found, pose[i].time, binding.cursors[static_cast<size_t>(track)][cursor]);
            return !found.empty();
        };
    };
    Node& node = m_nodes[index];
    Vector3 position = transform.LocalPosition();
    Quaternion rotation = transform.LocalRotation();
    Vector3 scale = transform.LocalScale();

    Vector3 move;
    const bool isMoved = Blend(pose, move, keys(&ClipData::NodeTrack::moves, 0));
    node.Move(position, isMoved, move);
    // Blending starts from the value before the clips, not from the last result. Otherwise a half
    // weight would creep: from 0 towards 10 it would give 5, then 7.5, instead of 5 each time.
    Quaternion turned = node.rotation.Before(rotation);
    const bool isTurned = Blend(pose, turned, keys(&ClipData::NodeTrack::turns, 1));
    node.rotation.Settle(rotation, isTurned, turned);
    Vector3 sized = node.scale.Before(scale);
    const bool isSized = Blend(pose, sized, keys(&ClipData::NodeTrack::sizes, 2));
    node.scale.Settle(scale, isSized, sized);

    // A transform that would stay the same is not written.
    if (!AreSame(position, transform.LocalPosition()) || !AreSame(rotation, transform.LocalRotation()) ||
        !AreSame(scale, transform.LocalScale()))
        transform.SetLocal(position, rotation, scale);
}

void AnimationTargets::Drive(size_t index, const std::vector<ClipShare>& pose, Changes& changes)
{
    Value& value = m_values[index];
    const float present = value.target.Read();
    float blended = value.number.Before(present);
    const bool isDriven = Blend(pose, blended, [&](size_t i, float& number) {
        const int track = TrackOf(m_bindings[static_cast<size_t>(pose[i].binding)].valueTracks, index);
        if (track < 0 || !m_clips[i])
            return false;
        number = m_clips[i]->values[static_cast<size_t>(track)].curve.Evaluate(pose[i].time);
        return true;
    });
    // Fitted first, so that the comparisons below use the number that would be written.
    blended = value.target.Fit(blended);

    if (value.target.IsParameter())
    {
        // Only news are told: meanwhile code may have changed the parameter.
        if (isDriven && (!value.number.isDriven || value.number.before != blended))
            changes.emplace_back(value.target, blended);
        // For a parameter, before holds the number last told, not an original to return to.
        value.number = {blended, isDriven};
        return;
    }
    float number = present;
    value.number.Settle(number, isDriven, blended);
    // Once no clip drives it, the old number is written only if the value returns at all; the
    // active flag of the player's own object stays as the clip left it.
    if (number != present && (isDriven || value.ReturnsToBefore()))
        changes.emplace_back(value.target, number);
}

void AnimationTargets::Release()
{
    for (Node& node : m_nodes)
        if (SceneObject* object = node.object.get())
        {
            Transform& transform = object->Transform();
            Vector3 position = transform.LocalPosition();
            Quaternion rotation = transform.LocalRotation();
            Vector3 scale = transform.LocalScale();
            // Nodes that no clip drives now keep whatever other code gave them.
            if (!node.position.isDriven && !node.rotation.isDriven && !node.scale.isDriven)
                continue;
            node.Move(position, false, {});
            node.rotation.Settle(rotation, false, {});
            node.scale.Settle(scale, false, {});
            transform.SetLocal(position, rotation, scale);
        }
    Changes changes;
    for (Value& value : m_values)
    {
        if (value.number.isDriven && value.ReturnsToBefore())
            changes.emplace_back(value.target, value.number.before);
        // Cleared before anything is written, so that code called by Make finds nothing driven any
        // more.
        value.number.isDriven = false;
    }
    Make(changes);
}

// Works on the caller's list with its own copies of the targets, so a call back into Bind cannot
// move them during the loop.
void AnimationTargets::Make(const Changes& changes)
{
    // Switching an object may call anybody, who may come back here.
    for (const auto& [target, number] : changes)
        target.Write(number);
}

} // namespace engine
