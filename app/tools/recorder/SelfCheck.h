#pragma once

#include <QList>
#include <QString>

class PartBase;

/// What the Parts under check have last reported. A report from any other Part is dropped, and so is an empty error.
class SelfCheck {
public:
    void initAutoCheck();
    void addAutoCheck(const QString &pname, const QString &uiFile = {}, const QString &click = {});

    void onCheckPointAckNormal(const PartBase &part, const QString &tip);
    void onCheckPointAckError(const PartBase &part, const QString &ackErr);
    void onCheckPointTimeoutError(const PartBase &part, const QString &timeoutErr);

    int failures() const;
    QString text() const;

private:
    struct Checkpoint {
        QString pname; ///< the class of the Part
        QString uiFile;
        QString click;
        QString warning;
        QString ackErr;
        QString timeoutErr;
    };

    void note(const PartBase &part, QString Checkpoint::*field, const QString &text);

    QList<Checkpoint> m_checkpoints;
};
