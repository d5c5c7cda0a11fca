#include "tools/gallery/PnlLists.h"

#include "loc/Numbers.h"
#include "model/rules/SenateEnums.h"
#include "ui/Samples.h"

void PnlLists::Init()
{
    // Designs of seals, as in Seal.qml
    constexpr const char* kSeals[] = {"Eagle #72204f #f0cf86 3", "Helm #24506e #ecd39c 7",
                                      "RomulusAndRemus #5c7440 #fbf3e1 4", "Sun2 #a5432a #fbf3e1 5",
                                      "Sword #8a6a1f #fff 6"};
    constexpr int kNumPlayers = 5000;
    static constexpr int kOwnID = 2100;
    std::vector<SamplePlayer> players;
    for (int i = 0; i < kNumPlayers; ++i) {
        SamplePlayer& player = players.emplace_back();
        player.id = i;
        player.name = ui::kSamplePeople[size_t(i) % std::size(ui::kSamplePeople)];
        player.note = "Place " + std::to_string(i + 1);
        player.seal = kSeals[size_t(i) % std::size(kSeals)];
        player.rank = 1 + (kNumPlayers - i) / 10;
        player.god = i % (kNumGods + 1);  // 7 = none
        player.glory = FormatNumberToStringWithCommas(12 * (kNumPlayers - i));
        player.isOwn = i == kOwnID;
    }
    m_players.show(std::move(players));
    m_players.onTap([this](const SamplePlayer& player) { m_players.choose(player.id); });
    Button(content, "btnOwn").onClick([this] { m_players.pulse(kOwnID); });
}
