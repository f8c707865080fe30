/*
 * Names the mode, the two constants and the two curves for the type builder, under their own
 * member names.
 */
#include "utils/values/MinMaxCurve.h"

#include "engine/types/TypeBuilder.h"

void MinMaxCurve::Describe(engine::TypeBuilder<MinMaxCurve>& type)
{
    using Self = MinMaxCurve;
    type.Field("m_mode", &Self::m_mode)
        .Field("m_constantMin", &Self::m_constantMin)
        .Field("m_constantMax", &Self::m_constantMax)
        .Field("m_curveMin", &Self::m_curveMin)
        .Field("m_curveMax", &Self::m_curveMax);
}
