#pragma once

#include "engine/Engine.h"
#include "engine/web/Web.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{

/// Moves all requests on once a frame, on the main thread.
class WebModule final : public EngineModule
{
public:
    WebModule();
    ~WebModule() override;
    void FinishLoads() override;

    static std::shared_ptr<WebRequest> Start(const std::string& address, const Web::Headers& headers,
                                             const std::string* post, float timeout);

private:
    friend class WebRequest;
    void Remove(WebRequest& request);
    void Perform() const;
    static void ReadProgress(WebRequest& request);
    static void End(WebRequest& request, int curlCode);

    void* m_multi = nullptr; // libcurl's handle, from the first request on
    std::vector<std::shared_ptr<WebRequest>> m_running;
};

} // namespace engine
