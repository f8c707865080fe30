#include "engine/picture/LodGroup.h"

#include "engine/maths/Numbers.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

namespace
{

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
    Show(m_current);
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
    if (ActiveAndEnabled())
        Show(m_current);
}

template <typename Visitor>
void LodGroup::ForEachRenderer(Visitor&& visitor) const
{
    for (size_t level = 0; level < m_levels.size(); ++level)
        for (const Ref<Renderer>& renderer : m_levels[level].m_renderers)
            if (renderer)
                visitor(*renderer, level);
}

void LodGroup::Show(int shown)
{
    m_current = shown;
    // A renderer may serve several levels, so first all are left out.
    const int32_t thing = InstanceId();
    ForEachRenderer([&](Renderer& renderer, size_t) { renderer.SetForm({false, false, thing}); });
    if (shown < 0)
        return;
    // The shadows of the living are drawn anew each frame: their coarsest form is good enough for that.
    const size_t level = static_cast<size_t>(shown);
    const size_t coarsest = m_levels.size() - 1;
    ForEachRenderer([&](Renderer& renderer, size_t at) {
        const size_t caster = renderer.ChangesShape() ? coarsest : level;
        if (at == level || at == caster)
            renderer.SetForm({at == level, at == caster, thing});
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
    if (level != m_current)
        Show(level);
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
