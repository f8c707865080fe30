/*
 * Decides what a scripted player presses to follow one road through the game. Play deals with the
 * name entry and the ending first and otherwise leaves the frame to NewPlayer, while Choose picks
 * a control by the screen on top. Press updates the state before it passes the press on: weapons
 * carried, losses, runs per stage and the weapon class wanted. StageToPlay and WeaponToImprove
 * read that state, so presses have to go through Press for later choices to be right.
 */
#include "support/LoyalPlayer.h"

#include "base/Format.h"
#include "base/Sort.h"
#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/Aim.h"
#include "engine/controls/ScreenBox.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextField.h"
#include "engine/device/Screen.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "presentation/cutscenes/GameEndCutsceneManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "screens/equip/PerkSelectItemUI.h"
#include "screens/story/StageDetailsChallengeUI.h"
#include "support/PractisedPlayer.h"
#include "support/SteppedGame.h"
#include "text/SmartText.h"
#include "utils/Constants.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <limits>
#include <utility>

using engine::InputQueue;
using engine::SceneObject;

namespace
{

constexpr int StagesToLearn = 4;      // until hands are practised
constexpr int LossesToThinkAbout = 4; // before the player sees to something else
constexpr int Certainly = 100;        // more than any weapon's power

/// How challenges name what can be chosen; the rest lies on the road.
constexpr std::pair<std::string_view, WeaponClass> ClassesInWords[] = {
    {"critical", WeaponClass::RIFLE},         {"a pistol", WeaponClass::PISTOL},
    {"shotgun", WeaponClass::SHOTGUN},        {"assault rifle", WeaponClass::ASSAULT_RIFLE},
    {"launcher", WeaponClass::ASSAULT_RIFLE}, {"submachine gun", WeaponClass::SMG},
    {"a heavy weapon", WeaponClass::SHOTGUN},
};

// Several objects can share a path; the first that can be aimed at is taken. Null therefore means
// that none exists or that none can be hit at present.
SceneObject* InReach(std::string_view path)
{
    for (SceneObject* control : engine::FindAllByPath(path))
        if (engine::Aim::At(*control).point)
            return control;
    return nullptr;
}

// Tried in this order, so the frame's Run wins over Back when both can be hit.
SceneObject* WayBack()
{
    for (const char* name : {"Frame/Run", "Back", "Close"})
        if (SceneObject* control = InReach(name))
            return control;
    return nullptr;
}

// Does not ask whether the control can be hit, and compares it with all objects on that path, as
// there may be more than one.
bool IsCalled(const SceneObject& control, std::string_view path)
{
    return std::ranges::count(engine::FindAllByPath(path), &control) > 0;
}

// Both numbers count from 0 in the code and from 1 in the names: chapter 0, stage 4 is
// "Chapter01/Stage5".
std::string NodeOf(const StoryStage& stage)
{
    return base::Format("Chapter{0:00}/Stage{1}", stage.chapter + 1, stage.stage + 1);
}

// In a chapter of ten stages {0, 9} is followed by {1, 0}. The caller has to stop before the story
// ends, as the loop in StageToPlay does at the newest stage.
StoryStage After(const StoryStage& stage)
{
    const auto& chapter = SteppedGame::Profile().ChapterProgress()[static_cast<size_t>(stage.chapter)];
    const bool isLast = stage.stage + 1 == chapter.ChapterDefinition().NumStages();
    return isLast ? StoryStage{stage.chapter + 1, 0} : StoryStage{stage.chapter, stage.stage + 1};
}

bool IsTaken(const EquipWeaponItemUI& card)
{
    const SceneObject& object = *card.GetObject();
    return object.FindChild("First")->ActiveSelf() || object.FindChild("Second")->ActiveSelf();
}

int MissingStars(const ChapterProgress& chapter, int stage)
{
    int missing = 0;
    for (int star = 0; star < Constants::ChallengesPerStage; ++star)
        missing += !chapter.IsChallengeComplete(stage, star, false);
    return missing;
}

int MissingStars(const ChapterProgress& chapter)
{
    int missing = 0;
    for (int stage = 0; stage < chapter.ChapterDefinition().NumStages(); ++stage)
        missing += MissingStars(chapter, stage);
    return missing;
}

} // namespace

void LoyalPlayer::Play()
{
    // Write and WatchEnding step the game themselves when they return true, so NewPlayer must not
    // act in the same call. Neither is asked before the context is initialised, because
    // WatchEnding reads from it.
    if (!GameContext::Initialised() || (!Write() && !WatchEnding()))
        NewPlayer::Play();
}

void LoyalPlayer::ScrollTo(const SceneObject& card)
{
    const float middle = static_cast<float>(engine::Screen::Height()) / 2;
    // The pointer goes to the middle first, so that the wheel turns over the page. One call
    // scrolls only a little; callers come back until the card is in reach.
    InputQueue::Add(engine::MouseMoveEvent{{static_cast<float>(engine::Screen::Width()) / 2, middle}});
    InputQueue::Add(engine::MouseScrollEvent{engine::ScreenBox(card).Middle().y < middle ? -0.5f : 0.5f});
}

/// Their name, for the boards.
bool LoyalPlayer::Write()
{
    if (SteppedGame::TopScreen() != "NameEntryPopup")
        return false;
    const auto fields = engine::FindAllByPath("NameEntryPopup/Content/Panel/Space/Field");
    // Until the field is being edited the frame is left to NewPlayer.
    if (fields.empty() || !fields.front()->GetComponent<engine::TextField>()->IsEditing())
        return false;
    InputQueue::Add(engine::TextEvent{"Ingrid"});
    // A frame of its own for the text, before Return confirms it.
    m_game.Step();
    m_game.Hit({engine::Key::Return});
    return true;
}

/// It asks for one shot.
bool LoyalPlayer::WatchEnding()
{
    const auto ending = GameContext::Instance()->GameEndCutsceneManager;
    if (!ending || !ending->CutscenePlaying())
        return false;
    SceneObject* control = InReach("HUD/GameEndShoot");
    if (!control)
        control = InReach("CreditsPopup/Content/Close");
    m_game.Step();
    // Aimed at again, since the control may have gone out of reach during the step. The method
    // returns true even without a click, so that no menu choice is made while the ending plays.
    if (control && engine::Aim::At(*control).point)
        m_game.ClickAt(*control);
    return true;
}

SceneObject* LoyalPlayer::Choose(const Controls& controls)
{
    const std::string screen = SteppedGame::TopScreen();
    if (SteppedGame::World() && InReach("Retry/First"))
        return ChooseAfterLoss();
    if (screen == "StageSelect")
        return ChooseOnMap();
    if (screen.starts_with("ArmoryWeapon"))
        return ChooseInArmory();
    if (screen == "PreRunEquip")
        return ChooseWeapons(controls);
    if (screen == "RateGamePopup" && InReach("Review/Buttons/Second"))
        return InReach("Review/Buttons/Second"); // the other leads out of the game
    SceneObject* next = nullptr;
    if (screen == "Hub")
        next = InReach(m_road == Road::SideStory ? "Cards/SideStories"
                       : m_road == Road::Event   ? "Cards/EventEasy"
                       : m_road == Road::Daily   ? "Cards/Daily"
                                                 : "Cards/Story");
    // On the hub this also serves when the road's own card cannot be hit. WayBack is the last
    // resort, and null is returned if that finds nothing either.
    if (!next && IsOnWay(screen))
        next = NewPlayer::Choose(controls);
    return next ? next : WayBack();
}

void LoyalPlayer::Press(SceneObject& control)
{
    const bool isRetry = IsCalled(control, "Retry/First");
    const bool isRun = IsCalled(control, "PreRunEquip/Play");
    if (isRetry || IsCalled(control, "Retry/Second"))
    {
        // A loss counts whichever button is pressed, but only on the newest stage. Leaving with no
        // weapon to improve asks for an easier stage, which NoteRun turns into a step back at the
        // next start.
        m_losses += IsOnNewest();
        m_wantsEasierStage = !isRetry && !WeaponToImprove();
    }
    if (IsCalled(control, "StageDetails/Next"))
        ReadChallenges();
    if (isRun)
    {
        // Recorded when Play is pressed, as the choice is final then. WeaponToImprove considers
        // only these weapons until the next time.
        m_carried.clear();
        for (const EquipWeaponItemUI* card : engine::FindComponents<EquipWeaponItemUI>())
            if (IsTaken(*card))
                m_carried.insert(card->WeaponDefinition()->Name());
        // Looked at when Play is pressed, not on a retry.
        if (Learns && StoryStage::Newest(SteppedGame::Profile()).IndexInStory() >= StagesToLearn)
            PlayRunsWith(std::make_unique<PractisedPlayer>());
    }
    if (isRun || isRetry)
        NoteRun();
    NewPlayer::Press(control);
}

void LoyalPlayer::NoteRun()
{
    WatchesCutscenes = false;
    if (m_road != Road::Story && m_road != Road::Stars)
        return;
    // The first start of a stage gives 1 and a retry 2, so cutscenes are watched only the first
    // time.
    const int run = ++m_runs[SteppedGame::Profile().GetValue(ProfileKeys::RunStageIndex)];
    WatchesCutscenes = run == 1;
    if (run == 1 && IsOnNewest())
        m_losses = 0;
    // The wish is cleared as it is counted, so retries of the easier stage add no further steps
    // back.
    m_stepsBack += std::exchange(m_wantsEasierStage, false);
}

bool LoyalPlayer::IsOnNewest()
{
    const PlayerProfile& profile = SteppedGame::Profile();
    return profile.GetValue(ProfileKeys::RunStageIndex).ToInt32() == StoryStage::Newest(profile).IndexInStory();
}

SceneObject* LoyalPlayer::ChooseAfterLoss() const
{
    const bool isStory = m_road == Road::Story || m_road == Road::Stars;
    // The count goes up only when a button is pressed, so it still reads 3 at the fourth loss on
    // the newest stage: three retries, then away. A weapon that can be improved sends the player
    // away at once.
    const bool thinks = isStory && (WeaponToImprove() || m_losses % LossesToThinkAbout == LossesToThinkAbout - 1);
    return InReach(thinks ? "Retry/Second" : "Retry/First");
}

SceneObject* LoyalPlayer::ChooseOnMap() const
{
    if (m_road != Road::Story && m_road != Road::Stars)
        return InReach("Frame/Run");
    if (WeaponToImprove())
        return InReach("Frame/Weapons");
    const StoryStage stage = StageToPlay();
    const std::string path = NodeOf(stage);
    SceneObject* node = InReach(path);
    // When not even the frame can be hit, null is returned and the map is left alone.
    if (node || !InReach("Frame/Run"))
        return node;
    constexpr size_t lengthOfWord = 8; // "CHAPTER "
    const std::string heading = SteppedGame::TextOf("StageSelect/Content/Chapter/Heading");
    // "CHAPTER 2" leaves "2", which is chapter 1 counted from 0; if chapter 0 is wanted, Previous
    // is pressed.
    if (const int shown = std::atoi(heading.substr(lengthOfWord).c_str()) - 1; shown != stage.chapter)
        return InReach(shown < stage.chapter ? "StageSelect/Content/Chapter/Next"
                                             : "StageSelect/Content/Chapter/Previous");
    // The chapter is right here and only the node is out of reach. After the arrow key null is
    // returned, and the next call looks for the node again.
    const float x = engine::ScreenBox(*engine::FindAllByPath(path).at(0)).Middle().x;
    const bool isToTheLeft = x < 0.5f * static_cast<float>(engine::Screen::Width());
    m_game.Hit({isToTheLeft ? engine::Key::LeftArrow : engine::Key::RightArrow}); // the map goes along
    return nullptr;
}

SceneObject* LoyalPlayer::ChooseInArmory() const
{
    const WeaponDefinition* weapon = WeaponToImprove();
    const int shown = SteppedGame::Profile().GetValue(ProfileKeys::UIArmorySelectedWeapon);
    // The best weapon is worked out anew on each call, so once an upgrade makes another the best,
    // or none affordable, the page is left.
    if (SteppedGame::TopScreen() == "ArmoryWeaponDetails")
        return weapon && weapon->m_weaponIndex == shown ? InReach("OnStats/Upgrade") : InReach("Content/Back");
    if (!weapon)
        return InReach("Frame/Run");
    const std::string path = "Cards/" + weapon->Name();
    if (SceneObject* card = InReach(path))
        return card;
    // The card exists but is out of reach; it is looked for again after the scroll.
    if (const std::vector<SceneObject*> cards = engine::FindAllByPath(path); !cards.empty())
        ScrollTo(*cards.front());
    return nullptr;
}

/// The one that is liked best first; it may have to take the place of another.
SceneObject* LoyalPlayer::ChooseWeapons(const Controls& controls) const
{
    struct Card
    {
        SceneObject* control;
        int liking;
        bool isTaken;
    };
    std::vector<Card> cards;
    for (SceneObject* control : controls)
    {
        const auto* perk = control->GetComponent<PerkSelectItemUI>();
        if (perk && perk->AmmoType() != AmmoType::STANDARD)
            return control; // the menu of ammunition is open
        if (const auto* card = control->GetComponent<EquipWeaponItemUI>(); card && card->WeaponDefinition())
            cards.push_back({control, LikingFor(*card->WeaponDefinition()), IsTaken(*card)});
    }
    // Stable, so that equally liked cards keep their order from call to call.
    base::StableSort(cards, [](const Card& a, const Card& b) { return a.liking > b.liking; });
    SceneObject* play = InReach("PreRunEquip/Play");
    if (m_wantedClass && !cards.empty() && !cards.front().control->FindChild("First")->ActiveSelf())
    {
        // The first hand does the work: both are emptied for it.
        const auto taken = std::ranges::find(cards, true, &Card::isTaken);
        // If the favourite is in the second hand and another weapon in the first, the favourite is
        // pressed, then the other, and then the favourite again, which now goes into the empty
        // first hand.
        return (taken == cards.end() ? cards.front() : *taken).control;
    }
    if (!cards.empty() && !cards.front().isTaken)
    {
        // Searched from the end, this is the least liked weapon in hand. It is given up while Play
        // can be hit; otherwise the favourite itself is pressed.
        const auto worst = std::ranges::find(cards.rbegin(), cards.rend(), true, &Card::isTaken);
        return play && worst != cards.rend() ? worst->control : cards.front().control;
    }
    if (!play)
    {
        // Without Play in reach the best card not yet taken is added.
        const auto next = std::ranges::find(cards, false, &Card::isTaken);
        return next == cards.end() ? nullptr : next->control;
    }
    // Pressing an unloaded slot opens the menu that the loop above answers with the first
    // ammunition that is not standard.
    for (const char* slot : {"Loadout/First/Slot/Perk/Ammo", "Loadout/Second/Slot/Perk/Ammo"})
        if (SceneObject* ammunition = InReach(slot); ammunition && !ammunition->FindChild("Face/Loaded")->ActiveSelf())
            return ammunition;
    return play;
}

int LoyalPlayer::LikingFor(const WeaponDefinition& weapon) const
{
    // Returned before the class is looked at, so the wanted class does not lift such a weapon.
    if (Utils::GetWeaponCurrentLevel(weapon, false) < 0)
        return -1;
    // In the wanted class a power of 3 becomes 103 and beats a 40 from another class.
    return Utils::GetWeaponCurrentPower(weapon, false) + (weapon.m_class == m_wantedClass ? Certainly : 0);
}

/// Of those that are still open, one may ask for a weapon. On the way through the story others are for later.
void LoyalPlayer::ReadChallenges()
{
    // Cleared first, so that a wish from an earlier stage does not linger.
    m_wantedClass.reset();
    if (m_road != Road::Stars)
        return;
    for (const StageDetailsChallengeUI* row : engine::FindComponents<StageDetailsChallengeUI>())
    {
        // A later match replaces an earlier one, within a row and between rows.
        const std::string& words = row->GetObject()->FindChild("Label")->GetComponent<SmartText>()->GetText();
        if (!row->GetObject()->FindChild("Star")->ActiveSelf())
            for (const auto& [name, weaponClass] : ClassesInWords)
                if (words.find(name) != std::string::npos)
                    m_wantedClass = weaponClass;
    }
}

bool LoyalPlayer::IsOnWay(std::string_view screen) const
{
    if (screen == "DailyMode")
        return m_road == Road::Daily;
    if (screen == "EventSelect")
        return m_road == Road::Event;
    if (screen == "SideStorySelect")
        return m_road == Road::SideStory;
    if (screen == "EventStageSelect")
        return m_road ==
               (GameContext::Instance()->SurvivalEventManager->IsSideStoryEvent() ? Road::SideStory : Road::Event);
    // Other screens, the hub among them, are on the way for all roads.
    return true;
}

/// The newest, or the least played of those where stars are missing.
StoryStage LoyalPlayer::StageToPlay() const
{
    const StoryStage newest = StoryStage::Newest(SteppedGame::Profile());
    if (m_road == Road::Story && !m_wantsEasierStage)
        return newest;
    const auto& chapters = SteppedGame::Profile().ChapterProgress();
    // With 0, 5 and 2 stars missing the first chapter is nearest; among equals min_element gives
    // the earliest. There has to be at least one chapter, as the result is dereferenced below.
    const auto nearest = std::ranges::min_element(chapters, {}, [](const auto& chapter) {
        return chapter.EliteModeUnlocked() ? 0 : MissingStars(chapter); // the last stage of all has none to give
    });
    const int chapter = static_cast<int>(nearest - chapters.begin());
    if (m_road == Road::Stars && nearest->EliteModeUnlocked())
        return {chapter, 0};
    // Stays the newest stage if no earlier one fits.
    StoryStage choice = newest;
    int fewestRuns = std::numeric_limits<int>::max();
    for (StoryStage stage; stage.IndexInStory() < newest.IndexInStory(); stage = After(stage))
    {
        const auto runs = m_runs.find(stage.IndexInStory());
        const int count = runs == m_runs.end() ? 0 : runs->second;
        const bool isMissingStars = MissingStars(chapters[static_cast<size_t>(stage.chapter)], stage.stage) > 0;
        // The comparison keeps the earliest of equals: if three stages with missing stars had 2, 1
        // and 1 runs, the second is chosen. On the road to the stars only the nearest chapter
        // counts.
        if (!isMissingStars || count >= fewestRuns || (m_road == Road::Stars && stage.chapter != chapter))
            continue;
        choice = stage;
        fewestRuns = count;
    }
    return choice;
}

// The strongest carried weapon whose next level can be paid for now, or null. Between equal powers
// the first in the list stays.
const WeaponDefinition* LoyalPlayer::WeaponToImprove() const
{
    const WeaponDefinition* best = nullptr;
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true, .availableOnly = true}))
    {
        if (!m_carried.contains(weapon->Name()) || !Utils::CanUpgradeWeapon(*weapon))
            continue;
        const int level = Utils::GetWeaponCurrentLevel(*weapon, false);
        // The next level is looked up only after CanUpgradeWeapon has agreed above.
        if (weapon->GetWeaponLevel(level + 1).m_unlockCost.CanAfford() &&
            (!best || Utils::GetWeaponCurrentPower(*weapon, false) > Utils::GetWeaponCurrentPower(*best, false)))
            best = weapon.get();
    }
    return best;
}
