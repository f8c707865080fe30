#pragma once

#include "engine/animation/NameHash.h"
#include "engine/assets/Asset.h"

#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace engine
{

class AnimationClip;
class DataNode;
class ReadContext;
class StateBehaviour;

/// What an animator can do: its parameters, and layers of states with the ways between them. Content writes it as
/// `.controller.json`; docs/content.md describes the format.
class AnimatorController final : public Asset
{
    ENGINE_TYPE_PLAIN(AnimatorController, Asset)

public:
    struct Trigger
    {
        bool set = false;
    };
    using Value = std::variant<bool, int, float, Trigger>;

    struct Parameter
    {
        std::string name;
        NameHash hash;
        Value initial;
    };

    struct Condition
    {
        enum class Test
        {
            Is,
            IsNot,
            Greater,
            Less,
            AtLeast,
            AtMost,
        };
        size_t parameter;
        Test test;
        float value; // for booleans and triggers 1
    };

    /// A way to another state.
    struct Transition
    {
        size_t target;
        std::vector<std::vector<Condition>> when; // all of one row
        float after;                              // when the state passes this normalised time; 0: at any time
        float fade;                               // seconds
    };

    /// A clip, or several between which a parameter blends.
    struct Motion
    {
        std::optional<size_t> clip{}; // among the controller's
        size_t parameter = 0;
        std::vector<Motion> parts{}; // by place
        float place = 0.0f;          // the parameter's value at which this part alone is seen
    };

    struct State
    {
        std::string name;
        NameHash hash = 0u;
        Motion motion{};
        float speed = 1.0f;
        std::optional<size_t> speedParameter{}; // multiplies it
        std::vector<std::unique_ptr<StateBehaviour>> behaviours{};
        std::vector<Transition> transitions{};
    };

    /// Where a layer's clips drive a value, they win over the layers before it.
    struct Layer
    {
        std::string name;
        float weight = 1.0f;
        std::vector<State> states;            // it begins in the first
        std::vector<Transition> fromAnywhere; // asked before those of the state
    };

    AnimatorController();
    ~AnimatorController() override;

    const std::vector<Parameter>& Parameters() const { return m_parameters; }
    const std::vector<Layer>& Layers() const { return m_layers; }
    /// Each once, in the order in which the content names them.
    const std::vector<Ref<AnimationClip>>& Clips() const { return m_clips; }

    void ReadContent(const DataNode& data, ReadContext& context);

private:
    friend class ControllerReader;

    std::vector<Parameter> m_parameters;
    std::vector<Layer> m_layers;
    std::vector<Ref<AnimationClip>> m_clips;
};

} // namespace engine
