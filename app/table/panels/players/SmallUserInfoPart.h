/*
 * Shows one player's card from a copy of the TablePlayer that it is opened with. prepare()
 * replaces the copy and emits changed, after which the properties are read from it again. What
 * changes about the player at the table later doesn't reach an open card until it is prepared
 * anew.
 */
#pragma once

#include "table/basics/TablePlayer.h"
#include "table/panels/TablePanelPart.h"

/// The card of one player: who he is, and how often he wins.
class SmallUserInfoPart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString name READ name NOTIFY changed)
    Q_PROPERTY(QString headImgUrl READ headImgUrl NOTIFY changed)
    Q_PROPERTY(QString sevenRate READ sevenRate NOTIFY changed)
    Q_PROPERTY(QString careerRate READ careerRate NOTIFY changed)

public:
    explicit SmallUserInfoPart(PartBase *owner) : TablePanelPart(owner, "SmallUserInfoLayer") {}

    QString name() const { return m_player.name; }
    QString headImgUrl() const { return m_player.headImgUrl; }
    QString sevenRate() const { return m_player.sevenRate; }
    QString careerRate() const { return m_player.careerRate; }

signals:
    void changed();

private:
    void prepare(const std::any &data) override
    {
        // Throws std::bad_any_cast if the panel is opened with anything other than a TablePlayer.
        m_player = std::any_cast<TablePlayer>(data);
        emit changed();
    }

    TablePlayer m_player;
};
