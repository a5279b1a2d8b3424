#pragma once

#include "shell/EventManager.h"

#include <QPointF>
#include <QSizeF>
#include <QString>
#include <chrono>
#include <functional>
#include <optional>

// What the common dialogs are activated with. Any screen may open them, so their data is known here.

/// Of a text in a box or a toast. No honest one comes near it; a longer one would take seconds to lay out.
inline constexpr qsizetype longestNotice = 10'000;
/// So much of it is logged: a server's flood of long ones mustn't push all else out of the log.
inline constexpr qsizetype longestInLog = 500;

/// The message box, "LBTipsPart". A label that is left empty gets the usual word.
struct Tips {
    enum class Type { Default, Tall, UpdatePrompt, Short };

    QString title_txt; ///< only logged: the box has no title
    QString info_txt;
    Type tipType = Type::Default;
    QString left_btn_text;
    QString right_btn_text;
    QString mid_btn_text;
    std::function<void()> left_click;  ///< OK; giving it makes the box one with two buttons
    std::function<void()> right_click; ///< Cancel and the back key
    std::function<void()> mid_click;   ///< OK, before `left_click`
    std::function<void()> back_click;  ///< the back key, where it isn't Cancel
    std::optional<bool> isCloseLayer;  ///< false keeps the box open after a button
    bool disableBackEvent = false;     ///< for a box whose button is the only way on
    bool danger = false;               ///< what OK does can't be undone
};

enum class ToastLength { LENGTH_SHORT = 1, LENGTH_LONG, LENGTH_QUICK, LENGTH_ALWAYS };

/// The toast, "ToastPart".
struct ToastData {
    QString content;
    ToastLength length = ToastLength::LENGTH_QUICK;
    std::optional<QPointF> position; ///< of its middle, in design units
};

/// One row for the stack of toasts, "ScrollToastPart". A time that is given holds for all later rows, of any stack.
struct ScrollToast {
    QString context = "nil";
    std::optional<std::chrono::milliseconds> showTime;
    std::optional<std::chrono::milliseconds> moveTime;
    bool top = false; ///< otherwise in the middle
};

/// The alert, "AlertDialogPart". It isn't shown without kind, title and content.
struct Alert {
    enum Kind { TextOnly = 1, Ok, OkAndCancel };

    int itype = 0;
    std::optional<QString> title;
    std::optional<QString> content;
    std::function<void()> ok; ///< also after the timed close; the back key runs neither
    std::function<void()> cancle;
    std::optional<std::chrono::milliseconds> showtime; ///< until it closes by itself
};

/// One step of the new-player guide, "GuidePart". Its offsets run to the right and upwards.
struct GuideData {
    bool isMask = false; ///< without it, touches pass
    QString clipNode;    ///< the `objectName` of the item to light, in the layout of the Part that opens the step
    qreal clipScale = 1; ///< the hole grows more up and right than down and left
    std::optional<Event<void>> clipEvent;
    QPointF offsetPos; ///< of figure, bubble and controls
    QString info_text; ///< without it, none of them shows
    std::optional<QSizeF> info_size;
    qreal info_width = 360;
    QPointF info_offsetPos;
    bool info_action = false; ///< they slide in
    std::optional<Event<void>> showmeEvent;
    bool canQuit = false;
    std::optional<qint64> reward; ///< shown after the touch, which then ends the step
};

/// The language chooser, "LangChoicePart".
struct LangChoice {
    bool isLaunch = false;
    std::function<void()> callback;
};

/// For "WifiAndNetPart".
struct StatusStripData {
    QString node; ///< a Placeholder of the owner's layout; without one, the strip stands in the layout's corner
};
