#pragma once

#include "engine/objects/Component.h"

/// A stick that appears wherever a finger comes down, and follows it when it goes too far. Positions are shares of the
/// screen from its bottom left.
class OnscreenJoystick : public engine::Component
{
    ENGINE_TYPE(OnscreenJoystick, engine::Component)

public:
    static constexpr int NoFinger = -1;

    engine::Vector2 JoystickPosition() const { return m_currentJoystickPosition; } // −1 to 1 each way
    engine::Vector2 PositionChangeLastFrame() const { return m_positionChangeLastFrame; }
    bool JoystickActive() const { return m_joystickFingerID != NoFinger; }
    bool Tapped() const { return m_tapped; } // in this frame

    void Reset();
    static engine::Vector2 PixelCoordToScreenFraction(float x, float y);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override { Reset(); } // it would not see the finger leave

private:
    void ReadTouches();
    void Begin(engine::Vector2 position, int finger);
    void Deflect();

    // Where a touch may begin
    float m_inputAreaLeft = 0.0f;
    float m_inputAreaRight = 1.0f;
    float m_inputAreaBottom = 0.0f;
    float m_inputAreaTop = 1.0f;
    float m_analogDistance = 0.45f; // inches from the middle to full deflection
    bool m_centreDrag = true;
    bool m_followsMouse = true; // while its button is held

    float m_analogSize = 0.01f; // the same as a share of the screen's width
    engine::Vector2 m_initialPosition;
    engine::Vector2 m_currentPosition;
    engine::Vector2 m_currentJoystickPosition;
    engine::Vector2 m_positionChangeLastFrame;
    int m_joystickFingerID = NoFinger;
    bool m_tapped = false;
};
