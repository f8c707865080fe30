/*
 * Paints the views of a frame: shadows first, then solid things, the sky, what shines through,
 * sprites and the canvases that stand in the world. BeginFrame uploads the bones and resets what
 * holds for one frame; then come Draw for each view, Finish to bring the light to the screen, and
 * EndFrame. Each view picks its lamps and keywords and fills m_frame, the block of values that
 * shaders read from a buffer. All painters inside work through one record of the GL state and,
 * where they count, one set of counters. The shadow map of still things outlives the frame and is
 * redrawn only when it moves or its casters change.
 */
#include "engine/picture/drawing/FramePainter.h"

#include "base/Math.h"
#include "base/Sort.h"
#include "engine/maths/Numbers.h"
#include "engine/picture/Material.h"
#include "engine/picture/Shader.h"
#include "engine/picture/drawing/ShaderProgram.h"
#include "engine/time/FramePart.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine
{

namespace
{

FramePart g_culling("Culling");
FramePart g_drawing("Drawing");

// One past the largest order that the 16 bits of a sort key can hold.
constexpr int EndOfOrders = 1 << 16;
// Eyes closer together than this use the same shadow map.
constexpr float SharedShadowReach = 1.0f; // metres
constexpr float DissolvingFog = 1.4f;     // multiples of the fog's end at which the last outline is gone
constexpr float MeltsFrom = 0.88f;        // share of the way to where sight ends, as in Fog.glsl
constexpr int SkyCorners = 16 * 36 * 6;   // as in Sky.glsl
constexpr int ShadowBorder = 2;           // texels that stay lit, and with them everything beyond the map

/// The whole pixels that a share of a target covers.
struct PixelArea
{
    // The place is declared before the size because members are initialised in this order, and
    // width and height subtract it.
    int x;
    int y;
    int width;
    int height;

    // Both edges are rounded, and the size is what lies between them. Two halves of a target 101
    // pixels wide become 50 and 51 pixels, so neighbouring views meet without a gap or an overlap.
    PixelArea(const Rect& share, const RenderTexture& target)
        : x(static_cast<int>(share.x * target.Width())), y(static_cast<int>(share.y * target.Height())),
          width(static_cast<int>(share.MaxX() * target.Width()) - x),
          height(static_cast<int>(share.MaxY() * target.Height()) - y)
    {}
};

// The strongest channel counts in full within the light's range and falls off beyond it. A light
// of strength 3 whose range ends 2 metres before the eye counts as 3 / (1 + 2) = 1.
float Brightness(const RenderLight& light, const Vector3& eye)
{
    const float distance = Distance(light.position, eye);
    const Vector3& c = light.colour;
    return std::max({c.x, c.y, c.z}) / (1.0f + std::max(distance - light.range, 0.0f));
}

/// A number that changes when other things stand in the light. Levels of detail may change without that.
uint64_t StillCasters(const RenderWorld& world, const Matrix4& worldToClip, uint32_t layers)
{
    const Frustum frustum(worldToClip);
    uint64_t sum = 0;
    // A sum does not depend on the order of the items, and it may wrap around. The 1 is added so
    // that thing 0 changes it too.
    for (const RenderItem* item : world.items)
        if (item->castsShadow && !item->moves && layers >> item->layer & 1 && item->mesh && frustum.Sees(item->bounds))
            sum += (static_cast<uint64_t>(item->thing) + 1) * 0x9e3779b97f4a7c15;
    return sum;
}

} // namespace

// The passes and lists share m_state, so each of them knows what the others have set and skips
// only what is really in place.
FramePainter::FramePainter()
    : m_screenPass(m_state), m_finish(m_screenPass, m_targets), m_canvases(m_state, m_counters),
      m_sprites(m_state, m_counters), m_shadowList(m_meshes, m_bones, m_state, m_counters),
      m_viewList(m_meshes, m_bones, m_state, m_counters)
{}

// Has to come before the first Draw of a frame. Others may have used GL since the last one, so the
// known state is forgotten, and the views of this frame may not take over a shadow map from an
// earlier frame without drawing it.
void FramePainter::BeginFrame(const RenderWorld& world)
{
    m_counters = {};
    m_state.Forget();
    m_shadowDrawn = false;
    m_viewKeywords.clear();
    m_bones.Upload(world);
    Texture::SetLimit(quality.textureLimit);
}

// Belongs after the last draw of the frame, as the entries of the draw lists point to meshes that
// m_meshes gave out.
void FramePainter::EndFrame()
{
    m_meshes.Sweep();
    m_canvases.Sweep();
    m_targets.Sweep();
}

// The position of a lamp in the result is its index in the frame's arrays and, plus one, its
// number in every instance. Gather has to be given this same list.
FramePainter::Lamps FramePainter::ChooseLamps(const RenderWorld& world, const RenderView& view)
{
    Lamps lamps;
    const Frustum frustum(view.WorldToClip());
    const RenderLight* torch = nullptr;
    for (const RenderLight* light : world.lights)
    {
        const Vector3 reach(light->range, light->range, light->range);
        // The sun is kept wherever the view looks, and of several the last one counts. Other
        // lights have to touch the frustum with a cube as large as their range.
        if (light->kind == LightKind::Sun)
            lamps.sun = light;
        else if (!frustum.Sees({light->position, reach}))
            continue;
        else if (light->kind == LightKind::Torch && !torch)
            torch = light;
        else
            lamps.others.push_back(light);
    }
    // Stable, so that lamps of equal brightness keep the world's order and do not change places
    // between frames.
    base::StableSort(lamps.others, [&](const RenderLight* a, const RenderLight* b) {
        return Brightness(*a, view.position) > Brightness(*b, view.position);
    });
    // Goes in front after the sorting, whatever its brightness. ChooseKeywords looks for a torch
    // only in the first place, and the cut below can then never remove it.
    if (torch)
        lamps.others.insert(lamps.others.begin(), torch);
    if (lamps.others.size() > FrameValues::MostLamps)
        lamps.others.resize(FrameValues::MostLamps);
    return lamps;
}

// Shaders see m_frame only as it was at the last upload, so a change needs another call. Each call
// gives the buffer new contents, while draws issued before keep the old ones.
void FramePainter::UploadFrame()
{
    if (!m_frameBuffer.Exists())
        m_frameBuffer.Create();
    glBindBuffer(GL_UNIFORM_BUFFER, m_frameBuffer.Name());
    glBufferData(GL_UNIFORM_BUFFER, sizeof(m_frame), &m_frame, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, ShaderProgram::FrameBinding, m_frameBuffer.Name());
}

// Fills the frame for one view. It has to follow DrawShadows, which puts the values of the light's
// view into the same fields.
void FramePainter::UploadFrame(const RenderWorld& world, const RenderView& view, const Lamps& lamps,
                               const RenderTexture& target)
{
    m_frame.eyeToClip = view.EyeToClip();
    m_frame.clipToEye = m_frame.eyeToClip.Inverse();
    m_frame.eye = Vector4(view.position, world.time);
    m_frame.eyeRight = Vector4(view.rotation * Vector3::Right(), 0.0f);
    m_frame.eyeUp = Vector4(view.rotation * Vector3::Up(), 0.0f);
    m_frame.eyeForward = Vector4(view.rotation * Vector3::Forward(), 1.0f / view.farPlane);
    m_frame.eyeLight = Vector4(view.eyeLight, 0.0f);
    const float width = static_cast<float>(target.Width());
    const float height = static_cast<float>(target.Height());
    // The inverse size goes along, so that shaders can turn pixels into shares without dividing.
    m_frame.pictureSize = {width, height, 1.0f / width, 1.0f / height};

    // Points towards the sun, against the direction of its light. Without a sun it points up and
    // the colour is black, so the shaders still get a vector with a length.
    m_frame.sunDirection = Vector4(lamps.sun ? -lamps.sun->direction.Normalised() : Vector3::Up(), 1.0f);
    m_frame.sunColour = Vector4(lamps.sun ? lamps.sun->colour : Vector3::Zero(), 0.0f);
    world.look.WriteTo(m_frame);
    grade.WriteTo(m_frame, world.frame);
    // Comes after the grade has been written, as it adds to the value found there. A view without
    // a vignette loses the grade's share as well.
    m_frame.gradeCurve.w = view.vignette ? m_frame.gradeCurve.w + effects.vignette : 0.0f;

    // A view with fewer lamps than the last would otherwise keep the colours of the old ones.
    // Their places and directions may stay, as black light adds nothing.
    std::ranges::fill(m_frame.lightColours, Vector4()); // water mirrors all there are
    for (size_t i = 0; i < lamps.others.size(); ++i)
    {
        const RenderLight& light = *lamps.others[i];
        const bool allRound = light.kind == LightKind::Point;
        m_frame.lightPlaces[i] = Vector4(light.position, std::max(light.range, 0.01f));
        m_frame.lightColours[i] = Vector4(light.colour, light.flatness);
        // The cosine of half the opening angle: a spot of 60 degrees sends cos 30, about 0.87.
        // Lamps that shine all round send 0.
        m_frame.lightDirections[i] =
            Vector4(light.direction.Normalised(), allRound ? 0.0f : base::Cos(light.spotAngle / 2 * DegreesToRadians));
    }
    m_frame.PrepareStreaks();
    UploadFrame();
}

// Adds one kind of caster to a map without clearing it, so the caller has to prepare what lies
// below.
void FramePainter::DrawCasters(const RenderWorld& world, const RenderTexture& map, DrawList::Casters casters)
{
    DrawList::Options options{.pass = "Shadow", .layers = m_shadowLayers, .casters = casters};
    // A low sun sees a whole crowd beyond the map, whose shadows are too short to reach into it.
    if (casters == DrawList::Casters::Moving)
        options.fadeTo = quality.shadowDistance;
    // Distances are measured from the eye of the view and not from the light. No lamps are passed,
    // as depth needs none.
    m_shadowList.Gather(world, m_shadow.WorldToClip(), m_shadowEye, options, {});
    map.BindForDrawing();
    glEnable(GL_SCISSOR_TEST);
    // Keeps the casters off the border: a map of 2048 by 1536 is drawn from 2, 2 on over 2044 by
    // 1532 texels.
    glScissor(ShadowBorder, ShadowBorder, map.Width() - 2 * ShadowBorder, map.Height() - 2 * ShadowBorder);
    // Stops before the transparent orders, so what shines through throws no shadow.
    m_shadowList.Draw(0, ShaderText::Transparent, m_globals);
    glDisable(GL_SCISSOR_TEST);
}

/// Of a map that is so wide. Software drivers compile other shaders for one whose width or height is no power of two.
int FramePainter::HeightOfShadows(int width) const
{
    // A width of 2048 gives a height of 1536 with soft shadows and 1024 without. WarmUp asks here
    // too, so that its small map has the same shape.
    return quality.softShadows ? width * 3 / 4 : width / 2;
}

void FramePainter::DrawShadows(const RenderWorld& world, const RenderView& view, const RenderLight& sun)
{
    // Cameras at one place, as the eye and the hands are, share a map.
    if (m_shadowDrawn && Distance(m_shadowEye, view.position) < SharedShadowReach)
        return;
    // Compared before m_shadowEye takes the new place, so this is about the map drawn last, often
    // that of the frame before. Further down it decides whether the earlier map may still be
    // shown.
    const bool isNearLast = Distance(m_shadowEye, view.position) < SharedShadowReach;
    m_shadowDrawn = true;
    m_shadowEye = view.position;
    m_shadowLayers = view.layers;
    if (quality.lateShadows)
        m_shadow.PutAside();
    const size_t trianglesBefore = m_counters.triangles;
    const bool moved = m_shadow.Place(view.position, view.rotation * Vector3::Forward(), -sun.direction.Normalised(),
                                      quality.shadowDistance, quality.shadowSize, HeightOfShadows(quality.shadowSize));
    // Points reach the matrix relative to the eye, so the translation adds its place again before
    // the light's matrix applies.
    m_frame.eye = Vector4(view.position, world.time);
    m_frame.eyeToClip = m_shadow.WorldToClip() * Matrix4::Translation(view.position);
    UploadFrame();

    // Asked after the map has its new place, because casters outside it do not count.
    const uint64_t casters = StillCasters(world, m_shadow.WorldToClip(), view.layers);
    // Most of the work is saved here: as long as the map stays put and the same still things stand
    // in it, the old still map serves on.
    if (moved || casters != m_stillCasters)
    {
        m_stillCasters = casters;
        m_shadow.StillMap().BindForDrawing();
        // No scissor is active, so the border is cleared as well and stays lit.
        ClearBound(false, true, {});
        DrawCasters(world, m_shadow.StillMap(), DrawList::Casters::Still);
        // The still map has new contents, so whatever was copied from the old one no longer fits.
        m_shadow.ForgetMaps();
    }
    // Puts still shadows back where moving things were drawn before, and clears that record. The
    // moving casters then go on top, so the two steps cannot change places.
    CopyStillShadows();
    DrawCasters(world, m_shadow.Map(), DrawList::Casters::Moving);
    // The shadow list now holds the moving casters of this map. Their areas are noted for the next
    // copy; one left out would leave its old shadow behind.
    m_shadowList.ForEachItem(
        [this](const RenderItem& item) { m_shadow.Touched().Touch(m_shadow.WorldToClip(), item.bounds); });
    m_shownShadow = &m_shadow.Map();
    m_frame.shadowMatrix = m_shadow.WorldToMap();
    if (quality.lateShadows && isNearLast && m_shadow.EarlierMap())
    {
        // Map and matrix have to change together. The map just drawn is kept back and the earlier
        // one is shown, but only while the eye is near the place it was drawn for.
        m_shownShadow = m_shadow.EarlierMap();
        m_frame.shadowMatrix = m_shadow.WorldToEarlierMap();
        LetGoOfTargets();
    }
    // The difference takes in both kinds of casters. These triangles stay in the total as well.
    m_counters.shadowTriangles += m_counters.triangles - trianglesBefore;
}

/// Drawn, because software drivers copy depth by hand, and wait for the last frame to do so.
void FramePainter::CopyStillShadows()
{
    const Shader& copy = Shader::BuiltIn("Copy");
    ShaderValues still;
    still.Set("Depth", &m_shadow.StillMap());
    const ShaderValues* sources[] = {&still};
    m_shadow.Map().BindForDrawing();
    glEnable(GL_SCISSOR_TEST);
    // Each area is a full pass cut down by the scissor, so the effort grows with what moving
    // things touched and not with the size of the map.
    for (const TouchedSquares::Area& area : m_shadow.Touched().Areas())
    {
        glScissor(area.x, area.y, area.width, area.height);
        m_screenPass.Draw(copy, copy.FindPass("Depth"), 0, sources);
    }
    glDisable(GL_SCISSOR_TEST);
    // Only after the copy, or the squares still to be restored would be lost.
    m_shadow.Touched().TouchNone();
}

/// Software drivers wait for all they have to draw before they read from a target that one of their batches names, be
/// it long drawn. They fill the oldest batch again first, and every target begins one: with this one more, none is left
/// that names the earlier shadows.
void FramePainter::LetGoOfTargets()
{
    RenderTexture& nothing = m_targets.Take({8, 8});
    Clear(nothing, Colour::Black());
    m_targets.Return(nothing);
}

// Only the first component of the wind decides, and a wind that was never set counts as calm.
// WarmUp asks the same question, so it skips the programs that will not be drawn.
bool FramePainter::IsWindy() const
{
    static constexpr ShaderValueId Wind("_Wind");
    return m_globals.Has(Wind) && m_globals.GetVector(Wind).x != 0.0f;
}

void FramePainter::ClearBound(bool colour, bool depth, const Colour& value)
{
    // Clearing obeys the write masks. After a pass that wrote no colour or no depth, the old
    // contents would survive, so the default state comes first. An active scissor limits the
    // clearing too, which the clearing of a view relies on.
    m_state.Apply({});
    glClearColor(value.r, value.g, value.b, value.a);
    glClear((colour ? GL_COLOR_BUFFER_BIT : 0u) | (depth ? GL_DEPTH_BUFFER_BIT : 0u));
}

void FramePainter::Clear(const RenderTexture& target, const Colour& colour)
{
    target.BindForDrawing();
    ClearBound(true, true, colour);
}

void FramePainter::Clear(const RenderView& view, const RenderTexture& target)
{
    if (view.clear == CameraClear::Nothing)
        return;
    // Such a target holds linear light, so the camera's colour is converted for it. For others it
    // goes in as it is.
    const bool light = target.GetSettings().format == RenderTexture::Format::Light;
    const PixelArea area(view.viewport, target);
    glEnable(GL_SCISSOR_TEST); // other cameras may have drawn beside it
    glScissor(area.x, area.y, area.width, area.height);
    ClearBound(view.clear != CameraClear::DepthOnly, true, light ? view.clearColour.Linear() : view.clearColour);
    glDisable(GL_SCISSOR_TEST);
}

// Starts again from the common keywords for each view. The result stays after the view is drawn,
// and DrawPart and WarmUp-free draws of single items use it as the last view left it.
void FramePainter::ChooseKeywords(const RenderWorld& world, const RenderView& view, const Lamps& lamps, bool shadows,
                                  bool graded)
{
    m_viewKeywords.assign(m_keywords.begin(), m_keywords.end());
    if (graded)
        m_viewKeywords.push_back("GRADED");
    // One or the other, never both, as each names a different way to read the map.
    if (shadows)
        m_viewKeywords.push_back(quality.softShadows ? "SOFT_SHADOWS" : "SHADOWS");
    if (!lamps.others.empty() && lamps.others[0]->kind == LightKind::Torch)
        m_viewKeywords.push_back("TORCH");
    // A view with a light of its own at the eye marks what it draws as held, which in the draw
    // list keeps figures from giving way as they come close.
    if (view.eyeLight != Vector3::Zero())
        m_viewKeywords.push_back("HELD");
    if (world.look.stars > 0.0f)
        m_viewKeywords.push_back("STARS");
    if (world.look.moon.strength > 0.0f)
        m_viewKeywords.push_back("MOON");
}

void FramePainter::Bind(const RenderView& view, const RenderTexture& target, bool shadows) const
{
    target.BindForDrawing();
    const PixelArea area(view.viewport, target);
    glViewport(area.x, area.y, area.width, area.height);
    // Without shadows the unit keeps its old texture. The check also matters because m_shownShadow
    // is set only once a map has been drawn.
    if (!shadows)
        return;
    glActiveTexture(GL_TEXTURE0 + ShaderProgram::ShadowMapUnit);
    glBindTexture(GL_TEXTURE_2D, m_shownShadow->Prepare());
}

// Shadows come first because they bind their own targets and write to m_frame. The full upload
// afterwards restores the view's values and carries the shadow matrix along.
void FramePainter::Draw(const RenderWorld& world, const RenderView& view, const RenderTexture& target,
                        const std::function<void()>& first)
{
    const Lamps lamps = ChooseLamps(world, view);
    const bool shadows = quality.shadowSize > 0 && lamps.sun && lamps.sun->castsShadow;
    if (shadows)
        DrawShadows(world, view, *lamps.sun);
    UploadFrame(world, view, lamps, target);
    // Only a view that does not draw into a light target is graded as it is drawn.
    ChooseKeywords(world, view, lamps, shadows, target.GetSettings().format != RenderTexture::Format::Light);

    Bind(view, target, shadows);
    Clear(view, target);
    if (first)
    {
        first();
        // What was called may have bound another target or another texture, so both are bound
        // again.
        Bind(view, target, shadows);
    }
    DrawThings(world, view, lamps);
}

void FramePainter::DrawThings(const RenderWorld& world, const RenderView& view, const Lamps& lamps)
{
    DrawList::Options options{.layers = view.layers,
                              .keywords = m_viewKeywords,
                              .replacement = view.replacement,
                              .replacementTag = view.replacementTag,
                              .mostLamps = quality.lamps,
                              .windy = IsWindy(),
                              .meltsFrom = view.farPlane * MeltsFrom};
    if (world.look.fogThickest >= 1.0f)
    {
        // What such fog hides would still stand out against the sky.
        options.fadeFrom = world.look.fogEnd;
        // For fog that ends at 100 metres things are gone at 140, and at 120 they are half
        // transparent. Thinner fog never hides them wholly, so there they stay solid.
        options.fadeTo = world.look.fogEnd * DissolvingFog;
    }
    // The list keeps no copy of the lamps, only their numbers in its instances, which match the
    // order that UploadFrame wrote.
    g_culling.Measure([&] { m_viewList.Gather(world, view.WorldToClip(), view.position, options, lamps.others); });
    g_drawing.Measure([&] { DrawGathered(world, view); });
}

// The sky follows the solid things, so it need not be painted where they cover it, and comes
// before everything transparent, which has to blend with it.
void FramePainter::DrawGathered(const RenderWorld& world, const RenderView& view)
{
    m_viewList.Draw(0, ShaderText::Transparent, m_globals);
    if (view.clear == CameraClear::Sky)
        DrawSky(world);
    m_viewList.Draw(ShaderText::Transparent, EndOfOrders, m_globals);
    DrawSprites(world, view);
    // Canvases in front or on the screen are passed over here, as they are not placed by the
    // view's matrix.
    for (const RenderCanvas* canvas : world.canvases)
        if (!canvas->inFront && !canvas->onScreen && view.layers >> canvas->layer & 1)
            m_canvases.Draw(*canvas, view.WorldToClip(), m_globals);
}

void FramePainter::DrawSky(const RenderWorld& world)
{
    const Shader& sky = Shader::BuiltIn("Sky");
    const uint32_t keywords = sky.KeywordBits(m_viewKeywords);
    const ShaderValues* sources[] = {&m_globals, &sky.Defaults()};
    // The corners are counted, not stored: 16 * 36 * 6 makes 3456, and the shader has to place
    // them from their number alone.
    m_screenPass.Draw(sky, sky.FindPass("Colour"), keywords, sources, SkyCorners);
    if (world.look.clouds > 0.0f)
        m_atmosphere.DrawClouds(m_state, keywords, m_globals);
}

void FramePainter::DrawSprites(const RenderWorld& world, const RenderView& view)
{
    // A copy, so that fog banks can join for this view without entering the world's own list.
    std::vector<const RenderSprites*> kinds = world.sprites;
    const bool outdoors = view.clear == CameraClear::Sky;
    if (outdoors && quality.fogBanks && world.look.fogBanks.strength > 0.0f)
        kinds.push_back(&m_atmosphere.FogBanks(world, view));
    m_sprites.Draw(kinds, world.frame, view, m_viewKeywords, m_globals);
}

void FramePainter::Finish(const RenderTexture& light, const RenderTexture& screen)
{
    // Has to come first, as both the meter and the finish read the light as a texture.
    light.Resolve();
    if (effects.tones.meter)
        effects.tones.meter->Measure(light);
    m_finish.Draw(light, screen, effects, quality);
}

void FramePainter::Draw(const RenderCanvas& canvas, const Matrix4& placementToClip, const RenderTexture& target,
                        uint32_t firstIndex)
{
    target.BindForDrawing();
    m_canvases.Draw(canvas, placementToClip, m_globals, firstIndex);
}

// Draws a single item outside the lists, into whatever target is bound. It relies on the frame
// values and keywords of the last view and on bones uploaded in BeginFrame. A part or pass beyond
// the last one draws nothing.
void FramePainter::DrawPart(const RenderItem& item, size_t part, const Material& material, int pass)
{
    const GpuMesh& mesh = m_meshes.Find(*item.mesh);
    const Shader& shader = material.GetShader();
    if (part >= mesh.PartCount() || pass >= shader.PassCount())
        return;
    if (mesh.IsSkinned() && item.bones.empty())
        return; // nobody stands like that, but the mesh is ready now
    // No lamps are given, so the item is lit without them and LAMPS is not asked for.
    const MeshInstance instance = InstanceOf(item);
    const uint32_t keywords = material.KeywordBits() | shader.KeywordBits(m_viewKeywords) |
                              KeywordsFor(shader, mesh, item, instance, IsWindy());
    const ShaderProgram* program = shader.Program(pass, keywords);
    program->Use();
    m_state.Apply(shader.State(pass));
    const ShaderValues* sources[] = {item.values, &material.Values(), &m_globals, &shader.Defaults()};
    program->Apply(sources);
    m_bones.Bind(item);

    if (!m_singleInstance.Exists())
        m_singleInstance.Create();
    glBindBuffer(GL_ARRAY_BUFFER, m_singleInstance.Name());
    glBufferData(GL_ARRAY_BUFFER, sizeof(instance), &instance, GL_STREAM_DRAW);
    mesh.Bind();
    m_counters.triangles += mesh.Draw(part, m_singleInstance, 0, 1);
    ++m_counters.draws;
}

namespace
{

/// A triangle without a size, of vertices as such a shader reads them.
GpuMesh Nothing(const Shader& shader, uint32_t keywords)
{
    MeshData data;
    data.positions.resize(3);
    data.indices = {0, 1, 2};
    // Drivers compile for a layout of vertices, so the empty triangle carries weights where the
    // shader expects bones and texture places otherwise.
    if (keywords & shader.KeywordBit("SKINNED"))
        data.boneWeights.resize(3);
    else
        data.texture[0].resize(3);
    return GpuMesh(data);
}

/// In which the draw list uses a pass with these keywords: what is tinted may fade in, other things fade by themselves.
std::vector<PassState> StatesOf(const Shader& shader, int pass, uint32_t keywords)
{
    // Follows the choices of DrawList::Add and has to change with them. Otherwise a state is
    // warmed that nobody uses, and the real one is compiled in the middle of the game.
    PassState state = shader.State(pass);
    const bool isTinted = keywords & shader.KeywordBit("TINTED");
    const bool fades = keywords & shader.KeywordBit("FADES");
    if (pass == shader.FindPass("Shadow") || !(isTinted || fades))
        return {state};
    if (isTinted && keywords & shader.KeywordBit("GIVES_WAY"))
        return {SeeThrough(state, true)};
    const PassState seen = SeeThrough(state, false);
    // Something tinted needs the plain state and the blended one. Something that fades needs depth
    // alone and then the blended one.
    state.colourWrite = !fades; // first only where it stands
    return {state, seen};
}

} // namespace

/// Software drivers compile a shader only when it first draws, for this kind of target, of vertices and of blending.
bool FramePainter::WarmUp(const Shader& shader, uint32_t keywords, const RenderTexture& target, bool keeps)
{
    // False tells the caller that nothing was drawn, here because the setting leaves this shader
    // unused.
    if (!quality.finishing && &shader == &Shader::BuiltIn("Finish"))
        return false;
    if (!IsWindy() && keywords & shader.KeywordBit("SWAY"))
        return false; // then the same without it will be drawn
    m_state.Forget();
    const bool isOfSprites = &shader == &Shader::BuiltIn("Sprites");
    const GpuMesh nothing = Nothing(shader, keywords);
    const MeshInstance instance;
    if (!m_singleInstance.Exists())
        m_singleInstance.Create();
    glBindBuffer(GL_ARRAY_BUFFER, m_singleInstance.Name());
    glBufferData(GL_ARRAY_BUFFER, sizeof(instance), &instance, GL_STREAM_DRAW);
    UploadFrame();

    constexpr int Shrinking = 64; // itself a power of two, so the small map is one where the real one is
    // A map 2048 wide shrinks to 32, with a height of 24 or 16. One of 1536 becomes 24, which is
    // no power of two either.
    const int small = quality.shadowSize / Shrinking;
    const RenderTexture::Settings smallMap{small, HeightOfShadows(small), RenderTexture::Format::DepthOnly};
    RenderTexture* map = quality.shadowSize > 0 ? &m_targets.Take(smallMap) : nullptr;
    if (map)
        map->Prepare(); // which binds it, the first time
    for (int pass = 0; pass < shader.PassCount(); ++pass)
    {
        const bool isShadow = pass == shader.FindPass("Shadow");
        // Shadow passes have nothing to draw into when shadows are off.
        if ((isShadow && !map) || !shader.IsChosen(pass))
            continue;
        (isShadow ? *map : target).BindForDrawing();
        // A shadow pass draws into this map, and GL leaves it undefined to read from a texture
        // that is being drawn to. So it is bound for reading in the other passes only.
        if (map && !isShadow)
        {
            glActiveTexture(GL_TEXTURE0 + ShaderProgram::ShadowMapUnit);
            glBindTexture(GL_TEXTURE_2D, map->Prepare());
        }
        const ShaderProgram* program = shader.Program(pass, keywords);
        program->Use();
        const ShaderValues* sources[] = {&m_globals, &shader.Defaults()};
        program->Apply(sources);
        nothing.Bind();
        for (const PassState& state : StatesOf(shader, pass, keywords))
        {
            m_state.Apply(state);
            // Sprites have vertices of their own kind, for which the empty mesh would warm the
            // wrong layout.
            if (isOfSprites)
                m_sprites.DrawNothing();
            else
                nothing.Draw(0, m_singleInstance, 0, 1);
        }
        if (!keeps && !isShadow) // which many share
            shader.ForgetProgram(pass, keywords);
    }
    // Taken above for this call alone. There is no way out between the two, so it always goes
    // back.
    if (map)
        m_targets.Return(*map);
    return true;
}

// Draws into the bound target. Without a material the built-in copy is used and its place among
// the sources is null. A pass that the shader lacks draws nothing.
void FramePainter::DrawPicture(const Texture& from, const Material* material, int pass)
{
    ShaderValues values;
    values.Set("_MainTex", &from);
    const Shader& shader = material ? material->GetShader() : Shader::BuiltIn("Copy");
    const ShaderValues* sources[] = {&values, material ? &material->Values() : nullptr, &m_globals, &shader.Defaults()};
    if (pass < shader.PassCount())
        m_screenPass.Draw(shader, pass, material ? material->KeywordBits() : 0, sources);
}

} // namespace engine
