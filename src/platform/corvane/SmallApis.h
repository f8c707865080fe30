/*
 * Declares several small services. Notifications and deep links each have an interface with an
 * Android and a no-op class, and the Android ones forward to the library object given to their
 * constructor. Display, controller, connect flow and session exist only as no-op classes without a
 * common base, and they answer with fixed or empty values. None of the no-op service classes has a
 * data member, so no call on them affects a later one.
 */
#pragma once

#include "engine/picture/Image.h"
#include "platform/android/AndroidBridge.h"
#include "platform/corvane/CorvaneResult.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// Parts of the platform that take little to tell.

namespace Corvane::Games
{

/// What became of a message that was pushed to the player.
enum class NotificationEvent : int32_t
{
    // Counted from 0 in this order, up to Scheduled as 5. The number is sent to the library and
    // also indexes the name table in SmallApis.cpp, so keep the order and add new values at the
    // end of both.
    Received,
    Presented,
    Acknowledged,
    Dismissed,
    Ignored,
    Scheduled,
};

class INotificationsApi
{
public:
    virtual ~INotificationsApi() = default;
    /// Where to push messages to. It is never logged.
    virtual void RegisterNotificationToken(const std::string& token) = 0;
    virtual void HandleNotificationEvent(NotificationEvent event, const std::string& json) = 0;
};

class AndroidNotificationsApi final : public INotificationsApi
{
public:
    explicit AndroidNotificationsApi(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    void RegisterNotificationToken(const std::string& token) override;
    void HandleNotificationEvent(NotificationEvent event, const std::string& json) override;

private:
    Android::ObjectPtr cvgSdk;
};

class NoOpNotificationsApi final : public INotificationsApi
{
public:
    void RegisterNotificationToken(const std::string& token) override;
    void HandleNotificationEvent(NotificationEvent event, const std::string& json) override;
};

class IDeepLinksApi
{
public:
    virtual ~IDeepLinksApi() = default;
    // The flag goes to the library along with the link on Android; the no-op class ignores it.
    virtual void HandleDeepLink(const std::string& link, bool processedByGame) = 0;
};

class AndroidDeepLinksApi final : public IDeepLinksApi
{
public:
    explicit AndroidDeepLinksApi(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    void HandleDeepLink(const std::string& link, bool processedByGame) override;

private:
    Android::ObjectPtr cvgSdk;
};

class NoOpDeepLinksApi final : public IDeepLinksApi
{
public:
    void HandleDeepLink(const std::string& link, bool processedByGame) override;
};

// The platform has these elsewhere; no game of ours runs there. None of their events is ever raised, so they have none.

struct NoOpDisplay
{
    std::string Name = "noop display";
    bool IsActive = false;
    bool IsPrimary = true;
};

class NoOpDisplayApi
{
public:
    // Makes a new object on each call. A change made to one is not seen through the next, and
    // comparing two results by pointer gives false.
    std::shared_ptr<NoOpDisplay> PrimaryDisplay() const { return std::make_shared<NoOpDisplay>(); }
};

class NoOpControllerApi
{
public:
    std::vector<std::string> Controllers() const { return {}; }
    PendingPtr<> RequestConnections(uint32_t minimum, uint32_t maximum);
    PendingPtr<> SetGlobalLayout(const std::string& name);
    PendingPtr<> SetGlobalVariable(const std::string& name, const std::string& value);
};

class NoOpCustomConnectFlowApi
{
public:
    std::optional<engine::Image> QrCode() const { return std::nullopt; }
    // The size is dropped, since QrCode never has an image to apply it to.
    void SetQrCodeSize(uint32_t) {}
};

class NoOpSessionApi
{
public:
    // T is deduced from the default, which comes back whatever the key is. Passing a string
    // literal makes T a const char*, so pass a std::string if you want one back.
    template <typename T>
    T GetContext(const std::string&, T defaultValue) const
    {
        return defaultValue;
    }
};

} // namespace Corvane::Games
