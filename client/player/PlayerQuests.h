#pragma once

#include "client/ClientPart.h"
#include "client/Notices.h"
#include "model/records/SessionCalls.h"

/// The player's quests, and which screens he has seen.
class PlayerQuests : public ClientPart {
public:
    explicit PlayerQuests(Notices& notices) : m_notices(notices) {}

    std::optional<QTD> questData;
    TStats stats;

    void enter(const LoginUserAccountToken_ReturnData& reply) override { stats = reply.stats.value_or(TStats()); }
    void hear(const CommonReturnData& reply) override
    {
        if (!reply.Success || !reply.quests) return;
        questData = reply.quests;
        m_notices.changed(Topic::Quests);
    }
    void forget() override
    {
        questData.reset();
        stats = {};
    }

private:
    Notices& m_notices;
};
