#pragma once

#include "client/ClientPart.h"
#include "model/records/SessionCalls.h"

/// The player's own power in the senate: his gods, his points and when the ruling god changes. Who sits where is for
/// everybody: see Things.
class PlayerSenate : public ClientPart {
public:
    std::optional<SenateClientData> senateData;

    void enter(const LoginUserAccountToken_ReturnData& reply) override { senateData = reply.senateData; }
    void forget() override { senateData.reset(); }
};
