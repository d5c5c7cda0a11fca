#pragma once

#include "ui/Item.h"
#include "ui/Text.h"

#include <algorithm>
#include <vector>

namespace ui {

/// A text as a template argument.
template <size_t N> struct Name {
    char text[N];
    constexpr Name(const char (&s)[N]) { std::copy_n(s, N, text); }
};

/// A child that is of use only with one property or signal; a template that puts something else there is told.
template <Name needs> struct Kind : Item {
    Kind(const Item& from, const char* path) : Item(from, path, needs.text) {}
    explicit Kind(const Item& self) : Kind(self, "") {}
};

/// Takes the game's text tags. What players wrote goes through escaped() first, see RichText.h.
struct Label : Kind<"markup"> {
    using Kind::Kind;
    void setText(const Text& markup) const { set("markup", markup); }
    QString text() const { return value("markup").toString(); }
    /// For links that a label can't follow itself: see Rich::follow.
    void onLink(std::function<void(const QString& link)> action) const
    {
        on("linkTapped()", [action, label = *this] { action(label.value("link").toString()); });
    }
};

/// A picture by "SHEET/NAME" or by its name alone, as in assets/icons.
struct Icon : Kind<"sprite"> {
    using Kind::Kind;
    void setSprite(const Text& name) const { set("sprite", name); }
};

struct Bar : Kind<"fill"> {
    using Kind::Kind;
    void setFill(double part) const { set("fill", std::clamp(part, 0.0, 1.0)); }
    void setText(const Text& text) const { set("text", text); }
};

struct Button : Kind<"clicked()"> {
    using Kind::Kind;
    void setText(const Text& text) const { set("text", text); }
    void setSprite(const Text& name) const { set("sprite", name); }
    void setHint(const Text& title, const Text& body = {}) const { set("hint", hint(title, body)); }
    /// Draws attention to it, "!" or a number; an empty text ends that.
    void setBubble(const Text& text) const { set("bubble", text); }
    /// While the answer is awaited it shows so and takes no second tap.
    void setSent(bool isSent = true) const
    {
        set("sent", isSent);
        enable(!isSent);
    }
    void onClick(Action action) const { onTapped("clicked()", std::move(action)); }
    /// For an action that has a sound of its own.
    void onSilentClick(Action action) const { on("clicked()", std::move(action)); }
    void press() const
    {
        if (get()) QMetaObject::invokeMethod(get(), "clicked");
    }
};

struct Toggle : Kind<"toggled()"> {
    using Kind::Kind;
    bool isOn() const { return value("checked").toBool(); }
    void setOn(bool on) const { set("checked", on); }
    void setText(const Text& text) const { set("text", text); }
    /// For the round ones on a panel's side: draws attention, "!" or a number; an empty text ends that.
    void setBubble(const Text& text) const { set("bubble", text); }
    void setHint(const Text& text) const { set("hint", text); }
    void onToggle(const std::function<void(bool isOn)>& action) const
    {
        onTapped("toggled()", [=, *this] { action(isOn()); });
    }
};

struct Slider : Kind<"moved()"> {
    using Kind::Kind;
    double at() const { return value("value").toDouble(); }
    void setAt(double at) const { set("value", at); }
    void setRange(double from, double to) const
    {
        set("from", from);
        set("to", to);
    }
    /// With every step of the handle …
    void onMove(const std::function<void(double at)>& action) const
    {
        on("moved()", [=, *this] { action(at()); });
    }
    /// … and once when it is let go.
    void onRelease(const std::function<void(double at)>& action) const
    {
        on("released()", [=, *this] { action(at()); });
    }
};

struct Input : Kind<"textEdited()"> {
    using Kind::Kind;
    QString text() const { return value("text").toString(); }
    void setText(const Text& text) const { set("text", text); }
    void setHint(const Text& text) const { set("placeholderText", text); }
    /// False draws a clay line around it.
    void setValid(bool isValid) const { set("valid", isValid); }
    void onEdit(Action action) const { on("textEdited()", std::move(action)); }
    void onEnter(Action action) const { on("accepted()", std::move(action)); }
};

/// One of several, from a list that unfolds.
struct Choice : Kind<"chosen()"> {
    using Kind::Kind;
    void setOptions(const QStringList& options) const { set("options", options); }
    int at() const { return value("at").toInt(); }
    void setAt(int index) const { set("at", index); }
    void onChoose(const std::function<void(int at)>& action) const
    {
        onTapped("chosen()", [=, *this] { action(at()); });
    }
};

/// One of several things in a row.
struct Option {
    Text text{};
    Text sprite{};
    Text hint{};
    Text reason{};  // why it can't be had; empty: it can
};
/// As templates read them.
QVariantList listOf(const std::vector<Option>& options);

/// A row, column or grid that makes its children from its own `entry` component.
struct Group : Kind<"entry"> {
    using Kind::Kind;
    Item add() const;
    void clear() const;
    int count() const { return get() ? int(get()->childItems().size()) : 0; }
};

}
