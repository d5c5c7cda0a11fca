#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>

/// Work that waits for the one thread that does it. Each sender has a turn: a thousand requests of one hold up nobody
/// else.
class FairQueue {
public:
    using Work = std::function<void()>;

    /// False when too much of this sender waits already. An empty name has no limit.
    [[nodiscard]] bool add(const std::string& sender, Work work);
    bool isEmpty() const { return m_turns.empty(); }
    /// Does what is next. Only when something is there.
    void doNext();

private:
    std::map<std::string, std::deque<Work>> m_waiting;  // by sender
    std::deque<std::string> m_turns;                    // those who wait, each once
};
