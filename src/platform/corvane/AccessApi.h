#pragma once

#include "platform/android/AndroidBridge.h"
#include "platform/corvane/CorvaneResult.h"
#include "platform/corvane/EventQueue.h"
#include "platform/corvane/SharedEvent.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Corvane::Games
{

/// The corner of the platform's button.
enum class Location : int32_t
{
    TopRight,
    BottomRight,
    BottomLeft,
    TopLeft,
};

struct PlayerAccessInfo
{
    std::string PlayerId;
};

/// Another player is signed in, or none.
struct PlayerAccessEvent
{
    enum class Type : int32_t
    {
        AccessLost,
        AccessGained,
        PlayerSwitched,
    };

    Type EventType() const
    {
        return !Current ? Type::AccessLost : !Previous ? Type::AccessGained : Type::PlayerSwitched;
    }

    std::optional<PlayerAccessInfo> Current;
    std::optional<PlayerAccessInfo> Previous;
};

/// Who may play: the platform signs players in with screens of its own.
class IAccessApi
{
public:
    virtual ~IAccessApi() = default;

    // The platform's own screens lie over the game, and are gone again.
    SharedEvent<> OnCorvaneUIShown;
    SharedEvent<> OnCorvaneUIHidden;
    SharedEvent<PlayerAccessEvent> OnPlayerAccessChanged;

    virtual void ShowCorvaneAccessButton() = 0;
    virtual void ShowCorvaneAccessButton(Location location) = 0;
    virtual void HideCorvaneAccessButton() = 0;
    virtual void ShowCorvaneAccessUIIfNecessary() = 0;
    virtual PendingPtr<PlayerAccessInfo> RequestPlayerAccess() = 0;
    virtual PendingPtr<std::string> GetPlayerAuthorizationCode() = 0;
};

/// Hears of the platform's events.
class MobileAccessApi : public IAccessApi
{
public:
    /// From any thread. An error when the text is not to be read.
    void AddCorvaneEvent(std::string_view text);
    /// Tells the game, once a frame.
    void Tick();

private:
    void Tell(const CorvaneEvent& event);

    EventQueue eventQueue;
};

class AndroidAccessApi final : public MobileAccessApi
{
public:
    explicit AndroidAccessApi(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    void ShowCorvaneAccessButton() override;
    void ShowCorvaneAccessButton(Location location) override;
    void HideCorvaneAccessButton() override;
    void ShowCorvaneAccessUIIfNecessary() override;
    PendingPtr<PlayerAccessInfo> RequestPlayerAccess() override;
    PendingPtr<std::string> GetPlayerAuthorizationCode() override;

private:
    Android::ObjectPtr cvgSdk;
};

class NoOpAccessApi final : public IAccessApi
{
public:
    void ShowCorvaneAccessButton() override;
    void ShowCorvaneAccessButton(Location) override { ShowCorvaneAccessButton(); }
    void HideCorvaneAccessButton() override;
    void ShowCorvaneAccessUIIfNecessary() override;
    PendingPtr<PlayerAccessInfo> RequestPlayerAccess() override;
    PendingPtr<std::string> GetPlayerAuthorizationCode() override;
};

} // namespace Corvane::Games
