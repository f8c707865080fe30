#pragma once

#include "engine/objects/Component.h"
#include "online/orbalt/Request.h"

#include <memory>
#include <string>

namespace Brenzo::Core
{
class AlertView;
}

namespace Brenzo::Orbalt
{

/// Ends the game's time when the backend finds it too old, and leads the player to the new one.
class ForceUpgradeHandler : public engine::Component
{
    ENGINE_TYPE(ForceUpgradeHandler, engine::Component)

public:
    ForceUpgradeHandler();
    ~ForceUpgradeHandler() override;

    virtual std::string Title() const { return m_title; }
    virtual void SetTitle(const std::string& title) { m_title = title; }
    virtual std::string Body() const { return m_body; }
    virtual void SetBody(const std::string& body) { m_body = body; }
    virtual std::string Button() const { return m_button; }
    virtual void SetButton(const std::string& button) { m_button = button; }
    /// The page that offers the new version.
    virtual std::string URL() const { return m_url; }
    virtual void SetURL(const std::string& url) { m_url = url; }

    void HandleUpgradeError(const Request& request);
    void OnButtonPressed(int32_t button);

private:
    void ShowAlert();
    engine::Routine ShowAgain();

    std::string m_title;
    std::string m_body;
    std::string m_button;
    std::string m_url;
    std::unique_ptr<Core::AlertView> m_alertView; // from its first use on
};

} // namespace Brenzo::Orbalt
