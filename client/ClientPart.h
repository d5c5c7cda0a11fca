#pragma once

struct CommonReturnData;
struct LoginUserAccountToken_ReturnData;

/// A topic of the player's game, from the moment he enters a world until he leaves it. Client lists them all.
class ClientPart {
public:
    virtual ~ClientPart() = default;

    /// The login has told everything. What stands in Player under the reply's names is there already.
    virtual void enter(const LoginUserAccountToken_ReturnData&) {}
    /// What every reply tells, a refusal too.
    virtual void hear(const CommonReturnData&) {}
    /// Once a frame, while he plays a city.
    virtual void update() {}
    /// Nothing of this player may meet the next one.
    virtual void forget() = 0;

    /// Nobody knows whether the server has done what it was asked for: its books tell.
    static bool isAnswerLost(const CommonReturnData& reply);
};
