#pragma once

#include "base/Sort.h"

#include <cmath>
#include <vector>

/// Gives sections along a level their starts and ends. Each ends where the next begins, the last one never.
template <typename Section>
void PlaceSections(std::vector<Section>& sections, int levelLength, bool sort)
{
    for (Section& section : sections)
        section.m_zPosStart = section.m_zPosStartPercentage >= 0.0f
                                  ? std::trunc(section.m_zPosStartPercentage * static_cast<float>(levelLength))
                                  : section.m_zPosStartMetres;
    if (sort)
        base::StableSort(sections, [](const Section& a, const Section& b) { return a.m_zPosStart < b.m_zPosStart; });
    for (size_t i = 0; i < sections.size(); ++i)
        sections[i].m_zPosEnd = i + 1 < sections.size() ? sections[i + 1].m_zPosStart : -1.0f;
}
