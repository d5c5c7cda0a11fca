#pragma once

#include "model/Topic.h"

/// Why a call is sent. It decides what happens if the answer is lost, or may be older than what the player has done
/// since.
class CallKind {
public:
    /// Asks for something that no deed of the player changes, or that nobody keeps. Fails soon.
    static constexpr CallKind question() { return {Purpose::Question, Topic::Count}; }
    /// Asks again for something that the client knows and that deeds of this topic change, too. Without a topic: deeds
    /// of any topic. If such a deed is sent before the answer arrives, the answer may lack it, so it is dropped, and
    /// the question is sent again after the deed's answer.
    static constexpr CallKind refresh(Topic topic = Topic::Count) { return {Purpose::Refresh, topic}; }
    /// Changes something. A deed without an answer is repeated for `Networking::repeatTime`, unless its owner ends
    /// earlier.
    static constexpr CallKind deed(Topic topic) { return {Purpose::Deed, topic}; }

    constexpr bool isDeed() const { return m_purpose == Purpose::Deed; }
    /// Returns whether the answer to this call may be outdated after a deed.
    constexpr bool isOutdatedBy(CallKind deed) const
    {
        return m_purpose == Purpose::Refresh && deed.isDeed() && (m_topic == Topic::Count || m_topic == deed.m_topic);
    }

private:
    enum class Purpose { Question, Refresh, Deed };
    constexpr CallKind(Purpose purpose, Topic topic) : m_purpose(purpose), m_topic(topic) {}

    Purpose m_purpose;
    Topic m_topic;
};
