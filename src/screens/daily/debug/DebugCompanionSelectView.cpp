/*
 * Shows one companion with its picture, name and level, and reports a click on it. Init fills the
 * view and remembers the companion, which SelectOnClick then passes to whoever listens to
 * OnSelected.
 */
#include "screens/daily/debug/DebugCompanionSelectView.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"

#include <algorithm>

void DebugCompanionSelectView::Describe(engine::TypeBuilder<DebugCompanionSelectView>& type)
{
    type.Field("m_companionNameText", &DebugCompanionSelectView::m_companionNameText)
        .Field("m_companionImage", &DebugCompanionSelectView::m_companionImage)
        .Field("m_companionLevelText", &DebugCompanionSelectView::m_companionLevelText)
        .Method("SelectOnClick", &DebugCompanionSelectView::SelectOnClick);
}

void DebugCompanionSelectView::Init(::CompanionDefinition& companion)
{
    m_companionDefinition = &companion;
    const int index = companion.m_companionIndex;
    m_companionImage->SetSprite(Utils::GetCompanionSprites(index).BaseSprite());
    m_companionNameText->SetText(Utils::GetCompanionName(index));
    // Levels count from 0 but are shown from 1: a level of 4 reads "LVL 5", and a negative one is
    // raised to 0 and reads "LVL 1".
    m_companionLevelText->SetText(
        StringUtils::Format("LVL {0}", std::max(Utils::GetCompanionLevel(index, false), 0) + 1));
}

void DebugCompanionSelectView::SelectOnClick()
{
    // Init must have run before, as the companion is dereferenced here.
    OnSelected.Raise(*m_companionDefinition);
}
