#pragma once

#include "content/bundles/AssetBundlePreloadScope.h"
#include "engine/objects/Component.h"
#include "game/InGameEventHub.h"

#include <cstdint>
#include <memory>
#include <string>

namespace engine
{
class EventSystem;
}
class Analytics;
class AudioManager;
class AudioMiddlewareManager;
class BrenzoLog;
class CharacterDataManager;
class CurrencyHandler;
class CutsceneManager;
class DeviceQualityManager;
class GachaManager;
class GameBalancingManager;
class GameEndCutsceneManager;
class GameModeManager;
class GamepadManager;
class GraphicsManager;
class GrenadeAttack;
class InGameAudio;
class InMenuAudio;
class LanguageGlobalFontSwitcher;
class LoadingBarContext;
class LoadingScreenTipManager;
class LocalisedAssetManager;
class MasterColourList;
class NotificationsManager;
class NUFManager;
class OnlineServiceManager;
class PlayerAnimation;
class PlayerAttack;
class PlayerCamera;
class PlayerDeath;
class PlayerInputManager;
class PlayerLastChance;
class PlayerMovement;
class PlayerProfile;
class RemoteConsentPopupOverride;
class RemoteDailyCarnageOverride;
class RemoteDailyResultsBonusOverride;
class RemoteKeyValueConfig;
class RemoteSpotlightOverride;
class RemoteStaticBackgroundController;
class RewardsManager;
class RunIntensityManager;
class SocialManager;
class SpritesDefinitionManager;
class StaticBackgroundRenderManager;
class SurvivalEventManager;
class Tracking;
class UIHUD;
class UIManager;
class WeaponCrateManager;
class WeaponSkinsManager;
class WorldManager;
class ZombieDamage;
class ZombieManager;

/// Where the parts of the game find each other. Each puts itself here when it is created, and leaves by being
/// destroyed: what is not there reads as empty.
///
///     if (const auto game = GameContext::Instance())
///         game->PlayerProfile->Flush();
///
/// The parts that live as long as the game are made by Initialise, see GameBoot.
class GameContext : public engine::Component
{
    ENGINE_TYPE_PLAIN(GameContext, engine::Component)

public:
    GameContext();
    ~GameContext() override;

    /// On the object tagged "GameContext", which gets one when it has none. Empty while there is no such object.
    static engine::Ref<GameContext> Instance();
    /// Whether it was found and is still there. Never searches.
    static bool Exists() { return static_cast<bool>(s_instance); }

    /// Starts the game. Every screen asks for it, so that any scene can be the first; only the first call counts.
    static void Initialise();
    /// Whether all parts are there. Stays false when one of them failed; the player was told.
    static bool Initialised();
    /// Whether the device is a computer that runs the apps of phones.
    static bool IsAndroidPC();

    /// Makes the objects that play sounds, which do not survive a run.
    engine::Routine ReloadMiddlewareAudio();
    /// Takes out what the phase of the interface that is being entered does not need, then brings in what it needs.
    engine::Routine LoadBundlesForPhase(std::string newPhase, bool unload);
    /// After that: one of the phase's bundles that is missing or damaged; empty when all have come.
    std::string MissingBundleOfPhase(std::string_view phase) const;

    // From the start of the game to its end
    engine::Ref<::UIManager> UIManager;
    engine::Ref<::PlayerProfile> PlayerProfile;
    engine::Ref<::CurrencyHandler> CurrencyHandler;
    engine::Ref<::GraphicsManager> GraphicsManager;
    engine::Ref<::DeviceQualityManager> DeviceQualityManager;
    engine::Ref<engine::EventSystem> EventSystem;
    engine::Ref<::OnlineServiceManager> OnlineServiceManager;
    engine::Ref<::SurvivalEventManager> SurvivalEventManager;
    engine::Ref<::Analytics> Analytics;
    engine::Ref<::Tracking> Tracking;
    engine::Ref<::BrenzoLog> BrenzoLog;
    engine::Ref<::GachaManager> GachaManager;
    engine::Ref<::AudioMiddlewareManager> AudioMiddlewareManager;
    engine::Ref<::SocialManager> SocialManager;
    engine::Ref<::MasterColourList> MasterColourList;
    engine::Ref<GameBalancingManager> BalancingManager;
    engine::Ref<::AudioManager> AudioManager;
    engine::Ref<::RewardsManager> RewardsManager;
    engine::Ref<::NUFManager> NUFManager;
    engine::Ref<::LoadingScreenTipManager> LoadingScreenTipManager;
    engine::Ref<::NotificationsManager> NotificationsManager;
    engine::Ref<::LocalisedAssetManager> LocalisedAssetManager;
    engine::Ref<::RemoteKeyValueConfig> RemoteKeyValueConfig;
    engine::Ref<::RemoteDailyCarnageOverride> RemoteDailyCarnageOverride;
    engine::Ref<::RemoteDailyResultsBonusOverride> RemoteDailyResultsBonusOverride;
    engine::Ref<::RemoteSpotlightOverride> RemoteSpotlightOverride;
    engine::Ref<::RemoteConsentPopupOverride> RemoteConsentPopupOverride;
    engine::Ref<::RemoteStaticBackgroundController> RemoteStaticBackgroundController;
    engine::Ref<::WeaponSkinsManager> WeaponSkinsManager;
    engine::Ref<::GamepadManager> GamepadManager;
    engine::Ref<::LanguageGlobalFontSwitcher> LanguageGlobalFontSwitcher;
    engine::Ref<::CharacterDataManager> CharacterDataManager;
    engine::Ref<::InMenuAudio> InMenuAudio;
    engine::Ref<::SpritesDefinitionManager> SpritesDefinitionManager;
    engine::Ref<::StaticBackgroundRenderManager> StaticBackgroundRenderManager;
    std::unique_ptr<::LoadingBarContext> LoadingBarContext; // from its creation on
    ::InGameEventHub InGameEventHub;

    // While a level is loaded
    engine::Ref<::PlayerInputManager> PlayerInputManager;
    engine::Ref<::ZombieManager> ZombieManager;
    engine::Ref<::ZombieDamage> ZombieDamage;
    engine::Ref<::WorldManager> WorldManager;
    engine::Ref<::GameModeManager> GameModeManager;
    engine::Ref<::WeaponCrateManager> WeaponCrateManager;
    engine::Ref<::PlayerLastChance> PlayerLastChance;
    engine::Ref<UIHUD> HUD;
    engine::Ref<::CutsceneManager> CutsceneManager;
    engine::Ref<::RunIntensityManager> RunIntensityManager;
    engine::Ref<::InGameAudio> InGameAudio;
    engine::Ref<::GameEndCutsceneManager> GameEndCutsceneManager;
    engine::Ref<::PlayerMovement> PlayerMovement;
    engine::Ref<::PlayerAnimation> PlayerAnimation;
    engine::Ref<::PlayerAttack> PlayerAttack;
    engine::Ref<::PlayerDeath> PlayerDeath;
    engine::Ref<::GrenadeAttack> GrenadeAttack;
    engine::Ref<::PlayerCamera> PlayerCamera;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    friend class GameBoot;
    enum class InitState : int32_t
    {
        None,
        Initialising,
        Initialised,
    };

    engine::Routine InitSystems();
    void WarmMenuShaders();

    InitState m_initState = InitState::None;
    bool m_menuShadersWarm = false;
    AssetBundlePreloadScope m_globalAssetBundlePreloadScope{"Global Bundle Scope"};
    AssetBundlePreloadScope m_menuAssetBundlePreloadScope{"Menu Bundle Scope"};
    AssetBundlePreloadScope m_levelAssetBundlePreloadScope{"Level Bundle Scope"};

    static engine::Ref<GameContext> s_instance;
};
