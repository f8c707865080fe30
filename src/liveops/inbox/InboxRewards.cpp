/*
 * Turns the data of an inbox message into a list of prizes, without giving them to the player. A
 * RewardReader goes through the numbered reward items, then the weapon levels, the companion
 * levels and one weapon skin. What it makes passes through AddOrGroup, which merges prizes of the
 * same kind. Malformed entries do not stop the reading: they are noted as text and logged together
 * at the end.
 */
#include "liveops/inbox/InboxRewards.h"

#include "base/Format.h"
#include "base/Parse.h"
#include "companions/CompanionLevelData.h"
#include "companions/CompanionQueries.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/log/Log.h"
#include "online/orbalt/Helpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <limits>
#include <ranges>

using Brenzo::Core::JsonMap;
using Brenzo::Orbalt::Helpers::TextOf;
using Brenzo::Orbalt::Helpers::TryGetTypedValue;

namespace
{

// Both bounds are inclusive, so 0 and 11 are refused.
constexpr int FirstWeaponClass = 1;
constexpr int LastWeaponClass = 10;

// For these types a RewardDetail must accompany the amount, and without a readable one the whole
// item is dropped. The prefix covers all kinds of ammunition.
bool NeedsDetail(std::string_view type)
{
    return type == "WeaponPart" || type == "CompanionPart" || type == "Weapon" || type == "Companion" ||
           type.starts_with("Ammo");
}

// Only a number above 0 allows it; a missing key counts as 0.
bool IsAllowed(const JsonMap& data, std::string_view key)
{
    return TryGetTypedValue<double>(data, key).value_or(0.0) > 0.0;
}

/// None for ammunition that no message gives.
std::optional<PrizeType> AmmunitionFromName(const std::string& name)
{
    // The prefix test keeps other prize types from being named this way. An empty optional differs
    // from both excluded types below, so an unknown name comes out as none.
    const auto type = name.starts_with("Ammo") ? base::EnumFromName<PrizeType>(name) : std::nullopt;
    return type != PrizeType::AmmoCritical && type != PrizeType::AmmoMoreCapacity ? type : std::nullopt;
}

/// As large as it can be, where the true one would not fit: a gift must not turn into a debt.
int Sum(int a, int b)
{
    constexpr std::numeric_limits<int> limits;
    // Added in 64 bits, where two ints cannot overflow, and then cut to the range of int:
    // 2147483647 + 1 stays 2147483647.
    return static_cast<int>(std::clamp<int64_t>(int64_t{a} + b, limits.min(), limits.max()));
}

// Good for one Read, which moves the prizes out. It holds references to the data and the GUID, so
// it must not outlive them.
class RewardReader
{
public:
    RewardReader(const JsonMap& data, const std::string& guid) : m_data(data), m_guid(guid) {}

    std::vector<std::shared_ptr<Prize>> Read()
    {
        // Numbers start at 1 and the first gap ends the list: with items 1, 2 and 4 the fourth is
        // not read.
        for (int number = 1; m_data.Contains(Numbered("RewardItem", number)); ++number)
            ReadNumbered(number);
        // Levels count from 0 here, so 12 for a weapon with 10 levels becomes 9. An unknown id
        // gives null, which AddOrGroup drops.
        ReadLevels("Weapons", "WeaponLevels", [this](int id, int level) {
            const auto* weapon = Utils::GetWeaponDefinition(id);
            return weapon ? Weapon(id, std::min(level, LevelsOf(*weapon) - 1)) : nullptr;
        });
        ReadLevels("Companions", "CompanionLevels", [this](int id, int level) {
            const auto* companion = Utils::GetCompanionDefinition(id);
            return companion ? Companion(id, std::min(level, LevelsOf(*companion) - 1)) : nullptr;
        });
        ReadSkin();
        // A missing "Weapons", "Companions" or "WeaponSkin" key is noted too, so a message that
        // simply brings none of them also gets a line here.
        if (!m_trouble.empty())
            engine::Log::Plain("Error occured when parsing Orbalt message " + m_guid + ":\n" + m_trouble);
        // A member is not moved on return by itself, so without std::move the list would be
        // copied.
        return std::move(m_prizes);
    }

private:
    using Numbers = std::optional<std::vector<int>>;

    static std::string Numbered(const char* name, int number) { return name + std::to_string(number); }
    static int LevelsOf(const WeaponDefinition& weapon) { return weapon.NumWeaponLevels(); }
    static int LevelsOf(const CompanionDefinition& companion)
    {
        return static_cast<int>(companion.m_companionLevels.size());
    }

    /// One number, or a text of several with commas between.
    Numbers ReadNumbers(const std::string& key)
    {
        // Gives nothing at all if the key is missing or one part is not an integer, so "3,x,5"
        // yields none. Dropping only the bad part would shift the rest against the list they are
        // paired with.
        const auto* value = m_data.Find(key);
        // A plain number such as 7 becomes a list of one, so callers treat both forms alike.
        if (const auto* number = value ? value->As<int64_t>() : nullptr)
            return std::vector{static_cast<int>(*number)};
        const auto* text = value ? value->As<std::string>() : nullptr;
        if (!text)
        {
            m_trouble += base::Format("The \"{0}\" key is not found\n", key);
            return std::nullopt;
        }
        std::vector<int> numbers;
        for (const auto part : std::views::split(*text, ','))
        {
            const std::string_view piece(part.begin(), part.end());
            int32_t number = 0;
            if (!base::TryParse(piece, number))
            {
                m_trouble += base::Format("The \"{0}\" key has non-integer value \"{1}\"\n", key, piece);
                return std::nullopt;
            }
            numbers.push_back(number);
        }
        return numbers;
    }

    void ReadNumbered(int number)
    {
        const std::string type = TextOf(m_data, Numbered("RewardItem", number));
        const std::string detailKey = Numbered("RewardDetail", number), amountKey = Numbered("RewardAmount", number);
        const bool needsDetail = NeedsDetail(type);
        // A type without detail gets an empty list, not a missing one. The next line reads the
        // amounts only if a list is there, so the difference decides whether the item goes on.
        const Numbers details = needsDetail ? ReadNumbers(detailKey) : std::vector<int>();
        const Numbers amounts = details ? ReadNumbers(amountKey) : std::nullopt;
        if (!amounts)
            return;
        for (size_t i = 0; i < amounts->size(); ++i)
        {
            // The amounts lead. With details "3,4" and amounts "10,20,30", two prizes are added
            // before the third amount stops the item; those two are kept.
            if (needsDetail && i >= details->size())
            {
                m_trouble += base::Format("The number of values in {0} does not match the number of values in {1}\n",
                                          detailKey, amountKey);
                return;
            }
            // "None" takes up a number without giving anything, so items after it are still
            // reached.
            if (type != "None")
                AddOrGroup(FromName(type, needsDetail ? (*details)[i] : -1, (*amounts)[i]));
        }
    }

    // The detail is an id for a weapon or companion and a weapon class for ammunition. Premium
    // currency does not use it.
    std::shared_ptr<Prize> FromName(const std::string& type, int detail, int quantity) const
    {
        if (type == "Weapon")
        {
            const auto* weapon = Utils::GetWeaponDefinition(detail);
            return weapon ? Weapon(detail, std::min(quantity, LevelsOf(*weapon))) : nullptr;
        }
        if (type == "Companion")
        {
            const auto* companion = Utils::GetCompanionDefinition(detail);
            return companion ? Companion(detail, std::min(quantity, LevelsOf(*companion))) : nullptr;
        }
        auto prize = std::make_shared<Prize>();
        prize->m_quantity = quantity;
        if (type == "PremiumCurrency")
            prize->m_type = PrizeType::PremiumCurrency;
        else if (const auto ammunition = AmmunitionFromName(type))
        {
            prize->m_type = *ammunition;
            // A class outside the range becomes PISTOL with a warning, so the ammunition is still
            // given.
            prize->m_weaponClass = InboxRewards::ToWeaponClass(detail);
        }
        else
            engine::Log::Warning("Unknown reward type");
        return prize;
    }

    std::shared_ptr<Prize> Weapon(int id, int quantity) const
    {
        auto prize = std::make_shared<WeaponPrize>();
        prize->m_prizeData = id;
        prize->m_quantity = quantity;
        // One flag for the whole message, so it applies alike to every weapon in it. Companions
        // have a key of their own.
        prize->m_allowReversal = IsAllowed(m_data, "WeaponAllowReversal");
        return prize;
    }

    std::shared_ptr<Prize> Companion(int id, int quantity) const
    {
        auto prize = std::make_shared<CompanionPrize>();
        prize->m_prizeData = id;
        prize->m_quantity = quantity;
        prize->m_allowReversal = IsAllowed(m_data, "CompanionAllowReversal");
        return prize;
    }

    template <typename MakePrize>
    void ReadLevels(const char* idsKey, const char* levelsKey, const MakePrize& makePrize)
    {
        const Numbers ids = ReadNumbers(idsKey);
        // The levels are read only once the ids are there, so an absent pair leaves one line of
        // trouble rather than two.
        const Numbers levels = ids ? ReadNumbers(levelsKey) : std::nullopt;
        if (!levels)
            return;
        for (size_t i = 0; i < ids->size(); ++i)
        {
            // Here the ids lead: pairs before the shortfall are kept, and surplus levels are
            // ignored without a note.
            if (i >= levels->size())
            {
                m_trouble +=
                    base::Format("The amount of values in {0} field does not match {1} field\n", levelsKey, idsKey);
                return;
            }
            AddOrGroup(makePrize((*ids)[i], (*levels)[i]));
        }
    }

    void ReadSkin()
    {
        const Numbers skin = ReadNumbers("WeaponSkin");
        if (!skin)
            return;
        // Exactly a weapon and a skin: "12,3" is skin 3 of weapon 12.
        if (skin->size() != 2)
        {
            m_trouble += base::Format("Weapon skins reward data must contain two comma separated values: weapon ID and "
                                      "skin ID. Received data size: {0}\n",
                                      static_cast<int64_t>(skin->size()));
            return;
        }
        const auto* weapon = Utils::GetWeaponDefinition(skin->front());
        // The skin has to belong to this very weapon. The order of the tests matters, as each
        // pointer is checked before it is followed.
        const bool isKnown =
            weapon && weapon->m_skinsDefinition &&
            std::ranges::count(weapon->m_skinsDefinition->m_skins, skin->back(), &WeaponSkinData::m_id);
        if (!isKnown)
            return;
        auto prize = std::make_shared<Prize>();
        prize->m_type = PrizeType::WeaponSkin;
        prize->m_prizeData = skin->front();
        // Holds the skin's id, not an amount. AddOrGroup would add up the ids of two skins for one
        // weapon, so this relies on a message bringing a single skin.
        prize->m_quantity = skin->back();
        AddOrGroup(prize);
    }

    /// None: this version does not know what is meant.
    void AddOrGroup(const std::shared_ptr<Prize>& prize)
    {
        if (!prize)
            return;
        // Same type, data and weapon class make the same prize. Currency of 50 and then 25 becomes
        // one prize of 75, in the place of the first and with the first one's other settings.
        const auto same = std::ranges::find_if(m_prizes, [&](const std::shared_ptr<Prize>& other) {
            return other->m_type == prize->m_type && other->m_prizeData == prize->m_prizeData &&
                   other->m_weaponClass == prize->m_weaponClass;
        });
        if (same != m_prizes.end())
            (*same)->m_quantity = Sum((*same)->m_quantity, prize->m_quantity);
        else
            m_prizes.push_back(prize);
    }

    const JsonMap& m_data;
    const std::string& m_guid;
    std::vector<std::shared_ptr<Prize>> m_prizes;
    std::string m_trouble; // a line for each
};

} // namespace

std::vector<std::shared_ptr<Prize>> InboxRewards::Read(const JsonMap& data, const std::string& guid)
{
    // The reader is a temporary that is gone after this line, well before the data and GUID it
    // refers to.
    return RewardReader(data, guid).Read();
}

bool InboxRewards::IsWeaponClass(int number)
{
    // Also used for support messages, so a change to the range reaches both.
    return number >= FirstWeaponClass && number <= LastWeaponClass;
}

WeaponClass InboxRewards::ToWeaponClass(int number)
{
    if (IsWeaponClass(number))
        return static_cast<WeaponClass>(number);
    engine::Log::Warning("Invalid weapon class");
    // A number such as -1 or 11 ends here, so callers get a class they can use. Those who must
    // tell a bad number apart ask IsWeaponClass first.
    return WeaponClass::PISTOL;
}
