#pragma once

#include <QList>
#include <QObject>

class PartBase;
class VoiceChat;

/// Recorded messages: the own ones from the microphone, the others' from their bytes, and the list of all.
class VoiceClips : public QObject {
    Q_OBJECT

public:
    struct Record {
        bool isme = false;
        QString img_url;
        QString voice_path;
        int voice_lenth = 0; ///< whole seconds
    };
    static constexpr int MAX_RECORD = 30;

    explicit VoiceClips(PartBase &part);

    /// The game is silent from the one until the recording has ended, however it ends.
    void recordVoiceTouchDown();
    void recordVoiceTouchUp();
    /// A recording that still runs is thrown away.
    void stop();

    /// Saves and plays another player's clip. False for bytes that aren't a clip, and if they can't be saved.
    bool play(const QByteArray &clip);

    const QList<Record> &record_list() const { return m_records; }
    void playRecord(int index);

    // What a history panel would show: whether it is open, and its latest rows.
    bool voice_record_show() const { return m_historyShown; }
    void setVoiceRecordState(bool shown) { m_historyShown = shown; }
    void voiceRecordEvent() { setVoiceRecordState(!m_historyShown); }
    QList<Record> voiceList() const { return m_records.last(std::min<qsizetype>(m_records.size(), MAX_RECORD)); }

signals:
    /// The own clip, to be sent; `seconds` are rounded up.
    void recorded(const QByteArray &clip, int seconds);

private:
    VoiceChat &service() const;
    void setRecording(bool recording);
    void onRecordVoiceEnd(const QString &vpath, double vlen);
    void voiceListAddCell(const Record &record) { m_records << record; }
    QString newFilePath() const;

    PartBase &m_part;
    QList<Record> m_records;
    bool m_recording = false;
    bool m_historyShown = false;
};
