#pragma once

#include "ui/Item.h"
#include "ui/Text.h"

#include <algorithm>
#include <vector>

namespace ui {

/// A text that can be an argument of a C++ template.
template <size_t N> struct Name {
    char text[N];
    constexpr Name(const char (&literal)[N]) { std::copy_n(literal, N, text); }
};

/// A child of a QML template, which must have this property or signal. If it lacks it, a warning is logged and all
/// calls do nothing.
template <Name needs> struct Kind : Item {
    Kind(const Item& from, const char* path) : Item(from, path, needs.text) {}
    explicit Kind(const Item& self) : Kind(self, "") {}
};

/// A text with the game's tags. Texts by players go through escaped() first, see loc/Markup.h.
struct Label : Kind<"markup"> {
    using Kind::Kind;
    void setText(const Text& markup) const { set("markup", markup); }
    QString text() const { return value("markup").toString(); }
    /// Handles links that the label can't open itself: see Rich::follow.
    void onLink(std::function<void(const QString& link)> action) const
    {
        on("linkTapped()", [action = std::move(action), label = *this] { action(label.value("link").toString()); });
    }
};

/// A picture of assets/icons, by "SHEET/NAME" or by its name alone.
struct Icon : Kind<"sprite"> {
    using Kind::Kind;
    void setSprite(const Text& name) const { set("sprite", name); }
};

struct Bar : Kind<"fill"> {
    using Kind::Kind;
    void setFill(double fill) const { set("fill", fill); }
    void setText(const Text& text) const { set("text", text); }
};

/// Returns a number for a bubble, or for 0 an empty text, which removes it.
inline Text bubbleText(int count) { return count ? QString::number(count) : Text(); }

struct Button : Kind<"clicked()"> {
    using Kind::Kind;
    void setText(const Text& text) const { set("text", text); }
    void setSprite(const Text& name) const { set("sprite", name); }
    void setHint(const Text& title, const Text& body = {}) const { set("hint", hint(title, body)); }
    /// Shows a bubble with "!" or a number; an empty text removes it.
    void setBubble(const Text& text) const { set("bubble", text); }
    /// Shows that the server's answer is awaited; the button takes no taps meanwhile.
    void setSent(bool isSent = true) const { set("sent", isSent); }
    bool isSent() const { return value("sent").toBool(); }
    void onClick(Action action) const { onTapped("clicked()", std::move(action)); }
    /// Sets an action that has a sound of its own, so that the button makes none.
    void onSilentClick(Action action) const { on("clicked()", std::move(action)); }
    void press() const
    {
        if (!isSent()) call("clicked");
    }
};

struct Toggle : Kind<"toggled()"> {
    using Kind::Kind;
    bool isOn() const { return value("checked").toBool(); }
    void setOn(bool isChecked) const { set("checked", isChecked); }
    void setText(const Text& text) const { set("text", text); }
    /// For round toggles on a panel's side: shows a bubble with "!" or a number; an empty text removes it.
    void setBubble(const Text& text) const { set("bubble", text); }
    void setHint(const Text& title, const Text& body = {}) const { set("hint", hint(title, body)); }
    void onToggle(const std::function<void(bool isOn)>& action) const
    {
        onTapped("toggled()", [=, *this] { action(isOn()); });
    }
};

struct Slider : Kind<"moved()"> {
    using Kind::Kind;
    double position() const { return value("value").toDouble(); }
    void setPosition(double position) const { set("value", position); }
    void setRange(double from, double to) const
    {
        set("from", from);
        set("to", to);
    }
    /// Runs with every step of the handle.
    void onMove(const std::function<void(double position)>& action) const
    {
        on("moved()", [=, *this] { action(position()); });
    }
    /// Runs once when the handle is released.
    void onRelease(const std::function<void(double position)>& action) const
    {
        on("released()", [=, *this] { action(position()); });
    }
};

struct Input : Kind<"textEdited()"> {
    using Kind::Kind;
    QString text() const { return value("text").toString(); }
    void setText(const Text& text) const { set("text", text); }
    /// Sets the text that is shown while the field is empty.
    void setHint(const Text& text) const { set("placeholderText", text); }
    /// False marks the field with a red border.
    void setValid(bool isValid) const { set("valid", isValid); }
    void onEdit(Action action) const { on("textEdited()", std::move(action)); }
    void onEnter(Action action) const { on("accepted()", std::move(action)); }
};

/// A choice among several texts, in a list that unfolds.
struct Choice : Kind<"chosen()"> {
    using Kind::Kind;
    void setOptions(const QStringList& options) const { set("options", options); }
    int selectedIndex() const { return value("selectedIndex").toInt(); }
    void select(int index) const { set("selectedIndex", index); }
    void onChoose(const std::function<void(int index)>& action) const
    {
        onTapped("chosen()", [=, *this] { action(selectedIndex()); });
    }
};

/// An entry of a row of choices.
struct Option {
    Text text;
    Text sprite;
    Text hint;
    Text reason;  // the reason why it isn't available; otherwise empty
};
/// Converts the options for QML templates.
QVariantList listOf(const std::vector<Option>& options);

/// A row, column or grid that creates its children from its `entry` component.
struct Group : Kind<"entry"> {
    using Kind::Kind;
    Item add() const;
    /// Returns the entry at this index, or a new one after the last.
    Item at(int index) const;
    /// Removes the entries from this index on.
    void clear(int first = 0) const;
    QList<QQuickItem*> entries() const { return get() ? get()->childItems() : QList<QQuickItem*>(); }
    int count() const { return int(entries().size()); }
};

}
