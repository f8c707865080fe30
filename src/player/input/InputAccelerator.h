#pragma once

#include "engine/maths/Curve.h"
#include "engine/types/Type.h"

#include <vector>

/// Makes quick movements count for more than slow ones.
class InputAccelerator
{
    ENGINE_RECORD(InputAccelerator)

public:
    void RegistorMovement(float movement);
    void ClearMovement() { m_accelerationValues.clear(); }
    /// The factor for what moves now.
    float GetAcceleration() const;

    bool m_accelerationEnabled = false; // else the factor is 1
    int m_sampleSize = 10;
    engine::Curve m_accelerationCurve; // from the slowest to the fastest, both ways 0 to 1
    float m_minSamplespeed = 0.0f;     // below this, the smallest factor
    float m_maxSampleSpeed = 1.0f;
    float m_minAccerlationMultiplier = 1.0f;
    float m_maxAccerlationMultiplier = 1.5f;

private:
    std::vector<float> m_accelerationValues; // the last movements, oldest first, all to one side
};
