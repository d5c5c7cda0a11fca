#include "tools/gallery/PnlLists.h"

#include "loc/Numbers.h"

void PnlLists::Init()
{
    static constexpr const char* kNames[] = {"Aurelia Prisca", "Gnaeus Cornelius", "Livia Drusilla", "Marcus Tullius",
                                             "Quintus Fabius"};
    static constexpr const char* kSeals[] = {"Eagle #72204f #f0cf86 3", "Helm #24506e #ecd39c 7",
                                             "RomulusAndRemus #5c7440 #fbf3e1 4", "Sun2 #a5432a #fbf3e1 5",
                                             "Sword #8a6a1f #fff 6"};
    std::vector<SamplePlayer> players(5000);
    for (int i = 0; i < int(players.size()); ++i)
        players[size_t(i)] = {{},
                              i,
                              kNames[i % 5],
                              "Place " + std::to_string(i + 1),
                              kSeals[i % 5],
                              1 + (5000 - i) / 10,
                              i % 8,
                              FormatNumberToStringWithCommas(12 * (5000 - i)),
                              i == 2100};
    m_players.show(std::move(players));
    m_players.onTap([this](const SamplePlayer& player) { m_players.choose(player.id); });
    Button(content, "btnOwn").onClick([this] { m_players.pulse(2100); });
}
