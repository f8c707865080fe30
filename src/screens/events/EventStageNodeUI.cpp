/*
 * Fills one stage's place on an event map: number and link, play button, points to earn, crate and
 * lent equipment. Init sets it all for one state and runs the other steps in a fixed order, since
 * later ones read what earlier ones left: the button's interactable flag, the crate's visibility
 * and the text key in m_content. Both buttons hand their click to the EventStageSelect given to
 * Init, so none may be pressed before it ran.
 */
#include "screens/events/EventStageNodeUI.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "screens/events/EventParts.h"
#include "screens/events/EventStageSelect.h"
#include "screens/rewards/RewardParts.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"

#include <algorithm>
#include <cmath>
#include <utility>

using EventParts::Number;
using LocaliseTextExtensions::SetText;

void EventStageChallengeEntryUI::Describe(engine::TypeBuilder<EventStageChallengeEntryUI>& type)
{
    type.Field("m_container", &EventStageChallengeEntryUI::m_container)
        .Field("m_icon", &EventStageChallengeEntryUI::m_icon)
        .Field("m_titleText", &EventStageChallengeEntryUI::m_titleText)
        .Field("m_scoreMultiplierContainer", &EventStageChallengeEntryUI::m_scoreMultiplierContainer)
        .Field("m_scoreMultiplierText", &EventStageChallengeEntryUI::m_scoreMultiplierText)
        .Field("m_scorePointText", &EventStageChallengeEntryUI::m_scorePointText);
}

// A hidden row returns before its texts and keeps the old ones. A multiplier of 0 hides the
// multiplier's container, and an empty title leaves the present title.
void EventStageChallengeEntryUI::Invalidate(bool active, const std::string& title, float scoreMultiplier,
                                            int scoreValue) const
{
    m_container->SetActive(active);
    if (!active)
        return;
    if (!title.empty())
        SetText(m_titleText, title);
    if (m_scoreMultiplierContainer)
        m_scoreMultiplierContainer->SetActive(scoreMultiplier > 0.0f);
    SetText(m_scoreMultiplierText, StringUtils::Format("{0}x", scoreMultiplier));
    SetText(m_scorePointText, "EVENT_POINTS", {Number(scoreValue)});
}

void EventStageNodeUI::Describe(engine::TypeBuilder<EventStageNodeUI>& type)
{
    type.Field("m_animator", &EventStageNodeUI::m_animator)
        .Field("m_flagRoot", &EventStageNodeUI::m_flagRoot)
        .Field("m_stageNumText", &EventStageNodeUI::m_stageNumText)
        .Field("m_linkToNext", &EventStageNodeUI::m_linkToNext)
        .Field("m_playButton", &EventStageNodeUI::m_playButton)
        .Field("m_weaponTrialNode", &EventStageNodeUI::m_weaponTrialNode)
        .Field("m_weaponTrialGunIcon", &EventStageNodeUI::m_weaponTrialGunIcon)
        .Field("m_companionTrialCompanionIcon", &EventStageNodeUI::m_companionTrialCompanionIcon)
        .Field("m_flashlightIcon", &EventStageNodeUI::m_flashlightIcon)
        .Field("m_stageUI", &EventStageNodeUI::m_stageUI)
        .Field("m_stageTitleText", &EventStageNodeUI::m_stageTitleText)
        .Field("m_distanceText", &EventStageNodeUI::m_distanceText)
        .Field("m_stageCompleteChallengeUI", &EventStageNodeUI::m_stageCompleteChallengeUI)
        .Field("m_weapon01KillsChallengeUI", &EventStageNodeUI::m_weapon01KillsChallengeUI)
        .Field("m_weapon02KillsChallengeUI", &EventStageNodeUI::m_weapon02KillsChallengeUI)
        .Field("m_companionKillsChallengeUI", &EventStageNodeUI::m_companionKillsChallengeUI)
        .Field("m_otherKillsChallengeUI", &EventStageNodeUI::m_otherKillsChallengeUI)
        .Field("m_partsText", &EventStageNodeUI::m_partsText)
        .Field("m_lockboxContainer", &EventStageNodeUI::m_lockboxContainer)
        .Field("m_lockboxSmallIcon", &EventStageNodeUI::m_lockboxSmallIcon)
        .Field("m_lockboxMediumIcon", &EventStageNodeUI::m_lockboxMediumIcon)
        .Field("m_lockboxLargeIcon", &EventStageNodeUI::m_lockboxLargeIcon)
        .Field("m_lockboxItemsIcon", &EventStageNodeUI::m_lockboxItemsIcon)
        .Field("m_treatsIcon", &EventStageNodeUI::m_treatsIcon)
        .Field("m_vipIcon", &EventStageNodeUI::m_vipIcon)
        .Field("m_crateUI", &EventStageNodeUI::m_crateUI)
        .Field("m_crateContentsText", &EventStageNodeUI::m_crateContentsText)
        .Field("m_collectCrateButton", &EventStageNodeUI::m_collectCrateButton)
        .Field("m_crateImages", &EventStageNodeUI::m_crateImages)
        .Method("StageButtonOnClick", &EventStageNodeUI::StageButtonOnClick)
        .Method("CrateButtonOnClick", &EventStageNodeUI::CrateButtonOnClick);
}

void EventStageNodeUI::StageButtonOnClick()
{
    m_eventStageSelect->PlayOnClick();
}

void EventStageNodeUI::CrateButtonOnClick()
{
    m_eventStageSelect->CollectMilestoneCrateOnClick();
}

void EventStageNodeUI::Init(EventStageSelect& screen, const EventDefinition& event, const EventProgress& progress,
                            int stageIndex, const State& state)
{
    m_eventStageSelect = &screen;
    const std::shared_ptr<const EventStageDefinition> stage = event.GetStage(stageIndex);
    LocaliseTextExtensions::SetParameters(m_stageTitleText, {stageIndex + 1});
    SetText(m_stageNumText, std::to_string(stageIndex + 1));
    // Stages behind the player lose flag and number, except one whose crate is being collected.
    // With CurrentStage() at 3, indexes 0 to 2 hide them and 3 onwards show them.
    const bool isVisible = stageIndex >= progress.CurrentStage() || state.collectsCrate;
    m_flagRoot->SetActive(isVisible);
    m_stageNumText->GetObject()->SetActive(isVisible);
    // Of 5 stages, indexes 0 to 3 show a link and the last does not.
    if (m_linkToNext)
        m_linkToNext->SetActive(stageIndex < event.GetNumStages() - 1);
    m_playButton->SetInteractable(state.canPlay);
    const bool isSideStory = Game::Events().IsSideStoryEvent();
    m_animator->SetBool("StoryCTA", state.canPlay && isSideStory);
    m_animator->SetBool("CTA", state.canPlay && !isSideStory); // the map may have been a side story's before

    // The stage's own text key goes first, the event's is the fallback. It must be set before
    // InitCrateUI and InitLockbox, as ShowCrateContents reads it.
    m_content = stage->ContentName();
    if (m_content.empty())
        m_content = event.GetContentName(false);
    const bool hasCrate = stage->HasStageLockbox() && !state.hasOpenedCrate &&
                          !progress.DifficultyComplete(Game::Events().SelectedDifficultyTierIndex());
    InitStageUI(event, progress, *stage, state.canPlay);
    InitCrateUI(*stage, hasCrate, state.collectsCrate);
    InitLockbox(*stage, hasCrate && state.canPlay);
    // Set here too, because InitCrateUI returns before the button when it shows no crate.
    m_collectCrateButton->SetActive(state.collectsCrate);
    // Has to come after InitCrateUI, whose crate takes the room of the icons, and after the flag
    // was set above, which a lent item switches off again.
    InitForceEquipUI(*stage, isVisible);
    // m_hasSounds becomes true on the first Init, so later ones do not add the sounds again.
    if (!std::exchange(m_hasSounds, true))
        ButtonAudioTrigger::AddButtonSoundsToHierarchy(*GetObject());
}

// The stage

void EventStageNodeUI::InitStageUI(const EventDefinition& event, const EventProgress& progress,
                                   const EventStageDefinition& stage, bool show) const
{
    m_stageUI->SetActive(show);
    if (!show)
        return;
    const LevelDefinitionHeader* header = EventParts::HeaderOf(stage);
    // Without a header the length is 0, which hides the distance.
    const int length = header ? header->m_runLength : 0;
    m_distanceText->GetObject()->SetActive(length > 0);
    SetText(m_distanceText, Number(length) + Localisation::Translate("DISTANCE_POSTFIX"));
    const auto lowestValue = static_cast<float>(event.GetZombiePointValue(ZombieProxy::Trivial));
    // The product is cut to whole points: a multiplier of 1.5 on a value of 5 gives 7.5, so 7. The
    // challenges build on the 7.
    const auto pointsOfAKill = static_cast<int>(Game::Events().GetKillPointsMultiplier(stage) * lowestValue);
    const bool hasPoints = Game::Events().IsCommonEvent(); // a side story counts none
    m_stageCompleteChallengeUI.Invalidate(hasPoints, Localisation::Translate("EVENT_STAGE_COMPLETE_SCORE"), 0.0f,
                                          stage.m_pointsForCompletion);
    ShowChallenges(progress, pointsOfAKill);
    m_otherKillsChallengeUI.Invalidate(hasPoints, Localisation::Translate("EVENT_OTHER_WEAPON_KILLS"), 0.0f,
                                       pointsOfAKill);
}

void EventStageNodeUI::ShowChallenges(const EventProgress& progress, int pointsOfAKill) const
{
    const EventStageChallengeEntryUI* rows[] = {&m_weapon01KillsChallengeUI, &m_weapon02KillsChallengeUI,
                                                &m_companionKillsChallengeUI};
    // The order matches the rows, so an ammunition challenge can land in a row for weapons or the
    // companion: if only the first weapon challenge is set, it takes the second row. When all
    // three are taken it is not shown.
    const EventChallenge* challenges[] = {progress.GetWeaponChallenge(0), progress.GetWeaponChallenge(1),
                                          progress.GetCompanionChallenge()};
    // That of an ammunition takes the first free place, if there is one.
    if (const auto free = std::ranges::find(challenges, nullptr); free != std::end(challenges))
        *free = progress.GetAmmoChallenge();
    for (size_t i = 0; i < std::size(rows); ++i)
        if (const EventChallenge* challenge = challenges[i])
        {
            rows[i]->m_icon->SetSprite(challenge->GetIcon());
            // The bonus is rounded up, whereas the plain points were cut: 7 points with a bonus of
            // 1.5 give 10.5, so the row shows 11.
            rows[i]->Invalidate(
                true, challenge->GetChallengeString(), challenge->m_bonusMultiplier,
                static_cast<int>(std::ceil(challenge->m_bonusMultiplier * static_cast<float>(pointsOfAKill))));
        }
        else
            rows[i]->Hide();
}

// Its crate

void EventStageNodeUI::ShowCrateContents(engine::Ref<engine::Graphic> text, const EventStageDefinition& stage) const
{
    // A negative minimum marks a crate described by the total quantity of its prizes. Otherwise
    // m_content is the text key and the minimum its parameter.
    if (stage.NumGachaPrizesMin() < 0)
        SetText(text, "CUSTOM_CRATE_CONTENTS", {stage.PrizesTotalQuantity()});
    else
        SetText(text, m_content, {stage.NumGachaPrizesMin()});
}

void EventStageNodeUI::InitLockbox(const EventStageDefinition& stage, bool show) const
{
    ShowCrateContents(m_partsText, stage);
    m_partsText->GetObject()->SetActive(show);
    m_lockboxContainer->SetActive(show);
    // Each icon has a different value, so at most one fits the stage. The loop visits them all to
    // switch off an icon left on by an earlier Init.
    const std::pair<engine::Ref<engine::SceneObject>, PrizeGraphic> icons[] = {
        {m_lockboxSmallIcon, PrizeGraphic::Small}, {m_lockboxMediumIcon, PrizeGraphic::Medium},
        {m_lockboxLargeIcon, PrizeGraphic::Large}, {m_lockboxItemsIcon, PrizeGraphic::Items},
        {m_treatsIcon, PrizeGraphic::Treats},      {m_vipIcon, PrizeGraphic::VIP}};
    for (const auto& [icon, graphic] : icons)
        if (icon)
            icon->SetActive(show && stage.m_prizeGraphic == graphic);
}

void EventStageNodeUI::InitCrateUI(const EventStageDefinition& stage, bool show, bool collect) const
{
    m_crateUI->SetActive(show);
    if (!show)
        return;
    // The images follow the enum's values from 1 on: value 2 shows m_crateImages[1], while 0 or a
    // value past the list shows none. Reordering either side changes the picture.
    for (size_t i = 0; i < m_crateImages.size(); ++i)
        m_crateImages[i]->SetActive(static_cast<size_t>(stage.m_prizeGraphic) == i + 1);
    m_collectCrateButton->SetActive(collect);
    ShowCrateContents(m_crateContentsText, stage);
}

// What it lends, and its darkness

void EventStageNodeUI::InitForceEquipUI(const EventStageDefinition& stage, bool visible) const
{
    using enum EventStageDefinition::IconOverride;
    // The first slot with an index of 0 or more counts, so {-1, 12} gives 12. With none, -1 stands
    // for no weapon.
    const auto weapon = std::ranges::find_if(stage.m_weaponSlots, [](int index) { return index >= 0; });
    const int weaponId = weapon != stage.m_weaponSlots.end() ? *weapon : -1;
    // Without an override both kinds may show; with one, only its own kind. Flashlight thus rules
    // out both.
    const auto mayShow = [icon = stage.m_nodeIconOverride](auto kind) { return icon == None || icon == kind; };
    const bool isForced = visible && Game::Events().UseForceEquippedSlots();
    const bool lendsWeapon = isForced && weaponId >= 0 && mayShow(ForceEquipWeapon);
    const bool lendsCompanion = isForced && stage.m_companionSlot >= 0 && mayShow(ForceEquipCompanion);
    // A visible crate displaces only the two icons; the trial node and the animator's flag depend
    // on lends alone.
    const bool hasRoom = !m_crateUI->ActiveSelf();

    const bool lends = lendsWeapon || lendsCompanion;
    m_weaponTrialNode->SetActive(lends);
    m_animator->SetBool("WeaponTrial", lends);
    if (lends)
        m_flagRoot->SetActive(false);
    m_companionTrialCompanionIcon->GetObject()->SetActive(lendsCompanion && hasRoom);
    if (lendsCompanion)
        m_companionTrialCompanionIcon->SetSprite(Utils::GetCompanionSprites(stage.m_companionSlot).LogoSprite());
    // When a stage lends both, the companion's icon wins.
    m_weaponTrialGunIcon->GetObject()->SetActive(lendsWeapon && !lendsCompanion && hasRoom);
    if (const WeaponSprites* sprites = lendsWeapon ? RewardParts::SpritesOf(weaponId) : nullptr)
        m_weaponTrialGunIcon->SetSprite(sprites->HUDSprite());

    const LevelDefinitionHeader* header = EventParts::HeaderOf(stage);
    // Takes both the stage's choice of this icon and a level marked for the flashlight; a missing
    // header counts as not dark.
    const bool isDark = stage.m_nodeIconOverride == Flashlight && header && header->m_isFlashlight;
    m_flashlightIcon->SetActive(isDark);
    // On the playable stage, objects elsewhere under the node that bear the icon's name follow it.
    // This relies on the button's state set earlier in Init.
    if (m_playButton->Interactable())
        SetActiveRecursive(*GetObject(), m_flashlightIcon->Name(), isDark);
}

// A match does not end the search, so all objects of that name in the subtree change together, the
// starting object included.
void EventStageNodeUI::SetActiveRecursive(engine::SceneObject& object, std::string_view name, bool active)
{
    if (object.Name() == name)
        object.SetActive(active);
    for (engine::SceneObject* child : object.Children())
        SetActiveRecursive(*child, name, active);
}
