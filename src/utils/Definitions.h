#pragma once

class ChallengeDefinitions;
class StoryChaptersDefinition;

/// Data that much of the game reads, from its bundles. It is shared: nobody changes it. None, and a log line, when it
/// is missing.
namespace Utils
{

StoryChaptersDefinition* GetStoryChaptersDefinition();
ChallengeDefinitions* GetChallengesDefinition();

} // namespace Utils
