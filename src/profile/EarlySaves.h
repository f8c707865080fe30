#pragma once

#include <vector>

class ChapterProgress;

/// What saves of earlier versions say in another way than today's.
namespace EarlySaves
{

/// The story once had two chapters of four stages, which are the first eight now.
bool KnowTwoChaptersOnly();
/// Each stage keeps its stars wherever it lies now. The chapters are as they were read from such a save.
void SpreadTwoChapters(std::vector<ChapterProgress>& chapters);

} // namespace EarlySaves
