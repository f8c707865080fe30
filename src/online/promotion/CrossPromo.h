#pragma once

#include "core/components/Singleton.h"
#include "core/views/WebView.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace Brenzo::Core
{

/// Shows a page about another of the maker's games over the menus, where a scene carries this component. Which page, is
/// asked of the maker's service at the start; it waits for Resume and for the end of a run.
class CrossPromo : public Singleton<CrossPromo>
{
    ENGINE_TYPE_PLAIN(CrossPromo, engine::Component)

public:
    /// Asks for a promotion, which then waits.
    void Start();
    void Stop();
    void Pause() { m_paused = true; }
    void Resume();
    void Show();
    /// On a return to the game, asks anew for a page that has not come.
    void OnApplicationPaused(bool paused);

    /// The page is there.
    bool Ready() const;
    bool Shown() const { return m_shown; }
    int32_t PreviousPromo() const { return m_previousPromo; }
    /// Seconds since the player closed the previous one.
    int64_t DiffTime() const { return m_diffTime; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    static constexpr std::string_view LastIdKey = "xp:li";
    static constexpr std::string_view LastTimeKey = "xp:lt";

    engine::Routine Request(std::string address);
    bool ReadAnswer(const std::string& answer);
    void LoadPage();
    void OnLoaded(bool success);
    void OnClosed();

    int32_t m_previousPromo = 0;
    int64_t m_diffTime = 0;
    bool m_paused = false;
    bool m_shown = false;
    std::unique_ptr<WebView> m_webView;
    int32_t m_lastPromoId = 0;
    std::string m_lastPromoUrl;
};

} // namespace Brenzo::Core
