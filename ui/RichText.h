#pragma once

#include "ui/Item.h"

#include <QColor>
#include <QObject>
#include <QQmlEngine>
#include <QQuickItem>

/// Disables all tags in a text by another player, like the function of loc/Markup.h.
QString escaped(const QString& text);

namespace ui {

class UICanvasManager;

/// Converts the game's text tags for Qt's text items: b, i, u, s, br, color, size, link, sprite and alpha=#00. Tags
/// that concern the layout of a whole label are dropped, since its QML file decides that; unknown ones remain as text.
/// Tags may be left open or closed in any order. `labelSize` is the size in pixels to which percentages refer,
/// `density` the number of screen pixels for one unit of it. Links have `linkColour` unless a tag sets another one.
QString richText(const QString& markup, double labelSize, double density = 1, const QColor& linkColour = {});

/// Makes all letters after the first `count` transparent, so that a text can appear letter by letter without moving. A
/// picture counts as one letter.
QString hideLettersAfter(const QString& markup, int count);
int countLetters(const QString& markup);

/// Returns the action of a link to a research in this text, or none.
Action researchLinkAction(UICanvasManager& canvas, const QString& markup);

/// The same functions for QML templates.
class Rich : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    Q_INVOKABLE QString html(const QString& markup, double labelSize, double density, const QColor& linkColour) const
    {
        return richText(markup, labelSize, density, linkColour);
    }
    Q_INVOKABLE QString hideLettersAfter(const QString& markup, int count) const
    {
        return ui::hideLettersAfter(markup, count);
    }
    Q_INVOKABLE int countLetters(const QString& markup) const { return ui::countLetters(markup); }
    /// Converts to capitals by the rules of the player's language, such as the Turkish i with its dot.
    Q_INVOKABLE QString capitals(const QString& markup) const;
    Q_INVOKABLE QString tenths(double value) const;          // "0.7"
    Q_INVOKABLE QString shortened(double value) const;       // "12.34K"
    Q_INVOKABLE QString percent(double value) const;         // "15%"
    Q_INVOKABLE QString number(double value) const;          // "12,345"
    Q_INVOKABLE QString outOf(int number, int total) const;  // "900 / 1,000"
    Q_INVOKABLE QString roman(int number) const;
    Q_INVOKABLE QStringList rankLayers(int rank) const;
    /// Opens a link: web addresses; "ContactUs", "TechnicalIssue" and "BugReport" for the support's pages;
    /// "Research:402" for a research; "Report:7" for a report; "Usr:Anna" for a menu about a player. Returns false for
    /// others, which the caller has to handle.
    Q_INVOKABLE bool follow(QQuickItem* label, const QString& link) const;
    /// Sets the pointer to a hand over links.
    Q_INVOKABLE void setPointer(QQuickItem* label, bool isAtLink) const;
};

}
