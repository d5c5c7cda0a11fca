#pragma once

#include "model/records/Call.h"
#include "model/records/Envelope.h"

#include <QByteArray>

/// Puts a request to the game server into its envelope. Some servers require "name#suffix" as the name of a call.
inline PostParams envelopeOf(std::string callName, const std::string& request, int32_t number)
{
    return {.functionName = std::move(callName),
            .unique = number,
            .json = QByteArray::fromStdString(request).toPercentEncoding().toStdString()};
}

/// The same for tools and tests, in a player's session, with a suffix as some clients send it.
template <class Params> PostParams envelopeOf(Params request, int64_t userID, int64_t sessionID, int32_t number)
{
    if constexpr (requires { request.sessionID; }) {
        request.userID = userID;
        request.sessionID = sessionID;
    }
    return envelopeOf(std::string(Call<Params>::kName) + "#x", toJson(request), number);
}
