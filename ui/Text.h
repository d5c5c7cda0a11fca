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

}
