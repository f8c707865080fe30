/*
 * Finds the name of the animation a zombie should play, and the fade times after a player's death.
 * Flat lists go straight to AnimationSet::Pick, or are indexed when the caller gives a number;
 * grouped ones are first searched by id with Find, and the name then comes from the group found.
 * Names are returned by reference, except for the pinned pair, which is copied, so references into
 * the set's lists hold only while those lists stay unchanged. Fade times go through TimeFor, which
 * falls back to the caller's value.
 */
#include "content/zombies/ZombieAnimationSet.h"

#include "engine/animation/AnimationClip.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>

using engine::TypeBuilder;

// The private members have no entry: the chosen get-up list and the gathered clips are state of a
// run, not content.
void ZombieAnimationSet::Describe(TypeBuilder<ZombieAnimationSet>& type)
{
    type.Field("m_animationClips", &ZombieAnimationSet::m_animationClips)
        .Field("m_animationLists", &ZombieAnimationSet::m_animationLists)
        .Field("m_killTrigger", &ZombieAnimationSet::m_killTrigger)
        .Field("m_numKillAnims", &ZombieAnimationSet::m_numKillAnims)
        .Field("m_flatWallKillTrigger", &ZombieAnimationSet::m_flatWallKillTrigger)
        .Field("m_bulletsKillTrigger", &ZombieAnimationSet::m_bulletsKillTrigger)
        .Field("m_bypassStruggleSequence", &ZombieAnimationSet::m_bypassStruggleSequence)
        .Field("m_fadeOutOnKillColor", &ZombieAnimationSet::m_fadeOutOnKillColor)
        .Field("m_fadeOutDelayForKillIndex", &ZombieAnimationSet::m_fadeOutDelayForKillIndex)
        .Field("m_fadeOutDurationForKillIndex", &ZombieAnimationSet::m_fadeOutDurationForKillIndex)
        .Field("m_walkAnims", &ZombieAnimationSet::m_walkAnims)
        .Field("m_fatWalkAnims", &ZombieAnimationSet::m_fatWalkAnims)
        .Field("m_swatWalkAnims", &ZombieAnimationSet::m_swatWalkAnims)
        .Field("m_shieldSwatWalkAnims", &ZombieAnimationSet::m_shieldSwatWalkAnims)
        .Field("m_idleAnims", &ZombieAnimationSet::m_idleAnims)
        .Field("m_wogAnims", &ZombieAnimationSet::m_wogAnims)
        .Field("m_jogAnims", &ZombieAnimationSet::m_jogAnims)
        .Field("m_runAnims", &ZombieAnimationSet::m_runAnims)
        .Field("m_getUpAnims", &ZombieAnimationSet::m_getUpAnims)
        .Field("m_thawingAnims", &ZombieAnimationSet::m_thawingAnims)
        .Field("m_fallingAnims", &ZombieAnimationSet::m_fallingAnims)
        .Field("m_eatingAnims", &ZombieAnimationSet::m_eatingAnims)
        .Field("m_eatingAlertAnim", &ZombieAnimationSet::m_eatingAlertAnim)
        .Field("m_tripAnims", &ZombieAnimationSet::m_tripAnims)
        .Field("m_critDeathAnim", &ZombieAnimationSet::m_critDeathAnim)
        .Field("m_critLegDeathAnims", &ZombieAnimationSet::m_critLegDeathAnims)
        .Field("m_alertAnims", &ZombieAnimationSet::m_alertAnims)
        .Field("m_knockbackAnims", &ZombieAnimationSet::m_knockbackAnims)
        .Field("m_HighestExplosionAnims", &ZombieAnimationSet::m_HighestExplosionAnims)
        .Field("m_HighExplosionAnims", &ZombieAnimationSet::m_HighExplosionAnims)
        .Field("m_MediumExplosionAnims", &ZombieAnimationSet::m_MediumExplosionAnims)
        .Field("m_LowExplosionAnims", &ZombieAnimationSet::m_LowExplosionAnims)
        .Field("m_deathAnimations", &ZombieAnimationSet::m_deathAnimations)
        .Field("m_bangPropAnims", &ZombieAnimationSet::m_bangPropAnims)
        .Field("m_pinToPropAnims", &ZombieAnimationSet::m_pinToPropAnims)
        .Field("m_swoopAnims", &ZombieAnimationSet::m_swoopAnims)
        .Field("m_pinnedToGroundAnims", &ZombieAnimationSet::m_pinnedToGroundAnims)
        .Field("m_stunnedAnims", &ZombieAnimationSet::m_stunnedAnims)
        .Field("m_lastChanceStartAnims", &ZombieAnimationSet::m_lastChanceStartAnims)
        .Field("m_lastChanceStruggleAnims", &ZombieAnimationSet::m_lastChanceStruggleAnims)
        .Field("m_lastChanceLifesaverAnims", &ZombieAnimationSet::m_lastChanceLifesaverAnims);
}

namespace
{

// The getters return references, so a failed lookup needs a string that outlives the call.
const std::string NoClip;

// Searches in order, so the first of two sets with the same id wins. The result points into the
// vector and is null when no id matches.
const AnimationSet* Find(const std::vector<AnimationSet>& sets, std::string_view id)
{
    const auto found = std::ranges::find(sets, id, &AnimationSet::m_id);
    return found != sets.end() ? &*found : nullptr;
}

// A negative entry means the usual time, while zero is a real time. With times {0.5, -1} and a
// usual 2, index 0 gives 0.5, and indices 1, 2 and -1 all give 2.
float TimeFor(const std::vector<float>& times, int killIndex, float usual)
{
    // The size becomes an int so that a negative index compares as negative. This test must come
    // before the access in the next line, which relies on it.
    const bool hasOne = killIndex >= 0 && killIndex < static_cast<int>(times.size());
    return hasOne && times[static_cast<size_t>(killIndex)] >= 0.0f ? times[static_cast<size_t>(killIndex)] : usual;
}

} // namespace

// Types without a list of their own share m_walkAnims through the default case.
const std::string& ZombieAnimationSet::GetWalkAnim(ZombieType zombieType) const
{
    switch (zombieType)
    {
    case ZombieType::FAT:
        return AnimationSet::Pick(m_fatWalkAnims);
    case ZombieType::SWAT:
        return AnimationSet::Pick(m_swatWalkAnims);
    case ZombieType::SHIELD:
        return AnimationSet::Pick(m_shieldSwatWalkAnims);
    default:
        return AnimationSet::Pick(m_walkAnims);
    }
}

// Reads through m_selectedGetupAnims, which points to m_getUpAnims until another list is selected.
// An index outside the list, the default -1 included, is no error but gives a picked one: of three
// names, 2 gives the last and 3 gives any.
const std::string& ZombieAnimationSet::GetGetUpAnim(int index) const
{
    const bool hasIt = index >= 0 && index < static_cast<int>(m_selectedGetupAnims->size());
    return hasIt ? (*m_selectedGetupAnims)[static_cast<size_t>(index)] : AnimationSet::Pick(*m_selectedGetupAnims);
}

// The default case catches each force below medium, so a new ImpactForce value lands in the low
// list unless it gets a case here.
const std::string& ZombieAnimationSet::GetExplosionAnim(ImpactForce impact) const
{
    switch (impact)
    {
    case ImpactForce::LargestImpact:
        return AnimationSet::Pick(m_HighestExplosionAnims);
    case ImpactForce::LargeImpact:
        return AnimationSet::Pick(m_HighExplosionAnims);
    case ImpactForce::MediumImpact:
        return AnimationSet::Pick(m_MediumExplosionAnims);
    default:
        return AnimationSet::Pick(m_LowExplosionAnims);
    }
}

// The order of the list matters: entry 0 is left, entry 1 right. With a single entry only the left
// leg has an animation, and the right one logs an error and gives NoClip.
const std::string& ZombieAnimationSet::GetCriticalLegAnim(bool isLeft) const
{
    const size_t index = isLeft ? 0 : 1;
    if (index < m_critLegDeathAnims.size())
        return m_critLegDeathAnims[index];
    engine::Log::Error("Could not get zombie animation as the index was out of bounds!");
    return NoClip;
}

// Numbers start at 1 and are shifted down for the vector: of three names, 1 reads entry 0 and 3
// reads entry 2. Both 0 and 4 log an error and give NoClip, as does any negative number but -1.
const std::string& ZombieAnimationSet::Numbered(const Names& names, int number)
{
    if (number == -1)
        return AnimationSet::Pick(names);
    if (number >= 1 && number <= static_cast<int>(names.size()))
        return names[static_cast<size_t>(number - 1)];
    engine::Log::Error("Could not get zombie animation as the index was out of bounds!");
    return NoClip;
}

// An unknown id gives NoClip without logging. Numbers other than -1 are handed to the set as they
// are, with no range check here.
const std::string& ZombieAnimationSet::GetDeathAnim(std::string_view id, int index) const
{
    const AnimationSet* set = Find(m_deathAnimations, id);
    if (!set)
        return NoClip;
    return index == -1 ? set->GetAnimation() : set->GetAnimation(index);
}

const std::string& ZombieAnimationSet::GetPinToPropAnim(std::string_view stage) const
{
    const AnimationSet* set = Find(m_pinToPropAnims, stage);
    return set ? set->GetAnimation() : NoClip;
}

const std::string& ZombieAnimationSet::GetStunnedAnim(bool isPushed) const
{
    // Returned by reference, hence static. It is handed back as an animation name and not looked
    // up as a group.
    static const std::string usual = "Default";
    const std::string_view id = isPushed ? ZOMBIE_STUNNED_PUSHED : ZOMBIE_STUNNED;
    if (const AnimationSet* set = Find(m_stunnedAnims, id))
        return AnimationSet::Pick(set->m_animations);
    engine::Log::Error("No animation set found for the key " + std::string(id));
    return usual;
}

// Both groups must exist, or the pair comes back with two empty strings.
ZombieAnimationSet::PinnedAnimations ZombieAnimationSet::GetPinnedToGroundAnim() const
{
    const AnimationSet* impaled = Find(m_pinnedToGroundAnims, ZOMBIE_PINNING_TO_PROP);
    const AnimationSet* pinned = Find(m_pinnedToGroundAnims, ZOMBIE_THROWN_ONTO_PROP_STAGE);
    if (!impaled || !pinned)
        return {};
    // One index serves both groups, because entries at the same place belong together. The smaller
    // length is the bound, so groups of 4 and 3 entries draw with 3.
    const int index = RNGUtils::Range(0, std::min(impaled->Length(), pinned->Length()));
    return {impaled->GetAnimation(index), pinned->GetAnimation(index)};
}

float ZombieAnimationSet::GetFadeOutDelayForDeathAnim(int killIndex, float usual) const
{
    return TimeFor(m_fadeOutDelayForKillIndex, killIndex, usual);
}

float ZombieAnimationSet::GetFadeOutTimeForDeathAnim(int killIndex, float usual) const
{
    return TimeFor(m_fadeOutDurationForKillIndex, killIndex, usual);
}

// Searches only m_animationClips, not the clips in m_animationLists. Empty references are skipped
// before their name is asked for.
bool ZombieAnimationSet::HasAnimation(std::string_view name) const
{
    return std::ranges::any_of(m_animationClips, [name](const engine::Ref<engine::AnimationClip>& clip) {
        return clip && clip->Name() == name;
    });
}
