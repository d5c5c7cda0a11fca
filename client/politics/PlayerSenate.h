#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/politics/Senate.h"
#include "model/records/PoliticsCalls.h"

#include <functional>

class Client;
enum class ClientSenateLocation : int32_t;

/// The player's own affairs in the senate, and all that he does there. Who sits where is in Things.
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
    void worldIsTold();
    bool rateLimitedGetInfo();
    const Senate& senate() const;

    Client& m_client;
    Pause m_pause;              // between two questions
    int64_t m_nextRefresh = 0;  // by the clock
    int m_failureCount = 0;     // answers that were out of date already
    Lifetime m_lifetime;
};

/// What a seat is called, by its number; Senate::kWaits and Senate::kHasNoPlace, too.
ClientSenateLocation getSenateLocation(int place);
