#pragma once

#include "engine/controls/Canvas.h"
#include "engine/controls/Sprite.h"
#include "engine/events/Event.h"

#include <string>
#include <vector>

class LocaliseText;
class SideStoriesScrollSnap;
class UIStateRules;

/// One side story in the list of them: "Locked", "InProgress" or "Playable".
class SideStoriesItemUI : public engine::Component
{
    ENGINE_TYPE(SideStoriesItemUI, engine::Component)

public:
    static inline engine::Event<SideStoriesItemUI&> OnSideStoryButtonClicked;

    const engine::Sprite* BackgroundSprite() const { return m_backgroundSprite.get(); }
    const engine::Sprite* LogoSprite() const { return m_logoSprite.get(); }
    /// The event's name, which is the text key of its title.
    const std::string& EventID() const { return m_eventID; }
    const std::vector<int>& WeaponPrizeIndexs() const { return m_weaponPrizeIndexs; }
    const std::vector<int>& CompanionPrizeIndexs() const { return m_companionPrizeIndexs; }
    bool IsShortStory() const { return m_isShortStory; }
    bool IsLocked() const { return m_isLocked; }
    const std::string& ApplicationVersionRequired() const { return m_applicationVersionRequired; }
    void SetApplicationVersionRequired(std::string version);
    int StoryIndex() const { return m_storyIndex; }
    /// Its page in the list.
    void SetPlace(SideStoriesScrollSnap& list, int page);

    void RefreshUI();
    void StoryOnClick();
    /// From 0, in the middle of the list, to 1, beside it: there the card is narrower and its title smaller.
    void MakeRoom(float aside) const;

protected:
    void OnCreate() override;

private:
    engine::Ref<const engine::Sprite> m_backgroundSprite;
    engine::Ref<const engine::Sprite> m_logoSprite;
    std::string m_eventID;
    engine::Ref<LocaliseText> m_updatePromptText; // optional, like the next
    engine::Ref<LocaliseText> m_unlockCriteria;
    engine::Ref<engine::RectTransform> m_card;
    engine::Ref<engine::RectTransform> m_title;
    engine::Ref<engine::CanvasGroup> m_chosen; // what marks the one in the middle
    float m_widthAside = 320.0f;
    float m_titleScaleAside = 0.68f;
    bool m_isLocked = true; // until its event says otherwise

    engine::Ref<UIStateRules> m_uiStateRules;
    engine::Ref<SideStoriesScrollSnap> m_scrollSnap;
    std::vector<int> m_weaponPrizeIndexs;
    std::vector<int> m_companionPrizeIndexs;
    int m_storyIndex = 0;
    bool m_isShortStory = false;
    std::string m_applicationVersionRequired;
    float m_width = 0.0f; // in the middle
};
