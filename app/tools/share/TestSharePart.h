#pragma once

#include "shell/PartBase.h"
#include "tools/share/ShareTestCase.h"

class QQuickItemGrabResult;

/// A developer's screen with a button for each case of ShareTestCase. What it shares is a picture of itself.
class TestSharePart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList titles READ titles CONSTANT)
    Q_PROPERTY(QString imgPath READ imgPath NOTIFY changed)
    Q_PROPERTY(QString result MEMBER m_result NOTIFY changed)

public:
    explicit TestSharePart(PartBase *owner);

    QStringList titles() const { return ShareTestCase::titles(); }
    QString imgPath() const { return shareTestCase->getImgPath(); }
    void changeImgPath();

    /// Only its button closes it.
    void backEvent() override {}

public slots:
    void onCaseClick(int number);
    void onChangeBtnClick();
    void onCloseBtnClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void setShareResult(const QString &result);
    void captureNode();

    std::optional<ShareTestCase> shareTestCase;
    QString m_result;
    bool m_hasShared = false;
    QSharedPointer<QQuickItemGrabResult> m_picture;
};
