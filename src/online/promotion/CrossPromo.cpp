/*
 * Fetches one promotion and shows its page when nothing stands in the way. Start reads what was
 * stored about the last one and sends the request; a usable answer makes LoadPage create the web
 * view. Both OnLoaded and Resume call Show, so whichever comes last brings the page up. Closing it
 * drops the view and stores its id and the time, which the next Start reads. While m_shown is
 * true, m_webView is set.
 */
#include "online/promotion/CrossPromo.h"

#include "base/Math.h"
#include "content/economy/JsonReads.h"
#include "core/config/ConfigManager.h"
#include "core/device/Parameters.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/input/Input.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/web/Web.h"
#include "game/GameContext.h"
#include "online/promotion/CrossPromoConfig.h"

#include <utility>

namespace Brenzo::Core
{

using Storage::KeyValueStorage;

namespace
{

int64_t UnixSeconds()
{
    return static_cast<int64_t>(
        base::RoundHalfEven((engine::Time::UtcNow() - base::DateTime::UnixEpoch()).TotalSeconds()));
}

bool IsLevelLoaded()
{
    const engine::Ref<GameContext> game = GameContext::Instance();
    return game && game->WorldManager;
}

} // namespace

void CrossPromo::OnStart()
{
    engine::SurviveSceneLoads(GetObject());
    Start();
}

void CrossPromo::Start()
{
    // Each start pauses again, so the page stays hidden until Resume, however fast it loads.
    m_paused = true;
    if (Parameters::AppShortName().empty())
        return;
    m_previousPromo = KeyValueStorage::TryGetValue<int32_t>(LastIdKey).value_or(0);
    // With no stored time this is the whole Unix time. If the last page was closed at 1000 and it
    // is now 4600, it is 3600.
    m_diffTime = UnixSeconds() - KeyValueStorage::TryGetValue<int64_t>(LastTimeKey).value_or(0);
    if (auto* config = ConfigManager::Instance().GetConfig<CrossPromoConfig>())
        StartRoutine(Request(config->GetUrl(*this)));
}

void CrossPromo::Stop()
{
    if (m_webView)
        m_webView->Hide();
    m_shown = false;
    m_webView.reset();
}

void CrossPromo::Resume()
{
    m_paused = false;
    Show();
}

void CrossPromo::Show()
{
    // Nothing tries again later by itself: a call refused here needs another Show or Resume.
    if (m_paused || m_shown || !Ready() || IsLevelLoaded())
        return;
    m_webView->Show();
    m_shown = true;
}

void CrossPromo::OnApplicationPaused(bool paused)
{
    // Only a return to the game matters, and only if the page was already allowed but has not
    // loaded.
    if (paused || m_paused || Ready())
        return;
    Stop();
    Start();
}

bool CrossPromo::Ready() const
{
    return m_webView && m_webView->Loaded();
}

// The address is taken by value, so the routine holds its own copy while it waits.
engine::Routine CrossPromo::Request(std::string address)
{
    const auto request = engine::Web::Get(address);
    co_await request;
    if (!request->Failed() && ReadAnswer(request->Body()))
        LoadPage();
}

/// An answer without a page is no promotion today.
bool CrossPromo::ReadAnswer(const std::string& answer)
{
    const JsonValue json = ReadJson(answer);
    const JsonMap* map = json.As<JsonMap>();
    const JsonValue* response = map ? map->Find("ResponseObject") : nullptr;
    const JsonMap* promotion = response ? response->As<JsonMap>() : nullptr;
    const JsonValue* url = promotion ? promotion->Find("url") : nullptr;
    const JsonValue* id = promotion ? promotion->Find("id") : nullptr;
    // Each missing step above leaves a null pointer, so a single test here covers them all. The id
    // must also fit 32 bits: 3000000000 is refused. Both members are written only after the whole
    // answer has passed.
    if (!url || !url->As<std::string>() || !id || !id->As<int64_t>() || !std::in_range<int32_t>(*id->As<int64_t>()))
        return false;
    m_lastPromoUrl = *url->As<std::string>();
    m_lastPromoId = static_cast<int32_t>(*id->As<int64_t>());
    return true;
}

void CrossPromo::LoadPage()
{
    m_webView = std::make_unique<WebView>();
    // Subscribed before Load, so that an early result is not missed.
    m_webView->WebViewLoaded.Add(this, &CrossPromo::OnLoaded);
    m_webView->WebViewClosed.Add(this, &CrossPromo::OnClosed);
    m_webView->Load(m_lastPromoUrl);
    m_shown = false;
}

void CrossPromo::OnLoaded(bool success)
{
    if (success)
        Show();
}

void CrossPromo::OnClosed()
{
    // A page that was never shown does not count as seen, so nothing is stored for it.
    if (!m_shown)
        return;
    Stop();
    KeyValueStorage::SetValue(LastIdKey, m_lastPromoId);
    KeyValueStorage::SetValue(LastTimeKey, UnixSeconds());
}

void CrossPromo::OnUpdate()
{
    if (m_shown && engine::Input::Down(engine::Key::Escape))
        m_webView->OnWebViewClosed();
}

} // namespace Brenzo::Core
