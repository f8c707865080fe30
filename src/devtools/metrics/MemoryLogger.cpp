/*
 * Adds up the textures in memory and warns when their number or total size strays too far from a
 * baseline. Two slots of names and sizes take turns: one is refilled at each look, the other holds
 * the baseline for naming what came and went. The slots swap only when a new baseline is taken, so
 * slow growth adds up until it crosses the limit.
 */
#include "devtools/metrics/MemoryLogger.h"

#include "base/Format.h"
#include "engine/log/Log.h"
#include "engine/objects/EveryObject.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Texture.h"

#include <unordered_set>

namespace
{

/// Without an earlier amount nothing has changed.
bool HasChanged(int64_t now, int64_t last, float increase, float decrease)
{
    if (last == 0)
        return false;
    // The relative change: from 100 to 106 gives 0.06, above a limit of 0.05, and from 100 to 94
    // gives -0.06, below -0.05.
    const float change = static_cast<float>(now) / static_cast<float>(last) - 1.0f;
    return change > increase || change < -decrease;
}

} // namespace

void MemoryLogger::Describe(engine::TypeBuilder<MemoryLogger>& type)
{
    type.Field("m_dontDestroyOnLoad", &MemoryLogger::m_dontDestroyOnLoad)
        .Field("m_pctMemTotalIncreaseAlert", &MemoryLogger::m_pctMemTotalIncreaseAlert)
        .Field("m_pctMemTotalDecreaseAlert", &MemoryLogger::m_pctMemTotalDecreaseAlert)
        .Field("m_pctUsageCountIncreaseAlert", &MemoryLogger::m_pctUsageCountIncreaseAlert)
        .Field("m_pctUsageCountDecreaseAlert", &MemoryLogger::m_pctUsageCountDecreaseAlert);
}

void MemoryLogger::OnStart()
{
    if (m_dontDestroyOnLoad)
        engine::SurviveSceneLoads(GetObject());
    CheckTextures();
}

void MemoryLogger::CheckTextures()
{
    std::vector<std::string>& names = m_textureStats.nameList[thisFrame];
    std::vector<int64_t>& sizes = m_textureStats.sizeList[thisFrame];
    names.clear();
    sizes.clear();
    int64_t total = 0;
    for (const engine::Object* object : engine::EveryObject(engine::Texture::StaticType()))
    {
        const auto size = static_cast<int64_t>(static_cast<const engine::Texture*>(object)->MemorySize());
        // Textures without memory count neither in the number nor in the total.
        if (size == 0)
            continue;
        names.push_back(object->Name());
        sizes.push_back(size);
        total += size;
    }
    Check(m_textureStats, "Texture", total);
}

void MemoryLogger::Check(UsageStats& stats, std::string_view type, int64_t total)
{
    const auto count = static_cast<int64_t>(stats.nameList[thisFrame].size());
    const bool isFirst = stats.lastUsageCount == 0;
    const bool changed =
        HasChanged(count, stats.lastUsageCount, m_pctUsageCountIncreaseAlert, m_pctUsageCountDecreaseAlert) ||
        HasChanged(total, stats.lastMemTotal, m_pctMemTotalIncreaseAlert, m_pctMemTotalDecreaseAlert);
    // Returning here leaves the slot as it is, so the next look overwrites it and the baseline
    // stays. The first look passes without a warning, just to set the baseline.
    if (!isFirst && !changed)
        return;
    // The warning needs the old amounts and the current slot, so it comes before both are
    // replaced.
    if (changed)
        Warn(stats, type, total);
    stats.lastUsageCount = count;
    stats.lastMemTotal = total;
    thisFrame = 1 - thisFrame;
}

void MemoryLogger::Warn(const UsageStats& stats, std::string_view type, int64_t total) const
{
    const auto count = static_cast<int64_t>(stats.nameList[thisFrame].size());
    const auto write = [&](std::string_view what, int64_t amount, int64_t bytes) {
        engine::Log::Warning(base::Format("{0}: {1} Usage Count : {2}, {3:F2}MB ", what, type, amount, ToMB(bytes)));
    };
    engine::Log::Warning("================== MEMORY LOGGING ALERT =====================");
    write("PREV", stats.lastUsageCount, stats.lastMemTotal);
    write("NOW ", count, total);
    write("DIFF", count - stats.lastUsageCount, total - stats.lastMemTotal);
    // One comparison serves both ways: the current slot against the baseline finds additions, the
    // reverse finds removals.
    WarnOfMissing(stats, "Added", type, thisFrame);
    WarnOfMissing(stats, "Removed", type, 1 - thisFrame);
}

void MemoryLogger::WarnOfMissing(const UsageStats& stats, std::string_view what, std::string_view type, size_t slot)
{
    // Matching is by name alone, so another texture under a known name is not listed. The set only
    // views these strings, which stay unchanged meanwhile.
    const std::vector<std::string>& others = stats.nameList[1 - slot];
    const std::unordered_set<std::string_view> known(others.begin(), others.end());
    const std::vector<std::string>& names = stats.nameList[slot];
    for (size_t i = 0; i < names.size(); ++i)
        if (!known.contains(names[i]))
            engine::Log::Warning(
                base::Format("{0} {1} {2}, {3:F2}MB", what, type, names[i], ToMB(stats.sizeList[slot][i])));
}
