#include "zombies/ClamberOver.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float Haste = 6.0f; // metres per second

/// Until somebody else decides how high it is seen: the next piece of the wall, or whoever catches it.
engine::Routine StepDown(engine::Ref<ZombieBehaviour> zombie)
{
    for (float lift = zombie->Lift(); zombie && zombie->Lift() == lift && lift != 0.0f;)
    {
        lift = engine::MoveTowards(lift, 0.0f, Haste * engine::Time::Delta());
        zombie->SetLift(lift);
        co_await engine::NextFrame();
    }
}
} // namespace

void ClamberOver::Describe(engine::TypeBuilder<ClamberOver>& type)
{
    type.Field("m_height", &ClamberOver::m_height)
        .Field("m_halfWidth", &ClamberOver::m_halfWidth)
        .Field("m_isLevel", &ClamberOver::m_isLevel);
}

void ClamberOver::OnUpdate()
{
    for (const auto& zombie : Inside())
    {
        zombie->SetLift(engine::MoveTowards(zombie->Lift(), HeightFor(*zombie), Haste * engine::Time::Delta()));
        // The dead are seen aside of their places, but not before or behind them.
        if (zombie->IsDead() && std::abs(Transform().Right().x) >= 0.7f)
            zombie->SlideOff(Transform().Position(), Transform().Right(), m_halfWidth);
    }
}

void ClamberOver::OnLeft(ZombieBehaviour& zombie)
{
    if (zombie.ActiveAndEnabled())
        zombie.StartRoutine(StepDown(&zombie));
}

float ClamberOver::HeightFor(const ZombieBehaviour& zombie) const
{
    constexpr float Climb = 0.5f; // metres, on each side
    if (zombie.IsDead() || zombie.State() == ZombieState::LYING_DOWN)
        return 0.0f;
    const engine::Vector3 place = zombie.Transform().Position() + zombie.Aside() * engine::Vector3::Right();
    const float aside = std::abs(Dot(place - Transform().Position(), Transform().Right()));
    const float ground = m_isLevel ? place.y - Transform().Position().y : 0.0f;
    return std::max(0.0f, m_height - ground) * engine::Clamp01((m_halfWidth + Climb - aside) / Climb);
}
