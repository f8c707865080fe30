#include "tutorial/BadgeSuppressions.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "tutorial/NUFManager.h"
#include "tutorial/NUFStepBase.h"

#include <algorithm>

namespace
{

const BadgeSuppressions* OfRunningStep()
{
    const auto game = GameContext::Instance();
    const NUFManager* tutorial = game ? game->NUFManager.get() : nullptr;
    const NUFStepBase* step = tutorial ? tutorial->CurrentStep() : nullptr;
    return step ? &step->BadgesToSuppress() : nullptr;
}

} // namespace

void BadgeSuppressions::Describe(engine::TypeBuilder<BadgeSuppressions>& type)
{
    type.Field("m_supressAll", &BadgeSuppressions::m_supressAll)
        .Field("m_frameButtons", &BadgeSuppressions::m_frameButtons)
        .Field("m_frameRunButton", &BadgeSuppressions::m_frameRunButton)
        .Field("m_armoryTabs", &BadgeSuppressions::m_armoryTabs);
}

bool BadgeSuppressions::ShouldSuppress(FrameButton button) const
{
    return m_supressAll || std::ranges::count(m_frameButtons, button) > 0;
}

bool BadgeSuppressions::ShouldSuppress(ArmoryTab tab) const
{
    return m_supressAll || std::ranges::count(m_armoryTabs, tab) > 0;
}

bool BadgeSuppressions::ShouldSuppressBadging(FrameButton button)
{
    const BadgeSuppressions* badges = OfRunningStep();
    return badges && badges->ShouldSuppress(button);
}

bool BadgeSuppressions::ShouldSuppressBadging(ArmoryTab tab)
{
    const BadgeSuppressions* badges = OfRunningStep();
    return badges && badges->ShouldSuppress(tab);
}

bool BadgeSuppressions::ShouldSuppressRunButtonBadge()
{
    const BadgeSuppressions* badges = OfRunningStep();
    return badges && badges->m_frameRunButton;
}
