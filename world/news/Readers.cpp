#include "world/news/Readers.h"

#include "base/Find.h"
#include "model/records/Messages.h"
#include "world/World.h"
#include "world/homes/Homes.h"

namespace {

/// Returns the main world's record of a player who has moved there from the island, otherwise the given one.
template <class Record> Record* currentRecordOf(World& world, Record* citizen)
{
    World* mainWorld = citizen && citizen->accountID && world.plan.isIsland() ? mainWorldOf(world) : nullptr;
    Record* settler = mainWorld ? mainWorld->citizens.findByAccount(citizen->accountID) : nullptr;
    return settler ? settler : citizen;
}

const Citizen* findAnywhere(World& world, int64_t userID)
{
    for (World* searched : world.worlds.all())
        if (const Citizen* found = searched->citizens.read(userID)) return currentRecordOf(*searched, found);
    return nullptr;
}

}

Citizen* findReader(World& world, const std::string& name)
{
    if (Citizen* local = world.citizens.findByName(name)) return currentRecordOf(world, local);
    World* otherWorld = counterpartOf(world);
    return otherWorld ? otherWorld->citizens.findByName(name) : nullptr;
}

void updateNames(World& world, MailItem& letter)
{
    const auto updatePlayer = [&world](int64_t& userID, std::string& name) {
        if (const Citizen* citizen = findAnywhere(world, userID)) name = citizen->userName;
        else userID = 0;
    };
    updatePlayer(letter.senderUserID, letter.senderUserName);
    forEachRecipient(letter, updatePlayer);
}

static void updateName(World& world, int64_t userID, std::string& name)
{
    if (name.empty()) return;  // the record names nobody
    if (const Citizen* citizen = findAnywhere(world, userID)) name = citizen->userName;
}

void updateNames(World& world, ChatEntry& line) { updateName(world, line.userID, line.userName); }

void updateNames(World& world, Report& report)
{
    updateName(world, report.reportOriginalUserID, report.reportOriginalUsername);
    updateName(world, report.reportForwarderUserID, report.reportForwarderUsername);
    updateName(world, report.otherUserID, report.otherUsername);
}

void changeContactsWith(World& world, int64_t userID, const std::function<bool(UserConnectionInfo&)>& change)
{
    const auto knowsPlayer = [userID](const Citizen& citizen) {
        return contains(citizen.contacts, userID, &UserConnectionInfo::userID);
    };
    for (World* searched : world.worlds.all())
        for (Citizen* other : searched->citizens.findAll(knowsPlayer))
            std::erase_if(other->contacts, [&](UserConnectionInfo& contact) {
                if (contact.userID != userID) return false;
                const bool isKept = change(contact);
                return !isKept;
            });
}
