#include "ui/BehaviourPanel.h"

#include "client/Client.h"
#include "client/Notices.h"
#include "engine/AudioManager.h"
#include "ui/HeldInput.h"
#include "ui/UICanvasManager.h"

#include <QTimer>

#include <utility>

namespace ui {
namespace {

constexpr double kGrowthWhileClosing = 0.05;  // added to the panel's scale while it fades

}

BehaviourPanel::BehaviourPanel(const Opening& opening)
    : QObject(opening.root),
      scenes(opening.scenes),
      outlivesWorld(opening.outlivesWorld),
      canvas(opening.canvas),
      client(opening.canvas.client),
      root(opening.root),
      m_fader(opening.root),
      m_templateName(opening.templateName)
{
}

BehaviourPanel::~BehaviourPanel() { canvas.forget(*this); }

void BehaviourPanel::start()
{
    // The template decides whether there is an exit button.
    exit.onSilentClick([this] {
        if (!m_isClosing) leaveSafely(*this, [this] { OnCustomClose(); });
    });
    mask.onSilentClick([this] {
        // A tap beside a form with unsent input may only be meant to put the phone's keyboard away.
        if (m_isClosing || holdsInput(&fader())) return;
        if (exit) exit.press();
        else OnCustomClose();
    });
    back.hide();

    root.set("opacity", 0);
    root.tween("opacity", 1, fadeInOutTime, [this] { m_isOpening = false; });
    if (mainPanel && root.value("punches").toBool()) mainPanel.punch();
}

void BehaviourPanel::SetBackButtonListener(Action action, bool andShow)
{
    if (action) back.onClick(std::move(action));
    back.show(andShow);
}

Item BehaviourPanel::addToSide(const std::string& prefix, const std::string& name) const
{
    const Item button = m_side.add();
    button.set("objectName", prefix + name);
    button.set("sprite", "Icn" + name);
    return button;
}

BehaviourPanel::Toggle BehaviourPanel::AddToggleButtonToSide(const std::string& name,
                                                             std::function<void(bool isOn)> action) const
{
    const Toggle toggle(addToSide("Tgl", name));
    toggle.set("checkable", true);
    toggle.set("autoExclusive", true);
    toggle.onToggle(std::move(action));
    return toggle;
}

BehaviourPanel::Toggle BehaviourPanel::GetToggleButtonFromSide(const std::string& name) const
{
    return {m_side, ("Tgl" + name).c_str()};
}

void BehaviourPanel::onChange(std::initializer_list<Topic> topics, const Action& action)
{
    for (const Topic topic : topics)
        client.notices.listen(topic, lifetime, [this, action] {
            if (!m_isClosing) action();
        });
}

void BehaviourPanel::every(Seconds interval, const Action& action)
{
    auto* timer = new QTimer(this);
    timer->callOnTimeout(this, action);
    timer->start(int(interval / 1ms));
}

void BehaviourPanel::HidePanel(bool instant)
{
    if (m_isDestroyed) return;
    fader().setBlocksInput(false);
    if (instant) {
        root.stopTween("opacity");
        root.hide();
    } else {
        root.tween("opacity", 0, fadeInOutTime, [this] {
            root.hide();
            canvas.onPanelsChanged();  // again, since the panel covered the map until now
        });
    }
    canvas.onPanelsChanged();
}

void BehaviourPanel::UnHidePanel(bool instant)
{
    if (m_isClosing) return;
    fader().setBlocksInput(true);
    root.show();
    if (instant) {
        root.stopTween("opacity");
        root.set("opacity", 1);
        m_isOpening = false;
    } else {
        root.tween("opacity", 1, fadeInOutTime, [this] { m_isOpening = false; });
    }
    canvas.onPanelsChanged();
}

void BehaviourPanel::FadeAwayAndDestroyPanel(Action before, Action after)
{
    if (m_isClosing) return;
    m_isClosing = true;
    fader().setBlocksInput(false);
    root.tween("opacity", 0, fadeInOutTime);
    if (before) before();
    if (m_isDestroyed) return;
    canvas.onClosing(*this, /*andKeepBlur=*/openingOtherPanel);
    root.tween("scale", root.get()->scale() + kGrowthWhileClosing, fadeInOutTime, [this, after = std::move(after)] {
        if (after) after();
        DestroyPanel();
    });
}

void BehaviourPanel::DestroyPanel()
{
    if (m_isDestroyed) return;
    m_isClosing = true;
    m_isDestroyed = true;
    lifetime.end();
    if (root.isShown()) canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::ClosePanel);
    root.hide();
    canvas.onClosing(*this, /*andKeepBlur=*/false);  // again after a fade: only now the canvas forgets the panel
    if (root) root.get()->deleteLater();             // the panel is the root's child and goes with it
    for (const auto& action : std::exchange(m_onClose, {})) action();
}

// Unused part of the agreed interface:

void BehaviourPanel::SetCloseButtonListener(Action action)
{
    exit.show(bool(action));
    if (action)
        exit.onSilentClick([this, action = std::move(action)] {
            if (!m_isClosing) action();
        });
}

BehaviourPanel::Button BehaviourPanel::AddButtonToSide(const std::string& name, Action action) const
{
    const Button button(addToSide("Btn", name));
    button.onClick(std::move(action));
    return button;
}

BehaviourPanel::Button BehaviourPanel::GetButtonFromSide(const std::string& name) const
{
    return {m_side, ("Btn" + name).c_str()};
}

}
