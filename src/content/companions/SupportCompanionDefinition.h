#pragma once

#include "content/companions/CompanionDefinition.h"

struct SupportCompanionData
{
    ENGINE_RECORD(SupportCompanionData)

    float m_movementSpeed = 10.0f; // metres per second
};

/// A companion that follows another one.
class SupportCompanionDefinition : public CompanionDefinition
{
    ENGINE_TYPE(SupportCompanionDefinition, CompanionDefinition)

public:
    SupportCompanionData m_supportCompanionData;
};
