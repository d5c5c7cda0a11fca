#pragma once

#include <QColor>
#include <QObject>
#include <QQmlEngine>
#include <QQuickItem>

#include <functional>

namespace ui {

class UICanvasManager;

/// The game's text tags, turned into what Qt's text items draw: b, i, u, s, br, color, size, link, sprite and
/// alpha=#00. Tags that lay out a whole label are dropped, for its template decides that; anything else stays text.
/// Tags may stay open or close out of order. `px` is the size that percentages refer to, `density` the screen's pixels
/// to a unit of it. Links have their colour unless a tag gives them another.
QString richText(const QString& markup, double px, double density = 1, const QColor& linkColour = {});

/// The markup with all but its first letters hidden, which keep their room: for words that appear one by one. A picture
/// is one letter.
QString firstLetters(const QString& markup, int count);
int countLetters(const QString& markup);

/// Text written by players, made harmless: no tag in it works.
QString escaped(QString text);
QString escaped(const std::string& text);

/// Where the text's link to a research leads; none without one.
std::function<void()> leadToResearch(UICanvasManager& canvas, const QString& markup);

/// For templates.
class Rich : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    Q_INVOKABLE QString html(const QString& markup, double px, double density, const QColor& linkColour) const
    {
        return richText(markup, px, density, linkColour);
    }
    Q_INVOKABLE QString firstLetters(const QString& markup, int count) const { return ui::firstLetters(markup, count); }
    Q_INVOKABLE int countLetters(const QString& markup) const { return ui::countLetters(markup); }
    /// As the player's language writes them: a Turkish i keeps its dot.
    Q_INVOKABLE QString capitals(const QString& markup) const;
    Q_INVOKABLE QString tenths(double value) const;     // "0.7"
    Q_INVOKABLE QString shortened(double value) const;  // "12.34K"
    Q_INVOKABLE QString number(double value) const;     // "12,345"
    Q_INVOKABLE QString roman(int number) const;
    Q_INVOKABLE QStringList rankLayers(int rank) const;
    /// What a link does by itself: web addresses open, "ContactUs", "TechnicalIssue" and "BugReport" open the support's
    /// page, "Research:402" leads to that research, "Usr" offers what can be done with that player. True: there was
    /// nothing else to do.
    Q_INVOKABLE bool follow(QQuickItem* label, const QString& link) const;
    /// The pointer is a hand over a link.
    Q_INVOKABLE void point(QQuickItem* label, bool isAtLink) const;
};

}
