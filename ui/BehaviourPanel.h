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

/// The base class of panels. A QML template defines the look of a panel, its class the behaviour.
///
///     /// Sets the city's tax.                                            screens/city/PnlTax.h, .cpp and .qml
///     class PnlTax : public ui::Panel<"city/PnlTax"> {
///     public:
///         using Panel::Panel;
///         void Init(int tax);                                    // gets the arguments of canvas.open<PnlTax>(tax)
///
///     private:
///         Slider m_rate{content, "sldRate"};                     // children of the template, found once
///         Button m_save{content, "btnSave"};
///     };
///
///     void PnlTax::Init(int tax)
///     {
///         heading.setText(Loc::General::key_Tax());
///         m_rate.setPosition(tax);
///         m_save.onClick([this] { FadeAwayAndDestroyPanel(); });
///     }
///
/// Animations, delays and the actions of children end with the panel. Other callbacks, such as for a server's reply or
/// a notice, need the panel's `lifetime`.
class BehaviourPanel : public QObject {
public:
    // Short names for panels: Button for ui::Button.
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

    /// What the canvas passes to the constructor.
    struct Opening {
        UICanvasManager& canvas;
        Fader* root;
        const char* templateName;
        SceneSet scenes;
        bool outlivesWorld;
    };
    static constexpr Seconds fadeInOutTime{0.2};  // in which a panel appears or disappears

    /// The scenes in which the panel may stay open; it closes in others. A panel for one scene also closes when another
    /// city follows: `static constexpr SceneSet kScenes{SceneKind::Shard};`
    static constexpr SceneSet kScenes = kGameScenes;
    /// True: the panel also works after the end of the world. Others can only be read and closed then.
    static constexpr bool kOutlivesWorld = false;

    explicit BehaviourPanel(const Opening& opening);
    ~BehaviourPanel() override;

    /// Prepares the panel before it is shown. It may have parameters: see above.
    void Init() {}

    /// Called by the exit button, a tap beside the panel, and Escape.
    virtual void OnCustomClose() { FadeAwayAndDestroyPanel(); }

    /// Called by Escape first: closes what floats above the current view. Returns false if there is nothing to close.
    virtual bool ClosePopup() { return false; }
    /// Returns whether Escape closes the panel.
    virtual bool closesOnEscape() const { return exit.isShown() || mask.isShown(); }

    /// Closes the panel with an animation. `before` runs at once, `after` when the panel has disappeared.
    void FadeAwayAndDestroyPanel(Action before = {}, Action after = {});
    /// Closes the panel at once; this is also allowed within the panel's own actions. `lifetime` ends now, the object
    /// is deleted a little later.
    void DestroyPanel();

    virtual void HidePanel(bool instant = false);
    virtual void UnHidePanel(bool instant = false);

    bool isPanelOpening() const { return m_isOpening; }
    /// True from the moment at which the panel begins to disappear: a panel then needs no update.
    bool isPanelClosing() const { return m_isClosing; }
    /// True when the panel has disappeared.
    bool isDestroyed() const { return m_isDestroyed; }

    /// Runs the action whenever one of these topics has changed, until the panel begins to disappear.
    void onChange(std::initializer_list<Topic> topics, const Action& action);
    /// Runs the action regularly.
    void every(Seconds interval, const Action& action);
    /// Adds an action that runs when the panel is destroyed.
    void onClose(Action action) { m_onClose.push_back(std::move(action)); }

    void ShouldShowCloseButton(bool isShown) const { exit.show(isShown); }
    void SetBackButtonListener(Action action, bool andShow = true);
    void ShouldShowBackButton(bool isShown) const { back.show(isShown); }
    /// Sets the action of a tap beside the panel; by default it is the exit button's.
    void SetCloseMaskButtonListener(Action action) { mask.onSilentClick(std::move(action)); }

    /// Adds a round toggle to the panel's edge. Only one of them is on at a time. The toggle "Mail" has the sprite
    /// "IcnMail".
    Toggle AddToggleButtonToSide(const std::string& name, std::function<void(bool isOn)> action) const;
    Toggle GetToggleButtonFromSide(const std::string& name) const;
    void ShouldShowSideButtons(bool isShown) const { m_side.show(isShown); }

    /// True: the map stays blurred when FadeAwayAndDestroyPanel() closes this panel, because another one follows.
    bool openingOtherPanel = false;

    Fader& fader() const { return *m_fader; }
    const char* templateName() const { return m_templateName; }
    const SceneSet scenes;  // the scenes in which the panel may stay open
    const bool outlivesWorld;

    UICanvasManager& canvas;
    Client& client;
    Lifetime lifetime;

    // Unused part of the agreed interface:
    /// Sets the action of the exit button, in place of OnCustomClose(). An empty action hides the button.
    void SetCloseButtonListener(Action action);
    Button AddButtonToSide(const std::string& name, Action action) const;
    Button GetButtonFromSide(const std::string& name) const;

protected:
    const Item root;
    // "?" marks children that a template may lack.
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

    Group m_side{content, "?LowerButtonsLayoutGroup"};

    QPointer<Fader> m_fader;
    const char* m_templateName;
    bool m_isOpening = true;
    bool m_isClosing = false;
    bool m_isDestroyed = false;
    std::vector<Action> m_onClose;
};

/// The base class of a panel whose QML template is `file`, "city/PnlTax": see fileOfTemplate().
template <Name file> class Panel : public BehaviourPanel {
public:
    using BehaviourPanel::BehaviourPanel;
    static constexpr const char* kTemplate = file.text;
};

}
