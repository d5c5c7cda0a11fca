#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/politics/Senate.h"
#include "model/records/PoliticsCalls.h"

#include <functional>
#include <map>
#include <vector>

class Client;
enum class ClientSenateLocation : int32_t;

/// The player's own affairs in the senate, and all that he does there. Who sits where is in Things: what an answer has
/// told of it holds until the world's files know it, too.
class PlayerSenate : public ClientPart {
public:
    explicit PlayerSenate(Client& client);

    /// As last told. Its times are up to two minutes later for each player, so that not all ask at once.
    std::optional<SenateClientData> senateData;

    /// Sends it unless the rules refuse it, and returns whether it did. `then` runs when it is granted.
    bool DoSenateAction(SenateActions action, const Lifetime& owner, std::function<void()> then = {},
                        SenateGods god = SenateGods::none, int targetNodeID = -1, int data = 0);

    // ---- Where he is
    int GetMyNodeID() const;  // -1 without a seat
    bool IsUserInSenate() const { return GetMyNodeID() >= 0; }
    bool IsUserInAntechamber() const;
    bool IsUserInSenateOrAntechamber() const { return IsUserInSenate() || IsUserInAntechamber(); }

    SenateGods GetActiveGod() const;
    bool DoesPlayerHaveCurrentGodSetAsActive() const;
    int GetActiveGodPower() const;
    /// When the gods lend power again.
    int64_t getSecondsUntilDailyProcessing() const;

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void update() override;
    void forget() override;

private:
    void take(const SenateAction_ReturnData& reply);
    void setSenateData(const SenateClientData& data);
    void takePlace(const SenateUserData& own);
    /// Files that are older than an answer change nothing of these.
    void keep(int seat);
    void worldIsTold();
    bool rateLimitedGetInfo();
    Senate& senate() const;

    struct Kept {
        std::optional<SenateEmpireData> seat;  // none = nobody sits there
        int imports = 2;
    };
    Client& m_client;
    std::map<int, Kept> m_kept;
    std::vector<SenateAntechamberData> m_antechamber;
    int m_numInAntechamber = 0;
    int64_t m_antechamberKeptUntil = 0;  // by the clock, as all of these
    int64_t m_lastGetInfo = 0;
    int64_t m_nextRefresh = 0;
    int m_failureCount = 0;  // answers that were out of date already
    Lifetime m_lifetime;
};

/// What a seat is called, by its number; Senate::waits and Senate::hasNoPlace, too.
ClientSenateLocation getSenateLocation(int place);
