#pragma once

/// A lesson in the menus closes everything but the one control that it points at. Should that one ever be out of reach,
/// nothing would answer any more: this notices it.
class LessonWatch
{
public:
    /// In each frame. Tells whether the player has had nothing to press for too long.
    bool FindsPlayerLockedIn();

private:
    float m_sinceAnswer = 0.0f; // seconds in which nothing could be pressed
    float m_sinceLook = 0.0f;   // seconds
    bool m_wasShieldUp = false;
};
