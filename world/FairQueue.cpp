#include "world/FairQueue.h"

bool FairQueue::add(const std::string& sender, Work work)
{
    constexpr size_t kMostOfOneSender = 500;
    std::deque<Work>& own = m_waiting[sender];
    if (!sender.empty() && own.size() >= kMostOfOneSender) return false;
    if (own.empty()) m_turns.push_back(sender);
    own.push_back(std::move(work));
    return true;
}

void FairQueue::doNext()
{
    const std::string sender = std::move(m_turns.front());
    m_turns.pop_front();
    const auto own = m_waiting.find(sender);
    const Work work = std::move(own->second.front());
    own->second.pop_front();
    if (own->second.empty()) m_waiting.erase(own);
    else m_turns.push_back(sender);
    work();
}
