#include "screens/menu/InboxMessageUI.h"

#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/device/Device.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/inbox/InboxMessage.h"
#include "online/GameClock.h"
#include "online/orbalt/Helpers.h"
#include "profile/prizes/Prize.h"
#include "screens/menu/SettingsOverlay.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "text/TextExtensions.h"
#include "ui/UIManager.h"
#include "utils/apps/GameLinks.h"
#include "utils/apps/OtherApps.h"

using InboxCTA = InboxMessage::InboxCTA;

namespace
{

constexpr const char* EMPTY_LINK_TEXT = "Link NOT FOUND";

bool BringsGift(const InboxMessage& message)
{
    return message.CTA == InboxCTA::ExternalLinkAndGift || message.CTA == InboxCTA::Gift;
}

bool OpensInApp(const std::string& link)
{
    return (link.starts_with(Constants::FacebookURLScheme) && Utils::IsFacebookInstalled()) ||
           (link.starts_with(Constants::InstagramURLScheme) && Utils::IsInstagramInstalled());
}

void RefreshBadges()
{
    if (const auto game = GameContext::Instance(); game && game->UIManager)
        game->UIManager->RefreshFrame();
}

} // namespace

void InboxMessageUI::Describe(engine::TypeBuilder<InboxMessageUI>& type)
{
    type.Field("m_title", &InboxMessageUI::m_title)
        .Field("m_messageText", &InboxMessageUI::m_messageText)
        .Field("m_fromPlayer", &InboxMessageUI::m_fromPlayer)
        .Field("m_newIcon", &InboxMessageUI::m_newIcon)
        .Field("m_exclamationIcon", &InboxMessageUI::m_exclamationIcon)
        .Field("m_expiryText", &InboxMessageUI::m_expiryText)
        .Field("m_ctaButton", &InboxMessageUI::m_ctaButton)
        .Field("m_normalButtons", &InboxMessageUI::m_normalButtons)
        .Field("m_ctaText", &InboxMessageUI::m_ctaText)
        .Field("m_normalText", &InboxMessageUI::m_normalText)
        .Field("m_iconImage", &InboxMessageUI::m_iconImage)
        .Field("m_iconImages", &InboxMessageUI::m_iconImages)
        .Field("m_playerIcon", &InboxMessageUI::m_playerIcon)
        .Field("m_rewardTemplate", &InboxMessageUI::m_rewardTemplate)
        .Field("m_rewardsHolder", &InboxMessageUI::m_rewardsHolder);
}

void InboxMessageUI::Init(const std::shared_ptr<InboxMessage>& message, SettingsOverlay& overlay)
{
    m_message = message;
    m_settingsOverlay = &overlay;
    m_title->SetText(message->Summary);
    m_messageText->SetText(message->Detail);
    m_fromPlayer->SetActive(message->IsFromPlayer());
    m_expiry = Brenzo::Orbalt::Helpers::EpochTimeToUTCTime(message->ExpiryTime);
    RefreshVisibility();
    for (const std::shared_ptr<Prize>& prize : message->GetRewards())
        engine::Instantiate(*m_rewardTemplate->GetObject(), m_rewardsHolder.get())
            ->GetComponent<InboxMessageRewardItemUI>()
            ->Invalidate(*prize);
}

void InboxMessageUI::OnUpdate()
{
    if (!m_message)
        return;
    const base::TimeSpan remaining = m_expiry - TimeService::Current().ComputedCurrentServerTime();
    m_expiryText->SetText(ExtensionMethods::GetTimeRemaining(remaining));
    if (remaining.TotalSeconds() >= 0.0)
        return;
    MessageRead();
    RefreshVisibility();
}

// What it shows

void InboxMessageUI::RefreshVisibility()
{
    GetObject()->SetActive(!m_message->IsExpired() && !m_message->IsRead);
    if (!m_message->IsExpired())
    {
        ShowMarks();
        ShowIcon();
        HideButtons();
        ShowButtons();
    }
    RefreshOverlay();
}

void InboxMessageUI::RefreshOverlay() const
{
    if (!m_settingsOverlay)
        return;
    m_settingsOverlay->RefreshNoMessagesState();
    m_settingsOverlay->RefreshNotification();
}

void InboxMessageUI::ShowMarks() const
{
    m_exclamationIcon->SetActive(BringsGift(*m_message) && !m_message->IsCollected);
    m_newIcon->SetActive(!BringsGift(*m_message) && !m_message->IsSeen);
}

void InboxMessageUI::ShowIcon() const
{
    const auto icon = static_cast<size_t>(m_message->Icon);
    const auto& sprite =
        m_message->IsFromPlayer() ? m_playerIcon : m_iconImages.at(icon < m_iconImages.size() ? icon : 0);
    m_iconImage->SetSprite(sprite.get());
}

void InboxMessageUI::HideButtons()
{
    std::vector<engine::Ref<engine::Button>> buttons = m_normalButtons;
    buttons.push_back(m_ctaButton);
    for (const engine::Ref<engine::Button>& button : buttons)
    {
        button->GetObject()->SetActive(false);
        button->OnClick().RemoveAllListeners();
    }
}

void InboxMessageUI::ShowMainButton(const std::string& caption, Handler handler)
{
    m_ctaButton->GetObject()->SetActive(true);
    LocaliseTextExtensions::SetText(m_ctaText, caption);
    m_ctaButton->OnClick().AddListener(this, handler);
}

void InboxMessageUI::ShowNormalButton(size_t index, const std::string& caption, Handler handler)
{
    const engine::Ref<engine::Button>& button = m_normalButtons.at(index);
    button->GetObject()->SetActive(true);
    LocaliseTextExtensions::SetText(m_normalText.at(index), caption);
    button->OnClick().AddListener(this, handler);
}

void InboxMessageUI::ShowButtons()
{
    const bool collectable = BringsGift(*m_message) && !m_message->IsCollected;
    if (BringsGift(*m_message))
        m_rewardsHolder->SetActive(collectable);
    switch (m_message->CTA)
    {
    case InboxCTA::ExternalLinkAndGift:
        if (collectable)
            ShowMainButton("INBOX_COLLECT", &InboxMessageUI::CollectButtonHitWithLink);
        return ShowNormalButton(0, "GENERAL_CHECK_IT", &InboxMessageUI::LinkButtonHit);
    case InboxCTA::Gift:
        if (collectable)
            ShowMainButton("INBOX_COLLECT", &InboxMessageUI::CollectButtonHit);
        return;
    case InboxCTA::InfoDismissable:
        if (MessageHasLink())
            ShowNormalButton(0, "GENERAL_CHECK_IT", &InboxMessageUI::LinkButtonHit);
        return ShowNormalButton(MessageHasLink() ? 1 : 0, "INBOX_DISMISS", &InboxMessageUI::ReadButtonHit);
    case InboxCTA::InfoNotDismissable:
        if (MessageHasLink())
            ShowNormalButton(0, "GENERAL_CHECK_IT", &InboxMessageUI::LinkButtonHit);
        return;
    case InboxCTA::SaleLink:
        return ShowMainButton("GENERAL_CHECK_IT", &InboxMessageUI::DealButtonHit);
    default:
        return;
    }
}

bool InboxMessageUI::MessageHasLink() const
{
    return !m_message->Link.empty() && m_message->Link != EMPTY_LINK_TEXT;
}

// What the player does with it

void InboxMessageUI::CollectButtonHit()
{
    CollectButtonHitWithLink();
    m_message->MarkOrbaltRead();
}

void InboxMessageUI::CollectButtonHitWithLink()
{
    m_message->Collect();
    RefreshBadges();
    RefreshVisibility();
}

void InboxMessageUI::ReadButtonHit()
{
    MessageRead();
    MessageCollected();
    m_message->MarkOrbaltRead();
    RefreshVisibility();
}

void InboxMessageUI::LinkButtonHit()
{
    RefreshVisibility();
    engine::Device::OpenLink(OpensInApp(m_message->AndroidAppLink) ? m_message->AndroidAppLink : m_message->Link);
}

void InboxMessageUI::DealButtonHit()
{
    GameContext::Instance()->UIManager->ClosePopup(false, false);
    RefreshVisibility();
}

void InboxMessageUI::MessageSeen() const
{
    m_message->FlagMessageAsSeen();
    RefreshBadges();
}

void InboxMessageUI::MessageRead() const
{
    m_message->FlagMessageAsRead();
    RefreshBadges();
}

void InboxMessageUI::MessageCollected() const
{
    m_message->FlagMessageAsCollected();
    RefreshBadges();
}
