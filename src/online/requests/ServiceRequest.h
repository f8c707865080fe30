#pragma once

#include "engine/routines/Routine.h"

/// A question to the backend, which does its work while a routine waits for it, and first has the player signed in:
///
///     auto inbox = Online::Inbox::RefreshOrbaltMessages();
///     co_await inbox.Run();
///     if (inbox.IsSuccessful) …
///
/// It waits as long as the backend cannot be reached.
class ServiceRequest
{
public:
    ServiceRequest() = default;
    ServiceRequest(const ServiceRequest&) = delete;
    ServiceRequest& operator=(const ServiceRequest&) = delete;
    virtual ~ServiceRequest() = default;

    /// Once.
    engine::Routine Run() { return ProcessRequest(); }

    bool IsSuccessful = false;

protected:
    virtual engine::Routine ProcessRequest() = 0;
};
