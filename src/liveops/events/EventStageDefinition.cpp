/*
 * Turns the JSON of one event stage into fields and back, and answers what its crate holds and
 * which equipment it forces. Loading reads the plain fields first and the prizes after them,
 * because the type of the crate is worked out from the prize list, the crate id and the two prize
 * counts together. Writing first runs a tidying step that changes the stage itself, clearing crate
 * fields according to that type. The questions read the loaded fields; some also ask the managers
 * of the game context for the chosen tier or the named crate.
 */
#include "liveops/events/EventStageDefinition.h"

#include "base/Text.h"
#include "content/economy/GachaBox.h"
#include "content/economy/JsonReads.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/prizes/GachaManager.h"
#include "text/TextKeys.h"

#include <algorithm>
#include <ranges>
#include <utility>

void EventStageDefinition::Load(const Brenzo::Core::JsonMap& dictionary)
{
    // The fallbacks differ from the initial values of some fields: without RecWeaponLevel a loaded
    // stage gets -1 where a fresh one has 2, and without Lighting it gets empty text where a fresh
    // one has "None".
    m_pointsForCompletion = ReadInteger(dictionary, "CompletionPoints", -1);
    m_stageName = ReadText(dictionary, "StageName", {});
    m_stageHeaderName = ReadText(dictionary, "StageHeaderName", {});
    m_skipPreRunEquip = ReadBool(dictionary, "SkipPreRunEquip", false);
    m_skipStageResults = ReadBool(dictionary, "SkipStageResults", false);
    m_finalStageDifficultyLockbox = ReadBool(dictionary, "FinalStageDifficultyLockbox", false);
    m_zombieSpawnDefinition = ReadText(dictionary, "ZombieSpawnDefinition", {});
    m_lightingDef = ReadText(dictionary, "Lighting", {});
    m_zombieProxyResource = ReadText(dictionary, "ZombieProxyResource", {});
    m_weaponSpawnDefinition = ReadText(dictionary, "WeaponSpawnDefinition", {});
    m_recommendedWeaponLevel = ReadInteger(dictionary, "RecWeaponLevel", -1);
    m_numGachaPrizesMin = ReadInteger(dictionary, "NumGachaPrizesMin", -1);
    m_numGachaPrizesMax = ReadInteger(dictionary, "NumGachaPrizesMax", -1);
    m_killPointsMultiplier = ReadFloat(dictionary, "KillPointsMultiplier", 1.0f);
    m_enableWeaponLoadout = ReadBool(dictionary, "EnableWeaponLoadout", false);
    m_overrideGrenades = ReadBool(dictionary, "OverrideGrenades", false);
    m_grenadeCount = ReadInteger(dictionary, "GrenadeCount", 0);
    m_forceEquipWeaponLevel = ReadBool(dictionary, "ForceEquipWeaponLevel", false);
    m_characterOverride = ReadText(dictionary, "CharacterOverride", {});
    m_prizeGraphic = ReadEnum(dictionary, "PrizeGraphic", PrizeGraphic::None);
    m_nodeIconOverride = ReadEnum(dictionary, "NodeIconOverride", IconOverride::None);
    m_challenges = ReadRecords<EventChallenge>(dictionary, "Challenges");
    m_gachaID = ReadText(dictionary, "GachaID", {});
    // Has to follow the reads of GachaID and of both prize counts, since the type of the crate is
    // derived from them.
    LoadPrizes(dictionary);

    // Only the first slot can be forced.
    m_weaponSlots.clear();
    // A list of 12 and 7 leaves one slot that holds 12. An empty list leaves no slot at all, so no
    // weapon is forced.
    if (const Brenzo::Core::JsonList& weapons = ReadList(dictionary, "Weapons"); !weapons.empty())
        m_weaponSlots.push_back(ToInteger(weapons.front(), -1));
    m_companionSlot = ReadInteger(dictionary, "Companion", -1);
    m_weaponLoadout = EventWeaponLoadout::Load(dictionary, "WeaponLoadout");
}

// Sets the type by precedence: a prize list wins over a crate id, and a crate id over the counts.
// A stage with both Prizes and GachaID is therefore Custom. A count of 0 is enough for
// EventWeapons, because unset is -1.
void EventStageDefinition::LoadPrizes(const Brenzo::Core::JsonMap& dictionary)
{
    Prizes.clear();
    for (const Prize& prize : ReadRecords<Prize>(dictionary, "Prizes"))
        Prizes.push_back(std::make_shared<Prize>(prize));

    // Looked up once more because the presence of the list decides, not its length: an empty list
    // still makes the stage Custom, with NumPrizes 0.
    const Brenzo::Core::JsonValue* listed = dictionary.Find("Prizes");
    if (listed && listed->As<Brenzo::Core::JsonList>())
    {
        TypeOfStageLockbox = StageLockboxType::Custom;
        NumPrizes = static_cast<int>(Prizes.size());
    }
    else if (!m_gachaID.empty())
        TypeOfStageLockbox = StageLockboxType::GachaBox;
    else if (m_numGachaPrizesMin >= 0 || m_numGachaPrizesMax >= 0)
        TypeOfStageLockbox = StageLockboxType::EventWeapons;
}

void EventStageDefinition::TidyLockbox()
{
    using enum StageLockboxType;
    const StageLockboxType type = TypeOfStageLockbox;
    // Back to -1 rather than 0, since 0 would be read as a count that was given.
    if (type != EventWeapons)
        m_numGachaPrizesMin = m_numGachaPrizesMax = -1;
    if (type != Custom)
        Prizes.clear();
    if (type == None || type == Custom)
        m_gachaID.clear();
    // A type whose own data is missing falls back to None, such as a GachaBox without an id or a
    // Custom crate without prizes. The counts are already -1 here for types other than
    // EventWeapons, and Prizes is empty for types other than Custom.
    if (m_numGachaPrizesMin < 0 && m_numGachaPrizesMax < 0 && Prizes.empty() && (type != GachaBox || m_gachaID.empty()))
        TypeOfStageLockbox = None;
}

Brenzo::Core::JsonMap EventStageDefinition::ToDictionary()
{
    // Changes the stage, which is why this method is not const; it has to run before the fields
    // are copied below.
    TidyLockbox();
    Brenzo::Core::JsonMap dictionary = {{"CompletionPoints", m_pointsForCompletion},
                                        {"StageName", m_stageName},
                                        {"StageHeaderName", m_stageHeaderName},
                                        {"ZombieSpawnDefinition", m_zombieSpawnDefinition},
                                        {"Lighting", m_lightingDef},
                                        {"ZombieProxyResource", m_zombieProxyResource},
                                        {"WeaponSpawnDefinition", m_weaponSpawnDefinition},
                                        {"RecWeaponLevel", m_recommendedWeaponLevel},
                                        {"NumGachaPrizesMin", m_numGachaPrizesMin},
                                        {"NumGachaPrizesMax", m_numGachaPrizesMax},
                                        {"PrizeGraphic", m_prizeGraphic},
                                        {"FinalStageDifficultyLockbox", m_finalStageDifficultyLockbox},
                                        {"KillPointsMultiplier", m_killPointsMultiplier},
                                        {"SkipPreRunEquip", m_skipPreRunEquip},
                                        {"SkipStageResults", m_skipStageResults},
                                        {"EnableWeaponLoadout", m_enableWeaponLoadout},
                                        {"WeaponLoadout", m_weaponLoadout.ToDictionary()},
                                        {"OverrideGrenades", m_overrideGrenades},
                                        {"GrenadeCount", m_grenadeCount},
                                        {"ForceEquipWeaponLevel", m_forceEquipWeaponLevel},
                                        {"NodeIconOverride", m_nodeIconOverride},
                                        {"CharacterOverride", m_characterOverride}};
    if (!m_challenges.empty())
        dictionary.Set("Challenges", WriteRecords(m_challenges));
    // An empty list must stay out of the result, as its mere presence would make the stage Custom
    // when read.
    if (!Prizes.empty())
    {
        Brenzo::Core::JsonList prizes;
        for (const std::shared_ptr<Prize>& prize : Prizes)
            prizes.emplace_back(prize->ToDictionary());
        dictionary.Set("Prizes", std::move(prizes));
    }
    // Written even when empty, which loading treats like no crate id.
    dictionary.Set("GachaID", m_gachaID);
    if (!m_weaponSlots.empty())
        dictionary.Set("Weapons", Brenzo::Core::JsonList{m_weaponSlots.front()});
    // The key can be left out at -1, the value that loading falls back to.
    if (HasForceEquippedCompanion())
        dictionary.Set("Companion", m_companionSlot);
    return dictionary;
}

bool EventStageDefinition::HasStageLockbox() const
{
    // The count has to be above 0 here, so a stage with a minimum of 0 and neither prizes nor id
    // has no crate. The field is read directly, without the amount of the tier, and a stage whose
    // crate depends on the difficulty answers false whatever else it holds.
    return (m_numGachaPrizesMin > 0 || !Prizes.empty() || !m_gachaID.empty()) && !m_finalStageDifficultyLockbox;
}

int EventStageDefinition::NumGachaPrizesMin() const
{
    // Without a selected tier the stage's own minimum is used.
    if (m_finalStageDifficultyLockbox)
        if (const EventDifficultyData* tier = GameContext::Instance()->SurvivalEventManager->SelectedDifficultyData())
            return tier->CompletionRewardAmount;
    return m_numGachaPrizesMin;
}

int EventStageDefinition::PrizesTotalQuantity() const
{
    if (TypeOfStageLockbox == StageLockboxType::None)
        return 0;
    if (TypeOfStageLockbox == StageLockboxType::GachaBox)
    {
        // A named crate is counted by its smallest number of rewards under the current weapon
        // multiplier; an id that matches no crate counts as 0.
        const GachaManager& crates = *GameContext::Instance()->GachaManager;
        const GachaBox* box = crates.FindGachaBox(m_gachaID);
        return box ? box->GetMinRewardCount(crates.GetWeaponMultiplier()) : 0;
    }
    // Summed in 64 bits so that large quantities cannot overflow: two prizes of 2,000,000,000 make
    // 4,000,000,000, which is then cut to 2,147,483,647.
    int64_t total = 0;
    for (const std::shared_ptr<Prize>& prize : Prizes)
        if (prize->m_type != PrizeType::SoftCurrency && prize->m_type != PrizeType::PremiumCurrency)
            total += prize->m_quantity;
    return static_cast<int>(std::clamp<int64_t>(total, INT32_MIN, INT32_MAX));
}

std::string_view EventStageDefinition::ContentName() const
{
    // Asks the method and not the field, so the amount of the chosen tier counts too.
    if (Prizes.empty() && NumGachaPrizesMin() > 0)
        return {};
    // The first part in the list decides: a companion part ahead of a weapon part gives the text
    // for treats. Without either, the general text for items is used.
    for (const std::shared_ptr<Prize>& prize : Prizes)
    {
        if (prize->m_type == PrizeType::WeaponPart)
            return Constants::EventPrizeContentParts;
        if (prize->m_type == PrizeType::CompanionPart)
            return Constants::EventPrizeContentTreats;
    }
    return Constants::EventPrizeContentItems;
}

bool EventStageDefinition::HasForceEquippedWeapon() const
{
    return std::ranges::any_of(m_weaponSlots, [](int weapon) { return weapon >= 0; });
}

bool EventStageDefinition::IsWeaponForceEquippedAtSlot(int slot) const
{
    // A negative slot turns into a huge unsigned number, so the one comparison with the size
    // refuses both ends of the range.
    const auto place = static_cast<size_t>(slot);
    return place < m_weaponSlots.size() && m_weaponSlots[place] >= 0;
}

std::string EventStageDefinition::AssetPathToResourcesPath(std::string_view path)
{
    // Without this check "Assets/Art/Road.asset" would come out as "Assets/Art/Road" instead of
    // empty.
    if (path.find("Resources") == std::string_view::npos)
        return {};
    // Turns the folder into one more dot to split at: "Assets/Resources/Levels/Road.asset" becomes
    // "Assets/.Levels/Road.asset", with the pieces "Assets/", "Levels/Road" and "asset". The
    // second to last is the result, which relies on the extension's dot being the only one after
    // the folder.
    const std::string pieces = base::Replace(path, "Resources/", ".");
    std::string last;
    std::string beforeLast;
    // The exchange hands the former last piece to beforeLast, so after the loop it holds the
    // second to last. Empty pieces are passed over and do not shift this.
    for (const auto piece : std::views::split(pieces, '.'))
        if (!piece.empty())
            beforeLast = std::exchange(last, std::string(piece.begin(), piece.end()));
    return beforeLast;
}
