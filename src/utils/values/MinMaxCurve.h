#pragma once

#include "base/Enum.h"
#include "engine/maths/Curve.h"
#include "engine/types/Type.h"

#include <cstdint>

/// A number or a curve, perhaps with a lower bound of the same kind.
struct MinMaxCurve
{
    ENGINE_RECORD(MinMaxCurve)

    enum class Mode : int32_t
    {
        Constant,
        Curve,
        TwoCurves,
        TwoConstants,
    };
    ENUM_NAMES_IN_CLASS(Mode, Constant, Curve, TwoCurves, TwoConstants)

    /// Of two, the upper.
    float Evaluate(float time) const
    {
        return m_mode == Mode::Curve || m_mode == Mode::TwoCurves ? m_curveMax.Evaluate(time) : m_constantMax;
    }

    Mode m_mode = Mode::Constant;
    float m_constantMin = 0.0f;
    float m_constantMax = 0.0f;
    engine::Curve m_curveMin;
    engine::Curve m_curveMax;
};
