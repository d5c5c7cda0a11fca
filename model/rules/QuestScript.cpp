/*
 * Builds the quests from the rule tables and selects the next one to offer. Rows of kRows become
 * QuestItems in one list per branch, in the order of the table, which is also the order of
 * offering. The quest's type leads to a row of kKinds, which tells how to read the item, which
 * counter measures the progress and how many buildings are needed. The lists don't change once
 * built, so the pointers and spans that the functions return stay valid while the program runs.
 */
#include "model/rules/QuestScript.h"

#include "base/Find.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/CardEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/RuleTables.h"
#include "model/rules/Statistics.h"

#include <algorithm>

namespace {

RULE_ROW(QuestKind, (Quest_Type, type), (std::string, item),  // enumeration that the quests' items belong to
         (int, buildings),                                    // the number of buildings that have to reach the target
         (int, statistic, -1), (bool, plusItem),              // with plusItem, the counter is statistic + item
         (bool, countedByServer))
const RuleTable<QuestKind> kKinds("quest-types");

RULE_ROW(QuestRow, (Quest_Stage_Name, quest), (Quest_Branches, branch), (bool, active), (Quest_Type, type),
         (std::string, item), (int, target), (Quest_Prize_Type, prize1, Quest_Prize_Type::None),
         (std::string, prize1Item), (int, prize1Amount), (Quest_Prize_Type, prize2, Quest_Prize_Type::None),
         (std::string, prize2Item), (int, prize2Amount), (Quest_Prize_Type, prize3, Quest_Prize_Type::None),
         (std::string, prize3Item), (int, prize3Amount))
const RuleTable<QuestRow> kRows("quests");

/// Reads a number, or a value of an enumeration, given by name or number.
template <class T> int valueIn(const std::string& text)
{
    T value{};
    readRuleCell<T>(text, &value);
    return toInt(value);
}

// The table names the enumeration as text, but valueIn() needs it as a type, hence this chain. A
// name that isn't listed here falls through to a plain number, so a new enumeration in the table
// needs a line of its own.
int itemOf(const std::string& enumName, const std::string& name)
{
    if (enumName == "buildingTypes") return valueIn<buildingTypes>(name);
    if (enumName == "Researches") return valueIn<Researches>(name);
    if (enumName == "StatScreens") return valueIn<StatScreens>(name);
    if (enumName == "Commodities") return valueIn<Commodities>(name);
    if (enumName == "CardEffectType") return valueIn<CardEffectType>(name);
    return valueIn<int>(name);
}

struct Script {
    // Indexed by the value of Quest_Branches, so the branches in kQuestBranches must have the
    // values 0 to 2.
    std::vector<QuestItem> branches[3];

    Script()
    {
        for (const QuestRow& row : kRows.rows()) {
            QuestItem quest{.active = row.active,
                            .branch = row.branch,
                            .stageName = row.quest,
                            .questType = row.type,
                            .itemType = itemOf(kKinds.rowOf(row.type).item, row.item),
                            .itemData = row.target};
            // Unused prize columns are skipped, so `prizes` holds nothing but real prizes. The
            // item is read as a commodity or else as a card, depending on the prize type.
            const auto addPrize = [&](Quest_Prize_Type type, const std::string& item, int amount) {
                if (type != Quest_Prize_Type::None)
                    quest.prizes.push_back(
                        {type, type == Quest_Prize_Type::Commodity ? valueIn<Commodities>(item) : valueIn<Cards>(item),
                         amount});
            };
            addPrize(row.prize1, row.prize1Item, row.prize1Amount);
            addPrize(row.prize2, row.prize2Item, row.prize2Amount);
            addPrize(row.prize3, row.prize3Item, row.prize3Amount);
            // Rows of other branches are dropped, which also keeps the index within the array. The
            // quest is moved away here, so its prizes have to be added before.
            if (contains(kQuestBranches, row.branch)) branches[size_t(row.branch)].push_back(std::move(quest));
        }
    }
};

const Script& script()
{
    // Built at the first call; the language guarantees a single construction even if several
    // threads arrive at once.
    static const Script kScript;
    return kScript;
}

}

int QuestItem::getRequiredStat() const
{
    const QuestKind& kind = kKinds.rowOf(questType);
    // The counters of the provinces begin with level 2; the counter of level 1 comes after all others.
    if (questType == Quest_Type::Own_City_In_Province && itemType == 1)
        return toInt(Statistics::STAT_CitiesOwnedInProvince1);
    // With a statistic of 20 and plusItem, item 3 is measured by counter 23. Without plusItem the
    // item has no influence on the counter.
    return kind.plusItem ? kind.statistic + itemType : kind.statistic;
}

int QuestItem::numNeededBuildings() const { return kKinds.rowOf(questType).buildings; }

// Three buildings of level 5 give a target of 3, not 5. For other tasks, an `itemData` of 0 still
// requires a progress of 1.
int QuestItem::target() const { return numNeededBuildings() > 0 ? numNeededBuildings() : std::max(1, itemData); }

std::span<const QuestItem> getQuestBranch(Quest_Branches branch)
{
    if (!contains(kQuestBranches, branch)) return {};
    return script().branches[size_t(branch)];
}

const QuestItem* getQuestItemData(Quest_Stage_Name stageName)
{
    for (const auto& branch : script().branches)
        if (const auto* quest = findIn(branch, stageName, &QuestItem::stageName)) return quest;
    return nullptr;
}

const QuestItem* getNextQuestItem(Quest_Branches branch, std::span<const Quest_Stage_Name> open,
                                  std::span<const Quest_Stage_Name> completed)
{
    const auto isOneOf = [](std::span<const Quest_Stage_Name> stages, const QuestItem& quest) {
        return contains(stages, quest.stageName);
    };
    const QuestItem* firstSimilar = nullptr;
    for (const QuestItem& quest : getQuestBranch(branch)) {
        if (!quest.active || isOneOf(open, quest) || isOneOf(completed, quest)) continue;
        // Similar means the same type and item as an open quest, whatever the number to reach. If
        // an open quest asks for 2 farms, a following one for 4 farms is passed over for a later
        // quest about barracks. An open name that is no quest makes nothing similar.
        const bool isSimilar = std::ranges::any_of(open, [&](Quest_Stage_Name stage) {
            const QuestItem* openQuest = getQuestItemData(stage);
            return openQuest && openQuest->questType == quest.questType && openQuest->itemType == quest.itemType;
        });
        if (!isSimilar) return &quest;
        // Remembers the earliest similar quest, so that the branch goes on when nothing different
        // is left. It stays null if no quest can be offered.
        if (!firstSimilar) firstSimilar = &quest;
    }
    return firstSimilar;
}

bool isCountedByServer(Quest_Type type) { return kKinds.rowOf(type).countedByServer; }
