#pragma once

#include <optional>
#include <string>
#include <string_view>

class PlayerProfile;

/// A stage of the story. Chapters and their stages count from 0.
struct StoryStage
{
    int chapter = 0;
    int stage = 0;

    /// None for a level that no chapter has.
    static std::optional<StoryStage> OfLevel(std::string_view level);
    /// The first that the player has not won; the last one when all are.
    static StoryStage Newest(const PlayerProfile& profile);
    /// The last of the last chapter.
    static StoryStage Final();

    /// Counts the stages of all chapters through.
    int IndexInStory() const;
    bool operator==(const StoryStage&) const = default;
};

/// The text key of a chapter's name.
std::string ChapterTitleKey(int chapter);

/// Forgets how the last run was set up, and notes the stage for the next.
void ChooseStoryStage(PlayerProfile& profile, const StoryStage& stage, const std::string& level, bool isNewest,
                      bool elite);

/// Tells the next run what to play. The weapons are the player's own.
void HandOverStoryRun(PlayerProfile& profile, const StoryStage& stage);
