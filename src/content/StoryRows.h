#pragma once

#include "base/Sort.h"

#include <tuple>
#include <vector>

// Tables whose rows hold from a stage of the story to the start of the next row. Rows count chapters and stages from 1.

template <typename Row>
std::tuple<int, int> StoryStart(const Row& row)
{
    return {row.m_startingChapterIndex, row.m_startingStageIndex};
}

template <typename Row>
void SortByStoryStart(std::vector<Row>& rows)
{
    base::StableSort(rows, [](const Row& a, const Row& b) { return StoryStart(a) < StoryStart(b); });
}

/// Of sorted rows, at least one; chapter and stage from 0. The first row also holds before its own start.
template <typename Row>
const Row& StoryRowInForce(const std::vector<Row>& rows, int chapterIndex, int stageIndex)
{
    size_t inForce = 0;
    while (inForce + 1 < rows.size() && StoryStart(rows[inForce + 1]) <= std::tuple(chapterIndex + 1, stageIndex + 1))
        ++inForce;
    return rows[inForce];
}
