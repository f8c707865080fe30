#pragma once

#include "engine/objects/SceneObject.h"

#include <memory>

class GameObjectPool;

/// An object on loan from a pool. Copies stand for the same loan: when one gives the object back, none is valid any
/// more.
class GameObjectPoolReference
{
public:
    /// What a pool gives when it has nothing to give.
    GameObjectPoolReference() = default;
    GameObjectPoolReference(GameObjectPool* pool, engine::SceneObject* instance);

    /// To be asked before each use: the object may have gone back, or be destroyed with its scene.
    bool IsValid() const { return Instance() && !m_loan->disposed; }
    engine::SceneObject* Instance() const { return m_loan ? m_loan->instance.get() : nullptr; }
    GameObjectPool* Pool() const { return m_loan ? m_loan->pool.lock().get() : nullptr; }

    /// Gives the object back, once. One that belongs to no pool is destroyed.
    void Dispose();
    /// Ends the loan; the object stays as it is.
    void Reset();

    bool operator==(const GameObjectPoolReference&) const = default;

private:
    struct Loan
    {
        std::weak_ptr<GameObjectPool> pool;
        engine::Ref<engine::SceneObject> instance;
        bool disposed = false;
    };
    std::shared_ptr<Loan> m_loan;
};
