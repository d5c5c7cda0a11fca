/*
 * Keeps the player's letters in one map by ID, from which the inbox, the sent letters and the
 * newest ID are derived at each call. Letters from the server all enter through take(), whether
 * updateUserMail() or glance() asked for them or send() got one back. onReply() sets the mark for
 * new mail, which makes fetchNewMail() ask for letters; the mark stays until updateUserMail()
 * succeeds or forget() runs. Contacts aren't stored here but in the user's data.
 */
#include "client/comms/PlayerMail.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/Notices.h"
#include "loc/NeighbourTexts.h"
#include "model/actions/ChangeContact.h"
#include "model/actions/SendMail.h"
#include "model/rules/Contacts.h"
#include "model/rules/TextFilter.h"

#include <ranges>

namespace {

/// Updates the names in a letter, so that an answer reaches guests who have registered since.
void updateNames(MailItem& letter, const PlayerNames& names)
{
    const auto update = [&names](int64_t userID, std::string& name) {
        // If no present name is known for the ID, the name in the letter is kept.
        if (std::string presentName = names.getUserName(userID); !presentName.empty()) name = std::move(presentName);
    };
    update(letter.senderUserID, letter.senderUserName);
    forEachRecipient(letter, update);
}

}

bool PlayerMail::isRead(const MailItem& letter) { return hasFlag(letter.flags, MailFlags::Read); }

void PlayerMail::changed() const { m_user.context.notices.changed(Topic::Mail); }

// The map is sorted by ascending ID, so walking it backwards gives the newest first. The pointers
// lead into the map: they survive the arrival of other letters, but not the deletion of their own
// letter or forget().
std::vector<const MailItem*> PlayerMail::inbox() const
{
    std::vector<const MailItem*> letters;
    for (const auto& [id, letter] : m_letters | std::views::reverse)
        if (!hasFlag(letter.flags, MailFlags::SentMail) && !isBlocked(letter.senderUserName))
            letters.push_back(&letter);
    return letters;
}

std::vector<const MailItem*> PlayerMail::sent() const
{
    std::vector<const MailItem*> letters;
    for (const auto& [id, letter] : m_letters | std::views::reverse)
        if (hasFlag(letter.flags, MailFlags::SentMail)) letters.push_back(&letter);
    return letters;
}

// Based on the inbox, so sent letters and those from blocked players don't count. With received
// letters 5 and 8 and a sent letter 9, the result is 8.
int64_t PlayerMail::newestID() const
{
    const std::vector<const MailItem*> letters = inbox();
    return letters.empty() ? -1 : letters.front()->mailID;
}

const MailItem* PlayerMail::find(int64_t mailID) const { return findIn(m_letters, mailID); }

void PlayerMail::updateUserMail()
{
    // Names are refreshed on each call, even if a request is still on its way and no new one is
    // made.
    for (auto& [id, letter] : m_letters) updateNames(letter, m_user.names);
    if (m_isAsking) return;
    m_isAsking = true;
    m_deeds.ask(CallKind::refresh(Topic::Mail), GetMailParams{.highestMailID = newestID()}, m_lifetime,
                [this](const GetMail_ReturnData& reply) {
                    m_isAsking = false;
                    // After a failure the mark for new mail stays set, and a later call can ask
                    // again.
                    if (!reply.Success) return;
                    newMailAvailable = false;
                    // Called even if no letters came, because take() also announces that the mark
                    // has been cleared.
                    take(vectorOf(reply.mail));
                });
}

void PlayerMail::fetchNewMail()
{
    constexpr auto kBetweenQuestions = 20s;
    // The mark is tested first, so the pause starts only when a question is really asked. As
    // glance() leaves the mark set, the questions go on at this interval until the list is opened.
    if (newMailAvailable && m_pause.restartIfOver(m_user.context.clock, kBetweenQuestions)) glance(newestID());
}

void PlayerMail::glance(int64_t newestKnownID)
{
    const GetMailParams request{.highestMailID = newestKnownID, .isGlance = true};
    m_deeds.ask(CallKind::refresh(Topic::Mail), request, m_lifetime, [this](const GetMail_ReturnData& reply) {
        // An empty answer changes nothing here, so no notice is sent.
        if (reply.Success && !elementsOf(reply.mail).empty()) take(*reply.mail);
    });
}

void PlayerMail::take(const std::vector<MailItem>& letters)
{
    for (const MailItem& letter : letters) {
        // Replaces a known letter completely, including its flags. Title and body are then
        // filtered and translated for display; the server's wording isn't kept.
        MailItem& ownCopy = m_letters[letter.mailID] = letter;
        ownCopy.title = translateNeighbour(CensorString(letter.title));
        ownCopy.body = translateNeighbour(CensorString(letter.body));
    }
    changed();
}

void PlayerMail::markRead(int64_t mailID)
{
    MailItem* letter = findIn(m_letters, mailID);
    if (!letter || isRead(*letter)) return;
    // Marked here before the server answers, so that the list changes at once and a second call
    // returns early without another request.
    letter->flags |= toInt(MailFlags::Read);
    changed();
    m_deeds.ask(CallKind::deed(Topic::Mail), MarkMailReadParams{.mailID = mailID}, m_lifetime);
}

void PlayerMail::deleteMail(int64_t mailID, const Lifetime& owner, std::function<void()> refused)
{
    const DeleteMailParams request{.mailID = mailID};
    m_deeds.ask(CallKind::deed(Topic::Mail), request, m_lifetime,
                [this, mailID, refused = owner.guard(std::move(refused))](const DeleteMail_ReturnData& reply) {
                    // The letter stays in the list until the server agrees. It is looked up by its
                    // ID again, since the map may have changed in the meantime.
                    if (reply.Success) m_letters.erase(mailID);
                    else refused();
                    changed();
                });
}

bool PlayerMail::send(const SendMailParams& letter, const Lifetime& owner, std::function<void()> sent,
                      std::function<void()> ended)
{
    const auto onReply = [this, sent = owner.guard(std::move(sent)),
                          ended = owner.guard(std::move(ended))](const SendMail_ReturnData& reply) {
        // The letter and the contacts are stored before the callbacks run, so these already find
        // them in place.
        if (reply.Success && reply.sentMail) take({*reply.sentMail});
        // The contacts in the answer replace the whole present list.
        if (reply.Success && reply.userConnections) m_user.contacts = *reply.userConnections;
        ended();
        if (reply.Success) sent();
    };
    return m_deeds.act<SendMail>(letter, m_lifetime, onReply);
}

// The `::` selects the function from the contact rules, which this member of the same name would
// otherwise hide.
bool PlayerMail::isBlocked(const std::string& userName) const { return ::isBlocked(m_user, userName); }
bool PlayerMail::isFavourite(const std::string& userName) const
{
    return contains(contacts(UserConnections::Mail_Favourite), userName);
}
std::vector<std::string> PlayerMail::contacts(UserConnections kind) const { return contactsOf(m_user, kind); }

void PlayerMail::setContact(const std::string& userName, UserConnections kind, bool isOn)
{
    m_deeds.act<ChangeContact>({.otherUserName = userName, .connectionType = kind, .removeEntry = !isOn}, m_lifetime,
                               [this](const auto& reply) {
                                   const bool isUnblocked = reply.Success && reply.removeEntry &&
                                                            reply.connectionType == UserConnections::Mail_Blocked;
                                   // The login's answer lacked that player's letters, also those that are older than
                                   // the newest one here.
                                   if (isUnblocked) glance(/*newestKnownID=*/-1);
                               });
}

bool PlayerMail::hasNews() const
{
    return newMailAvailable && m_user.getNotificationFlag(NotificationStates::Flags::mail);
}

void PlayerMail::onReply(const CommonReturnData& reply)
{
    // An answer can set the mark but not clear it. Returning early when it is set already spares a
    // notice for each further answer.
    if (!reply.newMail || newMailAvailable) return;
    newMailAvailable = true;
    changed();
}

void PlayerMail::forget()
{
    newMailAvailable = false;
    m_letters.clear();
    m_isAsking = false;
    m_pause.end();
}
