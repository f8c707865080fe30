/*
 * Picks ground tiles for a distance along the run. GetRandomTileDefinition asks
 * GetTileDefinitionOptions for the tiles of the section at that distance, weighted by how far the
 * section has come, and draws one of them. Init must have sorted the sections first, because the
 * search stops at the first one that starts too late.
 */
#include "content/levels/LevelGenerator.h"

#include "base/Sort.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/TileDefinition.h"

#include <algorithm>

using engine::TypeBuilder;

void LevelTileOption::Describe(TypeBuilder<LevelTileOption>& type)
{
    type.Field("m_tileDefinition", &LevelTileOption::m_tileDefinition)
        .Field("m_weightCurve", &LevelTileOption::m_weightCurve);
}

void LevelSection::Describe(TypeBuilder<LevelSection>& type)
{
    type.Field("m_zPosStart", &LevelSection::m_zPosStart)
        .Field("m_zPosEnd", &LevelSection::m_zPosEnd)
        .Field("m_tileOptions", &LevelSection::m_tileOptions);
}

void LevelGenerator::Describe(TypeBuilder<LevelGenerator>& type)
{
    type.Field("m_levelSections", &LevelGenerator::m_levelSections);
}

LevelGenerator::WeightedTileOption::WeightedTileOption(TileDefinition* tileDefinition, float weight)
    : m_tileDefinition(tileDefinition)
{
    m_selectionWeight = weight;
}

void LevelGenerator::Init()
{
    base::StableSort(m_levelSections,
                     [](const LevelSection& a, const LevelSection& b) { return a.m_zPosStart < b.m_zPosStart; });
}

std::vector<LevelGenerator::WeightedTileOption> LevelGenerator::GetTileDefinitionOptions(float zPos) const
{
    const LevelSection* current = nullptr;
    // The last section that starts at or before zPos wins, even if zPos is past its end. Before
    // the first start there is none, and the options stay empty.
    for (const LevelSection& section : m_levelSections)
    {
        if (section.m_zPosStart > zPos)
            break;
        current = &section;
    }
    std::vector<WeightedTileOption> options;
    if (!current)
        return options;

    const float length = current->m_zPosEnd - current->m_zPosStart;
    // Past the section's end the progress stays at 1: in a section from 500 to 600, a zPos of 550
    // gives 0.5 and 700 gives 1. A section without length counts as finished, which also avoids a
    // division by zero.
    const float progress = length > 0.0f ? std::clamp((zPos - current->m_zPosStart) / length, 0.0f, 1.0f) : 1.0f;
    for (const LevelTileOption& option : current->m_tileOptions)
        options.emplace_back(option.m_tileDefinition.get(), option.m_weightCurve.Evaluate(progress));
    return options;
}

TileDefinition* LevelGenerator::GetRandomTileDefinition(float zPos) const
{
    std::vector<WeightedTileOption> options = GetTileDefinitionOptions(zPos);
    // The option lies in the local vector, so the tile is taken out of it before returning.
    if (const WeightedTileOption* option = GetRandomWeightedItem(options))
        return option->m_tileDefinition.get();
    engine::Log::Error(StringUtils::Format("{0} has no tile for {1} m: give one a weight there.", Path(), zPos));
    return nullptr;
}
