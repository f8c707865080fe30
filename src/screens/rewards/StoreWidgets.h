#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/RectTransform.h"
#include "engine/objects/Component.h"

#include <string>
#include <string_view>
#include <vector>

/// Base of a button for something that is offered for a while, with its countdown.
class OfferTimerButton : public engine::Component
{
    ENGINE_TYPE(OfferTimerButton, engine::Component)

public:
    /// Tells whether it shows.
    virtual bool TryShowButton();
    virtual void OnButtonClicked() { LaunchOffer(); }

protected:
    virtual bool ShouldHide() const { return false; }
    virtual void LaunchOffer() = 0;
    virtual bool IsOfferActive() const = 0;
    virtual int TimeRemaining() const = 0; // seconds
    virtual void InitRewardImage() = 0;

    void OnUpdate() override { UpdateTimer(); }

private:
    void UpdateTimer();

    engine::Ref<engine::Graphic> m_timerText;
};

/// A place on a long page to which others can lead.
class ScrollingStoreSubsection : public engine::Component
{
    ENGINE_TYPE(ScrollingStoreSubsection, engine::Component)

public:
    engine::RectTransform* Rect() const { return m_rect.get(); }
    const std::string& Id() const { return m_id; }

private:
    engine::Ref<engine::RectTransform> m_rect;
    std::string m_id;
};

class ScrollingStoreSection : public engine::Component
{
    ENGINE_TYPE(ScrollingStoreSection, engine::Component)

public:
    engine::RectTransform* Rect() const { return m_rect.get(); }
    /// None where there is none.
    engine::RectTransform* GetSubsection(int index) const;
    /// −1 where there is none.
    int IndexOfSubsection(std::string_view id) const;

private:
    engine::Ref<engine::RectTransform> m_rect;
    std::vector<engine::Ref<ScrollingStoreSubsection>> m_subsections;
};
