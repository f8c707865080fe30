/*
 * Fades letters in a shader, which gets its data in two ways. ModifyMesh writes into each corner
 * where its letter stands in the text and how far the corner is from the letter's middle;
 * ModifyMaterial supplies a pooled copy of the base material with the fade's shader and values.
 * Moving the offset changes just _fadeRange in that material, so the mesh can stay as it is. The
 * scale and slide effects add their own values through SetShaderValues.
 */
#include "text/effects/SmartTextFadeFX.h"

#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"
#include "text/effects/SmartTextScaleFadeFX.h"
#include "text/effects/SmartTextSlideFadeFX.h"
#include "text/mesh/MaterialPool.h"

#include <algorithm>

using engine::ShaderValues;
using engine::TypeBuilder;
using engine::Vector4;

void SmartTextFadeFX::Describe(TypeBuilder<SmartTextFadeFX>& type)
{
    type.Field("m_shaderFX", &SmartTextFadeFX::m_shaderFX)
        .Field("m_fadeInLength", &SmartTextFadeFX::m_fadeInLength)
        .Field("m_fadeOutLength", &SmartTextFadeFX::m_fadeOutLength)
        .Field("m_fadeOffset", &SmartTextFadeFX::m_fadeOffset)
        .Field("m_text", &SmartTextFadeFX::m_text);
}

void SmartTextFadeFX::MarkText()
{
    if (SmartText* text = Text())
        text->MarkMaterial();
}

void SmartTextFadeFX::OnDisable()
{
    // Marks the text because its material is about to change; ownership of the pooled one then
    // goes back to the pool.
    MarkText();
    MaterialPool::Release(std::move(m_material));
}

void SmartTextFadeFX::SetShader(engine::Shader* shader)
{
    m_shaderFX = shader;
    MarkText();
}

SmartText* SmartTextFadeFX::Text() const
{
    return m_text ? m_text.get() : GetComponent<SmartText>();
}

int SmartTextFadeFX::CharacterCount() const
{
    const SmartText* text = Text();
    // At least 1, even without a text, because the count is a divisor in the methods below.
    return text ? std::max(text->CachedSmartTextGenerator().CharacterCount(), 1) : 1;
}

void SmartTextFadeFX::SetFadeInLength(float letters)
{
    m_fadeInLength = letters;
    RecalculateFadeRange();
}

void SmartTextFadeFX::SetFadeOutLength(float letters)
{
    m_fadeOutLength = letters;
    RecalculateFadeRange();
}

void SmartTextFadeFX::SetFadeOffset(float offset)
{
    m_fadeOffset = std::clamp(offset, 0.0f, 1.0f);
    RecalculateFadeRange();
}

float SmartTextFadeFX::FullyVisibleOffset() const
{
    const auto letters = static_cast<float>(CharacterCount());
    // Solves RecalculateFadeRange for the offset at which the front of the coming letters reaches
    // 1. With 10 letters and both lengths 4 that is 14 / 28 = 0.5.
    return (FadeInLength() + letters) / (FadeInLength() + FadeOutLength() + 2 * letters);
}

/// Where the fronts are, as shares of the text: of those that go and of those that come, each with its slope behind it.
void SmartTextFadeFX::RecalculateFadeRange()
{
    // Nothing is lost without a material: ModifyMaterial calls this again once it has one.
    if (!m_material)
        return;
    const auto letters = static_cast<float>(CharacterCount());
    // The gap between the two fronts, wide enough that the last letter is in before the first
    // begins to go. With 10 letters and both lengths 4, distance is 1.8 and way runs from 0 to
    // 2.8. The fronts stand at -1.8 and -0.4 for offset 0, at -0.4 and 1 for 0.5, and at 1 and 2.4
    // for 1. Both slopes are 10 / 4 = 2.5, the inverse of their width of 0.4.
    const float distance = (FadeInLength() + FadeOutLength()) / letters + 1.0f;
    const float way = m_fadeOffset * (distance + 1.0f);
    m_material->Values().Set("_fadeRange", Vector4(way - distance, letters / FadeOutLength(),
                                                   way - FadeInLength() / letters, letters / FadeInLength()));
}

void SmartTextFadeFX::SetShaderValues(ShaderValues&) const {}

void SmartTextFadeFX::RefreshShaderValues() const
{
    if (m_material)
        SetShaderValues(m_material->Values());
}

void SmartTextFadeFX::ModifyMesh(engine::ControlMesh& mesh)
{
    const auto letters = static_cast<float>(CharacterCount());
    // Corners come in fours, one letter after the other; a remainder of fewer than four is left
    // alone.
    for (engine::ControlMesh::Part& part : mesh.Parts())
        for (size_t letter = 0; letter + 4 <= part.corners.size(); letter += 4)
        {
            const std::span corners = std::span(part.corners).subspan(letter, 4);
            // Corners 0 and 2 lie opposite each other, so halfway between them is the middle.
            const engine::Vector3 middle = (corners[0].position + corners[2].position) * 0.5f;
            for (engine::CanvasVertex& corner : corners)
                corner.extra = {corner.extra.x / letters, corner.position.x - middle.x, corner.position.y - middle.y};
        }
    // A new mesh can mean another number of letters, on which the fronts depend.
    RecalculateFadeRange();
}

const engine::Material* SmartTextFadeFX::ModifyMaterial(const engine::Material* baseMaterial)
{
    if (!m_shaderFX)
        return baseMaterial;
    if (!m_material)
        m_material = MaterialPool::Get(*m_shaderFX);
    // The material is kept from call to call, so values of an earlier base have to go before the
    // new ones are copied in.
    m_material->Values().Clear();
    if (baseMaterial)
        m_material->CopyFrom(*baseMaterial);
    m_material->Values().Remove("_MainTex"); // letters and pictures each bring their own
    // After the copy, so that this shader stands whatever the base brought along.
    m_material->SetShader(m_shaderFX.get());
    // Clear has also wiped the effect's own values and _fadeRange, so both are written anew.
    RefreshShaderValues();
    RecalculateFadeRange();
    return m_material.get();
}

// Scale

void SmartTextScaleFadeFX::Describe(TypeBuilder<SmartTextScaleFadeFX>& type)
{
    type.Field("m_fadeInScale", &SmartTextScaleFadeFX::m_fadeInScale)
        .Field("m_fadeOutScale", &SmartTextScaleFadeFX::m_fadeOutScale);
}

void SmartTextScaleFadeFX::SetFadeInScale(float scale)
{
    m_fadeInScale = scale;
    RefreshShaderValues();
}

void SmartTextScaleFadeFX::SetFadeOutScale(float scale)
{
    m_fadeOutScale = scale;
    RefreshShaderValues();
}

void SmartTextScaleFadeFX::SetShaderValues(ShaderValues& values) const
{
    // Passed as the difference from full size: 1 becomes 0 and changes nothing, 0 becomes -1 and 2
    // becomes 1.
    values.Set("_fadeInScale", m_fadeInScale - 1.0f);
    values.Set("_fadeOutScale", m_fadeOutScale - 1.0f);
}

// Slide

void SmartTextSlideFadeFX::Describe(TypeBuilder<SmartTextSlideFadeFX>& type)
{
    type.Field("m_slideGap", &SmartTextSlideFadeFX::m_slideGap);
}

void SmartTextSlideFadeFX::SetSlideGap(float units)
{
    m_slideGap = units;
    // Reaches a material in use at once; otherwise the field waits for ModifyMaterial.
    RefreshShaderValues();
}

void SmartTextSlideFadeFX::SetShaderValues(ShaderValues& values) const
{
    values.Set("_slideGap", m_slideGap);
}
