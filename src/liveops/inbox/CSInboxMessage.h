#pragma once

#include "liveops/inbox/InboxMessage.h"

/// From customer support, and never shown: puts a player's profile right, once.
class CSInboxMessage : public InboxMessage
{
public:
    using InboxMessage::InboxMessage;

protected:
    void CollectRewards() override;

private:
    // Each may find that the message says nothing of it.
    void GivePrizes() const;
    void SetWeaponLevel() const;
    void SetTutorialStep() const;
    void CompleteStoryStages() const;
    void SetProfileValues() const;
};
