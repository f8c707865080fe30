/*
 * Tracks which zombies are inside a trigger, adding them on entry and reporting through OnLeft
 * when they exit or the trigger is disabled.
 */
#include "zombies/ZombieTrigger.h"

#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/ZombieBehaviour.h"

#include <utility>

void ZombieTrigger::Describe(engine::TypeBuilder<ZombieTrigger>&) {}

void ZombieTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (auto* zombie = other.GetComponent<ZombieBehaviour>())
        m_inside.emplace_back(zombie);
}

void ZombieTrigger::OnTriggerExit(engine::Collider& other)
{
    auto* zombie = other.GetComponent<ZombieBehaviour>();
    // Erases every entry for this zombie, so a repeated exit finds none and OnLeft isn't called
    // twice.
    if (zombie && std::erase(m_inside, zombie) > 0)
        OnLeft(*zombie);
}

void ZombieTrigger::OnDisable()
{
    // The list is emptied first, so an OnLeft that changes m_inside can't disturb this loop.
    for (const auto& zombie : std::exchange(m_inside, {}))
        if (zombie)
            OnLeft(*zombie);
}

const std::vector<engine::Ref<ZombieBehaviour>>& ZombieTrigger::Inside()
{
    std::erase_if(m_inside, [](const auto& zombie) { return !zombie || !zombie->ActiveAndEnabled(); });
    return m_inside;
}
