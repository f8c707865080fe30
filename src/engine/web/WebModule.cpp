/*
 * Runs web requests on one libcurl multi handle, without threads of its own. WebModule::Start sets
 * up a transfer and puts the request into m_running, which keeps it alive even if the caller lets
 * go of it. FinishLoads then has to be called again and again: it moves the transfers on, during
 * which libcurl calls TakeBody and TakeHeader, and completes those that have ended. A request
 * leaves through Remove and then Finish, whether it ended by itself or by Abort, so one in
 * m_running has a Transfer and is not done yet.
 */
#include "engine/web/WebModule.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Text.h"

#include <curl/curl.h>

#include <algorithm>
#include <arpa/inet.h>
#include <array>
#include <cctype>
#include <chrono>
#include <netinet/in.h>

namespace engine
{

// Everything libcurl needs while a request runs. It keeps raw pointers to the header list, the
// posted bytes and the error buffer, so this object must neither move nor go before the easy
// handle is done with them.
struct WebRequest::Transfer
{
    CURL* easy = curl_easy_init();
    curl_slist* headers = nullptr;
    std::string post;
    // Zeroed, so that an empty first character tells End that libcurl left no message.
    std::array<char, CURL_ERROR_SIZE> error{};
    std::string* body = nullptr;
    size_t room = 0; // bytes that the answer may still grow by
    const std::chrono::steady_clock::time_point begin = std::chrono::steady_clock::now();
    bool tooLarge = false;

    void SetHeaders(const Web::Headers& all);
    void SetPost(const std::string& bytes);
    static size_t TakeBody(char* bytes, size_t size, size_t count, void* transfer)
    {
        auto& self = *static_cast<Transfer*>(transfer);
        // Counts the bytes after decompression, as libcurl hands them over, so a small answer that
        // unpacks to a huge one is stopped too. With 100 bytes of room, a block of 60 leaves 40,
        // and a following block of 50 is refused whole.
        self.tooLarge = size * count > self.room;
        if (self.tooLarge)
            return 0; // which ends the transfer
        self.room -= size * count;
        self.body->append(bytes, size * count);
        return size * count;
    }

    ~Transfer()
    {
        // The handle goes first, since it still refers to the header list.
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }
};

namespace
{

// The module that Start and Abort work with; null before it is constructed and after it is
// destroyed.
WebModule* g_module = nullptr;

// Called once for each header line, which does not end in a zero, hence the view with a length.
// "Content-Type: text/html" is stored as "content-type" with "text/html". Only the first colon
// splits, so a value may hold more of them, and when a name comes twice the later value stays.
size_t TakeHeader(char* bytes, size_t size, size_t count, void* headers)
{
    const std::string_view line(bytes, size * count);
    auto& map = *static_cast<std::map<std::string, std::string>*>(headers);
    if (line.starts_with("HTTP/"))
        map.clear(); // the answer after a redirection
    if (const size_t colon = line.find(':'); colon != std::string_view::npos)
        map[base::ToLowerAscii(base::Trim(line.substr(0, colon)))] = base::Trim(line.substr(colon + 1));
    // Any other number than the one received would make libcurl break off the transfer.
    return size * count;
}

void CheckHeader(const std::string& text)
{
    // A line break would end the header early, and the rest of the text would be sent as a header
    // of its own.
    if (text.find_first_of("\r\n") != std::string::npos)
        throw base::ArgumentError("A header of a web request cannot hold a line break.");
}

} // namespace

void WebRequest::Transfer::SetHeaders(const Web::Headers& all)
{
    for (const auto& [name, value] : all)
    {
        CheckHeader(name);
        CheckHeader(value);
        // A header without a value needs a semicolon, or it would be taken out.
        headers = curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());
    }
    // libcurl copies the strings of the list but not the list itself, which therefore stays in the
    // Transfer until its destructor.
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
}

void WebRequest::Transfer::SetPost(const std::string& bytes)
{
    // CURLOPT_POSTFIELDS only stores the pointer, so the bytes are copied into a member that lasts
    // as long as the transfer. The size is given explicitly because the bytes may contain zeros.
    post = bytes;
    curl_easy_setopt(easy, CURLOPT_POST, 1L);
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(post.size()));
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, post.data());
}

// Defined here, where Transfer is a complete type, as the unique_ptr needs to delete it.
WebRequest::~WebRequest() = default;

std::string WebRequest::Header(std::string_view name) const
{
    const auto found = m_headers.find(base::ToLowerAscii(name));
    return found == m_headers.end() ? std::string() : found->second;
}

void WebRequest::Abort()
{
    // A finished request has no Transfer any more, and Remove would reach through a null pointer.
    if (Done())
        return;
    // Set before Finish, so that whoever is waiting already finds the request failed.
    m_error = "The request was given up.";
    if (g_module)
        g_module->Remove(*this);
    Finish();
}

std::shared_ptr<WebRequest> Web::Get(const std::string& address, const Headers& headers, float timeout)
{
    return WebModule::Start(address, headers, nullptr, timeout);
}

std::shared_ptr<WebRequest> Web::Post(const std::string& address, const Headers& headers, std::string bytes,
                                      float timeout)
{
    // The address is never null, so a post with no bytes is still sent as a post.
    return WebModule::Start(address, headers, &bytes, timeout);
}

bool Web::IsLoopback(const std::string& address)
{
    CURLU* parts = curl_url();
    char* host = nullptr;
    bool loopback = false;
    if (curl_url_set(parts, CURLUPART_URL, address.c_str(), 0) == CURLUE_OK &&
        curl_url_get(parts, CURLUPART_HOST, &host, 0) == CURLUE_OK)
    {
        in_addr number{};
        loopback = std::string_view(host) == "[::1]" || base::EqualsIgnoreCase(host, "localhost") ||
                   (inet_pton(AF_INET, host, &number) == 1 && ntohl(number.s_addr) >> 24 == IN_LOOPBACKNET);
    }
    curl_free(host);
    curl_url_cleanup(parts);
    return loopback;
}

std::string Web::Escape(std::string_view text)
{
    std::string escaped;
    for (const char c : text)
        if (std::isalnum(static_cast<unsigned char>(c)) || std::string_view("-_.~").find(c) != std::string_view::npos)
            escaped += c;
        else
            escaped += base::Format("%{0:X2}", static_cast<int>(static_cast<unsigned char>(c)));
    return escaped;
}

WebModule::WebModule()
{
    g_module = this;
}

WebModule::~WebModule()
{
    // Abort takes the request out of m_running, which is what ends the loop. The temporary
    // shared_ptr keeps the request alive until Abort has returned. g_module is cleared last
    // because Abort still needs it.
    while (!m_running.empty())
        std::shared_ptr<WebRequest>(m_running.back())->Abort();
    if (m_multi)
        curl_multi_cleanup(m_multi);
    g_module = nullptr;
}

std::shared_ptr<WebRequest> WebModule::Start(const std::string& address, const Web::Headers& headers,
                                             const std::string* post, float timeout)
{
    if (!g_module)
        throw base::InvalidOperationError("Web requests need a running engine.");
    // libcurl is set up at the first request, so a run without any never starts it.
    if (!g_module->m_multi)
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        g_module->m_multi = curl_multi_init();
    }
    auto request = std::make_shared<WebRequest>();
    request->m_transfer = std::make_unique<WebRequest::Transfer>();
    WebRequest::Transfer& transfer = *request->m_transfer;
    transfer.SetHeaders(headers);
    if (post)
        transfer.SetPost(*post);
    CURL* easy = transfer.easy;
    curl_easy_setopt(easy, CURLOPT_URL, address.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, post ? "http,https" : "http,https,file");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, address.starts_with("https://") ? "https" : "http,https");
    // A post is not repeated elsewhere: a redirection is handed to the caller as the answer, and
    // its status, being below 400, is no failure.
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, post ? 0L : 1L);
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, transfer.error.data());
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L); // or giving up would wait for a name server that is silent
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    // Seconds to milliseconds: 2.5 becomes 2500. Zero means no limit to libcurl.
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(timeout * 1000.0f));
    transfer.body = &request->m_body;
    transfer.room = post ? Web::MaxPostReply : Web::MaxDownload;
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, WebRequest::Transfer::TakeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, TakeHeader);
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, &request->m_headers);
    // Lets FinishLoads get from an easy handle back to its request.
    curl_easy_setopt(easy, CURLOPT_PRIVATE, request.get());
    if (Web::IsLoopback(address)) // no proxy could reach it for us
        curl_easy_setopt(easy, CURLOPT_PROXY, "");
    curl_multi_add_handle(g_module->m_multi, easy);
    g_module->m_running.push_back(request);
    return request;
}

void WebModule::FinishLoads()
{
    // Also covers the time before the first request, when there is no multi handle yet.
    if (m_running.empty())
        return;
    Perform();
    for (const std::shared_ptr<WebRequest>& request : m_running)
        ReadProgress(*request);
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(m_multi, &left))
    {
        if (message->msg != CURLMSG_DONE)
            continue;
        // Copied out now, because the message is no longer valid once Remove takes the handle out
        // of the multi handle.
        const CURLcode code = message->data.result;
        WebRequest* request = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
        End(*request, code);
        const auto alive = std::find_if(m_running.begin(), m_running.end(),
                                        [&](const auto& candidate) { return candidate.get() == request; });
        // m_running may hold the last reference, and Remove erases it; without this one the
        // request would be gone before Finish.
        const std::shared_ptr<WebRequest> keep = *alive;
        Remove(*request);
        request->Finish();
    }
}

void WebModule::Perform() const
{
    using namespace std::chrono;
    const auto now = steady_clock::now();
    const duration<float> patience(Web::s_patience);
    // Each is waited for once, not in every frame.
    const auto overdue = std::ranges::count_if(
        m_running, [&](const auto& request) { return now - request->m_transfer->begin >= patience; });
    int running = 0;
    curl_multi_perform(m_multi, &running);
    while (running > overdue && steady_clock::now() - now < patience)
    {
        // Sleeps until the network has something, for no more than 10 milliseconds, so that the
        // time limit is checked often.
        curl_multi_poll(m_multi, nullptr, 0, 10, nullptr);
        curl_multi_perform(m_multi, &running);
    }
}

void WebModule::ReadProgress(WebRequest& request)
{
    curl_off_t whole = 0, done = 0;
    curl_easy_getinfo(request.m_transfer->easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &whole);
    curl_easy_getinfo(request.m_transfer->easy, CURLINFO_SIZE_DOWNLOAD_T, &done);
    // The length is -1 when the server did not tell it; progress then stays as it was. 250 of 1000
    // bytes give 0.25.
    if (whole > 0)
        request.SetProgress(std::min(1.0f, static_cast<float>(done) / static_cast<float>(whole)));
}

void WebModule::End(WebRequest& request, int curlCode)
{
    long status = 0;
    curl_easy_getinfo(request.m_transfer->easy, CURLINFO_RESPONSE_CODE, &status);
    request.m_status = static_cast<int>(status);
    const auto code = static_cast<CURLcode>(curlCode);
    // Comes first because refusing a block also makes libcurl report a write error, which would
    // hide the real reason.
    if (request.m_transfer->tooLarge)
        request.m_error = "The answer is too large.";
    else if (code != CURLE_OK)
        request.m_error = request.m_transfer->error[0] ? request.m_transfer->error.data() : curl_easy_strerror(code);
    else if (status >= 400)
        request.m_error = base::Format("The server answered with status {0}.", request.m_status);
}

void WebModule::Remove(WebRequest& request)
{
    // The handle has to leave the multi handle before the Transfer is destroyed, which cleans it
    // up. The caller must hold a reference of its own, as the last line may drop the one in
    // m_running.
    curl_multi_remove_handle(m_multi, request.m_transfer->easy);
    request.m_transfer.reset();
    std::erase_if(m_running, [&](const auto& candidate) { return candidate.get() == &request; });
}

} // namespace engine
