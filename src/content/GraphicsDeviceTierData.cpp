/*
 * Sorts graphics processors into tiers of strength from a table of benchmarks. Initialise makes an
 * empty tier for each score, splits each row's device name into make and model, and files the
 * device under the tier its benchmark reaches. The Describe functions name the fields of the
 * settings, the tiers and the devices.
 */
#include "content/GraphicsDeviceTierData.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <ranges>
#include <utility>

using engine::TypeBuilder;
using GraphicsDeviceTier = GraphicsDeviceTierData::GraphicsDeviceTier;

void GraphicsDeviceTierSettings::Describe(TypeBuilder<GraphicsDeviceTierSettings>& type)
{
    type.Field("m_thresholdBenchmarkValues", &GraphicsDeviceTierSettings::m_thresholdBenchmarkValues)
        .Field("m_thresholdScores", &GraphicsDeviceTierSettings::m_thresholdScores);
}

void GraphicsDeviceTier::GraphicsDevice::Describe(TypeBuilder<GraphicsDevice>& type)
{
    type.Field("m_gpuMake", &GraphicsDevice::m_gpuMake)
        .Field("m_gpuModel", &GraphicsDevice::m_gpuModel)
        .Field("m_gpuModelRegex", &GraphicsDevice::m_gpuModelRegex);
}

void GraphicsDeviceTier::Describe(TypeBuilder<GraphicsDeviceTier>& type)
{
    type.Field("m_score", &GraphicsDeviceTier::m_score)
        .Field("m_graphicsDevices", &GraphicsDeviceTier::m_graphicsDevices);
}

void GraphicsDeviceTierData::Describe(TypeBuilder<GraphicsDeviceTierData>& type)
{
    type.Field("m_deviceTiers", &GraphicsDeviceTierData::m_deviceTiers);
}

GraphicsDeviceTier::GraphicsDevice::GraphicsDevice(std::string device)
{
    // Goes together with its leading space: "Abc (TM) 640" becomes "Abc 640", which splits into
    // "Abc" and "640". Left in, it would end up in the model.
    constexpr std::string_view Trademark = " (TM)";
    if (const size_t place = device.find(Trademark); place != device.npos)
        device.erase(place, Trademark.size());
    // Only the first space or hyphen divides, so later ones stay in the model.
    const size_t end = device.find_first_of(" -");
    if (end == device.npos)
        return;
    m_gpuMake = device.substr(0, end);
    m_gpuModel = device.substr(end + 1);
}

void GraphicsDeviceTierData::Initialise(const std::vector<std::vector<std::string>>& rows, int deviceColumn,
                                        int benchmarkColumn, const GraphicsDeviceTierSettings& settings)
{
    const std::vector<float>& thresholds = settings.m_thresholdBenchmarkValues;
    if (thresholds.empty())
        throw base::ArgumentError("there are no thresholds between the tiers");
    // Cleared after the check, so that settings without thresholds leave the old tiers untouched.
    m_deviceTiers.clear();
    // Thresholds and scores share their index, so there have to be as many scores as thresholds; a
    // tier without a score makes the at() below throw.
    for (const int score : settings.m_thresholdScores)
        m_deviceTiers.push_back({score, {}});
    // From the last row to the first, so devices within a tier stand in the reverse order of the
    // table.
    for (const std::vector<std::string>& row : rows | std::views::reverse)
    {
        GraphicsDeviceTier::GraphicsDevice device(row.at(static_cast<size_t>(deviceColumn)));
        // Also passes over a heading such as "Device" before std::stof, which throws on text
        // without a number.
        if (device.m_gpuMake.empty())
            continue;
        const float benchmark = std::stof(row.at(static_cast<size_t>(benchmarkColumn)));
        // Climbs from the weakest tier while the benchmark reaches the threshold. With thresholds
        // 0, 50, 20, a 10 stays in tier 2, a 30 stops in tier 1 and a 60 gets to tier 0.
        size_t tier = thresholds.size() - 1;
        while (tier > 0 && benchmark >= thresholds[tier])
            --tier;
        engine::Log::Plain(base::Format("Lowest Index: {0}", tier));
        m_deviceTiers.at(tier).m_graphicsDevices.push_back(std::move(device));
    }
}
