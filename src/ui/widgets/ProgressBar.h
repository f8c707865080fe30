#pragma once

#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

namespace engine
{
class SceneObject;
class SpriteImage;
} // namespace engine
class SmartText;

/// A bar and its "3/10", as a field of whatever shows it. Each of its parts may be missing.
class ProgressBar
{
    ENGINE_RECORD(ProgressBar)

public:
    /// The bar never overflows; the number does, unless it is clamped.
    void SetProgress(float current, float target, bool clamp) const;
    void SetActive(bool active) const;

private:
    engine::Ref<engine::SceneObject> m_headNode;
    engine::Ref<engine::SpriteImage> m_barImage;
    engine::Ref<SmartText> m_text;
};
