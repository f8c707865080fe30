#include "utils/timing/UpdateableManager.h"

#include "engine/time/Time.h"
#include "utils/collections/ListUtils.h"

void UpdateableManager::AddUpdateable(IUpdateable* updateable)
{
    ListUtils::AddIfNotExist(m_updateables, updateable);
}

void UpdateableManager::RemoveUpdateable(IUpdateable* updateable)
{
    ListUtils::FastErase(m_updateables, updateable);
}

void UpdateableManager::OnUpdate()
{
    // An update may remove any of them. Those that it adds have their turn in the next frame.
    const size_t count = m_updateables.size();
    for (size_t i = 0; i < std::min(count, m_updateables.size()); ++i)
        m_updateables[i]->Update(engine::Time::Delta());
}
