#include "world/storage/Checkpointer.h"

#include "base/Log.h"
#include "world/storage/Database.h"

#include <sqlite3.h>

namespace {

// The log (SQLite's write-ahead log) is copied once it has this many pages of 4 kB. Shorter logs aren't worth it,
// because after each copy the writer begins the log anew, for which it has to wait for the disk.
constexpr int kPagesUntilCopied = 1000;
// Beyond this length the writer waits until the log has been copied. Otherwise the log could grow without end if the
// disk is slow.
constexpr int kMaxPages = 8000;

}

Checkpointer::Checkpointer(sqlite3* writer, const std::string& file) : m_writer(writer)
{
    // A connection copies nothing before it has read something.
    const bool isOpen = sqlite3_open_v2(file.c_str(), &m_connection, SQLITE_OPEN_READWRITE,
                                        /*vfs=*/Database::kLockForThisProcess) == SQLITE_OK &&
                        sqlite3_exec(m_connection, "PRAGMA synchronous=NORMAL; SELECT 1 FROM sqlite_master", nullptr,
                                     nullptr, nullptr) == SQLITE_OK;
    if (!isOpen) {  // then the writer copies the log itself, as SQLite does by default
        logError(std::string("The world's write-ahead log: ") + sqlite3_errmsg(m_connection));
        return;
    }
    const auto onCommit = [](void* checkpointer, sqlite3*, const char*, int numPages) {
        static_cast<Checkpointer*>(checkpointer)->onCommit(numPages);
        return SQLITE_OK;
    };
    sqlite3_wal_hook(m_writer, onCommit, this);
    m_thread = std::thread([this] { run(); });
}

Checkpointer::~Checkpointer()
{
    if (m_thread.joinable()) {
        sqlite3_wal_hook(m_writer, nullptr, nullptr);
        {
            const std::lock_guard lock(m_mutex);
            m_isEnding = true;
        }
        m_flagHasChanged.notify_all();
        m_thread.join();
    }
    sqlite3_close(m_connection);
}

void Checkpointer::onCommit(int numPages)
{
    if (numPages < kPagesUntilCopied) return;
    std::unique_lock lock(m_mutex);
    m_isDue = true;
    m_flagHasChanged.notify_all();
    if (numPages > kMaxPages) m_flagHasChanged.wait(lock, [this] { return !m_isDue && !m_isCopying; });
}

void Checkpointer::run()
{
    bool hasFailed = false;
    std::unique_lock lock(m_mutex);
    while (true) {
        m_flagHasChanged.wait(lock, [this] { return m_isDue || m_isEnding; });
        if (m_isEnding) return;
        m_isDue = false;
        m_isCopying = true;
        lock.unlock();
        const int code = sqlite3_wal_checkpoint_v2(m_connection, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
        // SQLITE_BUSY: the writer was at work. Its next commit requests the copy again.
        const bool isFailure = code != SQLITE_OK && code != SQLITE_BUSY;
        // Of several failures in succession only the first is logged.
        if (isFailure && !hasFailed) logError(std::string("The world's write-ahead log: ") + sqlite3_errstr(code));
        hasFailed = isFailure;
        lock.lock();
        m_isCopying = false;
        m_flagHasChanged.notify_all();
    }
}
