/*
 * Raises a terrain by adding the same amount to a local list of its heights, then setting the
 * whole list at once.
 */
#include "devtools/trials/TerrainRaiseLowerHeightmap.h"

#include "engine/log/Log.h"
#include "engine/physics/Terrain.h"
#include "engine/physics/TerrainData.h"

void TerrainRaiseLowerHeightmap::Describe(engine::TypeBuilder<TerrainRaiseLowerHeightmap>& type)
{
    type.Field("myTerrain", &TerrainRaiseLowerHeightmap::myTerrain)
        .Field("raiseHeightInUnits", &TerrainRaiseLowerHeightmap::raiseHeightInUnits)
        .Method("RaiseHeights", &TerrainRaiseLowerHeightmap::RaiseHeights);
}

void TerrainRaiseLowerHeightmap::RaiseHeights()
{
    engine::TerrainData* ground = myTerrain ? myTerrain->Data() : nullptr;
    if (!ground)
        return engine::Log::Error(Name() + " has no terrain assigned in the inspector");
    std::vector<float> heights = ground->Heights();
    // Heights are fractions of the terrain's vertical size, so metres are divided by it: 20 metres
    // on a terrain 100 high add 0.2 to each.
    for (float& height : heights)
        height += raiseHeightInUnits / ground->Size().y;
    ground->SetHeights(ground->HeightColumns(), ground->HeightRows(), std::move(heights));
    engine::Log::Plain("RaiseHeights() completed");
}
