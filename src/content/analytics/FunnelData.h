#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"

#include <cstdint>
#include <string>
#include <vector>

enum class FunnelType : int32_t
{
    NUF,
    Monetization,
    Social,
    RateGame,
    IVIPostRun,
    FirstTimeOffer,
    WorldProgress,
    ModeUnlocked,
    PlayerProgress,
    EnableNotifications,
    DailyOfferUnownedWeapon,
    DailyModeDays,
    NonSpenderOffer,
    DailyOfferUpgradeWeapon,
    IVIEnergy,
    IVIGachaBox,
    ModePlayed,
    DailyProgress,
    EventProgress,
    DailyModePlayed,
    EventModePlayed,
    SideStoryModePlayed,
    StartRun,
};
ENUM_NAMES(FunnelType, NUF, Monetization, Social, RateGame, IVIPostRun, FirstTimeOffer, WorldProgress, ModeUnlocked,
           PlayerProgress, EnableNotifications, DailyOfferUnownedWeapon, DailyModeDays, NonSpenderOffer,
           DailyOfferUpgradeWeapon, IVIEnergy, IVIGachaBox, ModePlayed, DailyProgress, EventProgress, DailyModePlayed,
           EventModePlayed, SideStoryModePlayed, StartRun)

/// A way through the game that is measured step by step.
class FunnelDefintion
{
    ENGINE_RECORD(FunnelDefintion)

public:
    /// The step that this player has reached; −1 before the first. Stored with the player's progress.
    int CurrentFunnelIndex() const;
    void SetCurrentFunnelIndex(int index) const;

    FunnelType m_type = FunnelType::NUF;
    std::string m_id;
    int m_version = 1;
    bool m_enabled = false;
};

class FunnelData : public engine::DataAsset
{
    ENGINE_TYPE(FunnelData, engine::DataAsset)

public:
    static constexpr const char* FUNNELS_INITIALISED = "str:fnl";

    /// None unless one of this type is switched on.
    const FunnelDefintion* GetFunnelDefinition(FunnelType type) const;

    std::vector<FunnelDefintion> m_funnelDefinitions;
};
