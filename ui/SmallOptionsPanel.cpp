#include "ui/SmallOptionsPanel.h"

#include "base/ValueAt.h"
#include "ui/UICanvasManager.h"

namespace ui {

void SmallOptionsPanel::SetupPanel(const Text& heading, const std::vector<Option>& options, const Text& seal) const
{
    QVariantList shown;
    for (const Option& option : options)
        shown << QVariantMap{{"text", option.text},
                             {"sprite", option.sprite},
                             {"reason", option.reason},
                             {"isDangerous", option.isDangerous}};
    set("title", heading);
    set("seal", seal);
    set("options", shown);
    onTapped("chosen(int)", [options](int index) {
        if (const Action action = valueAt(options, index).action) action();
    });
}

void SmallOptionsPanel::open(const Item& tapped) const
{
    const auto* canvas = UICanvasManager::of(tapped.get());
    if (!canvas || !get()) return;
    call("unfold", QVariant::fromValue(tapped.get()), canvas->pointer());
}

}
