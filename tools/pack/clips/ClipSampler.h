#pragma once

#include "engine/animation/ClipData.h"
#include "engine/maths/Matrix.h"
#include "pack/meshes/MeshBuilder.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace pack
{

struct Blueprint;

using Motion = std::function<engine::Vector3(float time)>;

/// The movements of one node, in degrees, metres and shares. What is missing stays as the model has it.
struct NodeMotions
{
    std::optional<Motion> turn;
    std::optional<Motion> move;
    std::optional<Motion> size;
};

/// Turns movements into the keys of a clip: works them out many times a second, and then keeps those that matter.
class ClipSampler
{
public:
    /// `detail`: so many times finer than usual. The clip says how long it is, and whether it loops.
    ClipSampler(engine::ClipData& clip, float detail) : m_clip(clip), m_detail(detail) {}

    void Add(const std::string& node, const NodeMotions& motions);
    /// Lifts or lowers one node so that the model's lowest point always touches the ground, but for the node's own move
    /// up or down. With `flight` 1 the body keeps its height instead, and the feet leave the ground.
    void StandOnGround(const std::string& modelPath, const Blueprint& model, const std::string& node, float flight);
    /// Takes out keys that the blend between their neighbours gives anyway. Comes last.
    void Thin();

private:
    int SampleCount() const;
    float SampleTime(int sample) const; // seconds
    std::vector<float> HeightsOverGround(const Blueprint& model) const;

    engine::ClipData& m_clip;
    float m_detail;
};

/// Where each node of a model is at this time of a clip, in the model's space.
std::vector<engine::Matrix4> PoseNodes(const std::vector<ModelNode>& nodes, const engine::ClipData& clip, float time);

} // namespace pack
