/*
 * Works out each frame whom the weapon would hit and hands the result to the weapon. A derived
 * class fills the possible targets, then ChooseTargets goes through them in their order, keeps
 * those that pass CanChoose up to the allowed number, and puts the weapon's override in front.
 * Both lists are members that are reused from frame to frame.
 */
#include "weapons/targeting/TargeterComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/RunState.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/targeting/TargeterData.h"
#include "zombies/ZombieBehaviour.h"

#include <cmath>

namespace
{

constexpr int BeforeShotsAreFired = -100;
constexpr float Any = -1.0f;

// Whatever is no zombie can be hit. A zombie lying down counts only while the stand-up override is
// Thawing.
bool CanBeHit(const engine::SceneObject& candidate)
{
    const ZombieBehaviour* zombie = candidate.GetComponent<ZombieBehaviour>();
    if (!zombie)
        return true;
    if (zombie->State() == ZombieState::LYING_DOWN)
        return Utils::GetZombieStandUpOverride() == ZombieAnimationOverrides::Thawing;
    return zombie->State() != ZombieState::DEAD;
}

} // namespace

void TargeterComponent::Describe(engine::TypeBuilder<TargeterComponent>& type)
{
    type.ExecutionOrder(BeforeShotsAreFired);
}

const TargeterData& TargeterComponent::Data() const
{
    return DataAs<TargeterData>();
}

void TargeterComponent::OnLateUpdate()
{
    if (m_weapon && m_data)
        UpdateTargetZombies();
}

void TargeterComponent::UpdateTargetZombies()
{
    FindPossibleTargets(m_possibleTargets);
    ChooseTargets();
    m_weapon->SetTargets(m_choosenTargets, m_possibleTargets);
}

void TargeterComponent::ChooseTargets()
{
    // A negative number would turn into a huge one as size_t, so it becomes 0, which chooses
    // nobody.
    const size_t mostTargets = static_cast<size_t>(std::max(Data().m_maxTargets, 0));
    m_choosenTargets.clear();
    for (const auto& candidate : m_possibleTargets)
    {
        if (m_choosenTargets.size() >= mostTargets)
            break;
        // The override is left out here because it is put in below, and would otherwise appear
        // twice.
        if (candidate && candidate != m_weapon->TargetOverride && CanChoose(*candidate))
            m_choosenTargets.push_back(candidate);
    }
    if (!m_weapon->TargetOverride)
        return;
    // Goes in without passing CanChoose. If 3 are allowed and A, B and C were chosen, X makes it
    // X, A, B, C, and C drops out.
    m_choosenTargets.insert(m_choosenTargets.begin(), m_weapon->TargetOverride);
    if (m_choosenTargets.size() > mostTargets)
        m_choosenTargets.pop_back();
}

bool TargeterComponent::CanChoose(const engine::SceneObject& candidate) const
{
    if (!CanBeHit(candidate))
        return false;
    const TargeterData& data = Data();
    const engine::Vector3 position = candidate.Transform().Position();
    // The first one chosen sets the depth for the rest and has no such limit itself. With it at z
    // 10, a start of 2 and an end of 5 let in z 8 to 15, both included.
    if (!m_choosenTargets.empty())
    {
        const float behindFirst = position.z - m_choosenTargets.front()->Transform().Position().z;
        if (data.m_maxTargetDepthVariationStart != Any && behindFirst < -data.m_maxTargetDepthVariationStart)
            return false;
        if (data.m_maxTargetDepthVariationEnd != Any && behindFirst > data.m_maxTargetDepthVariationEnd)
            return false;
    }
    const float height = position.y - m_weapon->PlayerPhysics->Transform().Position().y;
    return data.m_maxHeightVariation == Any || std::abs(height) <= data.m_maxHeightVariation;
}
