#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <cstdint>

namespace Brenzo::Core
{

/// Lets a control below a safe area reach out to the glass again, on the edges chosen: pictures and bars that must
/// leave no gap.
class InverseTitleSafeArea : public engine::Component
{
    ENGINE_TYPE(InverseTitleSafeArea, engine::Component)

public:
    enum class Edge : int32_t
    {
        Left = 1,
        Top = 2,
        Right = 4,
        Bottom = 8,
    };
    ENUM_NAMES_IN_CLASS(Edge, Left, Top, Right, Bottom)
    friend constexpr Edge operator|(Edge a, Edge b)
    {
        return static_cast<Edge>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
    }

protected:
    void OnEnable() override;

private:
    float OnEdge(Edge edge, float offset) const;

    Edge m_edge = Edge::Left | Edge::Top | Edge::Right | Edge::Bottom;
};

} // namespace Brenzo::Core
