#pragma once

#include "core/json/JsonValue.h"
#include "engine/routines/Routine.h"
#include "telemetry/providers/CloudAnalyticsClient.h"

#include <memory>
#include <string>

/// Posts events in batches, as JSON, to an address of one's own. What cannot be sent waits for the next batch, as long
/// as it is not too much.
class WebAnalyticsClient : public CloudAnalyticsClient
{
public:
    static constexpr size_t EventsOfABatch = 20;
    static constexpr size_t MostEventsWaiting = 500; // the oldest are given up

    /// Only this very machine may be spoken to without encryption; for other such addresses it throws.
    explicit WebAnalyticsClient(Settings settings);

    void ResumeSession() override;
    void PauseSession() override;
    void RecordEvent(const CustomEvent& event) override;
    void RecordEvent(const PurchaseEvent& event) override;

private:
    /// Outlives the client while a request runs.
    struct Outbox
    {
        Settings settings;
        Brenzo::Core::JsonList waiting;
        bool isSending = false;
    };
    void BeginSession();
    void Add(const std::string& type, Brenzo::Core::JsonMap content);
    void SendAll();
    static engine::Routine Post(std::shared_ptr<Outbox> outbox);

    std::shared_ptr<Outbox> m_outbox;
    std::string m_session;
    double m_pauseTime = 0.0; // real time; 0: not paused yet
};
