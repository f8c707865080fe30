#pragma once

#include "engine/routines/Routine.h"
#include "online/orbalt/services/UserService.h"
#include "platform/profiles/UserProfile.h"

/// What all ways to sign in to the backend share.
struct BackendSignIn
{
    using Reply = Brenzo::Orbalt::Services::UserService::UserOpCompleted;

    /// Until it answers; for as long as that takes.
    static engine::Routine WaitForBackend();
    static Brenzo::Orbalt::Services::UserService& Users();

    /// Who is signed in, if that is this player. Anybody else is logged out.
    static Brenzo::Orbalt::UserPtr FindSignedIn(const UserProfile& profile);
    /// Notes it in the profile when the backend has banned its player.
    static bool IsBanned(const Reply& reply, UserProfile& profile);
    static void LogFailure(const std::string& what, const Reply& reply);
    /// Keeps the account for the next start, unless another player has taken over meanwhile.
    static void Finish(UserProfile& profile, const Brenzo::Orbalt::UserPtr& userOrNone, bool isPresent);
};
