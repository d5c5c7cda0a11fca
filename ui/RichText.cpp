#include "ui/RichText.h"

#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "ui/Dialogs.h"
#include "ui/PlayerMenu.h"
#include "ui/RankIcons.h"
#include "ui/SupportServiceManager.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

#include <QCursor>
#include <QLocale>
#include <QRegularExpression>
#include <QtMath>

namespace ui {
namespace {

// Converts #RGB, #RGBA, #RRGGBB and #RRGGBBAA to Qt's #AARRGGBB. Names of colours remain.
QString colour(QString c)
{
    if (!c.startsWith('#')) return c;
    if (c.size() < 6) {
        QString wide = "#";
        for (QChar digit : c.mid(1)) wide += QString(2, digit);
        c = wide;
    }
    return c.size() == 9 ? "#" + c.right(2) + c.mid(1, 6) : c;
}

QString attribute(const QString& tag, const char* name)
{
    return QRegularExpression(QString("\\b%1=\"?([^\"\\s>]*)").arg(name)).match(tag).captured(1);
}

// Converts "120%", "+4", "-4" or "30" to pixels; `now` is the current size, `px` the label's
double size(const QString& s, double now, double px)
{
    if (s.endsWith('%')) return px * s.chopped(1).toDouble() / 100;
    return s.startsWith('+') || s.startsWith('-') ? now + s.toDouble() : s.toDouble();
}

const QString kPlayer = "Usr";         // id of a link to a player, followed by the name in "Usr:Anna"
constexpr QChar kNoMarkup(u'\u2060');  // a word joiner, which has no width
const QString kHidden = "#00";         // the following text takes up room, but is transparent

const QRegularExpression& tags()
{
    static const QRegularExpression kTags(
        R"(<(/?)(b|i|u|s|br|color|size|link|sprite|align|alpha|font|line-height|margin|nobr|style|voffset)\b=?("[^"]*"|[^\s>"]*)([^>]*)>)");
    return kTags;
}

// Returns the position after this number of letters, and how many were missing.
std::pair<qsizetype, int> skipLetters(const QString& markup, int count)
{
    qsizetype at = 0;
    for (auto tag = tags().globalMatch(markup); tag.hasNext();) {
        const auto m = tag.next();
        if (m.capturedStart() - at >= count) break;
        count -= int(m.capturedStart() - at);
        at = m.capturedEnd();
        if (m.captured(2) == "sprite" && --count == 0) return {at, 0};
    }
    const auto letters = std::min<qsizetype>(count, markup.size() - at);
    return {at + letters, count - int(letters)};
}

}

QString escaped(QString text) { return text.replace('<', QString("<") + kNoMarkup); }
QString escaped(const std::string& text) { return QString::fromStdString(withoutMarkup(text)); }

QString richText(const QString& markup, double px, double density, const QColor& linkColour)
{
    QHash<QString, QStringList> open;  // the current values of each tag, the innermost last
    const auto isHidden = [&] { return !open["alpha"].isEmpty() && open["alpha"].last() == kHidden; };
    QString html;

    // Each run of text has its full style, so that tags may be closed in any order.
    const auto run = [&](const QString& text) {
        if (text.isEmpty()) return;
        QString style;
        const auto add = [&](const char* tag, const char* css, const char* unit = "") {
            if (!open[tag].isEmpty()) style += css + open[tag].last() + unit + ";";
        };
        add("b", "font-weight:bold");
        if (!open["style"].isEmpty()) style += "font-weight:600;";  // words that are inserted into a sentence
        add("i", "font-style:italic");
        add("u", "text-decoration:underline");
        add("s", "text-decoration:line-through");
        const bool isLink = !open["link"].isEmpty();
        if (isHidden()) style += "color:#00000000;";
        else if (isLink && open["color"].isEmpty() && linkColour.isValid()) style += "color:" + linkColour.name() + ";";
        else add("color", "color:");
        add("size", "font-size:", "px");
        const auto body = text.toHtmlEscaped().replace('\n', "<br>");
        const auto look = style.isEmpty() ? QString() : QString(" style=\"%1\"").arg(style);
        if (isLink) {
            const auto link = open["link"].last() == kPlayer ? kPlayer + ':' + text : open["link"].last();
            html += QString("<a href=\"%1\"%2>%3</a>").arg(link.toHtmlEscaped(), look, body);
        } else html += look.isEmpty() ? body : QString("<span%1>%2</span>").arg(look, body);
    };

    qsizetype at = 0;
    for (auto tag = tags().globalMatch(markup); tag.hasNext();) {
        const auto m = tag.next();
        run(markup.mid(at, m.capturedStart() - at));
        at = m.capturedEnd();

        const auto name = m.captured(2);
        auto value = m.captured(3).remove('"');
        const double now = open["size"].isEmpty() ? px : open["size"].last().toDouble();
        if (name == "br") {
            html += "<br>";
        } else if (name == "sprite") {
            // Qt places a picture's middle a quarter of the font's x-height above the line; this font size moves it to
            // half the height of capitals.
            const int height = qRound(now * 1.15);
            const auto gapBeside =
                [&](qsizetype position) {  // a small gap between number and picture, without a line break
                    return markup.mid(position, 1).isEmpty() || !markup[position].isLetterOrNumber() ? "" : "&#8239;";
                };
            html += gapBeside(m.capturedStart() - 1);
            const bool takesColour = attribute(m.captured(4), "tint") == "1" && !open["color"].isEmpty();
            const QString tint = takesColour ? "@" + open["color"].last() : QString();
            html +=
                QString("<img src=\"image://icon/%1/%2~%3\" height=\"%4\" align=\"middle\" style=\"font-size:%5px\">")
                    .arg(isHidden() ? "UISheet" : value,
                         isHidden() ? "emptySprite" : attribute(m.captured(4), "name") + tint)
                    .arg(qCeil(height * density))
                    .arg(height)
                    .arg(qRound(now * 3));
            html += gapBeside(at);
        } else if (!m.captured(1).isEmpty()) {
            if (!open[name].isEmpty()) open[name].removeLast();
        } else {
            if (name == "color") value = colour(value);
            // Qt ignores sizes with a fraction
            if (name == "size") value = QString::number(qRound(size(value, now, px)));
            open[name] << value;
        }
    }
    run(markup.mid(at));
    return html;
}

QString firstLetters(const QString& markup, int count)
{
    const auto [at, missing] = skipLetters(markup, count);
    return missing > 0 || at == markup.size() ? markup : markup.left(at) + "<alpha=" + kHidden + ">" + markup.mid(at);
}

int countLetters(const QString& markup)
{
    const int length = int(markup.size());
    return length - skipLetters(markup, length).second;
}

std::function<void()> researchLinkAction(UICanvasManager& canvas, const QString& markup)
{
    static const QRegularExpression kLink("<link=\"Research:(\\d+)\"");
    const QRegularExpressionMatch match = kLink.match(markup);
    if (!match.hasMatch() || !canvas.to<ways::Profile>().OpenResearchPanelInCategory) return {};
    return [&canvas, research = Researches(match.captured(1).toInt())] {
        canvas.to<ways::Profile>().OpenResearchPanelInCategory(research);
    };
}

QString Rich::capitals(const QString& markup) const
{
    static const QLocale turkish(QLocale::Turkish);
    static const QLocale others(QLocale::English);
    const QLocale& locale = LocalizationManager::CurrentLanguageCode() == "tr" ? turkish : others;
    QString text;
    qsizetype at = 0;
    for (auto tag = tags().globalMatch(markup); tag.hasNext();) {
        const auto m = tag.next();
        text += locale.toUpper(markup.mid(at, m.capturedStart() - at)) + m.captured();
        at = m.capturedEnd();
    }
    return text + locale.toUpper(markup.mid(at));
}

QString Rich::tenths(double value) const { return QString::fromStdString(FormatDecimal(value, "%.1f")); }
QString Rich::shortened(double value) const { return QString::fromStdString(ShortenValString(value, true)); }
QString Rich::number(double value) const
{
    return QString::fromStdString(FormatNumberToStringWithCommas(int64_t(value)));
}
QString Rich::roman(int number) const { return QString::fromStdString(ToRomanNumeral(number)); }

bool Rich::follow(QQuickItem* label, const QString& link) const
{
    auto* canvas = UICanvasManager::of(label);
    if (!canvas) return false;
    if (link == "ContactUs" || link == "TechnicalIssue" || link == "BugReport") {
        SupportServiceManager::OpenContactUs(*canvas);
        return true;
    }
    if (link.startsWith("https://") || link.startsWith('/')) {
        OpenLink(*canvas, link);
        return true;
    }
    if (const auto openResearch = researchLinkAction(*canvas, "<link=\"" + link + '"')) {
        canvas->closeWindowOf(*label);
        openResearch();
        return true;
    }
    if (!link.startsWith(kPlayer + ':')) return false;
    openPlayerMenu(*canvas, label, link.mid(kPlayer.size() + 1).remove(kNoMarkup));
    return true;
}

void Rich::point(QQuickItem* label, bool isAtLink) const
{
    if (isAtLink) label->setCursor(Qt::PointingHandCursor);
    else label->unsetCursor();
}

QStringList Rich::rankLayers(int rank) const { return ui::rankLayers(rank); }

}
