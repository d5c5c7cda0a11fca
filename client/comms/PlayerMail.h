#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Messages.h"

#include <functional>
#include <map>

class ClientUserData;
class Deeds;
struct SendMailParams;

/// The player's letters, and whom he writes to. Topic::Mail tells when something has changed.
class PlayerMail : public ClientPart {
public:
    PlayerMail(ClientUserData& user, Deeds& deeds) : m_user(user), m_deeds(deeds) {}

    /// Something has come that he hasn't been shown.
    bool newMailAvailable = false;

    /// The newest first; those of blocked players are left out.
    std::vector<const MailItem*> inbox() const;
    std::vector<const MailItem*> sent() const;
    const MailItem* find(int64_t mailID) const;
    static bool isRead(const MailItem& letter);

    /// What the server has told; newer words about a letter take the place of older ones.
    void take(const std::vector<MailItem>& letters);
    /// Asks for what has come since, and takes the mark away, on the server too: only for who looks at the list.
    void updateUserMail();
    /// Asks now and then what it is that has come, for who doesn't look at the list.
    void glance();
    /// The server hears of it the first time.
    void markRead(int64_t mailID);
    /// `kept` runs when the server has refused it.
    void deleteMail(int64_t mailID, const Lifetime& owner, std::function<void()> kept);
    /// `sent` runs when it is on its way, `ended` in any case.
    bool send(const SendMailParams& letter, const Lifetime& owner, std::function<void()> sent,
              std::function<void()> ended);

    bool isBlocked(const std::string& userName) const;
    std::vector<std::string> contacts(UserConnections kind) const;
    /// Seen at once, and taken back if the server refuses it.
    void setContact(const std::string& userName, UserConnections kind, bool isOn);

    void hear(const CommonReturnData& reply) override;
    void forget() override;

private:
    std::vector<const MailItem*> list(bool isSent) const;
    int64_t newestID() const;
    void changed() const;

    ClientUserData& m_user;
    Deeds& m_deeds;
    std::map<int64_t, MailItem> m_letters;
    bool m_isAsking = false;
    Pause m_pause;  // between two glances
    Lifetime m_lifetime;
};
