#include "ui/RichText.h"

#include "base/Texts.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/PlayerMenu.h"
#include "ui/RankIcons.h"
#include "ui/SupportServiceManager.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Profile.h"

#include <QCursor>
#include <QLocale>
#include <QRegularExpression>

#include <cmath>

QString escaped(const QString& text) { return ui::Text(escaped(text.toStdString())); }

namespace ui {
namespace {

/// Converts #RGB, #RGBA, #RRGGBB and #RRGGBBAA to Qt's #AARRGGBB. Names of colours remain, but pure red would be too
/// bright on parchment.
QString qtColour(QString colour)
{
    if (colour == "red") return kClay;
    if (!colour.startsWith('#')) return colour;
    const bool hasShortForm = colour.size() < 6;
    if (hasShortForm) {
        QString longForm = "#";
        for (const QChar digit : colour.mid(1)) longForm += QString(2, digit);
        colour = longForm;
    }
    const bool hasAlpha = colour.size() == 9;
    return hasAlpha ? "#" + colour.right(2) + colour.mid(1, 6) : colour;
}

QString attribute(const QString& tag, const char* name)
{
    return QRegularExpression(QString("\\b%1=\"?([^\"\\s>]*)").arg(name)).match(tag).captured(1);
}

/// Converts the size in a tag to pixels: "120%" of the label's size, "+4" and "-4" from the current size, or "30".
double sizeInPixels(const QString& size, double currentSize, double labelSize)
{
    if (size.endsWith('%')) return labelSize * size.chopped(1).toDouble() / 100;
    return size.startsWith('+') || size.startsWith('-') ? currentSize + size.toDouble() : size.toDouble();
}

const QString kPlayer = "Usr";      // id of a link to a player; in HTML the name is added: "Usr:Anna"
const QString kReport = "Report:";  // start of a link to a report; its ID follows
const QString kHidden = "#00";      // value of "alpha": the following text takes up room, but is transparent

/// Captures: 1 the slash of an end tag, 2 the name, 3 the value, 4 further attributes.
const QRegularExpression& tagPattern()
{
    static const QRegularExpression kTags(
        R"(<(/?)(b|i|u|s|br|color|size|link|sprite|align|alpha|font|line-height|margin|nobr|style|voffset)\b=?("[^"]*"|[^\s>"]*)([^>]*)>)");
    return kTags;
}

/// Returns the position after this number of letters, and how many were missing. A picture counts as one letter.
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

/// Converts markup to the HTML that Qt's texts understand.
class MarkupConverter {
public:
    MarkupConverter(const QString& markup, double labelSize, double density, const QColor& linkColour)
        : m_markup(markup),
          m_labelSize(labelSize),
          m_density(density),
          m_linkColour(linkColour)
    {
    }

    QString toHtml()
    {
        qsizetype position = 0;
        for (auto tags = tagPattern().globalMatch(m_markup); tags.hasNext();) {
            const auto tag = tags.next();
            addText(m_markup.mid(position, tag.capturedStart() - position));
            position = tag.capturedEnd();
            const bool isEndTag = !tag.captured(1).isEmpty();
            const QString name = tag.captured(2);
            if (name == "br") m_html += "<br>";
            else if (name == "sprite") addPicture(tag);
            else if (!isEndTag) open(name, tag.captured(3).remove('"'));
            else if (isOpen(name)) m_open[name].removeLast();
        }
        addText(m_markup.mid(position));
        return m_html;
    }

private:
    bool isOpen(const QString& tag) const { return !m_open.value(tag).isEmpty(); }
    QString valueOf(const QString& tag) const { return isOpen(tag) ? m_open.value(tag).last() : QString(); }
    bool isHidden() const { return valueOf("alpha") == kHidden; }
    double currentSize() const { return isOpen("size") ? valueOf("size").toDouble() : m_labelSize; }

    void open(const QString& tag, const QString& value)
    {
        if (tag == "color") m_open[tag] << qtColour(value);
        // Qt ignores sizes with a fraction.
        else if (tag == "size")
            m_open[tag] << QString::number(std::lround(sizeInPixels(value, currentSize(), m_labelSize)));
        else m_open[tag] << value;
    }

    // Each piece of text has its full style, so that tags may be closed in any order.
    QString currentStyle() const
    {
        QString style;
        if (isOpen("b")) style += "font-weight:bold;";
        if (isOpen("style")) style += "font-weight:600;";  // words that are inserted into a sentence
        if (isOpen("i")) style += "font-style:italic;";
        if (isOpen("u")) style += "text-decoration:underline;";
        if (isOpen("s")) style += "text-decoration:line-through;";
        if (isHidden()) style += "color:#00000000;";
        else if (isOpen("color")) style += "color:" + valueOf("color") + ";";
        else if (isOpen("link") && m_linkColour.isValid()) style += "color:" + m_linkColour.name() + ";";
        if (isOpen("size")) style += "font-size:" + valueOf("size") + "px;";
        return style;
    }

    void addText(const QString& text)
    {
        if (text.isEmpty()) return;
        const QString style = currentStyle();
        const QString attribute = style.isEmpty() ? QString() : QString(" style=\"%1\"").arg(style);
        QString content = text.toHtmlEscaped().replace('\n', "<br>");
        if (isOpen("nobr")) content.replace(' ', QChar::Nbsp);
        if (isOpen("link")) {
            const QString link = valueOf("link") == kPlayer ? kPlayer + ':' + text : valueOf("link");
            m_html += QString("<a href=\"%1\"%2>%3</a>").arg(link.toHtmlEscaped(), attribute, content);
        } else {
            m_html += style.isEmpty() ? content : QString("<span%1>%2</span>").arg(attribute, content);
        }
    }

    void addPicture(const QRegularExpressionMatch& tag)
    {
        // Qt places a picture's middle a quarter of the font's x-height above the line. With this font size for the
        // picture, its middle is at half the height of the text's capitals.
        constexpr double kFontSizeOfPicture = 3;   // relative to the text's size
        constexpr double kHeightOfPicture = 1.15;  // relative to the text's size
        const auto height = std::lround(currentSize() * kHeightOfPicture);
        const QString attributes = tag.captured(4);
        const bool takesColour = attribute(attributes, "tint") == "1" && isOpen("color");
        const QString tint = takesColour ? "@" + valueOf("color") : QString();
        const QString sheet = isHidden() ? "UISheet" : tag.captured(3).remove('"');
        const QString sprite = isHidden() ? "emptySprite" : attribute(attributes, "name") + tint;
        m_html += gapBeside(tag.capturedStart() - 1);
        const int heightInPixels = int(std::ceil(double(height) * m_density));
        const QString source = QString("image://icon/%1/%2~%3").arg(sheet, sprite).arg(heightInPixels);
        m_html += QString(R"(<img src="%1" height="%2" align="middle" style="font-size:%3px">)")
                      .arg(source)
                      .arg(height)
                      .arg(std::lround(currentSize() * kFontSizeOfPicture));
        m_html += gapBeside(tag.capturedEnd());
    }

    /// Returns a small gap without a line break if there is a letter or digit at this position, beside a picture.
    const char* gapBeside(qsizetype position) const
    {
        const bool isText = position >= 0 && position < m_markup.size() && m_markup[position].isLetterOrNumber();
        return isText ? "&#8239;" : "";
    }

    const QString& m_markup;
    const double m_labelSize;
    const double m_density;
    const QColor& m_linkColour;
    QHash<QString, QStringList> m_open;  // the current values of each tag, the innermost last
    QString m_html;
};

}

QString richText(const QString& markup, double labelSize, double density, const QColor& linkColour)
{
    return MarkupConverter(markup, labelSize, density, linkColour).toHtml();
}

QString hideLettersAfter(const QString& markup, int count)
{
    const auto [end, numMissing] = skipLetters(markup, count);
    if (numMissing > 0 || end == markup.size()) return markup;
    return markup.left(end) + "<alpha=" + kHidden + ">" + markup.mid(end);
}

int countLetters(const QString& markup)
{
    const int maxLetters = int(markup.size());
    const int numMissing = skipLetters(markup, maxLetters).second;
    return maxLetters - numMissing;
}

Action researchLinkAction(UICanvasManager& canvas, const QString& markup)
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
    static const QLocale kTurkish(QLocale::Turkish);
    static const QLocale kOthers(QLocale::English);
    const QLocale& locale = LocalizationManager::CurrentLanguageCode() == "tr" ? kTurkish : kOthers;
    QString text;
    qsizetype position = 0;
    for (auto tags = tagPattern().globalMatch(markup); tags.hasNext();) {
        const auto tag = tags.next();
        text += locale.toUpper(markup.mid(position, tag.capturedStart() - position)) + tag.captured();
        position = tag.capturedEnd();
    }
    return text + locale.toUpper(markup.mid(position));
}

QString Rich::tenths(double value) const { return Text(FormatDecimal(value, "%.1f")); }
QString Rich::shortened(double value) const { return Text(ShortenValString(value)); }
QString Rich::percent(double value) const { return Text(withPercentSign(std::lround(value))); }
QString Rich::number(double value) const { return Text(wholeNumber(value)); }
QString Rich::outOf(int number, int total) const { return Text(::outOf(number, total)); }
QString Rich::roman(int number) const { return Text(ToRomanNumeral(number)); }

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
        canvas->closePanelWithLink(*label);
        openResearch();
        return true;
    }
    if (link.startsWith(kReport)) {
        canvas->closePanelWithLink(*label);
        canvas->to<ways::Comms>().ShowReport(link.mid(kReport.size()).toLongLong());
        return true;
    }
    if (!link.startsWith(kPlayer + ':')) return false;
    openPlayerMenu(*canvas, label, link.mid(kPlayer.size() + 1).replace(escaped(QString("<")), "<"));
    return true;
}

void Rich::setPointer(QQuickItem* label, bool isAtLink) const
{
    if (isAtLink) label->setCursor(Qt::PointingHandCursor);
    else label->unsetCursor();
}

QStringList Rich::rankLayers(int rank) const { return ui::rankLayers(rank); }

}
