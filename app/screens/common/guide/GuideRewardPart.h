#pragma once

#include "shell/PartBase.h"

/// Tells of the coins that a step of the guide has earned. Activated with their number, a qint64.
class GuideRewardPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString count MEMBER m_count NOTIFY changed)

public:
    explicit GuideRewardPart(PartBase *owner) : PartBase(owner) { setLayout("Common/GuideRewardLayer", Place::Dialog); }

public slots:
    void OkClick()
    {
        click();
        deactivate();
    }

signals:
    void changed();

private:
    void prepare(const std::any &data) override
    {
        m_count = "X" + QString::number(dataOr<qint64>(data));
        emit changed();
    }
    void onActivate() override { playSound(Sound::DialogOpen); }

    QString m_count;
};
