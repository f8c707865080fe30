#pragma once

#include "content/spawning/SectionValue.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"
#include "game/world/PropSpawnDistanceByQuality.h"
#include "utils/random/WeightedOption.h"

#include <string>
#include <vector>

namespace engine
{
class SceneObject;
}

/// One kind of thing that is scattered over tiles, as it changes from the near to the far end of a tile. Metres and
/// degrees.
struct PropSpawnBehaviour
{
    ENGINE_RECORD(PropSpawnBehaviour)

    /// What may stand there, and how it looks. Its size and turn are drawn between a least and a most.
    struct WeightedPropOption : WeightedOption
    {
        ENGINE_RECORD(WeightedPropOption, WeightedOption)

        /// An end of 0 keeps the start.
        struct Scale
        {
            engine::Vector3 At(float progress) const;

            engine::Vector3 start = engine::Vector3::One();
            engine::Vector3 end = engine::Vector3::Zero();
            engine::Curve curve; // share of the way over the progress; none: straight
        };
        struct Angle
        {
            float At(float progress) const;

            float start = 0.0f;
            float end = 0.0f;
            engine::Curve curve;
        };

        engine::Ref<engine::SceneObject> m_prefab;
        float m_spawnDistanceOverride = 0.0f; // ahead of the player; 0: the usual
        PropSpawnDistanceByQuality m_spawnDistanceByQualityOverride;
        Scale m_minScale;
        Scale m_maxScale;
        std::vector<float> m_yAngleOptions; // one of these, in place of the range
        Angle m_minYAngle;
        Angle m_maxYAngle;
        int m_spawnLimit = -1; // on the whole level; below 1: any number
    };

    /// Unlike the numbers of a section, these may rise from below 0: nothing stands on the near part of a tile then.
    static float Staged(const SectionValue& value, float progress);

    std::string m_name;
    std::vector<WeightedPropOption> m_prefabOptions;
    float m_spawnDistanceOverride = 0.0f;
    PropSpawnDistanceByQuality m_spawnDistanceByQualityOverride;
    int m_maxSpawned = -1;          // on one tile; negative: any number
    float m_minSeparation = -1.0f;  // of two such things; its sign does not count
    float m_minXSeparation = -1.0f; // these two, when neither is negative, in place of it
    float m_minZSeparation = -1.0f;
    float m_blockWidth = 100.0f; // the tile is filled block by block
    float m_blockLength = 10.0f;
    SectionRange m_numPerBlock{1.0f, 1.0f};
    SectionValue m_spawnOnLeftChance{-1.0f}; // of the block's middle; negative: anywhere on the block
    SectionRange m_xSpawnDistance;           // from the middle; no upper one: as far as the block goes
};
