/*
 * Runs the opening as one chain of coroutines: set-up in the dark, title, ride, ditch, then
 * StartRun, which hands the game to the player. The shots share the main camera, the black screen,
 * the subtitle line and the player's transform, so the title and the ride end in the dark with the
 * clip planes restored for the next shot. OnCreate saves the camera's values before a shot
 * overrides them. A skip stops the coroutines wherever they are and goes straight to StartRun,
 * which therefore has to undo whatever a shot may have left behind.
 */
#include "presentation/cutscenes/IntroCutsceneManager.h"

#include "content/AssetNames.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/objects/Objects.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "graphics/warmup/GraphicsHelper.h"
#include "graphics/warmup/InGameGraphicsPrewarmer.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CameraMirror.h"
#include "presentation/cutscenes/CutsceneScreen.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/InGameAudio.h"
#include "ui/hud/UIHUD.h"
#include "ui/widgets/texts/SubtitleSetter.h"
#include "utils/scene/AssetMemory.h"
#include "weapons/WeaponQueries.h"
#include "weapons/models/WeaponModelCache.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using CutsceneScreen::ControlsDelay;
using CutsceneScreen::Display;
using CutsceneScreen::Player;
using engine::Camera;
using engine::Routine;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

namespace
{

constexpr std::string_view InteriorTruckWeapon = "UnarmedTruckInterior";
constexpr std::string_view ExteriorTruckWeapon = "UnarmedTruckExterior";
constexpr std::string_view TitleCameraTag = "CutsceneCameraAttach00";
constexpr std::string_view TruckCameraTag = "CutsceneCameraAttach";
constexpr float SettlingTime = 3.0f;       // seconds in the dark
// A tile is free to move once the player is this far past its far end, provided a tile is no
// longer than this and the road reaches the same distance ahead.
constexpr float RoadBehindPlayer = 200.0f; // metres; as far ahead the road is laid on

// Gives null if the weapon is unknown or there is no model cache, so callers have to check. The
// model is hidden here and shows up when EquipTruck puts the weapon in the player's hands.
SceneObject* ModelOf(std::string_view weapon)
{
    const WeaponDefinition* definition = Utils::GetWeaponDefinitionFromName(weapon);
    WeaponModelCache* models = GameContext::Instance()->PlayerAttack->WeaponModelCache();
    SceneObject* model = definition && models ? models->GetFromCache(*definition) : nullptr;
    if (model)
        model->SetActive(false);
    return model;
}

} // namespace

// The times add up to 24.0 seconds, which fits the default ride of 24.66. Nothing stops ShowLines
// when the ride ends, so a longer script would run on into the ditch.
const std::vector<IntroCutsceneManager::Line> IntroCutsceneManager::RideLines{
    {7.5f, "SUB_CH01_S01_START_01", 2.0f}, {0.0f, "SUB_CH01_S01_START_02", 5.0f},
    {0.0f, "SUB_CH01_S01_START_03", 1.0f}, {0.0f, "SUB_CH01_S01_START_04", 1.7f},
    {0.0f, "SUB_CH01_S01_START_05", 3.3f}, {1.0f, "SUB_CH01_S01_START_05A", 1.0f},
    {0.0f, "SUB_CH01_S01_START_06", 1.5f},
};
// Counted from the start of ShowLines, the three lines are due at 17.7, 25.7 and 29.95 seconds.
const std::vector<IntroCutsceneManager::Line> IntroCutsceneManager::DitchLines{
    {17.7f, "SUB_CH01_S01_START_06A", 2.4f},
    {5.6f, "SUB_CH01_S01_START_06B", 1.9f},
    {2.35f, "SUB_CH01_S01_START_07", 5.0f},
};

void IntroCutsceneManager::Describe(engine::TypeBuilder<IntroCutsceneManager>& type)
{
    using Self = IntroCutsceneManager;
    type.Field("m_cutscene00Prefab", &Self::m_cutscene00Prefab)
        .Field("m_cutscene00StartZ", &Self::m_cutscene00StartZ)
        .Field("m_cutscene00Length", &Self::m_cutscene00Length)
        .Field("m_cutscene00LightingDef", &Self::m_cutscene00LightingDef)
        .Field("m_cutscene00cameraFOV", &Self::m_cutscene00cameraFOV)
        .Field("m_cutscene00FadeOutLength", &Self::m_cutscene00FadeOutLength)
        .Field("m_cutscene00NearClippingPlaneOverride", &Self::m_cutscene00NearClippingPlaneOverride)
        .Field("m_cutscene00FarClippingPlaneOverride", &Self::m_cutscene00FarClippingPlaneOverride)
        .Field("m_cutscene01Length", &Self::m_cutscene01Length)
        .Field("m_cutscene01FadeInLength", &Self::m_cutscene01FadeInLength)
        .Field("m_groundTilePrefab", &Self::m_groundTilePrefab)
        .Field("m_numGroundTilesNeeded", &Self::m_numGroundTilesNeeded)
        .Field("m_tileLength", &Self::m_tileLength)
        .Field("m_finalGroundTilePrefab", &Self::m_finalGroundTilePrefab)
        .Field("m_finalTileLength", &Self::m_finalTileLength)
        .Field("m_finalGroundTileNum", &Self::m_finalGroundTileNum)
        .Field("m_truckSpeedKPH", &Self::m_truckSpeedKPH)
        .Field("m_cutscene01StartZ", &Self::m_cutscene01StartZ)
        .Field("m_cutscene01LightingDef", &Self::m_cutscene01LightingDef)
        .Field("m_cutscene01cameraFOV", &Self::m_cutscene01cameraFOV)
        .Field("m_cutscene01NearClippingPlaneOverride", &Self::m_cutscene01NearClippingPlaneOverride)
        .Field("m_cutscene01FarClippingPlaneOverride", &Self::m_cutscene01FarClippingPlaneOverride)
        .Field("m_cutscene02Length", &Self::m_cutscene02Length)
        .Field("m_cutscene02FadeInLength", &Self::m_cutscene02FadeInLength)
        .Field("m_timeToZombieSpawnEnable", &Self::m_timeToZombieSpawnEnable)
        .Field("m_blackBarsRecedeLength", &Self::m_blackBarsRecedeLength)
        .Field("m_cutscene02LightingDef", &Self::m_cutscene02LightingDef)
        .Field("m_cutscene02cameraFOV", &Self::m_cutscene02cameraFOV)
        .Field("m_cameraFOVLerpOutLength", &Self::m_cameraFOVLerpOutLength);
}

// Holds back zombies and player before the first shot, and saves the camera's field of view and
// clip planes while they are still the level's own.
void IntroCutsceneManager::OnCreate()
{
    if (!GameContext::Initialised())
        return;
    GameContext::Instance()->ZombieManager->PauseZombies(true);
    Player().SetEnabled(false);
    m_cameraMirror = engine::FindComponent<CameraMirror>();
    m_characterController = Player().GetComponent<engine::CharacterCapsule>();
    const Camera& camera = *Camera::Main();
    m_prevCameraFOV = camera.FieldOfView();
    m_prevCameraNearClippingPlane = camera.NearPlane();
    m_prevCameraFarClippingPlane = camera.FarPlane();
}

void IntroCutsceneManager::OnStart()
{
    StartRoutine(Play());
}

// The keys count only while the button is shown. m_introActive alone would not do, as SetUp sets
// it well before the skip is offered.
void IntroCutsceneManager::OnUpdate()
{
    if (m_introActive && Display().IntroSkipButton()->ActiveSelf() && m_skipByKeys.IsWanted())
        SkipButtonOnClick();
}

void IntroCutsceneManager::OnDestroy()
{
    for (engine::Ref<SceneObject>* prefab : {&m_cutscene00Prefab, &m_groundTilePrefab, &m_finalGroundTilePrefab})
        Utils::InitiateTheDestructionHack(prefab->get());
    // SetView keeps each light it loads until here, because the world may go on using one after
    // its shot is over.
    for (LevelLightingResource& light : m_lights)
        light.Unload();
}

void IntroCutsceneManager::ListenToSkipButton(bool listen)
{
    SceneObject* button = Display().IntroSkipButton();
    button->SetActive(listen);
    auto& clicks = button->GetComponent<engine::Button>()->OnClick();
    // Removing first keeps the listener single, even if the button is switched on twice.
    clicks.RemoveListener(this, &IntroCutsceneManager::SkipButtonOnClick);
    if (listen)
        clicks.AddListener(this, &IntroCutsceneManager::SkipButtonOnClick);
}

// The way out from the button and the keys. The first call clears m_introActive through StartRun,
// so a second one does nothing.
void IntroCutsceneManager::SkipButtonOnClick()
{
    if (!m_introActive)
        return;
    // In the full sequence PlayDitch does this at its end, which a skip never reaches.
    m_characterController->SetEnabled(true);
    // Has to come before StartRun, or Drive would carry the player off again and Play would later
    // start the run a second time.
    StopAllRoutines();
    if (const auto& audio = GameContext::Instance()->InGameAudio)
        audio->StopIntroCutsceneAudio();
    StartRun();
    // Raised after StartRun here, but before it when the ditch plays to its end, so listeners
    // can't count on the run having begun or not.
    OnCutsceneEnded.Raise();
}

// From the dark to the run

Routine IntroCutsceneManager::Play()
{
    co_await SetUp();
    co_await PlayTitle();
    co_await PlayRide();
    co_await PlayDitch();
    StartRun();
}

Routine IntroCutsceneManager::SetUp()
{
    const auto game = GameContext::Instance();
    const engine::Ref audio = game->InGameAudio;
    if (audio)
        audio->PauseBreathing(true);
    // The level definition is taken from the world below, so the world has to be ready first.
    co_await engine::Until([world = game->WorldManager] { return world->m_inited; });

    m_introActive = true;
    Display().BlackScreen()->SetEnabled(true);
    CutsceneScreen::SetDarkness(1.0f);
    m_levelDefinition = game->WorldManager->m_levelDefinition.get();
    if (audio)
    {
        audio->MuteSfx();
        audio->AddIntroCutsceneSFX();
    }
    // Attached before the wait for PrewarmComplete below, so that the title and both trucks can be
    // submitted while the screen is still dark.
    InGameGraphicsPrewarmer::GraphicsPrewarmer().OnSubmitMeshes.Add(this, &IntroCutsceneManager::OnPrewarmSubmitMeshes);
    Display().UINode()->SetActive(false);
    Display().SetInputState(false, 0.0f);
    CutsceneScreen::ShowBars(true);
    CutsceneScreen::SetBarHeight(1.0f);
    // Saved before the title's tag replaces it; StartRun puts it back.
    m_previousCameraLocatorTag = m_cameraMirror->LocatorTag();
    m_cameraMirror->SetRotateBy180(false);
    m_cameraMirror->SetLocatorTag(TitleCameraTag);
    CreateRoad();
    m_truckInterior = ModelOf(InteriorTruckWeapon);
    m_truckExterior = ModelOf(ExteriorTruckWeapon);
    co_await engine::Seconds(SettlingTime);

    if (audio)
        audio->OnIntroCutSceneStarted();
    SubtitleSetter::Show({});
    if (m_cutscene00Prefab)
        m_titleSet = engine::Instantiate(*m_cutscene00Prefab, {0.0f, 0.0f, m_cutscene00StartZ}, {});
    co_await engine::Until([] { return InGameGraphicsPrewarmer::GraphicsPrewarmer().PrewarmComplete(); });

    // Not offered earlier, so the button and keys can't cut the set-up short before the prewarming
    // is done.
    ListenToSkipButton(true);
    // Stays off until the ditch ends or a skip. Meanwhile Drive and PlacePlayerAtStart write the
    // player's transform directly.
    m_characterController->SetEnabled(false);
    // While it is dark, or the title would flash up in the level's own light.
    SetView(m_cutscene00LightingDef, m_cutscene00cameraFOV);
    SetClipPlanes(m_cutscene00NearClippingPlaneOverride, m_cutscene00FarClippingPlaneOverride);
    Display().BlackScreen()->SetEnabled(false);
    co_await engine::PhysicsStep();
}

// Missing objects are passed over: a prefab may not be set, a truck may not be found, and the
// event may come before SetUp has fetched the trucks.
void IntroCutsceneManager::OnPrewarmSubmitMeshes(Camera&, CappedCommandBufferList& buffers, const Vector3& position,
                                                 SceneObject&)
{
    for (SceneObject* shown : {m_cutscene00Prefab.get(), m_truckInterior.get(), m_truckExterior.get()})
        if (shown)
            GraphicsHelper::RenderNode(buffers.GetNextRenderCommandBuffer(), position, shown);
}

// Both the full sequence and a skip end here, so it can't assume which shot came last. After the
// full sequence several steps repeat what is already done, such as removing the road and the
// title.
void IntroCutsceneManager::StartRun()
{
    const auto game = GameContext::Instance();
    m_introActive = false;
    Display().UINode()->SetActive(true);
    Display().SetGrenades(0.0f);
    Display().SetInputState(true, ControlsDelay);
    m_cameraMirror->SetLocatorTag(m_previousCameraLocatorTag);
    m_cameraMirror->SetRotateBy180(true);
    Player().SetEnabled(true);
    ListenToSkipButton(false);
    Display().BlackScreen()->SetEnabled(false);
    SubtitleSetter::Show({});
    DestroyRoad();
    CutsceneScreen::ShowBars(false);
    // A skip in mid-ride leaves the player far down the road: ten seconds in, by the default
    // values, at about z = -4306.
    PlacePlayerAtStart();
    // Needed if the skip came before ReleaseZombies had its turn.
    game->ZombieManager->PauseZombies(false);
    game->WorldManager->RefreshLighting(game->WorldManager->m_levelLightingDefinition.get());
    Camera::Main()->SetFieldOfView(m_prevCameraFOV);
    RestoreClipPlanes();
    engine::Destroy(m_titleSet.get());
    game->PlayerAttack->EquipWeapon(PlayerAttack::PrimaryWeaponListIndex, true);
    if (game->InGameAudio)
        game->InGameAudio->OnIntroCutsceneRunStarted();
    StaticGameEventHub::InvokeIntroCutsceneFinished();
}

void IntroCutsceneManager::PlacePlayerAtStart() const
{
    Player().Transform().SetPosition(m_levelDefinition->m_spawnPos);
}

// What all shots need

void IntroCutsceneManager::SetView(const ResourcesObject& light, float fieldOfView)
{
    // Without a light of its own the shot keeps the lighting that is on, but still gets its field
    // of view.
    if (light.IsValid())
    {
        m_lights.push_back(BundledObject::CreateFromPath<LevelLightingResource>(
            std::string(Constants::LevelEnvironmentAssetBundle), light.ResourcePath));
        GameContext::Instance()->WorldManager->RefreshLighting(m_lights.back().Load(true));
    }
    Camera::Main()->SetFieldOfView(fieldOfView);
}

// A negative distance leaves that plane as it is, so a shot can override one and not the other.
void IntroCutsceneManager::SetClipPlanes(float nearPlane, float farPlane) const
{
    if (nearPlane >= 0.0f)
        Camera::Main()->SetNearPlane(nearPlane);
    if (farPlane >= 0.0f)
        Camera::Main()->SetFarPlane(farPlane);
}

void IntroCutsceneManager::RestoreClipPlanes() const
{
    // If OnCreate returned early, the saved values are still -1 and this changes nothing.
    SetClipPlanes(m_prevCameraNearClippingPlane, m_prevCameraFarClippingPlane);
}

// The span doesn't own the lines, and they are read across many frames, so the list has to outlive
// the routine. The two static lists do.
Routine IntroCutsceneManager::ShowLines(std::span<const Line> lines)
{
    for (const Line& line : lines)
    {
        // A wait hides the previous line for that long. With a wait of zero the next key replaces
        // it directly, without a gap.
        if (line.wait > 0.0f)
        {
            SubtitleSetter::Show({});
            co_await engine::Seconds(line.wait);
        }
        SubtitleSetter::Show(line.key);
        co_await engine::Seconds(line.hold);
    }
    SubtitleSetter::Show({});
}

// The truck is a weapon in the player's hands, so it moves with the player and goes when StartRun
// equips the primary weapon.
void IntroCutsceneManager::EquipTruck(std::string_view weapon) const
{
    const auto game = GameContext::Instance();
    game->PlayerAttack->EquipWeapon(weapon, true);
    game->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_SPEED, 0.0f);
}

// The title

Routine IntroCutsceneManager::PlayTitle()
{
    co_await engine::NextFrame();
    if (const auto& audio = GameContext::Instance()->InGameAudio)
        audio->PlayIntroCutsceneAudio(Audio::IntroCutscene00);
    // The fade belongs to the shot's length: 9.7 seconds here and 0.3 of fading make the default
    // 10.
    co_await engine::Seconds(m_cutscene00Length - m_cutscene00FadeOutLength);

    // SetUp left the darkness at full when it switched the screen off. Switching it on without
    // this would show one black flash before the fade.
    CutsceneScreen::SetDarkness(0.0f);
    Display().BlackScreen()->SetEnabled(true);
    co_await CutsceneScreen::Fade(0.0f, 1.0f, m_cutscene00FadeOutLength);
    engine::Destroy(m_titleSet.get());
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    // Restored in the dark, and before the ride, whose negative overrides would otherwise keep the
    // title's planes.
    RestoreClipPlanes();
}

// The ride

Routine IntroCutsceneManager::PlayRide()
{
    OnCutsceneShot01Started.Raise();
    // LayRoad and Drive loop for as long as the ride lasts, so their handles are kept to stop them
    // at its end.
    m_groundTileCoroutine = StartRoutine(LayRoad());
    m_movePlayerCoroutine = StartRoutine(Drive());
    EquipTruck(InteriorTruckWeapon);
    SetView(m_cutscene01LightingDef, m_cutscene01cameraFOV);
    SetClipPlanes(m_cutscene01NearClippingPlaneOverride, m_cutscene01FarClippingPlaneOverride);
    co_await engine::NextFrame();

    if (const auto& audio = GameContext::Instance()->InGameAudio)
        audio->PlayIntroCutsceneAudio(Audio::IntroCutscene01);
    StartRoutine(ShowLines(RideLines));
    m_cameraMirror->SetRotateBy180(true);
    m_cameraMirror->SetLocatorTag(TruckCameraTag);
    co_await CutsceneScreen::Fade(1.0f, 0.0f, m_cutscene01FadeInLength);
    co_await engine::Seconds(m_cutscene01Length - m_cutscene01FadeInLength);

    // Hides the jump back to the start and the vanishing road. It stays dark until the ditch fades
    // in.
    CutsceneScreen::SetDarkness(1.0f);
    // Nothing is awaited between this and stopping Drive, so the player can't be moved off the
    // start again.
    PlacePlayerAtStart();
    StopRoutine(m_movePlayerCoroutine);
    StopRoutine(m_groundTileCoroutine);
    DestroyRoad();
    RestoreClipPlanes();
}

// Never ends by itself. The default 250 km/h gives 250 * 1000 / 3600, about 69.4 metres a second,
// along the world's z whichever way the player faces.
Routine IntroCutsceneManager::Drive()
{
    const Vector3 start = m_levelDefinition->m_spawnPos;
    Player().Transform().SetPosition({start.x, start.y, m_cutscene01StartZ});
    const float speed = m_truckSpeedKPH * 1000.0f / 60.0f / 60.0f;
    for (;; co_await engine::NextFrame())
        Player().Transform().Translate({0.0f, 0.0f, speed * Time::Delta()}, engine::Transform::Space::World);
}

float IntroCutsceneManager::RoadX() const
{
    const auto& tiles = m_levelDefinition->m_pendingTiles;
    return tiles.empty() ? 0.0f : tiles.front().m_spawnPos.x;
}

void IntroCutsceneManager::CreateRoad()
{
    m_groundTiles.clear();
    // Without both prefabs there is no road; LayRoad then finds the list empty and ends at once.
    if (!m_groundTilePrefab || !m_finalGroundTilePrefab)
        return;
    m_finalGroundTile = engine::Instantiate(*m_finalGroundTilePrefab);
    m_finalGroundTile->SetActive(false);
    // By default the tiles start at -5200, -5000 and -4800, and the road ends at -4600.
    m_currentTileEndZ = m_cutscene01StartZ - RoadBehindPlayer;
    for (int i = 0; i < m_numGroundTilesNeeded; ++i)
    {
        m_groundTiles.emplace_back(
            engine::Instantiate(*m_groundTilePrefab, {RoadX(), 0.0f, m_currentTileEndZ}, engine::Quaternion()));
        m_currentTileEndZ += m_tileLength;
    }
}

/// Brings the tiles behind the lorry to the front, until it is the last one's turn.
Routine IntroCutsceneManager::LayRoad()
{
    // With 6 and 3, three tiles are moved to the front before the last one is laid.
    int tilesBeforeLast = m_finalGroundTileNum - m_numGroundTilesNeeded;
    for (size_t next = 0; !m_groundTiles.empty(); co_await engine::NextFrame())
    {
        // Here continue still waits a frame, as the co_await is the loop's step, so at most one
        // tile is laid per frame. By default the first move comes when the player reaches z =
        // -4800.
        if (m_currentTileEndZ > Player().Transform().Position().z + RoadBehindPlayer)
            continue;
        const Vector3 end(RoadX(), 0.0f, m_currentTileEndZ);
        // The count drops below zero afterwards, so the last tile is laid once.
        if (tilesBeforeLast-- == 0)
        {
            m_finalGroundTile->Transform().SetPosition(end);
            m_finalGroundTile->SetActive(true);
            m_currentTileEndZ += m_finalTileLength;
            continue;
        }
        m_groundTiles[next]->Transform().SetPosition(end);
        m_currentTileEndZ += m_tileLength;
        // The tiles were created in order along the road, so going round the list takes the
        // rearmost one each time.
        next = (next + 1) % m_groundTiles.size();
    }
}

void IntroCutsceneManager::DestroyRoad()
{
    for (const auto& tile : m_groundTiles)
        engine::Destroy(tile.get());
    // Also ends LayRoad if it is still running, and leaves the loop above nothing to do on a
    // second call.
    m_groundTiles.clear();
    engine::Destroy(m_finalGroundTile.get());
}

// The ditch

Routine IntroCutsceneManager::PlayDitch()
{
    OnCutsceneShot02Started.Raise();
    SetView(m_cutscene02LightingDef, m_cutscene02cameraFOV);
    co_await engine::Seconds(1.0f);

    EquipTruck(ExteriorTruckWeapon);
    PlacePlayerAtStart();
    // These three count from here, like the rest of the shot. By default the zombies come at 15
    // seconds, the bars shrink from 29 to 31 and the view widens from 30 to 31.
    StartRoutine(RecedeBars());
    StartRoutine(ReleaseZombies());
    StartRoutine(WidenView());
    co_await engine::NextFrame();

    if (const auto& audio = GameContext::Instance()->InGameAudio)
        audio->PlayIntroCutsceneAudio(Audio::IntroCutscene02);
    StartRoutine(ShowLines(DitchLines));
    co_await engine::Seconds(1.0f);
    co_await CutsceneScreen::Fade(1.0f, 0.0f, m_cutscene02FadeInLength);
    // By default 28 seconds, which with the second and the fade above make 31.
    co_await engine::Seconds(m_cutscene02Length - 1.0f - m_cutscene02FadeInLength);
    m_characterController->SetEnabled(true);
    OnCutsceneEnded.Raise();
}

Routine IntroCutsceneManager::RecedeBars()
{
    co_await engine::Seconds(m_cutscene02Length - m_blackBarsRecedeLength);
    co_await CutsceneScreen::ResizeBars(1.0f, 0.0f, m_blackBarsRecedeLength);
}

Routine IntroCutsceneManager::ReleaseZombies()
{
    co_await engine::Seconds(m_timeToZombieSpawnEnable);
    GameContext::Instance()->ZombieManager->PauseZombies(false);
}

Routine IntroCutsceneManager::WidenView()
{
    co_await engine::Seconds(m_cutscene02Length - m_cameraFOVLerpOutLength);
    // The share left runs from 1 to 0, so the view goes from the shot's angle to the saved one:
    // from 34 to 25 degrees, halfway is 29.5. The clamp makes the last step land exactly on the
    // saved angle. A length of zero skips the loop, and with it the division.
    for (float left = m_cameraFOVLerpOutLength; left > 0.0f; co_await engine::NextFrame())
    {
        left = std::max(left - Time::Delta(), 0.0f);
        Camera::Main()->SetFieldOfView(
            std::lerp(m_prevCameraFOV, m_cutscene02cameraFOV, left / m_cameraFOVLerpOutLength));
    }
}
