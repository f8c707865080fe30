/*
 * Composes the finished picture from linear light in a single pass over the screen, after an
 * optional spreading of bright light. Spread draws the light into ever smaller targets and then
 * back up to the largest of them, which Draw feeds to the compose pass and gives back afterwards.
 * A blur takes the same path as glare and replaces it. Keywords choose the shader variant, so an
 * effect that is off sets neither its keyword nor its values.
 */
#include "engine/picture/drawing/PictureFinish.h"

#include "engine/picture/PictureQuality.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/Shader.h"
#include "engine/picture/drawing/DrawList.h"
#include "engine/picture/drawing/ShaderProgram.h"
#include "engine/picture/effects/ScreenEffects.h"

#include <algorithm>

namespace engine
{

namespace
{

constexpr size_t MostCopies = 7;

/// Each is half the size of the one before.
size_t CopiesOf(const Softness& softness)
{
    // Fractions are cut off: 2.9 gives 2 copies. At least one is made, which Spread relies on.
    return static_cast<size_t>(std::clamp(softness.blurIterations, 1.0f, static_cast<float>(MostCopies)));
}

/// All that changes the colours, or lies over them. Gives the keywords that switch it on.
uint32_t SetColourEffects(ShaderValues& values, const Shader& shader, const ScreenEffects& effects)
{
    uint32_t keywords = 0;
    // The film curve is what the shader does without a keyword.
    if (effects.tones.curve != ToneCurve::Film)
    {
        keywords |= shader.KeywordBit("TONED");
        const ToneMapping& tones = effects.tones;
        values.Set("Tones",
                   Vector4(static_cast<float>(tones.curve) + 1.0f, tones.exposure, tones.middleGrey, tones.white));
        values.Set("ToneTable", tones.table);
        values.Set("ToneTableRange", tones.tableRange);
    }
    if (effects.aberration > 0.0f)
    {
        keywords |= shader.KeywordBit("ABERRATION");
        values.Set("Aberration", effects.aberration / 720.0f);
    }
    if (effects.nightVisionGain > 0.0f)
    {
        keywords |= shader.KeywordBit("NIGHT_VISION");
        values.Set("NightVision", Vector4(effects.nightVisionColour.r, effects.nightVisionColour.g,
                                          effects.nightVisionColour.b, effects.nightVisionGain));
    }
    // Both tables are set even if one has no share, as a single keyword covers the pair.
    if (effects.lookupShare > 0.0f || effects.otherLookupShare > 0.0f)
    {
        keywords |= shader.KeywordBit("LOOKUP");
        values.Set("Lookup", effects.lookup);
        values.Set("OtherLookup", effects.otherLookup);
        values.Set("LookupShares", Vector4(effects.lookupShare, effects.otherLookupShare, 0, 0));
    }
    if (effects.overlay)
    {
        keywords |= shader.KeywordBit("OVERLAY");
        values.Set("Overlay", effects.overlay);
        values.Set("OverlayHow", Vector4(static_cast<float>(effects.overlayBlend), effects.overlayIntensity, 0, 0));
    }
    return keywords;
}

} // namespace

void ScreenPass::Draw(const Shader& shader, int pass, uint32_t keywords, std::span<const ShaderValues* const> values,
                      int corners)
{
    if (pass < 0)
        return; // a broken shader, which the log has named
    const ShaderProgram* program = shader.Program(pass, keywords);
    program->Use();
    m_state.Apply(shader.State(pass));
    program->Apply(values);
    // Made at the first draw. Core OpenGL wants a vertex array bound even when no vertex data is
    // read from it.
    if (!m_noVertices.Exists())
        m_noVertices.Create();
    glBindVertexArray(m_noVertices.Name());
    glDrawArrays(GL_TRIANGLES, 0, corners);
}

RenderTexture& PictureFinish::Spread(const RenderTexture& light, const Glare& glare, const GlareSpread& spread)
{
    // An effect may bring its own shader, which must then have the glare passes under the same
    // names.
    const Shader& shader = spread.shader ? *spread.shader : Shader::BuiltIn("Finish");
    const Softness& softness = spread.softness;
    const int larger = shader.FindPass(spread.isQuick ? "GlareLargerQuick" : "GlareLarger");
    std::vector<RenderTexture*> levels;
    int width = light.Width() >> softness.downsample;
    int height = light.Height() >> softness.downsample;
    const RenderTexture* source = &light;
    // Light of 1920 by 1080 with a downsample of 1 and three copies gives 960 by 540, 480 by 270
    // and 240 by 135. The threshold is set for each level, but the first has a pass of its own.
    for (size_t level = 0; level < CopiesOf(softness); ++level)
    {
        RenderTexture& smaller =
            m_targets.Take({std::max(width, 1), std::max(height, 1), RenderTexture::Format::Light});
        ShaderValues values;
        values.Set("Source", source);
        values.Set("Threshold", glare.threshold);
        smaller.BindForDrawing();
        const ShaderValues* sources[] = {&values};
        m_pass.Draw(shader, shader.FindPass(level == 0 ? "GlareFirst" : "GlareSmaller"), 0, sources);
        levels.push_back(&smaller);
        source = &smaller;
        width /= 2;
        height /= 2;
    }
    // Goes back from the smallest to the largest. Each level is returned as soon as the next
    // larger one has read it; level 0 is left for the caller to return.
    for (size_t level = levels.size() - 1; level > 0; --level)
    {
        ShaderValues values;
        values.Set("Source", levels[level]);
        values.Set("Reach", softness.blurSize);
        levels[level - 1]->BindForDrawing();
        const ShaderValues* sources[] = {&values};
        m_pass.Draw(shader, larger, 0, sources);
        m_targets.Return(*levels[level]);
    }
    return *levels[0];
}

void PictureFinish::Draw(const RenderTexture& light, const RenderTexture& screen, const ScreenEffects& effects,
                         const PictureQuality& quality)
{
    const Shader& shader = Shader::BuiltIn("Finish");
    // A blur is to take in nearly all light, so its threshold lies close to zero.
    const Glare all{.strength = 1.0f, .threshold = 1e-4f};
    const Glare& wanted = effects.blur ? all : effects.glare;
    const GlareSpread way = effects.blur ? GlareSpread{.softness = effects.softness} : effects.spread;
    // Without bloom in the quality settings there is neither glare nor blur.
    RenderTexture* spread = quality.bloom && wanted.strength > 0.0f ? &Spread(light, wanted, way) : nullptr;
    ShaderValues values;
    uint32_t keywords = 0;
    values.Set("Source", &light);
    if (spread)
    {
        keywords |= shader.KeywordBit(effects.blur ? "BLUR" : "GLARE");
        values.Set("Glare", spread);
        // A blur of four copies gets a strength of 0.25.
        values.Set("GlareStrength",
                   effects.blur ? 1.0f / static_cast<float>(CopiesOf(way.softness)) : effects.glare.strength);
    }
    if (quality.smoothsEdges && !effects.blur)
        keywords |= shader.KeywordBit("SMOOTH");
    keywords |= SetColourEffects(values, shader, effects);
    screen.BindForDrawing();
    const ShaderValues* sources[] = {&values};
    m_pass.Draw(shader, shader.FindPass("Compose"), keywords, sources);
    // Not before the compose pass has read it.
    if (spread)
        m_targets.Return(*spread);
}

} // namespace engine
