#pragma once

#include "engine/objects/Component.h"
#include "online/orbalt/User.h"
#include "profile/money/CurrencyHandler.h"
#include "telemetry/RunTrackingStats.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class CompanionDefinition;
class EventDefinition;
class LevelDefinition;
class LevelDefinitionHeader;
class WeaponDefinition;
class WeaponLevelDefinition;
class WeaponSkinData;
namespace Brenzo::Orbalt::Services
{
struct RankedRewardResult;
}

/// Listens to what happens in the game, counts some of it over the life of the save (see TrackingStorage), and tells
/// Analytics. Nothing has to call it; who reports something new gives it an event to listen to.
class Tracking : public engine::Component
{
    ENGINE_TYPE_PLAIN(Tracking, engine::Component)

public:
    struct SessionParameters
    {
        float PlayTime = 0.0f; // seconds since the game started, but for those in the background
    };
    /// A question or an offer to the player, and whether it had success.
    struct CallToAction
    {
        std::string impressionName;
        std::string_view ctaCategory;
        std::string_view ctaSubCategory;
        int32_t impressionVersion = CTAVersion;
        std::string_view flowPlacement = "Menus";
        std::string_view impressionTypeOveride = {}; // is sent instead of "Impression" or "Conversion", and not counted
    };
    static constexpr int32_t CTAVersion = 1;

    /// Once all it listens to is there.
    void Initialise();

    const SessionParameters& SessionParams() const { return m_sessionParameters; }
    const ::RunTrackingStats& RunTrackingStats() const { return m_runTrackingStats; }

    /// The day on which the player began: "2024-05-31 00:00:00". It is today for who has none yet.
    static std::string GetCohortDate();

    /// An impression, or else a conversion.
    void CTAEvent(const CallToAction& action, bool isImpression);
    static void OnProgress(std::string_view type, std::string_view subType, int32_t progressAchieved);
    /// Who plays from now on; none changes nothing.
    void OnUserLogin(const Brenzo::Orbalt::UserPtr& user);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    // Loads and runs, in TrackingRuns.cpp
    void ListenToRuns();
    void OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view scene);
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view scene);
    void OnLevelInitialized(const LevelDefinition& level, const LevelDefinitionHeader& header);
    void OnRunStart();
    void OnRunOver(bool playerWon);
    void SendLoad(std::string_view type, const std::string& detail) const;

    // The player's things, in TrackingProgress.cpp
    void ListenToProgress();
    void OnCurrencyIncremented(CurrencyType type, int increment, IncrementContext context,
                               const std::vector<std::string>& contextParameters);
    void OnWeaponUpgraded(const WeaponDefinition& weapon, const WeaponLevelDefinition* definition, int level);
    void OnCompanionUpgraded(const CompanionDefinition& companion, int level);
    void OnSkinEquipped(const WeaponDefinition& weapon, const WeaponSkinData* skin);
    void OnStageChallengesUpdated(int stage, int challenges);
    void OnCompanionUnlocked(int companionIndex);
    void OnEventResultHandled(const EventDefinition& event, const Brenzo::Orbalt::Services::RankedRewardResult& result);

    void ListenToMenus();
    /// Counts what the event tells of.
    template <typename Event>
    void Count(Event& event, const CallToAction& action, bool isImpression);
    engine::Routine SetOrbaltUserID();
    static engine::Routine CacheAccount();

    SessionParameters m_sessionParameters;
    ::RunTrackingStats m_runTrackingStats;
    bool m_currentlyInRun = false;
    double m_lastPhaseChangeStartTime = 0.0; // real time when the latest level began to load; 0 for the start
    // Since Initialise
    std::vector<int> m_weaponsBuiltThisSession;
    std::vector<int> m_companionsBuiltThisSession;
    std::map<std::string, int32_t, std::less<>> m_impressionsThisSession; // by name
};
