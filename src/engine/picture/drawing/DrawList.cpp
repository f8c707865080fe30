/*
 * Turns the items of a world into sorted draw calls for one camera or one light. Gather culls the
 * items against the view, builds an instance for each one seen, lets Add split it into entries by
 * part and material, sorts these and uploads the instances in drawing order. Draw then walks the
 * entries, joins equal neighbours into one instanced call and switches programs, values, meshes
 * and GL state where they differ. It may run several times on one gathering, each time for another
 * range of orders. BonePalettes::Upload has to come before the draws of a frame, and the items
 * must stay alive until the last of them.
 */
#include "engine/picture/drawing/DrawList.h"

#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Shader.h"
#include "engine/picture/drawing/ShaderProgram.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace engine
{

namespace
{

constexpr size_t MostBones = 128; // as in Place.glsl
// A bone goes to the shader as three rows of four floats, 48 bytes, without the last row of its
// matrix.
constexpr size_t BoneSize = 3 * sizeof(Vector4);
// Metres from the eyes, as in Lit.glsl
constexpr float LeavesGiveWay = 4.5f;
constexpr float FiguresGiveWay = 0.22f;
constexpr float FormerFormAhead = 0.01f; // share of the way to the eye

// The fourth row is dropped, so the matrix has to be affine: a projection would lose its
// perspective here.
std::array<Vector4, 3> RowsOf(const Matrix4& matrix)
{
    std::array<Vector4, 3> rows;
    for (int row = 0; row < 3; ++row)
        rows[static_cast<size_t>(row)] = {matrix.At(row, 0), matrix.At(row, 1), matrix.At(row, 2), matrix.At(row, 3)};
    return rows;
}

/// The same in the picture, but over the form that takes its place.
void BringCloser(MeshInstance& instance, const Vector3& eye)
{
    // Each point p becomes 0.99 p + 0.01 eye. A point 10 metres away lands at 9.9 metres on the
    // same ray, so it covers the same pixel but is nearer in depth than an equal surface of the
    // other form.
    const float places[] = {eye.x, eye.y, eye.z};
    for (size_t row = 0; row < std::size(places); ++row)
        instance.rows[row] =
            instance.rows[row] * (1.0f - FormerFormAhead) + Vector4(0, 0, 0, places[row] * FormerFormAhead);
}

/// About its own place.
void Shrink(MeshInstance& instance, float left)
{
    // The last number of each row is the item's position and stays as it is. Scaling it too would
    // pull the item towards the origin of the world.
    for (Vector4& row : instance.rows)
        row = {row.x * left, row.y * left, row.z * left, row.w};
}

void ApplyBlend(PassState::Blend blend)
{
    if (blend == PassState::Blend::None)
    {
        glDisable(GL_BLEND);
        return;
    }
    glEnable(GL_BLEND);
    switch (blend)
    {
    case PassState::Blend::Alpha:
        // Alpha has its own factors so that the target gathers coverage: 0.5 drawn over 0.5 gives
        // 0.5 + 0.5 * 0.5 = 0.75. With the colour's factors it would stay at 0.5.
        glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        break;
    case PassState::Blend::Premultiplied:
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        break;
    case PassState::Blend::Add:
        glBlendFunc(GL_ONE, GL_ONE);
        break;
    case PassState::Blend::Multiply:
        glBlendFunc(GL_DST_COLOR, GL_ZERO);
        break;
    case PassState::Blend::None:
        break;
    }
}

// Testing and writing are decided together, because GL writes no depth while the test is off. A
// pass that writes without testing therefore keeps the test on, with GL_ALWAYS.
void ApplyDepth(const PassState& state)
{
    // Depth is written only while it is tested.
    if (state.depthTest == PassState::DepthTest::Always && !state.depthWrite)
    {
        // The depth mask stays as the last pass left it, which makes no difference to draws while
        // the test is off.
        glDisable(GL_DEPTH_TEST);
        return;
    }
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(state.depthTest == PassState::DepthTest::Always   ? GL_ALWAYS
                : state.depthTest == PassState::DepthTest::Nearer ? GL_LESS
                                                                  : GL_LEQUAL);
    glDepthMask(state.depthWrite);
}

// Squared distance from a point to the nearest place of a box, and 0 inside it. On each axis at
// most one of the two differences is positive: for a box from 0 to 2 and a point at 5 they are -5
// and 3, so 3 counts and gives 9.
float SquaredReach(const Bounds& bounds, const Vector3& point)
{
    const Vector3 outside = Max(bounds.Min() - point, Max(point - bounds.Max(), Vector3::Zero()));
    return outside.LengthSquared();
}

/// A renderer's own values may choose its sides: 0 shows both, 1 the inner one, 2 the outer one.
PassState::Cull CullOf(const RenderItem& item, PassState::Cull usual)
{
    constexpr std::array Sides = {PassState::Cull::None, PassState::Cull::Front, PassState::Cull::Back};
    static constexpr ShaderValueId Cull("_Cull");
    if (!item.values || !item.values->Has(Cull))
        return usual;
    // The number is an index into the array, and anything above 2 is taken as 2.
    return Sides[std::min(static_cast<size_t>(item.values->GetFloat(Cull)), Sides.size() - 1)];
}

} // namespace

// Blending is replaced whatever the pass asked for. Depth writing can only be taken away here: a
// pass that writes none stays that way.
PassState SeeThrough(PassState state, bool thinsOut)
{
    state.blend = PassState::Blend::Alpha;
    state.depthWrite = state.depthWrite && !thinsOut;
    return state;
}

// Compares with the state applied last, so it holds only while nobody sets these things in GL
// directly. Whoever does has to call Forget, after which the next call sets everything.
void PassStateSwitch::Apply(const PassState& state)
{
    if (!m_known || m_state.blend != state.blend)
        ApplyBlend(state.blend);
    if (!m_known || m_state.cull != state.cull)
    {
        state.cull == PassState::Cull::None ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
        // The winding is the same for all passes. It is set along with culling so that it returns
        // too after Forget.
        glFrontFace(GL_CW);
        glCullFace(state.cull == PassState::Cull::Front ? GL_FRONT : GL_BACK);
    }
    if (!m_known || m_state.depthTest != state.depthTest || m_state.depthWrite != state.depthWrite)
        ApplyDepth(state);
    if (!m_known || m_state.colourWrite != state.colourWrite)
        glColorMask(state.colourWrite, state.colourWrite, state.colourWrite, state.colourWrite);
    m_state = state;
    m_known = true;
}

// Rebuilds the offsets and the buffer from nothing. Items are known by their address, so an item
// that is moved in memory after this finds no bones in Bind.
void BonePalettes::Upload(const RenderWorld& world)
{
    m_offsets.clear();
    constexpr size_t step = 256; // no driver wants more
    std::vector<std::byte> bytes;
    for (const RenderItem* item : world.items)
    {
        if (item->bones.empty())
            continue;
        // Bones beyond the shader's 128 are left out, as the block has no room for them.
        const size_t count = std::min(item->bones.size(), MostBones);
        // Rounds up to the next multiple of 256, because GL binds a range only at an aligned
        // offset. After ten bones, 480 bytes, the next item starts at 512.
        const size_t offset = (bytes.size() + step - 1) / step * step;
        bytes.resize(offset + count * BoneSize);
        m_offsets.emplace(item, offset);
        // Taken after the resize, which may move the bytes. The pointer is good only until the
        // next item makes them grow.
        auto* rows = reinterpret_cast<std::array<Vector4, 3>*>(bytes.data() + offset);
        for (size_t bone = 0; bone < count; ++bone)
            rows[bone] = RowsOf(item->bones[bone]);
    }
    if (bytes.empty())
        return;
    // Bind names 128 * 48 = 6144 bytes whatever the item has. If the last one has ten bones, the
    // range would run past the end of the buffer without this tail.
    bytes.resize(bytes.size() + MostBones * BoneSize); // each binding spans a whole block
    if (!m_buffer.Exists())
        m_buffer.Create();
    glBindBuffer(GL_UNIFORM_BUFFER, m_buffer.Name());
    glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(bytes.size()), bytes.data(), GL_STREAM_DRAW);
}

// An item without bones has no offset and leaves the former binding in place, which its shader
// does not read as it lacks SKINNED.
void BonePalettes::Bind(const RenderItem& item) const
{
    const auto found = m_offsets.find(&item);
    if (found != m_offsets.end())
        glBindBufferRange(GL_UNIFORM_BUFFER, ShaderProgram::BonesBinding, m_buffer.Name(),
                          static_cast<GLintptr>(found->second), MostBones * BoneSize);
}

// Keeps references, so all four have to outlive the list. Several lists may share them, and with
// them one record of the GL state.
DrawList::DrawList(GpuMeshes& meshes, const BonePalettes& bones, PassStateSwitch& state, PictureCounters& counters)
    : m_meshes(meshes), m_bones(bones), m_state(state), m_counters(counters)
{}

// Throws away the former gathering. Entries keep pointers to items, meshes and materials, so the
// world may not change between this and the last Draw that belongs to it.
void DrawList::Gather(const RenderWorld& world, const Matrix4& worldToClip, const Vector3& eye, const Options& options,
                      std::span<const RenderLight* const> lamps)
{
    m_entries.clear();
    m_instances.clear();
    m_worldToClip = worldToClip;
    if (!lamps.empty())
        m_lampTurns.Begin(world);
    const Frustum frustum(worldToClip);
    for (const RenderItem* item : world.items)
    {
        // The picture and the shadow maps choose by different flags. Still and moving casters
        // exclude each other, so no item lands in both kinds of shadow map.
        const bool wanted = options.casters == Casters::None
                                ? item->inPicture
                                : item->castsShadow && item->moves == (options.casters == Casters::Moving);
        if (!wanted || !(options.layers >> item->layer & 1) || !item->mesh || !frustum.Sees(item->bounds))
            continue;
        // Measured to the nearest side of the box, and 0 with the eye inside it. A large house
        // thus fades only when its near wall is far enough.
        const float distance = std::sqrt(SquaredReach(item->bounds, eye));
        if (distance >= options.fadeTo)
            continue;
        // Add stores m_instances.size() as the index of an instance that is appended only
        // afterwards. The count of entries tells whether it is needed at all.
        const size_t before = m_entries.size();
        MeshInstance instance = InstanceOf(*item, lamps, options.mostLamps);
        if (!lamps.empty())
            m_lampTurns.Soften(*item, lamps, instance);
        // The size falls evenly to nothing at the eye: with thinWithin at 2, an item 0.5 metres
        // away has a quarter of its size. If thinWithin is 0 the condition fails, so nothing is
        // divided by it.
        if (distance < item->thinWithin)
            Shrink(instance, distance / item->thinWithin);
        // With 100 and 140 metres as limits, an item at 130 gets (140 - 130) / 40 = 0.25. Equal
        // limits never lead to a division by zero, because such an item was skipped above.
        if (distance > options.fadeFrom)
            instance.SetOpacity((options.fadeTo - distance) / (options.fadeTo - options.fadeFrom));
        if (item->opacity < 1.0f && options.casters == Casters::None)
        {
            // Both kinds of fading multiply: half an opacity of its own at a quarter by distance
            // leaves an eighth. Shadow maps ignore the item's own opacity.
            instance.SetOpacity(item->opacity * instance.Opacity());
            BringCloser(instance, eye);
        }
        Add(*item, instance, distance, options);
        // No material had a pass for this view. The instance is not kept, so the next item may use
        // the same index.
        if (m_entries.size() == before)
            continue;
        m_instances.push_back(instance);
        if (options.casters == Casters::None)
            item->seenInFrame = world.frame;
    }
    m_counters.items += m_instances.size();
    std::sort(m_entries.begin(), m_entries.end(), [](const Entry& a, const Entry& b) { return a.key < b.key; });

    // Joined entries read their instances one after another from the buffer, so these are copied
    // in sorted order, once per entry: an item of three parts appears three times. From here on
    // entry.instance counts in m_ordered, no longer in m_instances.
    m_ordered.clear();
    for (Entry& entry : m_entries)
    {
        m_ordered.push_back(m_instances[entry.instance]);
        entry.instance = m_ordered.size() - 1;
    }
    if (!m_instanceBuffer.Exists())
        m_instanceBuffer.Create();
    glBindBuffer(GL_ARRAY_BUFFER, m_instanceBuffer.Name());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_ordered.size() * sizeof(MeshInstance)), m_ordered.data(),
                 GL_STREAM_DRAW);
}

uint32_t KeywordsFor(const Shader& shader, const GpuMesh& mesh, const RenderItem& item, const MeshInstance& instance,
                     bool windy)
{
    uint32_t keywords = 0;
    // A skinned mesh whose item brings no bones is drawn without SKINNED, as a stiff one. BLENDED
    // is set only together with SKINNED.
    if (mesh.IsSkinned() && !item.bones.empty())
        keywords |= shader.KeywordBit("SKINNED") | (mesh.IsBlended() ? shader.KeywordBit("BLENDED") : 0);
    if (mesh.IsGlossy())
        keywords |= shader.KeywordBit("GLOSS");
    // InstanceOf fills the lamps from the front and numbers them from 1, so a 0 in the first place
    // means that there are none.
    if (instance.lamps[0] != 0)
        keywords |= shader.KeywordBit("LAMPS");
    if (instance.tint != 0xffffffff)
        keywords |= shader.KeywordBit("TINTED");
    if (windy && mesh.Sways())
        keywords |= shader.KeywordBit("SWAY");
    return keywords;
}

namespace
{

// Coats beyond the last material repeat it: with two materials, coat 3 takes the second. An empty
// list or a missing material gives the default one.
const Material& MaterialOf(const RenderItem& item, size_t coat)
{
    const Material* material =
        item.materials.empty() ? nullptr : item.materials[std::min(coat, item.materials.size() - 1)];
    return material ? *material : Material::Default();
}

/// None when the view draws all in one way, and this is nothing for it.
const Shader* ShaderOf(const Material& material, const DrawList::Options& options)
{
    const Shader& own = material.GetShader();
    if (!options.replacement)
        return &own;
    const std::string_view tag = options.replacementTag;
    // Without a tag the replacement draws everything. With one it draws just those materials whose
    // own shader has the same value for it, and null makes Add pass over the rest.
    return tag.empty() || own.Tag(tag) == options.replacement->Tag(tag) ? options.replacement : nullptr;
}

/// Near the eyes, which would look into a figure that they pass through; the player's own hands stay.
bool GivesWay(const RenderItem& item, const MeshInstance& instance, bool isHeld, float distance)
{
    // A figure that is tinted, partly transparent or held does not count as one here. It gives way
    // only if its item says so, and then at the leaves' distance.
    const bool isFigure = !item.bones.empty() && instance.IsOpaque() && instance.tint == 0xffffffff && !isHeld;
    return isFigure ? distance < FiguresGiveWay : item.givesWay && distance < LeavesGiveWay;
}

/// Metres along the view to the farthest corner of the box.
float DepthOf(const Bounds& bounds, const Matrix4& worldToClip)
{
    // The last row of a perspective matrix yields the depth along the view. With ahead (0, 0, 1),
    // a centre at depth 10 and extents of 2 the result is 12. Taking absolute values picks the
    // farthest corner for any direction.
    const Vector3 ahead(worldToClip.At(3, 0), worldToClip.At(3, 1), worldToClip.At(3, 2));
    const Vector3& size = bounds.extents;
    return Dot(ahead, bounds.centre) + worldToClip.At(3, 3) + std::abs(ahead.x) * size.x + std::abs(ahead.y) * size.y +
           std::abs(ahead.z) * size.z;
}

} // namespace

void DrawList::Add(const RenderItem& item, const MeshInstance& instance, float distance, const Options& options)
{
    const GpuMesh& mesh = m_meshes.Find(*item.mesh);
    const size_t parts = mesh.PartCount();
    // In the picture, materials beyond the number of parts cover the last part again. Two parts
    // with three materials give the parts 0, 1 and 1, the last of them one order later. Shadow
    // maps skip such coats.
    const size_t coats = options.casters == Casters::None ? std::max(parts, item.materials.size()) : parts;
    const bool melts = item.bones.empty() && DepthOf(item.bounds, m_worldToClip) > options.meltsFrom;
    for (size_t coat = 0; coat < coats; ++coat)
    {
        const size_t part = std::min(coat, parts - 1);
        const Material& material = MaterialOf(item, coat);
        const Shader* shader = ShaderOf(material, options);
        // A shader without the pass asked for gives -1 and the coat is skipped, which is how a
        // material stays out of shadow maps.
        const int pass = shader ? shader->FindPass(options.pass) : -1;
        const bool wouldShowTwice = item.opacity < 1.0f && material.Order() >= ShaderText::Transparent;
        if (pass < 0 || wouldShowTwice)
            continue;

        uint32_t keywords = material.KeywordBits() | shader->KeywordBits(options.keywords) |
                            KeywordsFor(*shader, mesh, item, instance, options.windy);
        const bool givesWay = GivesWay(item, instance, keywords & shader->KeywordBit("HELD"), distance);
        const bool thinsOut = givesWay && instance.tint != 0xffffffff; // others in a pattern of dots
        if (givesWay)
            keywords |= shader->KeywordBit("GIVES_WAY");
        else if (melts && material.Order() < ShaderText::Transparent)
            keywords |= shader->KeywordBit("TINTED"); // whose shaders know how

        PassState state = shader->State(pass);
        // Only the picture heeds the sides an item chooses; a shadow pass keeps its own.
        if (options.casters == Casters::None)
            state.cull = CullOf(item, state.cull);
        int order = material.Order() + static_cast<int>(coat - part); // what lies on top comes later
        // Reads order at the moment of the call, so that it can be raised between two calls. The
        // key is filled in after the entry exists, because SortKey reads it from there.
        const auto add = [&](const PassState& drawn) {
            m_entries.push_back({0, &item, &mesh, &material, shader, shader->Program(pass, keywords), drawn,
                                 static_cast<uint32_t>(part), order, m_instances.size()});
            m_entries.back().key = SortKey(m_entries.back(), distance);
        };
        if (!instance.IsOpaque() || thinsOut)
        {
            // Water counts as near as its nearest part, underfoot: a flame before the eyes would be drawn below it.
            order = std::max(order, ShaderText::Transparent + (thinsOut ? 1 : 0));
            state = SeeThrough(state, thinsOut);
        }
        else if (options.casters == Casters::None && keywords & shader->KeywordBit("FADES"))
        {
            // First where it stands: of all that fades only the nearest faces show, and not what is inside.
            order = std::max(order, ShaderText::Transparent + 1);
            // Two entries, the first for depth alone. Their orders differ by one, so among things
            // of the same order all depths are laid down before any colour is blended.
            PassState unseen = state;
            unseen.colourWrite = false;
            add(unseen);
            ++order;
            state = SeeThrough(state, false);
        }
        add(state);
    }
}

uint64_t DrawList::SortKey(const Entry& entry, float distance)
{
    // The order fills the top 16 bits and outranks everything else, so it has to lie between 0 and
    // 65535.
    const uint64_t key = static_cast<uint64_t>(entry.order & 0xffff) << 48;
    const uint64_t farness = std::bit_cast<uint32_t>(distance); // orders like the number, as it is not negative
    // Inverted bits put the far before the near, as blending needs. Programs and materials do not
    // count here.
    if (entry.order >= ShaderText::Transparent)
        return key | (~farness & 0xffffffff) << 16;
    // Eight bits of an address. Two programs may share them and then alternate in the list, which
    // costs switches but no correctness, as Draw compares the pointers themselves.
    const auto mixed = [](const void* pointer) { return reinterpret_cast<uintptr_t>(pointer) >> 4 & 0xff; };
    // The exponent alone stands for distance: everything from 4 to just under 8 metres is equal
    // and is grouped by program, material, mesh and part. Nearer groups come first and hide what
    // lies behind them.
    return key | (farness >> 23 & 0xff) << 40 | mixed(entry.program) << 32 | mixed(entry.material) << 24 |
           (static_cast<uint64_t>(entry.item->mesh->InstanceId()) & 0xffff) << 8 | (entry.part & 0xff);
}

// Lamps are taken in the order given until there are enough, so the caller has to put the most
// important first. A negative limit counts as 0.
MeshInstance InstanceOf(const RenderItem& item, std::span<const RenderLight* const> lamps, int mostLamps)
{
    MeshInstance instance;
    std::ranges::copy(RowsOf(item.localToWorld), instance.rows);
    instance.tint = item.tint;
    const size_t most = std::min(instance.lamps.size(), static_cast<size_t>(std::max(mostLamps, 0)));
    size_t count = 0;
    for (size_t lamp = 0; lamp < lamps.size() && count < most; ++lamp)
    {
        const RenderLight& light = *lamps[lamp];
        // A lamp is stored as its index plus one, as 0 stands for none. Torches are passed over
        // here; the frame's TORCH keyword tells shaders of them.
        if (light.kind != LightKind::Torch && SquaredReach(item.bounds, light.position) < light.range * light.range)
            instance.lamps[count++] = static_cast<uint8_t>(lamp + 1);
    }
    return instance;
}

// Joined items share one call and differ in their instance alone, so neither may have bones or
// values of its own, nor patches that are culled one by one. Culling sides need no comparison, as
// they differ from the pass only through such values.
bool DrawList::CanJoin(const Entry& a, const Entry& b)
{
    return a.mesh == b.mesh && a.part == b.part && a.material == b.material && a.program == b.program &&
           a.state.blend == b.state.blend && a.state.colourWrite == b.state.colourWrite &&
           a.mesh->Patches(a.part).empty() && a.item->bones.empty() && b.item->bones.empty() && !a.item->values &&
           !b.item->values;
}

// Needs a Gather before it. The remembered program, material and mesh start empty in each call,
// because others may have drawn in between.
void DrawList::Draw(int first, int end, const ShaderValues& globals)
{
    const ShaderProgram* program = nullptr;
    const Material* material = nullptr;
    const ShaderValues* values = nullptr;
    const GpuMesh* mesh = nullptr;
    for (size_t i = 0; i < m_entries.size();)
    {
        const Entry& entry = m_entries[i];
        size_t next = i + 1;
        while (next < m_entries.size() && CanJoin(entry, m_entries[next]))
            ++next;
        const size_t count = next - i;
        // Steps over the whole run before the order is looked at, so a run outside the range is
        // skipped in one go.
        i = next;
        if (entry.order < first || entry.order >= end)
            continue;

        if (entry.program != program || entry.material != material || entry.item->values != values)
        {
            if (entry.program != program)
                entry.program->Use();
            program = entry.program;
            material = entry.material;
            values = entry.item->values;
            // From the most particular to the most general. The first is null for an item without
            // values of its own.
            const ShaderValues* sources[] = {values, &material->Values(), &globals, &entry.shader->Defaults()};
            program->Apply(sources);
            ++m_counters.stateChanges;
        }
        m_state.Apply(entry.state);
        if (entry.mesh != mesh)
        {
            mesh = entry.mesh;
            mesh->Bind();
            ++m_counters.stateChanges;
        }
        // Each item with bones has its own range in the buffer. CanJoin keeps such items apart, so
        // this run has just one.
        if (!entry.item->bones.empty())
            m_bones.Bind(*entry.item);
        if (mesh->Patches(entry.part).empty())
            DrawMesh(entry, count);
        else
            DrawSeenPatches(entry);
    }
}

void DrawList::DrawMesh(const Entry& entry, size_t count)
{
    // The run's instances lie side by side from the first one on: with entry.instance at 5 and a
    // count of 3 the call reads 5, 6 and 7.
    const size_t offset = entry.instance * sizeof(MeshInstance);
    m_counters.triangles += entry.mesh->Draw(entry.part, m_instanceBuffer, offset, count);
    ++m_counters.draws;
}

// Brings the frustum into the mesh's own space once, instead of moving the box of each patch into
// the world.
void DrawList::DrawSeenPatches(const Entry& entry)
{
    const Frustum frustum(m_worldToClip * entry.item->localToWorld); // as the mesh itself would put it
    MeshData::SubMesh run;
    const auto finishRun = [&] {
        if (run.indexCount == 0)
            return;
        m_counters.triangles += entry.mesh->Draw(run, m_instanceBuffer, entry.instance * sizeof(MeshInstance), 1);
        ++m_counters.draws;
    };
    for (const MeshPatch& patch : entry.mesh->Patches(entry.part))
    {
        if (!frustum.Sees(patch.bounds))
            continue;
        // Patches that follow each other in the index buffer grow into one call. Of four patches
        // of 300 indices with the third unseen, 0 to 599 and 900 to 1199 are drawn.
        if (run.firstIndex + run.indexCount != patch.firstIndex)
        {
            finishRun();
            run = {patch.firstIndex, 0};
        }
        run.indexCount += patch.indexCount;
    }
    // The loop sends a run only when a gap follows, so the last one is still waiting here.
    finishRun();
}

} // namespace engine
