#pragma once

#include "content/progression/ProgressionCondition.h"
#include "content/weapons/WeaponKinds.h"

#include <string>

// What a ProgressionCondition can measure.

/// Chapters of the story that are complete, from the first on.
class ChapterCompleteCondition : public ProgressionCondition
{
    ENGINE_TYPE_PLAIN(ChapterCompleteCondition, ProgressionCondition)

public:
    int Progression() const override;
};

/// Stages of the story.
class StageCompleteCondition : public ProgressionCondition
{
    ENGINE_TYPE_PLAIN(StageCompleteCondition, ProgressionCondition)

public:
    int Progression() const override;
};

/// Challenges of the story, those of the elite mode too.
class StoryChallengesCondition : public ProgressionCondition
{
    ENGINE_TYPE_PLAIN(StoryChallengesCondition, ProgressionCondition)

public:
    int Progression() const override;
};

class DailyGoalsCondition : public ProgressionCondition
{
    ENGINE_TYPE_PLAIN(DailyGoalsCondition, ProgressionCondition)

public:
    int Progression() const override;
};

/// Events unlock things in their own way: this is only met where nothing is asked for.
class EventProgressionCondition : public ProgressionCondition
{
    ENGINE_TYPE_PLAIN(EventProgressionCondition, ProgressionCondition)
};

/// Kills, counted by the profile.
class KillsCondition : public ProgressionCondition
{
    ENGINE_TYPE_PLAIN(KillsCondition, ProgressionCondition)

public:
    int Progression() const override;
    bool Accumulative() const override { return true; }

    virtual std::string ProfileKey() const = 0;
};

class GrenadeKillsCondition : public KillsCondition
{
    ENGINE_TYPE_PLAIN(GrenadeKillsCondition, KillsCondition)

public:
    std::string ProfileKey() const override;
};

class WeaponClassKillsCondition : public KillsCondition
{
    ENGINE_TYPE(WeaponClassKillsCondition, KillsCondition)

public:
    std::string ProfileKey() const override;

    WeaponClass m_class = WeaponClass::NONE;
};

/// Kills of one weapon or companion: that of the index, else that of the context.
class IndexedKillsCondition : public KillsCondition
{
    ENGINE_TYPE(IndexedKillsCondition, KillsCondition)

public:
    void ForceCompletion() override;
    void IncrementGoal(int amount) override;

    int m_index = -1;
};

class WeaponKillsCondition : public IndexedKillsCondition
{
    ENGINE_TYPE_PLAIN(WeaponKillsCondition, IndexedKillsCondition)

public:
    std::string ProfileKey() const override;
};

class CompanionKillsCondition : public IndexedKillsCondition
{
    ENGINE_TYPE_PLAIN(CompanionKillsCondition, IndexedKillsCondition)

public:
    std::string ProfileKey() const override;
};
