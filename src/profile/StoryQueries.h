#pragma once

/// What is left to do in the story.
namespace Utils
{

/// Whether stages of the current chapter wait to be completed. The last one can be left out.
bool GetCurrentChapterStagesIncomplete(bool includeFinal);
/// Whether normal stars are missing, or elite ones, in any chapter. The last stage of the story has no elite ones.
bool HasIncompletedStageChallenges(bool elite);
/// For the developer menus: gives a star of the stage that is chosen on the story map.
void DebugCompleteStageChallengeInMenu(int challengeIndex, bool eliteMode);

} // namespace Utils
