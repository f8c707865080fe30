#pragma once

#include "engine/objects/Component.h"

struct DifficultyDefinition;

/// Makes a story stage easier for whoever keeps losing it. Counts the deaths on stages that were never won; winning one
/// begins the count anew.
class LevelAdaptiveDifficultyManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(LevelAdaptiveDifficultyManager, engine::Component)

public:
    /// None when the stage stays as it is.
    const DifficultyDefinition* GetCurrentDifficultyModification() const;

protected:
    void OnStart() override;

private:
    bool ShouldApplyAdaptiveDifficulty() const;
    int GetLevelLosses() const;
    void SetLevelLosses(int losses) const;
    void OnRunComplete();
};
