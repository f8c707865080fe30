/*
 * Fills one challenge row: an open challenge shows its icon, an empty bar and its gold reward, a
 * completed one its star and a full bar. Init may be called again on the same row to refresh it.
 * The row remembers its challenge so that a language change can rewrite the description without a
 * new Init.
 */
#include "screens/story/StageDetailsChallengeUI.h"

#include "content/Definitions.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/challenges/ChallengeRewardDefinition.h"
#include "content/sprites/ChallengeSpriteDefinition.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"

void StageDetailsChallengeUI::Describe(engine::TypeBuilder<StageDetailsChallengeUI>& type)
{
    type.Field("m_challengeText", &StageDetailsChallengeUI::m_challengeText)
        .Field("m_challengeIncompleteImage", &StageDetailsChallengeUI::m_challengeIncompleteImage)
        .Field("m_challengeCompleteImage", &StageDetailsChallengeUI::m_challengeCompleteImage)
        .Field("m_challengeProgressFill", &StageDetailsChallengeUI::m_challengeProgressFill)
        .Field("m_goldReward", &StageDetailsChallengeUI::m_goldReward)
        .Field("m_challengeDefinitions", &StageDetailsChallengeUI::m_challengeDefinitions);
}

void StageDetailsChallengeUI::OnCreate()
{
    // Pairs with the removal in OnDestroy, so language changes reach the row only while it exists.
    Localisation::AddLanguageChangeHandler(*this);
}

void StageDetailsChallengeUI::OnDestroy()
{
    Localisation::RemoveLanguageChangeHandler(*this);
}

void StageDetailsChallengeUI::Init(const ChallengeDefinition* challenge, bool complete)
{
    GetObject()->SetActive(challenge != nullptr);
    if (!challenge)
        return;
    m_challengeDefinition = challenge;
    UpdateChallengeTextTranslation();
    // The icon is needed only while the challenge is open, since its image is hidden otherwise.
    // Without a matching sprite the image keeps what it had.
    if (!complete)
        if (const ChallengeSprite* icon = Utils::GetChallengeSpritesDefinition().FindByChallenge(*challenge))
            m_challengeIncompleteImage->SetSprite(icon->m_challengeSprite.get());
    m_challengeCompleteImage->SetActive(complete);
    m_challengeIncompleteImage->GetObject()->SetActive(!complete);
    m_challengeProgressFill->SetFillAmount(complete ? 1.0f : 0.0f);
    LocaliseTextExtensions::SetText(m_goldReward.get(),
                                    CurrencyHandler::GetCurrencyString(GetGoldRewardPerStage(), true));
    m_goldReward->GetObject()->Parent()->SetActive(!complete);
}

void StageDetailsChallengeUI::UpdateChallengeTextTranslation() const
{
    // A language change can arrive before Init has set a challenge.
    if (m_challengeDefinition)
        m_challengeText->SetText(m_challengeDefinition->GetTranslatedDescription());
}

int StageDetailsChallengeUI::GetGoldRewardPerStage() const
{
    // The amount depends on the stage index and the elite flag of the run, not on the row's own
    // challenge.
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    return m_challengeDefinitions->GetStoryChallengeReward(profile.GetValue(ProfileKeys::RunStageIndex),
                                                           profile.GetValue(ProfileKeys::RunPlayingEliteMode));
}
