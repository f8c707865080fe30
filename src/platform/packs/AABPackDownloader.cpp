/*
 * Drives a state machine over the frames: OnUpdate looks at m_currentState, collects the store's
 * answer once it is done and calls Enter, which prepares the next state and starts its request. A
 * smooth round goes CheckStatus, Downloading, StartGame; a Wi-Fi limit, packs still on their way
 * or an error take other states and come back to CheckStatus. The store's answers are shared
 * objects that are polled, and a null one, as without a store, counts as done and empty.
 * m_readyPacks gathers finished packs over all rounds, and the game starts when it is as large as
 * m_packNames.
 */
#include "platform/packs/AABPackDownloader.h"

#include "base/Text.h"
#include "engine/controls/Slider.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scene.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"
#include "text/SmartText.h"

#include <algorithm>

using Brenzo::Core::NetworkState;

namespace
{

constexpr std::string_view STRINGKEY_DOWNLOADING = "AAB_DOWNLOADING"; // also while checking
constexpr std::string_view STRINGKEY_WAITING_ON_WIFI = "AAB_WAITING_ON_WIFI";
constexpr std::string_view STRINGKEY_OFFLINE = "AAB_NO_NETWORK";
constexpr std::string_view STRINGKEY_LOW_STORAGE = "AAB_INSUFFICIENT_STORAGE";
constexpr std::string_view STRINGKEY_ERROR = "AAB_INTERNAL_ERROR";

constexpr float PauseBetweenChecks = 5.0f; // seconds

} // namespace

void AABPackDownloader::Describe(engine::TypeBuilder<AABPackDownloader>& type)
{
    type.Field("m_statusText", &AABPackDownloader::m_statusText)
        .Field("m_packCountText", &AABPackDownloader::m_packCountText)
        .Field("m_retryButton", &AABPackDownloader::m_retryButton)
        .Field("m_loadingBarNode", &AABPackDownloader::m_loadingBarNode)
        .Field("m_loadingBar", &AABPackDownloader::m_loadingBar)
        .Field("m_spinner", &AABPackDownloader::m_spinner)
        .Field("m_spinRate", &AABPackDownloader::m_spinRate)
        .Field("m_packNames", &AABPackDownloader::m_packNames)
        .Method("OnRetryClicked", &AABPackDownloader::OnRetryClicked);
}

void AABPackDownloader::OnStart()
{
    m_loadingBarNode->SetActive(false);
    m_retryButton->SetActive(false);
    m_spinner->SetActive(false);
    // Called by hand before the event is joined, so that m_offline is right from the first update
    // even if the network never changes.
    OnNetworkStateChanged(NetworkState::CurrentState());
    NetworkState::NetworkStateChanged().Add(this, &AABPackDownloader::OnNetworkStateChanged);
}

void AABPackDownloader::OnNetworkStateChanged(NetworkState::Status state)
{
    m_offline = state == NetworkState::Status::Offline;
    RefreshStatusText();
    ShowSpinner(m_currentState == DownloaderState::CheckStatus ||
                (m_currentState == DownloaderState::PauseForDownload && !m_offline));
}

void AABPackDownloader::OnUpdate()
{
    // Offline holds everything still: the bar, m_stateTime and the collecting of answers, even of
    // those that are done.
    if (m_offline)
        return;
    const float step = engine::Time::Delta();
    // The bar nears its goal by at most the seconds of this frame, so a full run takes at least a
    // second. At 0.2 with a goal of 0.9, a frame of 0.02 s brings it to 0.22.
    const float way = m_currentProgress - m_loadingBar->Value();
    m_loadingBar->SetValue(m_loadingBar->Value() + std::clamp(way, -step, step));
    m_stateTime += step;
    switch (m_currentState)
    {
    case DownloaderState::Init:
        return Enter(DownloaderState::CheckStatus);
    case DownloaderState::CheckStatus:
        if (!m_states || m_states->isDone)
        {
            CompleteStateQuery();
            RefreshPackCount();
        }
        return;
    case DownloaderState::RequestMobileData:
        if (!m_mobileData || m_mobileData->isDone)
            CompleteMobileDataRequest();
        return;
    case DownloaderState::Downloading:
        // Has to come before the progress is read, since m_download may be null here.
        if (!m_download || m_download->isDone)
            return CompleteDownload();
        m_currentProgress = m_download->progress;
        return RefreshPackCount();
    case DownloaderState::PauseForDownload:
        if (m_stateTime > PauseBetweenChecks)
            Enter(DownloaderState::CheckStatus);
        return;
    case DownloaderState::Error: // the player tries again
        return;
    case DownloaderState::StartGame:
        engine::Scenes::Load("Scenes/Boot");
        SetEnabled(false);
    }
}

// The state is set before its work starts, because StartMobileDataRequest may call Enter again
// from in here. That inner call has the last word only as long as nothing follows the chain of
// branches.
void AABPackDownloader::Enter(DownloaderState state)
{
    m_stateTime = 0.0f;
    m_currentState = state;
    m_retryButton->SetActive(state == DownloaderState::Error);
    ShowSpinner(state == DownloaderState::CheckStatus || (state == DownloaderState::PauseForDownload && !m_offline));
    if (state == DownloaderState::CheckStatus)
    {
        m_packs2download.clear();
        m_errors.clear();
        if (m_currentStatus != WaitingOnWifi)
            SetStatus(CheckingStatus);
        AssetDelivery* store = AssetDelivery::Current();
        m_states = store ? store->QueryStates(m_packNames) : nullptr;
    }
    else if (state == DownloaderState::RequestMobileData)
        StartMobileDataRequest();
    else if (state == DownloaderState::Downloading)
        StartDownload();
    else if (state == DownloaderState::PauseForDownload)
        SetStatus(Downloading);
    else if (state == DownloaderState::StartGame)
    {
        m_statusText->SetText("");
        // Value and goal go together, or OnUpdate would draw the bar back to the old goal.
        m_loadingBar->SetValue(1.0f);
        m_currentProgress = 1.0f;
        m_loadingBarNode->SetActive(false);
    }
}

// Sorts the packs by status, then picks the next state. With A completed, B downloading and C not
// installed, A goes to m_readyPacks, C to m_packs2download, and Downloading follows. Were C
// completed too, only two of three would be ready, and PauseForDownload would wait for B.
void AABPackDownloader::CompleteStateQuery()
{
    // Note adds flags to this, so it has to be empty first.
    m_currentStatus = None;
    bool waitsForWifi = false;
    std::string table = "[AABDownloader] Pack Status:";
    const auto states = std::exchange(m_states, nullptr);
    for (const PackState& pack : states ? states->packs : std::vector<PackState>())
    {
        table += "\n" + pack.name + " " + base::EnumToText(pack.status) + " " + base::EnumToText(pack.error);
        // The error of a pack that waits for Wi-Fi is left out, since a noted error leads to the
        // Error state instead of the question about mobile data.
        if (pack.status == PackStatus::WaitingForWifi)
            waitsForWifi = true;
        else
            Note(pack.error);
        if (pack.status == PackStatus::Completed)
            m_readyPacks.insert(pack.name);
        else if (pack.status != PackStatus::Downloading && pack.status != PackStatus::Transferring &&
                 pack.status != PackStatus::WaitingForWifi)
            m_packs2download.push_back(pack.name);
    }
    engine::Log::Plain(table);
    // Comes before Enter, as the Error state sets no text of its own and relies on this one.
    RefreshStatusText();
    // The order is the priority: one error outweighs the rest, and waiting for Wi-Fi comes before
    // fetching. Packs that could be fetched stay in m_packs2download for
    // CompleteMobileDataRequest.
    Enter(!m_errors.empty()           ? DownloaderState::Error
          : waitsForWifi              ? DownloaderState::RequestMobileData
          : !m_packs2download.empty() ? DownloaderState::Downloading
          : IsAllReady()              ? DownloaderState::StartGame
                                      : DownloaderState::PauseForDownload);
}

void AABPackDownloader::Note(PackError error)
{
    if (error == PackError::None)
        return;
    // Flags of several packs add up: too little storage for one and a network error for another
    // give 16 | 8 = 24, and ErrorText writes both lines.
    m_currentStatus |= error == PackError::InsufficientStorage ? LowStorage
                       : error == PackError::NetworkError      ? Offline
                                                               : Other;
    m_errors.insert(error);
}

void AABPackDownloader::StartMobileDataRequest()
{
    m_currentProgress = 0.0f;
    m_loadingBar->SetValue(0.0f);
    SetStatus(WaitingOnWifi);
    // Once the question has been answered it is not put again; later rounds go straight to the
    // pause.
    if (m_askedForMobileData)
        return Enter(DownloaderState::PauseForDownload);
    AssetDelivery* store = AssetDelivery::Current();
    m_mobileData = store ? store->RequestMobileData() : nullptr;
}

void AABPackDownloader::CompleteMobileDataRequest()
{
    m_askedForMobileData = true;
    const auto request = std::exchange(m_mobileData, nullptr);
    const bool isAllowed = request && request->isAllowed;
    engine::Log::Plain(std::string("[AABDownloader] Mobile data: ") + (isAllowed ? "Allow" : "WaitForWiFi"));
    if (isAllowed)
        SetStatus(Downloading);
    Enter(isAllowed && !m_packs2download.empty() ? DownloaderState::Downloading : DownloaderState::PauseForDownload);
}

void AABPackDownloader::StartDownload()
{
    m_loadingBar->SetValue(0.0f);
    m_currentProgress = 0.0f;
    m_loadingBarNode->SetActive(true);
    SetStatus(Downloading);
    AssetDelivery* store = AssetDelivery::Current();
    m_download = store ? store->Start(m_packs2download) : nullptr;
}

void AABPackDownloader::CompleteDownload()
{
    m_loadingBarNode->SetActive(false);
    m_loadingBar->SetValue(0.0f);
    m_currentProgress = 0.0f;
    // Only what has arrived counts; the check that follows finds the packs still missing and their
    // errors.
    if (const auto download = std::exchange(m_download, nullptr))
        m_readyPacks.insert(download->downloaded.begin(), download->downloaded.end());
    Enter(IsAllReady() ? DownloaderState::StartGame : DownloaderState::CheckStatus);
}

void AABPackDownloader::SetStatus(uint32_t status)
{
    m_currentStatus = status;
    RefreshStatusText();
}

// Has a side effect: the first refresh in CheckingStatus leaves the text alone and uses up
// m_firstTimeCheck, so a second one in the same check already shows the downloading text.
void AABPackDownloader::RefreshStatusText()
{
    // Hides every other message but leaves m_currentStatus as it is, so OnNetworkStateChanged can
    // bring the message back.
    if (m_offline)
        m_statusText->SetText(Localisation::Translate(STRINGKEY_OFFLINE));
    else if (m_currentStatus == None)
        m_statusText->SetText("");
    else if (m_currentStatus == CheckingStatus && m_firstTimeCheck)
        m_firstTimeCheck = false;
    else if (m_currentStatus == CheckingStatus || m_currentStatus == Downloading)
        m_statusText->SetText(Localisation::Translate(STRINGKEY_DOWNLOADING));
    else if (m_currentStatus == WaitingOnWifi)
        m_statusText->SetText(Localisation::Translate(STRINGKEY_WAITING_ON_WIFI));
    else
        m_statusText->SetText(ErrorText());
}

std::string AABPackDownloader::ErrorText() const
{
    std::string text;
    if (m_currentStatus & Other)
        text = base::Replace(Localisation::Translate(STRINGKEY_ERROR), "\\n", "\n") + "\n";
    else
    {
        if (m_currentStatus & Offline)
            text += Localisation::Translate(STRINGKEY_OFFLINE) + "\n";
        if (m_currentStatus & LowStorage)
            text += Localisation::Translate(STRINGKEY_LOW_STORAGE) + "\n";
    }
    text += "<s=0.75>";
    // The set sorts by number, so InsufficientStorage (-10) stands before NetworkError (-6).
    for (const PackError error : m_errors)
        text += base::EnumToText(error) + " ";
    return text + "\n</s>";
}

void AABPackDownloader::RefreshPackCount() const
{
    // Packs of the running download reach m_readyPacks only in CompleteDownload, so they are added
    // here: 3 ready and 1 downloaded of 6 give "4 / 6". The limit covers a pack that is in both.
    const size_t finished = m_readyPacks.size() + (m_download ? m_download->downloaded.size() : 0);
    m_packCountText->SetText(std::to_string(std::min(finished, m_packNames.size())) + " / " +
                             std::to_string(m_packNames.size()));
}

void AABPackDownloader::ShowSpinner(bool show)
{
    // Enter and OnNetworkStateChanged may ask for the same thing repeatedly; leaving early keeps a
    // second repeating call from being started.
    if (m_spinner->ActiveSelf() == show)
        return;
    m_spinner->SetActive(show);
    if (show)
        CallEvery(&AABPackDownloader::RotateSpinner, m_spinRate, m_spinRate);
    else
        CancelCalls(&AABPackDownloader::RotateSpinner);
}

void AABPackDownloader::RotateSpinner()
{
    m_spinner->Transform().Rotate({0, 0, -30.0f});
}
