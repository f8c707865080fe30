/*
 * Runs a small shooting game on this object's renderer while the main game stands still. OnUpdate
 * is driven by m_gameState: in Idle it waits for a finger held on a spot, then GlobalPause stops
 * the main game and CoSlowPause glides the camera in, sets Playing and calls Init. From then on
 * touches become flags, and three clocks move the missiles, the ship and the invaders.
 * ShowFinalScreen plays a jingle and ends in Quit, which restores the material and lifts the
 * pause; a touch near the top of the screen quits at once.
 */
#include "game/minigame/TinyInvaders.h"

#include "base/Math.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/maths/Random.h"
#include "engine/objects/SceneObject.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/Shader.h"
#include "engine/routines/Routine.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"
#include "presentation/cutscenes/CameraMirror.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/hud/UIHUD.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using engine::Time;
using engine::Vector2;
using engine::Vector3;

namespace
{

constexpr int START_ROWS = 4;
constexpr int START_ROW_SIZE = 6;
constexpr int ROW_GAP = 1;
constexpr int COLUMN_GAP = 1;
constexpr int INVADER_WIDTH = 3;
constexpr int INVADER_HEIGHT = 3;
// From one invader to the next, gap included: 4 pixels, as in RowStep.
constexpr int ColumnStep = INVADER_WIDTH + COLUMN_GAP;
constexpr int RowStep = INVADER_HEIGHT + ROW_GAP;
constexpr std::string_view UNLIT_SHADER = "Unlit/Texture";
constexpr std::string_view MainTexture = "_MainTex";
constexpr int AUDIO_SAMPLERATE = 1000;

constexpr float ActivationSeconds = 3.0f;
constexpr double GlideSeconds = 2.0;
constexpr Vector3 EyesAtMachine{0.035f, 1.567f, 0.09f}; // from the object, in the world
constexpr float DefaultPlayerCameraFOV = 25.0f;         // degrees
constexpr float GameFieldOfView = 10.0f;

/// Where fingers rest, as shares of the screen from the bottom left.
std::vector<Vector2> ActiveTouches()
{
    std::vector<Vector2> places;
    // Ended and cancelled touches no longer rest on the screen. Shares make the touch areas
    // independent of its resolution: 960 of 1920 pixels is 0.5.
    for (const engine::Touch& touch : engine::Input::Touches())
        if (touch.phase != engine::TouchPhase::Ended && touch.phase != engine::TouchPhase::Cancelled)
            places.push_back({touch.position.x / static_cast<float>(engine::Screen::Width()),
                              touch.position.y / static_cast<float>(engine::Screen::Height())});
    return places;
}

bool IsOnActivationSpot(const Vector2& place)
{
    return place.x > 0.5f && place.x < 0.65f && place.y > 0.05f && place.y < 0.195f;
}

} // namespace

void TinyInvaders::Describe(engine::TypeBuilder<TinyInvaders>& type)
{
    type.Field("m_tickFrequency", &TinyInvaders::m_tickFrequency)
        .Field("m_playerTickFrequency", &TinyInvaders::m_playerTickFrequency)
        .Field("m_missilesTickFrequency", &TinyInvaders::m_missilesTickFrequency)
        .Field("m_firingCooldown", &TinyInvaders::m_firingCooldown)
        .Field("m_playerSpeed", &TinyInvaders::m_playerSpeed)
        .Field("m_missileSpeed", &TinyInvaders::m_missileSpeed)
        .Field("m_textLeft", &TinyInvaders::m_textLeft)
        .Field("m_textBottom", &TinyInvaders::m_textBottom)
        .Method("StartGame", &TinyInvaders::StartGame);
}

void TinyInvaders::OnUpdate()
{
    if (m_gameState == State::Idle)
        return AwaitActivation();
    if (m_gameState == State::Won)
        return DrawFinalScreen();

    HandleInput();
    // HandleInput may have quit, which frees m_mainTexture, so nothing may be drawn or moved after
    // it.
    if (m_gameState == State::Idle)
        return;
    Draw();
    // Real time, since the time scale is zero by now. A late frame makes one step, not several:
    // with a tick of 0.5 s and 1.3 s gone, the invaders step once, and again 0.5 s later at the
    // earliest.
    const double now = Time::Real();
    if (now > m_lastMissileTick + m_missilesTickFrequency)
    {
        HandleMissiles();
        m_lastMissileTick = now;
    }
    if (now > m_lastPlayerTick + m_playerTickFrequency)
    {
        HandlePlayer();
        m_lastPlayerTick = now;
    }
    if (now >= m_lastTick + m_tickFrequency)
    {
        Tick();
        m_lastTick = now;
    }
}

void TinyInvaders::AwaitActivation()
{
    const std::vector<Vector2> touches = ActiveTouches();
    if (touches.empty())
        return;
    // One finger on the spot is enough. Without fingers the count stands still; fingers that all
    // rest elsewhere set it back.
    if (std::ranges::none_of(touches, IsOnActivationSpot))
    {
        m_activationCounter = 0.0f;
        return;
    }
    m_activationCounter += Time::Delta();
    if (m_activationCounter <= ActivationSeconds)
        return;
    GlobalPause(true);
    m_activationCounter = 0.0f;
}

void TinyInvaders::GlobalPause(bool pause)
{
    const engine::Ref<GameContext> game = GameContext::Instance();
    game->ZombieManager->PauseZombies(pause);
    game->ZombieManager->SetEnabled(!pause);

    game->PlayerMovement->SetSpeedOverride(pause ? 0.0f : -1.0f);
    game->PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetInvincible(pause);
    game->PlayerAttack->SetAttackingEnabled(!pause);

    CameraMirror* eyes = game->PlayerCamera->Camera()->GetComponent<CameraMirror>();
    eyes->ApplyPose();
    // Off during the pause, when CoSlowPause sets the camera's position itself.
    eyes->SetEnabled(!pause);
    game->HUD->DebugEnableHUD(!pause);
    game->HUD->SetInputState(!pause, 0.0f);

    if (pause)
    {
        StartRoutine(CoSlowPause());
        return;
    }
    Time::SetScale(1.0f);
    game->PlayerCamera->ResetFOV();
    // Quit has put the default material back before it lifts the pause, so this resets that one
    // and not the game's own.
    if (engine::Material* material = GetComponent<engine::Renderer>()->SharedMaterial())
    {
        material->SetTextureOffset(MainTexture, {0, 0});
        material->SetTextureScale(MainTexture, {1, 1});
    }
}

engine::Routine TinyInvaders::CoSlowPause()
{
    const engine::Ref<PlayerCamera> camera = GameContext::Instance()->PlayerCamera;
    const double start = Time::Real();
    const Vector3 from = camera->Camera()->Transform().Position();
    for (float share = 0.0f; share < 1.0f;)
    {
        // Measured in real time, because the loop itself slows the game's clock down. After 1 s
        // the share is 0.5, the time scale 0.5 and the field of view 25 - 7.5 = 17.5 degrees. The
        // cap at 1 makes the last step land exactly on the machine, with the time scale at zero.
        share = static_cast<float>(std::min((Time::Real() - start) / GlideSeconds, 1.0));
        Time::SetScale(1.0f - share);
        const Vector3 machine = Transform().Position() + EyesAtMachine;
        camera->Camera()->Transform().SetPosition(from + (machine - from) * share);
        camera->SetFOV(DefaultPlayerCameraFOV + (GameFieldOfView - DefaultPlayerCameraFOV) * share);
        co_await engine::NextFrame();
    }
    // No wait lies between this and Init, so OnUpdate doesn't meet the Playing state with the game
    // half set up.
    m_gameState = State::Playing;
    Init();
}

void TinyInvaders::Init()
{
    m_invaders.clear();
    // Columns stand at x = 3, 7 and so on up to 23, rows at SCREEN_HEIGHT - 5 and then 4 lower
    // each. The lowest row comes last in the list, an order HitInvader makes use of.
    for (int row = 0; row < START_ROWS; ++row)
        for (int column = 0; column < START_ROW_SIZE; ++column)
            m_invaders.push_back({INVADER_WIDTH + column * ColumnStep, SCREEN_HEIGHT - 5 - row * RowStep});
    m_ship = {SCREEN_WIDTH / 2, 1};
    m_missiles.clear();

    engine::Renderer& screen = *GetComponent<engine::Renderer>();
    // Has to be read before the game's material replaces it, as Quit puts this one back.
    m_defaultMaterial = screen.SharedMaterial();
    m_material = std::make_unique<engine::Material>(engine::Shader::BuiltIn(UNLIT_SHADER));
    screen.SetSharedMaterial(m_material.get());
    // The screen is half as high again as it is wide.
    m_material->SetTextureOffset(MainTexture, {0, -0.25f});
    // The coordinates run from -0.25 to 1.25 over the height, so the picture fills the middle two
    // thirds and keeps its proportions.
    m_material->SetTextureScale(MainTexture, {1, 1.5f});
    m_mainTexture = std::make_unique<engine::FloatTexture>(SCREEN_WIDTH, SCREEN_HEIGHT, engine::Colour::Black());
    CreateAudio();
}

// The order matters: the default material returns first, because GlobalPause(false) resets the
// texture placement of whichever material the renderer has then.
void TinyInvaders::Quit()
{
    if (m_defaultMaterial)
        GetComponent<engine::Renderer>()->SetSharedMaterial(m_defaultMaterial.get());
    m_mainTexture.reset();
    m_gameState = State::Idle;
    GlobalPause(false);
}

void TinyInvaders::HandleInput()
{
    // Each touch overwrites all three flags, so the last finger decides and at most one flag is
    // set. Without touches they stay as they are until HandlePlayer takes them, so a short tap
    // between two player ticks isn't lost.
    for (const Vector2& touch : ActiveTouches())
    {
        if (touch.y > 0.7f)
        {
            m_gameState = State::Lost;
            return Quit();
        }
        m_left = touch.x < 0.3f;
        m_right = touch.x > 0.7f;
        m_fire = !m_left && !m_right;
    }
}

void TinyInvaders::Tick()
{
    // Only the edge ahead counts. Moving left, an invader at x = 3 makes all of them drop and
    // turn; on the next tick the same invader is no longer at an edge, as the right one is asked
    // about, and they move sideways to x = 7. A test of both edges would make them drop again and
    // again.
    const bool atEdge = std::ranges::any_of(m_invaders, [this](const Invader& invader) {
        return m_direction > 0 ? invader.x >= SCREEN_WIDTH - 1 : invader.x <= INVADER_WIDTH;
    });
    if (!atEdge)
        return MoveSide();
    m_direction = -m_direction;
    MoveDown();
}

void TinyInvaders::MoveSide()
{
    for (Invader& invader : m_invaders)
        invader.x += ColumnStep * m_direction;
    Play(m_beepMove);
}

void TinyInvaders::MoveDown()
{
    for (Invader& invader : m_invaders)
        invader.y -= RowStep;
    Play(m_beepDrop);
    if (HasLost())
        StartRoutine(ShowFinalScreen(false));
}

bool TinyInvaders::HasLost() const
{
    // The limit is y = 4. Invaders change height only in MoveDown, so it is enough to ask there.
    return std::ranges::any_of(m_invaders, [](const Invader& invader) { return invader.y <= RowStep; });
}

void TinyInvaders::HandlePlayer()
{
    // Reading a flag clears it, so one touch that has ended acts for one tick; a resting finger
    // sets it again in each frame.
    if (std::exchange(m_fire, false))
        Fire();
    if (std::exchange(m_left, false))
        Move(-1);
    else if (std::exchange(m_right, false))
        Move(1);
}

void TinyInvaders::Move(int direction)
{
    m_ship.x = std::max(0, m_ship.x + direction * m_playerSpeed);
}

void TinyInvaders::Fire()
{
    const double now = Time::Real();
    // A shot that comes too early is dropped, not saved up: HandlePlayer has already cleared the
    // flag.
    if (now < m_lastFireTime + m_firingCooldown)
        return;
    m_lastFireTime = now;
    m_missiles.push_back({m_ship.x - 1, m_ship.y + 4});
    Play(m_beepFire);
}

void TinyInvaders::HandleMissiles()
{
    // A hit invader goes through three passes: marked Hit in the first, Exploded in the second,
    // removed in the third. Removal must come before the marking below, or the Exploded state
    // would be gone in the pass that sets it.
    std::erase_if(m_invaders, [](const Invader& invader) { return invader.state == Invader::State::Exploded; });
    for (Invader& invader : m_invaders)
        if (invader.state == Invader::State::Hit)
            invader.state = Invader::State::Exploded;

    // Backwards, so that erasing a missile shifts only those that have already been moved.
    for (size_t i = m_missiles.size(); i-- > 0;)
    {
        m_missiles[i].y += m_missileSpeed;
        if (m_missiles[i].y >= SCREEN_HEIGHT - 1 || HitInvader(m_missiles[i]))
            m_missiles.erase(m_missiles.begin() + static_cast<std::ptrdiff_t>(i));
    }
    if (HasWon())
        StartRoutine(ShowFinalScreen(true));
}

bool TinyInvaders::HitInvader(const Pixel& missile)
{
    // From the end of the list, where the lowest rows are, so that a missile takes the invader
    // nearest to the ship.
    for (size_t i = m_invaders.size(); i-- > 0;)
    {
        Invader& invader = m_invaders[i];
        // A missile at x = 10, y = 20 hits an invader with x from 7 to 10 and y up to 18. Those
        // four places equal ColumnStep, so no gap lets it through and only one column fits. There
        // is no lower limit on y, so a missile that moves several pixels at once can't skip an
        // invader. Hit and exploded ones no longer stop missiles.
        if (invader.state != Invader::State::Normal || invader.y > missile.y - 2 || invader.x < missile.x - 3 ||
            invader.x > missile.x)
            continue;
        invader.state = Invader::State::Hit;
        Play(m_beepExplode);
        return true;
    }
    return false;
}

void TinyInvaders::CreateAudio()
{
    m_beepMove = CreateClip(100, 200, false);
    m_beepDrop = CreateClip(100, 160, false);
    m_beepFire = CreateClip(100, 460, false);
    // Noise that lasts three missile ticks: at 0.25 s each, 750 samples.
    m_beepExplode = CreateClip(static_cast<int>(m_missilesTickFrequency * 3 * AUDIO_SAMPLERATE), 0, true);
    // Read once for each game; a change of the setting takes effect at the next Init.
    m_muted = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::SFXMuted);
}

TinyInvaders::Beep TinyInvaders::CreateClip(int samples, float frequency, bool noise)
{
    constexpr float FullTurn = 6.2831855f;
    // At 1000 samples a second, 100 samples last 0.1 s, and a tone of 200 Hz has 5 samples to a
    // wave. Tones must stay below 500 Hz, half the sample rate, to sound at their own pitch. For
    // noise the frequency only goes into the name.
    std::vector<float> values(static_cast<size_t>(samples));
    for (size_t i = 0; i < values.size(); ++i)
        values[i] = noise ? engine::Random::Range(-1.0f, 1.0f) * 0.5f
                          : base::Sin(frequency * FullTurn * static_cast<float>(i) / AUDIO_SAMPLERATE);

    const auto beep = std::make_shared<engine::SoundEvent>();
    beep->name = "Beep" + std::to_string(samples) + "x" + std::to_string(static_cast<int>(frequency));
    beep->group = "Audio/SoundFX";
    engine::SoundNode& clip = beep->sequence.emplace_back();
    clip.clips = {engine::SoundSamples::FromValues(values, AUDIO_SAMPLERATE)};
    return beep;
}

void TinyInvaders::Play(const Beep& beep) const
{
    if (!m_muted)
        engine::Sound::System().Play(beep);
}

engine::Routine TinyInvaders::ShowFinalScreen(bool won)
{
    struct Note
    {
        int samples;
        float frequency;
        float wait; // seconds until the next
    };
    static constexpr float AfterLastNote = 3.0f;
    static constexpr std::array<Note, 4> Victory{
        {{120, 360, 0.35f}, {120, 440, 0.15f}, {120, 440, 0.35f}, {500, 499, AfterLastNote}}};
    static constexpr std::array<Note, 3> Defeat{{{120, 200, 0.12f}, {180, 160, 0.18f}, {600, 100, AfterLastNote}}};

    m_gameState = won ? State::Won : State::Lost;
    if (won)
    {
        m_invaders.clear();
        m_missiles.clear();
        DrawFinalScreen();
    }
    const std::span<const Note> jingle = won ? std::span<const Note>(Victory) : std::span<const Note>(Defeat);
    for (size_t i = 0; i < jingle.size(); ++i)
    {
        Play(CreateClip(jingle[i].samples, jingle[i].frequency, false));
        // The wait counts from the start of the note, so it includes the sound: 120 samples take
        // 0.12 s of the 0.35. It runs in real time, since the scaled clock stands still. The 3 s
        // after the last note keep the final screen up before Quit.
        co_await engine::RealSeconds(jingle[i].wait);
    }
    Quit();
}
