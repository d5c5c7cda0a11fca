#include "ui/Search.h"

#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

namespace ui {

void Search::onAsk(std::function<void(const QString&)> startSearch, Action onEmptied) const
{
    on("asked()", [startSearch = std::move(startSearch), search = *this] {
        search.set("waiting", true);
        startSearch(search.text());
    });
    on("emptied()", [onEmptied = std::move(onEmptied), search = *this] {
        search.stopWaiting();
        if (onEmptied) onEmptied();
    });
    on("tooShort()", [search = *this] {
        if (auto* canvas = UICanvasManager::of(search.get()))
            ShowError(*canvas,
                      fill(Loc::General::key_CharacterMinimum(), {search.value("minLength").toString().toStdString()}));
    });
}

void Search::setHits(const QString& askedText, const std::vector<Hit>& hits) const
{
    if (askedText != text()) return;
    QVariantList shown;
    for (const Hit& hit : hits)
        shown << QVariantMap{{"text", hit.text}, {"note", hit.note}, {"sprite", hit.sprite}, {"seal", hit.seal}};
    set("hits", shown);
    set("answered", true);
    stopWaiting();
}

void Search::onChoose(std::function<void(int)> action) const { onTapped("chosen(int)", std::move(action)); }

}
