#pragma once

struct CommonReturnData;
struct LoginUserAccountToken_ReturnData;

/// A part of the player's game that lasts from entering a world until leaving it. Client lists them all.
class ClientPart {
public:
    virtual ~ClientPart() = default;

    /// Takes the login's reply. Fields that Player has under the same names are set already.
    virtual void enter(const LoginUserAccountToken_ReturnData&) {}
    /// Takes what every reply contains, including refusals.
    virtual void onReply(const CommonReturnData&) {}
    /// Called once a frame while the player is in a city.
    virtual void update() {}
    /// Clears everything about this player before another one enters. The world's replies to open calls have been
    /// dropped already.
    virtual void forget() = 0;

    /// Returns whether a call has failed without an answer, so that it is unknown whether the server has carried it
    /// out.
    static bool isAnswerLost(const CommonReturnData& reply);
};
