/*
 * Recognises saves with two chapters of four stages, and lays those eight stages out in order over
 * the present chapters.
 */
#include "profile/EarlySaves.h"

#include "core/storage/KeyValueStorage.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/Constants.h"

#include <ranges>

using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

constexpr int EarlyChapters = 2;
constexpr int StagesOfEarlyChapter = 4;

} // namespace

bool EarlySaves::KnowTwoChaptersOnly()
{
    // Chapters count from 0, so a stored value for chapter 1 and none for chapter 2 marks such a
    // save.
    return KeyValueStorage::Contains(ProfileKeys::HighestStageCompleted(EarlyChapters - 1)) &&
           !KeyValueStorage::Contains(ProfileKeys::HighestStageCompleted(EarlyChapters));
}

void EarlySaves::SpreadTwoChapters(std::vector<ChapterProgress>& chapters)
{
    // The old progress is set aside first, since the same list is both source and target.
    const std::vector<ChapterProgress> early = std::exchange(chapters, PlayerProfile::InitChapterProgress());
    size_t chapter = 0;
    int stage = 0;
    for (const ChapterProgress& from : early | std::views::take(EarlyChapters))
        for (int earlyStage = 0; earlyStage < StagesOfEarlyChapter && chapter < chapters.size(); ++earlyStage)
        {
            ChapterProgress& to = chapters[chapter];
            // A highest stage of 1 marks stages 0 and 1 as completed.
            if (earlyStage <= from.HighestStageCompleted())
                to.SetHighestStageCompleted(stage);
            for (int star = 0; star < Constants::ChallengesPerStage; ++star)
                for (const bool elite : {false, true})
                    if (from.IsChallengeComplete(earlyStage, star, elite))
                        to.SetChallengeComplete(stage, star, elite);
            // If the first chapter now has three stages, stage 3 of early chapter 0 becomes stage
            // 0 of chapter 1.
            if (++stage < to.ChapterDefinition().NumStages())
                continue;
            to.CheckEliteModeUnlocked();
            ++chapter;
            stage = 0;
        }
}
