#pragma once

#include "profile/GameMode.h"

#include <cstdint>
#include <string>
#include <string_view>

class AnalyticEvent;
class PlayerProfile;

/// Values that many analytics events share.
namespace TrackingHelper
{

/// How much the player has played and reached, and who they are.
void AppendCommonSegmentationParameters(AnalyticEvent& event);
/// What the backend and the platform know the player by; nothing before the first sign-in.
void AddOrbaltUserID(AnalyticEvent& event);
/// What is played and with what; at its end also how it went.
void AppendLevelParams(AnalyticEvent& event, bool isLevelStart);
void AddFormFactor(AnalyticEvent& event);
/// Only in an event in which the player has a rank.
void AppendEventRank(AnalyticEvent& event);

/// How often the stage that is chosen was run, elite or not.
struct StoryAttempts
{
    int32_t begun = 0;
    int32_t won = 0;
};
StoryAttempts GetStoryAttempts();
/// Where that is counted, by one of TrackingStorage's formats.
std::string StoryAttemptsKey(std::string_view format);

/// "Story", "Story_Elite", "Daily", "Event" or "Side_Stories".
std::string GetModeString();
/// "Story_1.1_Level01", "Daily_Day03"
std::string GetLevelKey();
/// Won: 1, or 2 when it also gave the stage's first star. Lost: 0, or 4 on a stage that was won before. Left: 3. What
/// is neither: -1. Chapter and level count from 1.
int32_t GetRunResultParam(int32_t runResult, const PlayerProfile& profile, GameMode mode, int32_t chapterNumber,
                          int32_t levelNumber);

} // namespace TrackingHelper
