#pragma once

#include "world/Worlds.h"

#include <QThreadPool>

#include <map>
#include <mutex>

/// Hashes passwords beside the rules, two at a time. Few may wait: who comes later is told so at once.
class PasswordPool {
public:
    PasswordPool();
    ~PasswordPool() { m_threads.clear(); }  // nobody waits any more

    /// `done` runs in a thread of the pool. False when too many wait already, or too many of this sender.
    bool hash(const std::string& sender, WebAnswer::Password password, std::function<void(Secrets::PasswordHash)> done);

private:
    std::mutex m_mutex;
    std::map<std::string, int> m_waiting;  // by sender
    int m_numWaiting = 0;
    QThreadPool m_threads;  // the last member: its end waits for whoever uses the others
};
