#include "companions/abilities/ZombieMarks.h"

#include "engine/objects/Objects.h"
#include "zombies/ZombieBehaviour.h"

#include <utility>

ZombieMarks::ZombieMarks(PrefabResource mark) : m_mark(std::move(mark))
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

void ZombieMarks::Clear()
{
    for (const Marked& marked : std::exchange(m_marked, {}))
        engine::Destroy(marked.mark.get());
}
