/*
 * Prints lines to the error stream and hands them, with the stack they came from, to listeners.
 * Listeners for any thread are called at once on the thread that writes. Those for the main thread
 * are called at once only if it is the writer; otherwise the line waits in the book until
 * DeliverToMainThread. The one book is shared by all threads under its mutex, which is never held
 * while listeners run.
 */
#include "engine/log/Log.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <mutex>
#include <thread>
#include <unordered_map>

namespace engine
{

namespace
{

struct Registered
{
    int id;
    Log::Thread thread;
    Log::Listener listener;
};

struct Book
{
    std::mutex mutex;
    std::vector<Registered> listeners;
    std::vector<LogLine> forMainThread;
    // Until DeliverToMainThread is first called, the thread that first used the log counts as the
    // main one.
    std::thread::id mainThread = std::this_thread::get_id();
    int lastId = 0;
    bool echo = true;
};

Book& TheBook()
{
    // Made at first use, so lines can be written even while other globals are being constructed.
    static Book book;
    return book;
}

const char* Prefix(LogType type)
{
    switch (type)
    {
    case LogType::Warning:
        return "warning: ";
    case LogType::Error:
        return "error: ";
    case LogType::Exception:
        return "exception: ";
    default:
        return "";
    }
}

// Since it works on a copy, a listener removed by another during the delivery may still get this
// line.
void Deliver(Log::Thread thread, const LogLine& line)
{
    // A copy, so that listeners may write lines, and come and go.
    std::vector<Registered> listeners;
    {
        const std::lock_guard lock(TheBook().mutex);
        listeners = TheBook().listeners;
    }
    for (const Registered& registered : listeners)
        if (registered.thread == thread)
            try
            {
                registered.listener(line);
            }
            catch (const std::exception& error) // telling the listeners of it might never end
            {
                std::fprintf(stderr, "exception: A listener of the log: %s\n", error.what());
            }
}

/// Of the function that an address lies in.
std::string NameOf(void* address)
{
    // One allocated block holds the array and its strings, so the text is copied before the block
    // is freed.
    char** symbols = backtrace_symbols(&address, 1);
    std::string name = symbols ? symbols[0] : "?";
    std::free(symbols);
    // "program(mangled+0x12) [0x…]"
    const size_t open = name.find('('), plus = name.find('+', open);
    // Without a name between '(' and '+', the whole text has to do.
    if (open == std::string::npos || plus == std::string::npos || plus <= open + 1)
        return name;
    int status = 0;
    // From "app(_Z3runv+0x12)" this takes "_Z3runv" and makes "run()" of it. Names of C functions
    // such as main fail here and keep the whole text.
    char* plain = abi::__cxa_demangle(name.substr(open + 1, plus - open - 1).c_str(), nullptr, nullptr, &status);
    if (status == 0)
        name = plain;
    std::free(plain);
    return name;
}

} // namespace

std::string LogLine::Stack() const
{
    // Many lines come by the same ways, and a large program takes a millisecond to find each name.
    static std::mutex s_mutex;
    static std::unordered_map<void*, std::string> s_names;
    const std::lock_guard lock(s_mutex);
    std::string text;
    for (void* caller : callers)
    {
        // A new entry starts empty, which marks a name not yet looked up.
        std::string& name = s_names[caller];
        if (name.empty())
            name = NameOf(caller);
        text += name + "\n";
    }
    return text;
}

void Log::Write(LogType type, std::string_view text)
{
    Book& book = TheBook();
    LogLine line{type, std::string(text), {}};
    bool onMainThread = false;
    bool listened = false;
    {
        const std::lock_guard lock(book.mutex);
        onMainThread = std::this_thread::get_id() == book.mainThread;
        // Errors and exceptions are printed even with the echo off, which relies on their order in
        // LogType. Printing under the mutex keeps lines from different threads in order.
        if (book.echo || type >= LogType::Error)
            std::fprintf(stderr, "%s%s\n", Prefix(type), line.text.c_str());
        listened = !book.listeners.empty();
    }
    // Nobody listens, so the cost of walking the stack is spared, and the line is not kept for
    // later listeners.
    if (!listened)
        return;
    line.callers.resize(32);
    // Room for 32 callers, cut down to as many as were found.
    line.callers.resize(static_cast<size_t>(backtrace(line.callers.data(), static_cast<int>(line.callers.size()))));
    if (!line.callers.empty())
        line.callers.erase(line.callers.begin()); // this function
    Deliver(Thread::Any, line);
    if (onMainThread)
        Deliver(Thread::Main, line);
    else
    {
        const std::lock_guard lock(book.mutex);
        book.forMainThread.push_back(std::move(line));
    }
}

// Call it only from within a catch block: rethrowing with no exception at hand ends the program.
void Log::CurrentException(std::string_view where)
{
    std::string text = std::string(where) + ": ";
    try
    {
        throw;
    }
    catch (const std::exception& error)
    {
        text += error.what();
    }
    catch (...)
    {
        text += "an error of unknown type";
    }
    Write(LogType::Exception, text);
}

int Log::AddListener(Thread thread, Listener listener)
{
    const std::lock_guard lock(TheBook().mutex);
    // Ids start at 1 and are not used again after a removal.
    TheBook().listeners.push_back({++TheBook().lastId, thread, std::move(listener)});
    return TheBook().lastId;
}

void Log::RemoveListener(int id)
{
    const std::lock_guard lock(TheBook().mutex);
    std::erase_if(TheBook().listeners, [id](const Registered& registered) { return registered.id == id; });
}

void Log::SetEcho(bool echo)
{
    const std::lock_guard lock(TheBook().mutex);
    TheBook().echo = echo;
}

void Log::DeliverToMainThread()
{
    std::vector<LogLine> lines;
    {
        const std::lock_guard lock(TheBook().mutex);
        // Whoever calls this becomes the main thread from here on.
        TheBook().mainThread = std::this_thread::get_id();
        // Taken out under the lock but delivered without it, so listeners may write. Lines that
        // other threads write meanwhile wait for the next call.
        lines.swap(TheBook().forMainThread);
    }
    for (const LogLine& line : lines)
        Deliver(Thread::Main, line);
}

} // namespace engine
