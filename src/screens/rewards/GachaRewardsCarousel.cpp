/*
 * Fills a sideways row with one tile per prize and, in each late update, sizes and fades the tiles
 * by their distance from the middle. Either Initialise clears the old row and builds the new one;
 * the next late update picks the starting place, and after that the scroll position alone decides
 * which tile is largest and whose name is shown. Doubling is a coroutine that drives the same
 * scroll position from item to item, with m_showingDoubleUp keeping a second run out. Its normal
 * end and the skip both finish in EndDoubleUp.
 */
#include "screens/rewards/GachaRewardsCarousel.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/Layout.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/prizes/Prize.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/rewards/GachaItemUI.h"
#include "text/LocaliseTextExtensions.h"
#include "tutorial/NUFManager.h"

#include <algorithm>
#include <cmath>

using ArmoryParts::Show;
using engine::Clamp01;
using engine::Lerp;
using engine::NextFrame;
using engine::Routine;

void GachaRewardsCarousel::Describe(engine::TypeBuilder<GachaRewardsCarousel>& type)
{
    type.Field("m_scrollRect", &GachaRewardsCarousel::m_scrollRect)
        .Field("m_contents", &GachaRewardsCarousel::m_contents)
        .Field("m_itemTemplate", &GachaRewardsCarousel::m_itemTemplate)
        .Field("m_currentItemsName", &GachaRewardsCarousel::m_currentItemsName)
        .Field("m_skipButton", &GachaRewardsCarousel::m_skipButton)
        .Field("m_doneButton", &GachaRewardsCarousel::m_doneButton)
        .Field("m_shake_animator", &GachaRewardsCarousel::m_shake_animator)
        .Field("m_scaleStart", &GachaRewardsCarousel::m_scaleStart)
        .Field("m_scaleEnd", &GachaRewardsCarousel::m_scaleEnd)
        .Field("m_alphaStart", &GachaRewardsCarousel::m_alphaStart)
        .Field("m_alphaEnd", &GachaRewardsCarousel::m_alphaEnd)
        .Field("m_scaleDistance", &GachaRewardsCarousel::m_scaleDistance)
        .Field("m_textFullAlphaWidth", &GachaRewardsCarousel::m_textFullAlphaWidth)
        .Field("m_textAlphaFallOff", &GachaRewardsCarousel::m_textAlphaFallOff)
        .Field("m_doubleUpAnimDuration", &GachaRewardsCarousel::m_doubleUpAnimDuration)
        .Field("m_timeToScrollPerItem", &GachaRewardsCarousel::m_timeToScrollPerItem)
        .Method("DoubleUp", &GachaRewardsCarousel::DoubleUp)
        .Method("SkipDoubleUp", &GachaRewardsCarousel::SkipDoubleUp);
}

void GachaRewardsCarousel::Clear()
{
    for (const auto& item : m_gachaItems)
        if (item)
            engine::Destroy(item->GetObject());
    // Emptied together with the tiles, so no entry points at a destroyed one. The flag makes the
    // next late update choose a starting place for the new row.
    m_gachaItems.clear();
    m_hasInitialisedPosition = false;
}

GachaItemUI& GachaRewardsCarousel::AddItem()
{
    // The reference handed back is to the tile's component, not to the vector's slot, so it stays
    // good when the vector grows.
    m_gachaItems.emplace_back(engine::Instantiate(*m_itemTemplate, m_contents.get())->GetComponent<GachaItemUI>());
    return *m_gachaItems.back();
}

void GachaRewardsCarousel::Initialise(std::span<const GachaManager::DrawnItemDetails> items)
{
    Clear();
    for (const GachaManager::DrawnItemDetails& item : items)
        AddItem().SetItem(item, item.m_drawnItem.m_gachaSource);
    // During the weapon upgrade step of the tutorial the VIP items are left out: entry and tile go
    // together, so the row and its count stay in step.
    const NUFManager* tutorial = GameContext::Instance()->NUFManager.get();
    if (tutorial && tutorial->CurrentNUFStep() == NUFStep::UpgradeWeapon)
        std::erase_if(m_gachaItems, [](const auto& item) {
            if (item->IsVIP())
                engine::Destroy(item->GetObject());
            return item->IsVIP();
        });
}

void GachaRewardsCarousel::Initialise(std::span<const Prize> prizes, IncrementContext source)
{
    Clear();
    for (const Prize& prize : prizes)
        AddItem().SetItem(prize, source);
}

int GachaRewardsCarousel::NumOrdinary() const
{
    return static_cast<int>(std::ranges::count_if(m_gachaItems, [](const auto& item) { return !item->IsVIP(); }));
}

// Where it stands

void GachaRewardsCarousel::OnLateUpdate()
{
    if (m_gachaItems.empty())
        return;
    // True only once per filling, so later scrolling by the player is not overridden.
    if (!std::exchange(m_hasInitialisedPosition, true))
        InitialisePosition();
    ShowPosition();
}

/// At the last of the ordinary ones.
void GachaRewardsCarousel::InitialisePosition()
{
    // Stays 0 when all items are VIP, which starts the row at its first tile.
    size_t last = 0;
    for (size_t i = 0; i < m_gachaItems.size(); ++i)
        if (!m_gachaItems[i]->IsVIP())
            last = i;
    // The caller has ruled out an empty row, so this can't wrap below zero. Six items with the
    // last ordinary one at index 3 give 3 / 5 = 0.6; a single item would divide by zero, hence the
    // 0.
    const size_t steps = m_gachaItems.size() - 1;
    m_scrollRect->SetHorizontalPosition(steps == 0 ? 0.0f : static_cast<float>(last) / static_cast<float>(steps));
}

void GachaRewardsCarousel::ShowPosition() const
{
    const float width = m_itemTemplate->GetComponent<engine::LayoutElement>()->PreferredWidth();
    const auto count = static_cast<float>(m_gachaItems.size());
    const float position = m_scrollRect->HorizontalPosition();
    // Tile i covers i to i + 1, with its centre at i + 0.5. With width 200, five items and
    // position 0.5 this is (100 + 0.5 * 799) / 200, about 2.5: the centre of tile 2. Position 0
    // gives 0.5, the centre of the first.
    const float selected = (0.5f * width + position * (width * count - 1 - width)) / width; // in items
    // The whole part is the index of the tile in the middle; the clamp keeps it valid if the view
    // is pulled past either end.
    const float middle = std::clamp(std::trunc(selected), 0.0f, count - 1);
    for (size_t i = 0; i < m_gachaItems.size(); ++i)
    {
        const float away = std::abs(selected - (static_cast<float>(i) + 0.5f));
        const float t = Clamp01(std::min(m_scaleDistance, away) / m_scaleDistance);
        // The template must have a first child with a CanvasGroup. That child is scaled, and the
        // tile's own transform is left alone.
        engine::SceneObject& content = *m_gachaItems[i]->GetObject()->Child(0);
        const float scale = Lerp(m_scaleStart, m_scaleEnd, t);
        content.Transform().SetLocalScale({scale, scale, 1.0f});
        content.GetComponent<engine::CanvasGroup>()->SetAlpha(Lerp(m_alphaStart, m_alphaEnd, t));
    }
    LocaliseTextExtensions::SetText(m_currentItemsName, m_gachaItems[static_cast<size_t>(middle)]->NameText());
    // How far the middle is past the range of full alpha. With a full width of 0.2 and a fall-off
    // of 0.2, a distance of 0.3 leaves 0.1, so the name is at half alpha. A fall-off of 0 means no
    // fading.
    const float beyond =
        std::clamp(std::abs(selected - (middle + 0.5f)) - m_textFullAlphaWidth, 0.0f, m_textAlphaFallOff);
    m_currentItemsName->SetAlpha(m_textAlphaFallOff > 0.0f ? 1.0f - Clamp01(beyond / m_textAlphaFallOff) : 1.0f);
}

// Everything twice

void GachaRewardsCarousel::DoubleUp()
{
    if (!m_showingDoubleUp)
        StartRoutine(DoubleUpSequence());
}

Routine GachaRewardsCarousel::DoubleUpSequence()
{
    m_showingDoubleUp = true;
    Show(m_doneButton, false);
    co_await engine::Seconds(0.5f);
    m_scrollRect->SetHorizontalPosition(0.0f);
    const int last = NumOrdinary();
    for (int i = 0; i < std::ssize(m_gachaItems); ++i)
    {
        co_await DoubleItem(m_gachaItems[static_cast<size_t>(i)]);
        // VIP items are doubled too, but the row no longer scrolls for them. With no ordinary item
        // the bound is -1, so there is no division by zero.
        if (i < last - 1)
            co_await ScrollTo(static_cast<float>(i + 1) / static_cast<float>(last), m_timeToScrollPerItem);
    }
    EndDoubleUp();
}

// The item is taken by value, so the coroutine has its own reference across frames.
Routine GachaRewardsCarousel::DoubleItem(engine::Ref<GachaItemUI> item) const
{
    const auto quantity = static_cast<float>(item->Quantity());
    item->AnimateDoubleUp();
    if (m_shake_animator)
        m_shake_animator->SetTrigger("ScreenShake");
    for (float time = 0.0f; time < m_doubleUpAnimDuration; time += engine::Time::Delta())
    {
        // Counts up from once to twice the quantity, rounded up: 5 shows 8 halfway, from 7.5.
        item->SetQuantityText(static_cast<int>(std::ceil(quantity * (1.0f + time / m_doubleUpAnimDuration))));
        co_await NextFrame();
    }
    // The loop ends without reaching the exact double, and with a duration of 0 it doesn't run at
    // all, so the final number is set here.
    item->SetQuantityText(2 * item->Quantity());
}

Routine GachaRewardsCarousel::ScrollTo(float position, float seconds) const
{
    const float start = m_scrollRect->HorizontalPosition();
    for (float time = 0.0f; time < seconds; time += engine::Time::Delta())
    {
        m_scrollRect->SetHorizontalPosition(Lerp(start, position, time / seconds));
        co_await NextFrame();
    }
    // The last step of the loop falls short of the target, so the row is put exactly on it.
    m_scrollRect->SetHorizontalPosition(position);
}

void GachaRewardsCarousel::SkipDoubleUp()
{
    if (!m_showingDoubleUp)
        return;
    // This also stops DoubleUpSequence before its own ending, so everything it would have left
    // behind is set below.
    StopAllRoutines();
    if (!m_gachaItems.empty())
        m_scrollRect->SetHorizontalPosition(static_cast<float>(NumOrdinary()) /
                                            static_cast<float>(m_gachaItems.size()));
    for (const auto& item : m_gachaItems)
    {
        item->AnimateDoubleUp();
        item->SetQuantityText(2 * item->Quantity());
    }
    EndDoubleUp();
}

void GachaRewardsCarousel::EndDoubleUp()
{
    m_showingDoubleUp = false;
    Show(m_skipButton, false);
    Show(m_doneButton, true);
}
