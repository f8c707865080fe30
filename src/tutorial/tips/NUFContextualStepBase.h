#pragma once

#include "profile/ProfileKeys.h"
#include "tutorial/NUFStepBase.h"

/// A single hint: waits for its situation, teaches one thing, and never comes back. What the running step of the
/// tutorial locks stays locked.
class NUFContextualStepBase : public NUFStepBase
{
    ENGINE_TYPE(NUFContextualStepBase, NUFStepBase)

public:
    /// What the save knows of each, by its number: whether it was seen.
    static constexpr ProfileKeys::IndexedKey ProfileKeyContextualStepDoneFormat{"NUFContextualStepDone_{0,2:00}"};

    /// Unless it was seen, or the backend has switched it off.
    bool ShouldEnable() const;
    std::string GetProfileKey() const;

    bool LockDailyMode() const override { return IsLockedByStep(&NUFStepBase::LockDailyMode); }
    bool LockEventMode() const override { return IsLockedByStep(&NUFStepBase::LockEventMode); }
    bool LockStore() const override { return IsLockedByStep(&NUFStepBase::LockStore); }
    bool LockBonusIVI() const override { return IsLockedByStep(&NUFStepBase::LockBonusIVI); }
    bool BlockDeepLinkNotifs() const override { return IsLockedByStep(&NUFStepBase::BlockDeepLinkNotifs); }

    NUFStep GetNUFStep() const override { return NUFStep::Complete; }
    void SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool suppressIncrement) override;
    /// It was seen.
    void SetNUFDone();

protected:
    void RefreshLockedModes() override {}
    /// For hints that prepare themselves in each run: they call it from OnPhaseChangeEnd.
    virtual void OnChangedToGamePhase() {}

private:
    bool IsLockedByStep(bool (NUFStepBase::*lock)() const) const;

    int m_contextualNUFStepIndex = 0; // its own; from 0 on without gaps, for the cloud save counts them
};
