#include "tools/gallery/BehaviourCheatPanel.h"

#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/city/Wharves.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/Tiles.h"
#include "net/AccountAnswer.h"
#include "tools/gallery/SmallWorld.h"
#include "world/cities/Stores.h"

#include <climits>

namespace {

constexpr int kMinStep = 100;
constexpr int kLargeAmount = 1'000'000;

/// Returns the power of ten that suits an amount as a step.
int stepFor(int amount)
{
    int step = kMinStep;
    while (step <= amount / 10) step *= 10;
    return step;
}

}

void BehaviourCheatPanel::Init(SmallWorld& world)
{
    m_world = &world;
    addWithAmount("Stone", [this](int amount) { GiveGoods(Commodities::Stone, amount); });
    addWithAmount("Wood", [this](int amount) { GiveGoods(Commodities::Wood, amount); });
    addWithAmount("Prestige", [this](int amount) { m_world->citizen().givePrestige(amount); });
    // Points in the overflow may exceed the cap.
    addWithAmount("Imperial", [this](int amount) { m_world->citizen().imperialPointsOverflow += amount; });
    addWithAmount("Coin", [this](int amount) { m_world->citizen().coinBase += amount; });
    addWithAmount("Research", [this](int amount) { m_world->citizen().researchPoints += amount; });
    add("Give Loads", [this] { giveLoads(); });
    add("Open Everything", [this] { openAllResearch(); });
    add("Clear Scrubs", [this] { clearScrub(); });
    add("Wipe Barbs", [this] { wipeBarbs(); });
    add("Imperial1000", [this] { m_world->citizen().imperialPointsOverflow += 1000; });
    add("All Cards", [this] { GiveAllCards(); });
}

void BehaviourCheatPanel::add(const char* name, Action command)
{
    const Item row = m_commands.add();
    const Button button(row, "btnCheat");
    button.setText(name);
    button.onClick([this, command = std::move(command)] { run(command); });
}

void BehaviourCheatPanel::addWithAmount(const char* name, std::function<void(int amount)> command)
{
    const Item row = m_commands.add();
    row.set("hasAmount", true);
    const ui::LimitStepper stepper(row, "Stepper");
    stepper.setRange(kMinStep, INT_MAX);
    stepper.onMove([stepper](int amount) { stepper.set("step", stepFor(amount)); });
    const Button button(row, "btnCheat");
    button.setText(name);
    button.onClick([this, stepper, command = std::move(command)] { run([&] { command(stepper.amount()); }); });
}

void BehaviourCheatPanel::run(const Action& command)
{
    command();
    m_world->showChanges();
}

void BehaviourCheatPanel::GiveGoods(Commodities commodity, double amount)
{
    auto store = readStore(m_world->world, m_world->citizen(), m_world->world.firstShardID());
    if (!store) return;
    store->commodities[size_t(commodity)] += amount;  // ignores the storage cap
    writeStore(m_world->world, m_world->citizen(), *store);
}

void BehaviourCheatPanel::giveLoads()
{
    for (const Commodities commodity : getCombinedDisplayOrder()) GiveGoods(commodity, kLargeAmount);
    Citizen& citizen = m_world->citizen();
    citizen.coinBase += kLargeAmount;
    citizen.commandPointBonus += kLargeAmount;
    citizen.imperialPointsOverflow += kLargeAmount;
    citizen.givePrestige(kLargeAmount);
    citizen.senatePointLevel += double(kLargeAmount) * GameSettings::senatePointMultiplier;
    citizen.researchPoints += kLargeAmount;
}

void BehaviourCheatPanel::openAllResearch()
{
    Citizen& citizen = m_world->citizen();
    citizen.rank = std::max(citizen.rank, GetHighestRankNeededFromAllResearches());
    learnEverything(citizen);
}

void BehaviourCheatPanel::clearScrub()
{
    Shard& shard = m_world->world.firstCity();
    for (const IPoint at : allTiles())
        if (Tile tile = shard.tile(at); tile.type() == logicType::Scrub) {
            tile.set_type(logicType::Grass);
            tile.set_data(0);
        }
}

void BehaviourCheatPanel::wipeBarbs()
{
    Shard& shard = m_world->world.firstCity();
    for (const Building& hut : getBarbHuts(shard)) removeBuilding(shard, hut, Remains::Grass);
}

void BehaviourCheatPanel::GiveAllCards()
{
    AccountAnswer answer{.command = ProfileCommands::GetCards};
    answer.cardCounts.resize(toInt(Cards::MAX_CARD_TYPES));
    for (const CardDefinitionData& card : getAllCards()) answer.cardCounts[size_t(card.cardType)] = card.available;
    client.cardCollection.takeOver(answer);
}
