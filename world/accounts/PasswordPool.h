#pragma once

#include "world/Worlds.h"

#include <QThreadPool>

#include <map>
#include <mutex>

/// Hashes passwords in two threads of its own. The number that may wait is limited.
class PasswordPool {
public:
    PasswordPool();
    ~PasswordPool() { m_threads.clear(); }  // drops what hasn't begun

    /// Hashes a password and calls `onHashed` in a thread of the pool. Returns false when too many passwords wait
    /// already, in total or from this sender.
    bool hash(const std::string& sender, WebAnswer::Password password,
              std::function<void(Secrets::PasswordHash)> onHashed);

private:
    std::mutex m_mutex;
    std::map<std::string, int> m_waiting;  // the number of passwords of each sender
    int m_numWaiting = 0;                  // of all senders
    QThreadPool m_threads;                 // the last member: its destructor waits for threads that use the others
};
