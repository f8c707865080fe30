#pragma once

#include "engine/maths/Curve.h"
#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"

#include <string>
#include <variant>
#include <vector>

namespace engine
{

/// An animation as the packer writes it and animators play it.
struct ClipData
{
    template <typename T>
    struct Key
    {
        float time = 0.0f; // seconds
        T value;
    };

    /// How one object moves. Between keys, in order of time, values go over evenly; an empty list leaves the object's
    /// own value alone.
    struct NodeTrack
    {
        std::string node;                // its name, or its path below the animated object: "Panel/Icon"
        std::vector<Key<Vector3>> moves; // away from the place that the template gives it
        std::vector<Key<Quaternion>> turns;
        std::vector<Key<Vector3>> sizes; // local scale
    };

    /// A value of one object or component: "active", "SpriteImage.fillAmount", "parameter.Locked".
    struct ValueTrack
    {
        std::string node; // empty: the animated object itself
        std::string value;
        Curve curve;
    };

    /// Calls a method by name on the animator's object.
    struct Event
    {
        float time = 0.0f;
        std::string method;
        std::variant<std::monostate, bool, int, float, std::string> argument;
    };

    std::string name;
    float length = 0.0f; // seconds
    bool loops = false;
    std::vector<NodeTrack> nodes;
    std::vector<ValueTrack> values;
    std::vector<Event> events; // by time

    /// The value at this time, held at both ends. There must be a key.
    static Vector3 Sample(const std::vector<Key<Vector3>>& keys, float time);
    static Quaternion Sample(const std::vector<Key<Quaternion>>& keys, float time);
};

} // namespace engine
