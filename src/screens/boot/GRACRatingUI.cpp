/*
 * Shows the notice only if the language is Korean while the game boots, judged anew each time the
 * component is enabled.
 */
#include "screens/boot/GRACRatingUI.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "text/Localisation.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

void GRACRatingUI::Describe(engine::TypeBuilder<GRACRatingUI>& type)
{
    type.Field("m_gracObject", &GRACRatingUI::m_gracObject);
}

void GRACRatingUI::OnEnable()
{
    if (!m_gracObject)
        m_gracObject = GetObject();
    const auto game = GameContext::Instance();
    // A missing context or UI manager counts as booting, since this can be enabled before they
    // exist.
    const bool isBooting = !game || !game->UIManager || game->UIManager->CurrentFlowID() == Constants::BootSceneName;
    const Localisation* texts = Localisation::Instance();
    m_gracObject->SetActive(isBooting && texts && texts->CurrentLanguage() == "korean");
}
