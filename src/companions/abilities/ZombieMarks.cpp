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

void ZombieMarks::Add(ZombieBehaviour& zombie)
{
    m_marked.push_back({&zombie, m_template ? engine::Instantiate(*m_template, zombie.GetObject()) : nullptr});
}

void ZombieMarks::ForgetTheLost()
{
    std::erase_if(m_marked, [](const Marked& marked) {
        const bool isLost =
            !marked.zombie || marked.zombie->IsDead() || !marked.zombie->GetObject()->ActiveInHierarchy();
        if (isLost)
            engine::Destroy(marked.mark.get());
        return isLost;
    });
}

/// A body may rise again in the frame in which it was taken away.
void ZombieMarks::OnZombieSpawned(const ZombieBehaviour& zombie)
{
    std::erase_if(m_marked, [&](const Marked& marked) {
        const bool isAnother = marked.zombie == &zombie;
        if (isAnother)
            engine::Destroy(marked.mark.get());
        return isAnother;
    });
}

void ZombieMarks::Clear()
{
    for (const Marked& marked : std::exchange(m_marked, {}))
        engine::Destroy(marked.mark.get());
}
