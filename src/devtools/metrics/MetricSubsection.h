#pragma once

#include "engine/types/Type.h"

#include <string>
#include <vector>

/// Parts of the frame that are shown together. What there is to measure: see engine::FramePart.
struct MetricSubsection
{
    ENGINE_RECORD(MetricSubsection)

    std::string Name;
    std::vector<std::string> Metrics;
};
