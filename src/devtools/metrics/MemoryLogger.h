#pragma once

#include "engine/objects/Component.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Warns when the textures in memory become much more or much fewer, and names those that came and went. It looks at
/// all of them in every frame.
class MemoryLogger : public engine::Component
{
    ENGINE_TYPE(MemoryLogger, engine::Component)

public:
    static float ToMB(int64_t bytes) { return static_cast<float>(bytes) / 1048576.0f; }

protected:
    void OnStart() override;
    void OnUpdate() override { CheckTextures(); }

private:
    /// All objects of one kind: as they are, and as they were at the last warning.
    struct UsageStats
    {
        int64_t lastMemTotal = 0; // bytes
        int64_t lastUsageCount = 0;
        std::array<std::vector<std::string>, 2> nameList;
        std::array<std::vector<int64_t>, 2> sizeList; // bytes, beside the names
    };

    void CheckTextures();
    void Check(UsageStats& stats, std::string_view type, int64_t total);
    void Warn(const UsageStats& stats, std::string_view type, int64_t total) const;
    /// Names that `slot` has and the other one lacks.
    static void WarnOfMissing(const UsageStats& stats, std::string_view what, std::string_view type, size_t slot);

    bool m_dontDestroyOnLoad = true;
    // Shares of the last amount.
    float m_pctMemTotalIncreaseAlert = 0.05f;
    float m_pctMemTotalDecreaseAlert = 0.05f;
    float m_pctUsageCountIncreaseAlert = 0.05f;
    float m_pctUsageCountDecreaseAlert = 0.05f;

    size_t thisFrame = 0; // of the two lists
    UsageStats m_textureStats;
};
