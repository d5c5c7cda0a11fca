#include "tools/gallery/UIBattleTester.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/battle/ClientBattles.h"
#include "ui/UICanvasManager.h"

#include <QClipboard>
#include <QGuiApplication>

#include <algorithm>

using battle::TestArmy;

namespace {

constexpr int kChangedByHand = -1;

/// Kept while the panel is closed for a battle.
struct State {
    TestArmy army = battle::readyArmies()[0];
    int preset = 0;  // the army's row in the list, or kChangedByHand
    bool isFreeform = false;
    bool canContinue = false;  // with the survivors of the last enemy
};
State& state()
{
    static State state;
    return state;
}

/// A troop or research with its code in TestArmy.
struct Named {
    int code;
    const char* name;
};
// In the order in which the panel shows them.
constexpr Named kTroops[] = {{0, "none"},      {1, "Rabble"}, {2, "Light Inf"}, {3, "Legionary"}, {4, "Light Cav"},
                             {5, "Heavy Cav"}, {6, "Archer"}, {9, "Velite"},    {13, "Sapper"},   {12, "Preatorian"}};
constexpr Named kResearches[] = {{8, "Legate"},      {1, "Rabble"},      {2, "Light Inf"}, {3, "Legionary"},
                                 {4, "Light Cav"},   {5, "Heavy Cav"},   {6, "Archer"},    {9, "Velite"},
                                 {13, "Sapper"},     {12, "Preatorian"}, {14, "Deploy"},   {15, "Arrow Volley"},
                                 {16, "Cat Volley"}, {17, "Rally"},      {18, "Heal"},     {19, "Sabotage"}};
constexpr int kFirstOptional = 16;  // researches with a lower code have at least level 1

std::vector<TestArmy::Map> mapsOf(eRace race)
{
    return allWhere(TestArmy::maps(), [race](const TestArmy::Map& map) { return map.race == race; });
}

}

void UIBattleTester::Init()
{
    heading.setText("Battle Tester");
    // After a victory no enemy is left to continue with.
    if (const auto* result = client.battles.result(); result && result->attackerWins) state().canContinue = false;
    m_mode.setOptions({{"Presets"}, {"Freeform"}});
    m_mode.select(state().isFreeform);
    m_mode.onTap([this](int index) { change([index] { state().isFreeform = index == 1; }); });
    addPresets();
    addCohorts();
    addResearches();
    setUpMap();
    Button(content, "btnCopy").onClick([] { QGuiApplication::clipboard()->setText(Text(state().army.exportData())); });
    Button(content, "btnPasteAll").onClick([this] { paste(/*withMap=*/true); });
    Button(content, "btnPasteTroops").onClick([this] { paste(/*withMap=*/false); });
    m_start.onClick([this] { startOrReset(); });
    m_continue.onClick([this] { continueBattle(); });
    refresh();
}

void UIBattleTester::addPresets()
{
    const auto armies = battle::readyArmies();
    for (size_t i = 0; i < armies.size(); ++i) {
        const Button row(m_presets.add());
        const char* kind = armies[i].map().setup == battle::MapSetupTypes::Army ? "Army" : "Hut";
        row.setText(std::to_string(i + 1) + " Rank " + std::to_string(armies[i].rank) + " " + kind + " " +
                    std::to_string(armies[i].mapLevel));
        row.onClick([this, i] {
            change([i] {
                state().army = battle::readyArmies()[i];
                state().preset = int(i);
            });
        });
    }
}

void UIBattleTester::addCohorts()
{
    std::vector<ui::Option> options;
    for (const Named& troop : kTroops) options.push_back({troop.name});
    for (int& troop : state().army.troops) {
        const ui::NameStepper row(m_cohorts.add());
        row.setOptions(options);
        row.onMove([this, &troop](int index) {
            change([&troop, index] {
                troop = kTroops[index].code;
                state().preset = kChangedByHand;
            });
        });
    }
}

void UIBattleTester::addResearches()
{
    for (const Named& research : kResearches) {
        const Item row = m_researches.add();
        row.set("name", research.name);
        const ui::LimitStepper level(row, "level");
        level.setRange(research.code < kFirstOptional ? 1 : 0, TestArmy::kHighestLevel);
        level.onMove([this, code = research.code](int amount) {
            change([code, amount] {
                state().army.researches[code] = amount;
                state().preset = kChangedByHand;
            });
        });
    }
}

void UIBattleTester::setUpMap()
{
    m_race.setOptions({{"Germanic"}, {"Italian"}});
    m_race.onTap([this](int index) {
        change([index] {
            state().army.mapType = mapsOf(index ? eRace::ItalianPirates : eRace::Germanic).front().mapType;
        });
    });
    m_map.onMove([this](int index) {
        change([index] { state().army.mapType = mapsOf(state().army.map().race)[index].mapType; });
    });
    m_level.onMove([this](double level) { change([level] { state().army.mapLevel = int(level); }); });
    // Nothing else on the panel depends on the rank, so no refresh() is needed.
    m_rank.onEdit([this] { state().army.rank = std::max(0, m_rank.text().toInt()); });
    Button(content, "btnCap").onClick([this] { change([] { state().army.capToRank(); }); });
    Button(content, "btnSet").onClick([this] { change([] { state().army.setToRank(); }); });
}

void UIBattleTester::change(const Action& action)
{
    action();
    refresh();
}

void UIBattleTester::refresh()
{
    const TestArmy& army = state().army;
    root.set("isFreeform", state().isFreeform);
    root.set("preset", state().preset);
    const auto cohorts = m_cohorts.entries();
    for (int i = 0; i < cohorts.size(); ++i)
        ui::NameStepper(cohorts[i]).select(std::max(0, indexIn(kTroops, army.troops[i], &Named::code)));
    const auto researches = m_researches.entries();
    for (int i = 0; i < researches.size(); ++i)
        ui::LimitStepper(Item(researches[i]), "level").setAmount(army.researches[kResearches[i].code]);
    m_cost.setText("Attack: " + std::to_string(army.attackCost()) + " denarii");
    if (m_rank.text().toInt() != army.rank) m_rank.setText(QString::number(army.rank));
    refreshMap();
}

void UIBattleTester::refreshMap()
{
    TestArmy& army = state().army;
    const auto maps = mapsOf(army.map().race);
    std::vector<ui::Option> names;
    for (const TestArmy::Map& map : maps) names.push_back({map.name});
    m_race.select(army.map().race == eRace::ItalianPirates);
    m_map.setOptions(names);
    m_map.select(indexIn(maps, army.mapType, &TestArmy::Map::mapType));
    army.mapLevel = std::min(army.mapLevel, army.highestMapLevel());
    m_level.setRange(1, army.highestMapLevel());
    m_level.setPosition(army.mapLevel);
    m_levelText.setText("Level " + std::to_string(army.mapLevel));
    const bool hasEnemy = army.enemy().has_value();
    if (state().canContinue) m_start.setText("Reset");
    else m_start.setText(hasEnemy ? "New Battle" : "Map Doesnt Exist");
    m_start.enable(state().canContinue || hasEnemy);
    m_continue.show(state().canContinue);
}

void UIBattleTester::paste(bool withMap)
{
    change([withMap] {
        const std::string text = QGuiApplication::clipboard()->text().toStdString();
        if (state().army.importData(text, withMap)) state().preset = kChangedByHand;
    });
}

void UIBattleTester::startOrReset()
{
    if (state().canContinue) return change([] { state().canContinue = false; });
    if (const auto enemy = state().army.enemy()) fight(*enemy);
}

/// Fights what the last battle has left of the enemy.
void UIBattleTester::continueBattle() { fight(ShardArmy_Army(client.battles.currentArmy())); }

void UIBattleTester::fight(const ShardArmy_Army& enemy)
{
    const Legion legion{.legionID = 1, .formations = state().army.createFormations()};
    const auto& levels = state().army.researches;
    constexpr int kTacticalPoints = 20;
    if (!client.battles.openTest(enemy, legion, {levels.begin(), levels.end()}, kTacticalPoints)) return;
    state().canContinue = true;
    DestroyPanel();
}
