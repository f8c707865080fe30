// Nothing was built for the shelf: what joins, carries, attacks or waits for the player is met on some road, and all
// else that content can name is named somewhere.

#include "app/GameTypes.h"
#include "companions/SquadAbilityData.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "content/conditions/Condition.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/assets/ZipBundle.h"
#include "game/triggers/EventTrigger.h"
#include "game/triggers/IsBehindPlayerTrigger.h"
#include "game/triggers/PlayerLookAtTrigger.h"
#include "game/triggers/PropCollisionTrigger.h"
#include "game/triggers/SetTriggerOnMessage.h"
#include "game/triggers/TriggerAfterTime.h"
#include "game/triggers/TriggerBehaviour.h"
#include "game/triggers/TriggerPlayerAnimation.h"
#include "player/vehicles/Vehicle.h"
#include "player/vehicles/VehicleCrashSequence.h"
#include "player/vehicles/VehicleEnterChecker.h"
#include "player/vehicles/VehicleMovement.h"
#include "player/vehicles/VehicleStopChecker.h"
#include "player/vehicles/VehicleZombieCollider.h"
#include "support/Folders.h"
#include "zombies/boss/BossAbility.h"

#include <algorithm>
#include <cctype>
#include <cstring>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <map>
#include <queue>
#include <regex>
#include <set>

using engine::BundleFile;
using engine::DataNode;

namespace
{

const engine::Type* const KindsOnRoads[] = {
    &CompanionBehaviour::StaticType(),
    &CompanionDefinition::StaticType(),
    &SquadAbilityData::StaticType(),
    &BossAbility::StaticType(),
    &Vehicle::StaticType(),
    &VehicleBlocker::StaticType(),
    &VehicleCrashSequence::StaticType(),
    &VehicleEnterCheckerBase::StaticType(),
    &VehicleMovementBase::StaticType(),
    &VehicleStopChecker::StaticType(),
    &VehicleZombieCollider::StaticType(),
    &EventTrigger::StaticType(),
    &IsBehindPlayerTrigger::StaticType(),
    &PlayerLookAtTrigger::StaticType(),
    &PropCollisionTrigger::StaticType(),
    &SetTriggerOnMessage::StaticType(),
    &TriggerAfterTime::StaticType(),
    &TriggerBehaviour::StaticType(),
    &TriggerPlayerAnimation::StaticType(),
};

/// What is on no road, and why that is so.
const std::map<std::string, std::string> OnNoRoad = {
    {"EventTrigger", "a base class"},
    {"PlayerLookAtTrigger", "for a ride through a narrow place, and all rides have a free view"},
    {"SetTriggerOnMessage", "for what particles fly to, and in runs they only fall"},
};

std::string ReadWholeText(const std::filesystem::path& path)
{
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// Follows packed content from what players choose to all that it brings along.
class Reach
{
public:
    Reach()
    {
        const std::filesystem::path content = BuildRoot() / "content";
        for (const auto& folder : std::filesystem::directory_iterator(SourceRoot() / "assets"))
        {
            const std::string name = folder.path().filename();
            m_bundles[name] =
                engine::ZipBundle::Open(name == "resources" ? content / name : content / "AssetBundles" / name);
        }
    }

    void TakeAll()
    {
        for (const auto& [name, bundle] : m_bundles)
            TakeAll(name);
    }
    void TakeAll(const std::string& bundle)
    {
        for (size_t entry = 0; entry < m_bundles.at(bundle)->Entries().size(); ++entry)
            Take(bundle, entry);
    }
    void Take(const std::string& bundle, const std::string& path)
    {
        for (const size_t entry : m_bundles.at(bundle)->Find(path))
            Take(bundle, entry);
    }
    /// And of headers. Any word may be a name.
    void TakeLevelsIn(const std::string& text)
    {
        static const std::regex word("[A-Za-z0-9]+");
        for (auto name = std::sregex_iterator(text.begin(), text.end(), word); name != std::sregex_iterator(); ++name)
        {
            Take("level_definitions", "LevelDefinitions/" + name->str());
            Take("definitions", "LevelDefinitions/Headers/" + name->str());
        }
    }
    std::set<std::string> TypesOnTheWay()
    {
        for (; !m_open.empty(); m_open.pop())
        {
            const auto [bundle, entry] = m_open.front();
            const BundleFile& file = *m_bundles.at(bundle);
            if (const engine::Type* type = file.Entries()[entry].type)
                m_types.insert(type->Name());
            if (const auto bytes = file.ReadBytes(entry); bytes.size() > 4 && std::memcmp(bytes.data(), "CMD1", 4) == 0)
                Read(bundle, file.ReadData(entry));
        }
        return m_types;
    }

private:
    void Read(const std::string& bundle, const DataNode& data)
    {
        if (data.IsText())
            Follow(bundle, data.Text());
        for (const DataNode& item : data.Items())
            Read(bundle, item);
        for (const DataNode::Entry& entry : data.Entries())
        {
            if (entry.key == "type")
                m_types.insert(entry.value.Text());
            if (entry.key == "m_prefabName") // a companion's
                Take("level_companions", "Companions/Prefabs/" + entry.value.Text());
            Read(bundle, entry.value);
        }
    }
    void Follow(const std::string& from, const std::string& reference)
    {
        const std::string path = reference.substr(0, reference.find('#'));
        const size_t colon = path.find(':');
        if (path.empty())
            return;
        if (colon != std::string::npos && m_bundles.contains(path.substr(0, colon)))
            return Take(path.substr(0, colon), path.substr(colon + 1));
        Take(from, path);
        Take("resources", path);
    }
    void Take(const std::string& bundle, size_t entry)
    {
        if (m_seen.insert({bundle, entry}).second)
            m_open.push({bundle, entry});
    }

    std::map<std::string, std::shared_ptr<const BundleFile>> m_bundles;
    std::set<std::pair<std::string, size_t>> m_seen;
    std::queue<std::pair<std::string, size_t>> m_open;
    std::set<std::string> m_types;
};

TEST(WhateverWaitsOnTheRoad, IsMetOnOneThatPlayersCanTake)
{
    RegisterGameTypes();
    Reach reach;
    reach.TakeAll("resources"); // always there
    reach.Take("definitions", "GameBalancingData");
    reach.TakeLevelsIn(ReadWholeText(SourceRoot() / "assets/definitions/DailyModeDefinitions.asset.json"));
    for (const char* folder : {"assets/definitions/Chapters", "assets/definitions/SideStories", "live/events"})
        for (const auto& file : std::filesystem::directory_iterator(SourceRoot() / folder))
            reach.TakeLevelsIn(ReadWholeText(file.path()));
    const std::set<std::string> met = reach.TypesOnTheWay();

    std::set<std::string> idle;
    for (const engine::Type* kind : engine::TypeRegistry::All())
        for (const engine::Type* base : KindsOnRoads)
            if (kind->IsOrDerivesFrom(*base) && !kind->IsAbstract() && !met.contains(kind->Name()))
                idle.insert(kind->Name());
    for (const auto& [kind, reason] : OnNoRoad)
        EXPECT_TRUE(idle.erase(kind)) << kind << " is in use, or gone, but listed as: " << reason;
    for (const std::string& kind : idle)
        ADD_FAILURE() << kind << " is met nowhere: put it on a road, or list it with the reason";
}

const engine::Type* const KindsOfContent[] = {&engine::Component::StaticType(), &Condition::StaticType(),
                                              &engine::StateBehaviour::StaticType()};

/// What no content names, and why that is so.
const std::map<std::string, std::set<std::string>> Unnamed = {
    {"a phone's, whose part our desktop plays by itself",
     {"AndroidHubSrinker", "AppAndroidCondition", "AppIosCondition", "AspectRatioOverride", "BroadcastOverlay",
      "DisableOniPhoneX", "OBBDownloader", "PermissionsManager", "PushNotificationsComponent", "SafeAreaAnchorAdapter",
      "SafeAreaCameraAdapter", "SharingManager"}},
    {"asked for by law where the game is not offered", {"GRACRatingUI"}},
    {"of a shop, and nothing is sold",
     {"CompanionPartsCostComponent", "FreeGoldGiftPopup", "GetMoreFromGachaUI", "NUFStepBuyDogFoodFromFOMO",
      "NUFStepFirstTimeOffer", "NUFStepStoreFreeLockBox", "OfferTimerButton", "ScrollingStoreSection",
      "ScrollingStoreSubsection", "WeaponPartsCostComponent", "WeeklyTimer"}},
    {"for those who lay out scenes, levels and weapons",
     {"AppEditorCondition", "CorvaneDeprecated", "CorvanesManager", "DebugTrapezoidDisplay", "InvisibleCollision",
      "LocatorDataExtractor", "RectTransformDataExtractor", "SceneCameraMirror", "WeaponModelReplacer"}},
    {"made by the code of its own file", {"AmmoRecoveryComponent", "MovingAudioSource"}},
    {"the engine does it by itself, or when its own components are told to",
     {"AnimatorOptimizer", "CanvasUICameraAssigner", "KeepAnimatorControllerStateOnDisable", "LODFadeIn",
      "LateUpdateParticles", "WindowSizer"}},
    {"saves work where there is little: what lies out of sight is not drawn, and covered screens are switched off",
     {"AnimDisableOnEnterBehaviour", "DisableContentOutsideView", "HubToggleBehaviour", "PerfCameraControl",
      "UIAnimatorDisabler", "UIPerformanceDisabler"}},
    {"ways between an animator's states do it",
     {"AnimPriority", "AnimSetTrigger", "ResetTriggersOnEnterAnimatorBehaviour"}},
    {"clips do it, or call what they need",
     {"EventStageResultsScreenAnimEvents", "OpacityValueDriver", "PlayAnimAtTime", "RefreshShellDisplay",
      "ResetTrailNode", "SendScreenShake", "StateRulesAnimTrigger", "ToggleNodeStateAnimationHelper",
      "UIImageFillHandler", "UIStateTriggerBehaviour"}},
    {"another one does the same, and more",
     {"BasicPostEffect",
      "BeamEffectsTemp",
      "BlueprintIconUI",
      "BloodBehaviour",
      "CameraFOVAdjuster",
      "ChapterChallengeItemUI",
      "ClosePopupBehaviour",
      "CompanionAudioTriggerer",
      "CompanionLockDetailsComponent",
      "CompanionPartAmountComponent",
      "CompanionStatComposite",
      "CompanionTypeComponent",
      "CompanionZombiePrefComposite",
      "ControllerStateRules",
      "CreditsScreen",
      "DodozererevUzuviruInGameProgress",
      "EquipWeaponClassUI",
      "EventChallengeItemUI",
      "GachaRewardsCarousel",
      "GibletBehaviour",
      "ModelDisplay",
      "PerkIconUI",
      "PostEffectOverlayColourGrade",
      "PostEffects",
      "RandAnimatorStartTime",
      "ReticleManager",
      "SpecialAmmoCountUINode",
      "StatsRewardsDisplay",
      "SubtitleSetter",
      "TerrainSurfaceEffect",
      "UIStateRulesEventDelegate",
      "UIStateRulesLocal",
      "WeaponNameComponent",
      "WeaponPartAmountComponent",
      "WeaponStatComposite",
      "WeaponTypeComposite",
      "WeaponTypeImageComponent"}},
    {"the tutorial runs the same steps in their order",
     {"NUFConditionalBuildShotgun", "NUFConditionalEquipSecondary", "NUFConditionalPlayFirstLevel"}},
    {"leads to a page of the web, and none tells the story", {"StoryRecapNode"}},
    {"nothing here needs it",
     {"DisableCompanionDuringAnimation", "DisableGrass", "LootBagNotAllowed", "MaterialSetter", "MaxSizeLayoutElement",
      "PlayerCollisionEventPropagator", "PlayerLastChanceCameraCorrect", "RemoveUndergroundTerrain", "SpriteUVToShader",
      "StruggleAnimator", "UIModels", "UIStateRulesNodeHelper"}},
    {"a question that authors may ask, and none has yet",
     {"CompanionUnlockedCondtion",
      "ConfigValueCompareIntCondition",
      "ConfigValueEnabledCondition",
      "ConfigValueEqualsCondition",
      "LevelContainsWaterCondition",
      "LevelIsDefinitionCondition",
      "LevelIsFlashLightCondition",
      "LocalCurrentLanguageCondition",
      "LocalCurrentLanguageStringCondition",
      "NufStepActiveCondition",
      "NufStepCompleteCondition",
      "NufStepCondition",
      "QualitySettingCondition",
      "QualitySettingMaxCondition",
      "QualitySettingMinCondition",
      "RunCompleteCondition",
      "UiCurrentFlowNodeCondition",
      "UiCurrentScreenOrPopupCondition",
      "UiIsPopupActive",
      "UserSessionsPlayedCondition",
      "WeaponHasAmmoTypeCondition",
      "WeaponHasFiringTypeCondition",
      "WeaponIsClassCondition"}},
};

/// All words of the code, each with the files, without their endings, that say it.
std::map<std::string, std::set<std::string>, std::less<>> WordsOfCode()
{
    std::map<std::string, std::set<std::string>, std::less<>> words;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SourceRoot() / "src"))
    {
        const std::filesystem::path& path = entry.path();
        if (!entry.is_regular_file() || path.stem() == "RegisterTypes")
            continue;
        const std::string text = ReadWholeText(path), file = (path.parent_path() / path.stem()).string();
        const auto isOfWord = [](char letter) { return std::isalnum(static_cast<unsigned char>(letter)) != 0; };
        for (auto end = text.begin(); end != text.end();)
        {
            const auto begin = std::find_if(end, text.end(), isOfWord);
            end = std::find_if_not(begin, text.end(), isOfWord);
            if (begin != end)
                words[std::string(begin, end)].insert(file);
        }
    }
    return words;
}

TEST(WhateverContentCanName, IsNamedSomewhere)
{
    RegisterGameTypes();
    Reach reach;
    reach.TakeAll();
    const std::set<std::string> named = reach.TypesOnTheWay();
    const auto code = WordsOfCode();

    std::set<std::string> idle;
    for (const engine::Type* kind : engine::TypeRegistry::All())
    {
        if (kind->IsAbstract() || named.contains(kind->Name()) || OnNoRoad.contains(kind->Name()))
            continue;
        const std::set<std::string>& files = code.at(kind->Name());
        const bool isCalled = files.size() > 1 || files.begin()->find("/devtools/") != std::string::npos;
        for (const engine::Type* base : KindsOfContent)
            if (!isCalled && kind->IsOrDerivesFrom(*base))
                idle.insert(kind->Name());
    }
    for (const auto& [reason, kinds] : Unnamed)
        for (const std::string& kind : kinds)
            EXPECT_TRUE(idle.erase(kind)) << kind << " is in use, or gone, but listed as: " << reason;
    for (const std::string& kind : idle)
        ADD_FAILURE() << kind << " is named nowhere: use it, or list it with the reason";
}

} // namespace
