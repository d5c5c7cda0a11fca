#include "ui/Search.h"

#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

namespace ui {

void Search::onAsk(std::function<void(const QString&)> look, Action empty) const
{
    on("asked()", [look = std::move(look), search = *this] {
        search.set("waiting", true);
        look(search.text());
    });
    on("emptied()", [empty = std::move(empty), search = *this] {
        search.giveUp();
        if (empty) empty();
    });
    on("lacking()", [search = *this] {
        if (auto* canvas = UICanvasManager::of(search.get()))
            ShowError(*canvas,
                      fill(Loc::General::key_CharacterMinimum(), {search.value("least").toString().toStdString()}));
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
    giveUp();
}

void Search::onPick(std::function<void(int)> action) const { onTapped("picked(int)", std::move(action)); }

}
