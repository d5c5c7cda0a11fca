#pragma once

#include <condition_variable>
#include <mutex>
#include <string>
#include <thread>

struct sqlite3;

/// Copies SQLite's log into the database file whenever the log has grown by some megabytes. This waits for the disk, so
/// it has a thread and a connection of its own.
class Checkpointer {
public:
    /// `writer` is the connection that fills the log. It has to outlive this object.
    Checkpointer(sqlite3* writer, const std::string& file);
    Checkpointer(const Checkpointer&) = delete;
    ~Checkpointer();

private:
    void onCommit(int numPages);
    void run();

    sqlite3* const m_writer;
    sqlite3* m_connection = nullptr;  // used by the thread
    std::mutex m_mutex;
    std::condition_variable m_flagHasChanged;  // notified when one of the following flags changes
    bool m_isDue = false;
    bool m_isCopying = false;
    bool m_isEnding = false;
    std::thread m_thread;
};
