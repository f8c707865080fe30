#pragma once

#include "content/GachaItem.h"
#include "engine/controls/Images.h"

#include <string>
#include <vector>

class MasterColourItem;
class Prize;
class SmartText;

/// One of the prizes that a message brings: a picture, and how much of what.
class InboxMessageRewardItemUI : public engine::Component
{
    ENGINE_TYPE(InboxMessageRewardItemUI, engine::Component)

public:
    struct ItemIcons
    {
        ENGINE_RECORD(ItemIcons)

        bool IsCorrectIcon(GachaItem item) const;

        engine::Ref<engine::Sprite> m_amountSprite;
        std::vector<GachaItem> m_itemType;
    };

    void Invalidate(const Prize& prize);

private:
    void ShowLogo(const Prize& prize) const;
    void ShowTitle(const std::string& text, const std::string& colour) const;

    engine::Ref<SmartText> m_titleText;
    engine::Ref<engine::SpriteImage> m_logoImage;
    std::vector<ItemIcons> m_icons;
    engine::Ref<MasterColourItem> m_color; // the title's
};
