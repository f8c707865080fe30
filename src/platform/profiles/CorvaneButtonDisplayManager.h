#pragma once

#include "core/components/Singleton.h"

#include <string_view>

/// Shows the platform's button where a screen or popup allows it.
class CorvaneButtonDisplayManager : public Brenzo::Core::Singleton<CorvaneButtonDisplayManager>
{
    ENGINE_TYPE_PLAIN(CorvaneButtonDisplayManager, engine::Component)

public:
    /// Once the interface runs.
    void Initialise();
    void TryShowMenu(bool show) const;
    /// As the current screen has it.
    void TryShowMenu() const;

private:
    void OnScreenEntered(std::string_view name);
    void OnPopupEnter(std::string_view name);
    void OnFocusedRegained(std::string_view name);
    void OnLoadingScreenActivated(bool active);

    bool m_loadingScreenActive = true;
};
