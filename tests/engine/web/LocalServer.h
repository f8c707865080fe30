/*
 * Gives tests a small web server on the loopback address and a simple client for talking to one.
 * The server takes connections on a thread of its own, one after another: it reads a whole
 * request, hands it to the test's answer function and sends back the result as it is. That
 * function therefore runs on the server's thread, beside the test. The destructor stops the thread
 * before it closes the sockets.
 */
#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <functional>
#include <string>
#include <thread>
#include <vector>

namespace engine::test
{

/// What another server on this machine answers to a whole request.
inline std::string AnswerOf(int port, std::string request)
{
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<uint16_t>(port));
    const int connection = socket(AF_INET, SOCK_STREAM, 0);
    std::string answer;
    if (connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof(address)) == 0)
    {
        // Goes in right after the request line and asks the other side to close when it has
        // answered; the loop below reads until then. The request must hold at least one "\r\n", or
        // insert throws.
        request.insert(request.find("\r\n"), "\r\nConnection: close");
        char part[4096];
        // A failed send leaves -1 here and skips the reading. MSG_NOSIGNAL makes a broken
        // connection an error instead of a signal that would end the process.
        ssize_t size = send(connection, request.data(), request.size(), MSG_NOSIGNAL);
        while (size > 0 && (size = recv(connection, part, sizeof(part), 0)) > 0)
            answer.append(part, static_cast<size_t>(size));
    }
    close(connection);
    return answer;
}

/// As a server sends what was asked for.
inline std::string Found(const std::string& content)
{
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(content.size()) + "\r\n\r\n" + content;
}

/// A web server on this machine that does as each test likes: the answer function gets the whole request and returns
/// what goes back over the line; an empty text closes the connection, "stall" keeps it open and silent.
class LocalServer
{
public:
    explicit LocalServer(std::function<std::string(const std::string& request)> answer) : m_answer(std::move(answer))
    {
        m_socket = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        // The port is still 0, so the system picks a free one and getsockname tells which. Several
        // servers can thus run at once.
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), sizeof(address));
        listen(m_socket, 8);
        socklen_t length = sizeof(address);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &length);
        m_port = ntohs(address.sin_port);
        // Started last, since Serve uses the socket at once.
        m_thread = std::thread([this] { Serve(); });
    }
    ~LocalServer()
    {
        // Must come before join, which would otherwise wait forever. The stalled connections are
        // closed after it, when the thread can add no more.
        m_ends = true;
        m_thread.join();
        for (const int connection : m_stalled)
            close(connection);
        close(m_socket);
    }
    std::string Address(const std::string& path = "/") const
    {
        return "http://127.0.0.1:" + std::to_string(m_port) + path;
    }

private:
    void Serve()
    {
        while (!m_ends)
        {
            // Waits at most 10 ms at a time, so that the end is noticed soon even when nobody
            // connects.
            pollfd waiting{m_socket, POLLIN, 0};
            if (poll(&waiting, 1, 10) <= 0)
                continue;
            const int connection = accept(m_socket, nullptr, nullptr);
            const std::string answer = m_answer(Read(connection));
            if (answer == "stall")
            {
                // Kept open until the destructor closes it, so the client sees neither an answer
                // nor an end.
                m_stalled.push_back(connection);
                continue;
            }
            [[maybe_unused]] const ssize_t sent = send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
            close(connection);
        }
    }
    // Reads until the head and the announced body are there; without a Content-Length the head is
    // all. With the blank line at 60 and a length of 3 it returns at 60 + 4 + 3 = 67 bytes. The 16
    // is the length of "Content-Length: ".
    static std::string Read(int connection)
    {
        std::string request;
        char buffer[4096];
        for (;;)
        {
            const size_t end = request.find("\r\n\r\n");
            const size_t length = request.find("Content-Length: ");
            if (end != std::string::npos &&
                (length == std::string::npos || request.size() >= end + 4 + std::stoul(request.substr(length + 16))))
                return request;
            const ssize_t got = recv(connection, buffer, sizeof(buffer), 0);
            // The client closed or failed: what has come so far is the request.
            if (got <= 0)
                return request;
            request.append(buffer, static_cast<size_t>(got));
        }
    }

    std::function<std::string(const std::string&)> m_answer;
    int m_socket = -1;
    int m_port = 0;
    // Written by the destructor and read by the serving thread, hence atomic.
    std::atomic<bool> m_ends = false;
    std::vector<int> m_stalled;
    std::thread m_thread;
};

} // namespace engine::test
