#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/Renderer.h"
#include "engine/types/Type.h"

#include <vector>

namespace engine
{

class Camera;

/// Shows coarser forms of a thing the smaller it is in the picture. While somebody walks towards it or away, each form
/// fades into the next.
class LodGroup final : public Component
{
    ENGINE_TYPE(LodGroup, Component)

public:
    struct Level
    {
        ENGINE_RECORD(Level)

        float m_screenHeight = 0.0f; // shown while the thing fills at least this share of the picture's height
        std::vector<Ref<Renderer>> m_renderers;
    };

    /// The finest first.
    const std::vector<Level>& Levels() const { return m_levels; }
    void SetLevels(std::vector<Level> levels);
    /// The level shown; -1 when it is too small for all.
    int CurrentLevel() const { return m_current; }

    /// Once per frame, as the player's camera sees it.
    static void ChooseAll(const Camera* camera);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Choose(const Vector3& eye, float heightPerDistance);
    void Show();
    template <typename Visitor>
    void ForEachRenderer(Visitor&& visitor) const;

    std::vector<Level> m_levels;
    int m_current = 0;
    int m_former = -1;      // the level that fades; -1: none
    float m_opacity = 0.0f; // of the former
    float m_share = 0.0f;   // of the picture's height, in the last frame
};

} // namespace engine
