#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/FloatTexture.h"
#include "engine/picture/Material.h"

#include <memory>
#include <string_view>
#include <vector>

namespace engine
{
struct SoundEvent;
} // namespace engine

/// A game within the run, on a machine that still works. Who rests a finger (or the mouse) for three seconds on a
/// certain spot of the screen is taken to it; the world waits. The picture is drawn pixel by pixel, (0, 0) being the
/// bottom left, and all times are real ones: the world's stand still.
class TinyInvaders : public engine::Component
{
    ENGINE_TYPE(TinyInvaders, engine::Component)

public:
    enum class State
    {
        Idle = -1,
        Playing,
        Won,
        Lost, // goes on behind its jingle
    };
    /// One that was hit shows it for two steps of the missiles before it is gone.
    struct Invader
    {
        enum class State
        {
            Normal,
            Hit,
            Exploded,
        };
        int x;
        int y;
        State state = State::Normal;
    };
    struct Pixel
    {
        int x;
        int y;
    };

    static constexpr int SCREEN_WIDTH = 64;
    static constexpr int SCREEN_HEIGHT = 64;

    void StartGame() { Init(); }
    void Quit();

    State GameState() const { return m_gameState; }
    const std::vector<Invader>& Invaders() const { return m_invaders; }
    const Pixel& Ship() const { return m_ship; }
    const std::vector<Pixel>& Missiles() const { return m_missiles; }
    const engine::FloatTexture* Picture() const { return m_mainTexture.get(); }

protected:
    void OnUpdate() override;

private:
    using Beep = std::shared_ptr<const engine::SoundEvent>;

    /// The world stops, or goes on.
    void GlobalPause(bool pause);
    engine::Routine CoSlowPause();
    void AwaitActivation();

    void Init();
    void HandleInput();
    /// The invaders' step.
    void Tick();
    void MoveSide();
    void MoveDown();
    /// The ship's step.
    void HandlePlayer();
    void Fire();
    void Move(int direction);
    void HandleMissiles();
    bool HitInvader(const Pixel& missile);
    bool HasWon() const { return m_invaders.empty(); }
    bool HasLost() const;

    void Draw();
    void DrawShip();
    void DrawMissile(const Pixel& missile);
    void DrawInvader(const Invader& invader);
    engine::Routine ShowFinalScreen(bool won);
    void DrawFinalScreen();
    void DrawLine(std::string_view text, int x, int y);
    void DrawLetter(char letter, int x, int y);
    /// Rows from the top, parted by blanks, with a '#' for each pixel that is set. Its bottom left is at x and y.
    void DrawSprite(std::string_view rows, int x, int y, const engine::Colour& colour);
    void ShowPicture();

    void CreateAudio();
    static Beep CreateClip(int samples, float frequency, bool noise);
    void Play(const Beep& beep) const;

    float m_tickFrequency = 1.0f;          // seconds between steps of the invaders
    float m_playerTickFrequency = 0.25f;   // of the ship
    float m_missilesTickFrequency = 0.15f; // of the missiles
    float m_firingCooldown = 0.5f;         // seconds
    State m_gameState = State::Idle;
    bool m_fire = false; // what the player asked for since the ship's last step
    bool m_left = false;
    bool m_right = false;
    int m_playerSpeed = 2;  // pixels a step
    int m_missileSpeed = 3; // pixels a step
    int m_textLeft = 5;
    int m_textBottom = 60;

    std::vector<Invader> m_invaders;
    Pixel m_ship{};
    std::vector<Pixel> m_missiles;
    double m_lastTick = -1.0; // seconds
    double m_lastPlayerTick = -1.0;
    double m_lastMissileTick = -1.0;
    double m_lastFireTime = -1.0;
    int m_direction = 1; // 1: the invaders march to the right

    std::unique_ptr<engine::FloatTexture> m_mainTexture;
    std::unique_ptr<engine::Material> m_material;
    engine::Ref<engine::Material> m_defaultMaterial; // what the screen showed before
    float m_activationCounter = 0.0f;                // seconds

    Beep m_beepMove;
    Beep m_beepDrop;
    Beep m_beepFire;
    Beep m_beepExplode;
    bool m_muted = false;
};
