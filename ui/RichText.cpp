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
QString qtColour(QString colour)
{
    if (!colour.startsWith('#')) return colour;
    const bool hasShortForm = colour.size() < 6;
    if (hasShortForm) {
        QString longForm = "#";
        for (QChar digit : colour.mid(1)) longForm += QString(2, digit);
        colour = longForm;
    }
    const bool hasAlpha = colour.size() == 9;
    return hasAlpha ? "#" + colour.right(2) + colour.mid(1, 6) : colour;
}

QString attribute(const QString& tag, const char* name)
{
    return QRegularExpression(QString("\\b%1=\"?([^\"\\s>]*)").arg(name)).match(tag).captured(1);
}

// Converts the size in a tag to pixels: "120%" of the label's size, "+4" and "-4" from the current size, or "30".
double sizeInPixels(const QString& size, double currentSize, double labelSize)
{
    if (size.endsWith('%')) return labelSize * size.chopped(1).toDouble() / 100;
    return size.startsWith('+') || size.startsWith('-') ? currentSize + size.toDouble() : size.toDouble();
}

const QString kPlayer = "Usr";         // id of a link to a player, followed by the name in "Usr:Anna"
constexpr QChar kNoMarkup(u'\u2060');  // a word joiner, which has no width
const QString kHidden = "#00";         // the following text takes up room, but is transparent

// Captures: 1 the slash of an end tag, 2 the name, 3 the value, 4 further attributes.
const QRegularExpression& tagPattern()
{
    static const QRegularExpression kTags(
        R"(<(/?)(b|i|u|s|br|color|size|link|sprite|align|alpha|font|line-height|margin|nobr|style|voffset)\b=?("[^"]*"|[^\s>"]*)([^>]*)>)");
    return kTags;
}

// Returns the position after this number of letters, and how many were missing.
std::pair<qsizetype, int> skipLetters(const QString& markup, int count)
{
    qsizetype position = 0;
    for (auto tags = tagPattern().globalMatch(markup); tags.hasNext();) {
        const auto tag = tags.next();
        if (tag.capturedStart() - position >= count) break;
        count -= int(tag.capturedStart() - position);
        position = tag.capturedEnd();
        if (tag.captured(2) == "sprite" && --count == 0) return {position, 0};
    }
    const auto letters = std::min<qsizetype>(count, markup.size() - position);
    return {position + letters, count - int(letters)};
}

}

QString escaped(QString text) { return text.replace('<', QString("<") + kNoMarkup); }
QString escaped(const std::string& text) { return QString::fromStdString(withoutMarkup(text)); }

QString richText(const QString& markup, double px, double density, const QColor& linkColour)
{
    QHash<QString, QStringList> open;  // the current values of each tag, the innermost last
    const auto isHidden = [&] { return !open["alpha"].isEmpty() && open["alpha"].last() == kHidden; };
    QString html;

    // Each piece of text has its full style, so that tags may be closed in any order.
    const auto addText = [&](const QString& text) {
        if (text.isEmpty()) return;
        QString style;
        const auto addStyleOf = [&](const char* tag, const char* css, const char* unit = "") {
            if (!open[tag].isEmpty()) style += css + open[tag].last() + unit + ";";
        };
        addStyleOf("b", "font-weight:bold");
        if (!open["style"].isEmpty()) style += "font-weight:600;";  // words that are inserted into a sentence
        addStyleOf("i", "font-style:italic");
        addStyleOf("u", "text-decoration:underline");
        addStyleOf("s", "text-decoration:line-through");
        const bool isLink = !open["link"].isEmpty();
        if (isHidden()) style += "color:#00000000;";
        else if (isLink && open["color"].isEmpty() && linkColour.isValid()) style += "color:" + linkColour.name() + ";";
        else addStyleOf("color", "color:");
        addStyleOf("size", "font-size:", "px");
        const auto content = text.toHtmlEscaped().replace('\n', "<br>");
        const auto attribute = style.isEmpty() ? QString() : QString(" style=\"%1\"").arg(style);
        if (isLink) {
            const auto link = open["link"].last() == kPlayer ? kPlayer + ':' + text : open["link"].last();
            html += QString("<a href=\"%1\"%2>%3</a>").arg(link.toHtmlEscaped(), attribute, content);
        } else html += attribute.isEmpty() ? content : QString("<span%1>%2</span>").arg(attribute, content);
    };

    // Qt places a picture's middle a quarter of the font's x-height above the line. With this font size for the
    // picture, it is at half the height of the text's capitals.
    constexpr double kFontSizeOfPicture = 3;   // relative to the text's size
    constexpr double kHeightOfPicture = 1.15;  // relative to the text's size
    // a small gap between a number and a picture, without a line break
    const auto gapBeside = [&](qsizetype position) {
        return markup.mid(position, 1).isEmpty() || !markup[position].isLetterOrNumber() ? "" : "&#8239;";
    };
    qsizetype position = 0;
    for (auto tags = tagPattern().globalMatch(markup); tags.hasNext();) {
        const auto tag = tags.next();
        addText(markup.mid(position, tag.capturedStart() - position));
        position = tag.capturedEnd();

        const bool isEndTag = !tag.captured(1).isEmpty();
        const auto name = tag.captured(2);
        auto value = tag.captured(3).remove('"');
        const double currentSize = open["size"].isEmpty() ? px : open["size"].last().toDouble();
        if (name == "br") {
            html += "<br>";
        } else if (name == "sprite") {
            const int height = qRound(currentSize * kHeightOfPicture);
            html += gapBeside(tag.capturedStart() - 1);
            const bool takesColour = attribute(tag.captured(4), "tint") == "1" && !open["color"].isEmpty();
            const QString tint = takesColour ? "@" + open["color"].last() : QString();
            html +=
                QString("<img src=\"image://icon/%1/%2~%3\" height=\"%4\" align=\"middle\" style=\"font-size:%5px\">")
                    .arg(isHidden() ? "UISheet" : value,
                         isHidden() ? "emptySprite" : attribute(tag.captured(4), "name") + tint)
                    .arg(qCeil(height * density))
                    .arg(height)
                    .arg(qRound(currentSize * kFontSizeOfPicture));
            html += gapBeside(position);
        } else if (isEndTag) {
            if (!open[name].isEmpty()) open[name].removeLast();
        } else {
            if (name == "color") value = qtColour(value);
            // Qt ignores sizes with a fraction
            if (name == "size") value = QString::number(qRound(sizeInPixels(value, currentSize, px)));
            open[name] << value;
        }
    }
    addText(markup.mid(position));
    return html;
}

QString firstLetters(const QString& markup, int count)
{
    const auto [end, numMissing] = skipLetters(markup, count);
    if (numMissing > 0 || end == markup.size()) return markup;
    return markup.left(end) + "<alpha=" + kHidden + ">" + markup.mid(end);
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
    qsizetype position = 0;
    for (auto tags = tagPattern().globalMatch(markup); tags.hasNext();) {
        const auto tag = tags.next();
        text += locale.toUpper(markup.mid(position, tag.capturedStart() - position)) + tag.captured();
        position = tag.capturedEnd();
    }
    return text + locale.toUpper(markup.mid(position));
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
