#pragma once

#include "core/platform/IAlertViewPlatform.h"
#include "engine/objects/Ref.h"

namespace platform
{

class AlertPanel;

/// The desktop has no message box that leaves the game running, so the game draws one over everything else.
class AlertBox final : public IAlertViewPlatform
{
public:
    explicit AlertBox(std::string receiver) : m_receiver(std::move(receiver)) {}
    ~AlertBox() override { Hide(); }

    void Show(const std::string& title, const std::string& message, const std::vector<std::string>& buttons,
              bool displayAlways) override;
    bool IsVisible() const override;
    void Hide() override;

private:
    std::string m_receiver;
    engine::Ref<AlertPanel> m_panel;
};

} // namespace platform
