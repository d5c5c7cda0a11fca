#include "world/World.h"

#include "model/actions/BuildingAction.h"
#include "model/actions/PlaceBuilding.h"
#include "model/records/SessionCalls.h"
#include "model/rules/ShardIdentifier.h"
#include "base/PercentEncoding.h"
#include "model/records/Envelope.h"

template <class Params, class Answer> void World::on(Answer answer)
{
    m_answers[Call<Params>::name] = [this, answer](std::string_view json, int32_t number) {
        Params request;
        typename Call<Params>::ReturnData reply;
        const bool isReadable = fromJson(json, request);
        const auto account = m_accounts.find(request.userID);
        if (!isReadable || account == m_accounts.end() || account->second.sessionID != request.sessionID)
            setError(reply, ErrorCodes::ERROR_CODE_INVALID_SESSION);
        else
            answer(account->second, request, reply);
        reply.unique = number;
        return toJson(reply);
    };
}

template <class Action> void World::on()
{
    on<typename Action::Params>([this](Account& account, const auto& request, auto& reply) {
        City* city = this->city(request.thisShardID);
        if (!city) return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_INVALID_SHARD);
        Shard& shard = city->shard;

        ErrorCodes refusal = Action::check(shard, account, request);
        if (refusal == kAccepted) refusal = Action::grant(shard, account, request, reply);
        if (refusal != kAccepted) return setError(reply, refusal);

        account.fillIn(reply);
        reply.shardID = shard.ShardID;
        reply.updateID = shard.updateID;  // the last one without the change
        Action::apply(shard, reply);
    });
}

World::World(DateTime start, int64_t updateID) : m_now(start), m_cityID(ShardIdentifier::createIdentifier(1, 1000, 1300, ShardType::PLAYER_LEVEL_1_MAINLAND, 3))
{
    m_cities[m_cityID] = std::make_unique<City>(m_cityID, updateID, m_now);

    on<GetInitialShardInfoParams>([this](Account&, const auto& request, auto& reply) {
        const City* city = this->city(request.thisShardID);
        if (!city) return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_INVALID_SHARD);
        reply.shardID = request.thisShardID;
        reply.currentTime = m_now;
        reply.updateID = city->shard.updateID + 1;  // the next one
    });
    on<PlaceBuilding>();
    on<BuildingAction>();
}

World::Account& World::addPlayer(const std::string& name)
{
    const int number = static_cast<int>(m_accounts.size()) + 1;
    const int64_t userID = ShardIdentifier::encodeUserID(1, 3, number);
    m_cities[m_cityID]->addPlayer(number, userID, name);

    Account& account = m_accounts[userID];
    account.userID = userID;
    account.sessionID = 1000 + number;
    account.coinBase = 500;
    return account;
}

City* World::city(int64_t shardID)
{
    const auto found = m_cities.find(shardID);
    return found != m_cities.end() ? found->second.get() : nullptr;
}

void World::tick()
{
    m_now = m_now.plusSeconds(10);
    for (auto& [id, city] : m_cities) city->tick(m_now);
}

std::string World::answer(std::string_view body)
{
    PostParams envelope;
    if (!fromJson(body, envelope)) return "xerror:0:unreadable request";

    const std::string_view name = std::string_view(envelope.functionName).substr(0, envelope.functionName.find('#'));
    if (const auto found = m_answers.find(name); found != m_answers.end())
        return found->second(percentDecoded(envelope.json), envelope.unique);

    CommonReturnData reply;
    setError(reply, ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE);
    reply.unique = envelope.unique;
    return toJson(reply);
}

const Bytes* World::file(const std::string& path) const
{
    for (const auto& [id, city] : m_cities)
        if (const Bytes* file = city->file(path)) return file;
    return nullptr;
}
