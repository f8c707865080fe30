/*
 * Switches a camera to a replacement shader for viewing textures, and edits and displays the
 * texture streaming settings. The toggle only records what is wanted, in a flag shared by all
 * instances. OnUpdate compares it with what this instance last applied to its camera, and acts
 * when the two differ. The streaming settings are static as well, so every instance shows and
 * changes the same values.
 */
#include "devtools/metrics/TextureStreamingDebug.h"

#include "base/Format.h"
#include "engine/controls/Images.h"
#include "engine/controls/TextLabel.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Shader.h"

void ShowTextureStreamingSummary::Describe(engine::TypeBuilder<ShowTextureStreamingSummary>& type)
{
    type.Field("X", &ShowTextureStreamingSummary::X)
        .Field("Y", &ShowTextureStreamingSummary::Y)
        .Field("MemoryBudgetPercentThreshold", &ShowTextureStreamingSummary::MemoryBudgetPercentThreshold)
        .Field("TextureStreamingPercentThreshold", &ShowTextureStreamingSummary::TextureStreamingPercentThreshold);
}

std::string ShowTextureStreamingSummary::HumanReadableSize(uint64_t size)
{
    // 1,572,864 bytes become "1.5M".
    return base::Format("{0:0.0}M", static_cast<double>(size) / 1048576.0);
}

void TextureStreamingDebug::Describe(engine::TypeBuilder<TextureStreamingDebug>& type)
{
    type.Field("m_MainCamera", &TextureStreamingDebug::m_MainCamera)
        .Field("m_ReplacementShader", &TextureStreamingDebug::m_ReplacementShader)
        .Field("m_streamingSummary", &TextureStreamingDebug::m_streamingSummary)
        .Field("m_budgetText", &TextureStreamingDebug::m_budgetText)
        .Field("m_levelText", &TextureStreamingDebug::m_levelText)
        .Field("m_supportedText", &TextureStreamingDebug::m_supportedText)
        .Field("m_allCamerasImage", &TextureStreamingDebug::m_allCamerasImage)
        .Field("m_debugViewImage", &TextureStreamingDebug::m_debugViewImage)
        .Field("m_releaseUnusedImage", &TextureStreamingDebug::m_releaseUnusedImage)
        .Method("ToggleDebug", &TextureStreamingDebug::ToggleDebug)
        .Method("ToggleAllCameras", &TextureStreamingDebug::ToggleAllCameras)
        .Method("ReleaseUnused", &TextureStreamingDebug::ReleaseUnused)
        .Method("SetMemoryBudget", &TextureStreamingDebug::SetMemoryBudget)
        .Method("SetMaxLevel", &TextureStreamingDebug::SetMaxLevel);
}

void TextureStreamingDebug::OnStart()
{
    if (!m_MainCamera)
        FindCamera();
    // The shared flag may already be on from another instance, so the summary is brought into line
    // with it here.
    if (m_ActivateDebugShader && m_streamingSummary)
        m_streamingSummary->SetEnabled(true);
}

void TextureStreamingDebug::FindCamera()
{
    // The shader has not been set on the camera about to be found. Clearing this makes the next
    // comparison in OnUpdate apply it again if the view is wanted.
    m_DebugShaderActive = false;
    // A camera on the same object takes precedence over the main one.
    m_MainCamera = GetComponent<engine::Camera>();
    if (!m_MainCamera)
        m_MainCamera = engine::Camera::Main(); // a page of controls has none of its own, and outlives those of scenes
}

void TextureStreamingDebug::ToggleDebug()
{
    // The camera is left alone here. OnUpdate sees the difference and switches the shader, also in
    // other instances that share the flag.
    m_ActivateDebugShader = !m_ActivateDebugShader;
    if (m_streamingSummary)
        m_streamingSummary->SetEnabled(m_ActivateDebugShader);
}

void TextureStreamingDebug::ToggleAllCameras()
{
    TextureStreaming::AllCameras = !TextureStreaming::AllCameras;
}

void TextureStreamingDebug::ReleaseUnused()
{
    TextureStreaming::DiscardUnused = !TextureStreaming::DiscardUnused;
}

void TextureStreamingDebug::SetMemoryBudget(float megabytes)
{
    TextureStreaming::MemoryBudget = megabytes;
}

void TextureStreamingDebug::SetMaxLevel(float reduction)
{
    // The cast drops the fraction, so 2.7 becomes 2.
    TextureStreaming::MaxLevelReduction = static_cast<int>(reduction);
}

void TextureStreamingDebug::OnUpdate()
{
    // Tried on every update until a camera turns up, since there may be none yet when this starts.
    if (!m_MainCamera)
        FindCamera();
    // Without a camera or a shader, the labels and marks are not updated either.
    if (!m_MainCamera || !m_ReplacementShader)
        return;
    ShowSettings();
    // The shader is set or reset only when the wish has changed or a new camera was found, not on
    // every frame.
    if (m_ActivateDebugShader == m_DebugShaderActive)
        return;
    if (m_ActivateDebugShader)
        m_MainCamera->SetReplacementShader(m_ReplacementShader.get(), "RenderType");
    else
        m_MainCamera->ResetReplacementShader();
    // Noted only after the switch. Without this the camera would be given the shader again on each
    // update.
    m_DebugShaderActive = m_ActivateDebugShader;
}

void TextureStreamingDebug::ShowSettings()
{
    // Each label and image is optional, and one that is not assigned is passed over.
    const auto write = [](const engine::Ref<engine::TextLabel>& label, std::string text) {
        if (label)
            label->SetText(std::move(text));
    };
    const auto mark = [](const engine::Ref<engine::SpriteImage>& image, bool on) {
        if (image)
            image->SetFillAmount(on ? 1.0f : 0.0f);
    };
    write(m_budgetText, base::ToText(TextureStreaming::MemoryBudget));
    write(m_levelText, base::ToText(TextureStreaming::MaxLevelReduction));
    write(m_supportedText, base::Format("streaming supported: {0}", TextureStreaming::Supported));
    mark(m_allCamerasImage, TextureStreaming::AllCameras);
    // Shows the wish rather than what is applied. The two agree again by the end of the same
    // update.
    mark(m_debugViewImage, m_ActivateDebugShader);
    mark(m_releaseUnusedImage, TextureStreaming::DiscardUnused);
}
