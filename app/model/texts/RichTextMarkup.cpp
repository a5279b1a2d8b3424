/*
 * Splits a text with markup into a flat list of components in reading order. parse runs one
 * pattern over it, makes plain text of what lies between the matches, and has componentOf tell the
 * tags apart by their named groups. fontRun and picture then fill a Component from the tag's
 * Attributes, which supply defaults for what is absent or unreadable.
 */
#include "model/texts/RichTextMarkup.h"

#include <QHash>
#include <QRegularExpression>

namespace RichTextMarkup {
namespace {

// Serves as the default colour of a font run and as the mask that cuts a colour to 24 bits.
constexpr quint32 WHITE = 0xffffff;

/// The attributes of one tag. Of two with one name the first counts.
class Attributes {
public:
    explicit Attributes(const QString &tag)
    {
        // The group (?|…) numbers both alternatives alike, so captured(2) holds the value with or
        // without quotes. An unquoted value ends at the first character that isn't a letter, digit
        // or underscore.
        static const QRegularExpression attribute(R"(\b(\w+)\s*=\s*(?|'([^']*)'|(\w+)))");
        for (const QRegularExpressionMatch &match : attribute.globalMatch(tag)) {
            if (!m_values.contains(match.captured(1)))
                m_values.insert(match.captured(1), match.captured(2));
        }
    }

    QString value(const QString &name) const { return m_values.value(name); }
    int number(const QString &name) const { return std::max(value(name).toInt(), 0); }

    quint32 color(const QString &name, quint32 fallback) const
    {
        // An absent attribute is an empty text, which toUInt refuses, so it takes the fallback.
        // "ff112233" is cut to 0x112233.
        bool isHexadecimal = false;
        const quint32 color = value(name).toUInt(&isHexadecimal, 16);
        return isHexadecimal ? color & WHITE : fallback;
    }

private:
    QHash<QString, QString> m_values;
};

Component fontRun(const Attributes &attributes, const QString &text)
{
    // An outline without a colour of its own takes this one. A font run therefore always has a
    // colour, unlike plain text.
    const quint32 color = attributes.color("color", WHITE);
    return {.text = text,
            .color = color,
            .size = attributes.number("size"),
            .outline = attributes.number("outline"),
            .outlineColor = attributes.color("outline_color", color),
            .italics = attributes.number("italics") > 0,
            .bold = attributes.number("bold") > 0,
            .url = attributes.value("url")};
}

std::optional<Component> picture(const Attributes &attributes)
{
    const Component picture{.kind = Component::Kind::Picture,
                            .url = attributes.value("src"),
                            .width = attributes.number("width"),
                            .height = attributes.number("height")};
    if (picture.height == 0 || (picture.url.isEmpty() && picture.width == 0))
        return std::nullopt;
    return picture;
}

std::optional<Component> componentOf(const QRegularExpressionMatch &tag)
{
    // Asks whether the group took part in the match, not whether it is empty: in `<font>a</font>`
    // it is empty and yet marks a font run.
    if (tag.hasCaptured(u"font"))
        return fontRun(Attributes(tag.captured("font")), tag.captured("run"));
    if (tag.hasCaptured(u"img"))
        return picture(Attributes(tag.captured("img")));
    return Component{.kind = Component::Kind::LineBreak};
}

} // namespace

QList<Component> parse(const QString &markup)
{
    // The run ends at the first closing tag: `<font>a<font>b</font>c</font>` gives the run
    // `a<font>b` and then the plain text `c</font>`. The option lets a run go over several lines.
    static const QRegularExpression tags(R"(<\s*font(?<font>[^>]*)>(?<run>.*?)<\s*/\s*font\s*>)"
                                         R"(|<\s*break\s*>)"
                                         R"(|<\s*img\s*(?<img>src\s*=.*?)/\s*>)",
                                         QRegularExpression::DotMatchesEverythingOption);
    QList<Component> components;
    qsizetype position = 0;
    const auto addPlainText = [&](qsizetype end) {
        if (end > position)
            components << Component{.text = markup.sliced(position, end - position)};
    };
    for (const QRegularExpressionMatch &tag : tags.globalMatch(markup)) {
        addPlainText(tag.capturedStart());
        if (const auto component = componentOf(tag))
            components << *component;
        // Moves on even when a picture was left out, so that its tag doesn't turn up as plain
        // text.
        position = tag.capturedEnd();
    }
    addPlainText(markup.size());
    return components;
}

} // namespace RichTextMarkup
