#include "ui/SmallOptionsPanel.h"

#include "base/ValueAt.h"
#include "ui/UICanvasManager.h"

namespace ui {

void SmallOptionsPanel::SetupPanel(const Text& heading, const std::vector<Option>& options, const Text& seal) const
{
    QVariantList shown;
    std::vector<Action> actions;
    for (const Option& option : options) {
        shown << QVariantMap{{"text", option.text},
                             {"sprite", option.sprite},
                             {"reason", option.reason},
                             {"isDangerous", option.isDangerous}};
        actions.push_back(option.action);
    }
    set("title", heading);
    set("seal", seal);
    set("options", shown);
    onTapped("chosen(int)", [actions = std::move(actions)](int index) {
        if (const Action action = valueAt(actions, index)) action();
    });
}

void SmallOptionsPanel::open(const Item& tapped) const
{
    const auto* canvas = UICanvasManager::of(tapped.get());
    if (!canvas || !get()) return;
    call("unfold", QVariant::fromValue(tapped.get()), canvas->pointer());
}

}
