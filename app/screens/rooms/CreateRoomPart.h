/*
 * Holds the state of the form for a new room and shows it to the QML layout as properties. The
 * layout reports its controls through the public slots, but can write the name directly, as a
 * MEMBER property. The numeric choices are RoomOption members, so the pointers that QML gets live
 * exactly as long as the part.
 */
#pragma once

#include "screens/rooms/RoomOption.h"
#include "shell/PartBase.h"

/// The form for a new room: a private one, or with CreateRoomData a club's. It opens on the choices of the last Start.
class CreateRoomPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString name MEMBER m_name NOTIFY nameChanged)
    Q_PROPERTY(int longestName READ longestName CONSTANT)
    Q_PROPERTY(RoomOption *stake READ stake CONSTANT)
    Q_PROPERTY(RoomOption *duration READ duration CONSTANT)
    Q_PROPERTY(RoomOption *minBuyIn READ minBuyIn CONSTANT)
    Q_PROPERTY(RoomOption *maxBuyIn READ maxBuyIn CONSTANT)
    Q_PROPERTY(RoomOption *roundLimit READ roundLimit CONSTANT)
    Q_PROPERTY(bool checksLocation MEMBER m_checksLocation NOTIFY checksLocationChanged)
    Q_PROPERTY(bool guided MEMBER m_guided CONSTANT)
    Q_PROPERTY(bool starting MEMBER m_starting NOTIFY startingChanged)

public:
    explicit CreateRoomPart(PartBase *owner);

    // Covers the whole name: defaultName() shortens the player's name until its ending fits in as
    // well.
    static constexpr int longestName() { return 21; }
    RoomOption *stake() { return &m_stake; }
    RoomOption *duration() { return &m_duration; }
    RoomOption *minBuyIn() { return &m_minBuyIn; }
    RoomOption *maxBuyIn() { return &m_maxBuyIn; }
    RoomOption *roundLimit() { return &m_roundLimit; }

    void backEvent() override;

public slots:
    void onSliderEvent(RoomOption *option, int index);
    void onStepClick(RoomOption *option, int index);
    void onGpsChoiceClick();
    void onStartNormalClick();

signals:
    void nameChanged();
    void checksLocationChanged();
    void startingChanged();

private:
    void prepare(const std::any &data) override;
    void onEntryEnded();

    QString defaultName() const;
    QJsonObject getChoiceData() const;
    void setStarting(bool starting);

    QString m_name;
    RoomOption m_stake;
    RoomOption m_duration;
    RoomOption m_minBuyIn;
    // Offers what goes with the chosen m_minBuyIn, so it has to be set after that one.
    RoomOption m_maxBuyIn;
    RoomOption m_roundLimit;
    bool m_checksLocation = true;
    // From Start until the entry has ended. A club's room never sets it, as the dialog closes at
    // once.
    bool m_starting = false;
    // 0 for a private room.
    qint64 m_clubId = 0;
    bool m_guided = false; ///< Start is then the only way on
};
