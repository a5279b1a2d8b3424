#pragma once

#include <QStringList>

/// What MsgParser masks. The currency words come first: amounts of money are masked too.
inline QStringList sensitiveWords()
{
    return {"元", "圆", "角", "分", "￥", "$", "笨蛋", "傻瓜", "白痴", "混蛋", "idiot", "moron", "stupid"};
}
