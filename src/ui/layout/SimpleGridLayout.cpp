/*
 * Lays out children in rows and columns of equal cells. ArrangeChildren chooses the shape from the
 * constraint, fits the control around it, then walks the cells from the start corner along the
 * start axis and hands each child to PositionChild. Lists that fill a width ask ColumnsIn for a
 * count and pass it to FillWidth before arranging. The filled cell width then replaces the
 * configured one in all later arrangements.
 */
#include "ui/layout/SimpleGridLayout.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "engine/types/TypeBuilder.h"
#include "utils/scene/RectTransformExtensions.h"

#include <algorithm>
#include <cmath>

using engine::Vector2;

void SimpleGridLayout::Describe(engine::TypeBuilder<SimpleGridLayout>& type)
{
    type.Field("m_cellSize", &SimpleGridLayout::m_cellSize)
        .Field("m_spacing", &SimpleGridLayout::m_spacing)
        .Field("m_startCorner", &SimpleGridLayout::m_startCorner)
        .Field("m_startAxis", &SimpleGridLayout::m_startAxis)
        .Field("m_childAlignment", &SimpleGridLayout::m_childAlignment)
        .Field("m_constraint", &SimpleGridLayout::m_constraint)
        .Field("m_columnOrGridCount", &SimpleGridLayout::m_columnOrGridCount)
        .Field("m_sizeFitContentHorizontal", &SimpleGridLayout::m_sizeFitContentHorizontal)
        .Field("m_sizeFitContentVertical", &SimpleGridLayout::m_sizeFitContentVertical)
        .Field("m_widenLastRow", &SimpleGridLayout::m_widenLastRow)
        .Method("ArrangeChildren", &SimpleGridLayout::ArrangeChildren);
}

int SimpleGridLayout::ColumnsIn(float width) const
{
    constexpr float Leeway = 0.1f; // columns
    // One gap is added to the width because the last cell has none after it. With cells of 100 and
    // gaps of 10, a width of 420 gives 430 / 110 = 3.9, which the leeway lifts to 4 columns. The
    // result is at least 1, so it can be divided by.
    return std::max(static_cast<int>((width + m_spacing.x) / (m_cellSize.x + m_spacing.x) + Leeway), 1);
}

void SimpleGridLayout::FillWidth(float width, int columns)
{
    // ShapeFor reads this as columns only under FixedColumnCount; it means rows under
    // FixedRowCount and is ignored under Flexible.
    m_columnOrGridCount = columns;
    m_filledCellWidth = CellWidthIn(width, columns);
    RectTransform().SetSize(engine::Axis::Horizontal, width);
}

float SimpleGridLayout::CellWidthIn(float width, int columns) const
{
    // Reverses the sum in ColumnsIn: 4 columns in 420 with gaps of 10 are 430 / 4 - 10 = 97.5
    // wide, and 4 * 97.5 + 30 is 420 again. The count must not be 0.
    return (width + m_spacing.x) / static_cast<float>(columns) - m_spacing.x;
}

void SimpleGridLayout::ArrangeChildren()
{
    const auto children = GetObject()->Children();
    const Shape shape = ShapeFor(GetObject()->ChildCount());
    // This may resize the control, so it comes before WidenLastRow, which reads the resulting
    // width.
    const Vector2 offset = FitAround(shape);
    // The table must have its new size before the loops, as PositionChild writes to it with
    // checked access. Cells that get no child stay empty.
    m_transformArray.assign(static_cast<size_t>(shape.columns), {});
    for (auto& column : m_transformArray)
        column.resize(static_cast<size_t>(shape.rows));

    const GridLoopSettings loop = LoopFor(shape);
    auto next = children.begin();
    if (m_startAxis == Axis::Horizontal)
    {
        // Both loops draw from the same iterator, so the children keep their order and the walk
        // ends when they run out.
        for (int y = loop.StartY; y != loop.EndY; y += loop.YIncrement)
            for (int x = loop.StartX; x != loop.EndX && next != children.end(); x += loop.XIncrement)
                PositionChild(**next++, x, y, offset);
    }
    else if (m_startAxis == Axis::Vertical)
    {
        for (int x = loop.StartX; x != loop.EndX; x += loop.XIncrement)
            for (int y = loop.StartY; y != loop.EndY && next != children.end(); y += loop.YIncrement)
                PositionChild(**next++, x, y, offset);
    }
    if (m_widenLastRow)
        WidenLastRow(shape);
}

void SimpleGridLayout::WidenLastRow(Shape shape) const
{
    const auto children = GetObject()->Children();
    // Seven children in three columns make three rows, so the last begins at index 6 and holds one
    // child.
    const int first = std::max(shape.rows - 1, 0) * shape.columns;
    const int count = static_cast<int>(children.size()) - first;
    // Nothing is left to widen, and CellWidthIn would divide by 0.
    if (count == 0)
        return;
    // Two children in a width of 420 with gaps of 10 become 205 wide each, with centres at 102.5
    // and 317.5.
    const float width = CellWidthIn(RectTransform().Size().x, count);
    for (int x = 0; x < count; ++x)
    {
        auto& rect = *children[static_cast<size_t>(first + x)]->GetComponent<engine::RectTransform>();
        rect.SetSize(engine::Axis::Horizontal, width);
        rect.SetPositionX(width / 2 + (width + m_spacing.x) * static_cast<float>(x));
    }
}

SimpleGridLayout::Shape SimpleGridLayout::ShapeFor(int childCount) const
{
    // A count below 1 is taken as 1, which keeps the division below valid.
    const int fixed = std::max(m_columnOrGridCount, 1);
    // Rounds up: 7 children at 3 to a line need (7 + 2) / 3 = 3 lines.
    const int needed = (childCount + fixed - 1) / fixed;
    // The smallest square that holds all: 7 children get a side of 3, no children a side of 0.
    const int side = static_cast<int>(std::ceil(std::sqrt(childCount)));
    switch (m_constraint)
    {
    case Constraint::Flexible:
        return {side, side};
    case Constraint::FixedColumnCount:
        return {fixed, needed};
    case Constraint::FixedRowCount:
        return {needed, fixed};
    }
    // Reached only with a value outside the enumeration.
    throw base::NotImplementedError(
        base::Format("Handling Constraint Type {0} Not Implemented", static_cast<int>(m_constraint)));
}

SimpleGridLayout::GridLoopSettings SimpleGridLayout::LoopFor(Shape shape) const
{
    switch (m_startCorner)
    {
    case Corner::UpperLeft:
        return {0, shape.columns, 1, 0, shape.rows, 1};
    // Walking backwards ends at -1, as ends are not reached: three columns are visited as 2, 1, 0.
    // With no columns the start is -1 as well, and the loop does not run.
    case Corner::UpperRight:
        return {shape.columns - 1, -1, -1, 0, shape.rows, 1};
    case Corner::LowerLeft:
        return {0, shape.columns, 1, shape.rows - 1, -1, -1};
    case Corner::LowerRight:
        return {shape.columns - 1, -1, -1, shape.rows - 1, -1, -1};
    }
    throw base::NotImplementedError(
        base::Format("Handling Corner Type {0} Not Implemented", static_cast<int>(m_startCorner)));
}

Vector2 SimpleGridLayout::FitAround(Shape shape) const
{
    const auto length = [](int cells, float cell, float gap) {
        // There is one gap fewer than cells, and none for 0 cells: three cells of 100 with gaps of
        // 10 take 320.
        return cell * static_cast<float>(cells) + gap * static_cast<float>(std::max(cells - 1, 0));
    };
    const Vector2 content(length(shape.columns, Cell().x, m_spacing.x), length(shape.rows, Cell().y, m_spacing.y));
    const Vector2 before = RectTransform().SizeDelta();
    const Vector2 size(m_sizeFitContentHorizontal ? content.x : before.x,
                       m_sizeFitContentVertical ? content.y : before.y);
    RectTransform().SetSizeDelta(size);
    const Vector2 alignment = RectTransformExtensions::ToFixedAnchor(m_childAlignment);
    // The space left over is shared out by the alignment; a fitted axis has none. The vertical
    // share is turned round because PositionChild counts the offset downwards.
    return {(size.x - content.x) * alignment.x, (size.y - content.y) * (1.0f - alignment.y)};
}

void SimpleGridLayout::PositionChild(engine::SceneObject& child, int x, int y, Vector2 alignmentOffset)
{
    // Throws for a cell outside the last arrangement.
    m_transformArray.at(static_cast<size_t>(x)).at(static_cast<size_t>(y)) = &child;
    const Vector2 cell = Cell();
    const Vector2 step = cell + m_spacing;
    // With cells of 100 by 50, gaps of 10 and no offset, cell (1, 1) has its centre at (160, -85).
    const Vector2 centre(alignmentOffset.x + cell.x / 2 + step.x * static_cast<float>(x),
                         -alignmentOffset.y - cell.y / 2 - step.y * static_cast<float>(y));
    if (auto* rect = child.GetComponent<engine::RectTransform>())
    {
        // The anchored position is relative to the anchors, so they are set first.
        RectTransformExtensions::SetAnchor(*rect, m_childAlignment);
        rect->SetAnchoredPosition(centre);
        rect->SetSizeDelta(cell);
    }
    else
        child.Transform().SetLocalPosition(engine::Vector3(centre));
}
