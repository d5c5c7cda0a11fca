/*
 * Counts passwords in total and by sender, from their acceptance until their hash is ready. hash()
 * raises both counts before it starts the task, and the task lowers them before it calls onHashed.
 */
#include "world/accounts/PasswordPool.h"

PasswordPool::PasswordPool() { m_threads.setMaxThreadCount(2); }

bool PasswordPool::hash(const std::string& sender, WebAnswer::Password password,
                        std::function<void(Secrets::PasswordHash)> onHashed)
{
    constexpr int kMaxWaiting = 100;  // hashing them takes a little over a second
    constexpr int kMaxOfASender = 20;
    {
        const std::lock_guard lock(m_mutex);
        int& numOfSender = m_waiting[sender];
        // An empty sender is bound only by the total.
        const bool isThisMachine = sender.empty();
        if (m_numWaiting >= kMaxWaiting || (numOfSender >= kMaxOfASender && !isThisMachine)) {
            if (numOfSender == 0) m_waiting.erase(sender);  // the entry that [] has just added
            return false;
        }
        ++numOfSender;
        ++m_numWaiting;
    }
    m_threads.start([this, sender, password = std::move(password), onHashed = std::move(onHashed)] {
        Secrets::PasswordHash hash = Secrets::hashPassword(password.text, password.salt);
        {
            // The lock ends before onHashed is called, so the callback may itself call hash()
            // without a deadlock.
            const std::lock_guard lock(m_mutex);
            --m_numWaiting;
            if (--m_waiting[sender] == 0) m_waiting.erase(sender);
        }
        onHashed(std::move(hash));
    });
    return true;
}
