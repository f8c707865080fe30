#include "backend/Server.h"

#include "backend/Gateway.h"

#include <arpa/inet.h>
#include <microhttpd.h>
#include <system_error>
#include <unistd.h>
#include <utility>

namespace Backend
{
namespace
{

constexpr unsigned IdleSeconds = 30;

/// Bound before the daemon starts, so that the very first request can be told the port.
struct Listener
{
    Listener() = default;
    Listener(const Listener&) = delete;
    ~Listener()
    {
        if (descriptor >= 0)
            close(descriptor);
    }

    uint16_t Listen(sockaddr_in place)
    {
        const int on = 1;
        socklen_t size = sizeof place;
        auto* general = reinterpret_cast<sockaddr*>(&place);
        if (descriptor < 0 || setsockopt(descriptor, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on) != 0 ||
            bind(descriptor, general, size) != 0 || listen(descriptor, SOMAXCONN) != 0 ||
            getsockname(descriptor, general, &size) != 0)
            throw std::system_error(errno, std::generic_category(), "The backend cannot listen");
        return ntohs(place.sin_port);
    }

    int descriptor = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
};

sockaddr_in AllowedPlace(const Settings& settings)
{
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(settings.port);
    if (inet_pton(AF_INET, settings.host.c_str(), &place.sin_addr) != 1)
        throw std::runtime_error(settings.host + " is no IPv4 address");
    if (ntohl(place.sin_addr.s_addr) >> 24 == IN_LOOPBACKNET)
        return place;
    if (settings.certificate.empty())
        throw std::runtime_error("Beyond loopback the backend needs a certificate");
    if (!settings.address.starts_with("https://"))
        throw std::runtime_error("Beyond loopback the backend needs its public https address");
    return place;
}

MHD_Result Respond(MHD_Connection* connection, unsigned status, const char* type, const std::string& bytes)
{
    MHD_Response* response =
        MHD_create_response_from_buffer(bytes.size(), const_cast<char*>(bytes.data()), MHD_RESPMEM_MUST_COPY);
    if (!response)
        return MHD_NO;
    MHD_add_response_header(response, MHD_HTTP_HEADER_CONTENT_TYPE, type);
    const MHD_Result result = MHD_queue_response(connection, status, response);
    MHD_destroy_response(response);
    return result;
}

MHD_Result RespondWithJson(MHD_Connection* connection, const std::string& text)
{
    return Respond(connection, MHD_HTTP_OK, "application/json", text);
}

MHD_Result Answer(Gateway& gateway, MHD_Connection* connection, std::string_view method, std::string_view path,
                  const std::string& body)
{
    if (method == MHD_HTTP_METHOD_POST)
        return RespondWithJson(connection, gateway.Post(path, body));
    if (const std::string* bundle = method == MHD_HTTP_METHOD_GET ? gateway.Bundle(path) : nullptr)
        return Respond(connection, MHD_HTTP_OK, "application/octet-stream", *bundle);
    return Respond(connection, MHD_HTTP_NOT_FOUND, "text/plain", "Not found\n");
}

/// Called for the headers, for each piece of the body, and once more at its end.
MHD_Result OnRequest(void* gateway, MHD_Connection* connection, const char* path, const char* method, const char*,
                     const char* piece, size_t* pieceSize, void** state)
{
    auto* body = static_cast<std::string*>(*state);
    if (!body)
    {
        const char* length = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, MHD_HTTP_HEADER_CONTENT_LENGTH);
        if (length && ParseId(length) > int64_t{MaxBodyBytes})
            return RespondWithJson(connection, ErrorText(Error::BadRequest, "The body is larger than 1 MiB"));
        *state = new std::string;
        return MHD_YES;
    }
    if (*pieceSize == 0)
        return Answer(*static_cast<Gateway*>(gateway), connection, method, path, *body);
    if (body->size() + *pieceSize > MaxBodyBytes)
        return MHD_NO; // no reply can be sent in the middle of a body: hang up
    body->append(piece, std::exchange(*pieceSize, 0));
    return MHD_YES;
}

void OnRequestEnded(void*, MHD_Connection*, void** state, MHD_RequestTerminationCode)
{
    delete static_cast<std::string*>(std::exchange(*state, nullptr));
}

} // namespace

Server::Server(Settings settings)
{
    const bool secure = !settings.certificate.empty();
    Listener listener;
    m_port = listener.Listen(AllowedPlace(settings));
    if (settings.address.empty())
        settings.address = (secure ? "https://" : "http://") + settings.host + ":" + std::to_string(m_port);
    m_address = settings.address;

    std::vector<MHD_OptionItem> options;
    if (secure)
    {
        m_certificate = ReadWholeFile(settings.certificate);
        m_privateKey = ReadWholeFile(settings.privateKey);
        options = {{MHD_OPTION_HTTPS_MEM_CERT, 0, m_certificate.data()},
                   {MHD_OPTION_HTTPS_MEM_KEY, 0, m_privateKey.data()}};
    }
    options.push_back({MHD_OPTION_END, 0, nullptr});
    m_gateway = std::make_unique<Gateway>(std::move(settings));

    // From here the socket is the daemon's to close.
    const unsigned flags = MHD_USE_AUTO_INTERNAL_THREAD | MHD_USE_ITC | (secure ? MHD_USE_TLS : MHD_NO_FLAG);
    m_daemon = MHD_start_daemon(flags, 0, nullptr, nullptr, OnRequest, m_gateway.get(), MHD_OPTION_LISTEN_SOCKET,
                                std::exchange(listener.descriptor, -1), MHD_OPTION_CONNECTION_TIMEOUT, IdleSeconds,
                                MHD_OPTION_NOTIFY_COMPLETED, OnRequestEnded, nullptr, MHD_OPTION_ARRAY, options.data(),
                                MHD_OPTION_END);
    if (!m_daemon)
        throw std::runtime_error(secure ? "The certificate or its key is not usable" : "The HTTP server did not start");
}

Server::~Server()
{
    MHD_stop_daemon(m_daemon);
}

} // namespace Backend
