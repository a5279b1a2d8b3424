#pragma once

#include "shell/PartBase.h"

class TestMgr;

/// The tester's buttons for the TestMgr, with its play mode, memory and traffic. All but the play mode close it.
class TestPanelPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString playMode READ playMode NOTIFY changed)
    Q_PROPERTY(QString memory MEMBER m_memory NOTIFY changed)
    Q_PROPERTY(QString traffic MEMBER m_traffic NOTIFY changed)

public:
    explicit TestPanelPart(PartBase *owner);

    QString playMode() const;

public slots:
    void onClickStartRecord();
    void onClickStopRecord();
    void onClickSave(); ///< shares the log
    void onClickPlay();
    void onClickForward();  ///< runs the self-check
    void onClickBackward(); ///< flips the play mode
    void onClickStop();
    void onClickClose();

signals:
    void changed();

private:
    void onActivate() override;
    void onDeactivate() override;

    TestMgr &m_manager;
    QString m_memory = "0";
    QString m_traffic = "0";
};
