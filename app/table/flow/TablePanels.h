#pragma once

#include "shell/Notices.h"
#include "shell/QmlElement.h"
#include "table/flow/PanelData.h"

#include <QObject>
#include <QPointer>
#include <QSet>
#include <any>

class PartBase;
struct TableState;

/// Opens and closes what lies over the table, and fetches what the panels show.
class TablePanels : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    TablePanels(PartBase &part, TableState &state);

    /// `id` and `data` as in PanelData.h.
    void open(const QString &id, const std::any &data = {});
    void close(const QString &id);
    void closeAll();
    void startLoading() { open(PanelId::Loading); }
    void endLoading() { close(PanelId::Loading); }

    /// A box that only informs. There is one at a time. When the own turn begins it becomes a toast, and during that
    /// turn it is one at once, and then this gives null.
    PartBase *showNotice(const QString &text, Tips::Type type = Tips::Type::Short);
    void closeNotice();
    /// Neither this nor the end of the pause takes another notice away.
    void tellOfPause();
    /// A sheet whose data has come. During the own turn it opens only if he has asked for it since that began.
    void openAnswer(const QString &id, const std::any &answer);

    void scrollMsgAck(const kyd_gameconfig_pb::ScrollMsg &message);

public slots:
    void OnMenuButtonClick();
    void OnHeadImageClick(int place);
    void OnRoomRecordButtonClick();
    void OnRecordButtonClick();
    void OnSettingButtonClick();

private:
    void makeWayForTurn();

    PartBase &m_part;
    TableState &m_state;
    QPointer<PartBase> m_notice;
    QString m_noticeText;
    QSet<QString> m_asked; ///< panels that wait for their answer
};
