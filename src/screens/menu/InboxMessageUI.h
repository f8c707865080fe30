#pragma once

#include "base/DateTime.h"
#include "engine/objects/Component.h"
#include "screens/menu/InboxMessageRewardItemUI.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Button;
class Sprite;
class SpriteImage;
} // namespace engine
class InboxMessage;
class SettingsOverlay;
class SmartText;

/// One message of the inbox: what it says, what it brings, and what can be done with it. It goes once it was read or is
/// over.
class InboxMessageUI : public engine::Component
{
    ENGINE_TYPE(InboxMessageUI, engine::Component)

public:
    void Init(const std::shared_ptr<InboxMessage>& message, SettingsOverlay& overlay);
    void MessageSeen() const;

    void CollectButtonHit();
    /// The message stays, for its link.
    void CollectButtonHitWithLink();
    void ReadButtonHit();
    void LinkButtonHit();
    /// To the sale, which is on the screens below.
    void DealButtonHit();

protected:
    void OnUpdate() override;

private:
    using Handler = void (InboxMessageUI::*)();

    void RefreshVisibility();
    void RefreshOverlay() const;
    void ShowMarks() const;
    void ShowIcon() const;
    void HideButtons();
    void ShowButtons();
    void ShowMainButton(const std::string& caption, Handler handler);
    void ShowNormalButton(size_t index, const std::string& caption, Handler handler);
    bool MessageHasLink() const;

    void MessageRead() const;
    void MessageCollected() const;

    engine::Ref<SmartText> m_title;
    engine::Ref<SmartText> m_messageText;
    engine::Ref<engine::SceneObject> m_fromPlayer;
    engine::Ref<engine::SceneObject> m_newIcon;
    engine::Ref<engine::SceneObject> m_exclamationIcon;
    engine::Ref<SmartText> m_expiryText;
    engine::Ref<engine::Button> m_ctaButton; // the main one
    std::vector<engine::Ref<engine::Button>> m_normalButtons;
    engine::Ref<SmartText> m_ctaText;
    std::vector<engine::Ref<SmartText>> m_normalText;
    engine::Ref<engine::SpriteImage> m_iconImage;
    std::vector<engine::Ref<engine::Sprite>> m_iconImages; // by InboxMessage::InboxIcon
    engine::Ref<engine::Sprite> m_playerIcon;              // of what another player has written
    engine::Ref<InboxMessageRewardItemUI> m_rewardTemplate;
    engine::Ref<engine::SceneObject> m_rewardsHolder;

    engine::Ref<SettingsOverlay> m_settingsOverlay;
    std::shared_ptr<InboxMessage> m_message;
    base::DateTime m_expiry; // UTC
};
