#pragma once

#include "device/social/ChatApp.h"

#include <QStringList>

/// Every way of sharing to the chat app, with sample arguments. The cases are numbered from 1.
class ShareTestCase {
public:
    static constexpr auto pictureName = "test_share.png";

    ShareTestCase(ChatApp &chatApp, const LangUtil &texts, const QString &link, const QString &dataFolder);

    /// The name of each case's operation, with its parameter.
    static QStringList titles();
    /// False if nothing was shared: the case is for a chat app that the device can't reach, or there is no such case.
    bool run(int number);

    /// In turn a bare name, a packaged picture and a full path.
    QString getImgPath() const { return imgPaths[pathIndex]; }
    void changeImgPath() { pathIndex = (pathIndex + 1) % imgPaths.size(); }

private:
    ChatApp &m_chatApp;
    const LangUtil &m_texts;
    QString m_link;
    QStringList imgPaths;
    qsizetype pathIndex = 0;
};
