/*
 * Lays out trees of controls, first completely in width and then in height. Changes are reported
 * through LayoutQueue::Add, which lists the outermost controller concerned; Run later takes the
 * list and passes it root by root to LayoutNow, which can also be called directly. For one axis,
 * Measure works from the children up so that groups can add up sizes, then Apply works from the
 * parents down and hands out the room there is. Groups keep their measured sizes between the two
 * steps, so ApplyLayout relies on MeasureLayout having run for the same axis.
 */
#include "engine/controls/Layout.h"

#include "engine/objects/ComponentCallbacks.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

// Roots waiting for Run. Add searches here before it appends, so a root is listed once at most.
std::vector<Ref<SceneObject>> g_changed;

/// By index: what is called may add components.
template <typename Part, typename Call>
void ForEachEnabled(SceneObject& object, Call&& call)
{
    // Size and component are fetched anew on each turn, as added components could invalidate an
    // iterator. The cast goes across from Component to an interface such as LayoutSource, which is
    // not a Component itself.
    for (size_t i = 0; i < object.Components().size(); ++i)
        if (Component* component = object.Components()[i]; component->Enabled())
            if (auto* part = dynamic_cast<Part*>(component))
                ComponentCallbacks::Guarded(*component, [&](Component&) { call(*part); });
}

// Children come first because a group's MeasureLayout reads the sizes they have just stored. An
// inactive or dying object is left out together with all that is below it.
void Measure(SceneObject& object, Axis axis)
{
    if (!object.ActiveInHierarchy() || object.IsDying())
        return;
    for (int i = 0; i < object.ChildCount(); ++i)
        Measure(*object.Child(i), axis);
    ForEachEnabled<LayoutSource>(object, [&](LayoutSource& source) { source.MeasureLayout(axis); });
}

// The object's own controllers run before the descent, since a group further down divides the size
// that its parent has just given it.
void Apply(SceneObject& object, Axis axis)
{
    if (!object.ActiveInHierarchy() || object.IsDying())
        return;
    ForEachEnabled<LayoutController>(object, [&](LayoutController& controller) { controller.ApplyLayout(axis); });
    for (int i = 0; i < object.ChildCount(); ++i)
        Apply(*object.Child(i), axis);
}

// The largest baseline among the enabled sources. With 0, ApplyAcross leaves the child where the
// alignment puts it.
float BaselineOf(const RectTransform& control)
{
    float baseline = 0.0f;
    for (const Component* component : control.GetObject()->Components())
        if (const auto* source = dynamic_cast<const LayoutSource*>(component); source && component->Enabled())
            baseline = std::max(baseline, source->Baseline());
    return baseline;
}

bool HasController(const SceneObject& object)
{
    for (Component* component : object.Components())
        if (component->Enabled() && dynamic_cast<LayoutController*>(component))
            return true;
    return false;
}

} // namespace

// Climbs while the parent has a LayoutController component, and every enabled one on the way
// becomes the new root. For a text in a row in a column, the column is listed and not the row. An
// object without a controller on itself or its parent lists nothing.
void LayoutQueue::Add(SceneObject& object)
{
    // A group depends on its children, and groups around it on the group.
    SceneObject* root = HasController(object) ? &object : nullptr;
    for (SceneObject* above = object.Parent(); above && above->GetComponent<LayoutController>();
         above = above->Parent())
        if (HasController(*above))
            root = above;
    if (root && std::find(g_changed.begin(), g_changed.end(), root) == g_changed.end())
        g_changed.emplace_back(root);
}

// The whole tree gets its widths before any height is measured, because heights can depend on
// them: GridLayout counts its rows from the width just applied.
void LayoutQueue::LayoutNow(RectTransform& root)
{
    SceneObject& object = *root.GetObject();
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
    {
        Measure(object, axis);
        Apply(object, axis);
    }
}

// The list is exchanged for an empty one before it is walked, so Add can append during the layout
// without disturbing the loop. What it appends is taken up by the next round.
void LayoutQueue::Run()
{
    // Laying out resizes controls, which may list more; those that come up again after that wait for the next frame.
    for (int round = 0; round < 3 && !g_changed.empty(); ++round)
        for (const Ref<SceneObject>& object : std::exchange(g_changed, {}))
            if (object)
                LayoutNow(*object->GetOrAddComponent<RectTransform>());
}

void LayoutQueue::Clear()
{
    g_changed.clear();
}

// Minimum, preferred and flexible size are decided separately, so they may come from different
// components. If a text of priority 0 prefers 80 and a LayoutElement of priority 1 sets only a
// preferred 120, the result prefers 120 but keeps the text's minimum.
LayoutSize LayoutQueue::SizeOf(const SceneObject& object, Axis axis)
{
    LayoutSize size;
    int minPriority = -1, preferredPriority = -1, flexiblePriority = -1;
    // A higher priority replaces the value even with a smaller one; an equal priority keeps the
    // larger. Negative values return early and do not raise bestPriority, so they cannot block a
    // lower source.
    const auto take = [](float value, int priority, float& best, int& bestPriority) {
        if (value < 0.0f || priority < bestPriority)
            return;
        best = priority > bestPriority ? value : std::max(best, value);
        bestPriority = priority;
    };
    for (Component* component : object.Components())
        if (const auto* source = dynamic_cast<const LayoutSource*>(component); source && component->Enabled())
        {
            const LayoutSize wish = source->GetLayoutSize(axis);
            take(wish.min, source->LayoutPriority(), size.min, minPriority);
            take(wish.preferred, source->LayoutPriority(), size.preferred, preferredPriority);
            take(wish.flexible, source->LayoutPriority(), size.flexible, flexiblePriority);
        }
    // Keeps preferred at or above min, which the growth in LineLayout::ApplyAlong counts on: a
    // minimum of 50 with a preferred 30 gives 50 for both.
    size.preferred = std::max(size.preferred, size.min);
    return size;
}

void LayoutElement::Describe(TypeBuilder<LayoutElement>& type)
{
    type.Field("ignoreLayout", &LayoutElement::m_ignoreLayout)
        .Field("priority", &LayoutElement::m_priority)
        .Field("minWidth", &LayoutElement::m_minWidth)
        .Field("minHeight", &LayoutElement::m_minHeight)
        .Field("preferredWidth", &LayoutElement::m_preferredWidth)
        .Field("preferredHeight", &LayoutElement::m_preferredHeight)
        .Field("flexibleWidth", &LayoutElement::m_flexibleWidth)
        .Field("flexibleHeight", &LayoutElement::m_flexibleHeight);
}

// Fields left at -1 are handed on as they are; LayoutQueue::SizeOf skips them, and the control's
// other sources decide.
LayoutSize LayoutElement::GetLayoutSize(Axis axis) const
{
    return axis == Axis::Horizontal ? LayoutSize{m_minWidth, m_preferredWidth, m_flexibleWidth}
                                    : LayoutSize{m_minHeight, m_preferredHeight, m_flexibleHeight};
}

// OnEnable does nothing here but list the object with LayoutQueue, so the new width shows after
// the next layout. A negative width withdraws the wish.
void LayoutElement::SetPreferredWidth(float width)
{
    m_preferredWidth = width;
    OnEnable();
}

void LayoutElement::SetMinSize(Vector2 size)
{
    m_minWidth = size.x;
    m_minHeight = size.y;
    OnEnable();
}

void LayoutElement::SetFlexibleSize(Vector2 shares)
{
    m_flexibleWidth = shares.x;
    m_flexibleHeight = shares.y;
    OnEnable();
}

void LayoutGroup::Padding::Describe(TypeBuilder<Padding>& type)
{
    type.Field("left", &Padding::left)
        .Field("right", &Padding::right)
        .Field("top", &Padding::top)
        .Field("bottom", &Padding::bottom);
}

void LayoutGroup::Describe(TypeBuilder<LayoutGroup>& type)
{
    type.Field("padding", &LayoutGroup::m_padding).Field("alignment", &LayoutGroup::m_alignment);
}

void LayoutGroup::SetPadding(const Padding& padding)
{
    m_padding = padding;
    MarkChanged();
}

void LayoutGroup::SetAlignment(TextAnchor alignment)
{
    m_alignment = alignment;
    MarkChanged();
}

// Keeps the order of the children, which is the order in which the groups place them.
// MeasureLayout and ApplyLayout must both use this list, or sums and places would not match.
std::vector<RectTransform*> LayoutGroup::Participants() const
{
    std::vector<RectTransform*> children;
    for (SceneObject* child : GetObject()->Children())
    {
        RectTransform* rect = child->GetComponent<RectTransform>();
        const LayoutElement* element = child->GetComponent<LayoutElement>();
        if (rect && child->ActiveSelf() && !child->IsDying() && !(element && element->IgnoresLayout()))
            children.push_back(rect);
    }
    return children;
}

float LayoutGroup::PaddingAlong(Axis axis) const
{
    return axis == Axis::Horizontal ? m_padding.left + m_padding.right : m_padding.top + m_padding.bottom;
}

// Shares out the free room by the alignment. With a length of 200, padding of 10 on both sides and
// content of 100, a centred start is 10 + 80 * 0.5 = 50. Content longer than the room makes the
// free part negative, so centred content sticks out on both sides.
float LayoutGroup::FirstPosition(Axis axis, float contentLength) const
{
    const float length = Along(GetComponent<RectTransform>()->Size(), axis);
    const float first = axis == Axis::Horizontal ? m_padding.left : m_padding.top;
    return first + (length - PaddingAlong(axis) - contentLength) * Along(ShareOf(m_alignment), axis);
}

// Changes one axis only and leaves the other as it was, as the two are placed in separate passes.
void LayoutGroup::PlaceChild(RectTransform& child, Axis axis, float position, float size) const
{
    // Children of a group hang on its upper left corner.
    Vector2 anchor = child.AnchorMin();
    Along(anchor, axis) = axis == Axis::Horizontal ? 0.0f : 1.0f;
    // Both anchors must coincide on this axis, so that the size delta set below is the full size
    // and not an addition to a stretched one.
    Vector2 max = child.AnchorMax();
    Along(max, axis) = Along(anchor, axis);
    if (!(child.AnchorMin() == anchor && child.AnchorMax() == max))
        child.SetAnchors(anchor, max);
    Vector2 delta = child.SizeDelta();
    Along(delta, axis) = size;
    child.SetSizeDelta(delta);
    Vector2 place = child.AnchoredPosition();
    // The anchored position belongs to the pivot, and y grows upwards while positions here count
    // down from the top. Position 10, size 40 and a pivot of 0.5 give 30 in width and -30 in
    // height.
    Along(place, axis) =
        axis == Axis::Horizontal ? position + size * child.Pivot().x : -position - size * (1.0f - child.Pivot().y);
    if (!(place == child.AnchoredPosition()))
        child.SetAnchoredPosition(place);
}

void LineLayout::Describe(TypeBuilder<LineLayout>& type)
{
    type.Field("vertical", &LineLayout::m_vertical)
        .Field("columnFrom", &LineLayout::m_columnFrom)
        .Field("spacing", &LineLayout::m_spacing)
        .Field("controlWidth", &LineLayout::m_controlWidth)
        .Field("controlHeight", &LineLayout::m_controlHeight)
        .Field("expandWidth", &LineLayout::m_expandWidth)
        .Field("expandHeight", &LineLayout::m_expandHeight)
        .Field("reverse", &LineLayout::m_reverse);
}

void LineLayout::SetSpacing(float spacing)
{
    m_spacing = spacing;
    MarkChanged();
}

// A fixed column ignores the height. Otherwise the current height decides: with m_columnFrom at
// 400, a control 300 high stays a row.
bool LineLayout::IsColumn() const
{
    return m_vertical || (m_columnFrom > 0.0f && GetComponent<RectTransform>()->Size().y >= m_columnFrom);
}

// A child whose size is not controlled reports its present size as both minimum and preferred, so
// it neither shrinks nor grows. Expanding still gives it a flexible share of at least 1, which
// widens its place but not the child.
LayoutSize LineLayout::SizeOf(const RectTransform& child, Axis axis) const
{
    const bool controlled = axis == Axis::Horizontal ? m_controlWidth : m_controlHeight;
    LayoutSize size = LayoutQueue::SizeOf(*child.GetObject(), axis);
    if (!controlled)
        size = {Along(child.Size(), axis), Along(child.Size(), axis), 0.0f};
    if (axis == Axis::Horizontal ? m_expandWidth : m_expandHeight)
        size.flexible = std::max(size.flexible, 1.0f);
    return size;
}

// Sizes add up in the direction of the line, and across it the largest counts. Children that
// prefer 100 and 60, with a spacing of 10 and padding of 5 on each side, make 180 along the line
// and 110 across.
void LineLayout::MeasureLayout(Axis axis)
{
    const bool along = (axis == Axis::Vertical) == IsColumn();
    LayoutSize sum;
    const std::vector<RectTransform*> children = Participants();
    for (const RectTransform* child : children)
    {
        const LayoutSize size = SizeOf(*child, axis);
        if (along)
            sum = {sum.min + size.min, sum.preferred + size.preferred, sum.flexible + size.flexible};
        else
            sum = {std::max(sum.min, size.min), std::max(sum.preferred, size.preferred),
                   std::max(sum.flexible, size.flexible)};
    }
    // The test for no children also keeps the unsigned size() - 1 from wrapping round.
    const float gaps = along && !children.empty() ? m_spacing * static_cast<float>(children.size() - 1) : 0.0f;
    const float extra = PaddingAlong(axis) + gaps;
    SetLayoutSize(axis, {sum.min + extra, sum.preferred + extra, sum.flexible});
}

void LineLayout::ApplyLayout(Axis axis)
{
    if ((axis == Axis::Vertical) == IsColumn())
        ApplyAlong(axis);
    else
        ApplyAcross(axis);
}

// Each child is sized and aligned on its own against the room inside the padding. With 200 inside,
// a child of minimum 50 and preferred 120 gets 120, or all 200 if it is flexible; with 30 inside
// it still gets its 50.
void LineLayout::ApplyAcross(Axis axis)
{
    const float inside = Along(GetComponent<RectTransform>()->Size(), axis) - PaddingAlong(axis);
    const bool controlled = axis == Axis::Horizontal ? m_controlWidth : m_controlHeight;
    const std::vector<RectTransform*> children = Participants();
    std::vector<float> baselines(children.size()); // 0: the child stands on none
    // Across and vertical means a row. The lower anchors give a share of 2 / 2, which is exactly
    // 1, so the comparison is reliable.
    if (axis == Axis::Vertical && ShareOf(Alignment()).y == 1.0f)
        std::ranges::transform(children, baselines.begin(), [](const auto* child) { return BaselineOf(*child); });
    const float highest = baselines.empty() ? 0.0f : std::ranges::max(baselines);
    for (size_t i = 0; i < children.size(); ++i)
    {
        const LayoutSize wish = SizeOf(*children[i], axis);
        const float most = wish.flexible > 0.0f ? inside : wish.preferred;
        const float size =
            controlled ? std::clamp(inside, wish.min, std::max(most, wish.min)) : Along(children[i]->Size(), axis);
        // A child with a lower baseline moves up by the difference: with the highest at 12, one at
        // 8 is raised by 4. It is subtracted below because positions count from the top.
        const float raised = baselines[i] > 0.0f ? highest - baselines[i] : 0.0f;
        PlaceChild(*children[i], axis, FirstPosition(axis, size) - raised, size);
    }
}

// The sums stored by MeasureLayout already contain padding and gaps, so they compare directly with
// the control's full length.
void LineLayout::ApplyAlong(Axis axis)
{
    std::vector<RectTransform*> children = Participants();
    if (m_reverse)
        std::reverse(children.begin(), children.end());
    const LayoutSize all = GetLayoutSize(axis);
    const float length = Along(GetComponent<RectTransform>()->Size(), axis);
    // Between the smallest and the liked size all grow alike; beyond it those that are flexible share the rest.
    const float growth =
        all.preferred > all.min ? std::clamp((length - all.min) / (all.preferred - all.min), 0.0f, 1.0f) : 1.0f;
    // At a length of 260 with 200 preferred, 60 are left; flexible shares of 3 in all make that 20
    // for each share.
    const float rest = std::max(0.0f, length - all.preferred);
    const float share = all.flexible > 0.0f ? rest / all.flexible : 0.0f;

    // Flexible children use up the whole room, so nothing is left for the alignment to shift.
    // Otherwise the padding is taken off again, because FirstPosition adds it itself.
    float position =
        FirstPosition(axis, all.flexible > 0.0f ? length - PaddingAlong(axis) : all.preferred - PaddingAlong(axis));
    // When the room is too short, the line starts right at the padding whatever the alignment.
    if (length < all.preferred)
        position = FirstPosition(axis, length - PaddingAlong(axis));
    const bool controlled = axis == Axis::Horizontal ? m_controlWidth : m_controlHeight;
    for (RectTransform* child : children)
    {
        const LayoutSize wish = SizeOf(*child, axis);
        // The place is what the line sets aside; a child that keeps its own size is aligned within
        // it. The next position therefore advances by the place and not by the size.
        const float place = wish.min + (wish.preferred - wish.min) * growth + wish.flexible * share;
        const float size = controlled ? place : Along(child->Size(), axis);
        PlaceChild(*child, axis, position + (place - size) * Along(ShareOf(Alignment()), axis), size);
        position += place + m_spacing;
    }
}

void GridLayout::Describe(TypeBuilder<GridLayout>& type)
{
    type.Field("cellSize", &GridLayout::m_cellSize)
        .Field("spacing", &GridLayout::m_spacing)
        .Field("columns", &GridLayout::m_columns);
}

// The last column needs no spacing after it, so one is added before dividing: a width of 320 with
// cells of 100 and a spacing of 10 gives 330 / 110 = 3. The small extra keeps rounding from losing
// a column that just fits, and there is always at least one.
int GridLayout::Columns(float width) const
{
    if (m_columns > 0)
        return m_columns;
    const float inside = width - PaddingAlong(Axis::Horizontal) + m_spacing.x + 1e-3f;
    return std::max(1, static_cast<int>(inside / (m_cellSize.x + m_spacing.x)));
}

void GridLayout::MeasureLayout(Axis axis)
{
    const auto count = static_cast<int>(Participants().size());
    const int columns = std::min(Columns(GetComponent<RectTransform>()->Size().x), std::max(count, 1));
    // Rows are rounded up: 7 children in 3 columns need (7 + 2) / 3 = 3. Without children there
    // are no rows, and the height is the padding alone.
    const int lines = axis == Axis::Horizontal ? columns : (count + columns - 1) / columns;
    const float length = static_cast<float>(lines) * (Along(m_cellSize, axis) + Along(m_spacing, axis)) -
                         (lines > 0 ? Along(m_spacing, axis) : 0.0f) + PaddingAlong(axis);
    // While the columns follow the width, one cell is enough as the smallest width; with a fixed
    // number the full length is also the minimum.
    SetLayoutSize(axis, {axis == Axis::Horizontal && m_columns == 0 ? m_cellSize.x : length, length, 0.0f});
}

void GridLayout::ApplyLayout(Axis axis)
{
    const std::vector<RectTransform*> children = Participants();
    const auto count = static_cast<int>(children.size());
    const int columns = Columns(GetComponent<RectTransform>()->Size().x);
    // Only columns in use count for the alignment, so two cells in a grid with room for five are
    // centred as a pair. Row and column of a child still come from the full number of columns.
    const int lines =
        axis == Axis::Horizontal ? std::min(columns, std::max(count, 1)) : (count + columns - 1) / columns;
    const float step = Along(m_cellSize, axis) + Along(m_spacing, axis);
    const float first = FirstPosition(axis, static_cast<float>(lines) * step - Along(m_spacing, axis));
    for (int i = 0; i < count; ++i)
    {
        const int line = axis == Axis::Horizontal ? i % columns : i / columns;
        PlaceChild(*children[static_cast<size_t>(i)], axis, first + static_cast<float>(line) * step,
                   Along(m_cellSize, axis));
    }
}

void SizeFitter::Describe(TypeBuilder<SizeFitter>& type)
{
    type.Field("width", &SizeFitter::m_width).Field("height", &SizeFitter::m_height);
}

// Runs before the children are laid out, so they already find the fitted size. The size comes from
// this object's own sources, such as a group beside it that Measure has just visited.
void SizeFitter::ApplyLayout(Axis axis)
{
    const Fit fit = axis == Axis::Horizontal ? m_width : m_height;
    if (fit == Fit::None)
        return;
    const LayoutSize size = LayoutQueue::SizeOf(*GetObject(), axis);
    GetComponent<RectTransform>()->SetSize(axis, fit == Fit::Min ? size.min : size.preferred);
}

void AspectFitter::Describe(TypeBuilder<AspectFitter>& type)
{
    type.Field("mode", &AspectFitter::m_mode).Field("aspect", &AspectFitter::m_aspect);
}

void AspectFitter::SetAspect(float widthByHeight)
{
    // The lower bound keeps the divisions by m_aspect in ApplyLayout from meeting zero.
    m_aspect = std::max(widthByHeight, 1e-3f);
    LayoutQueue::Add(*GetObject());
}

// All modes wait for the vertical pass, when the widths of the tree have been applied, and then
// derive the size from one known side. A height of 100 with an aspect of 1.5 gives a width of 150.
void AspectFitter::ApplyLayout(Axis axis)
{
    RectTransform& rect = *GetComponent<RectTransform>();
    if (m_mode == Mode::WidthFromHeight || m_mode == Mode::HeightFromWidth)
    {
        if (m_mode == Mode::WidthFromHeight && axis == Axis::Vertical)
            rect.SetSize(Axis::Horizontal, rect.Size().y * m_aspect);
        else if (m_mode == Mode::HeightFromWidth && axis == Axis::Vertical)
            rect.SetSize(Axis::Vertical, rect.Size().x / m_aspect);
        return;
    }
    const RectTransform* parent = rect.ParentRect();
    if (!parent || axis == Axis::Horizontal)
        return;
    rect.SetAnchors({0.0f, 0.0f}, {1.0f, 1.0f}); // or it would not hear that the parent is resized
    const Vector2 room = parent->Size();
    // In a room of 400 by 200 with an aspect of 1, fitting goes by the height and gives 200 by
    // 200, while covering goes by the width and gives 400 by 400.
    const bool byWidth = (room.x < room.y * m_aspect) == (m_mode == Mode::FitInParent);
    rect.SetSize(Axis::Horizontal, byWidth ? room.x : room.y * m_aspect);
    rect.SetSize(Axis::Vertical, byWidth ? room.x / m_aspect : room.y);
}

} // namespace engine
