#include "online/orbalt/ForceUpgradeHandler.h"

#include "core/views/AlertView.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

namespace Brenzo::Orbalt
{

void ForceUpgradeHandler::Describe(engine::TypeBuilder<ForceUpgradeHandler>& type)
{
    type.Field("m_title", &ForceUpgradeHandler::m_title)
        .Field("m_body", &ForceUpgradeHandler::m_body)
        .Field("m_button", &ForceUpgradeHandler::m_button)
        .Field("m_url", &ForceUpgradeHandler::m_url);
}

ForceUpgradeHandler::ForceUpgradeHandler() = default;
ForceUpgradeHandler::~ForceUpgradeHandler() = default;

void ForceUpgradeHandler::HandleUpgradeError(const Request&)
{
    if (!m_alertView)
    {
        engine::Time::SetScale(0.0f); // for good
        m_alertView = std::make_unique<Core::AlertView>(GetObject());
        m_alertView->ButtonPressed.Add(this, &ForceUpgradeHandler::OnButtonPressed);
    }
    ShowAlert();
}

void ForceUpgradeHandler::ShowAlert()
{
    if (!m_alertView->IsVisible())
        m_alertView->Show(Title(), Body(), {Button()});
}

void ForceUpgradeHandler::OnButtonPressed(int32_t)
{
    if (!URL().empty())
        engine::Device::OpenLink(URL());
    StartRoutine(ShowAgain());
}

/// Whoever comes back from the store without the new version would find a game that stands still and does not say why.
engine::Routine ForceUpgradeHandler::ShowAgain()
{
    co_await engine::NextFrame();
    ShowAlert();
}

} // namespace Brenzo::Orbalt
