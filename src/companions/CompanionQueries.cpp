/*
 * Answers questions about companions by joining the balance data, which lists their definitions,
 * with the profile, which holds the player's levels, names and choice. The training functions take
 * the player's own level first, then the condition on the level after it. No answers are kept, so
 * a change to either source shows in the next call. Searches over the list find nothing while
 * there is no game, whereas sprites, skills and the companions of a level need a running one.
 */
#include "companions/CompanionQueries.h"

#include "base/Sort.h"
#include "base/Text.h"
#include "companions/LevelSquadData.h"
#include "content/GameBalancingManager.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/progression/NextLevel.h"
#include "content/sprites/SpritesDefinitionManager.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "game/WorldManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/Localisation.h"
#include "text/TextKeys.h"
#include "utils/Constants.h"

#include <algorithm>
#include <utility>

using CompanionList = std::vector<engine::Ref<CompanionDefinition>>;

namespace
{

/// In the order of the balance data.
const CompanionList& AllCompanions()
{
    // Static, because a reference to it is returned and must outlive the call.
    static const CompanionList none;
    const auto game = GameContext::Instance();
    return game && game->BalancingManager ? game->BalancingManager->CompanionDefinitions() : none;
}

// Leaves out a level that is only lent, so training and adoption go by the player's own.
int LevelOf(const CompanionDefinition& companion)
{
    return Utils::GetCompanionLevel(companion.m_companionIndex, false);
}

/// What unlocks the level; none for a level that the companion does not have, and for one that nothing unlocks.
const ProgressionCondition* UnlockCriteria(const CompanionDefinition& companion, int level)
{
    // A locked companion is at −2, so its next level is −1 and fails the lower bound: it has
    // nothing to train for yet. Past the top level the upper bound does the same.
    return level >= 0 && level < companion.NumCompanionLevels() ? companion.GetLevelData(level).UnlockCriteria()
                                                                : nullptr;
}

} // namespace

CompanionList Utils::GetCompanionList()
{
    // A copy, since sorting must not disturb the balance data.
    CompanionList companions = AllCompanions();
    base::StableSort(companions,
                     [](const auto& a, const auto& b) { return a->m_companionIndex < b->m_companionIndex; });
    return companions;
}

// The first match in balance order wins. GetAllCompanionsForLevel relies on the null to leave out
// a player's companion that is not there.
CompanionDefinition* Utils::GetCompanionDefinition(int companionIndex)
{
    for (const auto& companion : AllCompanions())
        if (companion->m_companionIndex == companionIndex)
            return companion.get();
    return nullptr;
}

CompanionDefinition* Utils::GetCompanionDefinitionByName(std::string_view name)
{
    for (const auto& companion : AllCompanions())
        if (companion->Name() == name)
            return companion.get();
    Brenzo::Core::Logging::Log::Verbose(Brenzo::Core::LogID::CORE(), "Couldn't find definition for companion {0}",
                                        name);
    return nullptr;
}

bool Utils::IsHiddenCompanionClass(CompanionDefinition::CompanionClass companionClass)
{
    return companionClass == CompanionDefinition::CompanionClass::WRAITHBANE;
}

std::string Utils::GetCompanionName(int companionIndex)
{
    if (const CompanionDefinition* companion = GetCompanionDefinition(companionIndex);
        companion && !companion->m_equippable)
        return GetCompanionBreedName(companionIndex, true);  // it is only lent, and the profile knows nothing of it
    constexpr std::u16string_view Blanks = u" \u00a0\u3000"; // alone they look like no name
    const std::string name = Game::Profile().GetValue(ProfileKeys::CompanionName(companionIndex));
    // In UTF-16 each of these blanks is one unit; in UTF-8 the last two take several bytes, and
    // parts of them would match other letters. An empty name finds nothing either, and so gets the
    // breed.
    const bool isNamed = base::ToUtf16(name).find_first_not_of(Blanks) != std::u16string::npos;
    return isNamed ? name : GetCompanionBreedName(companionIndex, true);
}

std::string Utils::GetCompanionBreedName(int companionIndex, bool translate)
{
    std::string key = StringUtils::Format(Constants::CompanionNameStringFormat, companionIndex);
    return translate ? Localisation::Translate(key) : key;
}

const CompanionSprites& Utils::GetCompanionSprites(int companionIndex)
{
    const auto& sprites = GameContext::Instance()->SpritesDefinitionManager->CompanionSpriteDefinitions().m_definitions;
    if (companionIndex >= 0 && std::cmp_less(companionIndex, sprites.size()))
        return sprites[static_cast<size_t>(companionIndex)];
    engine::Log::Error("Companion Sprites does not contain this companion ID:" + std::to_string(companionIndex) +
                       " . If you've just added a new companion to the game, stop the game from running, then go to "
                       "the CompanionSpriteDefinition file and duplicate the *last* entry. Make sure UI replaces these "
                       "sprites after you've done this!");
    return sprites.at(0);
}

std::string Utils::GetCompanionMenuAudioEventString(int companionIndex, std::string_view format)
{
    const engine::Ref<CompanionDefinition> companion = GetCompanionDefinition(companionIndex);
    return StringUtils::Format(format, companion->m_menuAudioFormatStringSuffix);
}

int Utils::GetCompanionLevel(int companionIndex, bool useLevelOverride)
{
    // Stored one higher than the level it means: 3 lends level 2 to whichever companion is asked
    // for, and 0 lends nothing.
    if (useLevelOverride)
        if (const int lent = Game::Profile().GetValue(ProfileKeys::RunCompanionOverrideLevel); lent > 0)
            return lent - 1;
    return Game::Profile().GetCompanionLevel(companionIndex);
}

int Utils::GetNumAdoptedCompanions()
{
    return static_cast<int>(
        std::ranges::count_if(AllCompanions(), [](const auto& companion) { return LevelOf(*companion) >= 0; }));
}

// Levels count from 0, so with 5 of them the last is 4.
bool Utils::IsCompanionLevelMax(const CompanionDefinition& companion)
{
    return LevelOf(companion) >= companion.NumCompanionLevels() - 1;
}

// At level 2 the target comes from the condition of level 3; that of level 2 goes along only when
// the caller wants to count from there.
int Utils::GetCompanionLevelTarget(const CompanionDefinition& companion, bool fromLevelBefore)
{
    const int level = LevelOf(companion);
    const ProgressionCondition* next = UnlockCriteria(companion, level + 1);
    return next ? FromLevelBefore(next->Target, *next, fromLevelBefore ? UnlockCriteria(companion, level) : nullptr)
                : -1;
}

// Has to pick its conditions as GetCompanionLevelTarget does, or progress and target would be
// counted from different starts.
int Utils::GetCompanionLevelProgression(const CompanionDefinition& companion, bool fromLevelBefore)
{
    const int level = LevelOf(companion);
    const ProgressionCondition* next = UnlockCriteria(companion, level + 1);
    return next ? FromLevelBefore(next->Progression(), *next,
                                  fromLevelBefore ? UnlockCriteria(companion, level) : nullptr)
                : -1;
}

// At −1 this looks at the condition of level 0, so a companion that is ready for adoption counts
// too.
bool Utils::CanTrainCompanion(const CompanionDefinition& companion)
{
    const ProgressionCondition* next = UnlockCriteria(companion, LevelOf(companion) + 1);
    return next && next->IsComplete();
}

bool Utils::CanTrainCompanion()
{
    return std::ranges::any_of(AllCompanions(), [](const auto& companion) { return CanTrainCompanion(*companion); });
}

// Works on the profile it is given. From −2, an increment of 3 leads to level 1, and the
// conditions of levels 0 and 1 are forced complete to match; the loop starts at 0 because negative
// levels have no data. Going down, the loop does not run, and conditions stay complete.
bool Utils::DebugIncrementCompanionLevel(const CompanionDefinition& companion, int increment, PlayerProfile& profile)
{
    const int before = profile.GetCompanionLevel(companion.m_companionIndex);
    const int level =
        std::clamp(before + increment, Constants::CompanionLevelLocked, companion.NumCompanionLevels() - 1);
    if (level == before)
        return false;
    profile.SetCompanionLevel(companion.m_companionIndex, level, true);
    for (int reached = std::max(before + 1, 0); reached <= level; ++reached)
        if (ProgressionCondition* criteria = companion.GetLevelData(reached).UnlockCriteria())
            criteria->ForceCompletion();
    return true;
}

CompanionSkills* Utils::GetCompanionSkills()
{
    return GameContext::Instance()->BalancingManager->CompanionSkills();
}

CompanionSkill::Data Utils::GetSkillDataForLevel(const CompanionDefinition& companion, int level)
{
    // Each step may yield null, and the next one then passes it on, down to the empty data at the
    // end.
    const CompanionSkills* skills = companion.m_skillIndex >= 0 ? GetCompanionSkills() : nullptr;
    const CompanionSkill* skill = skills ? skills->GetSkill(companion.m_skillIndex) : nullptr;
    const CompanionSkill::Data* data = skill ? skill->GetData(level) : nullptr;
    return data ? *data : CompanionSkill::Data();
}

// Shorter cooldowns and a nearer minimum distance raise the rating, as they are subtracted from
// the worst value. With the default data the reach is 0 + 17 + 20 = 37, the rating 18.5 + 45 + 30
// = 93.5, and with the velocity of 14 the result is 107.5, cut to 107. The level must be one that
// the companion has, so −1 and −2 are not for this.
int Utils::GetCompanionAttackSpeed(const CompanionDefinition& companion, int level)
{
    constexpr float worst = 20.0f; // metres away, or seconds to recover
    const CompanionLevelData& data = companion.GetLevelData(level);
    const float speed = data.MaxVelocity.x + data.MaxVelocity.y + data.MaxVelocity.z;
    const float reach = speed + (worst - data.MinAttackZDistanceFromPlayer) + data.MaxAttackZDistanceFromPlayer;
    const float rating =
        reach * 0.5f + 3.0f * (worst - data.MinAttackCooldown) + 3.0f * (worst - data.MaxAttackCooldown);
    return static_cast<int>(data.AttackVelocity + rating);
}

int Utils::GetCompanionMaxAttackSpeed(const CompanionDefinition& companion)
{
    return GetCompanionAttackSpeed(companion, companion.NumCompanionLevels() - 1);
}

std::string_view Utils::GetCompanionZombiePrefText(CompanionDefinition::CompanionAttackPreference preference)
{
    switch (preference)
    {
    case CompanionDefinition::CompanionAttackPreference::Fast:
        return "ZOMBIE_TYPE_FAST";
    case CompanionDefinition::CompanionAttackPreference::Strong:
        return "ZOMBIE_TYPE_STRONG";
    default:
        return "ZOMBIE_TYPE_ANY";
    }
}

int Utils::GetSelectedCompanionIndex()
{
    const int forced = Game::Profile().GetValue(ProfileKeys::RunCompanionSlotForced);
    return forced != -1 ? forced : Game::Profile().GetValue(ProfileKeys::RunCompanion).ToInt32();
}

int Utils::GetCurrentLevelCompanion()
{
    // A stage that forces a companion goes before the profile, but only in event mode; with no
    // next stage, or one that forces none, the profile decides.
    if (Game::Profile().GetCurrentGameMode() == GameMode::Event)
        if (const EventStageDefinition* stage = GameContext::Instance()->SurvivalEventManager->GetNextEventStage();
            stage && stage->HasForceEquippedCompanion())
            return stage->m_companionSlot;
    return Game::Profile().GetValue(ProfileKeys::RunCompanion);
}

// Needs the header of a level to be there. Duplicates are kept: a companion that the player brings
// and the squad has as well is listed twice.
CompanionList Utils::GetAllCompanionsForLevel()
{
    CompanionList companions;
    if (CompanionDefinition* selected = GetCompanionDefinition(GetSelectedCompanionIndex()))
        companions.emplace_back(selected);
    const auto& level = GameContext::Instance()->WorldManager->m_levelDefinitionHeader;
    for (CompanionDefinition* member : level->m_levelSquadData.CompanionDefinitions())
        companions.emplace_back(member);
    return companions;
}

bool Utils::CompanionsUnlocked()
{
    // Asks for the number one below the constant: were that 5, companions would open once number 4
    // is complete.
    return Game::Profile().IsStageComplete(0, Constants::CompanionsUnlockStage - 1);
}
