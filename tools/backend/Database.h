#pragma once

#include <cstdint>
#include <filesystem>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Backend
{

/// What SQLite could not do.
struct DatabaseFailure : std::runtime_error
{
    DatabaseFailure(const std::string& reason, bool passing) : std::runtime_error(reason), mayPass(passing) {}

    bool mayPass; // the disk is full or failing, or another program has locked the file, which itself may be good
};

/// The SQLite file and its schema. A new one is for its owner's eyes only. A commit returns only when it is on the
/// disk. Failures are thrown.
class Database
{
public:
    /// A statement that is known when the program is compiled, so no input can become part of it.
    struct Sql
    {
        consteval Sql(const char* literal) : text(literal) {}
        const char* text;
    };

    using Value = std::variant<int64_t, std::string>;
    using Values = std::initializer_list<Value>;

    struct Row
    {
        int64_t Number(size_t column) const { return std::get<int64_t>(values.at(column)); }
        const std::string& Text(size_t column) const { return std::get<std::string>(values.at(column)); }

        std::vector<Value> values;
    };

    explicit Database(const std::filesystem::path& file);

    std::vector<Row> Run(Sql sql, Values values = {});
    std::optional<Row> First(Sql sql, Values values = {});
    /// Of a statement that always yields one.
    int64_t Number(Sql sql, Values values = {});

    /// Undoes the open transaction, if there is one.
    void RollBack();
    /// Reads the whole file, and tries whether it can be written.
    void CheckForDamage();

private:
    void Migrate();
    std::string Schema();
    void Check(int result) const;

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> m_connection;
    std::map<const char*, std::shared_ptr<sqlite3_stmt>> m_statements;
};

} // namespace Backend
