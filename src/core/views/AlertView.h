#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Ref.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class SceneObject;
} // namespace engine

namespace platform
{
class IAlertViewPlatform;
} // namespace platform

namespace Brenzo::Core
{

class AlertViewEventsComponent;

/// A message over whatever the game shows, which the player answers with a button.
class AlertView
{
public:
    /// Answers come as long as the parent object lives.
    explicit AlertView(engine::SceneObject* parentObject);
    ~AlertView();

    /// With the button's index, 0 to 2.
    engine::Event<int32_t> ButtonPressed;

    /// With one to three buttons.
    void Show(const std::string& title, const std::string& message, const std::vector<std::string>& buttons);
    /// What the player must hear of, and can only take note of.
    void ShowAlways(const std::string& title, const std::string& message, const std::string& button);
    bool IsVisible() const;
    void Hide();

    void OnResponseCode(int32_t responseCode);

private:
    static inline int32_t s_alertViewCount = 0;

    engine::Ref<AlertViewEventsComponent> m_component;
    std::unique_ptr<platform::IAlertViewPlatform> m_alertView;
};

} // namespace Brenzo::Core
