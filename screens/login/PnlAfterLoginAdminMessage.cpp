#include "screens/login/PnlAfterLoginAdminMessage.h"

#include "loc/texts/General.h"
#include "ui/RichText.h"

#include <QTextBlock>
#include <QTextDocument>

void PnlAfterLoginAdminMessage::Init(const std::string& page)
{
    heading.setText(Loc::General::key_AMessageToOurPlayers());
    const Label message(content, "txtMessage");
    message.setText(markupOfPage(Text::fromStdString(page)));
    const Button confirm(content, "btnGotIt");
    confirm.setText(Loc::General::key_Got_it());
    confirm.onClick([this] { FadeAwayAndDestroyPanel(); });
}

ui::Text markupOfPage(const ui::Text& html, const ui::Text& linkColour)
{
    QTextDocument page;
    page.setHtml(html);  // this only parses the page; nothing in it is loaded or run
    QStringList paragraphs;
    for (QTextBlock block = page.begin(); block.isValid(); block = block.next()) {
        ui::Text paragraph;
        for (auto part = block.begin(); !part.atEnd(); ++part) {
            const QTextCharFormat format = part.fragment().charFormat();
            if (format.isImageFormat()) continue;
            ui::Text words = ui::escaped(part.fragment().text().replace(QChar::LineSeparator, '\n'));
            if (format.fontWeight() > QFont::Normal) words = "<b>" + words + "</b>";
            if (format.fontItalic()) words = "<i>" + words + "</i>";
            if (format.isAnchor()) words = "<link=\"" + format.anchorHref().remove('"') + "\">" + words + "</link>";
            if (format.isAnchor() && !linkColour.isEmpty()) words = "<color=" + linkColour + ">" + words + "</color>";
            paragraph += words;
        }
        if (!paragraph.trimmed().isEmpty()) paragraphs << paragraph;
    }
    return paragraphs.join("\n\n");
}
