#include "world/CallTable.h"

#include "base/PercentEncoding.h"
#include "model/records/Envelope.h"

/// The part before the # tells it.
static std::string nameOf(const PostParams& envelope)
{
    return envelope.functionName.substr(0, envelope.functionName.find('#'));
}

std::string CallTable::nameOf(std::string_view body)
{
    PostParams envelope;
    return fromJson(body, envelope) ? ::nameOf(envelope) : std::string();
}

CallTable::Result CallTable::answer(std::string_view body) const
{
    PostParams envelope;
    if (!fromJson(body, envelope)) return {"xerror:0:unreadable request"};

    if (const auto found = m_answers.find(::nameOf(envelope)); found != m_answers.end())
        return found->second(percentDecoded(envelope.json), envelope.unique);
    return {refuse(body, ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE)};
}

std::string CallTable::refuse(std::string_view body, ErrorCodes code)
{
    PostParams envelope;
    CommonReturnData reply;
    setError(reply, code);
    if (fromJson(body, envelope)) reply.unique = envelope.unique;
    return toJson(reply);
}

const std::vector<TransientUserData>& CallTable::nameCities(Citizen& citizen, int64_t shardID)
{
    for (TransientUserData& item : citizen.transientItems) {
        if (item.cityID >= 0) continue;
        for (const PlayerCityData& city : citizen.cityData)
            if (city.thisShardID == shardID) item.cityID = city.ID;
    }
    return citizen.transientItems;
}
