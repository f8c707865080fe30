#include "screens/armory/lists/ArmoryShelves.h"

#include "engine/controls/RectTransform.h"
#include "screens/armory/lists/ArmoryGroups.h"

#include <algorithm>
#include <limits>
#include <vector>

namespace
{

constexpr float Margin = 32.0f;
constexpr float Gap = 16.0f;

using Groups = std::span<const engine::Ref<ArmoryGroupUI>>;

int CardsOf(const ArmoryGroupUI& group)
{
    return static_cast<int>(group.ArmoryItems().size());
}

/// So many groups for each shelf, in their order. One that has more cards than there are columns stands alone.
std::vector<size_t> ShareOut(Groups groups, int columns)
{
    // The fewest free places over all shelves, with one wide gap worse than two narrow ones.
    struct Best
    {
        int gaps = std::numeric_limits<int>::max();
        size_t onLastShelf = 0;
    };
    std::vector<Best> upTo(groups.size() + 1);
    upTo[0].gaps = 0;
    for (size_t end = 1; end <= groups.size(); ++end)
    {
        int gap = columns;
        for (size_t count = 1; count <= end; ++count)
        {
            gap -= CardsOf(*groups[end - count]);
            if (gap < 0 && count > 1)
                break;
            const int gaps = upTo[end - count].gaps + (gap > 0 ? gap * gap : 0);
            if (gaps < upTo[end].gaps)
                upTo[end] = {gaps, count};
        }
    }
    std::vector<size_t> shelves;
    for (size_t end = groups.size(); end > 0; end -= shelves.back())
        shelves.push_back(upTo[end].onLastShelf);
    std::ranges::reverse(shelves);
    return shelves;
}

/// Answers how high the highest is.
float FillShelf(Groups groups, int columns, float width, float top)
{
    int cards = 0;
    for (const auto& group : groups)
        cards += CardsOf(*group);
    const int rows = (cards + columns - 1) / columns; // more than one only where a group stands alone
    const int cardsInRow = (cards + rows - 1) / rows;
    const float step = (width + Gap) / static_cast<float>(cardsInRow);
    float left = Margin, height = 0.0f;
    for (const auto& group : groups)
    {
        const int across = std::min(CardsOf(*group), cardsInRow);
        const float share = step * static_cast<float>(across);
        group->FillWidth(share - Gap, across);
        auto& rect = *group->GetComponent<engine::RectTransform>();
        rect.SetAnchoredPosition({left, -top});
        left += share;
        height = std::max(height, rect.Size().y);
    }
    return height;
}

} // namespace

float ArmoryShelves::Arrange(Groups groups, float width)
{
    const float inner = width - 2 * Margin;
    const int columns = groups.empty() ? 1 : groups.front()->ColumnsIn(inner);
    float height = Gap;
    for (const size_t count : ShareOut(groups, columns))
    {
        height += FillShelf(groups.first(count), columns, inner, height);
        groups = groups.subspan(count);
    }
    return height + Gap;
}
