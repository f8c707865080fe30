#pragma once

#include "backend/Crypto.h"
#include "backend/Settings.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <openssl/ssl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <charconv>
#include <memory>
#include <optional>
#include <string>

/// Speaks to a backend on this machine as the game does, over one connection that stays open. It blocks.
class BackendClient
{
public:
    /// As somebody at this address of the machine itself: 127.0.0.1, 127.0.0.2 and so on. A secure one ends the program
    /// when the server hangs up, unless that ignores SIGPIPE.
    BackendClient(uint16_t port, std::string key, std::string secret, in_addr_t from = INADDR_LOOPBACK,
                  bool isSecure = false)
        : m_key(std::move(key)), m_secret(std::move(secret))
    {
        const int on = 1;
        setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        const sockaddr_in own{AF_INET, 0, {htonl(from)}, {}};
        bind(m_socket, reinterpret_cast<const sockaddr*>(&own), sizeof own);
        const sockaddr_in place{AF_INET, htons(port), {htonl(INADDR_LOOPBACK)}, {}};
        connect(m_socket, reinterpret_cast<const sockaddr*>(&place), sizeof place);
        if (!isSecure)
            return;
        static SSL_CTX* const context = SSL_CTX_new(TLS_client_method());
        m_tls.reset(SSL_new(context));
        SSL_set_fd(m_tls.get(), m_socket);
        SSL_connect(m_tls.get());
    }
    BackendClient(const BackendClient&) = delete;
    ~BackendClient() { close(m_socket); }

    /// `arguments` is JSON text without its braces. The answer is JSON text too, and none when the server is gone.
    std::optional<std::string> Post(const std::string& path, const std::string& arguments)
    {
        const std::string message = R"({"app_version":"1.0",)" + arguments + "}";
        const std::string body = R"({"msg":)" + message + R"(,"key":")" + m_key + R"(","hash":")" +
                                 Backend::Signature(m_secret, message) + "\"}";
        if (!Send("POST " + path + " HTTP/1.1\r\nHost: bench\r\nContent-Length: " + std::to_string(body.size()) +
                  "\r\n\r\n" + body))
            return std::nullopt;
        return Read();
    }

    bool Send(const std::string& bytes)
    {
        const int size = static_cast<int>(bytes.size());
        return (m_tls ? SSL_write(m_tls.get(), bytes.data(), size)
                      : send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL)) == size;
    }

private:
    std::optional<std::string> Read()
    {
        constexpr std::string_view lengthName = "Content-Length: ", headersEnd = "\r\n\r\n";
        std::string reply;
        size_t headers = 0, length = 0; // bytes
        while (headers == 0 || reply.size() < headers + length)
        {
            char piece[65536];
            const ssize_t size =
                m_tls ? SSL_read(m_tls.get(), piece, sizeof piece) : recv(m_socket, piece, sizeof piece, 0);
            if (size <= 0)
                return std::nullopt;
            reply.append(piece, static_cast<size_t>(size));
            const size_t end = headers == 0 ? reply.find(headersEnd) : std::string::npos;
            if (end == std::string::npos)
                continue;
            headers = end + headersEnd.size();
            const size_t at = reply.find(lengthName) + lengthName.size();
            std::from_chars(reply.data() + at, reply.data() + end, length);
        }
        return reply.substr(headers);
    }

    std::string m_key;
    std::string m_secret;
    int m_socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    std::unique_ptr<SSL, decltype([](SSL* tls) { SSL_free(tls); })> m_tls;
};
