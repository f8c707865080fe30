#include "screens/daily/DailyEndedPopup.h"

#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/GameBalancingManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/economy/JsonReads.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log2.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/daily/DailyModeManager.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/daily/DailyCarnagePercentileUI.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/daily/DailyTexts.h"
#include "screens/daily/FinalPlacementLeaderboardScoreUI.h"
#include "text/SmartText.h"
#include "ui/layout/WeaponLocatorListData.h"
#include "ui/widgets/states/UIStateRules.h"
#include "weapons/WeaponQueries.h"

using engine::SceneObject;

namespace
{

constexpr float SecondsPerDay = 3.0f; // when all are shown in turn
constexpr size_t FewestForDebug = 3;

template <typename... Arguments>
void Log(LogLevel level, std::string_view message, const Arguments&... arguments)
{
    Log2::Log(level, DailyModeManager::DodozererevUzuviruLogCategory, message, arguments...);
}

/// Of the run that the score was handed in for; none where nobody wrote it down.
std::optional<std::string> StageIn(const std::optional<std::string>& metaData)
{
    const Brenzo::Core::JsonValue json = metaData ? ReadJson(*metaData) : Brenzo::Core::JsonValue();
    const auto* values = json.As<Brenzo::Core::JsonMap>();
    const auto* stage = values ? values->Find("CARN") : nullptr;
    const auto* name = stage ? stage->As<std::string>() : nullptr;
    return name ? std::optional(*name) : std::nullopt;
}

std::string_view TagOfRank(int64_t rank)
{
    switch (rank)
    {
    case 1:
        return "Gold";
    case 2:
        return "Silver";
    case 3:
        return "Bronze";
    default:
        return "Normal";
    }
}

} // namespace

void DailyEndedPopup::Describe(engine::TypeBuilder<DailyEndedPopup>& type)
{
    type.Field("m_carnageName", &DailyEndedPopup::m_carnageName)
        .Field("m_locators", &DailyEndedPopup::m_locators)
        .Field("m_3dParent", &DailyEndedPopup::m_3dParent)
        .Field("m_cratePrefab", &DailyEndedPopup::m_cratePrefab)
        .Field("m_finalScores", &DailyEndedPopup::m_finalScores)
        .Field("m_percentileUIItem", &DailyEndedPopup::m_percentileUIItem)
        .Field("m_scoreStateRules", &DailyEndedPopup::m_scoreStateRules)
        .Field("m_targetTypeStateRules", &DailyEndedPopup::m_targetTypeStateRules);
}

void DailyEndedPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    if (FakeDebugFlag)
    {
        if (CreateFakePlacement())
            return;
        Log(LogLevel::Error, "[DodozererevUzuviru] ERROR: Could not create debug DailyEndedPopup. Closing.");
        FakeDebugFlag = false;
        return ClosePopup();
    }
    const DailyModeManager& competition = *DailyModeManager::Instance();
    const auto* result = competition.PastRewardResult();
    if (!result)
    {
        Log(LogLevel::Error, "[DodozererevUzuviru] ERROR: There was no past event to populate DailyEndPopup UI with");
        return ClosePopup();
    }
    LeaderboardScore own;
    own.Score = result->Score;
    own.Rank = result->Rank;
    if (const auto* today = competition.PlayerScore())
        own.Alias = today->Alias;
    Scores scores{own};
    if (const auto* best = competition.PastTop3Scores())
        scores.insert(scores.end(), best->begin(), best->end());
    if (const auto stage = StageIn(result->ScoreMetaData))
        m_stageName = *stage;
    ShowPlacements(scores);
    ShowDay();
    ApplyRules(own.Rank);
    ShowShare(own.Rank, scores.size() - 1);
}

/// Of so many players; of more than a hundred only the best are known.
void DailyEndedPopup::ShowShare(int64_t rank, size_t players) const
{
    if (!m_percentileUIItem || players == 0 || players > DailyModeManager::MaxLeaderboardSize || rank < 1)
        return;
    m_percentileUIItem->Init(rank == 1 ? DailyCarnagePercentileUI::RankOneDecimalValue
                                       : base::Decimal(rank) / base::Decimal(static_cast<int64_t>(players)));
}

void DailyEndedPopup::OnPopupExit()
{
    UIPopup::OnPopupExit();
    engine::Destroy(m_3dObject.get());
    HasBeenSet = false;
    DailyModeManager::Instance()->ClearLastStoredLTEID();
}

void DailyEndedPopup::ShowPlacements(const Scores& scores) const
{
    const DailyModeDefinition* day = DayOfStage();
    const Utils::Metric metric = day && day->CountsDistance() ? Utils::Metric::Distance : Utils::Metric::Kills;
    if (scores.size() < m_finalScores.size())
        Log(LogLevel::Info, "WARNING: List count mismatch between LeaderboardScores and UI elements");
    for (size_t i = 0; i < m_finalScores.size(); ++i)
        if (i < scores.size())
            m_finalScores[i]->Init(&scores[i], metric);
        else
            m_finalScores[i]->GetObject()->SetActive(false);
}

const DailyModeDefinition* DailyEndedPopup::DayOfStage() const
{
    const DailyModeDefinitions& days = *GameContext::Instance()->BalancingManager->DailyModeDefinitions();
    for (const auto* rotation : {&days.ActiveDailyMissions(), &days.NewUserActiveDailyMissions()})
        for (const DailyModeDefinition* day : *rotation)
            if (!m_stageName.empty() && day->m_stageHeaderName == m_stageName)
                return day;
    return nullptr;
}

/// The model and the name of what the day lent.
void DailyEndedPopup::ShowDay()
{
    engine::Destroy(m_3dObject.get());
    m_3dObject = nullptr;
    const DailyModeDefinition* day = DayOfStage();
    const auto* header = day ? Utils::GetLevelHeader(m_stageName) : nullptr;
    if (!header)
        return;
    if (day->m_isZQ1Mode)
    {
        m_carnageName->SetText(DailyTexts::InCapitals("DAILY_ENDGAME_TITLE"));
        ShowModel(m_cratePrefab.get(), "WeaponCrate");
    }
    else if (day->m_rewardType == DailyModeDefinition::RewardType::Dog)
    {
        const auto companions = header->m_levelSquadData.CompanionDefinitions();
        const auto place = static_cast<size_t>(day->m_companionSquadIndex);
        if (place >= companions.size())
            return;
        const CompanionDefinition& companion = *companions[place];
        m_carnageName->SetText(DailyTexts::InCapitals(Utils::GetCompanionBreedName(companion.m_companionIndex, false)));
        ShowModel(AssetBundleManager::Instance()->LoadAsset<SceneObject>(companion.UIPrefabPath()), companion.Name());
    }
    else if (const WeaponDefinition* weapon = Utils::GetWeaponDefinitionFromName(header->m_weaponSlots.front()))
    {
        m_carnageName->SetText(DailyTexts::InCapitals(ArmoryParts::TitleKey(*weapon)));
        ShowModel(ArmoryParts::ModelOf(*weapon), weapon->Name());
    }
}

void DailyEndedPopup::ShowModel(const SceneObject* model, const std::string& locator)
{
    if (!model)
        return;
    m_3dObject = engine::Instantiate(*model, m_3dParent.get());
    m_3dObject->SetLayerOfAll(m_3dParent->Layer());
    m_3dObject->Transform().SetLocal({}, {}, engine::Vector3::One());
    if (const WeaponLocatorData* place = m_locators ? m_locators->GetEventUILocator(locator) : nullptr)
        place->ApplyTo(m_3dParent->Transform());
}

void DailyEndedPopup::ApplyRules(int64_t rank) const
{
    const DailyModeDefinition* day = DayOfStage();
    m_scoreStateRules->ApplyRulesWithTag(TagOfRank(rank));
    m_targetTypeStateRules->ApplyRulesWithTag(day && day->m_isZQ1Mode ? "ZQ1" : "Normal");
}

// For the developer menu

bool DailyEndedPopup::CreateFakePlacement()
{
    const auto refuse = [](std::string_view why) {
        Log(LogLevel::Error, "[DodozererevUzuviru] ERROR: Could not construct debug DailyEndedPopup - {0}", why);
        return false;
    };
    const DailyModeManager& competition = *DailyModeManager::Instance();
    const Scores* board = competition.CurrentDailyLeaderboard();
    if (!board)
        return refuse("no current leaderboard");
    const LeaderboardScore* own = competition.PlayerScore();
    if (!own)
        return refuse("no player score on leaderboard");
    if (board->size() < FewestForDebug)
        return refuse("fewer than three scores");

    Scores scores{*own};
    scores.insert(scores.end(), board->begin(), board->end());
    if (std::exchange(CycleDebugFlag, false))
    {
        ShowPlacements(scores);
        StartRoutine(CycleThroughDays());
        return true;
    }
    if (const DailyModeDefinition* today = DailyModeScreen::CurrentDayDefintion(false))
        m_stageName = today->m_stageHeaderName;
    ShowPlacements(scores);
    ShowDay();
    ApplyRules(own->Rank);
    FakeDebugFlag = false;
    return true;
}

engine::Routine DailyEndedPopup::CycleThroughDays()
{
    const DailyModeDefinitions& days = *GameContext::Instance()->BalancingManager->DailyModeDefinitions();
    DailyModeDefinitions::Days all = days.ActiveDailyMissions();
    all.insert(all.end(), days.NewUserActiveDailyMissions().begin(), days.NewUserActiveDailyMissions().end());
    for (size_t i = 0; !all.empty(); i = (i + 1) % all.size())
    {
        m_stageName = all[i]->m_stageHeaderName;
        ShowDay();
        ApplyRules(static_cast<int64_t>(i) + 1);
        co_await engine::Seconds(SecondsPerDay);
    }
}
