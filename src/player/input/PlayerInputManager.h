#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class TextLabel;
}
class PlayerInput;
class PlayerMovement;

/// Keeps the ways to play, one on each child, and has the player use the one they chose. The first three are tap
/// buttons, stick and tilt; the next three the same for the left hand.
class PlayerInputManager : public engine::Component
{
    ENGINE_TYPE(PlayerInputManager, engine::Component)

public:
    static constexpr int DefaultScheme = 1;

    /// What serves in a scheme's place: tilt needs a device that tells how it is held, and without one gives way to the
    /// stick for the same hand.
    static int UsableScheme(int index);

    engine::Event<int> OnInputSchemeChanged;

    int SelectedInputSchemeIndex() const { return m_selectedInputSchemeIndex; }
    ::PlayerInput* PlayerInput() const { return m_currentInputScheme.get(); }

    void SelectInputScheme(int index);
    void SetControlType(bool swipeBased);
    void ToggleControlType() { SetControlType(!m_swipeBasedControls); }

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<engine::TextLabel> m_currentControlTypeDebugText;
    int m_selectedInputSchemeIndexOverride = -1; // −1: as the profile says
    int m_selectedInputSchemeIndex = DefaultScheme;
    std::vector<engine::Ref<::PlayerInput>> m_playerInputOptions;
    engine::Ref<::PlayerInput> m_currentInputScheme;
    bool m_swipeBasedControls = false;
};
