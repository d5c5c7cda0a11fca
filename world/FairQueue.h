#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>

/// Work that waits for a single thread. Senders take turns, so that many requests of one don't delay the others.
class FairQueue {
public:
    using Work = std::function<void()>;

    /// Returns false when too much work of this sender waits already. An empty sender has no limit.
    [[nodiscard]] bool add(const std::string& sender, Work work);
    bool isEmpty() const { return m_turns.empty(); }
    /// Does the next piece of work. The queue must not be empty.
    void doNext();

private:
    std::map<std::string, std::deque<Work>> m_waiting;  // by sender
    std::deque<std::string> m_turns;                    // senders with waiting work, each once
};
