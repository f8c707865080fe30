#pragma once

#include "engine/assets/Asset.h"

#include <string>
#include <vector>

/// From which benchmark results on a graphics processor belongs to which tier.
class GraphicsDeviceTierSettings : public engine::DataAsset
{
    ENGINE_TYPE(GraphicsDeviceTierSettings, engine::DataAsset)

public:
    std::vector<float> m_thresholdBenchmarkValues; // falling; the first is not looked at
    std::vector<int> m_thresholdScores;            // by tier
};

/// Which graphics processors of phones are how weak.
class GraphicsDeviceTierData : public engine::DataAsset
{
    ENGINE_TYPE(GraphicsDeviceTierData, engine::DataAsset)

public:
    struct GraphicsDeviceTier
    {
        ENGINE_RECORD(GraphicsDeviceTier)

        struct GraphicsDevice
        {
            ENGINE_RECORD(GraphicsDevice)

            GraphicsDevice() = default;
            /// "Mali-G72 MP3" is the G72 MP3 by Mali. Without a model it is left empty, and matches nothing.
            explicit GraphicsDevice(std::string device);

            std::string m_gpuMake;
            std::string m_gpuModel;
            std::string m_gpuModelRegex; // wins over the model
        };

        int m_score = 0; // the higher, the weaker
        std::vector<GraphicsDevice> m_graphicsDevices;
    };

    /// Anew from the rows of a table of benchmarks.
    void Initialise(const std::vector<std::vector<std::string>>& rows, int deviceColumn, int benchmarkColumn,
                    const GraphicsDeviceTierSettings& settings);

    std::vector<GraphicsDeviceTier> m_deviceTiers;
};
