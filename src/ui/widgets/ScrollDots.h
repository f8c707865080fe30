#pragma once

#include "engine/objects/Component.h"

#include <vector>

class ScrollDot : public engine::Component
{
    ENGINE_TYPE(ScrollDot, engine::Component)

public:
    void SetState(bool on);

private:
    engine::Ref<engine::SceneObject> m_onImage;
    engine::Ref<engine::SceneObject> m_offImage;
};

/// A dot for each page of a list; that of the current one is lit.
class ScrollDots : public engine::Component
{
    ENGINE_TYPE(ScrollDots, engine::Component)

public:
    /// Only the first call counts.
    void Init(int numDots);
    void SetDot(int index);

private:
    engine::Ref<engine::SceneObject> m_dotPrefab;
    std::vector<engine::Ref<ScrollDot>> m_dots;
    bool m_initalised = false;
};
