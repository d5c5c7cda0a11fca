#pragma once

#include <QString>

#include <string>

namespace ui {

/// A text for labels, from the game's UTF-8 strings or from Qt's.
struct Text : QString {
    Text() = default;
    Text(const QString& text) : QString(text) {}
    Text(const char* text) : QString(QString::fromUtf8(text)) {}
    Text(const std::string& text) : QString(QString::fromStdString(text)) {}
    Text(std::string_view text) : QString(QString::fromUtf8(text.data(), qsizetype(text.size()))) {}
};

/// Returns the text of a hint, which appears while the pointer or a finger rests on an item.
inline Text hint(const Text& title, const Text& body = {})
{
    return body.isEmpty() ? title : Text("<b>" + title + "</b>\n" + body);
}

}
