#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "online/orbalt/Request.h"

#include <string>

/// Reports what goes wrong with requests to the backend, as far as the backend wants to know.
class WWWRequestErrorHandler : public engine::Component
{
    ENGINE_TYPE_PLAIN(WWWRequestErrorHandler, engine::Component)

public:
    /// With the request's path.
    static inline engine::Event<const std::string&, Brenzo::Orbalt::Error> OnWWWRequestError;

    static bool LoggingEnabled();
    static bool ErrorEnabled(Brenzo::Orbalt::Error error);
    static void LogExceptionToCrashlytics(const Brenzo::Orbalt::Request& request);
    static void SendCTAEvent(const Brenzo::Orbalt::Request& request);

protected:
    void OnStart() override;
};
