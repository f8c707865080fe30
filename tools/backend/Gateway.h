#pragma once

#include "backend/Services.h"

namespace Backend
{

/// A save, and what stands around it.
constexpr size_t MaxBodyBytes = MaxSaveBytes + 16 * 1024;

/// The backend without its HTTP: opens signed envelopes and runs the services that they ask for.
class Gateway
{
public:
    struct Question
    {
        std::string_view path;
        std::string_view message;
        std::string_view language;
        std::string_view host; // as the player's client calls it: "game.example:8443"
    };

    /// Throws the reason when the settings, the live content or the database will not do.
    explicit Gateway(Settings settings);

    /// The message that an envelope holds. Refuses one that is not signed well. For any thread.
    std::string_view Open(std::string_view body) const;
    /// JSON texts, with "error" for every failure. What they confirm is on the disk: all questions share the wait for
    /// that, but none the failure of another. The last of them get no answer where there is no time for all: ask them
    /// again. For one thread at a time.
    std::vector<std::string> Answer(const std::vector<Question>& questions);
    /// Both, for a single request.
    std::string Post(std::string_view path, std::string_view body, std::string_view language = {},
                     std::string_view host = {});
    /// The bytes of the bundle at this path, if there is one.
    const std::string* Bundle(std::string_view path) const;

private:
    void OpenDatabase();
    std::string AnswerOne(const Question& question);
    Reply Serve(const Question& question);
    std::string AddressFor(std::string_view host) const;
    void BeginDay(int64_t now);

    Settings m_settings;
    Live m_live;
    Routes m_routes;
    std::optional<Database> m_database;
    std::optional<int64_t> m_day; // of the last request
};

std::string ErrorText(Error code, const std::string& reason);

} // namespace Backend
