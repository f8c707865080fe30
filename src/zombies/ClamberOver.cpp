#include "zombies/ClamberOver.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>
#include <cmath>
#include <limits>

void ClamberOver::Describe(engine::TypeBuilder<ClamberOver>& type)
{
    type.Field("m_height", &ClamberOver::m_height).Field("m_halfWidth", &ClamberOver::m_halfWidth);
}

void ClamberOver::OnUpdate()
{
    constexpr float Haste = 6.0f; // metres per second
    for (const auto& zombie : Inside())
    {
        zombie->SetLift(engine::MoveTowards(zombie->Lift(), HeightFor(*zombie), Haste * engine::Time::Delta()));
        if (zombie->IsDead())
            LetSlideOff(*zombie);
    }
}

void ClamberOver::OnLeft(ZombieBehaviour& zombie)
{
    zombie.SetLift(0.0f);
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

/// To the side that is nearer, while they fall. It is shown only: they lie where they died.
void ClamberOver::LetSlideOff(ZombieBehaviour& zombie) const
{
    constexpr float Haste = 3.0f; // metres per second
    constexpr float Limb = 0.15f; // metres, half its width
    const engine::Vector3 right = Transform().Right();
    if (std::abs(right.x) < 0.7f) // the dead are seen aside of their places, but not before or behind them
        return;
    float least = std::numeric_limits<float>::max(), most = std::numeric_limits<float>::lowest();
    for (const engine::SceneObject* part :
         {zombie.HeadTransform(), zombie.Chest(), zombie.LeftLeg(), zombie.RightLeg()})
        if (part)
        {
            const float aside = Dot(part->Transform().Position() - Transform().Position(), right);
            least = std::min(least, aside);
            most = std::max(most, aside);
        }
    const float toRight = m_halfWidth + Limb - least, toLeft = m_halfWidth + Limb + most;
    if (toRight <= 0.0f || toLeft <= 0.0f)
        return;
    const float way = (toRight < toLeft ? toRight : -toLeft) / right.x;
    zombie.SetAside(engine::MoveTowards(zombie.Aside(), zombie.Aside() + way, Haste * engine::Time::Delta()));
}
