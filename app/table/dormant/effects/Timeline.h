#pragma once

#include "model/Timer.h"
#include "shell/QmlElement.h"

#include <QObject>
#include <QVariantMap>

/// The key frames of a layout's animations. A node without a track stands as it is laid out.
struct TimelineData {
    /// Places are from the parent's origin, y upwards; angles in degrees, clockwise; opacity from 0 to 255.
    enum class Property { X, Y, Scale, ScaleX, ScaleY, Angle, Opacity };
    enum class Easing { Linear, SineInOut, BackInOut };

    struct Key {
        int frame;
        double value;
        Easing easing = Easing::Linear; ///< of the way to the next key
    };
    struct Track {
        QString node;
        Property property;
        QList<Key> keys; ///< at least one, in the order of their frames

        double valueAt(int frame) const;
    };
    struct Range {
        int first;
        int last; ///< may lie behind the last key
    };
    struct EventKey {
        int frame;
        QString node;
        QString name;
    };

    QHash<QString, Range> ranges;
    QList<Track> tracks;
    QList<EventKey> events; ///< in the order of their frames
};

/// Plays one named range at a time, on the Clock. The TimelineNodes of a layout follow its frame, each with all its
/// tracks, whichever range is played. A listener may start another play, stop it or delete it.
class Timeline : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(int frame READ frame NOTIFY frameChanged)
    Q_PROPERTY(bool playing READ isPlaying NOTIFY frameChanged)

public:
    static constexpr int framesPerSecond = 60;
    enum class Repeat { Once, Loop };

    explicit Timeline(TimelineData data) : m_data(std::move(data)) {}

    /// Shows the range's first frame at once, in place of a play that runs. An unknown name changes nothing.
    bool play(const QString &range, Repeat repeat = Repeat::Once);
    /// Goes to the last frame and ends there, without the events on the way.
    void finish();
    /// Holds the frame; ended() doesn't come.
    void stop();

    int frame() const { return m_frame; }
    bool isPlaying() const { return m_playing; }
    /// The values of the node's tracks, by "x", "y", "scale", "scaleX", "scaleY", "angle" and "opacity".
    Q_INVOKABLE QVariantMap pose(const QString &node, int frame) const;

signals:
    void frameChanged();
    void frameEvent(const QString &name, const QString &node);
    /// A range that was played once has reached its last frame.
    void ended();

private:
    void start();
    void show(int frame, int eventsFrom);
    void showFrameDue();

    const TimelineData m_data;
    TimelineData::Range m_range{};
    Repeat m_repeat = Repeat::Once;
    Milliseconds m_start{0};
    int m_frame = 0;
    bool m_playing = false;
    Timer m_nextFrame;
    int m_turn = 0; // counts starts and stops
};
