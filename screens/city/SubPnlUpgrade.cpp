#include "screens/city/SubPnlUpgrade.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/city/BuildingOverlays.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/Cards.h"
#include "screens/city/BuildingOrders.h"
#include "ui/Colours.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"
#include "ui/ways/Store.h"

#include <algorithm>
#include <cmath>
#include <ranges>

using namespace Loc::General;

namespace {

constexpr size_t kTilesInSight = 16;  // the tiles of further goods are created once the panel is open
constexpr int kMaxNamedGoods = 8;     // further missing goods are only counted

/// Formats an upgrade's duration: 0 is "instant", anything else up to 20 seconds is "< 20".
std::string durationOf(int64_t seconds)
{
    constexpr int64_t kShort = 20;
    const std::string text =
        FormatTimeFromSeconds(seconds > 0 ? std::max(seconds, kShort) : 0, {.humanReadable = true,
                                                                            .showColons = false,
                                                                            .numSignificantvalues = 2,
                                                                            .ignoreAnyZero = true,
                                                                            .spaceAroundColons = true});
    if (text.empty()) return key_Instant();
    return (seconds <= kShort ? "< " : "") + text;
}

std::vector<Cards> cardsThatShortenUpgrades()
{
    std::vector<Cards> cards;
    for (const CardDefinitionData& card : getAllCards())
        if (card.available && card.effectType == CardEffectType::Building_Complete) cards.push_back(card.cardType);
    return cards;
}

/// Returns the number of missing goods for which the note says how to get them. Few tiles leave room for one more.
int maxExplainedGoods(const UpgradePage& page)
{
    constexpr size_t kFewTiles = 7;
    return page.needs.size() <= kFewTiles ? 3 : 2;
}

/// Returns the most important obstacle as a text; the tiles show the rest.
std::string noteOf(const UpgradePage& page)
{
    switch (page.state) {
    case UpgradePage::AtTheTop: return key_BuildingIsAtMaximumLevel();
    case UpgradePage::NoBuildTeams: return key_BuildTeamsReason();
    case UpgradePage::UnderAttack: return explainRefusal(ErrorCodes::ERROR_CODE_MOVEBUILDING__UNDER_ATTACK);
    case UpgradePage::ResearchRequired: {
        std::string note = fill(key_PageResearchFirst(), {HighlightText(getResearchName(page.research))});
        if (page.rankNeeded > 0) note += " " + fill(key_PageRankForResearch(), {std::to_string(page.rankNeeded)});
        return note;
    }
    case UpgradePage::GoodsMissing: {
        std::string remedies;
        std::string others;
        int count = 0;
        for (const BuildingNeed& need : page.needs | std::views::filter(&BuildingNeed::isMissing)) {
            std::string name = ui::inRed(getCommodityNameLocalized(need.commodity));
            if (need.isForSale) name = linked(name, std::to_string(toInt(need.commodity)));
            if (++count <= maxExplainedGoods(page)) addPart(remedies, "\n", withColon(name, need.advice));
            else if (count <= kMaxNamedGoods) addPart(others, ", ", name);
        }
        if (count > kMaxNamedGoods) others += " +" + std::to_string(count - kMaxNamedGoods);
        if (!others.empty()) remedies += "\n" + fill(key_PageAlsoMissing(), {others});
        return remedies;
    }
    case UpgradePage::Possible: return page.needsNewPlace ? key_PageOutgrows() : "";
    default: return {};
    }
}

}

void SubPnlUpgrade::Init()
{
    m_upgradeCards.setHint(Loc::Tooltips::key_SuburbBuildingUIRelevantCardsButtonTitle(),
                           Loc::Tooltips::key_SuburbBuildingUIRelevantCardsButtonBody());
    root.set("pointsHint", ui::hint(Loc::Tooltips::key_MainUIUrbanPointsButtonTitle(),
                                    Loc::Tooltips::key_MainUIUrbanPointsButtonBody()));
    m_upgradeCards.onClick([this] {
        const bool opens = !root.value("showsCards").toBool();
        const Item cardPanel(root, "pnlHorizontalCards");
        if (opens) canvas.to<ui::ways::Store>().ShowCardsIn(cardPanel, cardsThatShortenUpgrades());
        else canvas.closeIn(cardPanel);
        root.set("showsCards", opens);
    });
    m_note.onLink([this](const QString& commodity) { openWharf(canvas, Commodities(commodity.toInt())); });
}

void SubPnlUpgrade::UpdateInfo(const UpgradePage& page)
{
    const bool isUnderWay = page.state == UpgradePage::UnderWay;
    const bool awaitsUpdate = isUnderWay && page.seconds == 0;  // instant: the next update shows the new level
    const std::string level = std::to_string(page.nextLevel);
    m_header.setText(page.state == UpgradePage::AtTheTop
                         ? Text()
                         : Text(fill(isUnderWay ? key_PageRaising() : key_PageNextLevelTakes(), {level})));
    const int missing = page.numMissing();
    std::string verdict;
    if (missing > 0) verdict = fill(key_PageSomeMissing(), {std::to_string(missing)});
    else if (page.state == UpgradePage::NoBuildTeams) verdict = key_NoBuildTeams();
    else if (page.state == UpgradePage::ResearchRequired) verdict = key_ResearchRequired();
    else if (page.state == UpgradePage::Possible) verdict = key_PageAllThere();
    else if (awaitsUpdate) verdict = key_RefreshingSoon();
    root.set("verdict", verdict);
    root.set("isGood", page.state == UpgradePage::Possible || awaitsUpdate);
    const bool hasCosts = !page.needs.empty();
    root.set("time", hasCosts ? durationOf(page.seconds) : Text());
    const bool canHurry = isUnderWay && !awaitsUpdate && page.canHurry;
    m_upgradeCards.show(canHurry && canvas.to<ui::ways::Store>().ShowCardsIn);
    root.set("points", page.urbanPoints > 0
                           ? Text("+" + ui::amountWithIcon(Commodities::fakeRelocationPoints, page.urbanPoints))
                           : Text());
    m_note.setText(noteOf(page));
    m_endOfWork = isUnderWay && !awaitsUpdate ? page.endOfWork : 0;
    if (m_endOfWork == 0) root.set("showsCards", false);

    if (m_shown == page.needs) return;
    if (m_shown.size() != page.needs.size()) m_items.clear();
    m_shown = page.needs;
    showNeeds(0, kTilesInSight);
    if (m_shown.size() > kTilesInSight) root.after(fadeInOutTime, [this] { showNeeds(kTilesInSight, m_shown.size()); });
}

void SubPnlUpgrade::showNeeds(size_t from, size_t to)
{
    for (size_t i = from; i < to && i < m_shown.size(); ++i) {
        const BuildingNeed& need = m_shown[i];
        const ui::GoodsTile tile{m_items.at(int(i))};
        tile.set("objectName", "need" + std::to_string(toInt(need.commodity)));
        tile.SetCommodity(need.commodity);
        // Workshops use up fractions: 89.6 of 90 isn't enough.
        tile.SetResourceItemQuantity(std::floor(need.held), need.needed, need.cap);
        if (!need.advice.empty()) tile.setHint(getCommodityNameLocalized(need.commodity), need.advice);
        const Action buy = [this, commodity = need.commodity] { openWharf(canvas, commodity); };
        tile.SetButtonListener(need.isForSale ? buy : Action());
    }
}

void SubPnlUpgrade::showRemaining(int64_t gameTick)
{
    if (m_endOfWork == 0) return;
    const int64_t secondsLeft = secondsOfWorkLeft(m_endOfWork, gameTick);  // the same countdown as on the map
    root.set("time", FormatTimeFromSeconds(secondsLeft, kCountdown));
}
