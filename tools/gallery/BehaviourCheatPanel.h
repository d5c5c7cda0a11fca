#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/Steppers.h"

struct SmallWorld;

/// Gives goods, points and cards to the gallery's player, to test panels with any balance.
class BehaviourCheatPanel : public ui::Panel<"gallery/BehaviourCheatPanel"> {
public:
    using Panel::Panel;
    void Init(SmallWorld& world);

private:
    void add(const char* name, Action command);
    void addWithAmount(const char* name, std::function<void(int amount)> command);
    /// Runs a command in the world and shows the result.
    void run(const Action& command);

    void GiveGoods(Commodities commodity, double amount);
    void giveLoads();
    void openAllResearch();
    void clearScrub();
    void wipeBarbs();
    void GiveAllCards();

    Group m_commands{root, "commands"};
    SmallWorld* m_world = nullptr;
};
