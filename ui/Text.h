#pragma once

#include <QString>

#include <string>

namespace ui {

/// What a label is given: the game's own UTF-8 text, or Qt's.
struct Text : QString {
    Text() = default;
    Text(const QString& text) : QString(text) {}
    Text(const char* text) : QString(QString::fromUtf8(text)) {}
    Text(const std::string& text) : QString(QString::fromStdString(text)) {}
    Text(std::string_view text) : QString(QString::fromUtf8(text.data(), qsizetype(text.size()))) {}
};

/// What the pointer learns where it rests, or a finger that is held.
inline Text hint(const Text& title, const Text& body = {})
{
    return body.isEmpty() ? title : Text("<b>" + title + "</b>\n" + body);
}

}
