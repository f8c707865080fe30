#pragma once

#include "content/bundles/BundledObject.h"
#include "engine/events/Event.h"

#include <functional>
#include <vector>

class ZombieBehaviour;

/// Those whom an ability concerns, each with a sign over its head where there is one.
class ZombieMarks
{
public:
    struct Marked
    {
        engine::Ref<ZombieBehaviour> zombie;
        engine::Ref<engine::SceneObject> mark;
    };

    explicit ZombieMarks(PrefabResource mark);
    ~ZombieMarks();
    ZombieMarks(const ZombieMarks&) = delete;
    ZombieMarks& operator=(const ZombieMarks&) = delete;

    const std::vector<Marked>& All() const { return m_marked; }
    void Add(ZombieBehaviour& zombie);
    /// The dead, and those who were left behind: their pool hands them out again.
    void ForgetTheLost();
    void Forget(const std::function<bool(const Marked&)>& isOver);
    void Clear();

private:
    void OnZombieSpawned(const ZombieBehaviour& zombie);

    PrefabResource m_mark;
    engine::Ref<engine::SceneObject> m_template;
    std::vector<Marked> m_marked;
    engine::Subscription m_spawns;
};
