#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/politics/Senate.h"
#include "model/records/PoliticsCalls.h"

#include <chrono>
#include <functional>

class Client;
enum class ClientSenateLocation : int32_t;

/// The player's state and deeds in the senate. All seats and their holders are in Things.
class PlayerSenate : public ClientPart {
public:
    explicit PlayerSenate(Client& client);

    std::optional<SenateClientData> senateData;  // the server's last answer

    /// Sends a deed unless the rules refuse it, and returns whether it did. `then` runs if the server grants it.
    bool DoSenateAction(const SenateActionParams& request, const Lifetime& owner, std::function<void()> then = {});
    bool DoSenateAction(SenateActions action, const Lifetime& owner, std::function<void()> then = {},
                        SenateGods god = SenateGods::none);

    // ---- The player's place
    int GetMyNodeID() const;  // see Senate::seatOf()
    bool IsUserInSenate() const { return GetMyNodeID() >= 0; }
    bool IsUserInAntechamber() const;
    bool IsUserInSenateOrAntechamber() const { return IsUserInSenate() || IsUserInAntechamber(); }

    SenateGods GetActiveGod() const;
    bool DoesPlayerHaveCurrentGodSetAsActive() const;
    int GetActiveGodPower() const;
    /// Seconds until the gods grant power again.
    int64_t getSecondsUntilDailyProcessing() const;

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void update() override;
    void forget() override;

private:
    void takeOver(const SenateAction_ReturnData& reply);
    void setSenateData(const SenateClientData& data);
    void onEmpireChanged();
    bool rateLimitedGetInfo();
    /// Returns whether the hour or day of the server's last answer ended more than m_delay before `time`.
    bool isOutdated(DateTime time) const;
    const Senate& senate() const;

    Client& m_client;
    Pause m_pause;                   // between two calls to the server
    std::chrono::seconds m_delay{};  // of these calls; differs between players, so that not all clients call at once
    int64_t m_nextRequest = 0;       // by update() while answers are outdated; in milliseconds of the clock
    int m_failureCount = 0;          // consecutive answers that were outdated on arrival
    Lifetime m_lifetime;
};

/// Returns the part of the senate that a seat is in. Also takes Senate::kInAntechamber and Senate::kNotInSenate.
ClientSenateLocation getSenateLocation(int nodeID);
