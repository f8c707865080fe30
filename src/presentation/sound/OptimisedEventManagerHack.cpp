/*
 * Collects the sound names of lists that are enabled or disabled, and applies them to the
 * registered names in a single update. The lists only fill two static sets, which also works
 * before the manager component exists. Filling a set enables the manager; its update empties both
 * and disables it again. Removal goes first, so a name that is in both sets ends up registered.
 */
#include "presentation/sound/OptimisedEventManagerHack.h"

#include "engine/sound/SoundManager.h"
#include "presentation/sound/OptimisedEventListComponent.h"

#include <utility>

void OptimisedEventListComponent::OnEnable()
{
    OptimisedEventManagerHack::AddPendingEventListForAddition(EventNames());
}

void OptimisedEventListComponent::OnDisable()
{
    OptimisedEventManagerHack::AddPendingEventListForRemove(EventNames());
}

void OptimisedEventManagerHack::AddPendingEventListForAddition(const std::vector<std::string>& names)
{
    AddTo(s_pendingEventListForAddition, names);
}

void OptimisedEventManagerHack::AddPendingEventListForRemove(const std::vector<std::string>& names)
{
    AddTo(s_pendingEventListForRemove, names);
}

void OptimisedEventManagerHack::AddTo(Names& pending, const std::vector<std::string>& names)
{
    // Without a sound manager the names are dropped, not kept for later.
    if (!engine::SoundManager::Instance())
        return;
    pending.insert(names.begin(), names.end());
    if (s_instance)
        s_instance->SetEnabled(true);
}

void OptimisedEventManagerHack::OnCreate()
{
    s_instance = this;
    // Lists may have been enabled before this component was created, so names can be waiting
    // already.
    SetEnabled(!s_pendingEventListForAddition.empty() || !s_pendingEventListForRemove.empty());
}

void OptimisedEventManagerHack::OnDestroy()
{
    // Another instance may have taken over in the meantime, and must stay registered.
    if (s_instance == this)
        s_instance = nullptr;
}

void OptimisedEventManagerHack::OnUpdate()
{
    if (engine::SoundManager::Instance())
    {
        RemovePending();
        AddPending();
    }
    SetEnabled(false);
}

void OptimisedEventManagerHack::RemovePending()
{
    std::vector<std::string>& registered = engine::SoundEventList::Registered();
    // The first entry is no event.
    for (size_t index = registered.size(); index-- > 1 && !s_pendingEventListForRemove.empty();)
        if (s_pendingEventListForRemove.erase(registered[index]) > 0)
        {
            // The last entry fills the gap, which avoids shifting the rest but changes the order.
            // Going backwards, that entry was already checked: removing A from [x, A, B, C] gives
            // [x, C, B].
            if (index + 1 < registered.size())
                registered[index] = std::move(registered.back());
            registered.pop_back();
        }
    s_pendingEventListForRemove.clear();
}

void OptimisedEventManagerHack::AddPending()
{
    std::vector<std::string>& registered = engine::SoundEventList::Registered();
    // Names that are registered already leave the set, so that none is entered twice.
    for (const std::string& name : registered)
        s_pendingEventListForAddition.erase(name);
    registered.insert(registered.end(), s_pendingEventListForAddition.begin(), s_pendingEventListForAddition.end());
    s_pendingEventListForAddition.clear();
}
