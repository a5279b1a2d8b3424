#pragma once

#include "screens/help/PageWithRecords.h"

/// The help centre: common questions, the player's id, live support, and the ways to the form and the records.
class HelpFeedbackPart : public PageWithRecords {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList questions READ questions CONSTANT)
    Q_PROPERTY(QString userId READ userId CONSTANT)

public:
    explicit HelpFeedbackPart(PartBase *owner);

    QStringList questions() const;
    QString userId() const;

public slots:
    void onClickProblem(int index);
    /// Live support.
    void onClickCopyWeixin();
    void onClickAdviseFeedback();

private:
    QString questionText(int index, const QString &field) const;
};
