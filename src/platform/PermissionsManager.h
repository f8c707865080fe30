#pragma once

#include "base/Enum.h"
#include "core/async/AsyncOperation.h"
#include "core/components/Singleton.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

/// What a phone lets the game do, and how to ask the player for it. A desktop allows everything.
class PermissionsManager : public Brenzo::Core::Singleton<PermissionsManager>
{
    ENGINE_TYPE(PermissionsManager, engine::Component)

public:
    enum class Permission : int32_t
    {
        WRITE_EXTERNAL_STORAGE,
        READ_EXTERNAL_STORAGE,
    };
    ENUM_NAMES_IN_CLASS(Permission, WRITE_EXTERNAL_STORAGE, READ_EXTERNAL_STORAGE)
    using Permissions = std::vector<Permission>;

    bool IsPermissionAllowed(const Permissions& permissions) const;
    /// Whether the player should be told what any of them is for.
    bool ShouldShowRequestPermissionRationale(const Permissions& permissions) const;
    /// Newer phones keep the game's files without.
    bool NeedsPermissions() const;
    void RequestPermissions(std::function<void(bool)> answer, const Permissions& permissions);
    /// Where the player can change their mind.
    void SendUserToSettings();

    /// The phone's side calls this by name.
    void OnPermissionsRequestReturned(std::string result);

protected:
    void OnCreate() override;

private:
    std::function<void(bool)> m_permissionsRequestReturned; // none: nobody waits
};

/// Whether the player lets others follow what they do. Nobody follows, so every answer is yes.
class ConsentManager
{
public:
    enum class AuthorisationStatus : int32_t
    {
        NotDetermined,
        Restricted,
        Denied,
        Authorized,
    };
    using Authorisation = std::shared_ptr<Brenzo::Core::Async::AsyncOperation<AuthorisationStatus>>;

    static Authorisation RequestAuthorisation();
    static AuthorisationStatus GetCurrentAuthorisationStatus() { return AuthorisationStatus::NotDetermined; }
    static bool CanShowIdfa() { return false; }

    static inline bool IsConsentAllowed = true;
};
