#pragma once

#include "engine/assets/Asset.h"
#include "graphics/quality/QualitySetting.h"

#include <string>
#include <vector>

/// How many of a prop are made before a run.
struct PoolDefinition
{
    ENGINE_RECORD(PoolDefinition)

    std::string m_prefabName;
    int m_minCount = -1; // negative: no limit; where they cross, this one wins
    int m_maxCount = -1;
    QualitySetting m_activeAtQualitySetting = QualitySetting::Low; // and above; None: never
};

class PoolDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(PoolDefinitions, engine::DataAsset)

public:
    std::vector<PoolDefinition> m_poolDefinitions;
};
