#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"
#include "online/orbalt/services/Message.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Prize;

/// What the backend tells or gives the player, as the inbox shows it.
class InboxMessage
{
public:
    using MessagePtr = Brenzo::Orbalt::Services::MessagePtr;

    /// What there is to do with it.
    enum class InboxCTA : int32_t
    {
        ExternalLinkAndGift,
        Gift,
        InfoDismissable,
        InfoNotDismissable,
        SaleLink,
        Unknown,
    };
    ENUM_NAMES_IN_CLASS(InboxCTA, ExternalLinkAndGift, Gift, InfoDismissable, InfoNotDismissable, SaleLink, Unknown)

    enum class InboxIcon : int32_t
    {
        Info,
        Gift,
        Sale,
        Tarn,
        QLM,
        Max,
    };
    ENUM_NAMES_IN_CLASS(InboxIcon, Info, Gift, Sale, Tarn, QLM, Max)

    InboxMessage(MessagePtr message, bool isRead, bool isSeen, bool isCollected);
    InboxMessage(const InboxMessage&) = delete;
    InboxMessage& operator=(const InboxMessage&) = delete;
    virtual ~InboxMessage() = default;

    virtual std::string ToString() const;
    /// The one that lasts longer comes first.
    virtual int CompareTo(const InboxMessage& other) const;
    /// Tells the backend that it was read.
    virtual void MarkOrbaltRead();
    /// Gives the player what it brings, and flags it as collected and, unless its link is still of use, as read. All of
    /// that is saved together.
    void Collect();

    // These are remembered at once.
    void FlagMessageAsRead();
    void FlagMessageAsSeen();
    void FlagMessageAsCollected();

    bool ForThisDeviceManufacturer() const;
    bool ForThisPlatform() const;
    /// Written by somebody who may pretend to be the game. The backend alone makes the GUID.
    bool IsFromPlayer() const { return GUID.starts_with("sent-"); }
    base::TimeSpan GetTimeRemaining() const;
    bool IsExpired() const { return GetTimeRemaining().TotalSeconds() <= 0.0; }
    const std::vector<std::shared_ptr<Prize>>& GetRewards() const { return m_rewardItems; }

    bool IsRead;
    bool IsSeen;
    bool IsCollected;
    std::string Title;
    std::string Summary;
    std::string Detail;
    std::string Link;
    std::string GUID;
    int Type = 0; // the backend's
    InboxIcon Icon = InboxIcon::Info;
    int64_t ExpiryTime = 0; // seconds since 1970
    InboxCTA CTA = InboxCTA::Unknown;
    bool Pinned = false;
    // In lower case
    std::string SpecifiedManufacturer;
    std::string SpecifiedPlatform;
    std::string AndroidAppLink;
    std::string IosAppLink;

protected:
    /// Only what it brings, once.
    virtual void CollectRewards();

    const Brenzo::Core::JsonMap& Data() const;
    /// The key and " NOT FOUND" where there is no text.
    std::string GetString(std::string_view key) const;

private:
    std::string GetLocalised(std::string_view key, const std::string& defaultValue) const;
    std::string GetStringIfExists(std::string_view key, std::string_view defaultValue) const;

    MessagePtr m_message;
    std::vector<std::shared_ptr<Prize>> m_rewardItems;
};
