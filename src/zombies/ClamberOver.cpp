#include "zombies/ClamberOver.h"

#include "engine/maths/Numbers.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/ZombieBehaviour.h"

#include <cmath>

void ClamberOver::Describe(engine::TypeBuilder<ClamberOver>& type)
{
    type.Field("m_height", &ClamberOver::m_height).Field("m_halfWidth", &ClamberOver::m_halfWidth);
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
    constexpr float Climb = 0.5f; // metres, on each side
    if (zombie.IsDead() || zombie.State() == ZombieState::LYING_DOWN)
        return 0.0f;
    const engine::Vector3 place = zombie.Transform().Position() + zombie.Aside() * engine::Vector3::Right();
    const float aside = std::abs(Dot(place - Transform().Position(), Transform().Right()));
    return m_height * engine::Clamp01((m_halfWidth + Climb - aside) / Climb);
}
