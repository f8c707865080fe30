#include "liveops/daily/DailyModeDefinition.h"

#include "content/dailymode/DailyDifficultyMultiplierDefinition.h"
#include "content/economy/JsonReads.h"
#include "core/json/JSON.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

using engine::TypeBuilder;

namespace
{

constexpr std::string_view DatePattern = "dd-MM-yyyy";

} // namespace

void DailyModeDefinition::UpsellPurchase::Describe(TypeBuilder<UpsellPurchase>& type)
{
    type.Field("PurchaseID", &UpsellPurchase::PurchaseID)
        .Field("PurchaseDetails", &UpsellPurchase::PurchaseDetails)
        .Field("RewardOverride", &UpsellPurchase::RewardOverride);
}

void DailyModeDefinition::Describe(TypeBuilder<DailyModeDefinition>& type)
{
    type.Field("m_enabled", &DailyModeDefinition::m_enabled)
        .Field("m_Index", &DailyModeDefinition::m_Index)
        .Field("m_stageName", &DailyModeDefinition::m_stageName)
        .Field("m_stageHeaderName", &DailyModeDefinition::m_stageHeaderName)
        .Field("m_specialAmmo", &DailyModeDefinition::m_specialAmmo)
        .Field("m_zombieSpawnDefinition", &DailyModeDefinition::m_zombieSpawnDefinition)
        .Field("m_weaponSpawnDefinition", &DailyModeDefinition::m_weaponSpawnDefinition)
        .Field("m_difficultyMultiplier", &DailyModeDefinition::m_difficultyMultiplier)
        .Field("m_lightingDef", &DailyModeDefinition::m_lightingDef)
        .Field("m_goalData", &DailyModeDefinition::m_goalData)
        .Field("m_completionPrizes", &DailyModeDefinition::m_completionPrizes)
        .Field("m_upsellTitle", &DailyModeDefinition::m_upsellTitle)
        .Field("m_upsellTriggerIDOverride", &DailyModeDefinition::m_upsellTriggerIDOverride)
        .Field("m_upsellPurchasables", &DailyModeDefinition::m_upsellPurchasables)
        .Field("m_backgroundSpriteName", &DailyModeDefinition::m_backgroundSpriteName)
        .Field("m_backgroundPrefabOverride", &DailyModeDefinition::m_backgroundPrefabOverride)
        .Field("m_backgroundTint", &DailyModeDefinition::m_backgroundTint)
        .Field("m_primaryWeaponAmmoOverride", &DailyModeDefinition::m_primaryWeaponAmmoOverride)
        .Field("m_primaryWeaponLevelOverride", &DailyModeDefinition::m_primaryWeaponLevelOverride)
        .Field("m_companionLevelOverride", &DailyModeDefinition::m_companionLevelOverride)
        .Field("m_companionSquadIndex", &DailyModeDefinition::m_companionSquadIndex)
        .Field("m_proxyZombiesResourceOverride", &DailyModeDefinition::m_proxyZombiesResourceOverride)
        .Field("m_upsellCostTier", &DailyModeDefinition::m_upsellCostTier)
        .Field("m_rewardType", &DailyModeDefinition::m_rewardType)
        .Field("m_eventLogoLabel", &DailyModeDefinition::m_eventLogoLabel)
        .Field("m_characterOverride", &DailyModeDefinition::m_characterOverride)
        .Field("m_prefabUIName", &DailyModeDefinition::m_prefabUIName)
        .Field("m_isZQ1Mode", &DailyModeDefinition::m_isZQ1Mode)
        .Field("m_useGravestones", &DailyModeDefinition::m_useGravestones);
}

std::string DailyModeDefinition::DayProfileValue::Serialize() const
{
    return Brenzo::Core::Json::Serialize(Brenzo::Core::JsonMap{{"Date", Date.ToString(DatePattern)}, {"Index", Index}});
}

std::optional<DailyModeDefinition::DayProfileValue> DailyModeDefinition::DayProfileValue::Deserialize(
    const std::string& text)
{
    const Brenzo::Core::JsonValue json = ReadJson(text);
    const auto* values = json.As<Brenzo::Core::JsonMap>();
    const auto* date = values ? values->Find("Date") : nullptr;
    const auto* index = values ? values->Find("Index") : nullptr;
    if (!date || !date->As<std::string>() || !index || !index->As<int64_t>())
        return {};
    DayProfileValue value{{}, static_cast<int>(*index->As<int64_t>())};
    if (!base::DateTime::TryParseExact(*date->As<std::string>(), DatePattern, value.Date))
        return {};
    return value;
}

bool DailyModeDefinition::CountsDistance() const
{
    return !m_goalData.empty() && m_goalData.front().m_action == ChallengeDefinition::ChallengeAction::DISTANCE;
}

std::shared_ptr<const Prize> DailyModeDefinition::GetPrize(int index) const
{
    const auto goal = static_cast<size_t>(index);
    const std::shared_ptr<Prize> prize = goal < m_completionPrizes.size() ? m_completionPrizes[goal] : nullptr;
    if (!prize || prize->m_type != PrizeType::WeaponPart || prize->m_prizeData >= 0)
        return prize;
    const auto parts = std::make_shared<Prize>(*prize);
    parts->m_prizeData = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::DailyModePrizeWeaponPartIndex);
    return parts;
}

void DailyModeUpsellData::Describe(TypeBuilder<DailyModeUpsellData>& type)
{
    type.Field("m_rounding", &DailyModeUpsellData::m_rounding)
        .Field("m_numFreePerks", &DailyModeUpsellData::m_numFreePerks)
        .Field("m_costPerSoftCurrency", &DailyModeUpsellData::m_costPerSoftCurrency);
}

void DailyModeWeeklyMilestone::Describe(TypeBuilder<DailyModeWeeklyMilestone>& type)
{
    type.Field("m_goalsNeeded", &DailyModeWeeklyMilestone::m_goalsNeeded)
        .Field("m_prize", &DailyModeWeeklyMilestone::m_prize);
}
