#pragma once

#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"

#include <memory>

class CompanionNameHelper;
class EventDefinition;

/// What the end of a side story brings: it is given and shown piece by piece. What the player has is left out, so
/// that a sequence that was broken off goes on the next time.
class SideStoryPrizes
{
public:
    /// Then the story can be played anew. To be started on something that outlives the screen.
    static engine::Routine JourneyCompleteUnlockSequence(std::shared_ptr<const EventDefinition> story,
                                                         engine::Ref<CompanionNameHelper> nameHelper);

private:
    static engine::Routine PlayUnlockSequence(std::shared_ptr<const EventDefinition> story,
                                              engine::Ref<CompanionNameHelper> nameHelper);
    static engine::Routine PlayCompanionUnlockSequence(int companionIndex, engine::Ref<CompanionNameHelper> nameHelper);
    static engine::Routine PlayWeaponUnlockSequence(int weaponIndex);
    static engine::Routine PlayGoldUnlockSequence(int gold, std::string eventName);
};
