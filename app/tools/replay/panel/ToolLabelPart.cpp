/*
 * Sets up a label's words, colour and row, and lets a passing one fade and then close itself; the
 * other kinds start no timer.
 */
#include "tools/replay/panel/ToolLabelPart.h"

namespace {

constexpr QColor yellow(255, 225, 0);
constexpr int rows = 3; // more would hide the table
constexpr Milliseconds fadesAt = 1400ms;
constexpr Milliseconds goneAt = 1600ms;

} // namespace

// An invalid colour, the default, becomes yellow. Rows wrap: with 4 others the label takes row 1.
ToolLabelPart::ToolLabelPart(PartBase *owner, Kind kind, const QString &words, const QColor &color, int others)
    : PartBase(owner), m_kind(kind), m_words(words), m_color(color.isValid() ? color : yellow), m_row(others % rows)
{
    setLayout("Tools/ToolLabelView", kind == Passing ? Place::Toast : Place::Tool);
}

void ToolLabelPart::onActivate()
{
    if (m_kind != Passing)
        return;
    schedulerFuncOnce(fadesAt, [this] {
        m_fading = true;
        emit fadingChanged();
    });
    schedulerFuncOnce(goneAt, [this] { deactivate(); });
}
