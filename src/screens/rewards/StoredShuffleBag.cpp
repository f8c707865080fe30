/*
 * Deals numbers from a shuffled list whose remaining counts, not its order, are kept in the
 * profile. Load rebuilds the list from those counts and shuffles it anew.
 */
#include "screens/rewards/StoredShuffleBag.h"

#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>

void StoredShuffleBag::Load(std::vector<Entry> entries)
{
    m_entries = std::move(entries);
    m_left.clear();
    for (const Entry& entry : m_entries)
    {
        const int left = GameContext::Instance()->PlayerProfile->GetValue(entry.key);
        // Keeps the stored count within the share: with a share of 3, a stored 5 gives 3 and a
        // stored −1 gives 0.
        m_left.insert(m_left.end(), static_cast<size_t>(std::clamp(left, 0, entry.share)), entry.value);
    }
    RefillWhenEmpty();
    ListUtils::Shuffle(m_left);
}

void StoredShuffleBag::RefillWhenEmpty()
{
    if (!m_left.empty())
        return;
    for (const Entry& entry : m_entries)
        m_left.insert(m_left.end(), static_cast<size_t>(std::max(entry.share, 0)), entry.value);
    ListUtils::Shuffle(m_left);
    Store();
}

int StoredShuffleBag::Take()
{
    RefillWhenEmpty();
    return m_left.empty() ? 0 : ListUtils::PopLast(m_left);
}

void StoredShuffleBag::Store() const
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // Counts by value, so entries need distinct values to keep separate counts.
    for (const Entry& entry : m_entries)
        profile.SetValue(entry.key, static_cast<int>(std::ranges::count(m_left, entry.value)));
    profile.Flush();
}
