#include "text/bidi/BidiLineReordering.h"

#include <algorithm>
#include <numeric>

namespace
{

/// Blanks at the end of a line, or before a tab, stand where the paragraph goes on, whatever is written around them.
void ResetBlanks(const BidiContext& context, std::span<const int32_t> positions, int8_t paragraphLevel,
                 std::vector<int8_t>& levels)
{
    size_t blanks = 0; // right before this unit
    for (size_t i = 0; i < positions.size(); ++i)
    {
        const BidiType type = context.OriginalTypes[static_cast<size_t>(positions[i])];
        const bool isSeparator = type == BidiType::B || type == BidiType::S;
        const bool isBlank = type == BidiType::WS;
        if (isSeparator || (isBlank && i + 1 == positions.size()))
            std::fill_n(levels.begin() + static_cast<std::ptrdiff_t>(i - blanks), blanks + 1, paragraphLevel);
        blanks = isBlank ? blanks + 1 : 0;
    }
}

} // namespace

void BidiLineReordering::ResolveDisplayOrder(const BidiContext& context, std::span<const int32_t> positions,
                                             int8_t paragraphLevel, std::vector<int32_t>& displayOrder)
{
    displayOrder.resize(positions.size());
    std::iota(displayOrder.begin(), displayOrder.end(), 0);
    if (!context.IsBidi)
        return;

    static std::vector<int8_t> levels;
    levels.clear();
    for (const int32_t position : positions)
    {
        const int8_t level = context.EmbeddingLevels[static_cast<size_t>(position)];
        const int8_t levelBefore = levels.empty() ? int8_t(0) : levels.back();
        levels.push_back(level < 0 ? levelBefore : level);
    }
    ResetBlanks(context, positions, paragraphLevel, levels);

    // From the highest level down, every run of that level or higher is turned round.
    for (int8_t level = levels.empty() ? int8_t(0) : std::ranges::max(levels); level > 0; --level)
        for (size_t i = 0; i < levels.size(); ++i)
        {
            const size_t start = i;
            while (i < levels.size() && levels[i] >= level)
                ++i;
            std::reverse(displayOrder.begin() + static_cast<std::ptrdiff_t>(start),
                         displayOrder.begin() + static_cast<std::ptrdiff_t>(i));
        }
}
