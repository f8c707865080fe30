#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace Brenzo::Core
{

class AlertView;

/// Hears the system's answers for an alert.
class AlertViewEventsComponent : public engine::Component
{
    ENGINE_TYPE(AlertViewEventsComponent, engine::Component)

public:
    void SetAlertView(AlertView* alertView) { m_alertView = alertView; }
    void OnAlertResponse(std::string response);

private:
    AlertView* m_alertView = nullptr;
};

} // namespace Brenzo::Core
