/*
 * Feeds the search field of the empire map and acts on the hit that the player picks. Typing runs
 * show(), which searches the client's data, keeps the raw results in m_results and hands the field
 * a displayable version of them in the same order. A pick returns only an index, which is looked
 * up in m_results and passed to choose(). Both lists must therefore stay parallel: a result left
 * out of the hits would shift the picks after it.
 */
#include "screens/empire/PnlEmpireSearchbar.h"

#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "loc/Markup.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "screens/empire/EmpireContents.h"
#include "screens/empire/EmpireMap.h"
#include "ui/Descriptions.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/Profile.h"

using namespace Loc::General;
using namespace Loc::Tooltips;

void PnlEmpireSearchbar::Init()
{
    root.set("closedText", key_SearchELLIPSIS());
    Button(root, "btnSearch").setHint(key_EmpireMainUISearchTitle(), key_EmpireMainUISearchBody());
    Button(m_search, "btnClear").setHint(key_EmpireMainUIClearTitle(), key_EmpireMainUIClearBody());
    m_search.setNoHitsText(Loc::EmpireMap::key_NothingFound());
    m_search.onAsk([this](const QString& text) { show(text); });
    m_search.onChoose([this](int hit) {
        // The cast turns a negative index into a huge number, so this one comparison rejects -1 as
        // well as an index past the end.
        if (size_t(hit) < m_results.size()) choose(m_results[hit]);
    });
}

/// Escape leaves the field first.
bool PnlEmpireSearchbar::ClosePopup()
{
    if (!m_search.get() || !m_search.get()->hasActiveFocus()) return false;
    m_search.get()->setFocus(false);
    return true;
}

void PnlEmpireSearchbar::show(const QString& text)
{
    m_results = searchEmpire(client.empire, client.user.names, text.toStdString());
    std::vector<ui::Search::Hit> hits;
    for (const EmpireMapSearchResult& result : m_results) {
        // The reference holds only until the next emplace_back, which may move the elements, so it
        // must not be kept beyond this round.
        ui::Search::Hit& hit = hits.emplace_back();
        hit.text = escaped(result.textString);
        if (result.sResultType == SearchResultType::user) {
            hit.note = key_PlayerName();
            hit.seal = ui::sealOf(client, result.iD);
        } else if (result.sResultType == SearchResultType::province) {
            hit.note = Loc::EmpireMap::key_Province();
            hit.sprite = "IcnMap";
        } else {
            // What is neither a player nor a province is looked up by its ID, first as a
            // settlement, then as a village. If both fail, the hit has a text and a note but no
            // sprite.
            hit.note = ui::nameOfKind(result.iD);
            if (const auto* village = client.empire.GetSettlementMapDataFromShardID(result.iD))
                hit.sprite = "places/" + villagePicture(*village);
            else if (const auto* place = client.empire.GetVillageMapDataFromShardID(result.iD))
                hit.sprite = "places/" + placePicture(*place);
        }
    }
    m_search.setHits(text, hits);
}

void PnlEmpireSearchbar::choose(const EmpireMapSearchResult& result) const
{
    if (result.sResultType == SearchResultType::user) return canvas.to<ui::ways::Profile>().OpenPlayer(result.iD);
    // Without an empire map a place or province can't be shown and the pick is ignored; a player's
    // profile has no need of the map.
    EmpireMap* map = EmpireMap::of(canvas);
    if (!map) return;
    if (result.sResultType == SearchResultType::province)
        return map->showProvince({double(result.x), double(result.y)});
    map->show(result.iD);
    map->select(result.iD);  // marks the place, as others may be close to it
}
