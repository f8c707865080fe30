/*
 * Applies the corrections that a support message carries in its data to the player's profile.
 * CollectRewards runs five steps in a fixed order; each reads its own keys from Data() and leaves
 * the profile alone when they are absent. The raw profile values go last, so they win where an
 * earlier step wrote the same key. Afterwards the message is flagged, the profile flushed and a
 * cloud save requested.
 */
#include "liveops/inbox/CSInboxMessage.h"

#include "base/Format.h"
#include "base/Parse.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/inbox/InboxRewards.h"
#include "online/CloudSaveManager.h"
#include "online/orbalt/Helpers.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Prize.h"
#include "screens/story/StageSelectScreen.h"
#include "tutorial/NUFManager.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <ranges>

using Brenzo::Core::Storage::TypeCode;
using Brenzo::Orbalt::Helpers::TryGetTypedValue;

namespace
{

// Levels below this are refused by SetWeaponLevel, while negative ones down to it are accepted.
constexpr int LowestWeaponLevel = -3;
constexpr int LastTutorialStep = static_cast<int>(NUFStep::Complete);

// Empty parts are kept, so "a,,b" gives three. SetProfileValues pairs two such lists by position
// and depends on that.
std::vector<std::string> SplitAtCommas(const std::string& text)
{
    std::vector<std::string> parts;
    for (const auto part : std::views::split(text, ','))
        parts.emplace_back(part.begin(), part.end());
    return parts;
}

// T picks both how the text is parsed and the type in which it is stored. Text that does not parse
// is logged and the key keeps its value.
template <typename T>
void SetParsed(const std::string& key, const std::string& text, const char* kind)
{
    T value{};
    if (base::TryParse(text, value))
        Game::Profile().SetValue(key, value);
    else
        engine::Log::Error(base::Format("Invalid {0} value provided for profile key: {1}, {2}", kind, key, text));
}

// The type comes from the key's default value, not from the message. The 16-bit kinds are parsed
// and stored as 32-bit ones, and a type not listed is logged and changes nothing.
void SetAsKind(TypeCode type, const std::string& key, const std::string& text)
{
    switch (type)
    {
    case TypeCode::Boolean:
        return SetParsed<bool>(key, text, "boolean");
    case TypeCode::Int16:
    case TypeCode::Int32:
        return SetParsed<int32_t>(key, text, "int");
    case TypeCode::UInt16:
    case TypeCode::UInt32:
        return SetParsed<uint32_t>(key, text, "uint");
    case TypeCode::Int64:
        return SetParsed<int64_t>(key, text, "long");
    case TypeCode::UInt64:
        return SetParsed<uint64_t>(key, text, "ulong");
    case TypeCode::Single:
        return SetParsed<float>(key, text, "float");
    case TypeCode::Double:
        return SetParsed<double>(key, text, "double");
    case TypeCode::String:
        return Game::Profile().SetValue(key, text);
    default:
        engine::Log::Error(
            base::Format("Unhandled Value type: {0}, for profile key: {1}", static_cast<int32_t>(type), key));
    }
}

} // namespace

void CSInboxMessage::CollectRewards()
{
    // Each step gets its own try, so an exception in one does not keep the later ones from
    // running.
    for (const auto step :
         {&CSInboxMessage::GivePrizes, &CSInboxMessage::SetWeaponLevel, &CSInboxMessage::SetTutorialStep,
          &CSInboxMessage::CompleteStoryStages, &CSInboxMessage::SetProfileValues})
        try
        {
            (this->*step)();
        }
        catch (const std::exception&)
        {
            engine::Log::CurrentException("Support message " + GUID); // the rest is still owed, and owed only once
        }
    // Reached after a failed step too. The read flag is set here for every CTA, whereas Collect
    // spares ExternalLinkAndGift.
    FlagMessageAsRead();
    FlagMessageAsCollected();
    FlagMessageAsSeen();
    Game::Profile().Flush();
    CloudSaveManager::Save();
}

void CSInboxMessage::GivePrizes() const
{
    const int weaponClass = TryGetTypedValue<int32_t>(Data(), "WeaponClass").value_or(0);
    const int weapon = TryGetTypedValue<int32_t>(Data(), "WeaponID").value_or(-1);
    // The name of a prize type is itself the key, and its value the amount: "PremiumCurrency" with
    // 50 gives one prize of 50. Max is passed over, as it marks the end of the enum.
    for (const base::EnumName& entry : base::EnumNames<PrizeType>)
    {
        const int amount = TryGetTypedValue<int32_t>(Data(), entry.name).value_or(0);
        if (amount <= 0 || entry.value == static_cast<int64_t>(PrizeType::Max))
            continue;
        Prize prize;
        prize.m_type = static_cast<PrizeType>(entry.value);
        prize.m_quantity = amount;
        // For a companion the number in the message is its id. Other prizes carry the WeaponID
        // here, or -1 if the message names none.
        prize.m_prizeData = prize.m_type == PrizeType::Companion ? amount : weapon;
        // A class that is missing or outside the known range becomes NONE, not the PISTOL that
        // ToWeaponClass would put there.
        prize.m_weaponClass =
            InboxRewards::IsWeaponClass(weaponClass) ? static_cast<WeaponClass>(weaponClass) : WeaponClass::NONE;
        prize.AddToProfile(IncrementContext::CSMessage);
    }
}

void CSInboxMessage::SetWeaponLevel() const
{
    const auto index = TryGetTypedValue<int32_t>(Data(), "WeaponID");
    const auto level = TryGetTypedValue<int32_t>(Data(), "WeaponLevel");
    // A missing WeaponID ends up as a null weapon, so the guard below covers both a missing and an
    // unknown one.
    const WeaponDefinition* weapon = index ? Utils::GetWeaponDefinition(*index) : nullptr;
    if (!weapon || !level || *level < LowestWeaponLevel)
        return;
    PlayerProfile& profile = Game::Profile();
    const bool mayFall = TryGetTypedValue<double>(Data(), "WeaponAllowReversal").value_or(0.0) > 0.0;
    const int current = profile.GetValue(ProfileKeys::WeaponLevel(*index));
    // Without WeaponAllowReversal a level no higher than the current one is ignored. Levels count
    // from 0, so 12 for a weapon with 10 levels is stored as 9.
    if (mayFall || current < *level)
        profile.SetValue(ProfileKeys::WeaponLevel(*index), std::min(*level, weapon->NumWeaponLevels() - 1));
    // Tests the level held before the write above. From below 0 the kill count starts at 0.
    if (current < 0)
        profile.SetValue(ProfileKeys::StatZombiesKilledBy(*index), 0);
    profile.Flush();
}

void CSInboxMessage::SetTutorialStep() const
{
    const auto step = TryGetTypedValue<int32_t>(Data(), "NUFStep");
    const bool mayFall = TryGetTypedValue<double>(Data(), "NUFAllowReversal").value_or(0.0) > 0.0;
    // Keeps a number outside the steps, such as -1, from being cast to NUFStep.
    if (!step || *step < 0 || *step > LastTutorialStep)
        return;
    NUFManager& tutorial = *GameContext::Instance()->NUFManager;
    // A step that is equal or earlier is taken only with NUFAllowReversal.
    if (mayFall || static_cast<int>(tutorial.CurrentNUFStep()) < *step)
        tutorial.SetProfileNUFStep(static_cast<NUFStep>(*step));
}

void CSInboxMessage::CompleteStoryStages() const
{
    int count = TryGetTypedValue<int32_t>(Data(), "StoryStageToComplete").value_or(0);
    if (count <= 0)
        return;
    PlayerProfile& profile = Game::Profile();
    std::vector<ChapterProgress>& chapters = profile.ChapterProgress();
    for (ChapterProgress& chapter : chapters)
    {
        // The story's last stage has to be played.
        const int stages = chapter.ChapterDefinition().NumStages() - (&chapter == &chapters.back() ? 1 : 0);
        // The count runs on from chapter to chapter. With two chapters of five stages, 7 completes
        // five and then two. 12 completes five and then four, as the last stage is left out, and
        // the remaining 3 lapse.
        for (int stage = 0; stage < stages && count > 0; ++stage, --count)
        {
            chapter.SetChallengeComplete(stage, 0, false);
            // The maximum keeps a player who is further on from being set back: with 6 reached,
            // completing stage 2 leaves 6.
            chapter.SetHighestStageCompleted(std::max(chapter.HighestStageCompleted(), stage));
        }
    }
    // Once, after the loop, when all the stages are in place.
    profile.UpdateUnlockedWeapons();
    profile.Flush();
    CloudSaveManager::Save();
    // The map is refreshed only if there is one at the moment.
    if (StageSelectScreen* map = StageSelectScreen::Instance.get())
        map->RefreshUIState();
}

void CSInboxMessage::SetProfileValues() const
{
    const std::string keyList = Brenzo::Orbalt::Helpers::TextOf(Data(), "ProfileKeys");
    const std::string valueList = Brenzo::Orbalt::Helpers::TextOf(Data(), "ProfileValues");
    if (keyList.empty() || valueList.empty())
        return;
    const std::vector<std::string> keys = SplitAtCommas(keyList), values = SplitAtCommas(valueList);
    // Keys and values belong together by position, so with unequal counts nothing is changed at
    // all. A value cannot contain a comma, since it would count as two.
    if (keys.size() != values.size())
    {
        engine::Log::Error("Number of profile keys to change doesn't match the number of profile values provided");
        return;
    }
    for (size_t i = 0; i < keys.size(); ++i)
    {
        // The default tells which type the key holds. A key without one is logged and skipped, and
        // the rest of the list goes on.
        if (const auto defaultValue = Game::Profile().GetDefaultValue(keys[i]))
            SetAsKind(defaultValue->GetTypeCode(), keys[i], values[i]);
        else
            engine::Log::Error("Profile key with no default found for CS inbox message: " + keys[i]);
    }
    Game::Profile().Flush();
    CloudSaveManager::Save();
}
