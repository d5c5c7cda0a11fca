#include "tools/gallery/BehaviourDebugPanel.h"

#include "base/Log.h"
#include "ui/RichText.h"

#include <cstdio>

void BehaviourDebugPanel::Init()
{
    Button(root, "btnClear").onClick([this] { ClearLogMessages(); });
    setLogSink([this](LogLevel, std::string_view text) {
        std::fprintf(stderr, "%.*s\n", int(text.size()), text.data());
        // Messages may come from other threads or while the scene is drawn.
        QMetaObject::invokeMethod(
            this, [this, line = Text(text)] { add(line); }, Qt::QueuedConnection);
    });
    logInfo("The game's log appears here from now on.");
}

BehaviourDebugPanel::~BehaviourDebugPanel() { setLogSink(nullptr); }

void BehaviourDebugPanel::add(const QString& line)
{
    m_texts << line;
    while (m_texts.size() > int(m_lines.size())) m_texts.removeFirst();
    for (int i = 0; i < m_texts.size(); ++i) m_lines[i].setText(escaped(m_texts[i]));
}

void BehaviourDebugPanel::ClearLogMessages()
{
    m_texts.clear();
    for (const Label& line : m_lines) line.setText({});
}
