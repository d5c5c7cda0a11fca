#pragma once

#include "base/Lifetime.h"
#include "client/scenes/SceneSet.h"
#include "model/Topic.h"
#include "ui/Controls.h"
#include "ui/Fader.h"

#include <functional>
#include <string>
#include <vector>

class Client;

namespace ui {

class UICanvasManager;

/// The base of every panel: a template for the looks, a class for what it does.
///
///     /// Sets the city's tax.                                            screens/city/PnlTax.h, .cpp and .qml
///     class PnlTax : public ui::Panel<"city/PnlTax"> {
///     public:
///         using Panel::Panel;
///         void Init(int tax);                                    // gets what canvas.open<PnlTax>(tax) is given
///
///     private:
///         Slider m_rate{content, "sldRate"};                     // children of the template, found once
///         Button m_save{content, "btnSave"};
///     };
///
///     void PnlTax::Init(int tax)
///     {
///         heading.setText(Loc::General::key_Tax());
///         m_rate.setAt(tax);
///         m_save.onClick([this] { FadeAwayAndDestroyPanel(); });
///     }
///
/// Tweens, waits and the listeners of children end with the panel by themselves. Whatever else calls back, such as a
/// server's reply or a notice, is given the panel's `lifetime`.
class BehaviourPanel : public QObject {
public:
    // So that a panel writes Button for ui::Button.
    using Action = ui::Action;
    using Bar = ui::Bar;
    using Button = ui::Button;
    using Choice = ui::Choice;
    using Group = ui::Group;
    using Icon = ui::Icon;
    using Input = ui::Input;
    using Item = ui::Item;
    using Label = ui::Label;
    using Slider = ui::Slider;
    using Text = ui::Text;
    using Toggle = ui::Toggle;

    struct Opening {
        UICanvasManager& canvas;
        Fader* root;
        const char* templateName;
        SceneSet scenes;
        bool outlivesWorld;
    };
    static constexpr double fadeInOutTime = 0.2;  // seconds, for every fade and punch of panels

    /// Where it may stay open; it closes when another scene comes up. A panel for one scene names that, and ends with
    /// it, even if another city follows: `static constexpr SceneSet kScenes{SceneKind::Shard};`
    static constexpr SceneSet kScenes = kGameScenes;
    /// True: it goes on when the world has ended. All others can only be read and closed then.
    static constexpr bool kOutlivesWorld = false;

    explicit BehaviourPanel(const Opening& opening);
    ~BehaviourPanel() override;

    /// Does what a panel has to do before it is seen. It may take arguments: see above.
    void Init() {}

    /// Asked for by the exit button, by a tap beside the panel and by Escape.
    virtual void OnCustomClose() { FadeAwayAndDestroyPanel(); }

    /// Escape, before it leaves a view or closes the panel: what floats above the view goes first. False: nothing does.
    virtual bool ClosePopup() { return false; }
    /// Whether Escape closes it.
    virtual bool hasWayOut() const { return exit.isShown() || mask.isShown(); }

    /// The animated close. `before` runs at once, `after` when the panel is gone from sight.
    void FadeAwayAndDestroyPanel(Action before = {}, Action after = {});
    /// At once, also from within one of the panel's own actions. `lifetime` ends here, the memory a little later.
    void DestroyPanel();

    virtual void HidePanel(bool instant = false);
    virtual void UnHidePanel(bool instant = false);

    bool isPanelOpening() const { return m_isOpening; }
    bool isPanelClosing() const { return m_isClosing; }
    bool isDestroyed() const { return m_isDestroyed; }

    /// Whenever something has changed that it shows …
    void onNews(std::initializer_list<Topic> topics, const Action& action);
    /// … and each time that so many seconds have passed.
    void every(double seconds, const Action& action);
    /// The action for whoever takes no lifetime: it does nothing once the panel is destroyed.
    template <class Do> auto whileOpen(Do action) const
    {
        return [watch = lifetime.watch(), action = std::move(action)](auto&&... news) {
            if (!watch.isOver()) action(std::forward<decltype(news)>(news)...);
        };
    }
    /// Runs when the panel is destroyed; for whoever opened it. There may be several.
    void onClose(Action action) { m_onClose.push_back(std::move(action)); }

    void ShouldShowCloseButton(bool isShown) const { exit.show(isShown); }
    void SetBackButtonListener(Action action, bool andShow = true);
    void ShouldShowBackButton(bool isShown) const { back.show(isShown); }
    /// What a tap beside the panel does; by default the same as the exit button.
    void SetCloseMaskButtonListener(Action action) { mask.onSilentClick(std::move(action)); }

    /// Round buttons on the panel's edge, found again by their names; the picture is "Icn" and the name. Of toggles one
    /// is on.
    Toggle AddToggleButtonToSide(const std::string& name, std::function<void(bool isOn)> action) const;
    Toggle GetToggleButtonFromSide(const std::string& name) const;
    void ShouldShowSideButtons(bool isShown) const { m_side.show(isShown); }

    /// The next animated close leaves the blur on, because another panel takes this one's place.
    bool openingOtherPanel = false;

    Fader& fader() const { return *m_fader; }
    const char* templateName() const { return m_templateName; }
    const SceneSet scenes;  // it lives in
    const bool outlivesWorld;

    UICanvasManager& canvas;
    Client& client;
    Lifetime lifetime;

    // The game doesn't use these yet.
    /// The exit button's only action; none hides the button.
    void SetCloseButtonListener(Action action);
    Button AddButtonToSide(const std::string& name, Action action) const;
    Button GetButtonFromSide(const std::string& name) const;

protected:
    const Item root;
    const Item mainPanel{root, "?mainPanel"};
    const Item content{root, "?mainPanel/Content"};
    const Label heading{content, "?imgHeader/txtHeader"};
    const Button exit{content, "?btnExit"};
    const Button back{content, "?btnBack"};
    const Button mask{root, "?closeMask"};

private:
    friend class UICanvasManager;
    void start();
    Item addToSide(const std::string& prefix, const std::string& name) const;

    const Group m_side{content, "?LowerButtonsLayoutGroup"};

    QPointer<Fader> m_fader;
    const char* m_templateName;
    bool m_isOpening = true;
    bool m_isClosing = false;
    bool m_isDestroyed = false;
    std::vector<Action> m_onClose;
};

/// `file`: the family of screens and the template's name, "city/PnlTax".
template <Name file> class Panel : public BehaviourPanel {
public:
    using BehaviourPanel::BehaviourPanel;
    static constexpr const char* kTemplate = file.text;
};

}
