#pragma once

#include "core/components/Singleton.h"

#include <vector>

/// Something that is no component and still wants a call in every frame.
class IUpdateable
{
public:
    virtual ~IUpdateable() = default;
    virtual void Update(float deltaTime) = 0; // seconds
};

class UpdateableManager final : public Brenzo::Core::Singleton<UpdateableManager>
{
    ENGINE_TYPE_PLAIN(UpdateableManager, engine::Component)

public:
    /// Once, however often it is added. It must be removed before it ends.
    void AddUpdateable(IUpdateable* updateable);
    void RemoveUpdateable(IUpdateable* updateable);

protected:
    void OnUpdate() override;

private:
    std::vector<IUpdateable*> m_updateables;
};
