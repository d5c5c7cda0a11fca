#include "world/FairQueue.h"

bool FairQueue::add(const std::string& sender, Work work)
{
    constexpr size_t kMaxOfOneSender = 500;
    std::deque<Work>& requests = m_waiting[sender];
    if (!sender.empty() && requests.size() >= kMaxOfOneSender) return false;
    if (requests.empty()) m_turns.push_back(sender);
    requests.push_back(std::move(work));
    return true;
}

void FairQueue::doNext()
{
    const std::string sender = std::move(m_turns.front());
    m_turns.pop_front();
    const auto requests = m_waiting.find(sender);
    const Work work = std::move(requests->second.front());
    requests->second.pop_front();
    if (requests->second.empty()) m_waiting.erase(requests);
    else m_turns.push_back(sender);
    work();
}
