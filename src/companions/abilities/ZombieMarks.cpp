/*
 * Hangs a mark on chosen zombies and removes it when they die, vanish or spawn anew. All but Clear
 * remove entries through Forget, which destroys the mark together with its entry.
 */
#include "companions/abilities/ZombieMarks.h"

#include "engine/objects/Objects.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <utility>

ZombieMarks::ZombieMarks(PrefabResource mark)
    : m_mark(std::move(mark)),
      m_spawns(ZombieManager::OnZombieSpawned.Add([this](ZombieBehaviour& zombie) { OnZombieSpawned(zombie); }))
{
    if (m_mark.IsValid())
        m_template = m_mark.Load(true);
}

ZombieMarks::~ZombieMarks()
{
    if (m_mark.IsValid())
        m_mark.Unload();
}

// Without a valid prefab the zombie is still listed, with a null mark.
void ZombieMarks::Add(ZombieBehaviour& zombie)
{
    m_marked.push_back({&zombie, m_template ? engine::Instantiate(*m_template, zombie.GetObject()) : nullptr});
}

// A zombie that has risen again passes all these tests, which is why OnZombieSpawned drops its old
// entry separately.
void ZombieMarks::ForgetTheLost()
{
    Forget([](const Marked& marked) {
        return !marked.zombie || marked.zombie->IsDead() || !marked.zombie->GetObject()->ActiveInHierarchy();
    });
}

void ZombieMarks::Forget(const std::function<bool(const Marked&)>& isOver)
{
    std::erase_if(m_marked, [&](const Marked& marked) {
        const bool goes = isOver(marked);
        if (goes)
            engine::Destroy(marked.mark.get());
        return goes;
    });
}

/// A body may rise again in the frame in which it was taken away.
void ZombieMarks::OnZombieSpawned(const ZombieBehaviour& zombie)
{
    Forget([&](const Marked& marked) { return marked.zombie == &zombie; });
}

// The list is emptied before the first mark is destroyed, so the loop runs over a detached copy.
void ZombieMarks::Clear()
{
    for (const Marked& marked : std::exchange(m_marked, {}))
        engine::Destroy(marked.mark.get());
}
