#pragma once

#include "engine/routines/Routine.h"

#include <cstddef>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// One request and what became of it. Routines await it, others ask Done() each frame.
class WebRequest : public Operation
{
public:
    ~WebRequest() override;

    /// No answer came, or one with an error status.
    bool Failed() const { return !m_error.empty(); }
    int Status() const { return m_status; } // 0 without an answer
    const std::string& Error() const { return m_error; }
    const std::string& Body() const { return m_body; }
    /// By name, whatever its case; empty when the answer has none.
    std::string Header(std::string_view name) const;

    /// Gives the request up: it is done, failed, and its answer is not waited for.
    void Abort();

private:
    friend class WebModule;
    struct Transfer;

    std::unique_ptr<Transfer> m_transfer; // while it runs
    int m_status = 0;
    std::string m_error;
    std::string m_body;
    std::map<std::string, std::string> m_headers; // names in lower case
};

/// Asynchronous requests over HTTP and HTTPS. Certificates are verified. Nothing times out unless asked to. An answer
/// that is too large fails. The proxy of the environment is used, but not on the way to this very machine.
class Web
{
public:
    using Headers = std::vector<std::pair<std::string, std::string>>;

    static constexpr size_t MaxDownload = size_t{1} << 30;   // bytes of an answer to Get
    static constexpr size_t MaxPostReply = size_t{16} << 20; // bytes of an answer to Post

    /// Also reads "file://" addresses.
    static std::shared_ptr<WebRequest> Get(const std::string& address, const Headers& headers = {},
                                           float timeout = 0.0f);
    static std::shared_ptr<WebRequest> Post(const std::string& address, const Headers& headers, std::string bytes,
                                            float timeout = 0.0f);

    /// For a clock that moves in steps, which would run ahead of the network: each step waits for all answers, but for
    /// none longer than so many seconds of real time.
    static void WaitForAnswers(float seconds) { s_patience = seconds; }

    /// Whether the address names this very machine.
    static bool IsLoopback(const std::string& address);

    /// "a b&c" → "a%20b%26c"
    static std::string Escape(std::string_view text);

private:
    friend class WebModule;
    static inline float s_patience = 0.0f;
};

} // namespace engine
