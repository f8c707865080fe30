/*
 * Keeps one SQLite connection, brings the file's schema up to date on opening, and runs statements
 * with bound values. The constructor creates the file, sets how commits are written and then
 * migrates. After that, queries go through Run, which prepares a statement once, binds, steps to
 * the end and returns copied rows. Failed results become a DatabaseFailure that says whether the
 * trouble may pass.
 */
#include "backend/Database.h"

#include <cerrno>
#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Backend
{
namespace
{

constexpr int BusyMilliseconds = 5000;
constexpr char InMemory[] = ":memory:";

// A file's version is the number of these it has been through. Append; never edit.
constexpr const char* Migrations[] = {R"(
    CREATE TABLE users (id INTEGER PRIMARY KEY AUTOINCREMENT, alias TEXT NOT NULL, public_state TEXT);
    CREATE TABLE logins (kind TEXT, name TEXT, user INTEGER NOT NULL, token_hash TEXT NOT NULL,
        is_primary INTEGER NOT NULL, PRIMARY KEY (kind, name));
    CREATE INDEX logins_by_user ON logins (user);
    CREATE TABLE sessions (hash TEXT PRIMARY KEY, user INTEGER NOT NULL, day INTEGER NOT NULL);
    CREATE TABLE saves (user INTEGER PRIMARY KEY, version TEXT NOT NULL, data TEXT NOT NULL);
    CREATE TABLE events (id INTEGER PRIMARY KEY, file TEXT NOT NULL, record TEXT NOT NULL, ends INTEGER NOT NULL);
    CREATE TABLE scores (event INTEGER, user INTEGER, board INTEGER NOT NULL, score INTEGER NOT NULL,
        arrival INTEGER NOT NULL, metadata TEXT NOT NULL, PRIMARY KEY (event, user));
    CREATE INDEX scores_by_rank ON scores (event, board, score DESC, arrival);
    CREATE TABLE messages (id INTEGER PRIMARY KEY AUTOINCREMENT, user INTEGER NOT NULL, guid TEXT NOT NULL,
        record TEXT NOT NULL, expires INTEGER NOT NULL, read INTEGER NOT NULL DEFAULT 0, UNIQUE (user, guid));
    CREATE TABLE votes (poll INTEGER, user INTEGER, question INTEGER, answer INTEGER NOT NULL,
        PRIMARY KEY (poll, user, question));
    CREATE TABLE rewards (guid TEXT PRIMARY KEY, user INTEGER NOT NULL, record TEXT NOT NULL, awarded INTEGER);
    CREATE INDEX rewards_by_user ON rewards (user);
    CREATE TABLE blobs (id INTEGER PRIMARY KEY AUTOINCREMENT, user INTEGER NOT NULL, type TEXT NOT NULL);
    CREATE INDEX blobs_by_user ON blobs (user);
)",
                                      R"(
    ALTER TABLE events ADD COLUMN highest_score INTEGER NOT NULL DEFAULT 2147483647;
    ALTER TABLE messages ADD COLUMN sender INTEGER;
    ALTER TABLE messages ADD COLUMN sent_day INTEGER;
    CREATE INDEX messages_by_sender ON messages (sender, sent_day) WHERE sender NOT NULL;
)"};

// With the version added, it stands in the file's head too: where the two differ, a number is damaged, and no newer
// backend wrote it.
constexpr int64_t FileMark = 0x434d0000;

/// Leaves one that exists as it is.
void CreateForOwner(const std::filesystem::path& file)
{
    // O_EXCL makes this fail on a file that exists, so its rights stay untouched. Left to SQLite,
    // a new file would get whatever rights the umask allows. A failure here is left for
    // sqlite3_open to meet.
    const int descriptor = open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (descriptor >= 0)
        close(descriptor);
}

// Tells trouble that may go away by itself from trouble that stays. A failed read, 266, becomes 10
// under the mask, which is SQLITE_IOERR, so it may pass.
bool MayPass(int result, int systemError)
{
    switch (result & 0xff) // the rest says more exactly what it was
    {
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
    case SQLITE_NOMEM:
    case SQLITE_IOERR:
    case SQLITE_FULL:
    case SQLITE_PROTOCOL:
        return true;
    case SQLITE_CANTOPEN:
        return systemError != EACCES && systemError != EPERM && systemError != EISDIR;
    default:
        return false;
    }
}

// Whatever is not text is read as a number, so NULL becomes 0. Text() throws on such a column,
// which is why a query has to wrap a nullable text in coalesce.
Database::Row ReadRow(sqlite3_stmt* statement)
{
    Database::Row row;
    for (int column = 0; column < sqlite3_column_count(statement); ++column)
    {
        if (sqlite3_column_type(statement, column) == SQLITE_TEXT)
        {
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
            row.values.emplace_back(std::string(text, sqlite3_column_bytes(statement, column)));
        }
        else
            row.values.emplace_back(int64_t{sqlite3_column_int64(statement, column)});
    }
    return row;
}

} // namespace

Database::Database(const std::filesystem::path& file) : m_connection(nullptr, sqlite3_close)
{
    if (file != InMemory)
        CreateForOwner(file);
    sqlite3* connection = nullptr;
    const int result = sqlite3_open(file.c_str(), &connection);
    // SQLite usually hands out a connection even when opening fails: it holds the error text that
    // Check reads, and must still be closed.
    m_connection.reset(connection);
    Check(result);
    sqlite3_busy_timeout(connection, BusyMilliseconds);
    Run("PRAGMA journal_mode = WAL");
    // In WAL mode a lower setting could lose the latest commits in a power cut; FULL syncs the log
    // at each one.
    Run("PRAGMA synchronous = FULL");
    Migrate();
}

void Database::Migrate()
{
    // Counts the finished steps: a new file has 0 and goes through both, a file with 1 only
    // through the second.
    const int64_t version = Number("PRAGMA user_version");
    if (version < 0 || version > std::ssize(Migrations))
    {
        // Both numbers are written together, so version 3 with the mark FileMark + 3 comes from a
        // backend with more steps.
        if (Number("PRAGMA application_id") != FileMark + version)
            throw DatabaseFailure("The database is damaged: it has no version", false);
        throw std::runtime_error("The database was written by a newer backend");
    }
    for (int64_t step = version; step < std::ssize(Migrations); ++step)
    {
        const std::string next = std::to_string(step + 1), mark = std::to_string(FileMark + step + 1);
        // One transaction holds the step and both numbers, so a file never stays between two
        // versions. If a statement fails, the constructor throws, and closing the connection rolls
        // the step back.
        const std::string script = std::string("BEGIN;") + Migrations[step] + "PRAGMA user_version = " + next +
                                   "; PRAGMA application_id = " + mark + "; COMMIT";
        Check(sqlite3_exec(m_connection.get(), script.c_str(), nullptr, nullptr, nullptr));
    }
}

// Sorted by name, so the order of creation does not matter. Indexes that SQLite makes itself have
// no sql, and group_concat skips them.
std::string Database::Schema()
{
    return First("SELECT group_concat(sql, ';') FROM (SELECT sql FROM sqlite_schema ORDER BY name)").value().Text(0);
}

std::vector<Database::Row> Database::Run(Sql sql, Values values)
{
    // The key is the literal's address, not its text. The map is declared after the connection, so
    // the statements are finalized before sqlite3_close, which refuses while any are left.
    std::shared_ptr<sqlite3_stmt>& kept = m_statements[sql.text];
    if (!kept)
    {
        sqlite3_stmt* prepared = nullptr;
        Check(sqlite3_prepare_v2(m_connection.get(), sql.text, -1, &prepared, nullptr));
        kept.reset(prepared, sqlite3_finalize);
    }
    sqlite3_stmt* statement = kept.get();
    // Resets on every way out, also when a check throws: a statement left half run would keep its
    // read transaction open and refuse new bindings.
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> resetAfterUse(statement, sqlite3_reset);

    // Places count from 1. Bindings outlive a reset, so a call with too few values would silently
    // reuse those of an earlier run; one too many gives SQLITE_RANGE, and Check throws.
    int place = 0;
    for (const Value& value : values)
    {
        if (const auto* text = std::get_if<std::string>(&value))
            Check(sqlite3_bind_text64(statement, ++place, text->data(), text->size(), SQLITE_TRANSIENT, SQLITE_UTF8));
        else
            Check(sqlite3_bind_int64(statement, ++place, std::get<int64_t>(value)));
    }

    std::vector<Row> rows;
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW)
        rows.push_back(ReadRow(statement));
    Check(result);
    return rows;
}

std::optional<Database::Row> Database::First(Sql sql, Values values)
{
    std::vector<Row> rows = Run(sql, values);
    if (rows.empty())
        return std::nullopt;
    return std::move(rows.front());
}

int64_t Database::Number(Sql sql, Values values)
{
    return First(sql, values).value().Number(0);
}

void Database::RollBack()
{
    // Autocommit is off only inside a transaction. SQLite ends one by itself after some errors,
    // and there would be nothing left to roll back.
    if (!sqlite3_get_autocommit(m_connection.get()))
        sqlite3_exec(m_connection.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

void Database::CheckForDamage()
{
    // The integrity check does not miss a table that was never made, so the schema is also
    // compared with that of a new database in memory, fresh from the same migrations.
    if (First("PRAGMA integrity_check(1)").value().Text(0) != "ok" || Schema() != Database(InMemory).Schema())
        throw DatabaseFailure("The database is damaged", false);
    Run("DELETE FROM users WHERE false"); // refused where nothing can be written
}

void Database::Check(int result) const
{
    if (result == SQLITE_OK || result == SQLITE_DONE)
        return;
    throw DatabaseFailure(std::string("Database: ") + sqlite3_errmsg(m_connection.get()),
                          MayPass(result, sqlite3_system_errno(m_connection.get())));
}

} // namespace Backend
