#pragma once

#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/ScrollView.h"
#include "profile/prizes/GachaManager.h"

#include <span>
#include <vector>

class GachaItemUI;
class Prize;

/// Prizes in a row that can be moved sideways: the one in the middle is the largest, and named below. It can also show
/// that the player gets everything twice.
class GachaRewardsCarousel : public engine::Component
{
    ENGINE_TYPE(GachaRewardsCarousel, engine::Component)

public:
    void Initialise(std::span<const GachaManager::DrawnItemDetails> items);
    void Initialise(std::span<const Prize> prizes, IncrementContext source);

    void DoubleUp();
    void SkipDoubleUp();

protected:
    void OnLateUpdate() override;

private:
    GachaItemUI& AddItem();
    void Clear();
    int NumOrdinary() const; // how many do not come from an event
    void InitialisePosition();
    void ShowPosition() const;
    engine::Routine DoubleUpSequence();
    engine::Routine DoubleItem(engine::Ref<GachaItemUI> item) const;
    engine::Routine ScrollTo(float position, float seconds) const;
    void EndDoubleUp();

    engine::Ref<engine::ScrollView> m_scrollRect;
    engine::Ref<engine::SceneObject> m_contents;
    engine::Ref<engine::SceneObject> m_itemTemplate; // its preferred width is the distance between two
    engine::Ref<engine::Graphic> m_currentItemsName;
    engine::Ref<engine::SceneObject> m_skipButton;
    engine::Ref<engine::SceneObject> m_doneButton;
    engine::Ref<engine::Animator> m_shake_animator;
    // In the middle, and from so many items away
    float m_scaleStart = 1.0f;
    float m_scaleEnd = 1.0f;
    float m_alphaStart = 1.0f;
    float m_alphaEnd = 1.0f;
    float m_scaleDistance = 1.0f;
    // The name is there within this distance, and fades over the next; both in items.
    float m_textFullAlphaWidth = 1.0f;
    float m_textAlphaFallOff = 0.5f;
    float m_doubleUpAnimDuration = 1.0f; // seconds
    float m_timeToScrollPerItem = 2.0f;  // seconds

    std::vector<engine::Ref<GachaItemUI>> m_gachaItems;
    bool m_hasInitialisedPosition = false;
    bool m_showingDoubleUp = false;
};
