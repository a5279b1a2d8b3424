#pragma once

#include <QList>
#include <QString>

#include <optional>

/// A text with three tags in it; every other "<" is plain text:
/// `<font color=ff0000 size=30 outline=1 outline_color=0 url='…' italics=1 bold=1>…</font>`, `<break>` and
/// `<img src='…' width=40 height=40/>`. Tags don't nest: inside a font run they are text.
namespace RichTextMarkup {

struct Component {
    enum class Kind { Text, LineBreak, Picture };

    Kind kind = Kind::Text;

    QString text;
    std::optional<quint32> color; ///< 0xRRGGBB; absent in plain text, which takes the colour of its place
    int size = 0;                 ///< 0: the size of its place
    int outline = 0;
    quint32 outlineColor = 0;
    bool italics = false;
    bool bold = false;

    QString url; ///< where a run leads, or where a picture lies; as written, not checked
    int width = 0;
    int height = 0;

    bool operator==(const Component &) const = default;
};

/// A picture that has no height, or neither source nor width, is left out.
QList<Component> parse(const QString &markup);

} // namespace RichTextMarkup
