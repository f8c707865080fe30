#pragma once

#include "engine/objects/Component.h"

#include <cstdint>
#include <string>

namespace engine
{
class Camera;
class Shader;
class SpriteImage;
class TextLabel;
} // namespace engine

/// How much of the textures would be kept in memory by an engine that keeps parts of them. Ours keeps them whole or not
/// at all, so only the developers' tools know these.
struct TextureStreaming
{
    static constexpr bool Supported = false;
    static inline bool AllCameras = false;     // the textures of all of them count
    static inline bool DiscardUnused = false;  // copies finer than any camera needs
    static inline float MemoryBudget = 512.0f; // megabytes
    static inline int MaxLevelReduction = 2;   // how often a texture may be halved
};

/// Switched on with the view of textures. It shows nothing here.
class ShowTextureStreamingSummary : public engine::Component
{
    ENGINE_TYPE(ShowTextureStreamingSummary, engine::Component)

public:
    float X = 10.0f;
    float Y = 20.0f;
    int MemoryBudgetPercentThreshold = 80;
    int TextureStreamingPercentThreshold = 50;
    uint64_t HighestDesiredTextureMemory = 0; // bytes

    static std::string HumanReadableSize(uint64_t size);

protected:
    void OnStart() override { HighestDesiredTextureMemory = 0; }
};

/// Shows how finely textures are drawn, in place of their pictures, and the settings of texture streaming.
class TextureStreamingDebug : public engine::Component
{
    ENGINE_TYPE(TextureStreamingDebug, engine::Component)

public:
    void ToggleDebug();
    void ToggleAllCameras();
    void ReleaseUnused();
    void SetMemoryBudget(float megabytes);
    void SetMaxLevel(float reduction);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void FindCamera();
    void ShowSettings();

    static inline bool m_ActivateDebugShader = false; // wanted, by all of these
    engine::Ref<engine::Camera> m_MainCamera;
    engine::Ref<const engine::Shader> m_ReplacementShader;
    bool m_DebugShaderActive = false;
    engine::Ref<ShowTextureStreamingSummary> m_streamingSummary;
    engine::Ref<engine::TextLabel> m_budgetText;
    engine::Ref<engine::TextLabel> m_levelText;
    engine::Ref<engine::TextLabel> m_supportedText;
    // Full when the setting is on
    engine::Ref<engine::SpriteImage> m_allCamerasImage;
    engine::Ref<engine::SpriteImage> m_debugViewImage;
    engine::Ref<engine::SpriteImage> m_releaseUnusedImage;
};
