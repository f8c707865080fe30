// Nothing was built for the shelf: what joins, carries, attacks or waits for the player is met on some road, all else
// that content can name is named somewhere, and somebody opens every popup.

#include "app/GameTypes.h"
#include "companions/SquadAbilityData.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "content/conditions/Condition.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/assets/Folders.h"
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
#include "presentation/places/AtmosSoundManager.h"
#include "presentation/sound/AudioEvents.h"
#include "support/Folders.h"
#include "utils/Constants.h"
#include "zombies/boss/BossAbility.h"

#include <algorithm>
#include <cctype>
#include <cstring>
#include <fstream>
#include <gtest/gtest.h>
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
    {"SetTriggerOnMessage", "for what particles fly to, and in runs they only fall"},
};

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
            Take("definitions", "LevelDefinitions/Headers/" + name->str() + "Header"); // a stage's own
        }
    }
    /// As events and side stories give them, by number: `"Weapons": [12]`.
    void TakeWeaponsIn(const std::string& text)
    {
        static const std::regex list(R"re("(?:Weapons|WeaponPrizes)": \[([^\]]*)\])re"), number("[0-9]+");
        for (auto found = std::sregex_iterator(text.begin(), text.end(), list); found != std::sregex_iterator();
             ++found)
        {
            const std::string numbers = (*found)[1];
            for (auto one = std::sregex_iterator(numbers.begin(), numbers.end(), number); one != std::sregex_iterator();
                 ++one)
                m_weapons.insert(one->str());
        }
    }
    /// All that there are, by name.
    std::map<std::string, DataNode> Weapons() const
    {
        std::map<std::string, DataNode> weapons;
        const BundleFile& file = *m_bundles.at("definitions");
        for (size_t entry = 0; entry < file.Entries().size(); ++entry)
        {
            const BundleFile::Entry& item = file.Entries()[entry];
            if (item.type && item.type->Name() == "WeaponDefinition")
                weapons[std::string(item.Name())] = file.ReadData(entry);
        }
        return weapons;
    }
    /// What it has in hand.
    DataNode TemplateOf(const DataNode& weapon) const
    {
        const BundleFile& file = *m_bundles.at("level_weapons");
        return file.ReadData(file.Find("Weapons/Prefabs/" + weapon["m_prefabName"].Text()).front());
    }
    /// Names and numbers of those that somebody gives to the player, and of those that these bring out.
    std::set<std::string> WeaponsOnTheWay()
    {
        for (size_t known = 0; known != m_weapons.size();)
        {
            if (TypesOnTheWay().contains("Vehicle"))
                m_weapons.insert(Constants::MountedGunName); // unless it says otherwise
            known = m_weapons.size();
            for (const auto& [name, weapon] : Weapons())
                if (m_weapons.contains(name) || m_weapons.contains(NumberOf(weapon)))
                    Take("level_weapons", "Weapons/Prefabs/" + weapon["m_prefabName"].Text());
            TypesOnTheWay();
        }
        return m_weapons;
    }
    static std::string NumberOf(const DataNode& weapon)
    {
        return std::to_string(weapon["m_weaponIndex"].AsInteger().value_or(-1));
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
            {
                const DataNode content = file.ReadData(entry);
                Read(bundle, content);
                if (file.Entries()[entry].ending == "sound")
                    for (const DataNode::Entry& event : content["events"].Entries())
                        m_sounds.insert(event.key);
            }
        }
        return m_types;
    }
    /// The events of all sounds on the way.
    std::set<std::string> SoundsOnTheWay()
    {
        TypesOnTheWay();
        return m_sounds;
    }

    const std::set<std::string>& TextsOnTheWay() const { return m_texts; }

private:
    void Read(const std::string& bundle, const DataNode& data)
    {
        if (data.IsText())
        {
            m_texts.insert(data.Text());
            Follow(bundle, data.Text());
        }
        for (const DataNode& item : data.Items())
            Read(bundle, item);
        for (const DataNode::Entry& entry : data.Entries())
        {
            if (entry.key == "type")
                m_types.insert(entry.value.Text());
            if (entry.key == "eventName" && entry.value.IsText()) // clips under a name of their own
                m_sounds.insert(entry.value.Text());
            if (entry.key == "m_prefabName") // a companion's
                Take("level_companions", "Companions/Prefabs/" + entry.value.Text());
            if (entry.key == "m_weaponResourcePath" || entry.key == "m_weaponToEquip") // on a crate, in a vehicle
                m_weapons.insert(entry.value.Text());
            if (entry.key == "m_weaponIndex" && data["type"].Text() == "EquipTempWeaponComponent")
                m_weapons.insert(NumberOf(data));
            if (entry.key == "m_weaponSlots")
                for (const DataNode& weapon : entry.value.Items())
                    m_weapons.insert(weapon.Text());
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
    std::set<std::string> m_sounds;
    std::set<std::string> m_texts;
    std::set<std::string> m_weapons;
};

/// What players can choose, from the first run to the last event.
void TakeAllRoads(Reach& reach)
{
    reach.TakeAll("resources"); // always there
    reach.Take("definitions", "GameBalancingData");
    reach.TakeLevelsIn(
        engine::ReadWholeFile(SourceRoot() / "assets/definitions/DailyModeDefinitions.asset.json").value());
    for (const char* folder : {"assets/definitions/Chapters", "assets/definitions/SideStories", "live/events"})
        for (const auto& file : std::filesystem::directory_iterator(SourceRoot() / folder))
        {
            const std::string text = engine::ReadWholeFile(file.path()).value();
            reach.TakeLevelsIn(text);
            reach.TakeWeaponsIn(text);
        }
}

TEST(WhateverWaitsOnTheRoad, IsMetOnOneThatPlayersCanTake)
{
    RegisterGameTypes();
    Reach reach;
    TakeAllRoads(reach);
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

    for (int sound = 0; sound < static_cast<int>(AtmosSound::Max); ++sound)
    {
        const std::string kind = base::EnumToText(static_cast<AtmosSound>(sound));
        const std::string event(AtmosSoundManager::GetSoundEvent(static_cast<AtmosSound>(sound)));
        const bool isHeard = reach.TextsOnTheWay().contains(kind) || reach.TextsOnTheWay().contains(event);
        EXPECT_TRUE(isHeard || event == AudioEvents::BirdsFlyingAwayAtmos) << kind << " is heard at no place";
    }
}

TEST(EveryWeapon, IsWonOrLentSomewhere)
{
    RegisterGameTypes();
    Reach reach;
    TakeAllRoads(reach);
    const std::set<std::string> given = reach.WeaponsOnTheWay();
    for (const auto& [name, weapon] : reach.Weapons())
    {
        const bool isHand = weapon["m_class"].Text() == "NONE";
        const std::string& way = weapon["m_weaponLevels"].Items().at(0)["m_unlockData"]["ProgressionType"].Text();
        const bool comesByItself =
            weapon["m_equippable"].AsBool().value_or(true) && way != "SideStory" && way != "Events";
        EXPECT_TRUE(isHand || comesByItself || given.contains(name) || given.contains(Reach::NumberOf(weapon)))
            << name << " is given to nobody: put it on a crate, into a stage, a side story or an event";
    }
}

const engine::Type* const KindsOfContent[] = {&engine::Component::StaticType(), &Condition::StaticType(),
                                              &engine::DataAsset::StaticType(), &engine::StateBehaviour::StaticType()};

/// What no content names, and why that is so.
const std::map<std::string, std::set<std::string>> Unnamed = {
    {"for glass with notches, and the interface takes all glass for whole",
     {"AspectRatioOverride", "DisableOniPhoneX", "SafeAreaAnchorAdapter", "SafeAreaCameraAdapter"}},
    {"asked for by law where the game is not offered", {"GRACRatingUI"}},
    {"of a shop, and nothing is sold",
     {"CompanionPartsCostComponent", "FreeGoldGiftPopup", "GetMoreFromGachaUI", "NUFStepBuyDogFoodFromFOMO",
      "NUFStepFirstTimeOffer", "NUFStepStoreFreeLockBox", "ScrollingStoreSection", "ScrollingStoreSubsection",
      "WeaponPartsCostComponent"}},
    {"for those who lay out scenes, levels and weapons",
     {"CorvaneDeprecated", "CorvanesManager", "LocatorDataExtractor", "RectTransformDataExtractor",
      "SceneCameraMirror"}},
    {"the engine does it by itself, or when its own components are told to",
     {"CanvasUICameraAssigner", "LateUpdateParticles"}},
    {"for pieces that end by themselves; ours go back to their pools", {"BloodBehaviour", "GibletBehaviour"}},
    {"counts boxes of special ammunition, and ours never runs out", {"EquipWeaponClassUI", "SpecialAmmoCountUINode"}},
    {"a challenge of a whole chapter or event, and ours are a stage's",
     {"ChapterChallengeItemUI", "EventChallengeItemUI"}},
    {"tells that all prizes count twice, which only buyers get", {"GachaRewardsCarousel"}},
    {"the credits open over where the player is", {"CreditsScreen"}},
    {"the tutorial runs the same steps in their order",
     {"NUFConditionalBuildShotgun", "NUFConditionalEquipSecondary", "NUFConditionalPlayFirstLevel"}},
    {"leads to a page of the web, and none tells the story", {"StoryRecapNode"}},
    {"the ground is made of models, and has nothing to take away", {"DisableGrass", "RemoveUndergroundTerrain"}},
    {"nothing here needs it", {"PlayerLastChanceCameraCorrect"}},
    {"data for tools, or of an older form, which the game itself never reads",
     {"DailyModeWeeklyMilestoneList", "FunnelData", "GraphicsDeviceTierSettings", "LevelAssetBundlesHeader",
      "PickupSpawnDefinition", "SocialQuestDatabase"}},
    {"for a service of our own that takes no events yet", {"BrenzoAnalyticsProvider"}},
    {"all texts find their pictures in one set", {"InlineImageSetGroup"}},
    {"asks for what nothing counts", {"UserDaysPlayedCondition", "UserSessionsPlayedCondition"}},
    {"a question that authors may ask, and none has yet",
     {"AppAndroidCondition",
      "AppEditorCondition",
      "AppIosCondition",
      "ChapterCompleteLevelingCondition",
      "ChapterCompleteUnlockCondition",
      "ClassKillsLevelingCondition",
      "CompanionKillsLevelingCondition",
      "ConfigValueCompareIntCondition",
      "ConfigValueEnabledCondition",
      "ConfigValueEqualsCondition",
      "GrenadeKillsLevelingCondition",
      "LevelContainsWaterCondition",
      "LevelIsDefinitionCondition",
      "LocalCurrentLanguageCondition",
      "LocalCurrentLanguageStringCondition",
      "NUFOnSceneCondition",
      "NUFStageCompleteCondition",
      "NUFWeaponCountCondition",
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
      "WeaponHasAmmoTypeCondition",
      "WeaponHasFiringTypeCondition",
      "WeaponIsClassCondition",
      "WeaponKillsLevelingCondition"}},
};

/// All words of the code, each with the files, without their endings, that say it. One that adds a component, or hands
/// over its type, counts twice: it may do so for a class of its own.
std::map<std::string, std::set<std::string>, std::less<>> WordsOfCode()
{
    static const std::regex making(R"(AddComponent<(\w+)>|return (\w+)::StaticType\(\)|(\w+)::Instance\(\))");
    std::map<std::string, std::set<std::string>, std::less<>> words;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SourceRoot() / "src"))
    {
        const std::filesystem::path& path = entry.path();
        if (!entry.is_regular_file() || path.stem() == "RegisterTypes")
            continue;
        const std::string text = engine::ReadWholeFile(path).value(),
                          file = (path.parent_path() / path.stem()).string();
        const auto isOfWord = [](char letter) { return std::isalnum(static_cast<unsigned char>(letter)) != 0; };
        for (auto end = text.begin(); end != text.end();)
        {
            const auto begin = std::find_if(end, text.end(), isOfWord);
            end = std::find_if_not(begin, text.end(), isOfWord);
            if (begin != end)
                words[std::string(begin, end)].insert(file);
        }
        for (auto made = std::sregex_iterator(text.begin(), text.end(), making); made != std::sregex_iterator(); ++made)
            for (size_t name = 1; name < made->size(); ++name)
                words[made->str(name)].insert(file + " makes it");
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

// Sounds

/// Menus and runs have other ones. What neither is certain of belongs to both.
enum class Place
{
    Menus,
    Runs,
    Either
};

Place PlaceOf(const std::string& path)
{
    const auto isIn = [&path](std::initializer_list<std::string_view> folders) {
        return std::ranges::any_of(folders, [&](auto folder) { return path.find(folder) != std::string::npos; });
    };
    if (isIn({"/src/player/", "/src/weapons/", "/src/zombies/", "/src/companions/", "/src/presentation/places/",
              "/src/ui/hud/", "/src/screens/run/", "/InGameAudio", "assets/level_"}))
        return Place::Runs;
    if (isIn({"/src/screens/", "/src/ui/", "/InMenuAudio", "/ButtonAudioTrigger", "assets/menu_"}))
        return Place::Menus;
    return Place::Either;
}

/// What is asked for: an event, with gaps ("{0}") any of a kind, or the beginning of a name; and who asks.
std::multimap<std::string, std::string> SoundsAskedFor()
{
    static const std::regex constant(R"re((\w+)(?: =\s*|\{)"((?:SFX|SoundFX|Music)/[^"]*)")re");
    static const std::regex mention(R"re(Audio(?:Events)?::(\w+)|"((?:SFX|SoundFX)/[^"]+)")re");
    const std::sregex_iterator end;
    const std::string catalogue = engine::ReadWholeFile(SourceRoot() / "src/presentation/sound/AudioEvents.h").value();
    std::map<std::string, std::string> events;
    for (std::sregex_iterator each(catalogue.begin(), catalogue.end(), constant); each != end; ++each)
        events[each->str(1)] = each->str(2);

    std::multimap<std::string, std::string> asked;
    for (const char* folder : {"src", "assets"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(SourceRoot() / folder))
        {
            const std::string path = file.path(), ending = file.path().extension();
            if (path.ends_with("/AudioEvents.h") || path.ends_with(".sound.json") ||
                (ending != ".json" && ending != ".cpp" && ending != ".h"))
                continue;
            std::ifstream lines(path);
            for (std::string line; std::getline(lines, line);)
            {
                line.resize(std::min(line.find("//"), line.size()));
                if (line.find("Audio") == std::string::npos && line.find("FX/") == std::string::npos)
                    continue;
                for (std::sregex_iterator each(line.begin(), line.end(), mention); each != end; ++each)
                    if (const auto known = events.find(each->str(1)); known != events.end())
                        asked.emplace(known->second, path);
                    else if (each->length(2) > 0)
                        asked.emplace(each->str(2), path);
            }
        }
    return asked;
}

/// What content may leave out, or what is no event.
const std::set<std::string> SoundsThatMayLack = {
    "SFX/Cutscene/Start01", // played only where there is one
    "SoundFX/Environment",  // the group of all that sounds by itself, which a pause halts
};

TEST(WhateverSoundIsAskedFor, IsLoadedThere)
{
    RegisterGameTypes();
    std::map<Place, std::set<std::string>> loaded;
    for (const Place place : {Place::Menus, Place::Runs})
    {
        Reach reach;
        reach.Take("resources", "Audio");
        reach.Take("audio", "Audio");
        if (place == Place::Menus)
            for (const char* sounds : {"Music/MenuMusicExternal", "SFX/MenuSFXExternal"})
                reach.Take("audio", std::string("Prefabs/Audio/") + sounds);
        else
        {
            reach.Take("resources", "Scenes/Game");
            for (const char* bundle : {"level_audio", "level_props"})
                reach.TakeAll(bundle);
        }
        loaded[place] = reach.SoundsOnTheWay();
    }
    const auto isLoaded = [&](Place place, const std::string& event) {
        static const std::regex gap(R"(\{[^}]*\})");
        const std::regex kind(std::regex_replace(event, gap, "[^/]*") + (event.ends_with('/') ? ".*" : ""));
        return std::ranges::any_of(loaded[place], [&](const auto& known) { return std::regex_match(known, kind); });
    };
    for (const auto& [event, file] : SoundsAskedFor())
    {
        const Place place = PlaceOf(file);
        const bool isHeard = place == Place::Either ? isLoaded(Place::Menus, event) || isLoaded(Place::Runs, event)
                                                    : isLoaded(place, event);
        if (!isHeard && !SoundsThatMayLack.contains(event))
            ADD_FAILURE() << event << " is silent where " << file << " asks for it";
    }
}

/// Whether a component has this field set, on the object or below it.
bool Switches(const DataNode& object, std::string_view field)
{
    const auto has = [field](const DataNode& node) { return Switches(node, field); };
    return object[field].AsBool().value_or(false) || std::ranges::any_of(object.Items(), has) ||
           std::ranges::any_of(object.Entries(), has, &DataNode::Entry::value);
}

TEST(WhateverAWeaponSoundsLikeWhenItHits, IsSwitchedOn)
{
    RegisterGameTypes();
    Reach reach;
    reach.TakeAll("weapons");
    std::set<std::string> hits = reach.SoundsOnTheWay();
    std::erase_if(hits, [](const std::string& event) { return !event.ends_with("Impact"); });
    EXPECT_FALSE(hits.empty());
    for (const auto& [name, weapon] : reach.Weapons())
    {
        const DataNode& loader = weapon["m_weaponLevels"].Items().at(0)["m_componentLoader"];
        const std::string other = loader["m_weaponAudioData"]["m_audioIDOverride"].Text();
        for (const auto& [sound, field] :
             {std::pair("/Impact", "m_hasImpactEffect"), {"/CriticalImpact", "m_hasCriticalImpactEffect"}})
            if (hits.erase("SFX/Weapon/" + (other.empty() ? name : other) + sound))
                EXPECT_TRUE(Switches(reach.TemplateOf(weapon), field)) << name << sound << " is never heard";
    }
    EXPECT_EQ(hits, std::set<std::string>()) << "no weapon has that name";
}

// Menus

/// In each line of the files below that folder.
std::set<std::string> MatchesIn(const std::filesystem::path& folder, const std::regex& pattern,
                                const std::regex& linesToSkip, const std::filesystem::path& except = {})
{
    std::set<std::string> matches;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
    {
        const std::string path = file.path();
        const bool isRead = path.ends_with(".json") || path.ends_with(".cpp") || path.ends_with(".h");
        if (!isRead || (!except.empty() && path.starts_with(except.string())))
            continue;
        std::ifstream lines(file.path());
        for (std::string line; std::getline(lines, line);)
            if (line.find('"') != std::string::npos && !std::regex_search(line, linesToSkip))
                for (std::sregex_iterator match(line.begin(), line.end(), pattern), end; match != end; ++match)
                    matches.insert((*match)[1]);
    }
    return matches;
}

TEST(WhereverTheMenusCanLead, SomebodyAsksToGo)
{
    const std::regex name("\"(\\w+)\""), comment("^ *//");
    const std::filesystem::path assets = SourceRoot() / "assets", graph = assets / "ui/Flow";
    // Methods are named to content, and animators have triggers of their own.
    std::set<std::string> asked =
        MatchesIn(SourceRoot() / "src", name, std::regex("//.*\"|\\.Method\\(|SetTrigger\\("));
    asked.merge(MatchesIn(assets, name, comment, graph));
    for (const std::string& trigger : MatchesIn(graph, std::regex("\"m_trigger\": \"(\\w+)\""), comment))
        EXPECT_TRUE(asked.contains(trigger)) << trigger << " is fired by nobody: its popup or screen is never seen";
}

} // namespace
