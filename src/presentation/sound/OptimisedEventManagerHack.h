#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <unordered_set>
#include <vector>

/// Registers the names of sounds in one go: a level brings hundreds of lists in the same frame, and takes them away in
/// another. It runs only while there is something to do.
class OptimisedEventManagerHack : public engine::Component
{
    ENGINE_TYPE_PLAIN(OptimisedEventManagerHack, engine::Component)

public:
    static void AddPendingEventListForAddition(const std::vector<std::string>& names);
    static void AddPendingEventListForRemove(const std::vector<std::string>& names);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    using Names = std::unordered_set<std::string>;

    static void AddTo(Names& pending, const std::vector<std::string>& names);
    static void RemovePending();
    static void AddPending();

    static inline engine::Ref<OptimisedEventManagerHack> s_instance;
    static inline Names s_pendingEventListForAddition;
    static inline Names s_pendingEventListForRemove;
};
