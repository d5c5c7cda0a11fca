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

/// The player's letters and contacts. Topic::Mail announces changes.
class PlayerMail : public ClientPart {
public:
    PlayerMail(ClientUserData& user, Deeds& deeds) : m_user(user), m_deeds(deeds) {}

    /// Whether there are letters that the list hasn't shown yet.
    bool newMailAvailable = false;
    /// Returns whether there are such letters, and the player wants to be told of them.
    bool hasNews() const;

    /// Newest first, without letters from blocked players.
    std::vector<const MailItem*> inbox() const;
    std::vector<const MailItem*> sent() const;
    int64_t newestID() const;  // of the received letters; -1 = none
    const MailItem* find(int64_t mailID) const;
    static bool isRead(const MailItem& letter);

    /// Adds letters from the server. Known ones are replaced.
    void take(const std::vector<MailItem>& letters);
    /// Requests new letters and clears the mark for new mail, on the server too. Only for a list that the player is
    /// looking at.
    void updateUserMail();
    /// Requests new letters from time to time without clearing the mark.
    void fetchNewMail();
    /// Tells the server when a letter is opened for the first time.
    void markRead(int64_t mailID);
    /// `refused` runs if the server keeps the letter.
    void deleteMail(int64_t mailID, const Lifetime& owner, std::function<void()> refused);
    /// Returns false if the letter won't be sent. Otherwise `ended` runs after the answer, then `sent` if the letter
    /// was accepted.
    bool send(const SendMailParams& letter, const Lifetime& owner, std::function<void()> sent,
              std::function<void()> ended);

    bool isBlocked(const std::string& userName) const;
    bool isFavourite(const std::string& userName) const;
    std::vector<std::string> contacts(UserConnections kind) const;
    /// Changes the contact at once, and restores it if the server refuses.
    void setContact(const std::string& userName, UserConnections kind, bool isOn);

    void onReply(const CommonReturnData& reply) override;
    void forget() override;

private:
    void changed() const;
    void glance(int64_t newestKnownID);  // requests newer letters without clearing the mark for new mail

    ClientUserData& m_user;
    Deeds& m_deeds;
    std::map<int64_t, MailItem> m_letters;
    bool m_isAsking = false;
    Pause m_pause;  // between two calls of fetchNewMail()
    Lifetime m_lifetime;
};
