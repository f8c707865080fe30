#pragma once

#include "engine/assets/Asset.h"
#include "engine/maths/Curve.h"
#include "engine/objects/Ref.h"
#include "utils/random/WeightedOption.h"

#include <vector>

class TileDefinition;

/// A kind of tile that may come in a section of a generated level.
struct LevelTileOption
{
    ENGINE_RECORD(LevelTileOption)

    engine::Ref<TileDefinition> m_tileDefinition;
    engine::Curve m_weightCurve; // over the progress through the section, 0 to 1
};

/// Metres from the start of the run.
struct LevelSection
{
    ENGINE_RECORD(LevelSection)

    float m_zPosStart = 0.0f;
    float m_zPosEnd = 0.0f; // only says how far the section has come; it lasts until the next one
    std::vector<LevelTileOption> m_tileOptions;
};

/// The ground of levels that nobody laid out by hand.
class LevelGenerator : public engine::DataAsset
{
    ENGINE_TYPE(LevelGenerator, engine::DataAsset)

public:
    class WeightedTileOption : public WeightedOption
    {
    public:
        WeightedTileOption(TileDefinition* tileDefinition, float weight);

        engine::Ref<TileDefinition> m_tileDefinition;
    };

    void Init();
    std::vector<WeightedTileOption> GetTileDefinitionOptions(float zPos) const;
    /// None, and a log line, where no tile has a weight.
    TileDefinition* GetRandomTileDefinition(float zPos) const;

    std::vector<LevelSection> m_levelSections; // by their start, after Init
};
