#include "game/LevelLoad.h"

#include "base/Errors.h"
#include "content/AssetNames.h"
#include "content/Definitions.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/levels/LevelGenerator.h"
#include "content/spawning/StoryProxyZombies.h"
#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log2.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/physics/Physics.h"
#include "engine/picture/ContactShade.h"
#include "engine/picture/Picture.h"
#include "engine/picture/ShaderCompilers.h"
#include "engine/picture/ShaderSet.h"
#include "engine/picture/Texture.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "game/world/PropSpawner.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "graphics/quality/GraphicsManager.h"
#include "liveops/challenges/ChallengeManager.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "telemetry/Analytics.h"
#include "ui/UIManager.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/LifesaverUIIcons.h"
#include "ui/loading/LoadingBarContext.h"
#include "utils/Constants.h"
#include "utils/values/Texts.h"
#include "weapons/WeaponQueries.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using engine::SceneObject;

namespace
{

constexpr float Steps = 13.0f;
constexpr float BarStep = 0.01f; // seconds in which the bar reaches its next mark
constexpr float ShareOfNewShaders = 0.7f;
constexpr std::string_view SpawnPosTag = "PlayerSpawnPos";
constexpr float LeastPropWrapDistance = 50.0f;
constexpr float Waterline = -0.35f; // of all marshes, and a little of it

LoadingBarContext& Bar()
{
    return *GameContext::Instance()->LoadingBarContext;
}

template <typename T>
T* LoadNamed(std::string_view format, std::string_view name)
{
    return AssetBundleManager::Instance()->LoadAsset<T>(StringUtils::Format(format, name));
}

bool IsOverride(std::string_view text)
{
    return !text.empty() && text != Constants::EventOverrideNone;
}

/// What the menus chose in place of the level's own definition.
template <typename Definition>
Definition* ChosenOr(Definition* own, const std::string& chosen, std::string_view format, std::string_view complaint)
{
    if (!IsOverride(chosen))
        return own;
    if (auto* definition = LoadNamed<Definition>(format, chosen))
        return definition;
    engine::Log::Error(std::string(complaint) + chosen);
    return own;
}

std::string EquivalentProxyZombieResource(std::string_view name, ProxyZombiesType family)
{
    std::string path;
    Utils::GetEquivalentProxyZombieResource(Utils::GetResourceName(name), family, path);
    return path;
}

void LoadWeaponData(const WeaponDefinition& weapon, std::vector<std::string>& woundGroups)
{
    weapon.m_materialData.Load();
    const WeaponSkinData* skin = weapon.CurrentSkin();
    const bool hasOwn = skin && !skin->m_woundSettingsOverride.empty();
    for (const WoundSettingsData& wound : hasOwn ? skin->m_woundSettingsOverride : weapon.m_woundSettings)
        if (!wound.m_woundGroupName.empty())
            woundGroups.push_back(wound.m_woundGroupName);
}

} // namespace

LevelLoad::PhysicsStop::PhysicsStop()
{
    engine::Physics::SetSimulating(false);
}
LevelLoad::PhysicsStop::~PhysicsStop()
{
    engine::Physics::SetSimulating(true);
}
LevelLoad::TimeStop::TimeStop()
{
    engine::Time::SetScale(0.0f);
}
LevelLoad::TimeStop::~TimeStop()
{
    engine::Time::SetScale(1.0f);
}

engine::Routine LevelLoad::Run()
{
    m_physicsStop.emplace();
    co_await engine::Until([] { return GameContext::Initialised(); });
    Bar().SetProgress(0.0f, "LOADING_UI");
    Bar().SetAvailableRange(1.0f, false);
    SetManagersActive(false);
    m_timeStop.emplace();
    Analytics::LogTimerProgress("WM: Start");
    m_profile = GameContext::Instance()->PlayerProfile;
    co_await LoadDefinitions();
    co_await CompileNewShaders();
    co_await WarmUpShaders();
    co_await PrepareManagers();
    co_await PrepareScenery();
    BeginRun();
    Bar().TweenToProgress(1.0f, BarStep, "");
    co_await engine::NextFrame();
    Bar().ShowLoadingBar(false);
    co_await engine::RealSeconds(0.2f); // the run can be paused by now, and the loading screen would hide the menu
    ShowLevel();
}

engine::Routine LevelLoad::PrepareManagers()
{
    MoveBar("LOAD_ZOMBIE");
    co_await m_world.m_zombieDamage->Init(m_world.m_levelDefinitionHeader.get());
    Analytics::LogTimerProgress("WM: Post Warmup");
    LoadProxyZombies();
    co_await Advance("LOAD_CRATES");

    Analytics::LogTimerProgress("WM: Load Zombies");
    PrepareCrates();
    co_await Advance("LOAD_UNPACK_LEVEL");

    Analytics::LogTimerProgress("WM: Load Crates");
    if (m_world.m_levelDefinition->m_levelGenerator)
        m_world.m_levelGenerator = m_world.m_levelDefinition->m_levelGenerator;
    m_world.m_propSpawner = m_world.GetObject()->AddComponent<PropSpawner>();
    m_world.m_propSpawner->Initialise(*m_world.m_levelDefinition, m_crates.get(), m_world.m_levelGenerator.get());
    PlacePlayer();
    co_await Advance("LOAD_ZOMBIE_SPAWN");

    Analytics::LogTimerProgress("WM: LevelDev Deserialise");
    m_world.m_levelDefinition->Sort();
    LoadZombieSpawnDefinition();
    co_await Advance("LOAD_INIT_ZOMBIE_MANAGER");

    Analytics::LogTimerProgress("WM: Load ZombieSpawn");
    LoadAdditionalWeaponData();
    PrepareZombies();
    co_await Advance("LOAD_ADDING_TILES");
    m_world.m_challengeManager->Init();
}

engine::Routine LevelLoad::PrepareScenery()
{
    TakeTiles();
    Analytics::LogTimerProgress("WM: Add tiles");
    co_await Advance("LOAD_LIGHTING_DEF");

    MeasureLevel();
    if (const SceneObject* background = m_world.m_levelDefinition->m_backgroundPrefab.get())
        m_world.m_background = engine::Instantiate(*background, m_world.m_playerPhysics.get());
    engine::ContactShade::SetWaterline(m_world.m_levelDefinition->m_containsWater ? std::optional(Waterline)
                                                                                  : std::nullopt);
    LoadLightingDefinition();
    const engine::Ref<LevelLightingDefinition> lighting = m_world.m_levelLightingDefinition;
    if (lighting)
    {
        m_world.RefreshLighting(lighting.get());
        Analytics::LogTimerProgress("WM: Lighting");
        co_await Advance("LOAD_ADDING_PROPS");
    }

    engine::Picture::SetReflection(lighting ? lighting->m_sceneCubemap.get() : nullptr);
    m_world.PopulatePendingProps(0.0f, 0.0f);
    Analytics::LogTimerProgress("WM: Props");
    co_await Advance("LOAD_CREATE_TILE_POOLS");

    m_world.InitGroundTilePools();
    Analytics::LogTimerProgress("WM: Tile Pools");
    co_await Advance("LOAD_READY_LEVEL");
    co_await Advance("LOAD_CLEAN_UP");

    Analytics::LogTimerProgress("WM: Update");
    StartLevelGenerator();
    co_await engine::NextFrame();
}

void LevelLoad::MoveBar(const std::string& textKey)
{
    Bar().TweenToProgress(++m_stepsDone / Steps, BarStep, textKey);
}

engine::Routine LevelLoad::Advance(std::string textKey)
{
    MoveBar(textKey);
    co_await engine::NextFrame();
}

engine::Routine LevelLoad::LoadDefinitions()
{
    const std::string level = m_profile->GetValue(ProfileKeys::RunLevelSelected).ToString();
    const std::string header = m_profile->GetValue(ProfileKeys::RunLevelHeaderSelected).ToString();
    Analytics::LogTimerProgress("WM: Pre LevelDef");
    m_world.m_levelDefinition = LoadNamed<LevelDefinition>(Constants::LevelDefinitionPath, level);
    if (!m_world.m_levelDefinition)
        throw base::Error("There is no level \"" + level + "\"");
    co_await Advance("LOAD_LEVEL_DEF");

    Analytics::LogTimerProgress("WM: Post LevelDef");
    m_world.m_levelDefinitionHeader = Utils::GetLevelHeader(header);
    if (!m_world.m_levelDefinitionHeader)
        throw base::Error("There is no header \"" + header + "\" for the level \"" + level + "\"");
    Analytics::LogTimerProgress("WM: Post LevelHead");
}

/// On a device that never ran the game they take longer than all the rest, and most of the bar.
engine::Routine LevelLoad::CompileNewShaders()
{
    engine::ShaderCompilers compilers;
    for (const auto& set : m_world.m_levelDefinition->m_preloadedShaders)
        if (set && !set->IsWarm() && set->IsNew())
            set->AddTo(compilers);
    const auto compiling = compilers.Start();
    if (!compiling)
        co_return;
    Bar().SetAvailableRange(ShareOfNewShaders, true);
    while (!compiling->Done())
    {
        Bar().SetProgress(compilers.Progress(), "LOAD_PREWARM_SHADERS");
        co_await engine::NextFrame();
    }
    Bar().SetAvailableRange(1.0f, true);
}

engine::Routine LevelLoad::WarmUpShaders()
{
    const auto& sets = m_world.m_levelDefinition->m_preloadedShaders;
    const float share = (m_stepsDone + 1.0f) / Steps / static_cast<float>(std::max<size_t>(sets.size(), 1));
    for (size_t index = 0; index < sets.size(); ++index)
    {
        if (!sets[index] || sets[index]->IsWarm())
            continue;
        sets[index]->WarmUp();
        Bar().TweenToProgress(m_stepsDone / Steps + share * static_cast<float>(index), BarStep, "LOAD_PREWARM_SHADERS");
        co_await engine::NextFrame();
    }
    if (!sets.empty())
    {
        ++m_stepsDone;
        co_return;
    }
    co_await Advance("LOAD_PREWARM_SHADERS");
}

void LevelLoad::LoadProxyZombies()
{
    m_proxyZombies = AssetBundleManager::Instance()->LoadAsset<ProxyZombiesResource>(ProxyZombiesPath());
    if (m_proxyZombies)
        Log2::Log(LogLevel::Info, Log2::Core, "Using proxy zombie resource: " + m_proxyZombies->Name());
}

std::string LevelLoad::ProxyZombiesPath() const
{
    const ProxyZombiesType family = m_world.m_levelDefinitionHeader->m_proxyZombiesType;
    const std::string chosen = m_profile->GetValue(ProfileKeys::RunLevelZombieProxyOverride).ToString();
    if (IsOverride(chosen))
    {
        if (std::string path = EquivalentProxyZombieResource(chosen, family); !path.empty())
            return path;
        engine::Log::Error("Proxy Zombie Resource override not found: " + chosen);
    }

    const auto value = [this](std::string_view key) { return m_profile->GetValue(key); };
    const StoryProxyZombies& story = *m_world.m_storyProxyZombies;
    std::string own;
    switch (m_profile->GetCurrentGameMode())
    {
    case GameMode::Story:
        own = story
                  .GetProxyZombiesForStage(value(ProfileKeys::RunChapterIndex).ToInt32(),
                                           value(ProfileKeys::RunStageChapterIndex).ToInt32(),
                                           value(ProfileKeys::RunPlayingEliteMode).ToBoolean())
                  .ResourcePath;
        break;
    case GameMode::Daily:
        own = story.GetProxyZombiesForWeapon(value(ProfileKeys::RunDailyModeWeaponPowerLevel).ToInt32(), false)
                  .ResourcePath;
        break;
    case GameMode::Event:
        engine::Log::Error("Event mode should already have a zombie proxy resource set as an override");
        own = Constants::ZombieProxyDefaultFilePath;
        break;
    }
    return EquivalentProxyZombieResource(own, family);
}

/// Their objects stay switched off until the run begins.
void LevelLoad::SetManagersActive(bool active) const
{
    m_world.m_weaponCrateManager->GetObject()->SetActive(active);
    m_world.m_zombieManager->GetObject()->SetActive(active);
}

void LevelLoad::PrepareCrates()
{
    const LevelDefinition& level = *m_world.m_levelDefinition;
    m_crates = ChosenOr(level.m_weaponCrateSpawnDefinition.get(),
                        m_profile->GetValue(ProfileKeys::RunLevelWeaponSpawnDefOverride).ToString(),
                        Constants::WeaponCrateSpawnDefinitionFilePath, "Weapon Crate Spawn Def override not found: ");
    if (m_crates)
        m_world.m_weaponCrateManager->Init(level, *m_world.m_levelDefinitionHeader, *m_crates);
}

void LevelLoad::LoadZombieSpawnDefinition()
{
    m_zombies = ChosenOr(m_world.m_levelDefinition->m_zombieSpawnDefinition.get(),
                         m_profile->GetValue(ProfileKeys::RunLevelZombieSpawnDefOverride).ToString(),
                         Constants::ZombieSpawnDefinitionFilePath, "Zombie Spawn Def override not found: ");
}

/// Zombies are made with the wounds that the weapons of this run can open, and the looks these can give them.
void LevelLoad::LoadAdditionalWeaponData() const
{
    std::vector<engine::Ref<WeaponDefinition>> weapons;
    if (m_world.m_levelDefinitionHeader->m_disableWeapons)
        weapons.push_back(Utils::GetWeaponDefinition(Constants::UnarmedWeaponIndex));
    else if (CompetitiveEndgameModeManager::IsEnabled())
        weapons = CompetitiveEndgameModeManager::Instance()->m_selectedWeapons;
    else
        for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
            weapons.push_back(Utils::GetWeaponsUsedByLevel(slot));

    for (const auto& weapon : weapons)
        if (weapon) // not an empty slot
            LoadWeaponData(*weapon, m_world.m_zombieManager->ZombieWoundGroups);
}

void LevelLoad::PrepareZombies() const
{
    if (!m_zombies)
    {
        engine::Log::Error("Missing zombie spawn definition");
        return;
    }
    m_world.m_zombieManager->Initialise(m_proxyZombies.get(), *m_world.m_levelDefinition,
                                        *m_world.m_levelDefinitionHeader, *m_zombies);
    Analytics::LogTimerProgress("WM: Init ZombieManager");
}

void LevelLoad::PlacePlayer()
{
    const engine::Vector3 start = m_world.m_levelDefinition->m_spawnPos;
    if (m_world.PlayerPosition() == engine::Vector3::Zero())
        m_world.m_playerPhysics->Transform().SetPosition(start);
    SceneObject* mark = SceneObject::Create("SpawnPosObj", m_world.GetObject());
    mark->Transform().SetPosition(start);
    mark->SetTag(SpawnPosTag);
    GameContext::Instance()->GameModeManager->Init(m_world.m_levelDefinitionHeader->m_targetDistance,
                                                   static_cast<int>(m_world.PlayerPosition().z));
}

void LevelLoad::TakeTiles()
{
    for (const PendingTile& tile : m_world.m_levelDefinition->m_pendingTiles)
        if (tile.m_tileDefinition && tile.m_tileDefinition->HasGround())
            m_world.m_pendingGroundTiles.push_back(&tile);
        else
            engine::Log::Error("The level " + m_world.m_levelDefinition->Name() +
                               " has a tile without ground or size at " +
                               std::to_string(static_cast<int>(tile.m_spawnPos.z)) + ": it is left out");
}

/// How long one pass is, and where within it the props of the next are due.
void LevelLoad::MeasureLevel()
{
    const auto& tiles = m_world.m_pendingGroundTiles;
    if (tiles.empty())
        return;
    m_world.m_levelLength =
        tiles.back()->m_spawnPos.z + tiles.back()->m_tileDefinition->m_groundTileDefinition->m_tileDepth;
    if (!m_world.m_levelDefinitionHeader->IsLevelInfinite())
        return;
    float earliest = LeastPropWrapDistance;
    for (const PendingPropData* prop : tiles.front()->AllProps())
        earliest = std::max(earliest, prop->m_spawnDistanceOverride);
    m_world.m_checkForPropWrapZPos = m_world.m_levelLength - earliest;
}

void LevelLoad::LoadLightingDefinition()
{
    LevelLightingResource& own = m_world.m_levelLightingResource;
    own = m_world.m_levelDefinition->LevelLightingDefinitionResource(DeviceQualityManager::CurrentQuality());
    const std::string chosen = m_profile->GetValue(ProfileKeys::RunLevelLightingOverride).ToString();
    auto other = BundledObject::CreateFromPath<LevelLightingResource>(
        StringUtils::Format(Constants::LightingDefinitionFilePath, chosen));
    if (IsOverride(chosen) && other != own)
    {
        m_world.m_levelLightingDefinition = other.Load(true);
        if (m_world.m_levelLightingDefinition)
        {
            own = other;
            return;
        }
        engine::Log::Error("Level Lighting Definition override not found: " + chosen);
    }
    m_world.m_levelLightingDefinition = own.Load(true);
}

void LevelLoad::StartLevelGenerator()
{
    if (!m_world.m_levelGenerator || !m_world.m_levelDefinition->m_pendingTiles.empty())
        return;
    m_world.m_levelGenerator->Init();
    m_world.m_usingLevelGenerator = true;
    m_world.GenerateNewGroundTilesRow();
}

void LevelLoad::BeginRun()
{
    const auto game = GameContext::Instance();
    const LevelDefinition& level = *m_world.m_levelDefinition;
    m_world.CreateCompanion();
    m_world.CreateSquad();
    game->SurvivalEventManager->OnLevelLoaded();
    m_world.OnLevelLoaded.Raise(level);
    game->InGameEventHub.InvokeLevelLoaded(level);
    engine::Assets::UnloadUnused();
    Analytics::LogTimerProgress("WM: Unload unused");
    SetManagersActive(true);
    if (auto* attack = m_world.m_playerPhysics->Parent()->GetComponent<PlayerAttack>())
        attack->Init();
    m_world.m_playerMovement->Init();
    if (game->GrenadeAttack)
        game->GrenadeAttack->Init(m_world.m_levelDefinitionHeader->m_grenadeOverrideResource);
    if (const UIHUD* display = game->HUD.get())
        for (LifesaverUIIcons* icons : {display->LifesaverIcons(), display->LastChanceNode()})
            if (icons)
                icons->SetRegularIcon(m_world.m_levelDefinitionHeader->m_lifesaverOverrideName);
    m_timeStop.reset();
    m_world.OnLevelInitialized.Raise(level, *m_world.m_levelDefinitionHeader);
    m_world.m_inited = true;
}

void LevelLoad::ShowLevel()
{
    GameContext::Instance()->UIManager->EnableLoadingScreen(false, false, false);
    if (UIHUD* display = GameContext::Instance()->HUD.get()) // in other modes whoever starts the player shows them
        display->SetInputState(m_profile->GetCurrentGameMode() == GameMode::Daily, 0.0f);
    m_world.m_loaded = true;
    GameContext::Instance()->GraphicsManager->SetShaderLod();
    const LevelLightingDefinition* lighting = m_world.m_levelLightingDefinition.get();
    if (m_world.m_levelDefinitionHeader->m_isFlashlight && lighting && lighting->m_replaceCustomShaders)
        m_world.m_flashlightLevelShaders.Init();
    WorldManager::WorldManagerLoaded.Raise();
    m_world.m_updateFrequencyEnabled = true;
    m_physicsStop.reset();
    engine::Assets::UnloadUnused();
}
