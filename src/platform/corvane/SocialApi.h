/*
 * Gives the game one interface for friends, blocks, presence and the platform's sheets about other
 * players, and a second one for judging text that others will read. Queries return a pending
 * result, while changes that the platform reports by itself come in as event texts. AddSocialEvent
 * parses such a text at once and queues the outcome, so that the listeners of the SharedEvents are
 * served from Tick and not from the thread that brought it. The Android and the no-op classes
 * share these interfaces, so callers need not know which one they hold.
 */
#pragma once

#include "platform/corvane/EventQueue.h"
#include "platform/corvane/ProfilesApi.h"
#include "platform/corvane/SharedEvent.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Corvane::Games
{

// Online has the value 0, so a status that was merely zeroed would read as online. PresenceInfo
// names Offline as its default for a player of whom nothing is known yet.
enum class PresenceStatus : int32_t
{
    Online,
    Offline,
};

struct PresenceInfo
{
    std::string PlayerID;
    PresenceStatus Status = PresenceStatus::Offline;
};

// The type itself does not keep the two apart: both can be empty or both set. Test the one you
// need before reading it.
struct PresenceInfoResult
{
    std::optional<CorvaneError> Error;
    // Within this struct the member hides the type of the same name, so the type has to be written
    // with Games:: in front.
    std::optional<Games::PresenceInfo> PresenceInfo;
};
using PresenceInfoResults = std::map<std::string, PresenceInfoResult>; // by player

/// The player's friends and those they have blocked.
class ISocialApi
{
public:
    virtual ~ISocialApi() = default;

    virtual PendingPtr<std::vector<Profile>> GetFriends() = 0;
    virtual PendingPtr<std::vector<Profile>> GetBlocks() = 0;
    // Each player's entry has its own error, so one player can fail while the others still carry a
    // presence.
    virtual PendingPtr<PresenceInfoResults> GetPresenceInfo(const std::vector<std::string>& playerIDs) = 0;
    // The platform's own sheets about another player
    virtual void PresentSocialActionSheet(const std::string& playerID) = 0;
    virtual void PresentBlockPlayerActionSheet(const std::string& playerID) = 0;
    virtual void PresentReportPlayerActionSheet(const std::string& playerID) = 0;
    virtual PendingPtr<std::string> RemoveFriend(const std::string& playerID) = 0;

    // The events belong to the interface, so listeners subscribe in the same way whichever
    // implementation is behind it.
    SharedEvent<PresenceInfo> OnPresenceUpdated;
    SharedEvent<Profile> OnFriendAdded;
    SharedEvent<Profile> OnFriendRemoved;
    SharedEvent<Profile> OnBlockAdded;
    SharedEvent<Profile> OnBlockRemoved;
};

/// Hears of the platform's events.
class SocialApi : public ISocialApi
{
public:
    /// From any thread. An error when the text is not to be read.
    void AddSocialEvent(std::string_view text) { eventQueue.Add(CorvaneEvent::Parse(text)); }
    /// Tells the game, once a frame.
    void Tick();

private:
    void Tell(const CorvaneEvent& event);

    // AddSocialEvent may fill this from any thread, so code here must not assume that the game's
    // thread alone touches it.
    EventQueue eventQueue;
};

class AndroidSocialApi final : public SocialApi
{
public:
    explicit AndroidSocialApi(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    PendingPtr<std::vector<Profile>> GetFriends() override;
    PendingPtr<std::vector<Profile>> GetBlocks() override;
    PendingPtr<PresenceInfoResults> GetPresenceInfo(const std::vector<std::string>& playerIDs) override;
    void PresentSocialActionSheet(const std::string& playerID) override;
    void PresentBlockPlayerActionSheet(const std::string& playerID) override;
    void PresentReportPlayerActionSheet(const std::string& playerID) override;
    PendingPtr<std::string> RemoveFriend(const std::string& playerID) override;

private:
    Android::ObjectPtr cvgSdk;
};

// Derives from the interface directly and so has no queue, no AddSocialEvent and no Tick. Code
// that feeds or ticks events needs a SocialApi.
class NoOpSocialApi final : public ISocialApi
{
public:
    PendingPtr<std::vector<Profile>> GetFriends() override;
    PendingPtr<std::vector<Profile>> GetBlocks() override;
    PendingPtr<PresenceInfoResults> GetPresenceInfo(const std::vector<std::string>& playerIDs) override;
    void PresentSocialActionSheet(const std::string& playerID) override;
    void PresentBlockPlayerActionSheet(const std::string& playerID) override;
    void PresentReportPlayerActionSheet(const std::string& playerID) override;
    PendingPtr<std::string> RemoveFriend(const std::string& playerID) override;
};

struct SocialEventParser
{
    // None for what does not name a player.
    static std::optional<Profile> ProfileFromEventMsg(std::string_view message);
    // An empty result keeps an unreadable message apart from a default PresenceInfo, which would
    // look like an offline player without an ID.
    static std::optional<PresenceInfo> PresenceFromEventMsg(std::string_view message);
    // The result is not optional, so a status text that is not known still has to end up as one of
    // the two values.
    static PresenceStatus MapPresenceStatus(std::string_view status);
};

// Texts that others will read

struct ModerateTextResponse
{
    // Text counts as not safe until an answer says otherwise.
    bool IsTextSafe = false;
    std::string Language;
    std::string MaskedText;
};

struct ModerateTextCategories
{
    static constexpr std::string_view ChatMessage = "chat_message";
    static constexpr std::string_view PlayerHandle = "player_handle";
};

struct ModerateTextRatings
{
    static constexpr std::string_view Everyone = "everyone";
    static constexpr std::string_view Teen = "teen";
    static constexpr std::string_view Mature = "mature";
};

// Category and rating are both plain texts, so the compiler does not notice when they are swapped.
// The constants above are the values meant for them.
class ISafetyApi
{
public:
    virtual ~ISafetyApi() = default;
    /// Brings nothing when the platform cannot judge the text.
    virtual PendingPtr<std::optional<ModerateTextResponse>> ModerateText(std::string_view text,
                                                                         std::string_view category,
                                                                         std::string_view rating) = 0;
};

class NoOpSafetyApi final : public ISafetyApi
{
public:
    PendingPtr<std::optional<ModerateTextResponse>> ModerateText(std::string_view, std::string_view,
                                                                 std::string_view) override
    {
        // The braces make an empty optional, not a default response. A default response would
        // carry IsTextSafe as false and read as a rejection.
        return Completed<std::optional<ModerateTextResponse>>({});
    }
};

} // namespace Corvane::Games
