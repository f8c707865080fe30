#pragma once

#include "engine/picture/drawing/GpuMesh.h"
#include "engine/picture/drawing/LampTurns.h"
#include "engine/picture/drawing/RenderView.h"
#include "engine/picture/drawing/RenderWorld.h"
#include "engine/picture/drawing/ShaderText.h"

#include <limits>
#include <span>
#include <string_view>
#include <vector>

namespace engine
{

class Material;
class Shader;
class ShaderProgram;
class ShaderValues;

/// What a frame cost. Benchmarks and the developer overlay read it.
struct PictureCounters
{
    size_t draws = 0;
    size_t triangles = 0;
    size_t shadowTriangles = 0; // of them, in shadow maps
    size_t stateChanges = 0;    // programs, materials and meshes
    size_t items = 0;           // that some camera saw
};

/// The state of a pass for what lets something of its background through. What thins out before the eye, as smoke does,
/// hides nothing else.
PassState SeeThrough(PassState state, bool thinsOut);

/// Sets culling, blending and depth for a pass, and touches only what differs from the last one.
class PassStateSwitch
{
public:
    void Apply(const PassState& state);
    /// Somebody else changed it.
    void Forget() { m_known = false; }

private:
    PassState m_state;
    bool m_known = false;
};

/// The bones of all skinned items, in one buffer for all passes of a frame.
class BonePalettes
{
public:
    void Upload(const RenderWorld& world);
    void Bind(const RenderItem& item) const;

private:
    GlBuffer m_buffer;
    std::unordered_map<const RenderItem*, size_t> m_offsets; // bytes
};

/// `lamps` are the frame's, in the order in which shaders know them; those that reach the item go along.
MeshInstance InstanceOf(const RenderItem& item, std::span<const RenderLight* const> lamps = {}, int mostLamps = 4);

/// The keywords that follow from what is drawn: bones, gloss, lamps, tint, and how it stands in the wind.
uint32_t KeywordsFor(const Shader& shader, const GpuMesh& mesh, const RenderItem& item, const MeshInstance& instance,
                     bool windy);

/// Everything one camera or light draws in one go: culled, sorted so that little has to be switched, equal neighbours
/// drawn together.
class DrawList
{
public:
    /// Which of the things that cast shadows to draw, and only those.
    enum class Casters
    {
        None, // no shadow map is drawn, but the picture
        Still,
        Moving,
    };
    struct Options
    {
        std::string_view pass = "Colour";
        uint32_t layers = ~0u;
        std::span<const std::string_view> keywords{}; // that the frame switches on for all shaders
        const Shader* replacement = nullptr;
        std::string_view replacementTag{};
        Casters casters = Casters::None;
        int mostLamps = 4;  // that light one thing
        bool windy = false; // what grows is moving
        // Metres from the eye: things further than the first grow transparent, and beyond the second nothing is drawn.
        float fadeFrom = std::numeric_limits<float>::max();
        float fadeTo = std::numeric_limits<float>::max();
        float meltsFrom = std::numeric_limits<float>::max(); // metres ahead; what reaches further melts into the sky
    };

    DrawList(GpuMeshes& meshes, const BonePalettes& bones, PassStateSwitch& state, PictureCounters& counters);

    void Gather(const RenderWorld& world, const Matrix4& worldToClip, const Vector3& eye, const Options& options,
                std::span<const RenderLight* const> lamps);
    template <typename Visitor>
    void ForEachItem(Visitor&& visit) const
    {
        for (const Entry& entry : m_entries)
            visit(*entry.item);
    }
    /// Draws what has a material order from `first` up to, not including, `end`.
    void Draw(int first, int end, const ShaderValues& globals);

private:
    struct Entry
    {
        uint64_t key; // order, then program, material, distance and mesh; from far to near where things shine through
        const RenderItem* item;
        const GpuMesh* mesh;
        const Material* material;
        const Shader* shader;
        const ShaderProgram* program;
        PassState state;
        uint32_t part;
        int order;
        size_t instance;
    };
    void Add(const RenderItem& item, const MeshInstance& instance, float distance, const Options& options);
    static uint64_t SortKey(const Entry& entry, float distance);
    static bool CanJoin(const Entry& a, const Entry& b);
    void DrawMesh(const Entry& entry, size_t count);
    void DrawSeenPatches(const Entry& entry);

    GpuMeshes& m_meshes;
    const BonePalettes& m_bones;
    PassStateSwitch& m_state;
    PictureCounters& m_counters;
    LampTurns m_lampTurns;
    Matrix4 m_worldToClip;
    std::vector<Entry> m_entries;
    std::vector<MeshInstance> m_instances; // of the items seen
    std::vector<MeshInstance> m_ordered;   // for each entry
    GlBuffer m_instanceBuffer;
};

} // namespace engine
