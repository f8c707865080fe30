/*
 * Makes the dots from a prefab once, then lights one by its index and darkens the others.
 */
#include "ui/widgets/ScrollDots.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

void ScrollDot::Describe(engine::TypeBuilder<ScrollDot>& type)
{
    type.Field("m_onImage", &ScrollDot::m_onImage).Field("m_offImage", &ScrollDot::m_offImage);
}

void ScrollDot::SetState(bool on)
{
    m_onImage->SetActive(on);
    m_offImage->SetActive(!on);
}

void ScrollDots::Describe(engine::TypeBuilder<ScrollDots>& type)
{
    type.Field("m_dotPrefab", &ScrollDots::m_dotPrefab).Method("SetDot", &ScrollDots::SetDot);
}

void ScrollDots::Init(int numDots)
{
    // Sets the flag and reads its old value in one step, so a repeated call adds no second row.
    if (std::exchange(m_initalised, true))
        return;
    for (int dot = 0; dot < numDots; ++dot)
        m_dots.emplace_back(engine::Instantiate(*m_dotPrefab, GetObject())->GetComponent<ScrollDot>());
}

void ScrollDots::SetDot(int index)
{
    // Compares unsigned with signed by value: an index of -1 matches no dot and darkens them all.
    for (size_t dot = 0; dot < m_dots.size(); ++dot)
        m_dots[dot]->SetState(std::cmp_equal(dot, index));
}
