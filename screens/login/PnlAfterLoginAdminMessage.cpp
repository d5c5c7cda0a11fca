/*
 * Reduces a web page to the simple markup that labels understand, and shows it in a panel with one
 * button. PnlLogin uses the same conversion for its news.
 */
#include "screens/login/PnlAfterLoginAdminMessage.h"

#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "ui/RichText.h"

#include <QTextBlock>
#include <QTextDocument>

void PnlAfterLoginAdminMessage::Init(const std::string& page)
{
    heading.setText(Loc::General::key_AMessageToOurPlayers());
    Label(content, "txtMessage").setText(markupOfPage(page));
    const Button confirm(content, "btnGotIt");
    confirm.setText(Loc::General::key_Got_it());
    confirm.onClick([this] { FadeAwayAndDestroyPanel(); });
    confirm.focus(Qt::TabFocusReason);
}

ui::Text markupOfPage(const ui::Text& html)
{
    QTextDocument page;
    page.setHtml(html);  // this only parses the page; nothing in it is loaded or run
    QStringList paragraphs;
    for (QTextBlock block = page.begin(); block.isValid(); block = block.next()) {
        ui::Text paragraph;
        for (auto fragment = block.begin(); !fragment.atEnd(); ++fragment) {
            const QTextCharFormat format = fragment.fragment().charFormat();
            // An image has only a placeholder character as its text.
            if (format.isImageFormat()) continue;
            // Escapes before the tags are added, or they would be escaped too. Qt stores a line
            // break within a paragraph as LineSeparator.
            ui::Text text = escaped(fragment.fragment().text().replace(QChar::LineSeparator, '\n'));
            if (format.fontWeight() > QFont::Normal) text = "<b>" + text + "</b>";
            if (format.fontItalic()) text = "<i>" + text + "</i>";
            if (format.isAnchor()) text = linked(text.toStdString(), format.anchorHref().remove('"').toStdString());
            paragraph += text;
        }
        // Skips blank paragraphs, such as those that held only an image, so that exactly one empty
        // line separates the others.
        if (!paragraph.trimmed().isEmpty()) paragraphs << paragraph;
    }
    return paragraphs.join("\n\n");
}
