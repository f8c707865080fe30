#include "zombies/ClamberOver.h"

#include "engine/maths/Numbers.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/ZombieBehaviour.h"

#include <cmath>

void ClamberOver::Describe(engine::TypeBuilder<ClamberOver>& type)
{
    type.Field("m_height", &ClamberOver::m_height);
}

void ClamberOver::OnTriggerEnter(engine::Collider& other)
{
    if (auto* zombie = other.GetComponent<ZombieBehaviour>())
        m_climbers.emplace_back(zombie);
}

void ClamberOver::OnTriggerExit(engine::Collider& other)
{
    auto* zombie = other.GetComponent<ZombieBehaviour>();
    if (zombie && std::erase(m_climbers, zombie) > 0)
        zombie->SetLift(0.0f);
}

void ClamberOver::OnUpdate()
{
    constexpr float Haste = 6.0f; // metres per second
    // Whoever is switched off leaves without notice.
    std::erase_if(m_climbers, [](const auto& zombie) { return !zombie || !zombie->ActiveAndEnabled(); });
    for (const auto& zombie : m_climbers)
        zombie->SetLift(engine::MoveTowards(zombie->Lift(), HeightFor(*zombie), Haste * engine::Time::Delta()));
}

void ClamberOver::OnDisable()
{
    for (const auto& zombie : m_climbers)
        if (zombie)
            zombie->SetLift(0.0f);
    m_climbers.clear();
}

float ClamberOver::HeightFor(const ZombieBehaviour& zombie) const
{
    constexpr float Foot = 0.8f; // metres beside the middle
    constexpr float Top = 0.3f;
    if (zombie.IsDead() || zombie.State() == ZombieState::LYING_DOWN)
        return 0.0f;
    const float aside = std::abs(zombie.Transform().Position().x + zombie.Aside() - Transform().Position().x);
    return m_height * engine::Clamp01((Foot - aside) / (Foot - Top));
}
