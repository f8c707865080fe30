/*
 * Shows which ending has been opened, as set through SetContents before the popup opens, with the
 * matching node and the player's total of challenges. Its button leaves a request on the stage
 * select screen and closes the popup; the screen itself acts on the request later.
 */
#include "screens/story/unlocks/PopupEndingUnlocked.h"

#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "screens/story/StageSelectScreen.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

void PopupEndingUnlocked::Describe(engine::TypeBuilder<PopupEndingUnlocked>& type)
{
    type.Field("m_heading", &PopupEndingUnlocked::m_heading)
        .Field("m_normalNode", &PopupEndingUnlocked::m_normalNode)
        .Field("m_eliteNode", &PopupEndingUnlocked::m_eliteNode)
        .Field("m_challengesCompleteText", &PopupEndingUnlocked::m_challengesCompleteText)
        .Field("m_totalChallengesText", &PopupEndingUnlocked::m_totalChallengesText)
        .Method("GoThereNowOnClick", &PopupEndingUnlocked::GoThereNowOnClick);
}

void PopupEndingUnlocked::OnPopupEnter()
{
    // The ending's number picks the text: 2 gives the key ENDING_UNLOCKED_HEADING_2.
    LocaliseTextExtensions::SetText(m_heading, StringUtils::Format("ENDING_UNLOCKED_HEADING_{0}", s_endingUnlocked));
    // At most one node is on; an ending that is neither of the two constants hides both.
    m_normalNode->SetActive(s_endingUnlocked == NormalEnding);
    m_eliteNode->SetActive(s_endingUnlocked == EliteEnding);
    // The player has just reached all of them.
    const std::string total =
        StringUtils::Format("{0:N0}", m_playerProfile->GetTotalNumStageChallengesCompleted().total);
    // One string serves both sides, so that the texts agree, as in "90" beside "/ 90".
    m_challengesCompleteText->SetText(total);
    m_totalChallengesText->SetText("/ " + total);
}

void PopupEndingUnlocked::GoThereNowOnClick()
{
    // The cast gives null if the screen isn't there or is of another type; then the popup just
    // closes.
    if (auto* map = dynamic_cast<StageSelectScreen*>(
            GameContext::Instance()->UIManager->GetUIScreen(Constants::StageSelectSceneName)))
        map->SetGotoFinalStageDetails(true);
    // The request is made before this, so it is already in place when the popup goes.
    ClosePopup();
}
