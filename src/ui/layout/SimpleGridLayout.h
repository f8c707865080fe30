#pragma once

#include "base/Enum.h"
#include "engine/controls/Layout.h"

#include <cstdint>
#include <optional>
#include <vector>

/// Places its children in a grid, when its screen asks for it after adding or removing some.
class SimpleGridLayout : public engine::Component
{
    ENGINE_TYPE(SimpleGridLayout, engine::Component)

public:
    enum class Corner : int32_t
    {
        UpperLeft,
        UpperRight,
        LowerLeft,
        LowerRight,
    };
    ENUM_NAMES_IN_CLASS(Corner, UpperLeft, UpperRight, LowerLeft, LowerRight)

    enum class Axis : int32_t
    {
        Horizontal, // a row is filled before the next
        Vertical,
    };
    ENUM_NAMES_IN_CLASS(Axis, Horizontal, Vertical)

    enum class Constraint : int32_t
    {
        Flexible, // as square as can be
        FixedColumnCount,
        FixedRowCount,
    };
    ENUM_NAMES_IN_CLASS(Constraint, Flexible, FixedColumnCount, FixedRowCount)

    engine::Vector2 CellSize() const { return m_cellSize; }
    engine::Vector2 Spacing() const { return m_spacing; }
    engine::RectTransform& RectTransform() const { return *GetComponent<engine::RectTransform>(); }

    // For lists that gain columns on wide screens
    /// So many cells fit into a row, or would if they were slightly narrower.
    int ColumnsIn(float width) const;
    /// With cells as wide as that takes, from the next arrangement on.
    void FillWidth(float width, int columns);

    /// All direct children in their order, also those that are switched off.
    void ArrangeChildren();
    /// Into a cell of the last arrangement. Rows grow downwards.
    void PositionChild(engine::SceneObject& child, int x, int y, engine::Vector2 alignmentOffset);

private:
    /// The order in which cells are filled; the ends are not reached.
    struct GridLoopSettings
    {
        int StartX, EndX, XIncrement;
        int StartY, EndY, YIncrement;
    };
    struct Shape
    {
        int columns, rows;
    };

    engine::Vector2 Cell() const { return {m_filledCellWidth.value_or(m_cellSize.x), m_cellSize.y}; }
    float CellWidthIn(float width, int columns) const;
    void WidenLastRow(Shape shape) const;
    Shape ShapeFor(int childCount) const;
    GridLoopSettings LoopFor(Shape shape) const;
    /// Answers where the block of cells begins.
    engine::Vector2 FitAround(Shape shape) const;

    engine::Vector2 m_cellSize;
    engine::Vector2 m_spacing;
    std::vector<std::vector<engine::Ref<engine::SceneObject>>> m_transformArray; // by column, then row
    Corner m_startCorner = Corner::UpperLeft;
    Axis m_startAxis = Axis::Horizontal;
    engine::TextAnchor m_childAlignment = engine::TextAnchor::UpperLeft;
    Constraint m_constraint = Constraint::Flexible;
    int m_columnOrGridCount = 1;
    bool m_sizeFitContentHorizontal = false;
    bool m_sizeFitContentVertical = false;
    bool m_widenLastRow = false; // where it has fewer cells than the others; rows only, from the left
    std::optional<float> m_filledCellWidth;
};
