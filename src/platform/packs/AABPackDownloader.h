/*
 * Keeps apart what the component does and what it says: DownloaderState is the step under way,
 * StatusTextState the message on screen. The three shared pointers at the end hold the store's
 * answers, one for each state that waits for the store. The pack lists carry results from one
 * state to the next.
 */
#pragma once

#include "core/device/NetworkState.h"
#include "engine/objects/Component.h"
#include "platform/packs/AssetDelivery.h"

#include <set>

namespace engine
{
class Slider;
}
class SmartText;

/// On phones, before the boot screen: waits until all of the game is on the device, and says what it waits for.
class AABPackDownloader : public engine::Component
{
    ENGINE_TYPE(AABPackDownloader, engine::Component)

public:
    enum class DownloaderState
    {
        Init,
        CheckStatus,
        RequestMobileData,
        Downloading,
        PauseForDownload,
        Error,
        StartGame,
    };

    DownloaderState State() const { return m_currentState; }
    // Starts a new check, which clears the noted errors and the packs to fetch but keeps the ready
    // ones.
    void OnRetryClicked() { Enter(DownloaderState::CheckStatus); }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    // The first three messages are compared as whole values and stand alone; the last three are
    // error flags that Note may combine.
    enum StatusTextState : uint32_t
    {
        None = 0,
        CheckingStatus = 1,
        Downloading = 2,
        WaitingOnWifi = 4,
        Offline = 8,
        LowStorage = 16,
        Other = 32,
    };

    void OnNetworkStateChanged(Brenzo::Core::NetworkState::Status state);
    void Enter(DownloaderState state);
    void CompleteStateQuery();
    void StartMobileDataRequest();
    void CompleteMobileDataRequest();
    void StartDownload();
    void CompleteDownload();
    void Note(PackError error);

    // Compares counts, not names, so the names in m_packNames have to be distinct, and only those
    // may get into m_readyPacks.
    bool IsAllReady() const { return m_readyPacks.size() == m_packNames.size(); }
    void SetStatus(uint32_t status);
    void RefreshStatusText();
    void RefreshPackCount() const;
    std::string ErrorText() const;
    void ShowSpinner(bool show);
    void RotateSpinner();

    engine::Ref<SmartText> m_statusText;
    engine::Ref<SmartText> m_packCountText;
    engine::Ref<engine::SceneObject> m_retryButton;
    engine::Ref<engine::SceneObject> m_loadingBarNode;
    engine::Ref<engine::Slider> m_loadingBar; // 0 to 1
    engine::Ref<engine::SceneObject> m_spinner;
    float m_spinRate = 0.2f; // seconds a step
    AssetDelivery::Names m_packNames;

    std::set<std::string> m_readyPacks;
    // Filled by each check, and still needed after the question about mobile data, when
    // StartDownload hands it to the store.
    AssetDelivery::Names m_packs2download;
    std::set<PackError> m_errors;
    float m_currentProgress = 0.0f; // where the bar is heading
    bool m_offline = false;
    // Set by any answer, a refusal too, and not set back.
    bool m_askedForMobileData = false;
    float m_stateTime = 0.0f; // seconds
    DownloaderState m_currentState = DownloaderState::Init;
    uint32_t m_currentStatus = None; // flags
    bool m_firstTimeCheck = true;    // says nothing: mostly all is there
    std::shared_ptr<const AssetDelivery::States> m_states;
    std::shared_ptr<const AssetDelivery::MobileData> m_mobileData;
    std::shared_ptr<const AssetDelivery::Download> m_download;
};
