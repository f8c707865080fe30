#pragma once

#include "engine/routines/Routine.h"
#include "ui/shield/RaisedShield.h"

/// What the player sees while the prize of a finished event is claimed.
namespace EventPrizeClaim
{

/// The player waits for the backend. However that ends, they can press buttons afterwards.
class WaitForBackend
{
public:
    WaitForBackend();
    WaitForBackend(const WaitForBackend&) = delete;
    WaitForBackend& operator=(const WaitForBackend&) = delete;
    ~WaitForBackend();

private:
    Utils::RaisedShield m_shield{true};
};

/// Leads back to the map, and says why.
engine::Routine ClaimRewardFailed(int errorCode);
engine::Routine PlayRewardsSequence(int gold, bool hasCrate);

} // namespace EventPrizeClaim
