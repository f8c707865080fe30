#include "engine/picture/LodGroup.h"

#include "engine/maths/Numbers.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

namespace
{

constexpr size_t ShadowLevel = 1;
constexpr float FadeTime = 0.4f;        // seconds
constexpr float LargestApproach = 1.2f; // from frame to frame; whatever grows by more is seen from elsewhere

std::vector<LodGroup*>& EnabledGroups()
{
    static std::vector<LodGroup*> groups;
    return groups;
}

/// The finest that is left: the game throws away those that the device never shows.
Renderer* FinestForm(const std::vector<LodGroup::Level>& levels)
{
    for (const LodGroup::Level& level : levels)
        for (const Ref<Renderer>& renderer : level.m_renderers)
            if (renderer)
                return renderer.get();
    return nullptr;
}

} // namespace

void LodGroup::Level::Describe(TypeBuilder<Level>& type)
{
    type.Field("m_screenHeight", &Level::m_screenHeight).Field("m_renderers", &Level::m_renderers);
}

void LodGroup::Describe(TypeBuilder<LodGroup>& type)
{
    type.Field("m_levels", &LodGroup::m_levels);
}

void LodGroup::OnEnable()
{
    EnabledGroups().push_back(this);
    m_former = -1;
    Show();
}

void LodGroup::OnDisable()
{
    std::erase(EnabledGroups(), this);
    ForEachRenderer([](Renderer& renderer, size_t) { renderer.SetForm({}); });
}

void LodGroup::SetLevels(std::vector<Level> levels)
{
    ForEachRenderer([](Renderer& renderer, size_t) { renderer.SetForm({}); }); // some may no longer be among them
    m_levels = std::move(levels);
    m_current = std::min(m_current, static_cast<int>(m_levels.size()) - 1);
    m_former = -1;
    if (ActiveAndEnabled())
        Show();
}

template <typename Visitor>
void LodGroup::ForEachRenderer(Visitor&& visitor) const
{
    for (size_t level = 0; level < m_levels.size(); ++level)
        for (const Ref<Renderer>& renderer : m_levels[level].m_renderers)
            if (renderer)
                visitor(*renderer, level);
}

void LodGroup::Show()
{
    // A renderer may serve several levels, so first all are left out.
    const int32_t thing = InstanceId();
    ForEachRenderer([&](Renderer& renderer, size_t) { renderer.SetForm({false, false, thing}); });
    if (m_current < 0 || m_levels.empty())
        return;
    const size_t shown = static_cast<size_t>(m_current);
    const size_t coarsest = m_levels.size() - 1;
    const size_t firstLeft = static_cast<size_t>(std::max(Picture::Quality().finestLod, 0));
    const std::vector<Ref<Renderer>>& present = m_levels[shown].m_renderers;
    ForEachRenderer([&](Renderer& renderer, size_t level) {
        // Shadows keep one form, or their outlines would jump on the ground. Those of the living are drawn anew each
        // frame: the coarsest is good enough for that. Their limbs lie too close together to show through each other.
        const bool lives = renderer.ChangesShape();
        const bool casts = level == (lives ? coarsest : std::min(std::max(ShadowLevel, firstLeft), coarsest));
        const bool fades = static_cast<int>(level) == m_former && !lives &&
                           std::ranges::find(present, &renderer, &Ref<Renderer>::get) == present.end();
        if (level == shown || casts || fades)
            renderer.SetForm({level == shown || fades, casts, thing, fades ? m_opacity : 1.0f});
    });
}

void LodGroup::Choose(const Vector3& eye, float heightPerDistance)
{
    Renderer* form = FinestForm(m_levels);
    if (!form)
        return;
    const Bounds bounds = form->WorldBounds();
    const float size = 2.0f * std::max({bounds.extents.x, bounds.extents.y, bounds.extents.z});
    const float share = size / std::max(Distance(bounds.centre, eye) * heightPerDistance, 0.01f);

    const int count = static_cast<int>(m_levels.size());
    int level = 0;
    while (level < count && share < m_levels[static_cast<size_t>(level)].m_screenHeight)
        ++level;
    level = level == count ? -1 : std::max(level, std::min(Picture::Quality().finestLod, count - 1));
    const bool isNear = share < m_share * LargestApproach && m_share < share * LargestApproach;
    m_share = share;
    if (level != m_current)
    {
        m_former = isNear ? m_current : -1;
        m_opacity = 1.0f;
        m_current = level;
    }
    else if (m_former < 0)
        return;
    m_opacity -= Time::Delta() / FadeTime;
    if (m_opacity <= 0.0f)
        m_former = -1;
    Show();
}

void LodGroup::ChooseAll(const Camera* camera)
{
    if (!camera)
        return;
    const Vector3 eye = camera->Transform().Position();
    const float perDistance = 2.0f / camera->Projection().At(1, 1) / std::max(Picture::Quality().lodBias, 0.01f);
    for (LodGroup* group : EnabledGroups())
        group->Choose(eye, perDistance);
}

} // namespace engine
