#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"
#include "graphics/particles/ParticleEffectPool.h"
#include "zombies/DismemberType.h"

#include <memory>
#include <string>
#include <vector>

class ZombieBody;

/// One kind of cut: which hits make it, where, and what is seen there.
class ZombieDismemberment
{
    ENGINE_RECORD(ZombieDismemberment)

public:
    enum class Restriction : int32_t
    {
        None,
        FatalOnly,
        NonFatalOnly,
    };
    ENUM_NAMES_IN_CLASS(Restriction, None, FatalOnly, NonFatalOnly)

    /// Makes the effects, below the parent.
    void Init(engine::SceneObject& parent);
    void Cleanup();

    DismemberType Type() const { return m_type; }
    bool ShouldDismember(bool fatalShot) const;
    /// Nothing when the joint that is drawn is gone already.
    void DismemeberZombie(ZombieBody& zombie);

private:
    engine::SceneObject* GetRandomJoint(const ZombieBody& zombie) const;

    DismemberType m_type = DismemberType::None;
    Restriction restriction = Restriction::None;
    std::vector<std::string> m_amputeeJointNames; // one is drawn
    ParticleEffectPool m_effectPool;
    ParticleEffectPool m_gibPool; // what flies off
    ParticleEffectPool m_capPool; // stays on the stump
};

/// All cuts that zombies can suffer. Each level works on a copy, as the cuts hold its effects.
class ZombieDismembermentInfo : public engine::DataAsset
{
    ENGINE_TYPE(ZombieDismembermentInfo, engine::DataAsset)

public:
    void Init(engine::SceneObject& parent);
    void Cleanup();
    /// The first of this type, if any.
    ZombieDismemberment* GetDismemberment(DismemberType type) const;

private:
    std::vector<std::shared_ptr<ZombieDismemberment>> m_dismembermentInfo;
};
