#pragma once

#include "engine/animation/AnimatedValue.h"
#include "engine/animation/ClipData.h"
#include "engine/objects/Ref.h"

#include <array>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace engine
{

class AnimationClip;
class Component;
class MovingOrigin;
class SceneObject;
class Transform;

/// One clip's part in a pose.
struct ClipShare
{
    int binding;   // from AnimationTargets::Bind
    float time;    // seconds
    float weight;  // those of a layer add up to one
    int layer = 0; // rising; later ones win
    float layerWeight = 1.0f;
};

/// What the clips of one player drive: objects below its own, and their values. Each clip finds its targets once; then
/// poses are blended and written here. What no clip drives any more goes back to how the clips found it.
class AnimationTargets
{
public:
    /// Finds what the clip drives below `root`. Asked again, it looks only for what was missing.
    int Bind(SceneObject& root, const AnimationClip& clip);
    /// Ends all bindings. What they found stays found, so that the next ones cost little.
    void Unbind() { m_bindings = {}; }

    enum class Write
    {
        All,
        Values, // leaves objects where they are
    };
    void Apply(const std::vector<ClipShare>& pose, Write write);

    /// Puts everything back.
    void Release();

private:
    /// A value that clips drive now and then, and what it was before they did.
    template <typename T>
    struct Driven
    {
        const T& Before(const T& present) const { return isDriven ? before : present; }
        /// Gives the value what the clips say; when they have nothing more to say, what it was before.
        void Settle(T& value, bool isDrivenNow, const T& driven)
        {
            if (isDrivenNow && !isDriven)
                before = value;
            if (isDrivenNow)
                value = driven;
            else if (isDriven)
                value = before;
            isDriven = isDrivenNow;
        }

        T before{};
        bool isDriven = false;
    };
    struct Node
    {
        void SetObject(SceneObject* found);
        /// Settles the position, which is driven as seen from the object's origin.
        void Move(Vector3& present, bool isMoved, const Vector3& move);

        std::string name;
        Ref<SceneObject> object{};
        Ref<Component> placer{}; // the component that has the origin; mostly none
        const MovingOrigin* origin = nullptr;
        Driven<Vector3> position{};
        Driven<Quaternion> rotation{};
        Driven<Vector3> scale{};
    };
    struct Value
    {
        /// A clip that switches off its own object means it.
        bool ReturnsToBefore() const { return !target.IsParameter() && !(node.empty() && target.IsActiveFlag()); }

        std::string node;
        std::string name;
        AnimatedValue target;
        Driven<float> number;
    };
    /// Where a clip's moves, turns and sizes were last read: the next keys lie near.
    using Cursors = std::array<uint16_t, 3>;
    struct Binding
    {
        Ref<const AnimationClip> clip;
        std::vector<int16_t> nodeTracks;  // by node; -1 where the clip has none
        std::vector<int16_t> valueTracks; // by value
        std::vector<Cursors> cursors;     // by node track
    };
    using Changes = std::vector<std::pair<AnimatedValue, float>>;

    Binding MakeBinding(const AnimationClip& clip);
    void Place(size_t node, Transform& transform, const std::vector<ClipShare>& pose);
    void Drive(size_t value, const std::vector<ClipShare>& pose, Changes& changes);
    static void Make(const Changes& changes);

    std::vector<Node> m_nodes;
    std::vector<Value> m_values;
    std::vector<Binding> m_bindings;
    std::vector<const ClipData*> m_clips; // of the pose that is being applied
};

} // namespace engine
