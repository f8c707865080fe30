/*
 * Changes the save by writing straight to KeyValueStorage instead of through a PlayerProfile
 * object. A preset is laid over a cleared save, so it needs only the values that differ from a new
 * player's. The functions flush when they are done, except ApplyValue, which leaves that to its
 * caller so that many values can go out together.
 */
#include "profile/ProfileEditingDebug.h"

#include "base/Parse.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/assets/Preferences.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFManager.h"
#include "tutorial/tips/NUFContextualStepBase.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <optional>

using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Core::Storage::Value;

namespace
{

constexpr int PastEveryStep = 9999999;
constexpr int NumHints = 15;
// Stands in for a level that was never stored; other negative levels are treated in the same way.
constexpr int NotOwned = -1;

template <typename T>
std::optional<Value> Read(std::string_view text)
{
    T value{};
    return base::TryParse(text, value) ? std::optional<Value>(value) : std::nullopt;
}

// Tries the kinds from narrow to wide and keeps the text when none fits. The integer comes before
// the float because \"12\" would pass as either, while \"1.5\" is left for the float.
Value ValueOf(std::string_view text, ProfileValueType valueType)
{
    // The comparison is exact, so \"true\" in small letters gives false, as does any other text.
    if (valueType == ProfileValueType::Boolean)
        return text == "True" || text == "1";
    // A double that cannot be read is not refused but goes on to the kinds below.
    if (const auto number = valueType == ProfileValueType::Double ? Read<double>(text) : std::nullopt)
        return *number;
    if (const auto number = Read<int32_t>(text))
        return *number;
    if (const auto number = Read<float>(text))
        return *number;
    if (base::DateTime time; base::DateTime::TryParse(text, time))
        return time;
    return text;
}

void Own(const std::string& levelKey)
{
    // Only a negative or absent level is raised: -2 becomes 0, while 4 stays 4.
    if (KeyValueStorage::GetValue(levelKey, NotOwned).ToInt32() < 0)
        KeyValueStorage::SetValue(levelKey, 0);
}

} // namespace

void ProfileEditingDebug::ClearProfile()
{
    engine::Preferences::DeleteAll();
    KeyValueStorage::Clear();
    KeyValueStorage::Flush();
    // Not by way of the profile, which would write the old story into the new save.
    const PlayerProfile::Values defaults =
        PlayerProfile::InitialiseDefaultValues(Utils::GetWeaponList(), PlayerProfile::InitChapterProgress());
    // Written after both stores were emptied; the other way round the defaults would be lost.
    for (const auto& [key, value] : defaults)
        KeyValueStorage::SetValue(key, value);
    KeyValueStorage::SetValue(ProfileKeys::ProfileInitialised, true);
    KeyValueStorage::Flush();
    // Comes once the new values are stored, so that the tutorial does not go on with what it
    // remembers of the old save.
    NUFManager::ClearTutorialManagerCache();
}

void ProfileEditingDebug::LoadProfilePreset(const ProfilePreset& preset)
{
    ClearProfile();
    // Values are applied in the preset's order, so of two with the same key the later one stays.
    for (const ProfilePresetValue& value : preset.Values())
        ApplyValue(value.Key(), value.Value(), value.ValueType());
    KeyValueStorage::Flush();
}

void ProfileEditingDebug::ApplyValue(std::string_view key, std::string_view value, ProfileValueType valueType)
{
    KeyValueStorage::SetValue(key, ValueOf(value, valueType));
}

void ProfileEditingDebug::SkipNUF()
{
    KeyValueStorage::SetValue(ProfileKeys::NUFStep, PastEveryStep);
    KeyValueStorage::SetValue(ProfileKeys::NUFVersion, NUFManager::NUFVersion);
    KeyValueStorage::SetValue(ProfileKeys::RunShowIntroCutscene, false);
    // Goes through Own so that a weapon already built keeps its level.
    Own(ProfileKeys::WeaponLevel(Constants::BruteDoubleWeaponIndex));
    KeyValueStorage::SetValue(ProfileKeys::NotificationsEnabled, true);
    KeyValueStorage::SetValue(ProfileKeys::CompanionsUnlocked, true);
    Own(ProfileKeys::CompanionLevel(0));
    // Hints are numbered from 0, so this marks 0 to 14 as done.
    for (int hint = 0; hint < NumHints; ++hint)
        KeyValueStorage::SetValue(NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(hint), true);
    KeyValueStorage::Flush();
}

void ProfileEditingDebug::MuteAudio()
{
    // The volumes keep their values, so sound returns at the old strength when the mutes are
    // lifted.
    KeyValueStorage::SetValue(ProfileKeys::SFXMuted, true);
    KeyValueStorage::SetValue(ProfileKeys::MusicMuted, true);
    KeyValueStorage::Flush();
}

std::string ProfileEditingDebug::DescribeWeaponLevels()
{
    std::string text;
    for (const auto& weapon : Utils::GetWeaponList())
    {
        const std::string key = ProfileKeys::WeaponLevel(weapon->m_weaponIndex);
        // Asks first, so that a missing entry reads \"?\" and not like a level. Weapon 7 at level
        // 3 without an entry gives \"7: 3 (?)\".
        const std::string kept = engine::Preferences::Has(key) ? std::to_string(engine::Preferences::GetInt(key)) : "?";
        text += StringUtils::Format("{0}: {1} ({2})\n", weapon->m_weaponIndex,
                                    Utils::GetWeaponCurrentLevel(*weapon, false), kept);
    }
    return text;
}
